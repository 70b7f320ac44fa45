import { decimal, multiply, sum } from '../../utils/money.ts'
import type { CargoMoney } from './cargo.ts'
import { DISPATCH } from './codes.ts'

/*
 * What a cargo's money comes to. Records stay as the backend has sent them, `allPrice` without information fee and
 * deposit: each page asks here for the total that it shows.
 */

type Money = Partial<{ [Field in keyof CargoMoney]: number | string | null }>
type Typed = number | string | null | undefined
const isDispatch = ({ cargoMode }: Money) => Number(cargoMode) === DISPATCH
const cents = (amount: Typed): number => decimal(amount).toDecimalPlaces(2).toNumber()

/** The whole freight, as it was entered: what lists of orders show. */
export const wholeFreight = ({ allPrice, messageMoney, depositMoney }: Money): number =>
  sum([allPrice, messageMoney, depositMoney]).toNumber()

/** What the driver gets for an order. */
export const driverIncome = ({ price, servicePrice }: Money): number => sum([price, servicePrice]).toNumber()

/** What the hall promises. */
export const hallPrice = (cargo: Money): number =>
  isDispatch(cargo) ? decimal(cargo.allPrice).toNumber() : driverIncome(cargo)

/** What the company's own list of cargo shows. */
export const cargoPrice = (cargo: Money): number => sum([wholeFreight(cargo), cargo.servicePrice]).toNumber()

/** "总运费" of a cargo or an order on its own page, as the driver or the company reads it. */
export function totalFreight(cargo: Money, forDriver: boolean): number {
  if (isDispatch(cargo)) return wholeFreight(cargo)
  return forDriver ? driverIncome(cargo) : cargoPrice(cargo)
}

/** What is still to be paid or collected. */
export const stillDue = (amount: Typed, settled: Typed): number => decimal(amount).minus(decimal(settled)).toNumber()

/* ── while a cargo is being issued ── */

/** What remains of the typed freight: "实收", and what a customer's split divides. */
export const netFreight = ({ price, messageMoney, depositMoney }: Money): number =>
  cents(decimal(price).minus(decimal(messageMoney)).minus(decimal(depositMoney)).toString())

/** The company's and the driver's part, by the company's percent. */
export function splitFreight(base: Typed, percent: Typed): { comPanyPrice: number; driverPrice: number } {
  const comPanyPrice = cents(multiply(base, percent).dividedBy(100).toString())
  return { comPanyPrice, driverPrice: stillDue(base, comPanyPrice) }
}
/** One part, once the other has been typed. */
export const otherPart = (base: Typed, part: Typed): number => cents(stillDue(base, part))

/** What a way of so many km should cost. */
export const estimate = (km: number): number => (km > 5 ? cents(decimal(km).minus(5).times(3).plus(30).toString()) : 30)

/** "60/40": the company's percent and the driver's. */
export const sharesOf = (proportion: string | null | undefined): [company: number, driver: number] => {
  const [company, driver] = (proportion ?? '').split('/')
  return [Number(company) || 0, Number(driver) || 0]
}
/** The other share of a hundred. */
export const otherShare = (share: Typed): number => decimal(100).minus(decimal(share)).toNumber()
