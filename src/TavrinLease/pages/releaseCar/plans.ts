import type { Rule } from '@/components/form/check'
import type { RentPlan } from '../../api/vehicles'

/** A plan as it is typed. Its key keeps its fields together when another one is taken out. */
export type PlanRow = { [Name in keyof RentPlan]: number | null } & { key: number }

export const NO_RENT = '请完善租金方案的月租'
export const NO_PERIODS = '请完善租金方案的期数'

export const withPlan = (plans: readonly PlanRow[]): PlanRow[] => [
  ...plans,
  { key: Math.max(0, ...plans.map(({ key }) => key)) + 1, periods: null, deposit: null, monthly: null },
]
export const planRules = (plans: readonly PlanRow[]): Rule<object>[] =>
  plans.flatMap(({ monthly, periods }): Rule<object>[] => [
    [() => Number(monthly) > 0, NO_RENT],
    [() => Number(periods) > 0, NO_PERIODS],
  ])
export const plansToSend = (plans: readonly PlanRow[]): RentPlan[] =>
  plans.map(({ periods, deposit, monthly }) => ({
    periods: Number(periods),
    deposit: Number(deposit),
    monthly: Number(monthly),
  }))
