import { ask, Failure, usePage, usePageQuery, usePageRecord, useTitleBar, withLoading, type BarButton } from '@/runtime'
import { isDeleted, lookFirst } from './lostReply'
import { useForm, type Form, type FormOptions } from './useForm'
import { useAction } from './useSubmit'

/** An empty number is none, not 0. The backend gives the id. */
type Blank<F> = { [K in Exclude<keyof F, 'id'>]: F[K] | null }

export interface RecordFormOptions<F extends object> extends Pick<
  FormOptions<F, unknown>,
  | 'rules'
  | 'before'
  | 'sending'
  | 'listed'
  | 'listedAs'
  | 'arrived'
  | 'standing'
  | 'repeatable'
  | 'done'
  | 'secret'
  | 'single'
  | 'subject'
> {
  /** of the page that adds one, and of the page that edits one */
  titles: [add: string, edit: string]
  /** Without the right there is no button. */
  rights?: { add?: boolean; edit?: boolean; remove?: boolean }
  /** a new record; what the page was opened with as its record lies over it */
  blank: () => Blank<F>
  /**
   * The stored one, whole: an edit sends back every field that it came with. Where the backend has no call for it, the page
   * is opened with the stored record itself.
   */
  load?: (id: number) => Promise<Partial<F> | null | undefined>
  add: (form: F) => Promise<unknown>
  edit: (form: F) => Promise<unknown>
  remove?: {
    /** "确定要删除该员工吗" */
    question: string
    /** what goes with it, below the question */
    note?: string
    send: (form: F) => Promise<unknown>
    /** what it is called; "删除" when left out */
    text?: string
    /** how far the way back leads, past the record's detail page; 1 when left out */
    back?: number
  }
  /** further buttons of the title bar */
  buttons?: () => BarButton[]
}

export interface RecordForm<F extends object> extends Form<F> {
  /** the record edited here; a new one has none */
  id: number | undefined
}

/** Openers know ids as texts, out of an address. Where the new record holds a number, they become one. */
const fitted = <F extends object>(given: Partial<F> | undefined, blank: object) =>
  Object.fromEntries(
    Object.entries(given ?? {}).map(([name, value]: [string, unknown]) => {
      const isNumber = typeof blank[name as keyof typeof blank] === 'number' && !isNaN(Number(value))
      return [name, isNumber && typeof value === 'string' ? Number(value) : value]
    }),
  )

/** The form that adds a record, or edits the one whose `id` is in the address. Draw it with `FormPage`. */
export function useRecordForm<F extends object>(options: RecordFormOptions<F>): RecordForm<F> {
  const { titles, rights = {}, blank, load, remove } = options
  const given = usePageRecord<Partial<F> & { id?: unknown }>()
  const id = Number(load ? usePageQuery().id : given?.id) || undefined
  const { leave } = usePage()

  const allowed = (id ? rights.edit : rights.add) !== false
  const form = useForm<F, unknown>({
    ...options,
    async load() {
      const fresh = blank()
      const begun = { ...fresh, ...fitted(given, fresh) }
      if (!id || !load) return begun as F
      const found = await load(id)
      if (!found) throw new Failure('这条记录不在了')
      return { ...begun, ...fitted(found, fresh), id } as F
    },
    send: id ? options.edit : options.add,
    shared: !!id && !!load,
    // An edit may go out again, unless it does more than change the record, and shows in it.
    repeatable: options.repeatable ?? !!id,
    ...(id && options.repeatable !== false && { listed: undefined, arrived: undefined, standing: undefined }),
  })

  const isGone = () => isDeleted(() => load!(id!))
  const discard = load ? lookFirst((record: F) => remove!.send(record), isGone) : remove?.send
  const removal = remove?.text ?? '删除'
  const drop = useAction(async () => {
    const question = { title: remove!.question, confirmText: removal, danger: removal === '删除' }
    if (form.state !== 'ready' || !(await ask(remove!.note ?? '', question))) return
    const reply = (await withLoading(discard!(form.value), { mask: true })) as { message?: string } | undefined
    form.forget()
    await leave(reply?.message || `${removal}成功`, {}, remove!.back)
  })
  const canRemove = !!id && !!remove && rights.remove !== false
  useTitleBar(() => ({
    title: titles[id ? 1 : 0],
    buttons: [
      ...(options.buttons?.() ?? []),
      // one that is gone already can't be
      ...(canRemove && form.state !== 'failed' ? [{ text: removal, tap: drop }] : []),
    ],
  }))

  // Nobody types what they can't save.
  return Object.assign(form, { id, readonly: !allowed, button: allowed ? (id ? '修改' : '提交') : '' })
}
