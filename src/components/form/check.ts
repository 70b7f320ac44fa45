/** A rule names the field that must be filled, or tests the form, and says what to tell the user. */
export type Rule<Form> = [keyof Form | ((form: Form) => unknown), string]

const isFilled = (value: unknown) =>
  Array.isArray(value) ? value.length > 0 : typeof value === 'string' ? value.trim() !== '' : value != null

/** The text of the first rule that fails, in the order told; empty when the form is good. */
export function check<Form extends object>(form: Form, rules: Rule<Form>[]): string {
  const broken = rules.find(([test]) => !(typeof test === 'function' ? test(form) : isFilled(form[test])))
  return broken?.[1] ?? ''
}
