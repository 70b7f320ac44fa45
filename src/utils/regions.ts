export interface RegionNode {
  /** six-digit code */
  id: string
  /** 1 province, 2 city, 3 district */
  level: 1 | 2 | 3
  name: string
  /** the parent's id, empty for a province */
  pid: string
}

export interface Regions {
  provinces: RegionNode[]
  /** the cities of a province, the districts of a city */
  childrenOf(parent: RegionNode): RegionNode[]
  /** Province, city and district by their names, with or without 省, 市, 区; the first one where no name matches. A city
   *  counts more than a province that it isn't in: a position may carry the province of another. */
  find(names: readonly (string | null | undefined)[]): [RegionNode, RegionNode, RegionNode]
}

/** "县", "省直辖县": under these the tree lists counties that belong to no city. */
const FILLER = /^(县|省直辖|自治区直辖)/

/**
 * The names of a province, a city and a district as people and backends know them. A county without a city is one itself,
 * or one of its municipality.
 */
export function placeNames([province = '', city = '', ...district]: readonly string[]): string[] {
  const town = !FILLER.test(city) ? city : province.endsWith('市') ? province : (district[0] ?? province)
  return [province, town, ...district]
}

let regions: Regions | undefined

/** The tree is large, so it comes only when a picker needs it. */
export async function loadRegions(): Promise<Regions> {
  if (regions) return regions
  const { areaList } = await import('@vant/area-data')
  const children = new Map<string, RegionNode[]>()
  const add = (level: RegionNode['level'], names: Record<string, string>, parentOf: (id: string) => string) => {
    for (const [id, name] of Object.entries(names)) {
      const pid = parentOf(id)
      if (!children.has(pid)) children.set(pid, [])
      children.get(pid)!.push({ id, level, name, pid })
    }
  }
  add(1, areaList.province_list, () => '')
  add(2, areaList.city_list, id => id.slice(0, 2) + '0000')
  add(3, areaList.county_list, id => id.slice(0, 4) + '00')

  const provinces = children.get('')!
  const childrenOf = (parent: RegionNode) => children.get(parent.id) ?? []
  return (regions = {
    provinces,
    childrenOf,
    find([provinceName, cityName, districtName]) {
      const told = named(provinces, provinceName) ?? provinces[0]!
      const province = [told, ...provinces].find(one => named(childrenOf(one), cityName)) ?? told
      const cities = childrenOf(province)
      const ofNone = cities.find(
        one => FILLER.test(one.name) && childrenOf(one).some(({ name }) => name === districtName),
      )
      const city = ofNone ?? named(cities, cityName) ?? cities[0]!
      return [province, city, named(childrenOf(city), districtName) ?? childrenOf(city)[0]!]
    },
  })
}

function named(nodes: RegionNode[], name: string | null | undefined): RegionNode | undefined {
  const short = name?.replace(/(特别行政区|自治[区州县]|地区|[省市区县盟])$/, '')
  return nodes.find(node => node.name === name) ?? (short ? nodes.find(node => node.name.startsWith(short)) : undefined)
}
