import { expect, test } from 'vitest'
import type { Backend } from '#backend/index'
import type { Collection } from '#backend/world'
import { contracts, DEPOSIT } from '#backend/fleet/contracts/contracts'
import { deliver, deliveries, inspections } from '#backend/fleet/contracts/handover'
import { receivables, receipts } from '#backend/fleet/money/receivables'
import { giveBack, refunds } from '#backend/fleet/money/refunds'
import { settlements } from '#backend/fleet/money/settlements'
import { settings } from '#backend/fleet/organisation/companies'
import { cars } from '#backend/fleet/vehicles/cars'
import { navigateTo, reLaunch } from '@/runtime'
import { openPage, type TestApp } from '#tests/openPage'
import type { CarReturn } from '../../api/contracts'
import type { Delivery } from '../../api/handover'

const plate = (app: TestApp, id: number) => app.backend.find(cars, id)!.carNumber
const pick = async (app: TestApp, field: string, choice: string) => {
  await app.tap(field)
  await app.tap(choice)
}
async function addRent(app: TestApp, amount: string) {
  await app.tap('添加收款项')
  await app.choose('款项类型', '租金')
  await app.choose('付款方式', '季付')
  await app.type('金额', amount)
  await app.tap('提交')
}
async function takeRent(app: TestApp) {
  await app.tap('.record-card')
  await app.choose('支付类型', '微信')
  await app.type('实收金额', '500')
  await app.tap('提交')
}
async function changeRent(app: TestApp, amount: string) {
  await app.tap('租金')
  await app.type('金额', amount)
  await app.tap('修改')
}

interface Deal {
  page: string
  call: string
  prepare?: (backend: Backend) => void
  fill: (app: TestApp) => Promise<unknown>
  /** what the user puts right after the first try */
  change: (app: TestApp) => Promise<unknown>
  /** the fields that tell of it */
  changed: string
  of: Collection<never>
  kept: object
  /** the button, where it isn't "提交" */
  button?: string
}
/** What is in force once it is sent, and can't be edited. */
const deals: Record<string, Deal> = {
  contract: {
    page: 'contractInfo/add',
    call: 'AppContractInfo/Add',
    async fill(app) {
      await app.choose('租车类型', '月租')
      await app.type('合同号', 'ZL-1')
      await pick(app, '车牌号', plate(app, 60))
      await pick(app, '客户', '黄建军')
      await app.choose('结束日期')
      await addRent(app, '3000')
    },
    change: app => changeRent(app, '3300'),
    changed: '合同收款项',
    of: contracts as never,
    kept: { carId: 60, item: [{ amount: 3000 }] },
  },
  renewal: {
    page: 'contractInfo/renewal',
    call: 'AppContractInfo/Renewal',
    async fill(app) {
      await pick(app, '车牌', plate(app, 3))
      await app.choose('结束日期')
      await addRent(app, '7200')
    },
    change: app => changeRent(app, '7000'),
    changed: '合同收款项',
    of: contracts as never,
    kept: { renewedFrom: 3, item: [{ amount: 7200 }] },
  },
  return: {
    page: 'contractInfo/returnCar',
    call: 'AppContractInfo/Refundcar',
    prepare(backend) {
      backend.rows(settings).find(({ companyId }) => companyId === 1)!.dicValue = '2'
    },
    async fill(app) {
      await pick(app, '车牌', plate(app, 4))
      await app.type('其他扣款', '900')
    },
    change: app => app.type('其他扣款', '100'),
    changed: '其他扣款.*',
    of: refunds as never,
    kept: { contractId: 4, ytAmount: 2100 },
    button: '确认退车',
  },
  'return that is to be settled': {
    page: 'contractInfo/returnCar',
    call: 'AppContractInfo/ReturnCar',
    fill: app => pick(app, '车牌', plate(app, 4)),
    change: app => app.tap('释放'),
    changed: '释放车辆',
    of: settlements as never,
    kept: { contractId: 4 },
    button: '确认退车',
  },
  handover: {
    page: 'contractDelivery/add',
    call: 'AddDelivery',
    async fill(app) {
      await app.tap('车牌')
      await app.tap('.picker-page__row')
      await app.type('起始里程', '120')
    },
    change: app => app.type('起始里程', '1200'),
    changed: '起始里程',
    of: deliveries as never,
    kept: { startKm: 120 },
  },
  inspection: {
    page: 'chkCar/add',
    call: 'AddChkCar',
    async fill(app) {
      await pick(app, '合同', app.backend.find(contracts, 33)!.contractNo)
      await pick(app, '车队', '宝安城配一队')
      await app.type('油量', '80')
    },
    change: app => app.type('油量', '8'),
    changed: '油量',
    of: inspections as never,
    kept: { oilQuantity: 80 },
  },
  receivable: {
    page: 'repaymentYs/add',
    call: 'AppRepaymentYs/AddIncome',
    async fill(app) {
      await pick(app, '车牌', plate(app, 3))
      await app.choose('收款类型')
      await app.choose('应缴日期')
      await app.type('应缴金额', '500')
    },
    change: app => app.type('应缴金额', '550'),
    changed: '应缴金额',
    of: receivables as never,
    kept: { contractId: 3, amount: 500 },
  },
}
async function send(app: TestApp, { button = '提交' }: Deal) {
  await app.wait(5000)
  await app.tap(button)
  if (app.text().includes('确定退车吗')) await app.tap('.van-dialog__confirm')
}

test.each(Object.entries(deals).flatMap(([kind, deal]) => [false, true].map(ended => [kind, ended, deal] as const)))(
  'a %s that is in force though its answer got lost: the user hears which change isn’t in it (app ended: %s)',
  async (_, ended, deal) => {
    const { page, call, prepare, fill, change, changed, of, kept } = deal
    const app = await openPage(`qm/pages/${page}`, { as: 'fleet', prepare })
    const known = new Set(app.backend.rows(of))
    await fill(app)
    app.fail(call, 'unanswered')
    await send(app, deal)
    expect(app.text()).toContain('可能已经成功')
    if (ended) {
      await reLaunch('qm/pages/home/home')
      await navigateTo(`qm/pages/${page}`)
      await app.wait(1)
    }
    await change(app)
    await send(app, deal)
    expect(app.text()).toMatch(new RegExp(`之后修改的“${changed}”没有包含在内`))
    await app.tap('知道了')
    expect(app.sent(call)).toHaveLength(1)
    expect(app.backend.rows(of).filter(row => !known.has(row))).toMatchObject([kept])
  },
)

test.each(Object.entries(deals))('a %s that nobody has changed since is done, and that is all', async (_, deal) => {
  const { page, call, prepare, fill } = deal
  const app = await openPage('qm/pages/home/home', { as: 'fleet', prepare })
  const open = async () => {
    await navigateTo(`qm/pages/${page}`)
    await app.wait(1)
  }
  await open()
  await fill(app)
  app.fail(call, 'unanswered')
  await send(app, deal)
  await app.leaveAndReturn()
  await reLaunch('qm/pages/home/home')
  await open()
  await send(app, deal)
  await app.wait(1500)
  expect([app.route(), app.sent(call).length]).toEqual(['qm/pages/home/home', 1])
})

/** What a colleague does with what the user has tried to send, but for one figure. */
const colleagues: [kind: string, refusal: string, act: (backend: Backend, sent: never) => unknown][] = [
  [
    'handover',
    '该合同已交车',
    (backend, sent: Delivery) => deliver(backend, backend.find(contracts, sent.contractId)!, { ...sent, startKm: 999 }),
  ],
  [
    'return',
    '该合同不在执行中',
    (backend, sent: CarReturn) =>
      giveBack(backend, backend.find(contracts, sent.contractId)!, { ...sent, other: 0, ytyjje: 3000 }),
  ],
]
test.each(colleagues)('a %s that never arrived isn’t taken for a colleague’s', async (kind, refusal, act) => {
  const deal = deals[kind]!
  const app = await openPage(`qm/pages/${deal.page}`, { as: 'fleet', prepare: deal.prepare })
  await deal.fill(app)
  app.fail(deal.call)
  await send(app, deal)
  act(app.backend, app.sent(deal.call)[0]!.body as never)
  await send(app, deal)
  await app.tap('再次提交')
  expect(app.text()).toContain(refusal)
})

test('rent whose answer got lost is booked once, though the phone ends the app and all is typed anew', async () => {
  const app = await openPage('qm/pages/repaymentYs/repaymentYsList', { as: '财务' })
  const known = app.backend.rows(receipts).length
  app.fail('AppFinanceIncome/AddIncome', 'unanswered')
  await takeRent(app)
  await app.back()
  expect(app.text()).toMatch(/可能已经成功.*刚才的修改不会保留/s)
  await app.tap('继续编辑')
  await app.wait(5000)
  await reLaunch('qm/pages/home/home')
  await navigateTo('qm/pages/repaymentYs/repaymentYsList')
  await app.wait(1)
  await takeRent(app)
  expect(app.backend.rows(receipts)).toHaveLength(known + 1)
})

test('whoever takes as much again, and has seen that the first receipt arrived, is asked and can book it', async () => {
  const app = await openPage('qm/pages/repaymentYs/repaymentYsList', { as: '财务' })
  const known = app.backend.rows(receipts).length
  app.fail('AppFinanceIncome/AddIncome', 'unanswered')
  await takeRent(app)
  await app.back()
  await app.tap('返回')
  await app.wait(5000)
  await takeRent(app)
  await app.tap('再次提交')
  expect(app.backend.rows(receipts)).toHaveLength(known + 2)
})

test('the deposit that the user agrees to is the one that is paid back, though it changes behind the question', async () => {
  const { page, prepare } = deals.return!
  const app = await openPage(`qm/pages/${page}`, { as: 'fleet', prepare })
  await pick(app, '车牌', plate(app, 4))
  const owed = app.backend.rows(receivables).find(({ contractId, type }) => contractId === 4 && type === DEPOSIT)!
  const deposit = app.backend.rows(receipts).find(({ repaymentYsId }) => repaymentYsId === owed.id)
  deposit!.sjAmount = 100
  const answer = app.hold('GetRefundcarInfo')
  await app.leaveAndReturn()
  await app.tap('确认退车')
  await answer()
  expect(app.text()).toMatch(/确定退车吗 \S+，应退押金￥100，/)
  deposit!.sjAmount = 200
  await app.leaveAndReturn()
  await app.tap('.van-dialog__confirm')
  expect(app.text()).toMatch(/确定退车吗 \S+，应退押金￥200，/)
  await app.tap('.van-dialog__confirm')
  expect(app.sent('AppContractInfo/Refundcar').map(({ body }) => body)).toMatchObject([{ ytyjje: 200 }])
})
