/*
 * Checks the search by conditions twice over: through the page, where chips are tapped and the
 * count, the results and the summary are read, and through the functions of `conditions`, with
 * small tables. The page tests work out what to expect from the backend's own rows, so they hold
 * when the catalogue changes. The tables use a level with a single series, built by `of` and
 * `inLevel`.
 */
import { expect, test } from 'vitest'
import { levels, series } from '#backend/catalogue/cars'
import { openPage } from '#tests/openPage'
import { apart, conditionsFrom, inWords, matching, noConditions, priceText } from './conditions'

const PAGE = 'chooseCar/pages/conditionCard/conditionCard'

test('the results hold just what meets the conditions, and say which counted', async () => {
  const app = await openPage(PAGE)
  const [, lightTruck] = levels
  await app.tap(lightTruck!.name)
  await app.tap('200-300公里')
  await app.tap('纯电动')
  // The range counts when it overlaps 200 to 300 km, ends included. "纯电动" has no part in this
  // filter, as the catalogue can't answer it; the page must name it among the conditions that
  // didn't count.
  const expected = app.backend
    .rows(series)
    .filter(
      row => row.levelId === lightTruck!.id && !row.stopProduction && row.minXuHang <= 300 && row.maxXuHang >= 200,
    )
  await app.tap(`查看符合条件的车型（${expected.length}）`)
  expect(app.all('.car-series-item h3').map(name => name.textContent)).toEqual(expected.map(row => row.seriesName))
  expect(app.text()).toContain(`共${expected.length}个车系符合条件 已筛选：轻卡 · 续航200-300公里 未参与筛选：纯电动`)
  await app.tap('.car-series-item')
  expect(app.query().id).toBe(String(expected[0]!.seriesID))
})

test('starting anew leaves no condition', async () => {
  const app = await openPage(PAGE)
  // The button's count with no condition set, to be found again after the reset.
  const all = app.text().match(/车型（\d+）/)![0]
  for (const choice of ['微面', '500公里以上', '网约车']) await app.tap(choice)
  expect(app.text()).toContain('车型（0）')
  await app.tap('重置')
  expect(app.text()).toContain(all)
  expect(app.all('[aria-selected=true]').map(chip => chip.textContent?.trim())).toEqual(['不限', '不限', '不限'])
})

/**
 * A series with the given prices; its driving range is 250 km unless a case says otherwise.
 */
const of = (min: number, max: number, minXuHang = 250, maxXuHang = 250) => ({
  seriesID: 1,
  minCompanyPrice: min,
  maxCompanyPrice: max,
  minXuHang,
  maxXuHang,
})
const inLevel = (row: ReturnType<typeof of>) => [{ id: 7, name: '轻卡', data: [row], chips: [], chipOf: new Map() }]

// Prices are places in `stops`: 2 and 3 mean 80,000 to 100,000 yuan. A series from 7 to 9 reaches
// into that, one from 11 doesn't. With 0 and 9, the known price stands in for the unknown one.
// With both 0, `maxPrice: 7` (up to 500,000) rejects the series, while no condition at all lets it
// through.
test.each([
  ['that reaches into the price', of(7, 9), { minPrice: 2, maxPrice: 3 }, 1],
  ['that is dearer', of(11, 12), { minPrice: 2, maxPrice: 3 }, 0],
  ['of which only the highest price is known', of(0, 9), { minPrice: 2, maxPrice: 3 }, 1],
  ['of unknown price', of(0, 0), { maxPrice: 7 }, 0],
  ['of unknown price, which does not matter', of(0, 0), {}, 1],
  ['that drives far enough', of(1, 1, 480, 620), { xuhangType: 5 }, 1],
  ['of another level', of(1, 1), { typeId: 8 }, 0],
])('a series %s', (_, row, conditions, count) =>
  expect(matching(inLevel(row), { ...noConditions(), ...conditions })).toHaveLength(count),
)

// Both knobs on 8 with the upper one there before means the lower one moved, so it goes back to 7:
// 500,000 and more. Both on 0 with the upper one at 4 before means the upper one moved, so it goes
// to 1: below 50,000.
test.each([
  ['the lower', [8, 8], { minPrice: 3, maxPrice: 8 }, '50万以上'],
  ['the upper', [0, 0], { minPrice: 0, maxPrice: 4 }, '5万以下'],
  ['the lower, pulled past it,', [4, 4], { minPrice: 2, maxPrice: 4 }, '10-15万'],
] as const)('%s knob of the price never stands on the other', (_, knobs, before, text) => {
  const [minPrice, maxPrice] = apart([...knobs], { ...noConditions(), ...before })
  expect(priceText({ ...noConditions(), minPrice, maxPrice })).toBe(text)
})

test('what a link has wrong counts as no condition', () => {
  const conditions = conditionsFrom({ minPrice: 'x', maxPrice: '-3', typeId: '', xuhangType: '99' })
  // 99 passes as a whole number that isn't negative, but no range stands at that place, so it
  // neither filters nor appears in words.
  expect(conditions).toEqual({ ...noConditions(), xuhangType: 99 })
  expect(matching(inLevel(of(1, 1)), conditions)).toHaveLength(1)
  expect(inWords(inLevel(of(1, 1)), conditions)).toEqual({ applied: [], left: [] })
  // Both knobs on the last stop would mean from Infinity to Infinity; `priceOf` takes such an
  // empty span as no condition.
  expect(priceText({ ...noConditions(), minPrice: 8, maxPrice: 8 })).toBe('不限')
})
