/*
 * Checks how a freight is split between company and driver on the issuing form. Counted shares
 * follow each change of what they are counted from, while typed ones stay and may end up not
 * matching the freight. The tests read the shares off the page and then compare them with the
 * request or the stored row.
 */
import { expect, test } from 'vitest'
import { cargos } from '#backend/fleet/freight/rows'
import { openPage, type TestApp } from '#tests/openPage'
import type { CargoInfo } from '../../api/cargo'
import { freightEdit } from '../../components/issuing'

const FORM = 'freight/pages/issue-order/issue-order'
/** 东江电子 gets 30 percent of what its cargo costs. */
async function open(kind = '发布货源'): Promise<TestApp> {
  const app = await openPage(FORM, { as: 'freight' })
  await app.tap(kind)
  // The position in the list is also the number of the address book button: 0 for loading, 1 for
  // unloading.
  for (const [at, name] of ['福永物流园', '松山湖冷库'].entries()) {
    await app.tap('地址簿', at)
    await app.tap(name)
  }
  await app.tap('整车')
  await app.choose('适用车型', '4.2米')
  await app.tap('不限制')
  await app.choose('合作单位', '东江电子')
  return app
}
/**
 * The first two inputs are the ratios; what is left are the amounts of company and driver, in that
 * order.
 */
const parts = (app: TestApp) =>
  app
    .all('.freight-shares input')
    .slice(2)
    .map(input => (input as HTMLInputElement).value)

test('shares that were counted follow what they are parts of', async () => {
  const app = await open('企业发单')
  await app.type('运费', '1000')
  // Choosing a partner and a freight splits nothing yet; the shares appear once 计算分成 is tapped.
  expect(parts(app)).toEqual(['', ''])
  await app.tap('计算分成')
  expect(parts(app)).toEqual(['300', '700'])
  // The steps build on each other. 30 percent of 300 is 90; less 50 deposit, of 250 it is 75; less
  // 50 fee, of 200 it is 60; at 50 percent both get 100.
  for (const [field, typed, now] of [
    ['运费', '300', ['90', '210']],
    ['定金', '50', ['75', '175']],
    ['信息费', '50', ['60', '140']],
    ['公司比例', '50', ['100', '100']],
  ] as const) {
    await app.type(field, typed)
    expect([field, parts(app)]).toEqual([field, now])
  }
  await app.choose('合作单位', '优果配')
  // The other partner's ratio replaces the typed 50 percent at once: 66.6 of 200 is 33.3 percent.
  // The price sent is still the full 300, before deposit and fee.
  expect(parts(app)).toEqual(['66.6', '133.4'])
  await app.tap('发布')
  expect(app.sent('AddCargoCollect')[0]!.body).toMatchObject({ price: 300, comPanyPrice: 66.6, driverPrice: 133.4 })
})

test('typed shares stay as typed: whoever lowers the freight below them is asked before they go out', async () => {
  const app = await open()
  await app.type('运费', '1000')
  await app.type('公司分成', '300')
  await app.type('运费', '500')
  // 300 and 700 belong to the old freight of 1000. They stay although only 500 is left, so
  // publishing has to ask first and sends nothing until then.
  expect(parts(app)).toEqual(['300', '700'])
  await app.tap('发布')
  expect(app.sent('AddAppCargo')).toEqual([])
  expect(app.text()).toMatch(/公司300元.*司机700元.*500元/s)
  await app.tap('取消')
  await app.type('公司分成', '200')
  await app.tap('发布')
  expect(app.sent('AddAppCargo')[0]!.body).toMatchObject({ price: 500, comPanyPrice: 200, driverPrice: 300 })
})

test('a stored cargo whose shares were agreed on keeps to them when its freight changes', async () => {
  const app = await openPage(FORM, { as: 'freight' })
  await freightEdit({ id: 1 })
  await app.wait(0)
  // 136 of 680 is 20 percent. The agreed ratio is kept, not the amounts, so a freight of 500 is
  // split into 100 and 400.
  expect(parts(app)).toEqual(['136', '544'])
  await app.type('运费', '500')
  await app.tap('保存')
  // In the stored row allPrice is the whole freight, while price holds only the driver's share.
  expect(app.backend.find(cargos, 1)).toMatchObject({ allPrice: 500, comPanyPrice: 100, price: 400 })
})

test('an edit sends each field as what it is, however the backend told it', async () => {
  const app = await openPage(FORM, {
    as: 'freight',
    // Both fields get the type opposite to what the request must have: volume has to leave as text
    // and distance as a number.
    prepare: ({ find }) => Object.assign(find(cargos, 1)!, { volume: 18, distance: '62.9' }),
  })
  await freightEdit({ id: 1 })
  await app.wait(0)
  await app.type('货物备注', '改到2号门')
  await app.tap('保存')
  expect(app.sent('UpdateCargoInfo')[0]!.body as CargoInfo).toMatchObject({ volume: '18', distance: 62.9 })
})
