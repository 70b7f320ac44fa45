/*
 * Drives the two calculator pages through openPage, whose app types, taps and reads what is shown.
 * The start page hands its price on as the query price; the tests of the sums open the second page
 * directly with such a query. The expected amounts follow from the rates and formulas, so a change
 * of either has to be carried over here.
 */
import { expect, test } from 'vitest'
import { openPage, type TestApp } from '#tests/openPage'

const START = 'calculator/pages/index/index'
const at = (price: number | string) => `calculator/pages/index/calculator?price=${price}`

test('a price leads to its costs, no price to none', async () => {
  const app = await openPage(START)
  await app.type('购车价格', '')
  await app.tap('计算')
  expect(app.route()).toBe(START)
  await app.type('购车价格', '117000')
  await app.tap('计算')
  expect(app.query()).toEqual({ price: '117000' })
  expect(app.text()).toMatch(/购置税 .*? 10,000 元/)
})

test('an untouched page reckons with 226,000 yuan', async () => {
  const app = await openPage(START)
  await app.tap('计算')
  expect(app.query()).toEqual({ price: '226000' })
})

test('the guide price of a model found by brand and series is taken', async () => {
  const app = await openPage(START)
  await app.tap('选择车型')
  await app.tap('.brand-row')
  await app.tap('.price-row')
  const [, price] = /厂商指导价：([\d.]+)万/.exec(app.text())!
  await app.tap('厂商指导价')
  await app.tap('计算')
  // 万 stands for 10,000, so a guide price of 11.70万 has to arrive as the text "117000".
  expect(app.query().price).toBe((Number(price) * 10_000).toFixed(0))
})

/** the amounts that the page shows under these names */
const shown = (app: TestApp, ...names: string[]) =>
  names.map(name => {
    const line = app.all('header, h2, .van-cell').find(each => each.textContent?.trim().startsWith(name))
    const amount = line?.querySelector('strong, .van-cell__value') ?? line
    // Commas and units go, so "134,622 元" becomes 134622. A name that isn't found gives NaN, which
    // fails the comparison.
    return Number(amount?.textContent?.replace(/\D/g, ''))
  })

test('every part that is changed changes the totals', async () => {
  const app = await openPage(at(117_000))
  // 117,000 + 10,000 tax + 0 + 500 + 1,850; insurance 3,100 + 1,872 + 300
  const names = ['全款购车总花费', '必要花费', '商业保险', '贷款额', '首期付款额']
  // With 30 % down, 35,100 are paid and 81,900 borrowed; the first payment is 35,100 + 12,350 +
  // 5,272.
  expect(shown(app, ...names)).toEqual([134_622, 12_350, 5272, 81_900, 52_722])

  await app.tap('交通事故责任强制保险')
  await app.tap('2至5吨')
  await app.type('上牌费用', '')
  await app.type('车辆损失险', '2000')
  await app.tap('50%')
  // The emptied licence fee counts as 0, so 10,000 + 3,070 are necessary; half the price makes the
  // first payment 58,500 + 13,070 + 5,400.
  expect(shown(app, ...names)).toEqual([135_470, 13_070, 5400, 58_500, 76_970])
})

// The interest comes from the unrounded instalment: 36 times 2,492 would leave 7,812 instead of
// 7,796. Without interest the loan is merely divided, 81,900 / 12.
test.each([
  ['3年', '6', 2492, 7796],
  ['1年', '0', 6825, 0],
])('over %s at %s %% a year, 81,900 yuan cost %i a month and %i in all', async (term, interest, monthly, all) => {
  const app = await openPage(at(117_000))
  await app.tap(term)
  await app.type('年利率', interest)
  expect(shown(app, '月供')).toEqual([monthly])
  expect(app.text()).toContain(`利息共约${all.toLocaleString('en')}元`)
})

test.each(['', '0', '-5', 'abc'])('opened with the price %j it asks for one', async price => {
  const app = await openPage(at(price))
  await app.tap('去输入')
  expect(app.route()).toBe(START)
})
