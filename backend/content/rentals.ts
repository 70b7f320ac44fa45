/*
 * Answers the rental pages: series by level, one series with its models, a single model, the
 * dealers who rent it out and a search for plans. Rent plans are the common source. They name a
 * model and a dealer, so each route gathers the plans it needs, joins them to models, series or
 * dealers, and lets `rentsOf` give the lowest and highest rent. Both searches check their query
 * with `problemOf` before `asked` filters the plans, since `asked` takes the bounds to be present.
 */
import type {
  RentalCategory,
  RentalDealer,
  RentalModel,
  RentalModelDetail,
  RentalPlan,
  RentalSeriesDetail,
} from '$ajax/rentVehicle'
import { bMapTransQQMap } from '../../src/utils/geo.ts'
import { levels, models, series, type Model } from '../catalogue/cars.ts'
import { cities } from '../catalogue/cities.ts'
import { dealers } from '../catalogue/dealers.ts'
import { plansFor, rentPlans, rentsOf, type RentPlan } from '../catalogue/rents.ts'
import { picture } from '../pictures/paths.ts'
import { ok, refuse } from '../replies.ts'
import { content, type Call } from '../routes.ts'
import type { World } from '../world.ts'
import { comments } from './article.ts'
import { photosOf } from './carsPhotos.ts'
import { modelsOf, newsAbout, quotesForSeries } from './vehicle.ts'

/** What is wrong with a search for plans. */
function problemOf({ query, find }: Call): string {
  // Query values are strings, so a price of "0" counts as given. An `AreaID` of "0" stands for the
  // whole country; other ids must belong to a known city. An empty answer means that nothing is
  // wrong.
  const { AreaID, MinPrice, MaxPrice } = query
  if (!MinPrice || !MaxPrice) return '请选择租金'
  return AreaID === '0' || find(cities, AreaID) ? '' : '城市不存在'
}

/** The plans of these that a search asks for, the cheapest first. */
function asked({ query, find }: Call, plans: readonly RentPlan[]): RentPlan[] {
  // With "0" no city is found, and the city test below is skipped.
  const city = find(cities, query.AreaID)?.cityName
  // A top price of 0 means no upper limit: 3000 and 0 ask for 3000 and more. Missing periods
  // become NaN, which is falsy and lets plans of any length through. Both price bounds are
  // inclusive. Sorting is done on the filtered copy, so the caller's rows keep their order.
  const [least, most, periods] = [query.MinPrice, query.MaxPrice, query.Periods].map(Number) as [number, number, number]
  return plans
    .filter(
      plan =>
        plan.monthly >= least &&
        plan.monthly <= (most || Infinity) &&
        (!periods || plan.periods === periods) &&
        (!city || find(dealers, plan.dealerId)?.cityName === city),
    )
    .sort((one, other) => one.monthly - other.monthly)
}

/** Those who rent one of these models out in a city, which is told without its "市"; empty for all. */
function operatorsOf(world: World, own: Model[], city: string): RentalDealer[] {
  // Quotes and plans are fetched once for all the models and then matched to dealers. A dealer
  // without a plan for one of them is left out even if he quotes a selling price. The city is
  // compared up to its "市", so 深圳市 is found by 深圳.
  const quotes = quotesForSeries(world, own)
  const plans = plansFor(
    world,
    own.map(({ carID }) => carID),
  )
  return world
    .rows(dealers)
    .filter(
      ({ dealerId, cityName }) =>
        (!city || cityName.split('市')[0] === city) && plans.some(plan => plan.dealerId === dealerId),
    )
    .map(({ dealerId, dealerName, isCertified, latitude, longitude, address, tel }) => {
      // The dealer table's position is converted for the map in the app, and the converted pair is
      // what goes out.
      const { lat, lng } = bMapTransQQMap(longitude, latitude)
      // Takes the dealer's first quote; a dealer who rents but has none keeps both shop prices
      // undefined.
      const quote = quotes.find(each => each.dealerId === dealerId)
      const [leasePrice, maxLeasePrice] = rentsOf(plans.filter(plan => plan.dealerId === dealerId))
      return {
        ...{ dealerId, dealerName, isCertified, address, dealerTel: tel, latitude: lat, longitude: lng },
        ...{ shopPrice: quote?.shopPrice, maxShopPrice: quote?.maxShopPrice, leasePrice, maxLeasePrice },
        carPhoto: picture.scene('shop', dealerId),
      }
    })
}

/**
 * A plan whose dealer is not found counts as not certified.
 */
const isCertified = ({ find }: World, plan: RentPlan) => !!find(dealers, plan.dealerId)?.isCertified

export default content(({ get }) => {
  get('/api/Index/GetRentSeriesListNew', call => {
    const problem = problemOf(call)
    if (problem) return refuse(problem)
    // Plans know their model but not its series, so this map spares a search through the models
    // for each plan.
    const seriesOf = new Map(call.rows(models).map(({ carID, seriesID }) => [carID, seriesID]))
    // Plans of an unknown model gather under undefined, which no series asks for, so they drop out
    // of the answer.
    const found = new Map<number | undefined, RentPlan[]>()
    for (const plan of asked(call, call.rows(rentPlans))) {
      const id = seriesOf.get(plan.carID)
      found.set(id, [...(found.get(id) ?? []), plan])
    }
    // Keeping just the series present in `found` is what makes the `!` on `found.get` below hold.
    const offered = call.rows(series).filter(({ seriesID }) => found.has(seriesID))
    // Levels without a matching series stay in the answer with an empty list.
    return ok<RentalCategory[]>(
      levels.map(({ id, name }) => ({
        id,
        name,
        list: offered
          .filter(({ levelId }) => levelId === id)
          .map(({ seriesID, seriesName, picPath, minXuHang, maxXuHang, minvolume, maxvolume }) => {
            const [leasePrice, maxLeasePrice] = rentsOf(found.get(seriesID)!)
            return {
              ...{ carId: seriesID, carName: seriesName, photo: picPath, leasePrice, maxLeasePrice },
              ...{ minXuHang, maxXuHang, minvolume, maxvolume },
            }
          }),
      })),
    )
  })

  get('/api/Index/GetCarByCategoryById', world => {
    const found = world.find(series, world.query.seriesid)
    if (!found) return refuse('车系不存在')
    const own = modelsOf(world, found.seriesID)
    const plans = plansFor(
      world,
      own.map(({ carID }) => carID),
    )
    // Each model's range comes from the plans already fetched. `vipMinShopPrice` is the lowest
    // rent among certified dealers alone, so it can be higher than `minLeasePrice`.
    const carinfo = own.map(({ carID, carName, stopProduction }): RentalModel => {
      const its = plans.filter(plan => plan.carID === carID)
      const [minLeasePrice, maxLeasePrice] = rentsOf(its)
      const [vipMinShopPrice] = rentsOf(its.filter(plan => isCertified(world, plan)))
      return { carID, carName, stopProduction, minLeasePrice, maxLeasePrice, vipMinShopPrice }
    })
    // The news follows the brand, not the series. `couponDto` carries the article's comments,
    // picked by class 7 besides the id because other kinds of comment may bear the same `newsId`.
    const seriesNewinfo = newsAbout(world, found.brandID).map(({ newsId, title, source, picUrl }) => ({
      ...{ newsId, title, source, photo: picUrl },
      couponDto: world.rows(comments).filter(comment => comment.classId === 7 && comment.newsId === newsId),
    }))
    // Spans the plans of all the series' models, so it covers each range in `carinfo`.
    const [minLeasePrice, maxLeasePrice] = rentsOf(plans)
    return ok<RentalSeriesDetail>({
      cateforyinfo: [{ ...found, minLeasePrice, maxLeasePrice }],
      carinfo,
      seriesNewinfo,
    })
  })

  get('/api/RentVehicle/GetTVehicleOperatorBysId', world =>
    ok(operatorsOf(world, modelsOf(world, world.query.sid ?? ''), world.query.AreaName ?? '')),
  )

  get('/api/RentVehicle/GetRentCarDetial', world => {
    const model = world.find(models, world.query.VehicleID)
    // An unknown model is answered as one without pictures or details instead of being refused.
    if (!model) return ok<RentalModelDetail>({ picCount: 0 })
    const { carID, carName, carPhoto, jiBie } = model
    const plans = plansFor(world, [carID])
    const [minPrice, maxPrice] = rentsOf(plans)
    // The plan shown is the first one at the lowest rent. Without plans it is undefined and
    // `vehiclePrice` is an empty list, so no price range is made up.
    return ok<RentalModelDetail>({
      vehicleinfo: { vehicleId: carID, vehicleName: carName, picPath: carPhoto, usageId: jiBie },
      picCount: photosOf(model).length,
      vehiclePlaninfo: plans.find(plan => plan.monthly === minPrice),
      vehiclePrice: plans.length ? [{ minPrice, maxPrice }] : [],
    })
  })

  get('/api/RentVehicle/GetTVehicleOperatorByCId', world => {
    const model = world.find(models, world.query.cid)
    // An unknown model gives an empty list, not a refusal.
    return ok(model ? operatorsOf(world, [model], world.query.AreaName ?? '') : [])
  })

  get('/api/RentVehicle/GetSearchRentCarPaged', call => {
    // The length of the lease is required here but optional in the list of series, which is why
    // `problemOf` leaves it out.
    const problem = call.query.Periods ? problemOf(call) : '请选择租期'
    if (problem) return refuse(problem)
    return ok<RentalPlan[]>(
      asked(call, plansFor(call, [Number(call.query.VehicleID)])).map(({ dealerId, periods, deposit, monthly }) => {
        // Without a city `asked` does not look the dealer up, so this line relies on each plan's
        // `dealerId` being in the dealer table.
        const { dealerName, dealerLogo, address, tel } = call.find(dealers, dealerId)!
        return {
          ...{ operatorId: dealerId, operatorName: dealerName, logo: dealerLogo, address, tel },
          ...{ periods, deposit, monthly },
        }
      }),
    )
  })
})
