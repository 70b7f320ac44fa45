import { useStore } from '.'
import { isPhone } from '@/utils/text'

/** The number that the signed-in user receives codes on; '' when none is known. Who acts for a dealer has the dealer's `tel`. */
export function ownPhone(): string {
  const { account, tel } = useStore().user_info
  return [account, tel].find(isPhone) ?? ''
}
