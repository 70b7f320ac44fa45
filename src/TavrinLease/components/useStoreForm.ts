import { allRows } from '@/components/list/allRows'
import type { Rule } from '@/components/form/check'
import { filePaths } from '@/components/form/files'
import { useForm, type Form, type FormOptions } from '@/components/form/useForm'
import type { StatusReply } from '@/store/backends'
import { decryptDES } from '@/utils/cipher'
import { isPhone } from '@/utils/text'
import { stores, type LeaseStore } from '../api/stores'

/** A store as it is edited: its phone in clear, its photos as one text of paths. */
export type StoreForm = Omit<LeaseStore, 'pic'> & { pic: string }

const blank: StoreForm = {
  id: 0,
  companyId: 0,
  isHead: false,
  name: '',
  logoPath: '666',
  linkMan: '',
  tel: '',
  profile: '',
  salesTel: '',
  areaID: 0,
  provinceName: '',
  cityName: '',
  areaName: '',
  address: '',
  latitude: 0,
  longitude: 0,
  pic: '',
}
async function stored(Id: number): Promise<StoreForm> {
  const { data } = await stores.AppStoreInfoGetStoreDetail({ Id })
  return {
    ...data,
    isHead: Number(data.isHead) === 1,
    areaID: Number(data.areaID),
    tel: decryptDES(data.tel, 'tv'),
    pic: (data.pic ?? []).map(({ img }) => img).join(),
  }
}

export const contactRules: Rule<StoreForm>[] = [
  ['linkMan', '请输入联系人'],
  ['tel', '请输入手机号'],
  [({ tel }) => isPhone(tel), '请输入正确的手机号'],
]
export const placeRules: Rule<StoreForm>[] = [
  ['areaName', '请选择省市区'],
  ['address', '请输入详细地址'],
]

/** The form of the store with this id, or of a new one. */
export function useStoreForm(
  id: number | undefined,
  options: Pick<FormOptions<StoreForm, StatusReply<number>>, 'rules' | 'done' | 'single'>,
): Form<StoreForm> {
  const isNew = id === undefined
  const toSend = ({ pic, ...store }: StoreForm) => ({ ...store, pic: filePaths(pic).map(img => ({ type: 1, img })) })
  return useForm({
    ...options,
    about: id ?? 'new',
    ...(isNew
      ? {
          load: () => blank,
          send: form => stores.AppStoreInfoAddStoreInfo(toSend(form)),
          listed: () => allRows(async asked => (await stores.AppStoreInfoStoreQueryPageList(asked)).data),
          listedAs: ({ name, address, linkMan }) => ({ name, address, linkMan }),
        }
      : {
          load: () => stored(id),
          send: form => stores.AppStoreInfoUpdateStoreInfo(toSend(form)),
          shared: true,
          repeatable: true,
        }),
  })
}
