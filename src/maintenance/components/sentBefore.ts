import { holds, type ListReply } from '@/components/form/listed'

/** What a form left empty the backend may have filled in, and of a thing in it it tells more. */
const isTold = (value: unknown) => Array.isArray(value) || (!!value && Object(value) !== value)
/** The same in its lines: who builds one, say, a colleague fills in later. */
const toldOf = (sent: object): object =>
  Object.fromEntries(
    Object.entries(sent)
      .filter(([, value]) => isTold(value))
      .map(([name, value]) => [
        name,
        Array.isArray(value) ? value.map(one => (Object(one) === one ? toldOf(one) : one)) : value,
      ]),
  )

/**
 * For `listed` of a form: which of these rows is the record that was sent? Rows tell too little, and two may bear the same
 * car and time, so each that `mayBe` it is loaded as the form holds it.
 */
export async function sentBefore<Row extends { id: number }>(
  rows: readonly Row[],
  mayBe: (row: Row) => boolean,
  load: (id: number) => Promise<object | null>,
  sent: object,
): Promise<ListReply> {
  const told = toldOf(sent)
  const isIt = await Promise.all(rows.map(async row => mayBe(row) && holds(await load(row.id), told)))
  return {
    data: rows.filter((_, at) => isIt[at]).map(({ id }) => ({ ...told, id })),
    others: rows.filter((_, at) => !isIt[at]),
  }
}
