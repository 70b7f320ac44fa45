import type { ActivityInFull, CarReduction, OperatorActivity } from '$ajax/operatorActivities'
import { bMapTransQQMap } from '../../src/utils/geo.ts'
import { models, series } from '../catalogue/cars.ts'
import { cities } from '../catalogue/cities.ts'
import { dealers } from '../catalogue/dealers.ts'
import { repairShops } from '../catalogue/repairShops.ts'
import { picture } from '../pictures/paths.ts'
import { ok, refuse } from '../replies.ts'
import { content } from '../routes.ts'
import { dayFromNow, daysAgo } from '../time.ts'
import { collection, type World } from '../world.ts'
import { categories } from './categories.ts'

/** What dealers and repair shops offer for a while. */
export interface Promotion extends OperatorActivity {
  categoryId: number
  /** joined by "," */
  tips: string
  activityContent: string
  /** whose it is; 0: no dealer's, no repair shop's */
  operatorId: number
  maintainerId: number
  /** others of its kind that take part */
  partners: number[]
  /** models, with what comes off their price for whoever fetches them, yuan */
  cars: { carID: number; jmAmount?: number }[]
}

/** What the app must cope with: one that ends today, one that is over, one of a repair shop that takes something off a van. */
export const PROMOTIONS = { endsToday: 7, over: 9, ofRepairShop: 8 }

const told = `金融方案 新能源轻卡金融购车节，两年免息，当天提车再送充电卡
金融方案 城配司机专场：以租代购首付仅需三千元
购车优惠 冷链车型试驾周，凭驾驶证免费试驾半天
置换补贴 老旧货车置换补贴，旧车最高抵两万元
购车优惠 换电重卡团购会，三台起享厂家直降
购车优惠 微面开业季，购车即送全年保险
洗车优惠 货厢精洗八折，洗完再送玻璃水，周末不加价
购车优惠 修理厂直供微面，到店提车再减两千
保养维修 三电检测季，到店免费查一次`
  .split('\n')
  .map(line => line.split(' ') as [string, string])

const texts = [
  '即日起到店订车，指定车型直降并赠送7kW充电桩一台，现车充足，手续齐全当天可提。',
  '联合多家金融机构推出低首付方案，资料齐全两小时出结果，个体司机也可办理。',
  '旧车不限品牌、不限燃油或电动，现场评估，补贴直接抵车款。',
]
const offer = (index: number): string =>
  `<p>${texts[index % texts.length]}</p>_ueditor_page_break_tag_<p><img src="${picture.scene('expo', `offer${index}`)}"></p>` +
  `<ul><li>到店礼：进店即领停车券</li><li>订车礼：全车贴膜或行车记录仪二选一</li><li>提车礼：首年免费代办年检</li></ul>`

/** The first nine say what they are about; the others take something off a vehicle that their dealer sells. */
export const operatorActivities = collection<Promotion>('id', ({ rows }) => {
  const onSale = rows(models).filter(model => !model.stopProduction)
  return Array.from({ length: 24 }, (_, index) => {
    const id = index + 1
    const [category, title] = told[index] ?? ['购车优惠', '']
    const { endsToday, over, ofRepairShop } = PROMOTIONS
    const maintainerId = { [endsToday]: 4, [ofRepairShop]: 1, [over]: 2, 5: 5 }[id] ?? 0
    const operatorId = maintainerId ? 0 : id * 2
    const dealer = rows(dealers).find(({ dealerId }) => dealerId === operatorId)
    const sold = onSale.filter(({ brandID }) => !dealer || dealer.brandIds.includes(brandID))
    const cars = id === endsToday || id === over ? [] : [0, 4, 7].flatMap(turn => sold[(id + turn) % sold.length] ?? [])
    const amount = id === ofRepairShop ? 2000 : id > told.length ? 1000 * (2 + (id % 5)) : undefined
    const city = rows(cities).find(({ cityName }) => rows(repairShops)[maintainerId - 1]?.address.includes(cityName))
    const areaName = dealer?.cityName ?? city?.cityName ?? ''
    return {
      id,
      activityTitle:
        title ||
        `${rows(series).find(({ seriesID }) => seriesID === cars[0]!.seriesID)!.seriesName}到店提车减免${amount}元`,
      startTime: daysAgo(6 + index * 3),
      endTime: id === endsToday ? dayFromNow(0) : daysAgo(id === over ? 3 : -40 + index),
      logoPath: picture.scene(index % 2 ? 'shop' : 'depot', 900 + index),
      categoryId: categories.T_OperatorActivities.find(({ categoryDname }) => categoryDname === category)!.categoryDid,
      categoryDname: category,
      areaName: id === 12 ? '' : areaName,
      tips: id === 3 ? '' : ['现车', '免息分期', '送充电桩', '置换补贴'].slice(id % 3, (id % 3) + 2).join(),
      activityContent: offer(index),
      operatorId,
      maintainerId,
      partners: id % 4 === 1 ? [operatorId ? operatorId + 1 : maintainerId + 1] : [],
      cars: cars.map(({ carID }) => ({ carID, jmAmount: amount })),
    }
  })
})

/** Whose it is, and who else takes part. */
function runners({ find }: World, { operatorId, maintainerId, partners }: Promotion) {
  const stores = [operatorId, ...partners].flatMap(id => (operatorId && find(dealers, id)) || [])
  const shops = [maintainerId, ...partners].flatMap(id => (!operatorId && find(repairShops, id)) || [])
  return [
    ...stores.map(({ dealerId, dealerName, address, dealerLogo, tel }) => ({
      ...{ operatorID: dealerId, operatorName: dealerName, address, logoPath: dealerLogo, tel },
    })),
    ...shops.map(({ maintainerId, name, address, logo, tel }) => ({
      ...{ operatorID: maintainerId, operatorName: name, address, logoPath: logo, tel },
    })),
  ]
}

function inFull(world: World, promotion: Promotion): ActivityInFull {
  const { partners: _partners, cars, ...told } = promotion
  const { find } = world
  const dealer = find(dealers, promotion.operatorId)
  const shop = find(repairShops, promotion.maintainerId)
  const { lng, lat } = bMapTransQQMap((dealer ?? shop)?.longitude, (dealer ?? shop)?.latitude)
  return {
    ...told,
    operatorName: dealer?.dealerName ?? '',
    opLogo: dealer?.dealerLogo ?? '',
    opAddress: dealer?.address ?? '',
    maintainerName: shop?.name ?? '',
    mLogo: shop?.logo ?? '',
    mAddress: shop?.address ?? '',
    longitude: lng ?? 0,
    latitude: lat ?? 0,
    mobile: (dealer ?? shop)?.tel ?? '',
    carIDs: cars.map(car => ({ ...car, vehicleName: find(models, car.carID)!.carName })),
    operatorType: dealer ? 1 : 2,
    operelist: runners(world, promotion),
  }
}

export default content(({ get }) => {
  get('/api/OperatorActivities/getActivitiesList', ({ query, rows, page }) => {
    const category = Number(query.categoryId)
    // The driver stations show what repair shops offer.
    const asked = rows(operatorActivities).filter(
      ({ categoryId, maintainerId }) =>
        (!category || categoryId === category) && (query.isyz !== '1' || maintainerId > 0),
    )
    return ok(
      page(asked).map(({ id, activityTitle, startTime, endTime, logoPath, categoryDname, areaName }) => ({
        ...{ id, activityTitle, startTime, endTime, logoPath, categoryDname, areaName },
      })),
    )
  })

  get('/api/OperatorActivities/getActivitiesDetial', world => {
    const promotion = world.find(operatorActivities, world.query.activitieId)
    if (!promotion) return refuse('活动不存在或已结束')
    return ok({
      aPhoto: ['expo', 'shop', 'charge'].map(name => ({ photoUrl: picture.scene(name as 'expo', promotion.id) })),
      activitieinfo: inFull(world, promotion),
    })
  })

  get('/api/Index/GetActivitiesCarList', ({ rows, find, page }) =>
    ok(
      page(rows(operatorActivities).filter(({ cars }) => cars[0]?.jmAmount)).map(
        ({ id, cars, areaName }): CarReduction => {
          const { seriesName, picPath } = find(series, find(models, cars[0]!.carID)!.seriesID)!
          return {
            activityId: id,
            picPath,
            seriesName,
            cityName: areaName,
            jmAmount: cars[0]!.jmAmount,
          }
        },
      ),
    ),
  )
})
