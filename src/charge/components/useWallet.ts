import { shallowRef, type ShallowRef } from 'vue'
import { my, type WalletInfo } from '$ajax/my'
import { onShow } from '@/runtime'
import { useStore } from '@/store'
import { pageOnLoad } from '@/store/gate'

/** What the user may pay with, read each time the page shows: they may have recharged meanwhile. The page is for members. */
export function useWallet(): { wallet: ShallowRef<WalletInfo | undefined>; read: () => Promise<void> } {
  const store = useStore()
  const wallet = shallowRef<WalletInfo>()
  async function read() {
    await pageOnLoad(true)
    wallet.value = (await my.getUserWalletInfo({ userId: store.user_info.id! })).data ?? {}
  }
  onShow(read)
  return { wallet, read }
}
