/*
 * Turns delivered lines into one entry for each purchase order and those entries into the request
 * that books them in. ordersOf groups and adds up the lines and leaves warehouse, freight and
 * discount open; the form fills these in, and toSend then builds the final records.
 */
import { multiply, sum } from '@/utils/money'
import type { OrderStockIn, OrderStockInLine } from '../../../api/stock'
import type { StockInRow } from '../../../components/goods/lines'

/** What has come of one purchase order, as the form holds it. */
export interface ArrivedOrder extends Pick<OrderStockIn, 'id' | 'rkNumber' | 'allprice'> {
  /**
   * Fields that may be null haven't been filled in yet. Names such as aepotinfoIdName belong to
   * the form; toSend leaves this one out.
   */
  procureNo: string
  procureTime: string
  aepotinfoId: number | null
  aepotinfoIdName: string
  freightprcie: number | null
  allDiscount: number | null
  rukuinfo: (OrderStockInLine & { aepotholdingsIdName: string })[]
}
export interface Arrivals {
  entryuserId: number | null
  entryuserIdName: string
  entrytime: string
  itemlist: ArrivedOrder[]
}

/** An entry for each purchase order, the oldest first. */
export function ordersOf(lines: readonly StockInRow[]): ArrivedOrder[] {
  // Ids are compared as numbers, so '12', '9', '12' become 9 and 12, each once. No lines give an
  // empty list.
  const ids = [...new Set(lines.map(({ procureId }) => Number(procureId)))].sort((a, b) => a - b)
  return ids.map(id => {
    const own = lines.filter(({ procureId }) => Number(procureId) === id)
    // The amount is worked out for each line and then added up: 2 at 12.5 and 3 at 10 give 25 and
    // 30, so rkNumber is 5 and allprice 55, without freight or discount.
    const rukuinfo = own.map(line => ({
      procureitemId: Number(line.id),
      partId: line.partId,
      partName: line.partName,
      partNo: line.partNo,
      carNumber: line.carNumber || '',
      noStorageNumber: line.entryNumber,
      entryprice: line.yjcgprice,
      quality: 0,
      amount: multiply(line.entryNumber, line.yjcgprice).toNumber(),
      aepotholdingsId: '' as const,
      aepotholdingsIdName: '',
    }))
    // own has at least one line, since each id was taken from the lines; number and time of the
    // order are read from the first.
    return {
      id,
      procureNo: own[0]!.procureNo,
      procureTime: own[0]!.procureTime,
      rkNumber: sum(own.map(({ entryNumber }) => entryNumber)).toNumber(),
      allprice: sum(rukuinfo.map(({ amount }) => amount)).toNumber(),
      aepotinfoId: null,
      aepotinfoIdName: '',
      freightprcie: null,
      allDiscount: null,
      rukuinfo,
    }
  })
}

/**
 * Receiver and warehouses must have been chosen before this is called: the exclamation marks only
 * quiet the type check, and a null would be sent as it is. Freight and discount left open become
 * 0.
 */
export const toSend = ({ entryuserId, entrytime, itemlist }: Arrivals): OrderStockIn[] =>
  itemlist.map(({ id, rkNumber, allprice, freightprcie, aepotinfoId, allDiscount, rukuinfo }) => ({
    entrytime,
    id,
    entryuserId: entryuserId!,
    rkNumber,
    allprice,
    freightprcie: freightprcie ?? 0,
    aepotinfoId: aepotinfoId!,
    allDiscount: allDiscount ?? 0,
    rukuinfo,
  }))
