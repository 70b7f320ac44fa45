import { expect, test } from 'vitest'
import { stores } from '#backend/lease/stores'
import { storeVehicles } from '#backend/lease/vehicles'
import { openPage } from '#tests/openPage'
import { device } from '@/runtime'

const LEASE = 'TavrinLease/pages'
const photo = () => (device.pickFiles = async () => [new File(['x'], 'photo.jpg', { type: 'image/jpeg' })])

test('a vehicle that got no answer is put up once, with the rent as it was typed last', async () => {
  const app = await openPage(`${LEASE}/releaseCar/releaseCar`, { as: 'merchant' })
  const before = app.backend.rows(storeVehicles).length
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
  app.fail('AddVehicle', 'unanswered')
  await app.tap('上架')
  await app.type('月租', '2500')
  await app.tap('上架')
  expect(app.backend.rows(storeVehicles)).toHaveLength(before + 1)
  expect(app.backend.rows(storeVehicles)[0]!.rant).toMatchObject([{ periods: 12, monthly: 2500 }])
})

test('a branch that got no answer is there once, with the phone as it was typed last', async () => {
  const app = await openPage(`${LEASE}/storeMoreSetting/storeMoreSetting`, { as: 'merchant' })
  const before = app.backend.rows(stores).length
  await app.tap('新增')
  await app.type('分店名称', '湾区绿能租车南山店')
  await app.choose('省市区', '广东省', '深圳市', '南山区')
  await app.type('联系人', '钟家豪')
  await app.type('手机号码', '13800001234')
  photo()
  await app.tap('添加图片')
  app.fail('AddStoreInfo', 'unanswered')
  await app.tap('保存')
  await app.type('手机号码', '13800005678')
  await app.tap('保存')
  expect(app.backend.rows(stores)).toHaveLength(before + 1)
  expect(app.backend.rows(stores)[0]).toMatchObject({ tel: '13800005678' })
})
