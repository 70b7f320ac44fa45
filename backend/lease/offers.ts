/*
 * Shows customers what can be rented: series to search, the offers within a series, the plans of a
 * vehicle, and a store. The vehicle lists start from `offered`, so what is off the shelf drops out
 * before any other filter. Nothing is stored here; prices and names are gathered from vehicles,
 * models, series and stores on each call.
 */
import type { LeaseSeries, Offer, OfferedPlan, SeriesFilter } from '../../src/TavrinLease/api/offers.ts'
import type { VehicleTags } from '../../src/TavrinLease/api/vehicles.ts'
import { models, series } from '../catalogue/cars.ts'
import { must, paged, status } from '../replies.ts'
import { lease } from '../routes.ts'
import type { World } from '../world.ts'
import { isWithin } from './areas.ts'
import { openStore, stores, tellStore } from './stores.ts'
import { modelName, storeVehicles, type Vehicle } from './vehicles.ts'

/** Customers see what is on the shelf, and nothing else. */
const offered = ({ rows }: World) => rows(storeVehicles).filter(({ putaway }) => putaway)

/**
 * With no plans the answer is null, because Math.min of nothing would be Infinity. Rents of 3000
 * and 2800 give 2800.
 */
const lowest = (vehicles: Vehicle[], field: 'monthly' | 'deposit'): number | null => {
  const amounts = vehicles.flatMap(({ rant }) => rant.map(plan => plan[field]))
  return amounts.length ? Math.min(...amounts) : null
}

interface Asked extends SeriesFilter {
  storeId?: number
}
/**
 * Groups the matching vehicles by the series of their model, then makes one row for each group. A
 * series without a matching vehicle never enters the map and so isn't listed.
 */
function seriesOf(world: World, { usageID, areaId, storeId, minPrice, orderXh }: Asked): LeaseSeries[] {
  const found = new Map<number, Vehicle[]>()
  for (const vehicle of offered(world)) {
    if (storeId && vehicle.storeId !== Number(storeId)) continue
    // An area of 0 or none lets every store through. A store whose own area is still 0 shows up
    // only in such a search.
    if (!isWithin(world.find(stores, vehicle.storeId)!.areaID, Number(areaId) || 0)) continue
    const { seriesID } = world.find(models, vehicle.vehicleId)!
    found.set(seriesID, [...(found.get(seriesID) ?? []), vehicle])
  }
  const rows = [...found].flatMap(([id, vehicles]) => {
    const kind = world.find(series, id)!
    // Returning an empty list makes `flatMap` drop a series of another usage.
    if (Number(usageID) && kind.levelId !== Number(usageID)) return []
    const { seriesName, picPath, minBattery, maxBattery, minLoadWeight, maxLoadWeight } = kind
    return {
      ...{ seriesId: id, seriesName, picPath, minBattery, maxBattery, minLoadWeight, maxLoadWeight },
      monthly: lowest(vehicles, 'monthly') ?? 0,
      minxuhang: kind.minXuHang,
      maxxuhang: kind.maxXuHang,
    }
  })
  // 1 from high to low, 2 from low to high
  const by = (order: unknown, field: 'monthly' | 'maxxuhang') => (one: LeaseSeries, other: LeaseSeries) =>
    [0, other[field] - one[field], one[field] - other[field]][Number(order) || 0] ?? 0
  // Rent decides first, range only between equal rents, and the id keeps the order steady between
  // pages. With `minPrice` 2, rents of 3000 and 2800 compare as 200, so the cheaper one comes
  // first; no order or an unknown one compares as 0.
  const [byRent, byRange] = [by(minPrice, 'monthly'), by(orderXh, 'maxxuhang')]
  return rows.sort((one, other) => byRent(one, other) || byRange(one, other) || one.seriesId - other.seriesId)
}

function tagsOf({ mileage, buyRent, insurance, vehicleCondition, contractSign }: Vehicle): VehicleTags {
  return { mileage, buyRent, insurance, vehicleCondition, contractSign }
}
/**
 * Deposit and rent are each the lowest on their own and may stem from different plans: 3000 with a
 * deposit of 5000 and 2800 with 8000 are told as 2800 and 5000.
 */
function tellOffer(world: World, vehicle: Vehicle): Offer {
  const { name, address } = world.find(stores, vehicle.storeId)!
  return {
    ...{ storeId: vehicle.storeId, name, address },
    ...{ vehicleId: vehicle.vehicleId, vehicleName: modelName(world, vehicle.vehicleId) },
    ...tagsOf(vehicle),
    deposit: lowest([vehicle], 'deposit'),
    monthly: lowest([vehicle], 'monthly'),
  }
}
/**
 * The plan's own `id` goes along, and it is what an order's `rantId` is matched against.
 */
const tellPlans = (world: World, vehicle: Vehicle): OfferedPlan[] =>
  vehicle.rant.map(plan => ({
    ...plan,
    ...{ storeId: vehicle.storeId, storeName: world.find(stores, vehicle.storeId)!.name },
    ...{ vehicleId: vehicle.vehicleId, vehicleName: modelName(world, vehicle.vehicleId) },
    ...tagsOf(vehicle),
    imglist: vehicle.pic.map(({ img }) => ({ img })),
  }))

/** Anybody may look. */
export default lease(({ get, post }) => {
  // The 0 is laid over the body, so this search covers all stores even if one was sent; the next
  // call honours it.
  post<Asked>('/api/App/AppQueryPageList', call => paged(call, seriesOf(call, { ...call.body, storeId: 0 })))
  post<Asked>('/api/App/AppQueryPageListSJ', call => paged(call, seriesOf(call, call.body)))

  post<{ seriesID: number; name?: string }>('/api/App/NewAppDetailQueryPageList', call => {
    const { seriesID, name } = call.body
    // Vehicles know only their model, so the series is first turned into the set of its models'
    // ids.
    const ofSeries = new Set(
      call
        .rows(models)
        .filter(model => model.seriesID === Number(seriesID))
        .map(({ carID }) => carID),
    )
    const found = offered(call).filter(
      ({ vehicleId, storeId }) => ofSeries.has(vehicleId) && (!name || call.find(stores, storeId)!.name === name),
    )
    return paged(call, found, row => tellOffer(call, row))
  })

  post<{ vehicleId: number; storeId?: number }>('/api/App/AppCxfaPageList', call => {
    const { vehicleId, storeId } = call.body
    const found = offered(call).filter(
      row => row.vehicleId === Number(vehicleId) && (!storeId || row.storeId === Number(storeId)),
    )
    // Pages count plans, not vehicles: a vehicle with three plans fills three rows.
    return paged(
      call,
      found.flatMap(row => tellPlans(call, row)),
    )
  })

  get('/api/App/GetDetail', call => {
    const store = openStore(call, call.query.Id)
    must(store, '该门店不存在或已停业')
    return status.ok(tellStore(store))
  })
})
