import { holds } from '@/components/form/listed'

/** What a form left empty the backend may have filled in, and of a thing in it it tells more. */
const isTold = (value: unknown) => Array.isArray(value) || (!!value && Object(value) !== value)

/**
 * For `listed` of a form: which of these rows is the record that was sent? Rows tell too little, and two may bear the same
 * car and time, so each is loaded as the form holds it.
 */
export async function sentBefore(
  rows: readonly { id: number }[],
  load: (id: number) => Promise<object | null>,
  sent: object,
): Promise<{ data: object[] }> {
  const told = Object.fromEntries(Object.entries(sent).filter(([, value]) => isTold(value)))
  const isIt = await Promise.all(rows.map(async ({ id }) => holds(await load(id), told)))
  return { data: rows.filter((_, at) => isIt[at]).map(({ id }) => ({ ...told, id })) }
}
