import { computed, reactive, ref, toRefs, watch } from 'vue'
import { Failure, navigateBack, onShow, redirectTo, toast, useLivePage, usePage, withLoading } from '@/runtime'
import { onLateAnswer } from './lostReply'
import { messageOf, useForm, type Form, type FormOptions } from './useForm'
import { useAction } from './useSubmit'

export interface StayingFormOptions<F extends object> extends Pick<
  FormOptions<F, unknown>,
  'rules' | 'before' | 'sending' | 'listed' | 'listedAs' | 'secret' | 'single'
> {
  /** a new record, for an address without `id`; fetched where it is made from another one */
  blank: () => F | Promise<F>
  /** the stored one, whole: an edit sends back every field that it came with */
  load: (id: number) => Promise<F | null | undefined>
  /** Stores a new one; the reply's `data` is its id. */
  add?: (form: F) => Promise<{ data?: unknown }>
  /** Stores a changed one; without it there is no way to change any. */
  save?: (form: F) => Promise<unknown>
  /** What must follow once it is stored, whoever said so. What it answers is told behind "保存成功". */
  after?: (record: F) => Promise<string>
  /** May the stored one be changed, by the user's rights and as it stands? */
  editable?: (record: F) => boolean
}

export interface StayingForm<F extends object> extends Form<F> {
  /** of the stored record; a new one has none yet */
  id: number | undefined
  /** the stored one may be changed */
  editable: boolean
  edit: NonNullable<Form<F>['edit']>
}

/** so many ms in which colleagues are unlikely to have changed anything */
const SOON = 10_000

/**
 * A page on which a record is read, edited, saved and read again. A stored one is only shown until `edit()`, but for what
 * was typed the last time and never sent. Once saved it is loaded anew, a new one at its own address; so it is each time the
 * page shows. Call `reload()` after all else that changes the record. Draw it with `FormPage`.
 */
export function useStayingForm<F extends object>(options: StayingFormOptions<F>): StayingForm<F> {
  const { blank, load, add, save, editable } = options
  const { route, query } = useLivePage()
  const { isCurrent } = usePage()
  const id = Number(query.id) || undefined
  const mayEdit = (record: F) => !!save && editable?.(record) !== false

  /** when it was as the backend has it */
  let freshAt = 0
  async function read(): Promise<F> {
    const record = await load(id!)
    if (!record) throw new Failure('这条记录不在了')
    freshAt = Date.now()
    return record
  }

  const isUnlocked = ref(!id)
  const form: Form<F> = useForm<F, { data?: unknown }>({
    ...options,
    load: id ? read : blank,
    editable: record => !id || mayEdit(record),
    shared: !!id,
    repeatable: !!id,
    ...(id && { listed: undefined }),
    send: async record => (await (id ? save : add)?.(record)) as { data?: unknown },
    done: async reply => goOn(messageOf(reply) + (await follow()), reply?.data),
  })
  const follow = async () => (await options.after?.(form.value)) ?? ''
  async function goOn(message: string, made: unknown): Promise<void> {
    toast(message)
    if (id) return refresh()
    // Without its id there is only the list to find it in.
    if (isCurrent()) await (Number(made) ? redirectTo(route, { id: Number(made) }) : navigateBack())
  }

  const canEdit = computed(() => !!id && !!save && form.state === 'ready' && !form.closed)
  const readonly = computed(() => !!id && (form.closed || !(isUnlocked.value || form.restored)))
  let coming = Promise.resolve()
  function refresh(): Promise<void> {
    freshAt = 0
    isUnlocked.value = !id
    return (coming = form.reload())
  }
  function renew() {
    if (!id || form.state !== 'ready' || form.submit.busy || form.unsure) return undefined
    return readonly.value ? refresh() : form.catchUp()
  }
  onShow(renew)
  onLateAnswer(renew)
  const edit = useAction(async () => {
    // What is still on its way would take the place of what is typed.
    await withLoading(coming, { mask: true })
    // Whoever is about to change it must see what colleagues have made of it since.
    if (Date.now() - freshAt > SOON) await withLoading(refresh(), { mask: true })
    isUnlocked.value = !!freshAt && canEdit.value
  })

  // The phone had ended the page while the user was choosing something for it: they were editing.
  watch(
    () => readonly.value && form.value,
    () => (isUnlocked.value ||= canEdit.value && form.isChanged()),
    { deep: true },
  )

  const button = computed(() => (readonly.value ? (canEdit.value ? '修改' : '') : '保存'))
  const own = { id, edit, reload: refresh, readonly, editable: canEdit, button }
  const begun = () => ({ ...form.begun(), readonly: readonly.value })
  return reactive({ ...toRefs(form), ...own, begun }) as unknown as StayingForm<F>
}
