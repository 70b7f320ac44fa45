import { isLost } from '@/components/form/lostReply'
import { Failure, getStorage, isOnline, isRefusal, navigateTo, setStorage } from '@/runtime'
import { useStore } from '@/store'
import { cargos, type Cargo } from '../api/cargo'
import { EnumCargoStatus, STATUS } from '../api/codes'
import { goneFrom } from './stepOn'

const FORM = 'freight/pages/issue-order/issue-order'

/** Opens a cargo to be changed. The page below shows it anew by itself once it is saved. */
export const freightEdit = ({ id }: Pick<Cargo, 'id'>): Promise<void> => navigateTo(FORM, { isEditPage: true, id })

export const deleteCargo = ({ id }: Cargo) => cargos.AppCargoDel({ id }, { loading: 'mask' })
function listed({ sourceNo }: Cargo) {
  const any = { companyId: 0, status: '', startUseCarTime: '', endUseCarTime: '', keywords: '' } as const
  return cargos.AppCargoQueryPageList({ ...any, sourceNo, pageIndex: 1, pageSize: 10 })
}
export const isGone = goneFrom(listed)

/** A cancelled cargo that is being published again. */
interface Again extends Cargo {
  /** Its deletion was never answered. */
  mayStand?: boolean
}
/**
 * Those that are, the latest last: they are deleted by now, and this is all that is left of them. Whoever begins with another
 * one first still has it afterwards, and so has a colleague on the same phone.
 */
const place = () => {
  const { user_info, qm_user_info } = useStore()
  return `freight_republished_${user_info.id}_${qm_user_info.companyId}`
}
const waiting = () => getStorage<Again[]>(place()) ?? []
const without = (id: number) => waiting().filter(cargo => cargo.id !== id)
const keep = (cargo: Again) => setStorage(place(), [...without(cargo.id), cargo])

/** the one with this id, or the next one */
export const cargoAgain = (id?: number): Cargo | undefined =>
  id === undefined ? waiting().at(-1) : waiting().find(cargo => cargo.id === id)
/** It is out, or given up. */
export const endAgain = (id: number): void => setStorage(place(), without(id))

/** Deletes a cancelled cargo; its form begins a new one with all that was agreed. Answers what there is to tell. */
export async function freightRepublish(
  cargo: Cargo,
  remove: (cargo: Cargo) => Promise<{ message?: string } | undefined>,
): Promise<string> {
  const wasKept = !!cargoAgain(cargo.id) // an earlier try may have deleted it
  keep({ ...cargo, mayStand: true }) // the phone may end the app before the form has it
  const wasOnline = isOnline.value
  try {
    const reply = await remove(cargo)
    keep(cargo)
    return reply?.message || '删除成功'
  } catch (error) {
    if (!wasKept && !isLost(error, wasOnline)) endAgain(cargo.id) // it still stands where it was
    throw error
  }
}

/**
 * Before the new one goes out: deletes the cancelled one where nobody knows whether that has happened. One that is on its way
 * by now is no longer to be replaced.
 */
export async function endOriginal(id: number): Promise<void> {
  const cargo = waiting().find(one => one.id === id)
  if (!cargo?.mayStand) return
  const rows = await listed(cargo).then(
    ({ data }) => data.data,
    () => undefined,
  )
  const standing = (rows ?? [cargo]).find(row => Number(row.id) === id)
  if (standing && standing.status !== STATUS.cancelled)
    throw new Failure(`原货源${EnumCargoStatus[standing.status]}，不能重新发布`)
  try {
    if (standing) await deleteCargo(cargo)
  } catch (error) {
    // Unseen it may have been gone; without an answer it may be by now.
    const isEnded = isRefusal(error) ? !rows : await isGone(cargo).catch(() => false)
    if (!isEnded) throw error
  }
  keep({ ...cargo, mayStand: false })
}
