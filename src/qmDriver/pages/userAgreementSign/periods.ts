import type { NewAgreement } from '../../api/userAgreementSign'

type Period = Pick<NewAgreement, 'periodType' | 'period'>
const WEEK: Period = { periodType: 'DAY', period: 7 }

/** By pay method (ContractPayType). What falls due each day can't be withheld: Alipay's shortest period is a week. */
const others: Record<number, Period | undefined> = {
  4: { periodType: 'MONTH', period: 3 },
  5: { periodType: 'MONTH', period: 12 },
  6: WEEK,
  9: WEEK,
  10: undefined,
}
export const periodOf = (payMethod: number): Period | undefined =>
  payMethod in others ? others[payMethod] : { periodType: 'MONTH', period: 1 }
