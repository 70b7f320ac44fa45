import { random } from '../random.ts'
import { collection, type World } from '../world.ts'
import { models } from './cars.ts'
import { dealers } from './dealers.ts'

/** For how long a dealer rents a model out, and for how much. */
export interface RentPlan {
  planId: number
  dealerId: number
  carID: number
  /** months */
  periods: number
  /** yuan */
  deposit: number
  monthly: number
}

/** months, and what share of the price a month costs then */
const terms = [
  [12, 0.031],
  [36, 0.025],
  [48, 0.022],
  [60, 0.0205],
  [72, 0.0195],
] as const
/** The smallest trucks are only sold. */
const NEVER = 90

export const rentPlans = collection<RentPlan>('planId', ({ rows }) => {
  const plans: RentPlan[] = []
  for (const { carID, brandID, jiBie, stopProduction, minCompanyPrice } of rows(models)) {
    if (stopProduction || jiBie === NEVER) continue
    const chance = random(`rent${carID}`)
    for (const { dealerId } of rows(dealers).filter(dealer => dealer.brandIds.includes(brandID))) {
      const dear = 0.92 + chance.share() * 0.2
      const offered = chance.share() < 0.65 ? chance.some(terms, chance.whole(1, 4)) : []
      for (const [periods, share] of offered.sort(([one], [other]) => one - other)) {
        const monthly = Math.round((minCompanyPrice * 10_000 * share * dear) / 10) * 10
        const deposit = Math.ceil((monthly * (periods > 36 ? 3 : 2)) / 1000) * 1000
        plans.push({ planId: plans.length + 1, dealerId, carID, periods, deposit, monthly })
      }
    }
  }
  return plans
})

/** What these plans cost a month, from the cheapest to the dearest; 0 when there are none. */
export const rentsOf = (plans: readonly RentPlan[]): [least: number, most: number] => {
  const rents = plans.map(({ monthly }) => monthly).sort((one, other) => one - other)
  return [rents[0] ?? 0, rents.at(-1) ?? 0]
}

export const plansFor = ({ rows }: World, carIDs: readonly number[]): RentPlan[] =>
  rows(rentPlans).filter(plan => carIDs.includes(plan.carID))
