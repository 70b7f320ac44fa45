/*
 * Walks through the car chooser: the overview of all levels, the list of a single level with its
 * chips, and the brands. The tests compare counts and names on screen, and let requests fail or
 * wait to see that the tab recovers. Brands and series come by separate requests, so either may be
 * missing while the other is there.
 */
import { expect, test } from 'vitest'
import { series } from '#backend/catalogue/cars'
import { openPage } from '#tests/openPage'

const tab = 'pages/chooseCarIndex/chooseCarIndex'

test('the overview has six series of each level, and the way to all of them', async () => {
  const app = await openPage(tab)
  const names = () => app.all('.car-series-item h3').map(each => each.textContent)
  // Ten levels with six series each.
  expect(names()).toHaveLength(6 * 10)
  await app.tap('更多', 1)
  expect(names().length).toBeGreaterThan(6)
  expect(app.find('.title-list .active')?.textContent).toBe('轻卡')
})

test('a level keeps its chip while another one is looked at', async () => {
  const app = await openPage(tab)
  const count = () => app.all('.car-series-item').length
  await app.tap('轻卡')
  const all = count()
  await app.tap('平板')
  const flat = count()
  expect(flat).toBeLessThan(all)
  expect(flat).toBeGreaterThan(0)
  // Going to another level and back must not reset the chip, so the count is again that of 平板.
  await app.tap('微卡')
  await app.tap('轻卡')
  expect(count()).toBe(flat)
})

test('a level without series says so, and has no place in the overview', async () => {
  const app = await openPage(tab, {
    // The filter runs before `splice` changes the table, so it still sees all rows; the 200 has to
    // cover the whole table.
    prepare: ({ rows }) => rows(series).splice(0, 200, ...rows(series).filter(each => each.levelId !== 50)),
  })
  expect(app.all('h2').map(each => each.textContent)).not.toContainEqual(expect.stringContaining('重卡'))
  await app.tap('重卡')
  expect(app.text()).toContain('暂无数据哟~')
})

test('one tap asks again for all that a lost network has kept away', async () => {
  const app = await openPage('pages/home/home')
  // Both requests fail once, and a single tap on 重新加载 has to repeat both.
  app.fail('GetVehicletBrand')
  app.fail('GetVehicleSeriesListNews')
  await app.tap('选车')
  await app.tap('重新加载')
  expect(app.text()).toMatch(/青骓汽车[^]*青骓E5/)
})

test('a visitor who asks for a price signs in first', async () => {
  const app = await openPage(tab)
  await app.tap('询底价')
  expect(app.route()).toBe('pages/user/login_page')
})

test('a brand that is opened before the catalogue is there has its series all the same', async () => {
  const app = await openPage('pages/home/home')
  // The brand is opened while the series are still on their way; they must appear once they
  // arrive, without another tap.
  const release = app.hold('GetVehicleSeriesListNews')
  await app.tap('选车')
  await app.tap('青骓汽车')
  expect(app.text()).not.toContain('青骓E5')
  await release()
  expect(app.text()).toContain('青骓E5')
})
