import { demoPassword } from '../catalogue/users.ts'
import { collection } from '../world.ts'

/** Somebody who rents out vehicles through the lease store. */
export interface Merchant {
  /** also their company's */
  id: number
  /** signs in */
  phone: string
  fullName: string
  companyName: string
  /** 1 = may add stores */
  type: number
}
export const merchants = collection<Merchant>('id', () => [
  { id: 1, phone: '13620000001', fullName: '丁志远', companyName: '湾区绿能租车', type: 1 },
  { id: 2, phone: '13620000002', fullName: '邱婉婷', companyName: '穗城新能源租赁', type: 2 },
  { id: 3, phone: '13620000003', fullName: '向江涛', companyName: '江城电车出行', type: 1 },
])

export const merchantPasswords = collection<{ merchantId: number; password: string }>('merchantId', ({ rows }) =>
  rows(merchants).map(({ id }) => ({ merchantId: id, password: demoPassword })),
)
