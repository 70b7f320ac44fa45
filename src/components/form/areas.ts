/** A row of a backend's flat table of areas. A code "0" (or 0) means that the row doesn't reach that level. */
export interface AreaRow {
  province: string | number
  city: string | number
  /** the district */
  area: string | number
  town: string | number
  name: string
}
export interface AreaNode extends AreaRow {
  children: AreaNode[]
}

interface Branch {
  row: AreaRow
  below: Map<string, Branch>
}

const isSet = (code: string | number) => String(code) !== '0'

/** Plain numbers first, rising; the others as they came. */
function list(branches: Map<string, Branch>): AreaNode[] {
  const isNumber = (code: string) => /^(0|[1-9]\d*)$/.test(code) && Number(code) < 2 ** 32 - 1
  const codes = [...branches.keys()]
  const numbers = codes.filter(isNumber).sort((one, other) => Number(one) - Number(other))
  return [...numbers, ...codes.filter(code => !isNumber(code))].map(code => {
    const { row, below } = branches.get(code)!
    return { ...row, children: list(below) }
  })
}

/** Provinces with their cities and districts. Towns, and rows that come before their province, are left out. */
export function areaTree(rows: readonly AreaRow[]): AreaNode[] {
  const provinces = new Map<string, Branch>()
  for (const row of rows) {
    if (isSet(row.town)) continue
    const province = provinces.get(String(row.province))
    const city = String(row.city)
    if (isSet(row.area)) {
      if (!province) continue
      // A city that has no row of its own, as in Beijing, bears the province's name.
      if (!province.below.has(city)) {
        province.below.set(city, { row: { ...row, name: province.row.name, area: '0' }, below: new Map() })
      }
      province.below.get(city)!.below.set(String(row.area), { row, below: new Map() })
    } else if (isSet(row.city)) {
      const known = province?.below.get(city)
      province?.below.set(city, { row: { ...known?.row, ...row }, below: known?.below ?? new Map() })
    } else if (isSet(row.province)) provinces.set(String(row.province), { row, below: new Map() })
  }
  return list(provinces)
}
