/*
 * The buyers' side of the used truck market: searching trucks, showing one truck with its seller,
 * finding similar ones, opening a store and keeping favourites. Lists start from the trucks for
 * sale, are narrowed and ordered, then cut to a page, and only that page is turned into rows.
 * Favourites share a collection with other kinds and are told apart by KEPT, so reads, additions
 * and removals of them go through the same isKept test.
 */
import type { TruckDetail } from '$ajax/usedCar'
import { levels } from '../../catalogue/cars.ts'
import { cities } from '../../catalogue/cities.ts'
import { ok, refuse } from '../../replies.ts'
import { content, type Call } from '../../routes.ts'
import { now } from '../../time.ts'
import type { World } from '../../world.ts'
import { asNamed, byThemselves } from '../asker.ts'
import { favourites, type Favourite } from '../social.ts'
import { cardOf, sellerOf, sellers } from './sellers.ts'
import { forSale, inOrder, isForSale, namesOf, priceOf, rowOf, trucks, type Truck } from './trucks.ts'

const GONE = '车源已下架'

/**
 * Gives undefined for an unknown seller and for one still under review, so callers must expect no
 * store. The card's count covers trucks for sale only.
 */
const storeOf = (world: World, sellerId: unknown) => {
  const seller = world.find(sellers, sellerId)
  const own = forSale(world).filter(truck => truck.sellerId === seller?.sellerId)
  return seller?.audit ? { trucks: own, card: cardOf(world, seller, own.length) } : undefined
}

/**
 * The keys are the values of the sort parameter. The sorts here return new arrays and leave the
 * given one as it was.
 */
const orders: Record<string, (some: Truck[]) => Truck[]> = {
  1: inOrder,
  3: some => some.toSorted((a, b) => b.createTime.localeCompare(a.createTime)),
  // Cheapest first; the next one is the same the other way round.
  4: some => some.toSorted((a, b) => priceOf(a) - priceOf(b)),
  5: some => some.toSorted((a, b) => priceOf(b) - priceOf(a)),
}

/**
 * All conditions must hold together. A brand or type that is missing or 0 leaves that condition
 * open, while a salesType of 0 is a real value to filter by, so it is compared with the empty
 * string instead.
 */
function found(world: Call): Truck[] {
  const { AreaName: city = '', brandId, cartype, keyword = '', salesType } = world.query
  // Both sides are lowercased, so case does not matter. The fields are joined with line breaks to
  // keep a word from matching across the end of one and the start of the next.
  const word = keyword.trim().toLowerCase()
  return forSale(world).filter(truck => {
    const { brandName, seriesName } = namesOf(world, truck)
    const { companyName, sellerName } = world.find(sellers, truck.sellerId)!
    return (
      truck.areaCrumb.includes(city) &&
      (!Number(brandId) || truck.brandId === Number(brandId)) &&
      (!Number(cartype) || truck.carTypeId === Number(cartype)) &&
      (salesType === '' || truck.salesType === Number(salesType)) &&
      [truck.carName, brandName, seriesName, companyName, sellerName].join('\n').toLowerCase().includes(word)
    )
  })
}

/** A kept truck is a favourite of this kind. */
export const KEPT = 6
/**
 * Without a truckId it matches everything this user has kept, which the list of favourites relies
 * on.
 */
const isKept = (userId: number | undefined, truckId?: unknown) => (each: Favourite) =>
  each.userId === userId && each.type === KEPT && (truckId === undefined || each.circleId === Number(truckId))

export default content(({ get, post, ...verbs }) => {
  const signedIn = byThemselves(verbs.signedIn)
  get('/api/UsedCar/GetCarInfoBySearch', world => {
    // A missing or unknown sort falls back to inOrder.
    const order = orders[world.query.sort!] ?? inOrder
    return ok(world.page(order(found(world))).map(truck => rowOf(world, truck)))
  })
  get('/api/UsedCar/GetUsedCarCityInfo', world => {
    // The second part of the crumb is the city: "A/B/C" gives B.
    const places = forSale(world).map(({ areaCrumb }) => areaCrumb.split('/')[1])
    const own = world.rows(cities).filter(({ cityName }) => places.includes(cityName))
    return ok(own.map(({ cityId, cityName }) => ({ cityId, cityName })))
  })
  post('/api/UsedCar/GetCarTypeInfoList', () => ok(levels.map(({ id, name }) => ({ id, name }))))

  get('/api/UsedCar/GetSellerCarDetialById', world => {
    const truck = world.find(trucks, world.query.carId)
    const isMine = !!truck && truck.sellerId === sellerOf(world, world.user?.id)?.sellerId
    // Sellers can open their own truck in any state; others only when it is for sale.
    if (!truck || !(isMine || isForSale(truck))) return refuse(GONE)
    // The state fields are taken out of the answer, and the two paper paths are held apart so that
    // they can be put back for the owner alone.
    const { photos, drivingPath, contractPath, audit: _audit, isShelves: _off, topTime: _top, ...told } = truck
    return ok<TruckDetail>({
      // The papers are for the review, and for whoever handed them in.
      carinfo: { ...told, ...namesOf(world, truck), ...(isMine && { drivingPath, contractPath }) },
      sellerInfo: storeOf(world, truck.sellerId)?.card,
      carphoto: photos,
    })
  })
  get('/api/UsedCar/RecommendCar', world => {
    const truck = world.find(trucks, world.query.carId)
    if (!truck) return ok([])
    // Similar means the same salesType and a price within 15 percent, limits included: for 100000
    // that is 85000 to 115000.
    const price = priceOf(truck)
    const alike = forSale(world).filter(
      each =>
        each.id !== truck.id && each.salesType === truck.salesType && Math.abs(priceOf(each) - price) <= price * 0.15,
    )
    return ok(world.page(alike, 6).map(each => rowOf(world, each)))
  })

  get('/api/UsedCar/GetDealerSeriesDetialById', world => {
    const store = storeOf(world, world.query.id)
    return store ? ok({ sellerInfo: store.card }) : refuse('店铺不存在')
  })
  // An unknown store gives an empty list here, while GetDealerSeriesDetialById refuses.
  get('/api/UsedCar/GetCarInfoBySellerId', world =>
    ok(world.page(inOrder(storeOf(world, world.query.SellerId)?.trucks ?? [])).map(truck => rowOf(world, truck))),
  )

  /* ── favourites ── */
  signedIn.get('/api/UsedCar/GetUserCollectionList', world => {
    const kept = world.rows(favourites).filter(isKept(world.user.id))
    // A favourite may point to a truck that was deleted or taken down. It is skipped here but its
    // row stays, so the truck shows up again if it goes back on sale.
    const there = kept.map(({ circleId }) => world.find(trucks, circleId)).filter(truck => !!truck && isForSale(truck))
    return ok(world.page(there).map(truck => rowOf(world, truck!)))
  })
  get('/api/UsedCar/getCarCollectionByUser', call => {
    // A visitor without an account gets an empty list, not a refusal.
    const { rows, user, query } = asNamed(call)
    return ok(user ? rows(favourites).filter(isKept(user.id, query.maintainerId)) : [])
  })
  signedIn.post<{ maintainerId: number }>('/api/UsedCar/addCollection', ({ find, rows, add, user, body }) => {
    const truck = find(trucks, body.maintainerId)
    if (!truck || !isForSale(truck)) return refuse(GONE)
    // Keeping the same truck twice leaves one row and still answers with success.
    if (!rows(favourites).some(isKept(user.id, truck.id)))
      add(favourites, collectionId => ({
        collectionId,
        circleId: truck.id,
        userId: user.id,
        type: KEPT,
        createTime: now(),
      }))
    return ok(1, '收藏成功')
  })
  // The truck is not looked up, so a favourite can be dropped after its truck is gone.
  signedIn.post<{ maintainerId: number }>('/api/UsedCar/CancelCollection', ({ remove, user, body }) =>
    remove(favourites, isKept(user.id, body.maintainerId)) ? ok(1) : refuse('该车源已不在收藏中'),
  )
})
