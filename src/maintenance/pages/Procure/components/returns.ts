/*
 * Turns what a user filled in for goods going back to a supplier into two request bodies: the
 * return, and then the stock-out by which its goods leave. `newReturn` reads the form and the
 * page's query. `removalOf` needs the return as the backend has it, because the line ids,
 * quantities and prices come from there; only the return's id and the discount are still taken
 * from the form.
 */
import type { Query } from '@/runtime'
import { format } from '@/utils/dates'
import { multiply, sum } from '@/utils/money'
import type { NewReturn, PendingReturn, ReturnableBatch, ReturnRemoval } from '../../../api/buying'

export interface ReturnForm {
  userId: number | null
  fullName: string
  returnType: number | null
  returnTime: string
  allDiscount: number | null
  remarks: string
  itemlist: (ReturnableBatch & { number: number; returnPrice: number | null })[]
  /** of the return, once it is written: from here on its goods leave as it has them */
  returnId: number
  /** their stock-out has been sent: they may have left though no answer came */
  hasGoneOut: boolean
}

/**
 * Three pieces at 12.5 make 37.5. The line's own `amount` and the total both come from here, so
 * they can't drift apart.
 */
const amountOf = ({ returnPrice, number }: ReturnForm['itemlist'][number]) => multiply(returnPrice, number).toNumber()
/** what the supplier owes for it; a discount isn't taken off */
export const totalOf = ({ itemlist }: ReturnForm): number => sum(itemlist.map(amountOf)).toNumber()

/**
 * An unchosen `userId` or `returnType` turns from null into 0, and a number missing from the query
 * becomes NaN, so required fields have to be checked before this is called. `amount` is the total
 * before the discount, which travels beside it in `allDiscount`.
 */
export const newReturn = (form: ReturnForm, of: Query): NewReturn => ({
  id: 0,
  status: 0,
  procureId: Number(of.procureId),
  procureNo: of.procureNo ?? '',
  supplierId: Number(of.supplierId),
  returnCategory: Number(of.returnCategory),
  returnTime: form.returnTime,
  userId: Number(form.userId),
  fullName: form.fullName,
  returnType: Number(form.returnType),
  returnReason: '',
  amount: totalOf(form),
  number: sum(form.itemlist.map(({ number }) => number)).toNumber(),
  allDiscount: form.allDiscount ?? 0,
  remarks: form.remarks,
  itemlist: form.itemlist.map(line => ({
    stockEntryId: line.id,
    stockId: line.stockId,
    procureitemId: line.procureitemId,
    partId: line.partId,
    returnPrice: line.returnPrice ?? 0,
    amount: amountOf(line),
    number: line.number,
    stockNumber: line.stockCountSy,
    betchNo: line.entryNo,
    quality: line.quality,
  })),
})

/** The goods leave as the written return has them. */
export const removalOf = (written: PendingReturn, { returnId, allDiscount }: ReturnForm): ReturnRemoval => ({
  id: returnId,
  supplierId: written.supplierId,
  exportAllcount: written.number,
  exportAllprice: written.amount,
  exporttime: format(written.returnTime, 'yyyy-MM-dd hh:mm:ss'),
  exportuserId: written.userId,
  returnType: written.returnType,
  allDiscount: allDiscount ?? 0,
  remarks: '',
  chukuinfo: written.ietms.map(({ id, entrystockId, ...line }) => ({
    partId: line.partId,
    procureitemId: line.procureitemId,
    returnitemId: id,
    exportstockId: entrystockId,
    stockId: line.stockId,
    aepotholdingsId: line.aepotholdingsId,
    amount: line.amount,
    number: line.number,
    returnPrice: line.returnPrice,
    betchNo: line.betchNo,
    quality: line.quality,
    noStorageNumber: line.number,
  })),
})
