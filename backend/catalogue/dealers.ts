/*
 * Invents sixty dealers, spread in turn over the cities and brands, and works out what each of
 * them asks for a model. Quotes are not stored: they are computed from the model's own shop prices
 * and the dealers that carry its brand, so they follow changes in either.
 */
import { picture } from '../pictures/paths.ts'
import { random } from '../random.ts'
import { collection, type World } from '../world.ts'
import { brands } from './brands.ts'
import type { Model } from './cars.ts'
import { cities } from './cities.ts'

export interface Dealer {
  dealerId: number
  dealerName: string
  dealerLogo: string
  /** 1 = certified member */
  isCertified: number
  /** 1 = 4S store, 2 = general */
  shopType: number
  /** 1 maker's own, 2 general showroom, 3 other, 4 transport firm */
  operatorType: number
  cityName: string
  address: string
  /** BD-09 */
  latitude: number
  longitude: number
  tel: string
  profile: string
  /**
   * Six brands in a row from the brand table, starting over at its end.
   */
  brandIds: number[]
}

/** What a dealer asks for a model. */
export interface DealerQuote {
  dealerId: number
  dealerName: string
  isCertified: number
  operatorType: number
  latitude: number
  longitude: number
  address: string
  dealerTel: string
  shopPrice: number
  maxShopPrice: number
}

const firms = ['绿动', '鑫源', '驰通', '万里', '众联', '恒达', '广运', '新程', '宏图', '捷顺']
const roads = ['物流大道', '创业路', '汽车城一路', '工业北路', '迎宾大道', '兴业街']

export const dealers = collection<Dealer>('dealerId', ({ rows }) => {
  // One source serves all dealers, so an extra draw for one would change the addresses and places
  // of those after it.
  const chance = random('dealers')
  const places = rows(cities)
  const makers = rows(brands)
  return Array.from({ length: 60 }, (_, index) => {
    const dealerId = index + 1
    // With twenty cities, dealers 20 apart share one. The centre is GCJ-02 and a dealer's place
    // BD-09, so a fixed offset is added below before the place is scattered around it.
    const city = places[index % places.length]!
    const short = city.cityName.replace('市', '')
    // The division keeps dealers of one city apart: indexes 5, 25 and 45 get firms 5, 6 and 7,
    // where `index * 3` alone would give 5 each time.
    const firm = firms[(index * 3 + Math.floor(index / 20)) % firms.length]!
    const dealerName = `${short}${firm}${index % 3 ? '新能源汽车销售有限公司' : '商用车服务有限公司'}`
    return {
      dealerId,
      dealerName,
      dealerLogo: picture.badge(firm, dealerId),
      isCertified: index % 5 < 3 ? 1 : 0,
      shopType: index % 3 === 1 ? 1 : 2,
      operatorType: 1 + (index % 4),
      cityName: city.cityName,
      address: `${city.province === city.cityName ? '' : city.province}${city.cityName}${chance.pick(city.districts)}${chance.pick(roads)}${chance.whole(8, 288)}号`,
      latitude: Number((city.latitude + 0.006 + (chance.share() - 0.5) * 0.24).toFixed(6)),
      longitude: Number((city.longitude + 0.0065 + (chance.share() - 0.5) * 0.3).toFixed(6)),
      tel: `400-000-1${String(dealerId).padStart(3, '0')}`,
      profile: `<p>${dealerName}深耕${short}新能源物流车市场多年，提供整车销售、以租代购、上牌办证、充电桩安装与售后维修一站式服务。</p><p>展厅常备现车三十余台，支持试驾与分期。</p><p><img src="${picture.scene('shop', dealerId)}"></p>`,
      // every maker has dealers in nine cities
      brandIds: Array.from({ length: 6 }, (_, turn) => makers[(index * 6 + turn) % makers.length]!.brandId),
    }
  })
})

/** The quotes for a model: the cheapest dealer asks its lowest price, the dearest the guide price. */
export function quotesFor({ rows }: World, model: Model): DealerQuote[] {
  // A stopped model has shop prices of 0 and would otherwise be quoted for nothing.
  if (model.stopProduction) return []
  const sellers = rows(dealers).filter(dealer => dealer.brandIds.includes(model.brandID))
  return sellers.map((dealer, index) => {
    // A single seller asks the lowest price; without this case 0 / 0 would make it NaN.
    const share = sellers.length > 1 ? index / (sellers.length - 1) : 0
    // With nine sellers and prices from 9 to 10, the third has a share of 2 / 8 and asks 9.25.
    // Prices therefore rise in the order of the sellers.
    const shopPrice = Number((model.minShopPrice + (model.maxShopPrice - model.minShopPrice) * share).toFixed(2))
    const { dealerId, dealerName, isCertified, operatorType, latitude, longitude, address, tel } = dealer
    return {
      dealerId,
      dealerName,
      isCertified,
      operatorType,
      latitude,
      longitude,
      address,
      dealerTel: tel,
      shopPrice,
      maxShopPrice: model.maxShopPrice,
    }
  })
}
