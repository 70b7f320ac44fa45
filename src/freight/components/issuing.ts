import { emitGlobal, getStorage, navigateTo, reLaunch, setStorage } from '@/runtime'
import { useStore } from '@/store'
import type { Cargo } from '../api/cargo'

const FORM = 'freight/pages/issue-order/issue-order'
/**
 * The cargo that is being published again, the latest last: it is deleted by now, and what is left of it is the form's draft.
 * Whoever begins with another one first still has it afterwards, and so has a colleague on the same phone.
 */
const place = () => {
  const { user_info, qm_user_info } = useStore()
  return `freight_waiting_${user_info.id}_${qm_user_info.companyId}`
}
const waiting = () => getStorage<number[]>(place()) ?? []
export const cargoAgain = (): number | undefined => waiting().at(-1)
export const nextAgain = (): void => setStorage(place(), waiting().slice(0, -1))

/** Opens a cargo to be changed. The page below shows it anew by itself once it is saved. */
export const freightEdit = ({ id }: Pick<Cargo, 'id'>): Promise<void> => navigateTo(FORM, { isEditPage: true, id })

/** Starts anew with a cargo that is deleted by now, to publish it once more. What was being typed for another waits until it is out. */
export async function freightRepublish(cargo: Cargo): Promise<void> {
  setStorage(place(), [...waiting(), cargo.id])
  await reLaunch(FORM)
  emitGlobal('freightRepublish', cargo)
}
