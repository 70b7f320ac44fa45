import { Failure, setPrePage, usePageRecord, useTitleBar } from '@/runtime'
import { useForm, type Form, type FormOptions } from './useForm'

/** What a form hands to the page that edits one of its rows, and what it gets back. */
export interface RowRequest<Row, Needs = unknown> {
  name: string
  /** the row's place; a new one has none */
  at: number | undefined
  row: Row | undefined
  needs: Needs
}
export type HandedRow<Row> = Pick<RowRequest<Row>, 'at'> & {
  row: Row
  /** of the row before, where it had one */
  id: unknown
}
export const idOf = (row: object | undefined): unknown => (row as { id?: unknown } | undefined)?.id

export interface RowForm<Row extends object, Needs> extends Form<Row> {
  /** what the form told of itself */
  needs: Needs
  /** a row that is there already is edited */
  edits: boolean
}

/** The page for one row of a `RowsField`. It edits a copy, and hands that back once the rules agree. */
export function useRowForm<Row extends object, Needs = undefined>({
  titles,
  blank,
  rules,
  finish = row => row,
}: {
  titles: [add: string, edit: string]
  blank: (needs: Needs) => Row
  rules?: FormOptions<Row, unknown>['rules']
  /** the last touch: a number made of a text, a new key */
  finish?: (row: Row) => Row
}): RowForm<Row, Needs> {
  const request = usePageRecord<RowRequest<Row, Needs>>()
  const edits = request?.at !== undefined
  useTitleBar(() => ({ title: titles[edits ? 1 : 0] }))
  const form = useForm<Row, unknown>({
    load() {
      // Without the form below there is nobody to take the row.
      if (!request) throw new Failure('请从表单中打开')
      return { ...blank(request.needs), ...request.row }
    },
    rules,
    about: request,
    send: async () => undefined,
    done(_, row) {
      const { at, name, row: before } = request!
      return setPrePage({ at, id: idOf(before), row: finish(JSON.parse(JSON.stringify(row)) as Row) }, name)
    },
  })
  return Object.assign(form, { needs: request?.needs as Needs, edits, button: edits ? '修改' : '提交' })
}
