import { emitGlobal, navigateTo, reLaunch } from '@/runtime'
import type { Cargo } from '../api/cargo'

const FORM = 'freight/pages/issue-order/issue-order'

/** Opens a cargo to be changed. The page below shows it anew by itself once it is saved. */
export const freightEdit = ({ id }: Pick<Cargo, 'id'>): Promise<void> => navigateTo(FORM, { isEditPage: true, id })

/** Starts anew with a cargo that was cancelled and is deleted by now, to be published once more. What was being typed for another stays. */
export async function freightRepublish(cargo: Cargo): Promise<void> {
  await reLaunch(FORM, { republish: cargo.id })
  emitGlobal('freightRepublish', cargo)
}
