import { expect, test } from 'vitest'
import { purchases } from '#backend/workshop/buying/purchases'
import { returns } from '#backend/workshop/buying/returns'
import { cars } from '#backend/workshop/cars/cars'
import { repayments } from '#backend/workshop/money/paying'
import { labour } from '#backend/workshop/orders/catalogue'
import { orders } from '#backend/workshop/orders/orders'
import { receptions } from '#backend/workshop/reception/receptions'
import { parts } from '#backend/workshop/stock/parts'
import { entries, removals } from '#backend/workshop/stock/stock'
import { openPage, type TestApp } from '#tests/openPage'
import { setPrePage } from '@/runtime'
import { charged } from '../components/order/lines'

const taps =
  (...all: string[]) =>
  async (app: TestApp) => {
    for (const what of all) await app.tap(what)
  }
async function addLabour(app: TestApp) {
  await app.tap('工时项目')
  await setPrePage([{ ...app.backend.rows(labour)[0]!, ...charged, number: 1 }], 'selectManhourinfoList')
  await app.wait(1)
}
async function addPart(app: TestApp) {
  await app.tap('添加配件')
  const data = [{ ...app.backend.find(parts, 1001)!, number: 2, yjcgprice: 12.5 }]
  await setPrePage({ data, selectKey: '' }, 'selectPartinfoData')
  await app.wait(1)
}

/** Every form that adds something or moves goods or money. */
const forms: [
  page: string,
  button: string,
  call: string,
  fill: (app: TestApp) => Promise<unknown>,
  count: (app: TestApp) => number,
][] = [
  ['washCarOrder/add?meetcarId=3001', '保存', 'WashCarOrder/Add', addLabour, app => app.backend.rows(orders).length],
  [
    'workOrder/add?prebookId=6004',
    '保存',
    'SaveTotalOrderInfo',
    async () => {},
    app => app.backend.rows(orders).length,
  ],
  [
    'workOrder/add?meetcarId=3001',
    '保存',
    'SaveTotalOrderInfo',
    async app => {
      await taps('接待人员', '温晓玲')(app)
      await addLabour(app)
    },
    app => app.backend.rows(orders).length,
  ],
  [
    'meetcarinfo/add?prebookId=6004',
    '保存',
    'MeetCarinfo/Add',
    app => app.type('进厂里程', '12345'),
    app => app.backend.rows(receptions).length,
  ],
  [
    'Procure/add',
    '保存',
    'Procure/Add',
    async app => {
      await taps('请选择供应商', '联泰线束', '采购人', '戴月明')(app)
      await app.choose('采购类型', '常规采购')
      await addPart(app)
    },
    app => app.backend.rows(purchases).length,
  ],
  [
    'Procure/beforeReturnOrder?procureId=803&procureNo=CG&returnCategory=1&supplierId=1',
    '确认退货',
    'AddReturnExpor',
    taps('全选最大', '确定', '出库人', '戴月明', '滞销'),
    app => app.backend.rows(removals).filter(({ exporttype }) => exporttype === 1).length + app.backend.rows(returns).length,
  ],
  [
    'partinfo/add',
    '保存',
    'AppPartinfo/Add',
    async app => {
      await taps('请选择配件分类', '减震')(app)
      await app.type('配件名称', '减震器护套')
      await app.type('配件编码', 'PJ2')
      await app.type('售价', '20')
    },
    app => app.backend.rows(parts).length,
  ],
  [
    'shopCustomersCar/add',
    '提交',
    'ShopCustomersCar/Add',
    async app => {
      await app.type('请输入车牌号', '粤BF12345')
      await app.type('请输入客户名称', '梁记冷链')
      await app.type('请输入手机号', '13800000009')
    },
    app => app.backend.rows(cars).length,
  ],
  [
    'shopCustomersCar/edit?customersId=308&customersCarId=',
    '修改',
    'ShopCustomersCar/Edit',
    app => app.type('请输入车牌号', '粤BF12345'),
    app => app.backend.rows(cars).length,
  ],
  [
    'stockentry/add',
    '.sum-bar .van-button',
    'PutCGStorage',
    async app => {
      await taps('请选择供应商', '联泰线束', '.link-field.empty', '温晓玲', '.link-field.empty', '戴月明')(app)
      await addPart(app)
      await taps('请选择仓库', '主仓库')(app)
    },
    app => app.backend.rows(entries).length,
  ],
  [
    'stockentry/stockentry',
    '保存',
    'PlProcureStockentry',
    taps('.count-row .van-stepper__plus', '确定', '.link-field', '戴月明', '请选择仓库', '主仓库'),
    app => app.backend.rows(entries).length,
  ],
  [
    'workOrderPart/partsExpor?id=21',
    '领料出库',
    'PartsExpor',
    taps('前刹车片(微面)', '去领料(1)'),
    app => app.backend.rows(removals).flatMap(({ lines }) => lines).length,
  ],
  [
    'workOrder/statementWorkOrder?id=4',
    '结单收款',
    'StatementWorkOrder',
    async () => {},
    app => app.backend.rows(orders).filter(({ workStatus }) => workStatus === 5).length,
  ],
  [
    'workOrder/statementWorkOrder?id=5',
    '确认收款',
    'AddSell',
    taps('去收款', '现金'),
    app => app.backend.rows(orders).filter(({ payInfo }) => payInfo).length,
  ],
  [
    'financialowe/financialowe',
    '确认收款',
    'AddGz',
    async app => {
      await app.tap('粤BDC9506')
      await app.type('本次核销', '40')
      await app.type('收款金额', '40')
      await app.tap('现金')
    },
    app => app.backend.rows(repayments).length,
  ],
]

type Fate = [what: string, how: Parameters<TestApp['fail']>[1], then: (app: TestApp) => Promise<unknown>]
const fates: Fate[] = [
  ['no answer', 'unanswered', async () => {}],
  ['no answer, no network, the app ended', 'unanswered', async app => {
    await app.restart()
    await app.reconnect()
  }],
  ['it never arrived', 'offline', async app => {
    await app.reconnect()
    await app.wait(9000)
    if (app.text().includes('再次提交')) await app.tap('再次提交')
    else console.log('not asked')
  }],
  ['it never arrived, the app ended', 'offline', async app => {
    await app.restart()
    await app.reconnect()
    await app.wait(9000)
    if (app.text().includes('再次提交')) await app.tap('再次提交')
    else console.log('not asked')
  }],
]

test.each(forms.flatMap(form => fates.map(fate => [form[0], fate[0], form, fate] as const)))(
  '%s: %s, and it is there once',
  async (_page, what, [page, button, call, fill, count], [, how, then]) => {
    const app = await openPage(`maintenance/pages/${page}`, { as: 'workshop' })
    await fill(app)
    const before = count(app)
    app.fail(call, how, what === 'no answer' ? undefined : 'andGone')
    await app.tap(button)
    await then(app)
    expect([count(app) > before, app.text()]).toEqual([true, expect.not.stringMatching(/正在确认|自动确认/)])
    expect(app.sent(call).length).toBe(how === 'offline' ? 2 : 1)
    console.log(app.route(), app.query(), app.text().slice(0, 80))
  },
)
