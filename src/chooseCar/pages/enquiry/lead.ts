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

  /** names of a province and a city */
  const region = ref<[province: string, city: string]>(['', ''])
  /** the city as the backend knows it */
  const area = computed(() => region.value[1].replace('市', ''))

  type Aim = Pick<DealerInquiry, 'DealerId' | 'CarId' | 'DealTel' | 'TypeID'>
  const lead = ({ DealerId, CarId, DealTel, TypeID }: Aim): DealerInquiry => ({
    DealerId,
    CarId,
    AreaName: area.value || store.location.city || '未提供地址',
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

  /** Sends a lead for each aim, all in one request, and thanks the user. */
  async function send(aims: Aim[], thanks: { displayType: 1 | 2; typeid: number }): Promise<void> {
    const missing = check(form, [
      [() => form.FullName, '请输入姓名'],
      [() => isPhone(form.Mobile), '请输入手机号码'],
    ])
    if (missing) return toast(missing)
    await dealer.moreInsertDealerInquiry(aims.map(lead), { loading: true })
    // Whoever has left meanwhile is told, not called back.
    if (page.isCurrent()) await navigateTo('chooseCar/pages/enquiry/enquirySuccess', { ...thanks, cartype: 1 })
    else toast('提交成功')
  }

  return { form, region, area, send }
}
