import type { PickerOption } from 'vant'
import type { OptionFields, Options } from '../form/options'

/** The filters of a list by their names. */
export type Filters = Readonly<Record<string, FilterItem>>

/** A filter as its page describes it. What is chosen stands under its name in the list's `filter`, as a text. */
export type FilterItem = (Tags | Range | Input | Staff) & {
  label: string
  /** shows its first lines only, until the user opens it */
  folded?: boolean
}
interface Tags extends OptionFields {
  type: 'tags'
  options: Options
  /** several may be chosen: their values are joined with "," */
  multiple?: boolean
  /** what "重置" restores */
  defaultValue?: string
}
interface Range {
  type: 'dateTimeRange'
  /** the names of its two bounds: "2024-03-05 08:07:00" and "2024-03-06 18:30:59" */
  fields: readonly [from: string, to: string]
  defaultValue?: readonly [from: string, to: string]
  /** rewrites the texts of the wheels */
  formatter?: (type: string, option: PickerOption) => PickerOption
}
interface Input {
  type: 'input'
  placeholder?: string
  defaultValue?: string
}
interface Staff {
  type: 'selectUser'
  /** the page on which people are chosen; it tells of them as "userSearchData". Their ids are joined with "," */
  page: string
  multiple?: boolean
  defaultValue?: string
}

type FieldsOf<Item, Name> = Item extends { fields: readonly [infer From, infer To] } ? From | To : Name
/** What the filters add to a list's `filter`: nothing until they are in force. */
export type Results<All> = { [Name in keyof All as FieldsOf<All[Name], Name> & string]?: string }

const fieldsOf = (name: string, item: FilterItem): readonly string[] =>
  item.type === 'dateTimeRange' ? item.fields : [name]

/** The chosen ones of a joined text. */
export const split = (text = ''): string[] => text.split(',').filter(Boolean)

/** What the filters hold in a list's `filter`, or after "重置", each field with its text. */
export function textsOf(filters: Filters, from?: object): Record<string, string> {
  const fields = Object.entries(filters).flatMap(([name, item]) =>
    fieldsOf(name, item).map((field, at) => {
      const first = typeof item.defaultValue === 'string' ? item.defaultValue : item.defaultValue?.[at]
      return [field, String((from ? (from as Record<string, unknown>)[field] : first) ?? '')]
    }),
  )
  return Object.fromEntries(fields)
}
