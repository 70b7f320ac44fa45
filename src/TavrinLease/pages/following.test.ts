import { expect, test, vi } from 'vitest'
import { instalments, leaseOrders, withhold } from '#backend/lease/orders'
import { openPage } from '#tests/openPage'
import { device } from '@/runtime'

const MINE = 'TavrinLease/pages/myOrder/myOrder'
const THEIRS = 'TavrinLease/pages/storeOrder/storeOrder'
const DETAIL = 'TavrinLease/pages/storeOrder/orderDetail'

/** the buttons of each order, by its number */
const buttonsIn = (cards: HTMLElement[]) =>
  Object.fromEntries(
    cards.map(card => [
      Number(card.textContent!.match(/ZL\d{8}(\d+)/)![1]),
      [...card.querySelectorAll('.van-button')].map(button => button.textContent!.trim()).join(' '),
    ]),
  )

test('a customer cancels an order that waits, and signs for one that is signed', async () => {
  const app = await openPage(MINE, { user: 1001 })
  const before = { 21: '取消订单', 15: '签约代扣', 9: '', 7: '', 3: '' }
  expect(buttonsIn(app.all('.lease-order'))).toEqual(before)
  await app.tap('取消订单')
  await app.tap('是')
  expect(app.sent('OrderQx')[0]!.query).toMatchObject({ id: '21', remarks3: '' })
  expect(app.text()).toContain('取消成功')
  expect(buttonsIn(app.all('.lease-order'))).toEqual({ ...before, 21: '' })
  await app.tap('.lease-order')
  expect([app.route(), app.query()]).toEqual([DETAIL, { id: '21', isUser: 'true' }])
})

test('a merchant receives a customer, and cancels what isn’t over', async () => {
  const app = await openPage(THEIRS, { as: 'merchant', holdBack: true })
  const buttons = () => buttonsIn(app.all('.lease-order'))
  expect(buttons()).toMatchObject({ 21: '取消订单 已到店', 17: '取消订单', 15: '取消订单' })
  await app.tap('已到店')
  await app.type('输入备注信息', '带了驾驶证')
  await app.tap('是')
  await app.tap('取消订单', 1)
  await app.type('输入取消原因', '车坏了')
  await app.tap('是')
  expect(app.sent('Audit').map(({ body }) => body)).toEqual([
    { id: 21, orderStatus: 1, remarks1: '带了驾驶证' },
    { id: 20, orderStatus: 3, remarks3: '车坏了' },
  ])
  expect(buttons()).toMatchObject({ 21: '取消订单', 20: '' })
})

test.each<[string, number, string[]]>([
  ['waits', 21, []],
  ['was cancelled while it waited', 11, ['订单取消']],
  ['was cancelled after its signing', 6, ['已到店', '签约代扣', '取消代扣', '订单取消']],
  ['has come', 17, ['已到店']],
  ['is signed', 15, ['已到店', '已签约']],
  ['is over', 3, ['已到店', '已签约', '签约代扣', '取消代扣', '完成']],
])('the record of an order that %s', async (_, id, titles) => {
  const app = await openPage(`${DETAIL}?id=${id}`, { as: 'merchant' })
  expect(app.all('.order-history b').map(title => title.textContent)).toEqual(titles)
  expect(app.text().includes('付款详情')).toBe(titles.includes('已签约'))
  expect(app.text()).toContain(app.backend.find(leaseOrders, id)!.malMobile)
})

test('customers see the store, their money, and no order of somebody else', async () => {
  const app = await openPage(`${DETAIL}?id=7&isUser=true`, { user: 1001 })
  expect(app.text()).toContain('13620001001')
  expect(app.text()).not.toContain('19900000001')
  await app.tap('付款详情')
  expect(app.text()).toMatch(/押金 \d{4}年\d\d月 已付款 应收款 ￥6000 实收款 ￥6000/)
  await app.tap('租金')
  expect(app.text()).toContain('支付宝代扣')

  const other = await openPage(`${DETAIL}?id=8&isUser=true`, { user: 1001 })
  expect(other.text()).toContain('该订单不存在')
  expect(other.find('.lease-order')).toBeNull()
})

test('a link waits until its customer has signed in', async () => {
  const app = await openPage(`${DETAIL}?id=7&isUser=true`)
  expect(app.route()).toBe('pages/user/login_page')
  expect(app.sent('OrderGetDetail')).toEqual([])
})

test('whoever has signed at Alipay is back at their orders', async () => {
  const app = await openPage(MINE, { user: 1001 })
  await app.tap('签约代扣')
  const due = app.backend.rows(instalments).filter(({ orderId }) => orderId === 15)
  expect(app.all('.money-table__line')).toHaveLength(due.length + 1)
  expect(app.text()).toMatch(/押金 \d{4}-\d\d-\d\d \d+元 第1期/)

  device.launch = async () => false
  await app.tap('去签约')
  expect(app.text()).toContain('请检查是否安装支付宝')
  device.launch = vi.fn(async () => true)
  await app.tap('去签约')
  const { orderNo, storId } = app.backend.find(leaseOrders, 15)!
  const order = { companyId: storId, contractId: 15, contractNo: orderNo, driverId: 15 }
  expect(app.sent('UserAliPay/Add')[1]!.body).toEqual({ channel: 'ALIPAYAPP', ...order })
  expect(device.launch).toHaveBeenCalledWith(expect.stringMatching(/^alipays:.*&sign_params=biz_content=\w+&key=/))

  await app.leaveAndReturn()
  expect(app.text()).toContain('去签约')
  withhold(app.backend.find(leaseOrders, 15)!)
  await app.leaveAndReturn()
  expect(app.route()).toBe(MINE)
  expect(app.text()).toContain('签约成功')
  expect(app.text()).not.toContain('签约代扣')
})
