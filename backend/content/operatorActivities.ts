/*
 * Builds 24 demo promotions and serves them as a list, in detail, and as price reductions on
 * vehicles. Each belongs either to a dealer or to a repair shop, and the id of the other kind is
 * 0; that choice decides the address, the vehicles offered and the table in which partners are
 * looked up. The seed reads dealers, shops, cars, cities and categories, and needs matching rows
 * in them. Stored rows hold ids, and names, logos and positions are joined in when a detail is
 * asked for.
 */
import type { ActivityInFull, CarReduction, OperatorActivity } from '$ajax/operatorActivities'
import { bMapTransQQMap } from '../../src/utils/geo.ts'
import { models, series } from '../catalogue/cars.ts'
import { cities } from '../catalogue/cities.ts'
import { dealers } from '../catalogue/dealers.ts'
import { repairShops } from '../catalogue/repairShops.ts'
import { picture } from '../pictures/paths.ts'
import { ok, refuse } from '../replies.ts'
import { content } from '../routes.ts'
import { daysAgo, today } from '../time.ts'
import { collection, type World } from '../world.ts'
import { categories } from './categories.ts'

/** What dealers and repair shops offer for a while. */
export interface Promotion extends OperatorActivity {
  categoryId: number
  /** joined by "," */
  tips: string
  /**
   * HTML whose two parts are separated by the marker `_ueditor_page_break_tag_`.
   */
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

/** category, title, what is offered, and what speaks for it */
const told =
  `金融方案|新能源轻卡金融购车节，两年免息，当天提车再送充电卡|多家金融机构到场，资料齐全两小时出结果，个体司机也可办理。|免息分期,送充电卡
金融方案|城配司机专场：以租代购首付仅需三千元|交三千元就能把车开走，租满三年车归司机。|低首付,以租代购
购车优惠|冷链车型试驾周，凭驾驶证免费试驾半天|现场装满冷货试跑，温度记录当场打印。|
置换补贴|老旧货车置换补贴，旧车最高抵两万元|旧车不限品牌、不限燃油或电动，现场评估，补贴直接抵车款。|置换补贴,现场评估
购车优惠|换电重卡团购会，三台起享厂家直降|面向砂石、煤炭和港口车队，三台起由厂家直接报价。|厂家直降,现车
购车优惠|微面开业季，购车即送全年保险|即日起到店订车送全年保险，手续齐全当天可提。|现车,送保险
洗车优惠|货厢精洗八折，洗完再送玻璃水，周末不加价|货厢内外精洗，冷藏车连同排水口一起清理。|周末可约
购车优惠|修理厂直供轻卡，到店提车再减两千|车在厂里整备过，提车后首年保养也在这里做。|现车,送保养
保养维修|三电检测季，到店免费查一次|电池压差、电机绝缘、充电口温升一次查清，不修也不收费。|免费检测`
    .split('\n')
    .map(line => line.split('|') as [category: string, title: string, text: string, tips: string])

/** The promotions of repair shops, by their ids; all others are a dealer's. */
const shopOf: Record<number, number> = {
  5: 5,
  [PROMOTIONS.endsToday]: 4,
  [PROMOTIONS.ofRepairShop]: 1,
  [PROMOTIONS.over]: 2,
}

/** The first nine say what they are about; the others take something off a vehicle that their dealer sells. */
export const operatorActivities = collection<Promotion>('id', ({ rows, find }) => {
  const onSale = rows(models).filter(model => !model.stopProduction)
  return Array.from({ length: 24 }, (_, index) => {
    // Ids start at 1, so line n of `told` becomes promotion n. `shopOf` and `PROMOTIONS` rely on
    // this: moving a line would give its text to another owner.
    const id = index + 1
    const maintainerId = shopOf[id] ?? 0
    // Dealer promotions use every second dealer: 10 belongs to dealer 20, and 24 to dealer 48.
    // Those dealers must exist, or there is no address to read on the lines below.
    const operatorId = maintainerId ? 0 : id * 2
    const dealer = find(dealers, operatorId)
    const address = (dealer ?? find(repairShops, maintainerId))!.address
    // A dealer offers only brands that they carry; a repair shop has no such limit and draws on
    // everything still in production.
    const sold = onSale.filter(({ brandID }) => !dealer || dealer.brandIds.includes(brandID))
    // Three picks that wrap round the list. For id 10 and six models they are 10 % 6 = 4, 14 % 6 =
    // 2 and 17 % 6 = 5. A short list may repeat a car, and an empty one yields none, which the
    // generated title cannot do without.
    const cars = [0, 4, 7].map(turn => sold[(id + turn) % sold.length]!)
    // The shop's offer takes off 2000, the other written ones nothing, and the generated ones 2000
    // to 6000: id 13 gives 1000 * (2 + 3) = 5000. The generated title quotes this, so it is worked
    // out first.
    const amount = id === PROMOTIONS.ofRepairShop ? 2000 : told[index] ? undefined : 1000 * (2 + (id % 5))
    const [category, title, text, tips] = told[index] ?? [
      '购车优惠',
      `${find(series, cars[0]!.seriesID)!.seriesName}到店提车减免${amount}元`,
      '先在线领取，到店签约时直接从车价里减，可与厂家补贴同享。',
      '现车,可叠加补贴',
    ]
    // A negative number of days lies ahead: the first promotion ends in 40 days, the last in 17.
    // Ids 1, 5, 9 and so on get the next dealer or shop as partner. The shop offers for washing
    // and maintenance carry no cars. Promotion 12 has no city, so it never matches a search by
    // area.
    return {
      id,
      activityTitle: title,
      startTime: daysAgo(6 + index * 3),
      endTime: id === PROMOTIONS.endsToday ? today() : daysAgo(id === PROMOTIONS.over ? 3 : index - 40),
      logoPath: picture.scene(index % 2 ? 'shop' : 'depot', 900 + index),
      categoryId: categories.T_OperatorActivities.find(({ categoryDname }) => categoryDname === category)!.categoryDid,
      categoryDname: category,
      areaName: id === 12 ? '' : (rows(cities).find(({ cityName }) => address.includes(cityName))?.cityName ?? ''),
      tips,
      activityContent:
        `<p>${text}</p>_ueditor_page_break_tag_<p><img src="${picture.scene('expo', `offer${id}`)}"></p>` +
        '<p>数量有限，具体优惠以到店签约为准。</p>',
      operatorId,
      maintainerId,
      partners: id % 4 === 1 ? [(operatorId || maintainerId) + 1] : [],
      cars: category === '购车优惠' || operatorId ? cars.map(({ carID }) => ({ carID, jmAmount: amount })) : [],
    }
  })
})

/** Whose it is, and who else takes part. */
function runners({ rows }: World, { operatorId, maintainerId, partners }: Promotion) {
  // Dealers and shops are numbered separately, so these ids mean something only within the owner's
  // table. The result follows the order of that table, and the owner need not come first.
  const ids = [operatorId || maintainerId, ...partners]
  if (operatorId)
    return rows(dealers)
      .filter(({ dealerId }) => ids.includes(dealerId))
      .map(({ dealerId, dealerName, address, dealerLogo, tel }) => ({
        ...{ operatorID: dealerId, operatorName: dealerName, address, logoPath: dealerLogo, tel },
      }))
  return rows(repairShops)
    .filter(shop => ids.includes(shop.maintainerId))
    .map(shop => ({
      ...{ operatorID: shop.maintainerId, operatorName: shop.name, address: shop.address, logoPath: shop.logo },
      tel: shop.tel,
    }))
}

function inFull(world: World, promotion: Promotion): ActivityInFull {
  // `partners` is dropped because `operelist` carries them with names and addresses, and `cars`
  // goes out as `carIDs` with the vehicle names added. This `told` is local and hides the one
  // above.
  const { partners: _partners, cars, ...told } = promotion
  const { find } = world
  const dealer = find(dealers, promotion.operatorId)
  const shop = find(repairShops, promotion.maintainerId)
  // Positions are converted before they are sent; a missing coordinate goes out as 0.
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
    // Two spellings of the parameter are accepted. Without either the result is NaN, which counts
    // as no filter.
    const category = Number(query.categoryId || query.CategroyId)
    // The driver stations show what repair shops offer.
    const asked = rows(operatorActivities).filter(
      ({ categoryId, maintainerId }) =>
        (!category || categoryId === category) && (query.isyz !== '1' || maintainerId > 0),
    )
    // Dates are not compared, so a promotion that is over is listed too, and its `endTime` tells.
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

  get('/api/Index/GetActivitiesCarList', ({ query, rows, find, page }) => {
    const [area, brand] = [Number(query.areaid), Number(query.brandid)]
    // Only the first car counts, both for the reduction and for the brand. That leaves promotion 8
    // and the generated ones from 10 on. The area arrives as an id but is stored as a city name,
    // so it is translated before comparing.
    const asked = rows(operatorActivities).filter(
      ({ cars, areaName }) =>
        cars[0]?.jmAmount &&
        (!area || find(cities, area)?.cityName === areaName) &&
        (!brand || find(models, cars[0].carID)?.brandID === brand),
    )
    return ok(
      page(asked).map(({ id, cars, areaName }): CarReduction => {
        // A promotion knows only the model, so the series with its name and picture is reached
        // through it. The filter above has made sure that there is a first car.
        const { seriesName, picPath } = find(series, find(models, cars[0]!.carID)!.seriesID)!
        return {
          activityId: id,
          picPath,
          seriesName,
          cityName: areaName,
          jmAmount: cars[0]!.jmAmount,
        }
      }),
    )
  })
})
