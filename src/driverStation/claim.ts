import { reactive, ref } from 'vue'
import type { Rule } from '@/components/form/check'
import { useLook } from '@/components/form/lostReply'
import { useSending, type SendOptions } from '@/components/form/useForm'
import { useTyped } from '@/components/form/useTyped'
import { redirectTo, toast, usePage, withLoading } from '@/runtime'
import { useStore } from '@/store'
import { pageOnLoad } from '@/store/gate'
import { isPhone } from '@/utils/text'

interface Claimant {
  userName: string
  phome: string
}

/** Is it the driver's, though the answer got lost? */
type Look<F extends object> = Pick<SendOptions<F, unknown>, 'arrived' | 'listed' | 'listedAs'>

/**
 * The form with which a driver claims something, in a sheet over its page: see `ClaimSheet`. What both pages ask for stands
 * here; `blank`, `rules` and `send` say the rest.
 */
export function useClaim<More extends object>(
  options: Look<Claimant & More> & {
    blank: More
    rules: Rule<Claimant & More>[]
    send: (form: Claimant & More & { userId: number }) => Promise<unknown>
    /** Reads anew what can be claimed. */
    renew?: () => Promise<unknown>
  },
) {
  const store = useStore()
  const known = () => ({ userName: store.user_info.fullName ?? '', phome: store.user_info.tel ?? '' })
  const typed = useTyped<Claimant & More>({ load: () => ({ ...known(), ...options.blank }) })

  const { isCurrent } = usePage()
  async function done() {
    toast('领取成功')
    if (isCurrent()) await redirectTo('driverStation/pages/receiveRecord/receiveRecord')
  }
  const form = useSending<Claimant & More, unknown>(typed, {
    ...options,
    rules: [
      ['userName', '请输入姓名'],
      ['phome', '请输入手机号'],
      [({ phome }) => isPhone(phome), '请输入正确的手机号'],
      ...options.rules,
    ],
    send: record => options.send({ ...record, userId: store.user_info.id! }),
    done,
  })

  const show = ref(false)
  const inTime = useLook()
  /** Claims are somebody's: whoever isn't signed in does that first. */
  async function open() {
    await pageOnLoad()
    typed.prefill(known() as Partial<Claimant & More>)
    if (options.renew) await withLoading(inTime(options.renew))
    show.value = true
  }
  return reactive({ form, show, open, prefill: typed.prefill })
}
