import { expect, test, vi } from 'vitest'
import { cars } from '#backend/workshop/cars/cars'
import { openCredit, repaid, repay } from '#backend/workshop/money/paying'
import { orders } from '#backend/workshop/orders/orders'
import { openPage, type TestApp } from '#tests/openPage'

const at = 'maintenance/pages/financialowe/'
const open = (page: string) => openPage(at + page, { as: 'workshop' })

test('bills of half a year that are due; those of a repair or a wash are settled in the app', async () => {
  vi.setSystemTime(new Date('2026-08-31T10:00'))
  const app = await open('WorkOrderPayPageList')
  const asked = () => app.sent('WorkOrderPayPageList').at(-1)!.body
  const first = { strCreateTime: '2026-03-03 00:00:00', endCreateTime: '2026-08-31 23:59:59', workStatus: '4,5,6' }
  expect(asked()).toMatchObject({ ...first, carNumber: '', workType: null })
  await app.tap('快速单')
  expect(app.text()).toContain('暂不支持APP内收款')

  await app.tap('筛选')
  // 己完工, 已结单 and 已取消 are taken back, 洗车单 is chosen
  for (const tag of [3, 4, 5, 11]) await app.tap('.filter-panel__tags button', tag)
  await app.tap('确定')
  expect(asked()).toMatchObject({ ...first, workStatus: null, workType: 6 })
  await app.tap('.record-card')
  expect(app.route()).toBe('maintenance/pages/workOrder/statementWorkOrder')
  await app.back()
  await app.tap('筛选')
  await app.tap('重置')
  await app.tap('确定')
  expect(asked()).toMatchObject({ ...first, workType: null })
})

test('nobody waits for the money of a cancelled order, and a car without a plate is called so', async () => {
  const app = await openPage(`${at}WorkOrderPayPageList`, {
    as: 'workshop',
    prepare: ({ find }) => void (find(cars, find(orders, 6)!.customerCarId)!.carNumber = ''),
  })
  const [cancelled, due] = ['未上牌', '粤BDK2434'].map(
    plate => app.all('.record-card').find(card => card.textContent.includes(plate))!.textContent,
  )
  expect(cancelled).toContain('已取消')
  expect(cancelled).not.toContain('应收')
  expect(due).toMatch(/应收：\s*￥993/)
})

test('a part of what a customer owes is repaid, once, and the list shows it', async () => {
  const app = await open('financialowe')
  expect(app.text()).toMatch(/找到8条内容 （合计2582元）/)
  expect(app.all('.record-card').filter(card => card.textContent.includes('已结清'))).not.toEqual([])
  expect(app.sent('QueryfinancialoweList')[0]!.body).toMatchObject({
    IsExpTime: null,
    strCreateTime: '',
    endCreateTime: '',
  })
  const owed = () => openCredit(app.backend.find(orders, 8)!, repaid(app.backend))
  await app.tap('粤BDC9506')
  const button = () => app.all('.van-button').at(-1)!.textContent?.trim()
  expect(button()).toBe('核销金额不能为0')
  await app.type('本次核销', '1000')
  expect(button()).toBe('剩余待收878元')
  await app.type('本次核销', '40')
  await app.type('收款金额', '50')
  expect(button()).toBe('超出待收10元')
  await app.type('收款金额', '40')
  expect(button()).toBe('请选择收款方式')
  await app.tap('现金')
  app.fail('AddGz', 'unanswered')
  await app.tap('确认收款')
  expect(app.text()).toContain('提交成功')
  expect(app.sent('AddGz')).toHaveLength(1)
  const handler = app.backend.find(orders, 8)!.receiveUser
  expect(app.sent('AddGz')[0]!.body).toMatchObject({ skUserId: handler, receiveUser: handler, jdUserId: handler })
  expect(owed()).toBe(838)
  expect(app.route()).toBe(`${at}financialowe`)
  expect(app.text()).toMatch(/粤BDC9506.*挂账： ￥878 .*待核销：￥838.*粤BDC1767/s)
  await app.tap('粤BDC9506')
  expect(app.text()).toMatch(/已核销金额 40元 待核销金额 838元/)

  // The rest is another payment: nobody is asked about the first one.
  await fill(app, '838')
  await app.tap('确认收款')
  expect([owed(), app.route()]).toEqual([0, `${at}financialowe`])
})
async function fill(app: TestApp, amount: string) {
  await app.type('本次核销', amount)
  await app.type('收款金额', amount)
  await app.tap('现金')
}

test('a colleague has taken more meanwhile: nothing is booked, and the page follows', async () => {
  const app = await open('financialowe')
  await app.tap('粤BDC9506')
  await app.type('本次核销', '878')
  await app.type('收款金额', '878')
  await app.tap('现金')
  app.backend.find(orders, 8)!.payInfo!.gzPrice = 100
  await app.tap('确认收款')
  expect(app.text()).toMatch(/核销金额不能大于待核销金额100元.*待核销金额 100元/s)
  expect(app.route()).toBe('maintenance/pages/bakPay/addGz')
})

/** A colleague has taken 10 of it. */
const take = ({ backend }: TestApp) =>
  repay(backend, 1, {
    oweList: [{ oweId: 8, ssPrice: 10 }],
    itemlist: [{ payAcount: '', skPrice: 10, sktype: 1 }],
    skUserId: 2,
    skTime: '2026-12-25 10:00:00',
  })

test.each([
  ['though the phone has ended the app', async () => {}, (app: TestApp) => app.restart()],
  ['though a colleague had taken some before it', async (app: TestApp) => void take(app), async () => {}],
])('a repayment whose answer got lost is found, %s', async (_, before, after) => {
  const app = await open('financialowe')
  await app.tap('粤BDC9506')
  await fill(app, '40')
  await before(app)
  app.fail('AddGz', 'unanswered', 'andGone')
  await app.tap('确认收款')
  await after(app)
  await app.reconnect()
  expect(app.text()).toMatch(/提交成功|上次提交已经成功/)
  expect([app.sent('AddGz').length, app.route()]).toEqual([1, `${at}financialowe`])
})

test.each(['unanswered', 'offline'] as const)(
  'a colleague takes some while nobody knows of the first: the question stands over what is open by now (%s)',
  async how => {
    const app = await open('financialowe')
    await app.tap('粤BDC9506')
    await fill(app, '40')
    app.fail('AddGz', how, 'andGone')
    await app.tap('确认收款')
    take(app)
    await app.reconnect()
    await app.wait(9000)
    if (how === 'unanswered') await app.tap('重新确认')
    expect(app.text()).toContain('要再提交一次吗')
    expect(app.text()).toContain(how === 'unanswered' ? '待核销金额 828元' : '待核销金额 868元')
  },
)

test('without a record there is nothing to repay', async () => {
  const app = await openPage('maintenance/pages/bakPay/addGz', { as: 'workshop' })
  expect(app.text()).toMatch(/核销金额不能为0$/)
  expect(app.text()).not.toContain('本次核销')
})

test('whoever opens it again while a repayment is on its way sees that in the figures, once it is there', async () => {
  const app = await open('financialowe')
  await app.tap('粤BDC9506')
  await fill(app, '40')
  const answer = app.hold('AddGz')
  await app.tap('确认收款')
  await app.back()
  await app.tap('粤BDC9506')
  await answer()
  expect(app.text()).toMatch(/收款成功[^]*已核销金额 40元 待核销金额 838元/)
})
