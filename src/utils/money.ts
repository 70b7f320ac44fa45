import Decimal from 'decimal.js'

type Amount = Decimal.Value | null | undefined

/** What a field or a reply holds; an empty or half-typed amount counts as 0. */
export function decimal(amount: Amount): Decimal {
  try {
    const value = new Decimal(amount || 0)
    return value.isFinite() ? value : new Decimal(0)
  } catch {
    return new Decimal(0)
  }
}

export const sum = (amounts: readonly Amount[]): Decimal =>
  amounts.reduce<Decimal>((total, amount) => total.plus(decimal(amount)), new Decimal(0))

export const multiply = (...factors: Amount[]): Decimal =>
  factors.reduce<Decimal>((product, factor) => product.times(decimal(factor)), new Decimal(1))

/** "1234.50" */
export const yuan = (amount: Amount): string => decimal(amount).toFixed(2)

/**
 * As the backend has it, and 0 for none. What it has added up itself may end in dust: 355554.42000000004. The price of one
 * piece has up to four decimals.
 */
const told = (amount: Amount) =>
  /\.\d{5}/.test(String(amount)) ? decimal(amount).toDecimalPlaces(4).toFixed() : amount || 0

/** "￥2600", "￥118.5" */
export const money = (amount: Amount): string => `￥${told(amount)}`

/** What is held, billed or paid, to the cent: "￥68.00" */
export const toTheCent = (amount: Amount): string => `￥${yuan(amount)}`

/** As `money`, where "元" follows: "2600元". */
export const inYuan = (amount: Amount): string => `${told(amount)}元`

/** The most of it that anybody can type: quantities have decimals, so a sum may end in parts of a cent. */
export const wholeCents = (amount: Amount): number => decimal(amount).toDecimalPlaces(2, Decimal.ROUND_DOWN).toNumber()

/** Above this a number loses cents on its way to the backend. */
const MOST = Number.MAX_SAFE_INTEGER / 100

/** What may be typed as an amount of money: digits with at most two decimals, and not 0. `decimal` is no such check. */
export const isMoney = (typed: unknown): boolean =>
  /^\d+(\.\d{1,2})?$/.test(String(typed)) && Number(typed) > 0 && Number(typed) <= MOST
