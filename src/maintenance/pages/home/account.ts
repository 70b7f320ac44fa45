import { useRecord } from '@/components/record/useRecord'
import { emitGlobal, getStorage, switchTab } from '@/runtime'
import { useStore } from '@/store'
import { choices, type Shop } from '../../api/choices'

/** All shops that the user can change to. The main account asks for them; who works in a shop has brought them along. */
export const useShops = () =>
  useRecord(async () => {
    if (useStore().wx_user_info.accountType !== 1) return getStorage<Shop[]>('sourseWxShopList') ?? []
    return (await choices.apiCommonAppGetCompanyLevelSByPost()).data ?? []
  })

/** Back to what the member has for themselves; who listens there learns that they come from work. */
export async function goBack(): Promise<void> {
  await switchTab('pages/my/my_center')
  emitGlobal('MyCenterShowManger', true)
}
