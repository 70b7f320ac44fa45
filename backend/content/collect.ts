import type { FavouriteShop } from '$ajax/my'
import { brands } from '../catalogue/brands.ts'
import { series } from '../catalogue/cars.ts'
import { cities } from '../catalogue/cities.ts'
import { articles } from '../catalogue/news.ts'
import { picture } from '../pictures/paths.ts'
import { random } from '../random.ts'
import { ok } from '../replies.ts'
import { content } from '../routes.ts'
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
})
