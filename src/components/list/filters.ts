import type { PickerOption } from 'vant'

/** A filter of the panel, as its page describes it. */
export type SearchMoreItem = TagsItem | RangeItem

interface TagsItem {
  label: string
  type: 'tags'
  /** the values of the chosen tags */
  value: readonly TagValue[]
  /** what "重置" restores */
  defaultValue: readonly TagValue[]
  /** `tagsObj`: `data` maps values to texts; `tagsList`: it holds records */
  valueType: 'tagsObj' | 'tagsList'
  data: Record<string, string> | readonly object[]
  /** the fields of a record that hold a tag's text and its value */
  valueKeyName?: string
  valueDataName?: string
  multiple?: boolean
}
export interface RangeItem {
  label: string
  type: 'dateTimeRange'
  value: DateTimeRangeValue
  defaultValue: DateTimeRangeValue
  /** rewrites the texts of the wheels */
  formatter?: (type: string, option: PickerOption) => PickerOption
}

export type TagValue = string | number
export interface DateTimeRangeValue {
  /** milliseconds, with its text "2024-03-05 08:07"; both empty while nothing is chosen */
  start: number | ''
  startText: string
  end: number | ''
  endText: string
}
/** what is chosen, an entry for each item */
export type Selection = (TagValue[] | DateTimeRangeValue)[]

export const noRange = (): DateTimeRangeValue => ({ start: '', startText: '', end: '', endText: '' })

export const isChosen = (selection: Selection): boolean =>
  selection.some(value => (Array.isArray(value) ? value.length > 0 : !!(value.startText || value.endText)))

/** The tags of an item in their order: value and text. */
export function tagsOf({ data, valueType, valueKeyName = 'label', valueDataName = 'value' }: TagsItem) {
  if (valueType === 'tagsObj') return Object.entries(data as Record<string, string>)
  return (data as Record<string, never>[]).map((row): [TagValue, string] => [row[valueDataName]!, row[valueKeyName]!])
}

/** Chosen tags as a query carries them: joined with ",". */
export const tagText = (value: Selection[number] | undefined): string => (Array.isArray(value) ? value.join(',') : '')

/** A range as the bounds of a query, whole minutes included; empty where nothing was chosen. */
export function rangeTexts(value: Selection[number] | undefined): [from: string, to: string] {
  const { startText, endText } = !value || Array.isArray(value) ? noRange() : value
  return [startText && `${startText}:00`, endText && `${endText}:59`]
}
