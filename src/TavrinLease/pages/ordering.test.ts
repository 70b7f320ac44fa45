import { expect, test, vi } from 'vitest'
import { leaseOrders } from '#backend/lease/orders'
import { stores } from '#backend/lease/stores'
import { storeVehicles } from '#backend/lease/vehicles'
import { openPage, type TestApp } from '#tests/openPage'
import { device, navigateBack, navigateTo } from '@/runtime'

const LEASE = 'TavrinLease/pages'
/** The page on which a customer orders the first vehicle. */
async function order(app: TestApp) {
  const { vehicleId, storeId } = app.backend.find(storeVehicles, 1)!
  const detail = JSON.stringify({ vehicleId, storeId, vehicleName: '新车' })
  await navigateTo(`${LEASE}/placeOrder/placeOrder`, { detail })
  await app.wait(0)
}
async function fill(app: TestApp) {
  await app.tap('[role="radio"]')
  await app.type('联系人', '陈志远')
  await app.type('您的手机号', '19900000001')
}

test('a merchant changes the plans while a customer orders: the new ones are there to choose, and what was typed stays', async () => {
  const app = await openPage('pages/home/home', { user: 1001 })
  const vehicle = app.backend.find(storeVehicles, 1)!
  await order(app)
  await fill(app)
  vehicle.rant = [{ id: 9001, periods: 18, monthly: 1888, deposit: 0 }]
  await app.tap('下单')
  expect(app.text()).toContain('请重新选择')
  expect(app.all('[role="radio"]')).toHaveLength(1)
  expect(app.text()).toContain('￥1888/月')
  await app.wait(3000)
  await app.tap('[role="radio"]')
  await app.tap('下单')
  expect(app.text()).toContain('恭喜您，下单成功')
  expect(app.backend.rows(leaseOrders)[0]).toMatchObject({ malName: '陈志远', monthly: 1888 })
})

test('an order that was begun days ago starts today', async () => {
  const app = await openPage('pages/home/home', { user: 1001 })
  await order(app)
  await fill(app)
  await app.wait(500)
  await navigateBack()
  vi.setSystemTime(Date.now() + 3 * 24 * 3600 * 1000)
  const today = new Date()
  await order(app)
  expect(app.text()).toContain('接着上次')
  const day = [today.getFullYear(), today.getMonth() + 1, today.getDate()].map(part => String(part).padStart(2, '0'))
  expect(app.text()).toContain(`${day[0]}年${day[1]}月${day[2]}日`)
  await app.tap('下单')
  expect(app.sent('App/Add')[0]!.body).toMatchObject({ strTime: `${day.join('-')} 00:00:00` })
})

test('an order whose answer got lost is found, also after the phone has ended the app; a second one of the same kind is another', async () => {
  const app = await openPage('pages/home/home', { user: 1001 })
  const before = app.backend.rows(leaseOrders).length
  for (const [at, fate] of ['there', 'gone', 'ended', 'never came'].entries()) {
    await order(app)
    await fill(app)
    app.fail('App/Add', fate === 'never came' ? 'offline' : 'unanswered', fate === 'there' ? undefined : 'andGone')
    await app.tap('下单')
    if (fate === 'ended') await app.restart()
    await app.reconnect()
    if (fate === 'never came') {
      await app.wait(9000)
      await app.tap('再次提交')
    }
    expect([fate, app.text()]).toEqual([fate, expect.stringContaining('恭喜您，下单成功')])
    expect([fate, app.backend.rows(leaseOrders).length]).toEqual([fate, before + at + 1])
    await app.back()
  }
})

test('whoever can’t see their orders can place one all the same', async () => {
  const app = await openPage('pages/home/home', { user: 1001 })
  const answer = app.hold('App/QueryPageList')
  await order(app)
  await fill(app)
  await app.tap('下单')
  await app.wait(10_000)
  expect(app.text()).toContain('恭喜您，下单成功')
  await answer()
})

test.each([
  ['myOrder/myOrder', '取消订单', 'OrderQx'],
  ['storeOrder/storeOrder', '取消订单', 'Audit'],
  ['storeOrder/storeOrder', '已到店', 'Audit'],
])('%s: %s whose answer got lost has worked', async (page, step, call) => {
  const app = await openPage(`${LEASE}/${page}`, page.startsWith('my') ? { user: 1001 } : { as: 'merchant' })
  await app.tap(step)
  app.fail(call, 'unanswered')
  await app.tap('是')
  expect(app.sent(call)).toHaveLength(1)
  expect(app.find('.van-dialog')).toBeNull()
  expect(app.text()).toContain('操作成功')
})

test('a store is saved as the backend reads it, and one without photos can be given one', async () => {
  const app = await openPage(`${LEASE}/storeMoreSetting/storeMoreSetting`, {
    as: 'merchant',
    prepare: ({ find }) => Object.assign(find(stores, 1)!, { isHead: 1, areaID: '440306', pic: null }),
  })
  await app.tap(
    '编辑',
    app.all('.record-card').findIndex(card => card.textContent!.includes('宝安总店')),
  )
  expect((app.find('.branch-form input') as HTMLInputElement).value).toBeTruthy()
  device.pickFiles = async () => [new File(['x'], 'photo.jpg', { type: 'image/jpeg' })]
  await app.tap('添加图片')
  await app.tap('保存')
  expect(app.sent('UpdateStoreInfo')[0]!.body).toMatchObject({ isHead: true, areaID: 440306, pic: [{ type: 1 }] })
})
