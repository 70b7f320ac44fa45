/*
 * Seeds news of repair shops and the favourites of member 1001 by rule, not from stored data. News
 * is made shop by shop from a few fixed stories and a named source of chance, and numbered once
 * all of it is laid out. Both collections refer to shops by `maintainerId`.
 */
import { repairShops } from '../../catalogue/repairShops.ts'
import { picture } from '../../pictures/paths.ts'
import { random } from '../../random.ts'
import { daysAgo } from '../../time.ts'
import { collection } from '../../world.ts'

export interface ShopNews {
  dynamicId: number
  maintainerId: number
  title: string
  content: string
  /** stored pictures, joined with "," */
  imgUrl: string
  createTime: string
  hits: number
  commentCount: number
  pointsInt: number
}

const stories = `夏季三电免费检测周，到店即查
本周起，新能源货车到店免费做一次三电检测：电池单体压差、电机绝缘、充电口温升。查完当面讲解报告，不修也不收费。
四条轮胎一起换，送动平衡和四轮定位
库存充足，常见轻卡规格当天装车。旧胎可折价，车队客户另有月结。
冷机保养套餐上新，跑生鲜的看过来
清洗冷凝器、加注冷媒、检查风机，一次两小时。提前一天电话预约，不用排队。
刹车片更换工时减半
月底前到店更换刹车片，工时费五折，配件按厂家指导价。`.split('\n')

/** Every third shop has nothing to say, and some say it without pictures. The latest stand first. */
export const shopNews = collection<ShopNews>('dynamicId', ({ rows }) => {
  const chance = random('shop news')
  const all = rows(repairShops).flatMap(({ maintainerId }) => {
    const count = maintainerId % 3 ? chance.whole(1, 4) : 0
    return Array.from({ length: count }, (_, at) => {
      // Counting on from the shop's number keeps neighbouring items apart: with four stories, shop
      // 5 begins at 5 % 4 = 1 and goes on with 2, 3, 0.
      const story = (maintainerId + at) % (stories.length / 2)
      const photos = maintainerId % 7 === 4 ? 0 : chance.whole(1, 3)
      return {
        maintainerId,
        title: stories[story * 2]!,
        content: stories[story * 2 + 1]!,
        imgUrl: (['shop', 'charge', 'depot'] as const)
          .slice(0, photos)
          .map(scene => picture.scene(scene, `news${maintainerId}-${at}`))
          .join(),
        createTime: daysAgo(chance.whole(0, 9) + at * 12 + 0.1),
        hits: chance.whole(30, 4000),
        commentCount: chance.whole(0, 60),
        pointsInt: chance.whole(0, 300),
      }
    })
  })
  // Ids follow the order of shops, so dates run downwards only within one shop.
  return all.map((news, index) => ({ ...news, dynamicId: index + 1 }))
})

/** A repair shop that a member keeps as a favourite; the last one stands first. */
export const keptShops = collection<{ id: number; maintainerId: number; userId: number }>('id', () =>
  Array.from({ length: 13 }, (_, index) => ({ id: 13 - index, maintainerId: 1 + index * 2, userId: 1001 })),
)
