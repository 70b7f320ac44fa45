import { Failure, onShow } from '@/runtime'
import { useStore } from '@/store'
import { cargos, hall, type Cargo } from './cargo'
import { drives, orders, type OrderDetail } from './orders'

/** Some pages serve drivers and staff alike. Who acts was settled when they came into freight. */
export const isDriver = (): boolean => useStore().hy_user_info.type === 1

/** Staff may drive, too: whoever looks at a page of this side acts for it from here on. */
export function useSide(side: 'driver' | 'company'): void {
  const store = useStore()
  function take() {
    const { id, companyId } =
      side === 'driver' ? { ...store.qm_sj_user_info, companyId: undefined } : store.qm_user_info
    if (id) store.SetHyUserInfo(side === 'driver' ? { id, type: 1 } : { id, companyId, type: 2 })
  }
  take() // what the page reads as it opens is read so already
  onShow(take)
}

/** Somebody's link may have lost it on the way. */
function known(id: number): number {
  if (!id) throw new Failure('信息错误')
  return id
}

/** Nobody can drive what has no places. */
function whole<T extends Pick<Cargo, 'cargoRoute'>>({ data }: { data: T | null }): T {
  if (!data?.cargoRoute) throw new Failure('记录不存在或已删除')
  return data
}

/** These three are read by both, each with a call of their own. */
export const read = {
  cargo: async (id: number): Promise<Cargo> =>
    whole(await (isDriver() ? hall.DriverCargoGetDetail : cargos.AppCargoGetDetail)({ Id: known(id) })),
  order: async (id: number): Promise<OrderDetail> => {
    const call = isDriver() ? drives.DriverCargoGetDriverOrderDetail : orders.AppDriverOrderGetDriverOrderDetail
    return whole(await call({ id: known(id) }))
  },
  orders: (asked: Parameters<typeof orders.AppDriverOrderQueryPageList>[0]) =>
    (isDriver() ? drives.DriverCargoDriverOrderList : orders.AppDriverOrderQueryPageList)(asked),
}

/** Whom drivers call about the goods: the customer, or else those who load them. */
export const shipperPhone = ({ cconsigneeTel, cargoRoute }: Pick<Cargo, 'cconsigneeTel' | 'cargoRoute'>): string =>
  cconsigneeTel || cargoRoute[0]?.contactsTel || ''
