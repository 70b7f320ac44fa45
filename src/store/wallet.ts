import { shallowRef, type ShallowRef } from 'vue'
import { my, type WalletInfo } from '$ajax/my'
import { onShow } from '@/runtime'
import { useStore } from '.'
import { forMember } from './forMember'

/** What the member has, read each time the page shows: they may have spent or earned something meanwhile. Guests have nothing. */
export function useWallet(): { wallet: ShallowRef<WalletInfo | undefined>; read: () => Promise<void> } {
  const store = useStore()
  const wallet = shallowRef<WalletInfo>()
  async function read() {
    const { id: userId } = store.user_info
    wallet.value = userId ? ((await forMember(my.getUserWalletInfo({ userId }))).data ?? {}) : {}
  }
  onShow(read)
  return { wallet, read }
}
