/*
 * Holds the catalogue of repair parts and their price quotes, and adds comments on them to the
 * shared comment collection. Each quote is repeated for the first few brands with slightly
 * different material prices, then tied to that brand's series and to repair shops that serve it.
 * The routes filter the list by brand and name, add up the materials, and build the detail page
 * from the part, its series, shops and comments. Comments are tied to parts by `ON_PART` together
 * with the part's id.
 */
import { sum } from '../../../src/utils/money.ts'
import { brands } from '../../catalogue/brands.ts'
import { series } from '../../catalogue/cars.ts'
import { repairShops } from '../../catalogue/repairShops.ts'
import { users } from '../../catalogue/users.ts'
import { picture } from '../../pictures/paths.ts'
import { random } from '../../random.ts'
import { ok, refuse } from '../../replies.ts'
import { content } from '../../routes.ts'
import { daysAgo } from '../../time.ts'
import { collection, fill, type World } from '../../world.ts'
import { comments } from '../article.ts'
import { told } from './shops.ts'

/** What a repair needs, and what it costs in yuan. */
export interface RepairPart {
  id: number
  brandId: number
  partsName: string
  tips: string
  laborPrice: number
  /** `price` is that of the whole line */
  materials: { explain: string; count: number; price: number }[]
  photos: string[]
  seriesIds: number[]
  maintainerIds: number[]
}

/** name, tips, work; then the materials: what, how many, what they cost together */
const quotes = `前刹车片更换|原厂件,质保一年|120|前刹车片 1 260|制动液 2 99.9
后刹车片更换|原厂件,质保一年|110.5|后刹车片 1 238|制动液 1 49.95
刹车盘更换|两片起换|180|刹车盘 2 560|制动液 1 49.95
空调滤芯更换|十分钟,自取更省|20|空调滤芯 1 58.5
空调冷媒加注|含检漏|80|R134a冷媒 3 96|冷冻油 1 35.5
冷凝器总成|原厂件|260|冷凝器 1 680|冷媒 3 96|密封圈 4 12.8
电池冷却液更换|两年一换,质保半年|90|低电导冷却液 8 336
动力电池均衡|含检测报告|480|均衡线束 1 120.5
动力电池模组|厂家授权,质保五年|1200|电池模组 1 8600|导热垫 4 168
驱动电机轴承|质保一年|650|电机轴承 2 420|密封圈 2 36.6
减速器油更换|四万公里一换|60|减速器油 3 174
充电口总成|原厂件,质保一年|220|快充口 1 780|密封圈 1 9.9
车载充电机|质保两年|300|车载充电机 1 2680
低压蓄电池|免费安装,旧电池折价|0|蓄电池 1 438
前减震器|两支起换|200|前减震器 2 760|顶胶 2 88
钢板弹簧|加强型|350|钢板弹簧 1 920|U型螺栓 4 72
轮胎|送动平衡|40|185R14LT轮胎 1 429
雨刮片|自取更省|0|雨刮片 2 69.9
前挡风玻璃|上门安装,质保一年|180|前挡风玻璃 1 620|玻璃胶 2 56
货厢门密封条|冷藏车适用|90|密封条 6 186|卡扣 20 30`.split('\n')

/**
 * Twenty quotes for four brands make 80 parts. The seeding and the brand list both go by this
 * number, so the list offers just the brands that have parts.
 */
const makers = 4

export const repairParts = collection<RepairPart>('id', ({ rows }) => {
  const chance = random('repair parts')
  return Array.from({ length: quotes.length * makers }, (_, index) => {
    // What follows the first three fields is one material each, so a quote can have as many as it
    // needs.
    const [name = '', tips = '', work, ...lines] = quotes[index % quotes.length]!.split('|')
    // The parts run through the whole quote list for one brand before the next: index 45 is quote
    // 5 of the third brand, with `maker` 2 and id 46.
    const maker = Math.floor(index / quotes.length)
    const { brandId, brandName } = rows(brands)[maker]!
    // Shops are drawn from the first six that serve the brand. The random calls share one stream,
    // so their order belongs to the result.
    return {
      id: index + 1,
      brandId,
      partsName: `${brandName.replace('汽车', '')}${name}`,
      tips,
      laborPrice: Number(work),
      materials: lines.map(line => {
        // Split at spaces, so a material's name must not contain one. Each further brand costs 10
        // yuan more per material line: the front brake pads at 260 come to 280 for the third
        // brand. The count does not multiply the price, which is for the whole line.
        const [explain = '', count, price] = line.split(' ')
        return { explain, count: Number(count), price: Number(price) + maker * 10 }
      }),
      photos: [1, 2].map(photo => picture.scene('spares', `${index}-${photo}`)),
      seriesIds: rows(series)
        .filter(each => each.brandID === brandId)
        .map(each => each.seriesID),
      maintainerIds: chance
        .some(
          rows(repairShops)
            .filter(shop => shop.brandIds.includes(brandId))
            .slice(0, 6),
          chance.whole(2, 5),
        )
        .map(shop => shop.maintainerId),
    }
  })
})

const words = `换过一次，价格和这里写的一样，一个小时就好了。
原厂件就是安静，踩下去心里有底。
工时费能不能再少一点？我们车队有六台要换。
自己买件去店里装可以吗？
用了半年没毛病，推荐。
去之前先打电话问有没有货，我白跑了一趟。
质保是从装车那天算起的，单子要留好。`.split('\n')

/** Comments of all kinds lie in one book. */
export const ON_PART = 20
/**
 * The former seed is taken before `fill` is called, so that the callback can put its own comments
 * after the earlier ones.
 */
const others = comments.seed
fill(comments, world => {
  const before = others(world)
  const chance = random('part comments')
  // People without a nickname or with a `handle` set do not speak here.
  const people = world.rows(users).filter(user => user.wxnickName && !user.handle)
  // Up to four remarks are drawn for a part, and it may get none.
  const said = world.rows(repairParts).flatMap(({ id: newsId }) =>
    chance.some(words, chance.whole(0, 4)).map((content, index) => {
      const { id: userId, wxnickName: nickName, wxavatarUrl: userIcon } = chance.pick(people)
      // Later remarks of the same part lie further back: the first about 2 days, the second about
      // 11, the third about 20.
      return { newsId, userId, nickName, userIcon, content, createTime: daysAgo(2 + index * 9 + chance.share()) }
    }),
  )
  const plain = { classId: ON_PART, threadId: 0, replayNickName: '' }
  // Ids go on from the number of earlier comments: after 100 of them the first new one is 101.
  // They stay unique as long as the earlier ids run from 1 without gaps.
  return [...before, ...said.map((comment, index) => ({ ...plain, ...comment, id: before.length + index + 1 }))]
})

const description = ({ partsName, materials, photos }: RepairPart) =>
  `<p>${partsName}，按厂家维修手册施工，旧件当面交还。</p><p><img src="${photos[0]}"></p>` +
  `<h3>包含材料</h3><ul>${materials.map(({ explain, count }) => `<li>${explain} × ${count}</li>`).join('')}</ul>` +
  '_ueditor_page_break_tag_<h3>温馨提示</h3><p>报价以标准车型为准，加装货厢或尾板的车辆请先与门店确认工时。</p>'

const shopsOf = ({ find }: World, part: RepairPart) =>
  part.maintainerIds.map(id => find(repairShops, id)!).filter(shop => shop.approved)

export default content(({ get }) => {
  get('/api/MaintainerRepair/GetPartsBrandList', ({ rows }) =>
    ok(
      rows(brands)
        .slice(0, makers)
        .map(({ brandId, brandName, brandPhoto }) => ({ brandId, brandName, brandPhoto })),
    ),
  )
  get('/api/MaintainerRepair/GetPartsListBySearch', ({ rows, query, page }) => {
    const { brandId, keyword } = query
    // An absent brand lets parts of every brand through, and an empty keyword is contained in
    // every name.
    const found = rows(repairParts).filter(
      part => (!brandId || part.brandId === Number(brandId)) && part.partsName.includes(keyword!.trim()),
    )
    return ok(
      page(found).map(({ id, partsName, tips, laborPrice, materials }) => {
        // For the first brand's front brake pads 260 and 99.9 give 359.9. The work is not included
        // and goes out beside it as `laborPrice`.
        const partsPrice = sum(materials.map(({ price }) => price)).toNumber()
        return { id, partsName, tips, laborPrice, partsPrice }
      }),
    )
  })

  get('/api/MaintainerRepair/GetPartsDetialById', world => {
    const { find, rows, query } = world
    const part = find(repairParts, query.partsId)
    if (!part) return refuse('配件不存在或已下架')
    const { id, partsName, laborPrice, materials } = part
    // The kind has to match as well as the id, for an article can have the same number as a part.
    // `toSorted` orders a copy by the time text, newest first, and leaves the collection as it is.
    const commentList = rows(comments)
      .filter(({ classId, newsId }) => classId === ON_PART && newsId === id)
      .toSorted((one, other) => other.createTime.localeCompare(one.createTime))
    // The materials go out as JSON text inside `basicDetails`, which the client has to parse, and
    // `commentCount` counts the whole list sent with it.
    return ok({
      Parts: {
        ...{ id, partsName, laborPrice },
        editorContent: description(part),
        basicDetails: JSON.stringify(materials),
      },
      photo: part.photos.map(photoUrl => ({ photoUrl })),
      VehicleSeries: part.seriesIds.map(seriesId => {
        // Relies on the part's `seriesIds` still being in the series table, from which they were
        // taken when seeding.
        const { seriesName, picPath } = find(series, seriesId)!
        return { seriesId, seriesName, picPath }
      }),
      Maintainers: shopsOf(world, part).map(shop => told(world, shop)),
      Comment: { commentCount: commentList.length, commentList },
    })
  })
  get('/api/MaintainerRepair/GetPartsMaintainersById', world => {
    const part = world.find(repairParts, world.query.partsId)
    if (!part) return refuse('配件不存在或已下架')
    // Shops that are not approved are left out by `shopsOf`, so there can be fewer than the part's
    // `maintainerIds`, or none.
    return ok(shopsOf(world, part).map(({ name, address, tel }) => ({ name, address, tel })))
  })
})
