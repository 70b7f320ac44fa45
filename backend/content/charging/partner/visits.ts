import { daysAgo, now } from '../../../time.ts'
import { collection } from '../../../world.ts'
import { partnerPiles } from './stations.ts'

export const secret = (): string => crypto.randomUUID().replaceAll('-', '')

/** Somebody who has been sent to a page of 快电, with the charge that they have started there. */
export interface Visit {
  /** the secret by which the page knows them */
  seq: string
  userId: number
  /** the pile that they have scanned; without one they look at their orders */
  pile?: string
  startTime?: string
  endTime?: string
  /** yuan a kWh, as it was at the start */
  price?: number
}

export const visits = collection<Visit>('seq', ({ rows }) =>
  [2, 9, 31].map(days => ({
    seq: secret(),
    userId: 1001,
    pile: rows(partnerPiles)[days]!.code,
    startTime: daysAgo(days),
    endTime: daysAgo(days - 0.02),
    price: 1.24,
  })),
)

/** kWh that a truck takes */
const BATTERY = 100
export function energy({ startTime = now(), endTime = now() }: Visit, power: number): number {
  return Math.min(BATTERY, (power * (Date.parse(endTime) - Date.parse(startTime))) / 3_600_000)
}
