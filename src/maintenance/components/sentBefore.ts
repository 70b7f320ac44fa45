import { holds } from '@/components/form/listed'

/**
 * For `listed` of a form: which of these rows is the record that was sent? Rows tell too little, and two may bear the same
 * car and time, so each is loaded as the form holds it. What the backend writes by itself must not be in `sent`.
 */
export async function sentBefore(
  rows: readonly { id: number }[],
  load: (id: number) => Promise<object | null>,
  sent: object,
): Promise<{ data: { id: number }[] }> {
  const isIt = await Promise.all(rows.map(async ({ id }) => holds(await load(id), sent)))
  return { data: rows.filter((_, at) => isIt[at]).map(({ id }) => ({ id })) }
}
