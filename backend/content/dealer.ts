/*
 * Serves the list of dealers, their store pages, quotes and promotions, and takes in the leads
 * that buyers send. `offersOf` chooses what a dealer sells, for the store page as well as for the
 * cars in `dealerNews`, so both draw on the same quotes. A batch of leads passes the checks of the
 * route and then `problemOf` before any of it is stored in `inquiries`. Prices shown in promotions
 * are derived from the dealer's quote when the news rows are built.
 */
import { isPhone } from '../../src/utils/text.ts'
import { levels, models, type Model } from '../catalogue/cars.ts'
import { dealers, quotesFor, type Dealer, type DealerQuote } from '../catalogue/dealers.ts'
import { plansFor, rentsOf } from '../catalogue/rents.ts'
import { repairShops } from '../catalogue/repairShops.ts'
import { picture } from '../pictures/paths.ts'
import { scene } from '../pictures/scenes.ts'
import { fade, label, sendDrawing, rect, svg } from '../pictures/svg.ts'
import { random } from '../random.ts'
import { ok, refuse } from '../replies.ts'
import { content } from '../routes.ts'
import { daysAgo, now } from '../time.ts'
import { collection, type World } from '../world.ts'
import { operatorActivities, type Promotion } from './operatorActivities.ts'
import { isForSale, trucks } from './trucks/trucks.ts'

/** A lead as a dealer finds it. */
export interface Inquiry {
  inquiryId: number
  /** 0: a guest */
  userId: number
  createTime: string
  /**
   * Whoever gets the lead: a dealer, the seller of a used truck for type 5, or whoever runs the
   * campaign for type 6, which may be a repair shop. 0 with types 1 and 3 names no dealer.
   */
  DealerId: number | string
  /**
   * What it refers to depends on `TypeID`: a model for 1, 2, 3 and 6, a used truck for 5, a
   * promotion for 7.
   */
  CarId?: number | string
  AreaName: string
  FullName: string
  Mobile: string
  Explain?: string
  /**
   * Empty or 0 when the sender doesn't know the number; `problemOf` then skips comparing it.
   */
  DealTel: string | number
  /** 1 price, 2 rental, 3 test drive, 5 used truck, 6 campaign, 7 promotion */
  TypeID: number | string
  /* of a used truck: its seller has opened it, and what they have answered */
  isRead?: boolean
  /**
   * This and `isRead` are dropped from what a sender posts, so a new lead starts without them.
   */
  reply?: string
}
/** the `TypeID` of leads that go to whoever sells a used truck */
export const USED_TRUCK = 5
/**
 * Starts without rows of its own; the route for leads below adds them.
 */
export const inquiries = collection<Inquiry>('inquiryId')

/** What a dealer publishes to attract buyers. */
export interface DealerNews {
  newsId: number
  dealerId: number
  title: string
  createTime: string
  beginTime: string
  endTime: string
  photoUrl: string
  content: string
  cars: { vehicleID: number; vehicleName: string; promoPrice: number }[]
}

const offers = [
  ['限时直降，现车当天提', '即日起到店订车，指定车型直降并赠送7kW充电桩一台，现车充足，手续齐全当天可提。'],
  ['首付一成起，三年免息', '联合多家金融机构推出低首付方案，资料齐全两小时出结果，个体司机也可办理。'],
  ['以旧换新，最高补贴一万五', '旧车不限品牌、不限燃油或电动，现场评估，置换补贴直接抵车款。'],
  ['城配专享，买车送保养', '购车即送两年六次基础保养和全年道路救援，跑城配更省心。'],
  ['团购三台起，价格再谈', '面向快递、商超配送车队，三台起享团购价，配专属客户经理。'],
  ['试驾有礼，到店就送', '周末试驾专场，完成试驾即送车载冰箱，订车再抽充电卡。'],
] as const

/** Models that a dealer has on offer, with what it asks for them, those of one use together. */
function offersOf(world: World, dealer: Dealer): { model: Model; quote: DealerQuote }[] {
  // Models out of production are left out before the choice, so promotions built from this don't
  // offer them either.
  const own = world.rows(models).filter(model => dealer.brandIds.includes(model.brandID) && !model.stopProduction)
  // The key holds the dealer's id, so both callers ask for the choice under the same name. The
  // quote is asserted to exist: `quotesFor` must return one from this dealer for any model of its
  // brands still in production.
  return random(`offers${dealer.dealerId}`)
    .some(own, 14)
    .map(model => ({ model, quote: quotesFor(world, model).find(each => each.dealerId === dealer.dealerId)! }))
    .sort((a, b) => a.model.jiBie - b.model.jiBie)
}

export const dealerNews = collection<DealerNews>('newsId', world => {
  const sellers = world.rows(dealers)
  return Array.from({ length: 72 }, (_, index) => {
    // Ids fall from 900 to 829 while the age grows, so a higher id is newer.
    const newsId = 900 - index
    // 7 and 36 share no factor, so steps of 7 visit each of the first 36 dealers once before
    // repeating: 72 news give two to each. Fewer than 36 dealers would leave gaps here.
    const dealer = sellers[(index * 7) % 36]!
    const [headline, text] = offers[index % offers.length]!
    const chance = random(`promotion${newsId}`)
    // Every ninth, starting with index 8, has no cars, so readers must cope with an empty list.
    const cars = chance.some(offersOf(world, dealer), index % 9 === 8 ? 0 : chance.whole(1, 4))
    // Each runs for 30 days: index 10 began 17 days ago and ends in 13, while those from index 18
    // on are over. A quote of 20 becomes a promotion price of 19.4; `Number` turns the text of
    // `toFixed` back so that it can be compared with price limits.
    return {
      newsId,
      dealerId: dealer.dealerId,
      title: `${dealer.dealerName.slice(0, 4)}${headline}`,
      createTime: daysAgo(index * 1.7),
      beginTime: daysAgo(index * 1.7),
      endTime: daysAgo(index * 1.7 - 30),
      photoUrl: index % 6 === 5 ? '' : picture.scene(index % 2 ? 'shop' : 'expo', newsId),
      content:
        `<p>${text}</p><p><img src="${picture.banner(headline.split('，')[0]!, headline.split('，')[1], newsId)}"></p>` +
        `<p>活动地点：${dealer.address}。数量有限，具体优惠以到店签约为准，欢迎先在线询价锁定名额。</p>`,
      cars: cars.map(({ model, quote }) => ({
        vehicleID: model.carID,
        vehicleName: model.carName,
        promoPrice: Number((quote.shopPrice * 0.97).toFixed(2)),
      })),
    }
  })
})

const listed = ({ find }: World, news: DealerNews) => ({
  newsId: news.newsId,
  title: news.title,
  operatorName: find(dealers, news.dealerId)?.dealerName ?? '',
  createTime: news.createTime,
  photoUrl: news.photoUrl,
})

/** A lead as it is sent. */
interface SentInquiry extends Inquiry {
  /**
   * The sender's own user id; left out or 0 for a guest.
   */
  wxID?: number
  /** of a campaign: how many vehicles, and how soon */
  num?: number
  /**
   * Position in `plans`, from 0.
   */
  plan?: number
}
/**
 * The order matters: a campaign lead sends the position as well as the text, and the two are
 * compared.
 */
const plans = ['一天内', '七天内', '一月内']

/** What a lead is about must be there, and with whoever gets it. Their phone is left out where the app hasn't heard it yet. */
function problemOf(world: World, { TypeID, DealerId, CarId, DealTel, Explain, num, plan }: SentInquiry): string {
  // Returns an empty string when nothing is wrong, otherwise the text for the refusal.
  const { rows, find } = world
  const dealer = find(dealers, DealerId)
  const model = find(models, CarId)
  const isPhoneOf = (tel?: string) => !DealTel || DealTel === tel
  switch (Number(TypeID)) {
    case 1:
    case 3:
      // A missing or zero `CarId` is allowed, as one may ask a dealer without naming a model; a
      // number that no model has is not.
      if (Number(CarId) && !model) return '车型不存在'
      // 0: our staff find one, or it is for a repair shop, which only has a phone
      if (!Number(DealerId)) return !DealTel || rows(repairShops).some(({ tel }) => tel === DealTel) ? '' : '店铺不存在'
      // From here the lead names a dealer, who must exist and sell the brand if a model was given.
      if (!dealer || !isPhoneOf(dealer.tel)) return '店铺不存在或已下架'
      return model && !dealer.brandIds.includes(model.brandID) ? '该店不出售此车型' : ''
    case 2:
      // An unknown dealer leaves `dealer?.dealerId` undefined, which matches no plan, so it needs
      // no check of its own.
      return plansFor(world, [Number(CarId)]).some(({ dealerId }) => dealerId === dealer?.dealerId) &&
        isPhoneOf(dealer?.tel)
        ? ''
        : '租赁方案不存在或已下架'
    case USED_TRUCK: {
      const truck = find(trucks, CarId)
      // The seller must match too, or a lead could name one person's truck and go to another.
      return truck && isForSale(truck) && truck.sellerId === Number(DealerId) ? '' : '车源已下架'
    }
    case 6: {
      // A run without an `operatorId` belongs to a repair shop, hence the fallback. Only its first
      // car is compared, as text because the id may arrive as a number or a string.
      const runs = ({ operatorId, maintainerId, cars }: Promotion) =>
        (operatorId || maintainerId) === Number(DealerId) && String(cars[0]?.carID) === String(CarId)
      if (!rows(operatorActivities).some(runs)) return '活动不存在或已结束'
      // The text is rebuilt from the numbers and must be identical: `num` 3 with `plan` 1 needs
      // 购车数量:3,购车计划:七天内.
      return Number(num) > 0 && Explain === `购车数量:${num},购车计划:${plans[plan!]}` ? '' : '购车数量或计划不正确'
    }
    case 7:
      return find(operatorActivities, CarId) ? '' : '活动不存在或已结束'
    default:
      return '询价类型不存在'
  }
}

export default content(({ get, post }) => {
  get('/api/Dealer/GetTDealersPaged', ({ query, rows, page }) => {
    // The app has to send both filters, though they may be empty: an empty string is part of any
    // name and so matches all.
    const keyword = query.keyword!.trim()
    const found = rows(dealers).filter(
      each => each.cityName.includes(query.areaName!) && each.dealerName.includes(keyword),
    )
    const activityInfos = page(found).map(each => ({
      dealerId: each.dealerId,
      dealerName: each.dealerName,
      dealerLogo: each.dealerLogo,
      isCertified: each.isCertified,
      shopType: each.shopType,
      shopAddress: each.address,
    }))
    // `count` is the number of all matches, not of those on this page.
    return ok({ count: found.length, activityInfos })
  })

  get('/api/Dealer/GetDealerDetialByDealerId', world => {
    const dealer = world.find(dealers, world.query.DealerId)
    if (!dealer) return refuse('店铺不存在或已下架')
    const { dealerId } = dealer
    const chance = random(`store${dealerId}`)
    // Dealers 11, 22, 33 and so on have neither photos nor staff, which gives the store page its
    // empty case.
    const bare = dealerId % 11 === 0
    return ok({
      operatorVehicle: {
        operatorName: dealer.dealerName,
        logoPath: dealer.dealerLogo,
        isCertified: dealer.isCertified,
        address: dealer.address,
        latitude: dealer.latitude,
        longitude: dealer.longitude,
        certPath: dealer.isCertified ? picture.paper('营业执照', dealerId) : '',
        profile: dealer.profile,
        tel: dealer.tel,
      },
      doorphotolist: bare
        ? []
        : ['shop', 'expo', 'depot'].map(name => ({ photoUrl: picture.scene(name as 'shop', dealerId) })),
      wcarinfo: offersOf(world, dealer).map(({ model, quote }) => ({
        carId: model.carID,
        dealerId,
        carName: model.carName,
        carPhoto: model.carPhoto,
        shopPrice: quote.shopPrice,
        leasePrice: rentsOf(plansFor(world, [model.carID]).filter(plan => plan.dealerId === dealerId))[0],
        usageId: model.jiBie,
        jiBie: model.jiBie,
      })),
      newinfo: world
        .rows(dealerNews)
        .filter(news => news.dealerId === dealerId)
        .map(({ newsId, title, createTime, photoUrl }) => ({ newsId, title, createTime, photoUrl })),
      xiaos: ['李经理', '王顾问', '小陈'].slice(0, bare ? 0 : chance.whole(1, 3)).map((shopname, index) => ({
        shopname,
        mainpushpictures: index === 2 ? '' : picture.person(dealerId * 3 + index, index === 1),
      })),
      tel: dealer.tel,
      isCxlm: dealerId % 4 === 1 ? 1 : 0,
      isCxlmRank: dealerId % 4 === 1 ? 999 : 0,
    })
  })

  get('/api/News/GetCarinquiryDealerList', world => {
    const model = world.find(models, world.query.CarID)
    if (!model) return ok([])
    // The area is looked for within the address, so a city or a district both work, and an empty
    // one keeps all quotes.
    return ok(quotesFor(world, model).filter(quote => quote.address.includes(world.query.AreaName!)))
  })

  // Guests may ask, too: dealers call whoever left a number.
  post<SentInquiry[]>('/api/InquiryManager/MoreInsertDealerInquiry', ({ body, user, ...world }) => {
    // Leads come as a list, one for each dealer asked. All checks cover the whole list before the
    // first is stored, so one bad lead means that none is kept.
    if (!Array.isArray(body) || !body.length) return refuse('没有可提交的询价')
    if (!body.every(each => isPhone(each.Mobile) && each.FullName && each.AreaName))
      return refuse('请填写姓名、地区和正确的手机号码')
    // A user id without a login means that the session has ended, which must be told apart from a
    // guest, who sends none.
    if (!user && body.some(({ wxID }) => wxID)) return { statuscode: 401, message: '登录失效', data: null }
    // A missing id counts as 0. A guest's leads must therefore all carry 0 or nothing, and a
    // signed-in user's must all carry their own id.
    if (!body.every(({ wxID }) => Number(wxID ?? 0) === (user?.id ?? 0))) return refuse('用户与登录的账号不符')
    const problem = body.map(lead => problemOf(world, lead)).find(Boolean)
    if (problem) return refuse(problem)
    // The id, the user and the time come after the spread, so values posted under those names are
    // overwritten.
    for (const { isRead: _read, reply: _reply, ...lead } of body)
      world.add(inquiries, inquiryId => ({ ...lead, inquiryId, userId: user?.id ?? 0, createTime: now() }))
    return ok(body.length, '提交成功')
  })

  get('/api/InquiryManager/GetRecommendationCar', ({ query, rows }) => {
    // An unknown use becomes 0, which stands for all uses and also shares one key for the choice
    // below.
    const level = levels.some(each => each.id === Number(query.typeid)) ? Number(query.typeid) : 0
    const alike = rows(models).filter(model => !model.stopProduction && (!level || model.jiBie === level))
    return ok(
      random(`alike${level}`)
        .some(alike, 8)
        .map(model => ({
          carPhoto: model.carPhoto,
          carName: model.carName,
          price: model.minShopPrice,
          chargingTime: `${model.avgMileage}km`,
        })),
    )
  })

  get('/api/Index/GetOperatorsalesNewList', world => {
    const { query, rows, find, page } = world
    // Type 1 is the news of one dealer, who must exist; 1345 is the list across dealers.
    if (query.type === '1' ? !find(dealers, query.operatorid) : query.type !== '1345')
      return refuse('店铺不存在或已下架')
    const [least, most, use] = [Number(query.minprice), Number(query.maxprice), Number(query.usageID)]
    // One and the same car must meet both price limits and the use; two cars that each meet a part
    // don't count.
    const fits = (news: DealerNews) =>
      news.cars.some(
        car =>
          car.promoPrice >= least &&
          (!most || car.promoPrice <= most) &&
          (!use || find(models, car.vehicleID)?.jiBie === use),
      )
    // Without limits `fits` isn't asked, so news without cars are listed. As soon as one limit is
    // set they drop out.
    const found = rows(dealerNews).filter(
      news =>
        (!query.operatorid || news.dealerId === Number(query.operatorid)) &&
        (!query.areaname || find(dealers, news.dealerId)?.cityName === query.areaname) &&
        ((!least && !most && !use) || fits(news)),
    )
    return ok(page(found).map(news => listed(world, news)))
  })

  get('/api/DealerNews/GetDealerNewsById', ({ query, find }) => {
    const news = find(dealerNews, query.NewsID)
    // Unknown news is answered with success and null, unlike an unknown store.
    if (!news) return ok(null)
    const dealer = find(dealers, news.dealerId)!
    // The cars are left out because the page fetches them through GetOperatorNewsCarList.
    const { cars: _cars, photoUrl: _photo, newsId: _id, ...told } = news
    return ok({ ...told, operatorName: dealer.dealerName, address: dealer.address })
  })

  get('/api/DealerNews/GetOperatorNewsCarList', ({ query, find }) => ok(find(dealerNews, query.newsId)?.cars ?? []))

  /* pictures that the store page names itself */
  get('/images/banner/store-banner.jpg', () => sendDrawing(scene('shop', 'banner')))
  get('/main_image/integrityAlliance/business-banner.png', () =>
    sendDrawing(
      svg(
        710,
        130,
        `<defs>${fade('back', '#b8782a', '#e9bd6c', false)}</defs>${rect(0, 0, 710, 130, 'url(#back)')}` +
          label(40, 60, 34, '诚信联盟商家', 'fill="#fff" font-weight="700" style="text-anchor:start"') +
          label(40, 100, 22, '价格透明 · 手续齐全 · 售后有保障', 'fill="#fff" opacity=".9" style="text-anchor:start"'),
      ),
    ),
  )
})
