import { deskOf } from '../desk.ts'
import { lease } from '../routes.ts'
import { merchants } from './merchants.ts'

/** Calls of merchants, about what is theirs. */
export const desk = deskOf(lease, {
  door: routes => routes.accounts,
  who: call => call.find(merchants, call.accountId),
  gone: '商家账号已停用，请重新绑定',
  owns: me => (row: { merchantId: number }) => row.merchantId === me.id,
})
