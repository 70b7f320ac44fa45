import type { PartnerPeriod, PartnerStation, PartnerStationDetail } from '$ajax/chargeInfo'
import { decimal, yuan } from '@/utils/money'

const NONE = '--'
const isPrice = (fee: string | null): fee is string => !!fee && fee !== NONE

/** Yuan a kWh, of the slow piles where there are no fast ones. */
export function priceOf({ directFeeRemark, alternateFeeRemark }: PartnerStation): string {
  const fee = isPrice(directFeeRemark) ? directFeeRemark : alternateFeeRemark
  return isPrice(fee) ? yuan(fee) : NONE
}

/** The day's prices; a station that tells none has the same all day. */
export function periodsOf(station: PartnerStationDetail): PartnerPeriod[] {
  if (station.alternatePolicies?.length) return station.alternatePolicies
  const [price, service] = isPrice(station.directFeeRemark)
    ? [station.directFeeRemark, station.originalDirectServicePriceRemark]
    : [station.alternateFeeRemark, station.alternateServicePriceRemark]
  const [elecPrice, sevicePrice] = [price, service].map(fee => decimal(fee).toNumber()) as [number, number]
  return [{ startTime: '00', endTime: '24', elecPrice, sevicePrice }]
}

/** "08:30:00" reads "08:00" */
export const hour = (time: string): string => `${time.slice(0, 2)}:00`
/** the same for "08:30-12:00" */
export const hours = (times: string): string => times.split('-').map(hour).join('-')

/** Which of the day's periods it is at this hour. */
export function periodAt(periods: readonly PartnerPeriod[], now: number): number {
  const found = periods.findIndex(({ endTime }) => Number(endTime.slice(0, 2)) > now)
  return Math.max(found, 0)
}
