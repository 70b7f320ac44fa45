/*
 * Feeds small catalogues to `buildLevels` and compares the chips of each level and the series
 * filed under them. `row` and `level` build the input, and `chips` turns each level's map into
 * readable pairs such as "1 城配".
 */
import { expect, test } from 'vitest'
import { buildLevels, levelsOfBrand } from './levels'

const row = (seriesID: number, hxType?: string, brandID = 1) => ({ seriesID, hxType, brandID })
const level = (id: number, name: string, ...list: ReturnType<typeof row>[]) => ({ id, name, list })

const chips = (levels: ReturnType<typeof buildLevels>) =>
  levels.map(({ chips, chipOf }) => [chips, [...chipOf].map(([{ seriesID }, chip]) => `${seriesID} ${chip}`)])

// Only 轻卡 is both named in `carType` and present, so 微面 gets no chips. Series 2 has no type and
// falls under 其他; 3 and 5 stand before the words, by size.
test('the types of its series are the chips of a level that is told to have some', () => {
  const data = [
    level(1, '轻卡', row(1, '厢式|高顶'), row(2), row(3, '5'), row(4, '厢式|高顶'), row(5, '3'), row(7, '其他')),
    level(2, '微面', row(6, '两座')),
  ]
  expect(chips(buildLevels({ data, carType: '轻卡,重卡' }))).toEqual([
    [
      ['3', '5', '厢式高顶', '其他'],
      ['1 厢式高顶', '2 其他', '3 5', '4 厢式高顶', '5 3', '7 其他'],
    ],
    [[], []],
  ])
})

// Series 2 is listed under both chips and the later one, 干线, wins. Series 3 is under none, and 77
// isn't in the level, so neither gets a chip.
test('chips arranged by staff replace them; one for an unknown level changes nothing else', () => {
  const data = [level(1, '轻卡', row(1, '厢式'), row(2, '厢式'), row(3))]
  const dataZ = [
    { firstId: 99, listz: [{ name: '没有', list: [{ seriesID: 1 }] }] },
    {
      firstId: 1,
      listz: [
        { name: '城配', list: [{ seriesID: 1 }, { seriesID: 2 }] },
        { name: '干线', list: [{ seriesID: 2 }, { seriesID: 77 }] },
      ],
    },
  ]
  expect(chips(buildLevels({ data, carType: '轻卡', dataZ }))).toEqual([
    [
      ['城配', '干线'],
      ['1 城配', '2 干线'],
    ],
  ])
})

test('a brand is left with the levels in which it has series', () => {
  const levels = buildLevels({ data: [level(1, '轻卡', row(1, '', 5), row(2)), level(2, '微面', row(3))] })
  expect(levelsOfBrand(levels, '5')).toEqual([{ name: '轻卡', data: [row(1, '', 5)] }])
})
