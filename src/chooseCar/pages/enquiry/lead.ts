import { computed, reactive, ref } from 'vue'
import { dealer, type DealerInquiry } from '$ajax/dealer'
import { check } from '@/components/form/check'
import { navigateTo, toast, usePage } from '@/runtime'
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

/** What both enquiry forms ask of the user, and the way to the dealers. */
export function useLeadForm() {
  const store = useStore()
  const page = usePage()
  const { wxnickName = '', tel = '' } = store.user_info
  const form = reactive({ FullName: wxnickName, Mobile: tel, Explain: '' })

  /** names of a province and a city: what the user has picked, or else where they are as soon as that is known */
  const picked = ref<[province: string, city: string]>()
  const region = computed({
    get: () => picked.value ?? [store.location.province ?? '', store.location.city],
    set: names => (picked.value = names),
  })
  /** the city as the backend knows it; counties that belong to none, listed as "县", go by their province */
  const area = computed(() => {
    const [province, city] = region.value
    return (/^(县|省直辖|自治区直辖)/.test(city) ? province : city).replace('市', '')
  })

  type Aim = Pick<DealerInquiry, 'DealerId' | 'CarId' | 'DealTel' | 'TypeID'>
  const lead = ({ DealerId, CarId, DealTel, TypeID }: Aim): DealerInquiry => ({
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
  })

  const sent = ref(false)
  /** Sends a lead for each aim, all in one request, and thanks the user. */
  async function send(aims: Aim[], thanks: { displayType: 1 | 2; typeid: number }): Promise<void> {
    const missing = check(form, [
      [() => form.FullName, '请输入姓名'],
      [() => isPhone(form.Mobile), '请输入手机号码'],
    ])
    if (missing) return toast(missing)
    await dealer.moreInsertDealerInquiry(aims.map(lead), { loading: true })
    sent.value = true
    // Whoever has left meanwhile is told, not called back.
    if (page.isCurrent()) await navigateTo('chooseCar/pages/enquiry/enquirySuccess', { ...thanks, cartype: 1 })
    else toast('提交成功')
  }

  return { form, region, picked, area, sent, send }
}
