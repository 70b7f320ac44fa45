import { shallowRef, type ShallowRef } from 'vue'
import { my, type WalletInfo } from '$ajax/my'
import { onShow } from '@/runtime'
import { useStore } from '@/store'
import { forMember } from '@/store/gate'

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

/** Rows without an id are known by their place. */
export const placed =
  <Row extends object>(load: (page: number) => Promise<{ data?: Row[] | null }>) =>
  async (page: number): Promise<(Row & { id: string })[]> =>
    ((await load(page)).data ?? []).map((row, at) => ({ ...row, id: `${page}-${at}` }))
