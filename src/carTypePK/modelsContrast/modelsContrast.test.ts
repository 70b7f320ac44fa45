/*
 * Checks the comparison of car models from the stored basket to the finished table. The page tests
 * put models under `duibiData` or `duibiHistory`, tap their way through, and read both the page
 * and the storage, since the pages hand their picks on through it. The last test calls
 * `compareModels` directly with small made-up data sheets, where the matching of rows can be
 * followed by hand. Models come from a catalogue created here, apart from the app's own backend,
 * so it is their ids that have to agree.
 */
import { expect, test } from 'vitest'
import { models, type Model } from '#backend/catalogue/cars'
import { createBackend } from '#backend/index'
import { openPage } from '#tests/openPage'
import { getStorage } from '@/runtime'
import type { ModelParameters } from '$ajax/vehicle'
import { compareModels } from './comparison'

const BASKET = 'carTypePK/modelsContrast/modelsContrast'
const TABLE = 'carTypePK/modelsContrast/modelsCaedParameter'

const catalogue = createBackend().rows(models)
/** on sale, each of another series */
const [one, two, three, four, five] = catalogue.filter(
  (model, index, all) => !model.stopProduction && all.findIndex(other => other.seriesID === model.seriesID) === index,
) as [Model, Model, Model, Model, Model]
/**
 * A key that isn't stored gives an empty list, so this can't tell an emptied basket from a missing
 * one; where that matters the storage is read directly.
 */
const ids = (key = 'duibiData') => (getStorage<{ carID: number }[]>(key) ?? []).map(({ carID }) => carID)
const idsOf = (...all: { carID: number }[]) => all.map(({ carID }) => carID)

test('the basket keeps the four models added last, and loses them one by one', async () => {
  // Five are stored where four may stay, so `one`, the oldest, has to go as the page opens.
  const app = await openPage(BASKET, { storage: { duibiData: [one, two, three, four, five] } })
  expect(app.text()).toContain('最早加入的已移出')
  // The index counts from 0 among two, three, four and five, so this removes `four`.
  await app.tap('移除', 2)
  expect(ids()).toEqual(idsOf(two, three, five))
  await app.tap('清空')
  expect(app.text()).toContain('暂无车型信息')
  expect(getStorage('duibiData')).toBeUndefined()
})

test('a model picked by brand and series comes into the table, one taken out leaves the basket', async () => {
  const app = await openPage(TABLE, { storage: { duibiData: [two] } })
  await app.tap('添加车型')
  await app.tap('.brand-row')
  await app.tap('.price-row')
  expect(app.route()).toBe('carTypePK/modelsContrast/chooseCard')
  await app.tap('.price-row')
  expect(app.route()).toBe(TABLE)
  // The first id is that of `two`, which was in the basket before; the second belongs to the model
  // just picked.
  const [, added] = ids()
  expect(app.text()).toContain(app.backend.find(models, added)!.carName)
  await app.tap(`移除${two.carName}`)
  expect(ids()).toEqual([added])
  expect(app.text()).not.toContain(two.carName)
  expect(app.text()).toContain('电池能量')
})

test('the history keeps the newest picks and shows each model once', async () => {
  // Even places hold ten different models and odd ones repeat `one`: 20 picks, but 11 models to
  // show.
  const before = Array.from({ length: 20 }, (_, index) => (index % 2 ? one : catalogue[index]!))
  const app = await openPage('carTypePK/modelsContrast/chooseCard', { storage: { duibiHistory: before } })
  await app.tap('对比历史')
  expect(app.all('.price-row')).toHaveLength(11)
  // The latest pick, at place 19, is `one` and makes row 0; row 1 is therefore `before[18]`.
  await app.tap('.price-row', 1)
  // The new pick makes 21, more than the 20 allowed, so the last 15 are kept: places 6 to 19,
  // which are 14, and the new one. The repeated model stays in the storage twice.
  expect(ids('duibiHistory')).toEqual(idsOf(...before.slice(6), before[18]!))
  expect(app.route()).toBe(BASKET) // nothing lay below
  expect(ids()).toEqual([before[18]!.carID])
})

test('a brand that a link has opened leads to its series', async () => {
  const app = await openPage('carTypePK/modelsContrast/brandPage?id=1')
  await app.tap('.price-row')
  expect(app.route()).toBe('chooseCar/pages/carDetails/carDetails')
})

test('a table that does not come can be asked for again', async () => {
  const app = await openPage(BASKET, { storage: { duibiData: [one, two] } })
  // Set after the basket has opened, so that it hits the request of the table; the retry below
  // gets its answer.
  app.fail('CarExtGroupList')
  await app.tap('开始对比')
  expect(app.text()).not.toContain('电池能量')
  await app.tap('重新加载')
  expect(app.text()).toContain('电池能量')
})

test('what is the same can be left out, and the groups that matter chosen', async () => {
  // Two models of one series share many values, which leaves something to hide and something that
  // differs.
  const twins = catalogue.filter(({ seriesID }) => seriesID === one.seriesID).slice(0, 2)
  const app = await openPage(TABLE, { storage: { duibiData: twins } })
  expect(app.text()).toMatch(/制动方式[^]*电池能量/)
  await app.tap('隐藏相同')
  expect(app.text()).not.toContain('制动方式')
  expect(app.text()).toContain('电池能量')
  await app.tap('筛选')
  await app.tap('底盘参数')
  await app.tap('确定')
  // The chosen group has nothing but equal rows and these are still hidden, so a message must
  // stand in place of an empty table.
  expect(app.text()).toContain('其余参数全部相同')
  await app.tap('筛选')
  await app.tap('重置')
  await app.tap('确定')
  expect(app.text()).toContain('电池能量')
})

const sheet = (carID: number, ...items: [group: number, name: string, value: string][]): ModelParameters => ({
  carID,
  carName: '',
  itemExtValue: items.map(([groupID, itemName, itemValue]) => ({ groupID, itemName, itemValue })),
})

// Rows follow the first model: 高, known just to the second, gets none, and the 长 in its group 2
// must not fill the gap in group 1. 质保 stands twice in both, and is paired first with first and
// second with second.
test('values stand under the name of their parameter, whatever their place', () => {
  const models = [
    sheet(1, [1, '长', '4.5'], [2, '电池', '42'], [1, '宽', '1.7'], [1, '质保', '3年'], [1, '质保', '8年']),
    sheet(2, [1, '宽', '1.7'], [1, '高', '2'], [1, '质保', '3年'], [2, '长', '9'], [1, '质保', '5年']),
  ]
  const groups = [
    { attributeSetId: 1, attributeSetName: '车身' },
    { attributeSetId: 2, attributeSetName: '三电' },
  ]
  // The second 质保 carries a trailing space that keeps its title unique; trimming takes it off for
  // the comparison.
  const lines = compareModels(models, groups).map(group =>
    group.rows.map(row => [row.title.trim(), ...row.values, row.same]),
  )
  expect(lines).toEqual([
    [
      ['长', '4.5', '', false],
      ['宽', '1.7', '1.7', true],
      ['质保', '3年', '3年', true],
      ['质保', '8年', '5年', false],
    ],
    [['电池', '42', '', false]],
  ])
  // Without a first model there are no titles, so the groups remain but have no rows.
  expect(compareModels([], groups).flatMap(group => group.rows)).toEqual([])
})
