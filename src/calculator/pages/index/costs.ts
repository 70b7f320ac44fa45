import Decimal from 'decimal.js'
import { decimal, multiply, sum } from '@/utils/money'
import { commerceInsurance, purchaseTax, type Option } from './rates'

/** Whole yuan, so that the lines on the screen add up to their totals. */
const whole = (amount: Decimal) => amount.toDecimalPlaces(0)

/** "19,316" */
export const grouped = (amount: Decimal.Value): string =>
  decimal(amount)
    .toFixed(0)
    .replace(/\B(?=(\d{3})+$)/g, ',')

export const taxOn = (price: Decimal.Value): Decimal =>
  whole(
    decimal(price)
      .div(1 + purchaseTax.vat)
      .times(purchaseTax.rate),
  )

export const damagePremium = (price: Decimal.Value): Decimal => whole(multiply(price, commerceInsurance.damage.rate))

/** What the user has chosen or typed; amounts in yuan. */
export interface Choices {
  usageTax: Option
  trafficInsurance: Option
  licence: string
  thirdParty: string
  damage: string
  occupants: string
  /** per cent of the price */
  downPayment: number
  years: number
  /** per cent a year */
  interest: string
}

/** What the vehicle costs, paid at once or with a loan. */
export function costsOf(price: Decimal.Value, choices: Choices) {
  const { usageTax, trafficInsurance, licence, thirdParty, damage, occupants, years } = choices
  const tax = taxOn(price)
  const necessary = sum([tax, usageTax.amount, licence, trafficInsurance.amount])
  const insurance = sum([thirdParty, damage, occupants])

  const down = whole(multiply(price, choices.downPayment, 0.01))
  const loan = decimal(price).minus(down)
  const months = years * 12
  const monthly = instalment(loan, decimal(choices.interest).div(1200), months)
  return {
    tax,
    necessary,
    insurance,
    total: sum([price, necessary, insurance]),
    loan,
    first: sum([down, necessary, insurance]),
    monthly: whole(monthly),
    interest: whole(monthly.times(months).minus(loan)),
  }
}

/** Equal payments each month. */
function instalment(loan: Decimal, rate: Decimal, months: number): Decimal {
  if (rate.isZero()) return loan.div(months)
  const growth = rate.plus(1).pow(months)
  return loan.times(rate).times(growth).div(growth.minus(1))
}
