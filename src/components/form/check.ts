import { fieldProblem } from './problems'

/** A rule names the field that must be filled, or tests the form, and says what to tell the user. */
export type Rule<Form> = [keyof Form | ((form: Form) => unknown), string]

const isFilled = (value: unknown) =>
  Array.isArray(value) ? value.length > 0 : typeof value === 'string' ? value.trim() !== '' : value != null

/** The first rule that fails, in the order told. */
export const firstBroken = <Form extends object>(form: Form, rules: Rule<Form>[]): Rule<Form> | undefined =>
  rules.find(([test]) => !(typeof test === 'function' ? test(form) : isFilled(form[test])))

/** What stands in the way of sending the form; empty when it is good and its photos are stored. */
export function check<Form extends object>(form: Form, rules: Rule<Form>[]): string {
  // A photo on its way isn't in the form yet: "please add one" would be wrong, and sending without it would lose it.
  return fieldProblem() || (firstBroken(form, rules)?.[1] ?? '')
}
