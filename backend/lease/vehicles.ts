/*
 * Stocks the seeded stores with vehicles and rent plans, and turns kept vehicles into what clients
 * see. Plans have ids on the inside only: they are numbered across all vehicles, left out when a
 * vehicle is told, and found again by plansOf when the vehicle comes back to be saved. An order
 * can therefore name a plan by a number that keeps its meaning.
 */
import type { RentPlan, StoreVehicle } from '../../src/TavrinLease/api/vehicles.ts'
import { models, series, type Model } from '../catalogue/cars.ts'
import { picture } from '../pictures/paths.ts'
import { random } from '../random.ts'
import { collection, type World } from '../world.ts'
import { stores } from './stores.ts'

export interface Plan extends RentPlan {
  id: number
}
export interface Vehicle extends Omit<StoreVehicle, 'storeName' | 'vehicleName' | 'rant'> {
  companyId: number
  rant: Plan[]
}

const USAGES = [9, 41, 42, 43, 44, 46, 47, 48]
const EACH = 5

/** Each store has a few of the series that all of them buy. */
export const storeVehicles = collection<Vehicle>('id', world => {
  const built = world.rows(models).filter(model => !model.stopProduction)
  const bought = USAGES.flatMap(usage => {
    const known = world.rows(series).filter(each => each.levelId === usage && !each.stopProduction)
    // At most two series for each usage, and each needs a model that is still built; the "!" would
    // otherwise let undefined into the list.
    return known.slice(0, 2).map(({ seriesID }) => built.find(model => model.seriesID === seriesID)!)
  })
  // Counts on through all stores, so no two vehicles share a plan id.
  let plans = 0
  return world.rows(stores).flatMap((store, at) => {
    const chance = random(`lease store ${store.id}`)
    return chance.some(bought, EACH).map((model, index) => {
      // Five numbers for each store: the fourth model of the third store is 2 * 5 + 3 + 1 = 14.
      // The orders in story.ts name vehicles by these ids, so another EACH or order of stores
      // would move them.
      const id = at * EACH + index + 1
      // The draws from chance follow one another, so one added in between shifts the values after
      // it. Ids 3, 11, 19, 27 and 35 start off the shelf.
      return {
        ...{ id, companyId: store.companyId, storeId: store.id, vehicleId: model.carID },
        mileage: chance.share() < 0.25 ? '' : String(chance.whole(3, 90) * 500),
        buyRent: chance.share() < 0.4,
        insurance: chance.share() < 0.8,
        vehicleCondition: chance.share() < 0.6,
        contractSign: chance.share() < 0.7,
        putaway: id % 8 !== 3,
        pic: photosOf(model, chance.whole(1, 6)),
        rant: termsOf(model, chance).map(terms => ({ id: ++plans, ...terms })),
      }
    })
  })
})

const views = ['side', 'front', 'rear', 'cargo', 'cabin', 'charging'] as const
const photosOf = ({ kind, seriesID }: Model, count: number) =>
  views.slice(0, count).map(view => ({ type: 2, img: picture.car(kind, seriesID, view) }))

/** Whoever stays longer pays less a month. */
function termsOf({ minCompanyPrice }: Model, chance: ReturnType<typeof random>): RentPlan[] {
  const rent = minCompanyPrice * (230 + chance.whole(0, 40))
  // Drawn once for each vehicle, so its plans of 12 months or more are either all without a
  // deposit or all with one.
  const free = chance.share() < 0.3
  const periods = chance.pick([[12], [3, 12], [6, 12, 24], [3, 6, 12]])
  return periods.map(months => {
    // With a rent of 2500, 3 months cost 3100 a month, 12 cost 2650 and 24 cost 2050, in steps of
    // 50. The cap at 24 stops the discount there.
    const monthly = Math.round((rent * (1.3 - Math.min(months, 24) * 0.02)) / 50) * 50
    // Every 500 begun adds 1000: a monthly 2650 asks for 6000.
    return { periods: months, monthly, deposit: free && months >= 12 ? 0 : Math.ceil(monthly / 500) * 1000 }
  })
}

/** Ids of plans that were given: an order for a plan that is gone never meets another one. */
const planIds = collection<{ id: number }>('id', ({ rows }) =>
  rows(storeVehicles).flatMap(({ rant }) => rant.map(({ id }) => ({ id }))),
)
/** Plans that a vehicle keeps are still the same ones. */
export function plansOf(world: World, sent: RentPlan[], before: Plan[] = []): Plan[] {
  // Matched plans are taken out of this copy, so two equal plans in one request can't get the same
  // id, and the list passed in stays whole.
  const left = [...before]
  return sent.map(({ periods, deposit, monthly }) => {
    const at = left.findIndex(plan => plan.periods === periods && plan.deposit === deposit && plan.monthly === monthly)
    // Any changed term counts as a new plan. Its number comes from planIds, where numbers stay
    // even when their plans are gone.
    const id = at < 0 ? world.add(planIds, next => ({ id: next })).id : left.splice(at, 1)[0]!.id
    return { id, periods, deposit, monthly }
  })
}

export const modelName = ({ find }: World, id: number): string => find(models, id)?.carName ?? ''

export function tellVehicle(world: World, kept: Vehicle): StoreVehicle {
  const { companyId: _, ...vehicle } = kept
  return {
    ...vehicle,
    storeName: world.find(stores, vehicle.storeId)!.name,
    vehicleName: modelName(world, vehicle.vehicleId),
    rant: vehicle.rant.map(({ periods, deposit, monthly }) => ({ periods, deposit, monthly })),
  }
}
