export interface CityGroup<City> {
  /** the heading, a capital letter; "#" for names without one */
  tag: string
  textArray: City[]
}

/** Names that the dictionary of pinyin-pro reads wrongly */
const oddReadings = { 乐清: 'yuè qīng', 单县: 'shàn xiàn', 歙县: 'shè xiàn', 尉犁: 'yù lí' }

/** Cities under the letters that their names begin with, all in the order of the alphabet. */
export const groupCities = <City extends { cityName: string }>(
  cities: readonly City[] | null | undefined,
): Promise<CityGroup<City>[]> => groupByLetter(cities, city => city.cityName)

/** Rows of any kind under the letters that their names begin with. */
export async function groupByLetter<Row>(
  rows: readonly Row[] | null | undefined,
  nameOf: (row: Row) => string | null | undefined,
): Promise<CityGroup<Row>[]> {
  if (!rows?.length) return []
  const { customPinyin, pinyin } = await import('pinyin-pro')
  customPinyin(oddReadings)
  const sorted = rows
    .map(row => {
      const reading = pinyin(nameOf(row) ?? '', { toneType: 'none', type: 'array' })
        .join('')
        .toUpperCase()
      return { row, reading, tag: /^[A-Z]/.exec(reading)?.[0] ?? '#' }
    })
    .sort((a, b) => Number(a.tag === '#') - Number(b.tag === '#') || a.reading.localeCompare(b.reading))
  const groups: CityGroup<Row>[] = []
  for (const { row, tag } of sorted) {
    if (groups.at(-1)?.tag !== tag) groups.push({ tag, textArray: [] })
    groups.at(-1)!.textArray.push(row)
  }
  return groups
}
