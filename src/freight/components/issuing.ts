import { emitGlobal, navigateTo, reLaunch, setStorage } from '@/runtime'
import type { Cargo } from '../api/cargo'

const FORM = 'freight/pages/issue-order/issue-order'
/** where the phone keeps the number of the cargo that is being published again: it has a draft of its own */
export const AGAIN = 'freight_republish'

/** Opens a cargo to be changed. The page below shows it anew by itself once it is saved. */
export const freightEdit = ({ id }: Pick<Cargo, 'id'>): Promise<void> => navigateTo(FORM, { isEditPage: true, id })

/** Starts anew with a cargo that is deleted by now, to publish it once more. What was being typed for another waits until it is out. */
export async function freightRepublish(cargo: Cargo): Promise<void> {
  setStorage(AGAIN, cargo.id)
  await reLaunch(FORM)
  emitGlobal('freightRepublish', cargo)
}
