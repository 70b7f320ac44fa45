/*
 * Turns a small text table into the rental companies' stores and gives other code its ways to read
 * them. Each line's city and district are resolved to an areaID, and that number carries the rest:
 * the position is drawn from it, and the names are looked up from it again when a store is told to
 * a client.
 */
import type { LeaseStore } from '../../src/TavrinLease/api/stores.ts'
import { encryptDES } from '../../src/utils/cipher.ts'
import { cities } from '../catalogue/cities.ts'
import { picture } from '../pictures/paths.ts'
import { random } from '../random.ts'
import { collection, type World } from '../world.ts'
import { areasIn, namesOf } from './areas.ts'

export type Store = Omit<LeaseStore, 'provinceName' | 'cityName' | 'areaName'> & { closed: boolean }

// company, city, district, street; the company's first one is its head store
const told = `1 深圳市 宝安区 西乡大道288号 湾区绿能租车宝安总店 丁志远
1 深圳市 龙岗区 龙平西路66号 湾区绿能租车龙岗店 龚小满
1 东莞市 虎门镇 虎门大道139号 湾区绿能租车虎门店 曾庆华
1 广州市 白云区 太和中路21号 湾区绿能租车白云店 骆文静
2 广州市 番禺区 市莲路512号 穗城新能源租赁番禺总店 邱婉婷
2 广州市 白云区 石槎路88号 穗城新能源租赁石井店 麦家豪
3 武汉市 东西湖区 金银潭大道130号 江城电车出行总店 向江涛
3 武汉市 江夏区 文化大道477号 江城电车出行江夏店 余秋霞`

export const stores = collection<Store>('id', world => {
  const rows = told.split('\n').map((line, index) => {
    const [companyId, cityName, district, street, name = '', linkMan = ''] = line.split(' ')
    // Both lookups have to succeed: a city or district in the table that the catalogue doesn't
    // know throws here, during seeding.
    const city = world.rows(cities).find(each => each.cityName === cityName)!
    const { areaID } = areasIn(city.cityId).find(({ areaName }) => areaName === district)!
    return {
      ...{ id: index + 1, companyId: Number(companyId), name, linkMan, areaID, closed: false },
      isHead: false,
      logoPath: '666',
      tel: `1362000${1001 + index}`,
      address: `${city.province}${cityName}${district}${street}`,
      profile: '',
      salesTel: '',
      pic: [{ type: 1, img: picture.scene('shop', `lease${index + 1}`) }],
      ...placeOf(world, areaID),
    }
  })
  // Needs the finished list, as being head depends on the order of the rows: 1, 5 and 7 come first
  // for companies 1, 2 and 3.
  for (const row of rows) row.isHead = row === rows.find(({ companyId }) => companyId === row.companyId)
  return rows
})

/** Somewhere in the district's city; the form tells no position. */
export function placeOf({ rows }: World, areaID: number): Pick<Store, 'latitude' | 'longitude'> {
  // Without its last two digits a district's number is its city's: 440305 gives 440300.
  const city = rows(cities).find(({ cityId }) => cityId === areaID - (areaID % 100))
  if (!city) return { latitude: 0, longitude: 0 }
  const chance = random(`store${areaID}`)
  // A share of 0 moves the city's position by -0.15 degrees, a share of 0.9 by +0.12.
  const near = (degrees: number) => Number((degrees + (chance.share() - 0.5) * 0.3).toFixed(6))
  return { latitude: near(city.latitude), longitude: near(city.longitude) }
}

export const openStore = ({ find }: World, id: unknown): Store | undefined => {
  // A closed store keeps its row, but to callers of this function it looks like one that doesn't
  // exist.
  const store = find(stores, id)
  return store?.closed ? undefined : store
}

export function tellStore(kept: Store): LeaseStore {
  const { closed: _, ...store } = kept
  return { ...store, tel: encryptDES(store.tel, 'tv'), ...namesOf(store.areaID) }
}
