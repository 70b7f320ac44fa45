/*
 * Follows the sales ranking from the home channel and from links with different queries, through
 * its choice of month and type, to the page of a series. The tests read the market and period from
 * the calls sent, and compare them with what the page shows as chosen.
 */
import { expect, test } from 'vitest'
import { series } from '#backend/catalogue/cars'
import { openPage } from '#tests/openPage'
import { formatAddress } from '@/runtime'

/**
 * April of last year is over on whatever day the tests run, so the shared link never points to a
 * month still to come.
 */
const lastYear = new Date().getFullYear() - 1
const kind = { year: lastYear, month: 4, models: '中面', num: 10, hbnum: 1 }
const page = (query = {}) => formatAddress('pages/home/salesVolume', query)

test('from the channel to a vehicle type, another month and another type', async () => {
  const app = await openPage('pages/home/home')
  await app.tap('销量榜')
  expect(app.text()).toMatch(/新能源商用车销量.*新能源重卡销量/s)
  await app.tap('轻卡')
  const asked = () => app.sent('ListXq').at(-1)!.query
  const { year, month } = asked()
  // Year and month come from the call itself, since the newest month depends on the backend; only
  // the type is fixed here.
  expect(asked()).toEqual({ year, month, models: '轻卡' })
  expect(app.text()).toContain(`${year}/${month}`)
  expect(app.all('.ranking__row').length).toBeGreaterThan(5)

  await app.tap('选择月份')
  const months = app.all('.van-picker-column').at(-1)!
  expect(months.textContent!.trim().endsWith(month!)).toBe(true) // nothing later than the newest
  await app.tap('确认')
  await app.tap('冷藏车')
  // Confirming the month without moving the picker keeps the period, and the new type is asked for
  // within it.
  expect(asked()).toEqual({ year, month, models: '冷藏车' })
})

test.each([
  ['a link to heavy trucks', { apiType: 1 }, ['GetLogisticsInfoListDbZK', 'GetLogisticsInfoListXqZK']],
  ['a link without anything', {}, ['GetLogisticsInfoListDb', 'GetLogisticsInfoListXq']],
  ['a link cut short', { carColumns: '[{"mod' }, ['GetLogisticsInfoListDb', 'GetLogisticsInfoListXq']],
  ['a shared link', { models: '中面', carColumns: JSON.stringify([kind]) }, ['GetLogisticsInfoListXq']],
])('%s opens its market', async (name, query, calls) => {
  const app = await openPage(page(query))
  // The shared link brings its rows in carColumns, so the Db call drops out. JSON that breaks off
  // counts as no rows, and both calls are sent.
  expect(app.sent('Logistics').map(call => call.path.split('/').at(-1))).toEqual(calls)
  const { year, month, models } = app.sent('ListXq')[0]!.query
  expect(models).toBe(app.find('.title-list__item.active')!.textContent)
  // The link holds month 4 as a number; the request carries it as 04.
  if (name === 'a shared link') expect([year, month, models]).toEqual([String(lastYear), '04', '中面'])
  expect(app.all('.ranking__row .picture').length > 0).toBe(name !== 'a link to heavy trucks')
})

test('a series opens its page, unless the catalogue lacks it', async () => {
  const app = await openPage(page({ models: '微面' }))
  await app.tap('进口微面')
  expect(app.text()).toContain('该车型暂未入库,敬请期待')
  expect(app.route()).toBe('pages/home/salesVolume')
  const name = app.find('.ranking__row .one-line')!.textContent!
  await app.tap(name)
  expect(app.route()).toBe('chooseCar/pages/carDetails/carDetails')
  // The id in the address must belong to the series whose name was tapped.
  expect(app.backend.find(series, app.query().id)!.seriesName).toBe(name)
})
