import { isLost } from '@/components/form/lostReply'
import { getStorage, isOnline, navigateTo, reLaunch, setStorage, toast } from '@/runtime'
import { useStore } from '@/store'
import type { Cargo } from '../api/cargo'

const FORM = 'freight/pages/issue-order/issue-order'

/** Opens a cargo to be changed. The page below shows it anew by itself once it is saved. */
export const freightEdit = ({ id }: Pick<Cargo, 'id'>): Promise<void> => navigateTo(FORM, { isEditPage: true, id })

/**
 * The cancelled cargo that is being published again, the latest last: it is deleted by now, and this is all that is left of
 * it. Whoever begins with another one first still has it afterwards, and so has a colleague on the same phone.
 */
const place = () => {
  const { user_info, qm_user_info } = useStore()
  return `freight_republished_${user_info.id}_${qm_user_info.companyId}`
}
const waiting = () => getStorage<Cargo[]>(place()) ?? []
const without = (id: number) => waiting().filter(cargo => cargo.id !== id)

/** the one with this id, or the next one */
export const cargoAgain = (id?: number): Cargo | undefined =>
  id === undefined ? waiting().at(-1) : waiting().find(cargo => cargo.id === id)
/** It is out, or given up. */
export const endAgain = (id: number): void => setStorage(place(), without(id))

/** Deletes a cancelled cargo, and begins a new one with all that was agreed. */
export async function freightRepublish(
  cargo: Cargo,
  remove: (cargo: Cargo) => Promise<{ message?: string } | undefined>,
): Promise<void> {
  setStorage(place(), [...without(cargo.id), cargo]) // the phone may end the app before the form has it
  const wasOnline = isOnline.value
  try {
    toast((await remove(cargo))?.message || '删除成功')
  } catch (error) {
    if (!isLost(error, wasOnline)) endAgain(cargo.id) // it still stands where it was
    throw error
  }
  await reLaunch(FORM)
}
