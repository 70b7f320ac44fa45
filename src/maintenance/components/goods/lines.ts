import type { PurchaseLine } from '../../api/buying'
import type { Part } from '../../api/catalogue'
import { ObjectKeyToNumber } from '../../api/records'
import type { PendingEntry } from '../../api/stock'
import type { PartsToBuy } from '../picker/choices'
import { amountOf } from './prices'

/** A part that is bought, as a form holds it. What the line comes to is counted when it is shown and when it is sent. */
export type GoodsLine = Omit<PurchaseLine, 'amount'> & Omit<Part, 'id'>

/** A picked part at what it should cost. Its tax is known once somebody has opened the line. */
export const goodsLine = ({ id: partId, ...part }: PartsToBuy['data'][number]): GoodsLine => ({
  ...part,
  partId,
  entryprice: part.yjcgprice,
  salsePrice: part.ckprice || 0,
  taxRate: 0,
  noTaxAmount: 0,
  taxAmount: 0,
  carNumber: '',
  quality: 0,
  storageNumber: 0,
})

const sent = [
  ...(['salsePrice', 'entryprice', 'noTaxAmount', 'number', 'partId'] as const),
  ...(['quality', 'taxAmount', 'storageNumber', 'taxRate'] as const),
]
export const lineToSend = (line: GoodsLine): PurchaseLine => ({
  ...ObjectKeyToNumber(line, sent),
  amount: amountOf(line),
  carNumber: line.carNumber,
})

/** Bought goods that have come: a list of these is the record with which `stockentry/confrimEntry` is opened. */
export interface StockInRow extends Pick<
  PendingEntry,
  'id' | 'procureId' | 'procureNo' | 'procureTime' | 'partId' | 'partName' | 'partNo' | 'yjcgprice' | 'carNumber'
> {
  /** so many now */
  entryNumber: number
}
