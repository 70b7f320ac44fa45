import { toRaw } from 'vue'
import type { Rule } from '@/components/form/check'
import type { RentPlan } from '../../api/vehicles'

/** A plan as it is typed. */
export type PlanRow = { [Name in keyof RentPlan]: number | null }

const keys = new WeakMap<PlanRow, number>()
let last = 0
/** Keeps the fields of a plan together when another one is taken out. It is no part of the plan. */
export function keyOf(plan: PlanRow): number {
  const it = toRaw(plan)
  if (!keys.has(it)) keys.set(it, ++last)
  return keys.get(it)!
}

export const NO_RENT = '请完善租金方案的月租'
export const NO_PERIODS = '请完善租金方案的期数'

export const withPlan = (plans: readonly PlanRow[]): PlanRow[] => [
  ...plans,
  { periods: null, deposit: null, monthly: null },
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
