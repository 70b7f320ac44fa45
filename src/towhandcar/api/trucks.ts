/*
 * Turns a used truck's record into the price and the short labels shown for it. Both depend on
 * `isSublease`: a sublease is priced by its monthly rent, any other truck by its full payment.
 */
import { SALES, type TruckRow } from '$ajax/usedCar'
import { getTowCatTime4 } from '@/utils/dates'
import { inYuan } from '@/utils/money'

export const isSublease = ({ salesType }: Pick<TruckRow, 'salesType'>): boolean => Number(salesType) === SALES.sublease

/** "6.8万", "4200元/月" */
export function priceOf(truck: Pick<TruckRow, 'salesType' | 'fullPayment' | 'monthlyRent'>): string {
  const { monthlyRent, fullPayment } = truck
  // A rent or price of 0 counts as missing and gives '-'; a `fullPayment` of 6.8 gives "6.8万".
  if (isSublease(truck)) return monthlyRent ? `${inYuan(monthlyRent)}/月` : '-'
  return fullPayment ? `${fullPayment}万` : '-'
}

/** What speaks for a truck, in a few words each. An insurance that has ended doesn't. */
export function labelsOf(
  truck: Pick<TruckRow, 'salesType' | 'isTransfer' | 'isDavid' | 'isInstalments' | 'expirationDate'>,
): string[] {
  const leased = isSublease(truck)
  const labels = {
    有行驶证: leased,
    租赁合同: leased,
    代办过户: !leased && truck.isTransfer,
    保险齐全: getTowCatTime4(truck.expirationDate),
    协助挂靠: !leased && truck.isDavid,
    可分期付: leased || truck.isInstalments,
  }
  // Labels keep the order in which they are written above.
  return Object.entries(labels).flatMap(([label, holds]) => (holds ? [label] : []))
}
