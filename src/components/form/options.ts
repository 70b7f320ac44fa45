import type { PickerOption } from 'vant'

export type OptionValue = string | number
type Option = OptionValue | object

/** Texts, rows (with `text` and `value`, or the fields that are named), a dictionary from value to text; or columns of those. */
export type Options = readonly Option[] | Readonly<Record<string, string>>

export interface OptionFields {
  /** fields of a row: what is shown, and what the form keeps */
  keyName?: string
  keyValue?: string
}

export interface Row extends PickerOption {
  text: string
  value: OptionValue
  /** what the page gave */
  source: unknown
}

export function rowsOf(options: Options, { keyName = 'text', keyValue = 'value' }: OptionFields = {}): Row[] {
  if (!Array.isArray(options))
    return Object.entries(options as Record<string, string>).map(([value, text]) => ({ text, value, source: value }))
  return (options as readonly Option[]).map(source => {
    if (typeof source !== 'object') return { text: String(source), value: source, source }
    const { [keyName]: text, [keyValue]: value } = source as Record<string, OptionValue>
    return { text: String(text ?? ''), value: value!, source }
  })
}

/** One of a few that stand side by side: a value that is a text too, or a text with its value. */
export type Choice<Value> = Value | { text: string; value: Value }
export const choiceOf = <Value extends OptionValue>(choice: Choice<Value>): { text: string; value: Value } =>
  typeof choice === 'object' ? choice : { text: String(choice), value: choice }
export const isList = <Value>(chosen: Value | readonly Value[] | null | undefined): chosen is readonly Value[] =>
  Array.isArray(chosen)

/** Dictionaries know their codes as texts, records often as numbers. */
export const isSame = (one: unknown, other: unknown): boolean =>
  one != null && other != null && String(one) === String(other)
