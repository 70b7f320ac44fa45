import { expect, test } from 'vitest'
import { openPage } from '#tests/openPage'

const CALL = 'GetAutoAppCarinfoList'
type App = Awaited<ReturnType<typeof openPage>>
const plates = (app: App) => app.all('.vehicle strong').map(plate => plate.textContent)

async function look(app: App, text: string) {
  await app.type('请输入车牌号', text)
  await app.wait(500)
}

test('all vehicles come once and are searched on the phone, whatever the case', async () => {
  const app = await openPage('qm/pages/carinfo/search', { as: 'fleet' })
  expect(plates(app)).toHaveLength(60)
  await app.type('请输入车牌号', '粤S')
  expect(plates(app).every(plate => plate!.startsWith('粤S'))).toBe(true)
  const found = plates(app)
  await app.type('请输入车牌号', ' 粤s ')
  expect(plates(app)).toEqual(found)
  await app.type('请输入车牌号', '')
  expect(plates(app)).toHaveLength(60)
  expect(app.sent(CALL)).toHaveLength(1)
})

test('what was found for a word never stands for the whole fleet', async () => {
  const app = await openPage('qm/pages/carinfo/carinfo', { as: 'fleet' })
  app.fail(CALL)
  await app.tap('.van-icon-search')
  await look(app, '粤S')
  const some = plates(app).length
  await look(app, '')
  expect(some).toBeGreaterThan(0)
  expect(plates(app)).toHaveLength(60)
})

test('one renting status: its vehicles under its name', async () => {
  const app = await openPage('qm/pages/carinfo/search?rentingStatus=4', { as: 'fleet' })
  expect(app.find('.title-bar h1')!.textContent).toBe('停运车辆')
  expect(plates(app)).toHaveLength(2)
  await app.tap('.vehicle')
  expect(app.route()).toBe('qm/pages/carinfo/detail')
})
