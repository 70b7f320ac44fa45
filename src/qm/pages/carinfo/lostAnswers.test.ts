import { expect, test } from 'vitest'
import { cars, fleetBrands, fleetModels } from '#backend/fleet/vehicles/cars'
import { certificates, disposals, recoveries } from '#backend/fleet/vehicles/records'
import { openPage, type TestApp } from '#tests/openPage'

const PLATE = '粤SD69638'
const choose = async (app: TestApp, field: string, choice: string) => {
  await app.tap(field)
  await app.tap(choice)
}

test.each([
  [
    'certificate',
    certificates,
    `carPhoto/carPhoto?carId=60&companyId=1&carNumber=${PLATE}`,
    async (app: TestApp) => {
      await choose(app, '证照类型', '确认')
      await choose(app, '证照结束日期', '确认')
    },
  ],
  [
    'disposal',
    disposals,
    'carHand/carHand',
    async (app: TestApp) => {
      await choose(app, '车牌', PLATE)
      await choose(app, '处置方式', '确认')
      await app.type('办理人', '吴海波')
    },
  ],
  [
    'recovery',
    recoveries,
    'carTrailer/carTrailer',
    async (app: TestApp) => {
      await choose(app, '车牌号', PLATE)
      await choose(app, '收车原因', '确认')
    },
  ],
  ['brand', fleetBrands, 'carBrand/carBrand', (app: TestApp) => app.type('品牌名称', '山川汽车')],
  [
    'model',
    fleetModels,
    'carModel/carModel',
    async (app: TestApp) => {
      await choose(app, '品牌', '青骓汽车')
      await app.type('车型', 'S9')
    },
  ],
  [
    'vehicle',
    cars,
    'carinfo/carinfo?tab=1',
    async (app: TestApp) => {
      await app.type('车牌号', '粤b12345')
      await choose(app, '车队', '宝安城配一队')
      await choose(app, '车型', '青骓汽车-E5 封闭货车')
      await choose(app, '车辆种类', '确认')
    },
  ],
])('a %s whose answer got lost is there once, and nobody is asked', async (_, kind, list, fill) => {
  const app = await openPage(`qm/pages/${list}`, { as: 'fleet' })
  const before = app.backend.rows(kind as typeof cars).length
  await app.tap('新增')
  await fill(app)
  app.fail('/Add', 'unanswered')
  await app.tap('提交')
  expect(app.text()).toContain('可能已经成功')
  await app.tap('提交')
  await app.wait(1500)
  expect(app.route()).toBe(`qm/pages/${list.split('?')[0]}`)
  expect(app.backend.rows(kind as typeof cars)).toHaveLength(before + 1)
})
