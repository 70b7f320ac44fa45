import { expect, test } from 'vitest'
import { openPage } from '#tests/openPage'
import { navigateTo } from '@/runtime'

const PAGE = 'my/pages/vehicleAuthentication/vehicleAuthentication'

test('another brand takes its series along, the same brand doesn’t', async () => {
  const app = await openPage(PAGE, { user: 1001 })
  const series = () => app.all('input')[1] as HTMLInputElement
  const before = series().value
  await app.tap('品牌')
  await app.tap('青骓汽车')
  expect(series().value).toBe(before)
  await app.tap('品牌')
  await app.tap('凌驮汽车')
  expect(series().value).toBe('')
  await app.tap('重新提交')
  expect(app.text()).toContain('请选择车系')
})

test('without an answer to what is on record nothing can be filed over it; a second tap files nothing more', async () => {
  const app = await openPage('pages/home/home', { user: 1001 })
  app.fail('GetCarOwnersByUId')
  await navigateTo(PAGE)
  await app.wait(1)
  expect(app.text()).not.toMatch(/提交审核|重新提交/)
  await app.tap('重新加载')
  const answer = app.hold('AddCarOwnerInfo')
  await app.tap('重新提交')
  await app.tap('重新提交')
  await answer()
  expect(app.sent('AddCarOwnerInfo').map(sent => sent.body)).toEqual([expect.objectContaining({ id: 1 })])
})

test('a brand that was picked before the record was there is taken all the same', async () => {
  const app = await openPage('pages/home/home', { user: 1001 })
  const record = app.hold('GetCarOwnersByUId')
  await navigateTo(PAGE)
  await navigateTo('chooseCar/pages/moreBrand/moreBrand')
  await app.wait(1)
  await app.tap('凌驮汽车')
  await record()
  expect(app.all('input').map(field => (field as HTMLInputElement).value)).toEqual(['凌驮汽车', '', '粤BD12345'])
})
