import type { Complaint } from './complaint'
import { fieldProblem } from './problems'

/** A rule names the field that must be filled, or tests the form, and says what to tell the user. */
export type Rule<Form> = [keyof Form | ((form: Form) => unknown), string]

/** A form whose rules agree: what was empty at first has been filled. */
export type Filled<Form> = { [Name in keyof Form]: NonNullable<Form[Name]> }

const isFilled = (value: unknown) =>
  Array.isArray(value) ? value.length > 0 : typeof value === 'string' ? value.trim() !== '' : value != null

/**
 * What stands in the way of sending the form, or what lies in a part of its page: the first rule that fails, in the order
 * told. The user has been shown a field that has a complaint of its own.
 */
export function broken<Form extends object>(
  form: Form,
  rules: Rule<Form>[],
  within?: Element,
): { text: string; about?: Complaint } | undefined {
  // A photo on its way isn't in the form yet: "please add one" would be wrong, and sending without it would lose it.
  const typing = fieldProblem(within)
  if (typing) return { text: typing }
  const rule = rules.find(([test]) => !(typeof test === 'function' ? test(form) : isFilled(form[test])))
  if (!rule) return undefined
  const [test, text] = rule
  return { text, about: { text, isEmpty: typeof test !== 'function' } }
}

/** The same for a form without a page of its own: a text, empty when it is good. */
export const check = <Form extends object>(form: Form, rules: Rule<Form>[]): string => broken(form, rules)?.text ?? ''
