import type { FavouriteShop, FavouriteTruck } from '$ajax/my'
import { brands } from '../catalogue/brands.ts'
import { series } from '../catalogue/cars.ts'
import { cities } from '../catalogue/cities.ts'
import { articles } from '../catalogue/news.ts'
import { picture } from '../pictures/paths.ts'
import { random } from '../random.ts'
import { ok, refuse } from '../replies.ts'
import { content } from '../routes.ts'
import { daysAgo } from '../time.ts'
import { collection, type World } from '../world.ts'
import { favourites } from './social.ts'

/** Repair shops that a member keeps as favourites. */
export type KeptShop = Required<FavouriteShop> & { userId: number }
const owners = ['周记', '老兵', '鑫诚', '顺达', '阿强', '众邦', '快修侠']
export const keptShops = collection<KeptShop>('maintainerId', ({ rows }) => {
  const chance = random('kept shops')
  const makers = rows(brands).filter(brand => brand.isHot)
  return Array.from({ length: 13 }, (_, index) => {
    const owner = owners[index % owners.length]!
    return {
      maintainerId: index + 1,
      userId: 1001,
      name: `${rows(cities)[index % 5]!.cityName.replace('市', '')}${owner}新能源汽车维修${index % 3 ? '中心' : '服务站'}`,
      logo: picture.badge(owner, index + 40),
      shopBrand: chance.some(makers, chance.whole(2, 6)).map(brand => brand.brandName.replace('汽车', '')),
      hits: chance.whole(80, 12_000),
      salseCount: chance.pick([0, 0, 1, 3, 6]),
    }
  })
})

/** Used trucks that a member keeps as favourites. */
export type KeptTruck = Required<FavouriteTruck> & { userId: number }
export const keptTrucks = collection<KeptTruck>('id', ({ rows }) => {
  const chance = random('kept trucks')
  return chance.some(rows(series), 12).map((each, index) => ({
    id: index + 1,
    userId: 1001,
    carName: `${each.seriesName} ${each.hxType} ${chance.pick(['一手车', '公户车', '带货源转让'])}`,
    carImg: picture.car(each.kind, each.seriesID),
    carTypeName: each.usageName,
    createTime: daysAgo(chance.whole(200, 1600)),
    workMileage: chance.whole(8, 160) / 10,
    salesType: index % 3 === 1 ? 1 : 0,
    fullPayment: Number((each.minCompanyPrice * 0.55).toFixed(2)),
    monthlyRent: chance.whole(18, 60) * 100,
  }))
})

const keptIds = ({ rows }: World, userId: number, type: number) =>
  rows(favourites)
    .filter(each => each.userId === userId && each.type === type)
    .map(each => each.circleId)

export default content(({ signedIn }) => {
  signedIn.get('/api/Circle/GetCollectionSeriesList', world =>
    ok(keptIds(world, world.user.id, 2).map(id => world.find(series, id))),
  )
  signedIn.get('/api/Circle/GetCollectionNewList', world =>
    ok(
      keptIds(world, world.user.id, 1)
        .map(id => world.find(articles, id)!)
        .map(({ newsId, title, source, createTime, picUrl }) => ({ newsId, title, source, createTime, picUrl })),
    ),
  )
  signedIn.get('/api/Circle/GetCollectionVideoList', world =>
    ok(
      keptIds(world, world.user.id, 3)
        .map(id => world.find(articles, id)!)
        .map(({ newsId: videoID, title, source, createTime, picUrl }) => ({
          videoID,
          title,
          source,
          createTime,
          picUrl,
        })),
    ),
  )

  signedIn.get('/api/Maintainer/GetMyCollectionList', ({ rows, user, page }) =>
    ok(page(rows(keptShops).filter(shop => shop.userId === user.id))),
  )
  signedIn.get('/api/UsedCar/GetUserCollectionList', ({ rows, user, page }) =>
    ok(page(rows(keptTrucks).filter(truck => truck.userId === user.id))),
  )
  signedIn.post<{ maintainerId: number }>('/api/UsedCar/CancelCollection', ({ body, user, remove }) =>
    remove(keptTrucks, truck => truck.userId === user.id && truck.id === Number(body.maintainerId))
      ? ok(1)
      : refuse('该车源已不在收藏中'),
  )
})
