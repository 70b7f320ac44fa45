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

export interface ReceiptForm extends Omit<Receipt, keyof SettledBill | keyof Credit | 'itemlist'>, Credit {
  itemlist: PaymentLine[]
}

/** Which order is paid. Anybody may have written the rest of the bill in an address: the order itself says what it is. */
export const orderIn = (address: string | undefined): number =>
  Number((Object(fromJson(address)) as Partial<SettledBill>).orderId) || 0

/** This app takes neither cards nor deposits nor points; the backend wants to be told so. */
export const newReceipt = {
  id: 0,
  ...noCredit,
  isSms: true,
  depositUse: '',
  jdUserId: 0,
  yxTime: '',
  taxation: 0,
  cardCZAmount: 0,
  cardZSAmount: 0,
  depositAmount: 0,
  points: 0,
  pointsAmount: 0,
  skTime: '',
  skUserId: 0,
  skRemark: '',
  ssPrice: 0,
}
