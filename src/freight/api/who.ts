import { useStore } from '@/store'
import { cargos, hall } from './cargo'
import { drives, orders } from './orders'

/** Some pages serve drivers and staff alike. Who acts was settled when they came into freight. */
export const isDriver = (): boolean => useStore().hy_user_info.type === 1

/** These three are read by both, each with a call of their own. */
export const read = {
  cargo: (id: number) => (isDriver() ? hall.DriverCargoGetDetail : cargos.AppCargoGetDetail)({ Id: id }),
  order: (id: number) =>
    (isDriver() ? drives.DriverCargoGetDriverOrderDetail : orders.AppDriverOrderGetDriverOrderDetail)({ id }),
  orders: (asked: Parameters<typeof orders.AppDriverOrderQueryPageList>[0]) =>
    (isDriver() ? drives.DriverCargoDriverOrderList : orders.AppDriverOrderQueryPageList)(asked),
}
