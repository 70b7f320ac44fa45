import { expect, test } from 'vitest'
import { openPage } from '#tests/openPage'
import { navigateTo } from '@/runtime'

const PAGE = 'my/pages/vehicleAuthentication/vehicleAuthentication'

test('another brand takes its series along, the same brand doesn’t', async () => {
  const app = await openPage(PAGE, { user: 1001 })
  const series = () => app.all('.link-field')[1]!.textContent
  const before = series()
  await app.tap('品牌')
  await app.tap('青骓汽车')
  expect(series()).toBe(before)
  await app.tap('品牌')
  await app.tap('凌驮汽车')
  expect(series()).toBe('请选择')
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
  expect(app.all('.link-field').map(field => field.textContent)).toEqual(['凌驮汽车', '请选择', '粤BD12345'])
})
