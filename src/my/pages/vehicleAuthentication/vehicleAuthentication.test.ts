import { expect, test } from 'vitest'
import { carOwners } from '#backend/content/my'
import { openPage } from '#tests/openPage'
import { device, navigateTo } from '@/runtime'

const PAGE = 'my/pages/vehicleAuthentication/vehicleAuthentication'

test('a vehicle is verified, changed under its own id, and withdrawn', async () => {
  const app = await openPage('pages/my/my_center', { user: 1007 })
  await app.tap('添加爱车')
  await app.tap('车系')
  expect(app.text()).toContain('请先选择品牌')
  await app.wait(1000)
  await app.tap('品牌')
  await app.tap('凌驮汽车')
  await app.tap('车系')
  await app.tap('.series')
  await app.tap('车牌号码')
  for (const key of '粤B12345') await app.tap(key)
  await app.tap('完成')
  await app.tap('提交审核')
  expect(app.text()).toContain('请上传驾驶证')
  device.pickFiles = async () => [new File(['photo'], 'a.jpg', { type: 'image/jpeg' })]
  for (let photo = 1; photo <= 3; photo++) await app.tap('.media-field__add')
  await app.tap('提交审核')
  expect(app.sent('AddCarOwnerInfo').map(sent => sent.body)).toEqual([
    expect.objectContaining({ id: 0, brandId: 2, licenseNumber: '粤B12345' }),
  ])

  expect(app.route()).toBe('pages/my/my_center')
  expect(app.text()).not.toContain('添加爱车')
  await app.tap('车辆管理')
  const { id } = app.backend.rows(carOwners).find(car => car.userId === 1007)!
  await app.tap('重新提交')
  expect(app.sent('AddCarOwnerInfo')[1]!.body).toMatchObject({ id })

  await app.tap('车辆管理')
  await app.tap('注销认证')
  await app.tap('确定')
  expect(app.text()).toContain('添加爱车')
})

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
