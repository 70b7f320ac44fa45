import { expect, test } from 'vitest'
import { stores } from '#backend/lease/stores'
import { storeVehicles } from '#backend/lease/vehicles'
import { openPage } from '#tests/openPage'
import { device, navigateTo } from '@/runtime'

const LEASE = 'TavrinLease/pages'
const photo = () => (device.pickFiles = async () => [new File(['x'], 'photo.jpg', { type: 'image/jpeg' })])

test('a vehicle that got no answer is put up once; the next one alike is another', async () => {
  const release = `${LEASE}/releaseCar/releaseCar`
  const app = await openPage(release, { as: 'merchant' })
  const before = app.backend.rows(storeVehicles).length
  async function putUp() {
    await app.tap('商家车型')
    await app.type('请输入品牌', '凌驮')
    await app.wait(600)
    await app.tap('凌驮汽车')
    await app.tap('凌驮小金牛')
    await app.tap('.picker-page__row')
    photo()
    await app.tap('添加图片')
    await app.type('月租', '2999')
    await app.type('期数', '12')
    await app.tap('上架')
  }
  app.fail('AddVehicle', 'unanswered')
  await putUp()
  expect(app.route()).toBe(`${LEASE}/storeVehicle/storeVehicle`)
  expect(app.backend.rows(storeVehicles)).toHaveLength(before + 1)

  await navigateTo(release)
  await app.wait(1)
  app.fail('AddVehicle')
  await putUp()
  await app.wait(9000)
  await app.tap('再次提交')
  expect(app.backend.rows(storeVehicles)).toHaveLength(before + 2)
})

test('plans are what they say: one that was added and taken out again is no change', async () => {
  const app = await openPage(`${LEASE}/storeVehicle/storeVehicle`, { as: 'merchant' })
  await navigateTo(`${LEASE}/releaseCar/releaseCar`)
  await app.wait(1)
  await app.tap('添加方案')
  await app.tap('删除方案')
  await app.back()
  expect([app.route(), app.find('.van-dialog')]).toEqual([`${LEASE}/storeVehicle/storeVehicle`, null])
})

test('a vehicle that has lost its first plan without an answer was changed by no colleague', async () => {
  const app = await openPage(`${LEASE}/releaseCar/releaseCar?id=1`, {
    as: 'merchant',
    prepare: ({ find }) =>
      (find(storeVehicles, 1)!.rant = [3, 12].map(periods => ({
        id: 9000 + periods,
        periods,
        monthly: 1000,
        deposit: 0,
      }))),
  })
  await app.tap('删除方案')
  app.fail('UpdateVehicle', 'unanswered')
  await app.tap('.van-button--primary')
  expect(app.text()).not.toContain('同事')
  expect(app.text()).toContain('提交成功')
  expect(app.backend.find(storeVehicles, 1)!.rant).toMatchObject([{ periods: 12 }])
})

test('a branch that got no answer is there once, and the next one doesn’t take its place', async () => {
  const app = await openPage(`${LEASE}/storeMoreSetting/storeMoreSetting`, { as: 'merchant' })
  const before = app.backend.rows(stores).length
  const add = async (name: string, phone: string) => {
    await app.tap('新增')
    await app.type('分店名称', name)
    await app.choose('省市区', '广东省', '深圳市', '南山区')
    await app.type('联系人', '钟家豪')
    await app.type('手机号码', phone)
    photo()
    await app.tap('添加图片')
    await app.tap('保存')
  }
  app.fail('AddStoreInfo', 'unanswered', 'andGone')
  await add('湾区绿能租车南山店', '13800001234')
  await app.reconnect()
  expect(app.find('.branch-form')).toBeNull()
  await add('湾区绿能租车科技园店', '13800005678')
  expect(app.backend.rows(stores).slice(0, -before)).toMatchObject([{ tel: '13800005678' }, { tel: '13800001234' }])

  app.fail('DeleteStoreInfo', 'unanswered')
  const place = app.all('.record-card').findIndex(({ textContent }) => textContent!.includes('科技园店'))
  await app.tap('删除', place)
  await app.tap('确定')
  expect([app.text().includes('科技园店'), app.sent('DeleteStoreInfo').length]).toEqual([false, 1])
})
