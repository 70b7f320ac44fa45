import { deskOf, type Desk } from '../desk.ts'
import { lease, type Call } from '../routes.ts'
import { merchants, type Merchant } from './merchants.ts'

/** What is a merchant's. Closed stores stay, for the orders that were placed there, and are nobody's. */
interface Theirs {
  companyId: number
  closed?: boolean
}
export type MerchantCall = Call<Record<string, unknown>> & Desk<Merchant, Theirs>

/** Calls of merchants, about what is theirs. */
export const desk = deskOf(lease, {
  door: routes => routes.accounts,
  who: call => call.find(merchants, call.accountId),
  gone: '商家账号已停用，请重新绑定',
  owns: me => (row: Theirs) => row.companyId === me.id && !row.closed,
})
