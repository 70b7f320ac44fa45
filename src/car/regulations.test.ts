/*
 * Follows driving restrictions from the city table to the page that lists them. The page tests
 * cover how a city is found or picked, how late answers are ignored and what the filter hides. The
 * tables below them check mayConcern and plateCityCode directly, then the lookups in the table of
 * cities and the picker's history. The rule behind the filter is that a restriction is left out
 * only when it surely doesn't apply.
 */
import { beforeEach, describe, expect, test } from 'vitest'
import { device, getStorage } from '@/runtime'
import { openPage } from '#tests/openPage'
import { citiesLike, cityGroups, cityNamed, cityOf } from './cities'
import { cityCodeList } from './cityCodeList'
import { plateCityCode } from './plateCityCode'
import { mayConcern, type Truck } from './truck'

const LIST = 'car/pages/regulations/regulations'
const small: Truck = {
  cityAdminCode: '440300',
  plate: { region: '粤', prefix: 'B', carid: 'D12345' },
  type: '小型货车',
  parameter: {
    total_weight: '4.5',
    ratified_weight: '1.5',
    car_lenght: '5.99',
    car_width: '2.1',
    car_height: '2.8',
    axis: '2轴',
  },
}
const HEAVY = '重型货车禁行'

/** in the middle of 深圳 */
const HERE = { latitude: 22.5459, longitude: 114.0528 }
// Tests replace device.position, so it is set anew before each. Without void the arrow would
// return the assigned function, and Vitest runs a function returned from beforeEach as cleanup.
beforeEach(() => void (device.position = async () => HERE))

describe('restrictions of a city', () => {
  test('where the phone is, by a word, and in another city', async () => {
    const app = await openPage(LIST)
    expect(app.text()).toContain('深圳市')
    expect(app.text()).toContain(HEAVY)

    // The & belongs to the keyword. If it went into the query unescaped, the search would be for
    // 国三 alone and find something.
    await app.type('请输入道路关键词', '国三&高峰')
    await app.enter('请输入道路关键词')
    expect(app.text()).toContain('暂无数据哟~')
    await app.type('请输入道路关键词', '国三')
    await app.enter('请输入道路关键词')
    expect(app.text()).not.toContain(HEAVY)

    await app.tap('深圳市')
    await app.tap('东莞市')
    // The keyword stays in force when the city changes. 东莞市 has the code 441999 here, not 441900.
    expect(app.sent('GetRegulationsByCityCode').at(-1)).toMatchObject({
      path: '/api/Regulations/GetRegulationsByCityCode/441999/1/',
      query: { keywords: '国三' },
    })
    expect(app.text()).toContain('全市国三及以下柴油货车禁行')

    await app.tap('全市国三及以下柴油货车禁行')
    expect(app.text()).toContain('全市所有道路')
  })

  test('a city picked while the phone still looks for its own holds, and so do its restrictions', async () => {
    let find = () => {}
    // The position stays pending until the test calls find, so a city can be picked in between.
    device.position = () => new Promise(resolve => (find = () => resolve(HERE)))
    const app = await openPage(LIST)
    expect(app.text()).toContain('定位中')
    await app.tap('定位中')
    await app.tap('北京市')
    find()
    await app.wait(10)
    expect(app.text()).toContain('北京市')

    // The answer for 上海市 is held back until late is called. By then 长沙市 is chosen, whose empty
    // list must not be filled with the restrictions of 上海市.
    const late = app.hold('GetRegulationsByCityCode/310099')
    await app.tap('北京市')
    await app.tap('上海市')
    // The first tap on 上海市 chose it in the picker; this one hits the name on the page and opens
    // the picker again.
    await app.tap('上海市')
    await app.tap('长沙市')
    await late()
    expect(app.text()).toContain('暂无数据哟~')
  })

  test('without a position the driver is asked for a city', async () => {
    device.position = () => Promise.reject(new Error('no signal'))
    const app = await openPage(LIST)
    expect(app.text()).toContain('定位失败')
    // Without a city no request may go out.
    expect(app.sent('GetRegulationsByCityCode')).toEqual([])
    await app.tap('选择城市')
    expect(app.route()).toBe('car/pages/regulations/cityselect')
  })

  test('the switch leaves out what surely is for other trucks', async () => {
    const app = await openPage(LIST, { user: 1001, storage: { myCarInfo: small } })
    expect(app.text()).toContain('总质量4.5吨 长5.99米 宽2.1米 高2.8米')
    expect(app.text()).toContain(HEAVY)
    await app.tap('.van-switch')
    expect(app.text()).toContain('已开启过滤')
    expect(app.text()).not.toContain(HEAVY)
    expect(app.text()).toContain('中心城区货车高峰限行')
    await app.tap('.van-switch')
    expect(app.text()).toContain(HEAVY)
  })
})

// The truck is 粤B, 4.5 t and 5.99 m. The truck types are bits: 2 small, 4 medium, 8 heavy, so 10
// means small and heavy. A positive mLoad means above, a negative one up to: 4.5 t isn't above
// 4500 but is within -4500. One figure that fits is enough, so above 4 t or 6 m concerns it for
// its weight alone. Truck type and plates, however, must both fit. Figures that can't be read or
// can't be true, such as 4.5.1 or 450 t, keep the restriction.
test.each<[string, Parameters<typeof mayConcern>[1]['target'], Partial<Truck['parameter']>, boolean]>([
  ['tells no figures', undefined, {}, true],
  ['for small and heavy trucks', { truckType: 10 }, {}, true],
  ['for heavy trucks', { truckType: 8 }, {}, false],
  ['for strangers', { outPlateTypeBitmap: 3 }, {}, false],
  ["for the city's own", { outPlateTypeBitmap: 16 }, {}, true],
  ['for strangers, but says that these are some', { outPlateTypeBitmap: 3, localPlatePrefix: '粤A' }, {}, true],
  ['for strangers, and names its own', { outPlateTypeBitmap: 3, localPlatePrefix: '粤A,粤B' }, {}, false],
  ['for plates of a kind that nobody knows', { outPlateTypeBitmap: 32 }, {}, true],
  ['above 4.5 t', { mLoad: 4500 }, {}, false],
  ['up to 4.5 t', { mLoad: -4500 }, {}, true],
  ['above 4.5 t, or so it seems', { mLoad: 4500 }, { total_weight: '4.5.1' }, true],
  ['above 4.5 t, for a weight that no truck has', { mLoad: -4500 }, { total_weight: '450' }, true],
  ['above 4 t or 6 m', { mLoad: 4000, length: 6 }, {}, true],
  ['above 5 t or 6 m', { mLoad: 5000, length: 6 }, {}, false],
  ['for heavy trucks, whatever their plates', { truckType: 8, outPlateTypeBitmap: 31 }, {}, false],
  ['for strangers, whatever they drive', { truckType: 15, outPlateTypeBitmap: 3 }, {}, false],
  ['for all trucks and plates', { truckType: 15, outPlateTypeBitmap: 31 }, {}, true],
  ['for heavy trucks, where this one is small or medium', { truckType: 8 }, { car_lenght: '6.2' }, false],
  ['for medium trucks, where this one is small or medium', { truckType: 4 }, { car_lenght: '6.2' }, true],
])('a restriction that is %s', (_, target, parameter, concerned) => {
  const truck = { ...small, parameter: { ...small.parameter, ...parameter } }
  // The city comes as a number here, while the truck holds its own as text; both have to count as
  // the same city.
  expect(mayConcern(truck, { id: 1, title: '', target }, 440300)).toBe(concerned)
})
/** Who isn't shown a ban is fined. */
test.each<
  [string, Partial<Truck>, [mass: string, length: string], Parameters<typeof mayConcern>[1]['target'], string?]
>([
  ['heavy or above 4.5 t, for 8 t', { type: '中型货车' }, ['8', '7'], { truckType: 8, mLoad: 4500 }],
  ['heavy, for 20 t that call themselves small', {}, ['20', '9'], { truckType: 8 }],
  ['heavy, for a truck of no known class', { type: '' }, ['4', '5'], { truckType: 8, mLoad: 4500 }],
  ['of a class that nobody knows', {}, ['4', '5'], { truckType: 16 }],
  ['for some last characters of the plate', {}, ['4', '5'], { truckType: 8, tailCharTypeBitmap: 2 }],
  ['for plates from here or not', { cityAdminCode: '449999' }, ['4', '5'], { outPlateTypeBitmap: 3 }],
  [
    'for 济南’s own, to which 莱芜 belongs by now',
    { cityAdminCode: '371200' },
    ['4', '5'],
    { outPlateTypeBitmap: 16 },
    '370100',
  ],
])('any doubt keeps a restriction: %s', (_, told, [total_weight, car_lenght], target, city = '440300') => {
  // Weight and length come from the case, the other fields from small unless the case replaces
  // them. Class and weight are alternatives: the medium truck of 8 t isn't heavy, but it is above
  // 4.5 t. A truck of 20 t isn't believed when it calls itself small. Bits without a known
  // meaning, such as 16, keep the restriction too.
  const truck = { ...small, ...told, parameter: { ...small.parameter, total_weight, car_lenght } }
  expect(mayConcern(truck, { id: 1, title: '', target }, city)).toBe(true)
})

// Letters that belong to no city, and a missing one, give the province's catch-all code, 449999
// for 粤. A code needn't have a row in the table of cities: 512000 has none.
test.each([
  ['粤', 'B', '440300'],
  ['粤', 'S', '441999'],
  ['闽', 'A', '350100'],
  ['豫', 'U', '419098'],
  ['渝', 'D', '500099'],
  ['粤', 'Z', '449999'],
  ['粤', '', '449999'],
  ['鲁', 'M', '371600'],
  ['川', 'M', '512000'],
  ['琼', 'B', '460200'],
])('%s%s is a plate of %s', (region, letter, code) => expect(plateCityCode(region, letter)).toBe(code))

describe('the table of cities', () => {
  test('holds them all, in the order in which they are listed under their letters', () => {
    expect(cityCodeList).toHaveLength(31)
    // One count for each letter from A to Z and one for #. I, O, U and V are empty but keep their
    // places. Adding or removing a city changes a number here.
    expect(cityGroups.map(({ textArray }) => textArray.length)).toEqual([
      7, 19, 18, 14, 2, 5, 10, 29, 0, 21, 4, 24, 5, 10, 0, 5, 13, 1, 26, 15, 0, 0, 14, 19, 22, 20, 0,
    ])
    // The order is that of the table, not of the pinyin: 安阳市 stands before 阿坝藏族羌族自治州.
    expect(cityGroups[0]!.textArray.map(({ name }) => name).join()).toBe(
      '安庆市,安阳市,阿坝藏族羌族自治州,安顺市,安康市,阿克苏地区,鞍山市',
    )
  })
  test('is searched by code, by what a phone calls a city, and by a whole address', () => {
    expect([cityOf(110099)?.name, cityOf('110099')?.name, cityOf('441900')]).toEqual(['北京市', '北京市', undefined])
    // An empty name has to be caught beforehand, since every text includes the empty one and the
    // last city would be returned.
    expect([cityNamed('北京')?.code, cityNamed('林芝市'), cityNamed('')]).toEqual([110099, undefined, undefined])
    expect(citiesLike('广州市天河区').map(({ name }) => name)).toEqual(['广州市'])
  })
})

test('the picker remembers five cities, the newest first, each once', async () => {
  const names = () => getStorage<{ name: string }[]>('searchCityList')?.map(({ name }) => name)
  const old = ['广州市 440100', '杭州市 330100', '北京市 110099', '成都市 510100', '武汉市 420100'].map(told => {
    const [name, code] = told.split(' ')
    return { name, code }
  })
  const app = await openPage(LIST, { storage: { searchCityList: old } })
  const pick = async (city: string) => {
    await app.tap('.city')
    await app.tap(city)
  }
  await pick('北京市') // a number in the list, a text in the history
  // A city that is already remembered keeps its place, so 北京市 doesn't move to the front.
  expect(names()?.[0]).toBe('广州市')
  await pick('安庆市')
  // The new city goes first and pushes out the oldest, 武汉市.
  expect(names()).toEqual(['安庆市', '广州市', '杭州市', '北京市', '成都市'])

  await app.tap('.city')
  app.find('.search-bar input')!.dispatchEvent(new FocusEvent('focusin', { bubbles: true }))
  await app.type('搜索', '安')
  await app.tap('删除')
  expect(names()).toEqual(['广州市', '杭州市', '北京市', '成都市'])
  await app.tap('清除历史')
  expect(app.text()).toContain('搜索历史为空')
  // Clearing removes the stored entry altogether; an empty list would fail here.
  expect(names()).toBeUndefined()
})
