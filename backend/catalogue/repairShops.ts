import { picture } from '../pictures/paths.ts'
import { random } from '../random.ts'
import { collection } from '../world.ts'
import { brands } from './brands.ts'
import { cities } from './cities.ts'

/** A workshop that drivers find in the app. */
export interface RepairShop {
  maintainerId: number
  name: string
  logo: string
  /** 1: certified by the platform */
  isMember: number
  brandIds: number[]
  services: string[]
  /** names, joined with "," */
  facilities: string
  openTime: string
  address: string
  /** BD-09; 0 while it isn't known */
  latitude: number
  longitude: number
  contacts: string
  tel: string
  /** the mobile number that it signed up with */
  account: string
  profiles: string
  photos: string[]
  hits: number
  /** has been looked at, and may be found */
  approved: boolean
}

/** as the sign-up names them: the first is 1 */
export const facilities = ['WIFI', '停车位', '支付宝支付', '微信支付']

/** The first shops: they give coupons, too. */
const known = [
  ['周记新能源维修', '广东省深圳市宝安区物流大道66号', 22.5631, 113.8912],
  ['绿盾三电检测中心', '广东省深圳市龙岗区创业路18号', 22.7254, 114.2563],
  ['快修侠货车轮胎服务站', '广东省东莞市虎门镇迎宾大道109号', 0, 0],
  ['净车坊货车洗护中心', '广东省广州市白云区工业北路27号', 23.2108, 113.2791],
] as const
/** What the app must cope with: a shop that has told next to nothing, and one with a long name. */
export const ODD_SHOP = { bare: 5, longNamed: 6 }

const owners = ['老兵', '鑫诚', '顺达', '阿强', '众邦', '恒力', '安驰', '兄弟', '宏运']
const kinds = ['新能源汽车维修中心', '货车服务站', '三电维修厂', '轮胎钣喷店', '冷藏车维修部']
const roads = ['物流大道', '创业路', '汽车城一路', '工业北路', '迎宾大道', '兴业街']
const services =
  '三电检测 电池均衡 电机维修 充电故障 轮胎更换 刹车保养 空调冷媒 冷机维修 货厢修复 钣金喷漆 道路救援 年检代办'
const hours = ['8:00 - 18:00', '8:30 - 18:30', '9:00 - 21:00', '24小时营业']

export const repairShops = collection<RepairShop>('maintainerId', ({ rows }) => {
  const chance = random('repair shops')
  const places = rows(cities)
  const makers = rows(brands)
  const hot = makers.filter(brand => brand.isHot)
  return Array.from({ length: 60 }, (_, index) => {
    const maintainerId = index + 1
    const isBare = maintainerId === ODD_SHOP.bare
    // twelve in the first city, the others all over the country
    const city = places[index < 12 ? 0 : index % places.length]!
    const owner = owners[index % owners.length]!
    const made = `${city.cityName.replace('市', '')}${owner}${kinds[index % kinds.length]}`
    const [name, address, latitude, longitude] = known[index] ?? [
      maintainerId === ODD_SHOP.longNamed ? `${made}（国家级新能源商用车三电系统授权维修示范单位）` : made,
      `${city.province === city.cityName ? '' : city.province}${city.cityName}${chance.pick(city.districts)}${chance.pick(roads)}${chance.whole(8, 288)}号`,
      Number((city.latitude + 0.006 + (chance.share() - 0.5) * 0.2).toFixed(6)),
      Number((city.longitude + 0.0065 + (chance.share() - 0.5) * 0.26).toFixed(6)),
    ]
    const offered = chance.some(services.split(' '), chance.whole(4, 9))
    return {
      maintainerId,
      name,
      logo: isBare
        ? ''
        : picture.badge(name.startsWith(city.cityName.slice(0, 2)) ? owner : name.slice(0, 2), index + 40),
      isMember: index % 3 ? 0 : 1,
      brandIds: isBare
        ? []
        : [...chance.some(hot, chance.whole(2, 5)), chance.pick(makers.slice(12))].map(brand => brand.brandId),
      services: isBare ? [] : offered,
      facilities: isBare ? '' : chance.some(facilities, chance.whole(1, 4)).join(),
      openTime: chance.pick(hours),
      address,
      latitude,
      longitude,
      contacts: `${chance.pick(['周', '林', '陈', '黄', '吴'])}师傅`,
      tel: `400-000-2${String(maintainerId).padStart(3, '0')}`,
      account: `138100000${String(maintainerId).padStart(2, '0')}`,
      profiles: isBare
        ? ''
        : `${name}专修新能源面包车、轻卡与冷藏车，技师持高压电工证上岗，常用配件当天到店。主要项目：${offered.join('、')}。维修前先检测、先报价，更换下来的旧件当面交还；三电维修质保一年或五万公里，市内故障车可上门取送。`,
      photos: isBare
        ? []
        : (['shop', 'depot', 'charge'] as const).map(scene => picture.scene(scene, `repair${maintainerId}`)),
      hits: chance.whole(80, 12_000),
      approved: true,
    }
  })
})
