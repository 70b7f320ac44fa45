import { fromJson } from '@/utils/json'
import type { Receipt, SettledBill } from '../../../api/money'
import type { PaymentLine } from '../../../components/payment/payment'

/** What a customer pays later, as the page for it hands it over. */
export interface Credit {
  /** the customer; 0 for none */
  gzUserId: number
  gzPrice: number | ''
  /** the day by which it is due, in ms */
  hkTime: number | ''
  gzRemark: string
}
export const noCredit: Credit = { gzUserId: 0, gzPrice: '', hkTime: '', gzRemark: '' }

export interface ReceiptForm extends Omit<Receipt, keyof Credit | 'itemlist'>, Credit {
  itemlist: PaymentLine[]
}

const noBill: SettledBill = {
  ...{ orderId: 0, orderNo: '', paymentstypeId: 2, payType: 1, managePrice: 0, taxPrice: 0, zdyh: 0, isfp: true },
  ...{ endorderTime: '', customersUserId: 0, allDiscounts: 0, addPrice: 0, gSprice: 0, pJprice: 0 },
}
/** The bill in an address, where anybody may have written anything. */
export function billIn(address: string | undefined): SettledBill {
  const told = Object(fromJson(address)) as Record<string, unknown>
  const known = Object.entries(noBill).map(([name, none]) => [
    name,
    typeof told[name] === typeof none ? told[name] : none,
  ])
  return Object.fromEntries(known) as SettledBill
}

/** This app takes neither cards nor deposits nor points; the backend wants to be told so. */
export const newReceipt = {
  ...{ id: 0, ...noCredit, isSms: true, depositUse: '', jdUserId: 0, yxTime: '', taxation: 0 },
  ...{ cardCZAmount: 0, cardZSAmount: 0, depositAmount: 0, points: 0, pointsAmount: 0 },
  ...{ skTime: '', skUserId: 0, skRemark: '', ssPrice: 0 },
}
