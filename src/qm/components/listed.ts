import { isSameValue } from '@/components/form/sameValue'
import type { Filter, PageReply } from '../api/vehicles'

type Sent = { carId?: number | null; carNumber?: string }
type List = (asked: Filter<'carId' | 'carNumber'>) => Promise<PageReply<object>>

/** They follow from the vehicle, whatever the form knew of them. */
const DERIVED = ['companyId', 'fleetId']

/** Is one of these the record, by all that they tell of it? For one that was sent and got no answer. */
export function isAmong(rows: readonly object[] | null | undefined, record: object): boolean {
  const sent = Object.entries(record).filter(
    ([name, value]) => !DERIVED.includes(name) && (typeof value !== 'object' || value === null),
  )
  return (rows ?? []).some(row =>
    sent.every(([name, value]) => !(name in row) || isSameValue(value, row[name as keyof typeof row])),
  )
}

/** Does a vehicle's list hold this record? */
export async function isListed(list: List, record: Sent): Promise<boolean> {
  const { carId, carNumber } = record
  const { data } = await list({ carId: carId ?? '', carNumber: carNumber ?? '', pageIndex: 1, pageSize: 50 })
  return isAmong(data?.data, record)
}
