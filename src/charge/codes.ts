import type { ChargeOrder, StationSource } from '$ajax/electricPile'

/** Whose stations and orders: the own network's or 小桔's. */
export const [OWN, XJ] = [2, 4] as const

/** What an address names; without a name it is the own network. */
export const sourceOf = (named: string | number | undefined): StationSource => (Number(named) === XJ ? XJ : OWN)

/** how far a charge is */
export const CHARGE = { starting: 1, charging: 2, stopping: 3, ended: 4, undetermined: 5 } as const

export const isPaid = ({ paymentStatus }: Pick<ChargeOrder, 'paymentStatus'>): boolean => Number(paymentStatus) === 1

/** what a pile's `status` says while it can be had */
export const FREE: readonly number[] = [1, 2]
