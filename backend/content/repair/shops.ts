/*
 * Answers what the app asks about repair shops: lists, one shop's page, its news and the signs of
 * its services. Both list routes pass through `list`, which filters, measures, sorts and cuts out
 * a page before `told` shapes each shop. A shop that isn't approved is left out of the lists, and
 * its page, visits and news page are refused as if it didn't exist.
 */
import { bMapTransQQMap, getDistance, isOnEarth } from '../../../src/utils/geo.ts'
import { brands } from '../../catalogue/brands.ts'
import { repairShops, type RepairShop } from '../../catalogue/repairShops.ts'
import { sendDrawing } from '../../pictures/svg.ts'
import { ok, refuse } from '../../replies.ts'
import { content, type Call } from '../../routes.ts'
import type { World } from '../../world.ts'
import { asNamed } from '../asker.ts'
import { keptShops, shopNews } from './rows.ts'
import { serviceSigns, signOf } from './services.ts'

/**
 * The `!` rests on each of a shop's brand ids being in the catalogue; callers read `brandName`
 * straight away and would throw otherwise.
 */
const brandsOf = ({ find }: World, { brandIds }: RepairShop) => brandIds.map(id => find(brands, id)!)

/** A shop as lists tell it. */
export const told = (world: World, shop: RepairShop) => ({
  maintainerId: shop.maintainerId,
  name: shop.name,
  logo: shop.logo,
  isMember: shop.isMember,
  shopBrand: brandsOf(world, shop)
    .map(brand => brand.brandName.replace('汽车', ''))
    .join(),
  hits: shop.hits,
})

/** metres; none when the phone or the shop has no position */
function distanceTo({ query }: Call, { latitude, longitude }: RepairShop): number | null {
  // Shops are kept in another coordinate system than the one measured in, so they are converted
  // first. Mind the order: longitude first here, latitude first in `getDistance`.
  const { lat, lng } = bMapTransQQMap(longitude, latitude)
  const distance = getDistance(query.Latitude, query.Longitude, lat, lng)
  // The distance counts as kilometres, so 1.234 becomes 1234. An exact 0 stands for "unknown", not
  // for "right here".
  return distance === 0 ? null : Math.round(Number(distance) * 1000)
}

/** The shops that may be found and fit, a page of them: the nearest first, or the most visited. */
function list(call: Call, fits: (shop: RepairShop) => boolean, byVisits = false) {
  const { Latitude, Longitude } = call.query
  // both 0 without a position
  if (!Latitude || !Longitude || !isOnEarth(Number(Latitude), Number(Longitude))) return refuse('位置不正确')
  // Each fitting shop is measured before paging, because the order depends on all distances.
  const found = call
    .rows(repairShops)
    .filter(shop => shop.approved && fits(shop))
    .map(shop => ({ shop, distance: distanceTo(call, shop) }))
  // 1e9 metres is more than any distance on earth, so shops without one come last.
  const far = (distance: number | null) => distance ?? 1e9
  found.sort((one, other) => (byVisits ? other.shop.hits - one.shop.hits : far(one.distance) - far(other.distance)))
  return ok(call.page(found).map(({ shop, distance }) => ({ ...told(call, shop), distance })))
}

export default content(({ get }) => {
  get('/api/Maintainer/GetHotBrand', ({ rows }) =>
    ok(
      rows(brands)
        .filter(brand => brand.isHot)
        .map(({ brandName, brandPhoto }) => ({ brandName, brandPhoto })),
    ),
  )
  for (const [path, drawn] of serviceSigns) get(path, () => sendDrawing(drawn))
  get('/api/Maintainer/GetShopList', call => list(call, () => true))
  get('/api/Maintainer/GetShopListBySearch', call => {
    const { keyword, sort } = call.query
    // 3 asks for the nearest first, 4 for the most visited.
    if (sort !== '3' && sort !== '4') return refuse('排序方式不存在')
    // Blanks alone trim to '', which each name includes, so such a search finds all approved
    // shops.
    const word = keyword!.trim()
    const fits = (shop: RepairShop) =>
      [shop.name, ...brandsOf(call, shop).map(brand => brand.brandName)].some(name => name.includes(word))
    return list(call, fits, sort === '4')
  })

  get('/api/Maintainer/GetMaintainerIndex', call => {
    const world = asNamed(call)
    // `user` may be missing: `user?.id` then matches no favourite, and `IsCollection` is 0.
    const { find, query, rows, user } = world
    const shop = find(repairShops, query.MaintainerID)
    if (!shop?.approved) return refuse('维修站不存在或已下架')
    const { name, logo, openTime, address, latitude, longitude, profiles, tel, photos, services } = shop
    return ok({
      ShopInfo: { name, logo, openTime, facilities: shop.facilities, address, latitude, longitude, profiles, tel },
      ShopService: services.map(serviceName => ({ serviceName, servicePath: signOf(serviceName) })),
      ShopBrand: brandsOf(world, shop).map(({ brandId: brandID, brandName, brandPhoto }) => ({
        brandID,
        brandName,
        brandPhoto,
      })),
      ShopPhoto: photos.map(photoUrl => ({ photoUrl })),
      IsCollection: rows(keptShops).some(kept => kept.userId === user?.id && kept.maintainerId === shop.maintainerId)
        ? 1
        : 0,
    })
  })
  // Visits are counted by this call alone; reading the shop's page leaves `hits` as it is.
  get('/api/Maintainer/addShopHits', ({ find, query }) => {
    const shop = find(repairShops, query.Id)
    if (!shop?.approved) return refuse('维修站不存在或已下架')
    shop.hits++
    return ok(1)
  })

  get('/api/Maintainer/GetDynamicPage', ({ rows, find, query, page }) => {
    const shop = find(repairShops, query.MaintainerID)
    if (!shop?.approved) return refuse('维修站不存在或已下架')
    return ok(page(rows(shopNews).filter(news => news.maintainerId === shop.maintainerId)))
  })
  get('/api/Maintainer/getDynamicDetail', ({ find, query }) => {
    const news = find(shopNews, query.dynamicID)
    return news ? ok(news) : refuse('动态不存在或已删除')
  })
})
