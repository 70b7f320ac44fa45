import { deskOf } from '../../desk.ts'
import { fleet } from '../../routes.ts'
import { customers } from '../contracts/customers.ts'

/** Calls of drivers. The token says who asks: `me`, whom their member has bound. */
export const wheel = deskOf(fleet, {
  door: routes => routes.signedIn,
  who: call => call.find(customers, call.user.bindQmDriverId),
  gone: '司机账号绑定已失效，请重新绑定',
  owns: me => (row: { driverId: number }) => row.driverId === me.id,
})
