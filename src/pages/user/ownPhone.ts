import { useStore } from '@/store'
import { isPhone } from '@/utils/text'

/** The number that the signed-in user receives codes on; '' when none is known. */
export function ownPhone(): string {
  const { tel, account } = useStore().user_info
  return [tel, account].find(isPhone) ?? ''
}
