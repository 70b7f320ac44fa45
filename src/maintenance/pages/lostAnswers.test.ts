import { expect, test } from 'vitest'
import { purchases } from '#backend/workshop/buying/purchases'
import { cars } from '#backend/workshop/cars/cars'
import { repayments } from '#backend/workshop/money/paying'
import { labour } from '#backend/workshop/orders/catalogue'
import { orders } from '#backend/workshop/orders/orders'
import { receptions } from '#backend/workshop/reception/receptions'
import { parts } from '#backend/workshop/stock/parts'
import { entries, removals } from '#backend/workshop/stock/stock'
import { openPage, type TestApp } from '#tests/openPage'
import { setPrePage } from '@/runtime'
import { sum } from '@/utils/money'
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

const taken = ({ backend }: TestApp) =>
  backend
    .rows(removals)
    .flatMap(({ workOrderId, lines }) => (workOrderId === 21 ? lines.map(({ number }) => number) : []))

/** Every form that adds something, or moves goods or money, and how many of them there are by now. */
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
    app => sum(taken(app)).div(10).toNumber(),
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

const fates = [
  ['no answer', 'unanswered', false],
  ['no answer, and the app ended', 'unanswered', true],
  ['it never arrived', 'offline', false],
  ['it never arrived, and the app ended', 'offline', true],
] as const

test.each(forms.flatMap(form => fates.map(fate => [form[0], ...fate, form] as const)))(
  '%s: %s, and it is there once',
  async (_page, _what, how, hasEnded, [page, button, call, fill, count]) => {
    const app = await openPage(`maintenance/pages/${page}`, { as: 'workshop' })
    await fill(app)
    const before = count(app)
    app.fail(call, how, hasEnded ? 'andGone' : undefined)
    await app.tap(button)
    if (hasEnded) await app.restart()
    if (how === 'offline') {
      await app.wait(9000)
      await app.tap('再次提交')
    }
    expect([count(app), app.sent(call).length]).toEqual([before + 1, how === 'offline' ? 2 : 1])
    expect(app.text()).toMatch(/成功/)
    expect(app.find('.form-fields--locked')).toBeNull()
  },
)
