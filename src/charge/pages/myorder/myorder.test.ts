/*
 * Follows orders from the list to the page that fits their state: running ones to the live page,
 * finished ones to their detail. The first test moves a single charge through its states by
 * changing the backend's row and returning to the list.
 */
import { expect, test } from 'vitest'
import { charges } from '#backend/content/charging/charges'
import { openPage } from '#tests/openPage'
import { device } from '@/runtime'

const ORDERS = 'charge/pages/myorder/myorder'
const DETAIL = 'charge/pages/myorder/order-detail'

test('each order leads to where it goes on', async () => {
  const app = await openPage(ORDERS, { user: 1001 })
  const [running] = app.backend.rows(charges)
  await app.tap('充电中')
  expect([app.route(), app.query()]).toEqual([
    'charge/pages/inCharging/inCharging',
    { orderId: running!.startChargeSeq, sourceType: '2' },
  ])
  running!.stopped = Date.now()
  await app.back()
  await app.tap('停止中')
  // While the charge is stopping there is no page for it, so the tap leads nowhere.
  expect(app.route()).toBe(ORDERS)
  await app.wait(3000)
  await app.leaveAndReturn()
  expect(app.text()).toMatch(/待支付 .{19} 充电时长：- 花费费用： [\d.]+元/)
  await app.tap('已完成')
  expect(app.route()).toBe(DETAIL)
})

test('a paid order says what it saved, what parking costs less, and prints a ticket', async () => {
  const app = await openPage(`${ORDERS}?sourceType=4`, {
    user: 1001,
    prepare: ({ rows }) => {
      // Of 20 yuan, 8 were paid and 5 came from credit; the remaining 7 are what the order says it
      // saved.
      rows(charges).find(({ meter }) => meter)!.paid = { amount: 8, credit: 5 }
    },
  })
  await app.tap('已完成')
  expect(app.text()).toContain('原价 ￥20.00 已优惠 ￥7.00 小桔充电金抵扣 -￥5.00')
  expect(app.text()).toMatch(/停车费 粤BD12345 减免 \d小时/)
  const copied: string[] = []
  // Catches the copied text in place of the clipboard, to compare it with the order's id.
  device.copy = async text => void copied.push(text)
  await app.tap('复制')
  expect(copied).toEqual([app.query().id])

  await app.tap('停车疑问')
  await app.tap('确定')
  expect(app.text()).toContain('操作成功，请查看是否打印小票')
  app.fail('ParkingFreeWave', 500)
  await app.tap('停车疑问')
  await app.tap('确定')
  expect(app.text()).toContain('请求出错')
})
