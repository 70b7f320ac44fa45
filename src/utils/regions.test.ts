/*
 * Checks the tree of provinces, cities and districts, the search in it by names, and the names
 * under which its counties are known elsewhere. The tree is built once and kept by its module, so
 * these tests share it.
 */
import { expect, test } from 'vitest'
import { loadRegions, placeNames } from './regions'

test('every province has cities, and every city districts', async () => {
  const { provinces, childrenOf } = await loadRegions()
  expect(provinces).toHaveLength(34)
  for (const province of provinces) {
    const cities = childrenOf(province)
    expect(cities, province.name).not.toEqual([])
    for (const city of cities) expect(childrenOf(city), city.name).not.toEqual([])
  }
})

// A city outweighs its province: no city of 广东省 matches 成都市, so 四川省 is found, with its first
// district. A filler city such as 县 is chosen when one of its counties has exactly the district's
// name.
test.each([
  [
    ['广东省', '深圳市', '南山区'],
    ['广东省', '深圳市', '南山区'],
  ],
  [
    ['广东', '深圳', '南山'],
    ['广东省', '深圳市', '南山区'],
  ],
  [
    ['内蒙古', '呼和浩特'],
    ['内蒙古自治区', '呼和浩特市', '新城区'],
  ],
  [
    ['北京', '北京', '朝阳'],
    ['北京市', '北京市', '朝阳区'],
  ],
  [
    ['浙江省', '位置', null],
    ['浙江省', '杭州市', '上城区'],
  ],
  [
    ['火星', '市', ''],
    ['北京市', '北京市', '东城区'],
  ],
  [
    ['广东省', '成都市'],
    ['四川省', '成都市', '锦江区'],
  ],
  [
    ['', '深圳'],
    ['广东省', '深圳市', '罗湖区'],
  ],
  [
    ['重庆市', '重庆市', '云阳县'],
    ['重庆市', '县', '云阳县'],
  ],
  [
    ['湖北省', '仙桃市', '仙桃市'],
    ['湖北省', '省直辖县', '仙桃市'],
  ],
  [[], ['北京市', '北京市', '东城区']],
])('finds %j', async (names, expected) => {
  const found = (await loadRegions()).find(names)
  expect(found.map(node => node.name)).toEqual(expected)
  // Each node has to be the parent of the next, also where the search has replaced the given
  // province.
  expect(found.map(node => node.pid)).toEqual(['', found[0].id, found[1].id])
})

test.each([
  ['重庆市 县 云阳县', '重庆市 重庆市 云阳县'],
  ['重庆市 县', '重庆市 重庆市'],
  ['湖北省 省直辖县 仙桃市', '湖北省 仙桃市 仙桃市'],
  ['广东省 深圳市 南山区', '广东省 深圳市 南山区'],
])('the tree’s %s is known as %s', (listed, known) => expect(placeNames(listed.split(' ')).join(' ')).toBe(known))
