/*
 * Answers the catalogue's read-only requests about brands, dealers, series and models. A handler
 * typically looks up the row named in the query, refuses or returns an empty result when there is
 * none, and otherwise renames or narrows its fields to the shape the answer needs. Query values
 * arrive as text, so ids are turned into numbers wherever they are compared directly. Dealer
 * prices and sales come from other modules and are only grouped, filtered and sorted here.
 */
import { brands } from '../catalogue/brands.ts'
import { levels, models, series, type Model } from '../catalogue/cars.ts'
import { cities } from '../catalogue/cities.ts'
import { dealers, quotesFor, type DealerQuote } from '../catalogue/dealers.ts'
import { articles } from '../catalogue/news.ts'
import { ok, refuse } from '../replies.ts'
import { content } from '../routes.ts'
import type { World } from '../world.ts'
import { groups, parametersOf } from './carsParameters.ts'
import { photosOf } from './carsPhotos.ts'
import { salesKind, salesOf } from './sales.ts'

/** The comparison has marks with a legend, the list of a single model has none. */
const inWords: Record<string, string> = { '●': '标配', '○': '选配' }

/** Well-known makers have more to tell. */
const more =
  '公司自建电池包与电驱动产线，整车经过三十万公里耐久试验和零下三十度冷启动试验。' +
  '核心部件质保八年或四十万公里，服务网点承诺两小时响应、二十四小时到场，并为车队客户提供驻点保养、备用车和电池健康报告。' +
  '近年来，公司与多家快递、商超和冷链企业合作，累计交付新能源商用车超过十二万台。'

export const modelsOf = ({ rows }: World, seriesId: string | number) =>
  rows(models).filter(model => model.seriesID === Number(seriesId))
/**
 * News is matched by title, using the first two characters of the brand's name.
 */
export const newsAbout = ({ rows }: World, brandID: number) => {
  // The id serves as a position, so brands must be numbered from 1 in row order. A brand that is
  // not found leaves an empty name, which every title includes, so the first eight articles
  // without a type are returned.
  const name = rows(brands)[brandID - 1]?.brandName.slice(0, 2) ?? ''
  const own = rows(articles).filter(article => !article.type && article.title.includes(name))
  return own.slice(0, 8)
}

/** The quotes of the dealers in a city (without "市"), empty for all. */
const inCity = ({ find }: World, quotes: DealerQuote[], city: string) =>
  quotes.filter(quote => !city || find(dealers, quote.dealerId)?.cityName === `${city}市`)

/** What each dealer asks for the series: from its cheapest model to its dearest. */
export function quotesForSeries(world: World, own: Model[]): DealerQuote[] {
  // One entry per dealer, widened with each quote: 10 to 11 followed by 8 to 9 becomes 8 to 11.
  // The remaining fields are those of the dealer's last quote.
  const found = new Map<number, DealerQuote>()
  for (const quote of own.flatMap(model => quotesFor(world, model))) {
    const before = found.get(quote.dealerId)
    found.set(quote.dealerId, {
      ...quote,
      shopPrice: Math.min(quote.shopPrice, before?.shopPrice ?? Infinity),
      maxShopPrice: Math.max(quote.maxShopPrice, before?.maxShopPrice ?? 0),
    })
  }
  return [...found.values()]
}

/** The ten series of a vehicle class that sold best last month. */
function ranking(world: World, levelId: number) {
  const now = new Date()
  // Series of a class can share a sales kind; the set asks for each kind once, so that its sales
  // are not listed twice.
  const kinds = new Set(
    world
      .rows(series)
      .filter(each => each.levelId === levelId)
      .map(salesKind),
  )
  // Months are counted from year 0 with January as 0, so subtracting 1 also works across a new
  // year: January 2000 gives 24000 − 1 = 23999, which is 1999 × 12 + 11, December.
  const sold = [...kinds].flatMap(kind => salesOf(world, kind, now.getFullYear() * 12 + now.getMonth() - 1))
  return sold.sort((one, other) => other.num - one.num).slice(0, 10)
}

export default content(({ get }) => {
  /* ── brands ── */
  // its list stands beside `data`
  get('/api/Vehicle/GetVehicletBrand', ({ rows }) => ({
    ...ok(null),
    vehicleBrand: rows(brands)
      .filter(brand => brand.isHot)
      .slice(0, 9),
  }))
  get('/api/Vehicle/GetHotBrandlist', ({ rows }) => ok(rows(brands).filter(brand => brand.isHot)))
  get('/api/DealerCar/GetSelectCarBrand', ({ rows }) => ok({ wuliuBrand: rows(brands), RecommendList: [] }))

  get('/api/Index/GetbBrandCarInfo', world => {
    const brand = world.find(brands, world.query.brandId)
    if (!brand) return refuse('品牌不存在')
    const { brandId, brandName, brandPhoto: logoPath } = brand
    const jianJie = brand.isHot ? brand.jianJie + more : brand.jianJie
    return ok({ brandInfo: { brandName, logoPath, jianJie }, newsInfo: newsAbout(world, brandId) })
  })

  get('/api/Index/getOperatorList', ({ query, rows, page, find }) => {
    // Area '0' stands for the whole country. Another area that is not found leaves `city`
    // undefined, which matches no dealer's city name.
    const city = find(cities, query.Areaid)?.cityName
    const found = rows(dealers).filter(
      dealer => dealer.brandIds.includes(Number(query.brandId)) && (query.Areaid === '0' || dealer.cityName === city),
    )
    return ok(
      page(found).map(({ dealerId, dealerName, operatorType, isCertified, address, tel }) => ({
        operatorID: dealerId,
        operatorName: dealerName,
        operatorType,
        isCertified: isCertified === 1,
        address,
        tel,
      })),
    )
  })

  /* ── series ── */
  get('/api/Index/GetVehicleSeriesListNews', ({ rows }) => {
    // Leaves out series that are no longer produced.
    const of = (levelId: number) => rows(series).filter(each => each.levelId === levelId && !each.stopProduction)
    // The two lists below do not overlap: a cheap van with a range of 290 or more appears under
    // the first alone, and a dearer one with less range under neither.
    const vans = of(42)
    return {
      ...ok(levels.map(({ id, name }) => ({ id, name, list: of(id) }))),
      carType: '轻卡,小卡,大面,微面,宽体轻客,冷藏车,重卡',
      dataZ: [
        {
          firstId: 42,
          listz: [
            { name: '长续航', list: vans.filter(each => each.maxXuHang >= 290) },
            { name: '十万以内', list: vans.filter(each => each.minCompanyPrice < 10 && each.maxXuHang < 290) },
          ],
        },
      ],
    }
  })

  get('/api/Index/GetVehicleSeriesByBid', ({ query, rows, page }) => {
    // Current and discontinued series are paged separately with the same query, so one list may
    // run out before the other.
    const own = rows(series).filter(each => each.brandID === Number(query.Brandid))
    return ok({
      ZSlist: page(own.filter(each => !each.stopProduction)),
      WSlist: page(own.filter(each => each.stopProduction)),
    })
  })

  get('/api/PassengerCar/GetTopicInfoSearch', ({ query, rows, page }) => {
    // Every word must occur, in any order, in the name, usage or type. Spaces around the text give
    // empty words, which match everything, so a blank search is caught separately below.
    const words = (query.SearchText ?? '').toLowerCase().split(/\s+/)
    const found = rows(series).filter(each => {
      const text = `${each.seriesName} ${each.usageName} ${each.hxType}`.toLowerCase()
      return words.every(word => text.includes(word))
    })
    return ok({ vehicleSeriesList: (query.SearchText ?? '').trim() ? page(found, 50) : [] })
  })

  get('/api/Index/GetLogisticsInfoList', world => {
    const lastMonth = new Date()
    // Day 0 is the last day of the previous month, so January leads to December of the year
    // before. This has to stay the month that `ranking` counts.
    lastMonth.setDate(0)
    return ok({
      year: lastMonth.getFullYear(),
      month: lastMonth.getMonth() + 1,
      wmSeries: ranking(world, 41),
      qkSeries: ranking(world, 48),
      wkSeries: ranking(world, 47),
      zkSeries: ranking(world, 50),
    })
  })

  get('/api/Vehicle/GetCarByCategoryById', world => {
    const found = world.find(series, world.query.seriesid)
    if (!found) return refuse('车系不存在')
    const seriesNewinfo = newsAbout(world, found.brandID).map(({ newsId, title, source, picUrl }) => ({
      newsId,
      title,
      source,
      photo: picUrl,
    }))
    return ok({ cateforyinfo: [found], carinfo: modelsOf(world, found.seriesID), seriesNewinfo })
  })

  // Whoever asks for a price names an operator, or 0 for all: they get what is sold. Owners write about older models, too.
  get('/api/Vehicle/GetCarListBySeriesId', world => {
    // A query value of '0' is a non-empty string and so counts as given: discontinued models are
    // left out for it too.
    const { SeriesId = '', OperatorId } = world.query
    return ok(modelsOf(world, SeriesId).filter(model => !OperatorId || !model.stopProduction))
  })

  get('/api/Vehicle/GetTVehicleOperatorBysId', world =>
    ok(inCity(world, quotesForSeries(world, modelsOf(world, world.query.sid ?? '')), world.query.AreaName ?? '')),
  )

  /* ── models ── */
  get('/api/Vehicle/GetTVehicleDetialById', ({ find, query }) => {
    // An unknown model is not refused here, unlike in the two lookups below: the answer is a
    // success with no pictures and no `vehicleinfo`.
    const model = find(models, query.id)
    if (!model) return ok({ picCount: 0 })
    // This `more` hides the text of the same name above. `powerrating` comes after the spread so
    // that its text, such as 90kW, replaces the number.
    const { carID: vehicleId, carName: vehicleName, carPhoto: picPath, ...more } = model
    const powerrating = `${model.powerrating}kW`
    return ok({
      vehicleinfo: { ...more, vehicleId, vehicleName, picPath, powerrating },
      picCount: photosOf(model).length,
    })
  })

  /** asked for a store, it tells that store's quote alone */
  get('/api/Vehicle/GetTVehicleOperatorByCId', world => {
    const model = world.find(models, world.query.cid)
    const quotes = model ? inCity(world, quotesFor(world, model), world.query.AreaName ?? '') : []
    // A missing or zero operator gives NaN or 0, both of which let every quote through.
    const store = Number(world.query.OperatorId)
    return ok({ dealershopinfo: quotes.filter(quote => !store || quote.dealerId === store) })
  })

  get('/api/Vehicle/GetVehiclephotoById', ({ find, query }) => {
    const model = find(models, query.id)
    return model ? ok({ carPhotoList: photosOf(model) }) : refuse('车型不存在')
  })

  get('/api/Vehicle/GetVehicleAttributeById', ({ find, query }) => {
    const model = find(models, query.id)
    if (!model) return refuse('车型不存在')
    // `parametersOf` must return its lists in the order of `groups`, as the index alone ties a
    // list to its heading.
    const lists = parametersOf(model).map((list, index) => [
      groups[index]![1],
      list.map(([vehicleName, value]) => ({ vehicleName, vehicleValue: inWords[value] ?? value })),
    ])
    return ok(Object.fromEntries(lists))
  })

  get('/api/Vehicle/GetCarExtValueList', ({ find, query }) => {
    // Ids come separated by commas. Unknown ones are dropped, and the models keep the order asked
    // for.
    const asked = (query.cid ?? '').split(',').map(id => find(models, id))
    return ok(
      asked
        .filter(model => model !== undefined)
        .map(model => ({
          ...model,
          itemExtValue: parametersOf(model).flatMap((list, index) =>
            list.map(([itemName, itemValue]) => ({ groupID: groups[index]![0], itemName, itemValue })),
          ),
        })),
    )
  })
  // These ids are the `groupID` values of the comparison above, through which its items find their
  // headings.
  get('/api/Vehicle/CarExtGroupList', () =>
    ok(groups.map(([attributeSetId, , attributeSetName]) => ({ attributeSetId, attributeSetName }))),
  )
})
