import { computed, ref, watch, type ComputedRef } from 'vue'
import { dealer, type DealerInquiry } from '$ajax/dealer'
import { useForm, type Form } from '@/components/form/useForm'
import { navigateTo, onBackPress, toast, usePage } from '@/runtime'
import { useStore } from '@/store'
import { isPhone } from '@/utils/util'

/** A vehicle to enquire about. */
export interface Model {
  /** as the lead carries it */
  id: number | string
  name: string
  /** missing where there is nothing to picture */
  photo?: string
  /** its level, by which similar vehicles are found */
  level: number
}

type Region = [province: string, city: string]

/** Who asks. */
export type Lead = Form<{
  FullName: string
  Mobile: string
  Explain: string
  /** as the user has picked them; the form offers others by itself */
  region: Region | null
  carId: Model['id'] | null
}>

interface LeadOptions {
  /** closes what lies over the form */
  close: () => void
  /** whom it goes to: a lead for each, all in one request */
  aims: () => Pick<DealerInquiry, 'DealerId' | 'CarId' | 'DealTel' | 'TypeID'>[]
  thanks: () => { displayType: 1 | 2; typeid: number }
}

/** in ms: so long a form waits for what it looks up */
export const PATIENCE = 4000
/**
 * Whether the form still waits for what it looks up. A lead that names no dealer or no model goes out all the same: our staff
 * ask for the rest.
 */
export function useShortWait(isLooking: () => boolean): ComputedRef<boolean> {
  const { after } = usePage()
  const isLong = ref(false)
  let stop = () => {}
  watch(
    isLooking,
    now => {
      stop()
      isLong.value = false
      if (now) stop = after(PATIENCE, () => (isLong.value = true))
    },
    { immediate: true, flush: 'sync' },
  )
  return computed(() => isLooking() && !isLong.value)
}

/** What both enquiry forms ask of the user, and the way to the dealers. */
export function useLead({ close, aims, thanks }: LeadOptions) {
  const store = useStore()
  const page = usePage()

  /** names of a province and a city: what the user has picked, or else where they are as soon as that is known */
  const picked = computed(() => lead.value.region)
  const region = computed<Region>({
    get: () => picked.value ?? [store.location.province ?? '', store.location.city],
    set: names => (lead.value.region = names),
  })
  /** the city as the backend knows it */
  const area = computed(() => region.value[1].replace('市', ''))

  const sent = ref(false)
  const lead: Lead = useForm({
    load: () => ({
      FullName: store.user_info.wxnickName ?? '',
      Mobile: store.user_info.tel ?? '',
      Explain: '',
      region: null,
      carId: null,
    }),
    before: close,
    rules: [
      ['FullName', '请输入姓名'],
      [({ Mobile }) => isPhone(Mobile), '请输入手机号码'],
    ],
    send: form =>
      dealer.moreInsertDealerInquiry(
        aims().map(({ DealerId, CarId, DealTel, TypeID }) => ({
          DealerId,
          CarId,
          AreaName: area.value || '未提供地址',
          FullName: form.FullName,
          Gender: true,
          wxID: store.user_info.id,
          Mobile: form.Mobile,
          Explain: form.Explain,
          Inquirytype: '1',
          IP: 'app',
          DealTel,
          TypeID,
        })),
      ),
    async done() {
      sent.value = true
      // Whoever has left meanwhile is told, not called back.
      if (page.isCurrent()) await navigateTo('chooseCar/pages/enquiry/enquirySuccess', { ...thanks(), cartype: 1 })
      else toast('提交成功')
    },
  })

  /** Who has only looked at other models and cities loses nothing with them, and isn't asked. */
  const isLookedAt = (field: string) => field === 'region' || field === 'carId'
  onBackPress(() => {
    if (lead.state === 'ready' && !lead.unanswered() && lead.changed().every(isLookedAt)) lead.forget()
    return false
  })

  return { lead, region, picked, area, sent }
}
