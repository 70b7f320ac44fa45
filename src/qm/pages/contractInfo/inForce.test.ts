/*
 * Sends forms that put a deal in force or record money while answers get lost, the network fails
 * or the app is ended, and checks that the deal exists once. The table of deals tells how a page
 * is filled, which call it makes and which row it leaves; the fates tell how that call fails.
 * Later tests reuse the deals where the user's own is hard to recognise or the facts change before
 * sending. Filling comes before the failure is set, and sending after it, so that the submission
 * is what fails.
 */
import { expect, test } from 'vitest'
import type { Backend } from '#backend/index'
import type { Collection } from '#backend/world'
import { carChanges, contracts, DEPOSIT, replacements } from '#backend/fleet/contracts/contracts'
import { customers } from '#backend/fleet/contracts/customers'
import { renew } from '#backend/fleet/contracts/dealings'
import { deliver, deliveries, inspections } from '#backend/fleet/contracts/handover'
import { receivables, receipts } from '#backend/fleet/money/receivables'
import { giveBack, refunds } from '#backend/fleet/money/refunds'
import { openSettlement, settlements } from '#backend/fleet/money/settlements'
import { settings } from '#backend/fleet/organisation/companies'
import { cars } from '#backend/fleet/vehicles/cars'
import { openPage, type TestApp } from '#tests/openPage'
import { tellOtherwise } from '#tests/tellOtherwise'
import type { CarReturn, Renewal } from '../../api/contracts'
import type { Delivery } from '../../api/handover'

const plate = (app: TestApp, id: number) => app.backend.find(cars, id)!.carNumber
/**
 * The choice may be a text on the page or a selector, as with the open instalment further down.
 */
const pick = async (app: TestApp, field: string, choice: string) => {
  await app.tap(field)
  await app.tap(choice)
}
/**
 * The button tapped last closes the payment item and not the contract, which is sent later by a
 * button of the same name.
 */
async function addRent(app: TestApp, amount: string) {
  await app.tap('添加收款项')
  await app.choose('款项类型', '租金')
  await app.choose('付款方式', '季付')
  await app.type('金额', amount)
  await app.tap('提交')
}
async function takeRent(app: TestApp) {
  await app.choose('支付类型', '微信')
  await app.type('实收金额', '500')
}

/**
 * One form and the trace it should leave. After sending, the rows new in the collection must be a
 * single one that matches what is kept.
 */
interface Deal {
  page: string
  /**
   * A part of the request's address, used both to make the call fail and to count it. It has to be
   * long enough to be unambiguous: two deals end in AddIncome and differ in what stands before it.
   */
  call: string
  prepare?: (backend: Backend) => void
  fill: (app: TestApp) => Promise<unknown>
  /**
   * The deals keep rows of different types, so the collections are cast to fit one table.
   */
  of: Collection<never>
  kept: object
  /** the button, where it isn't "提交" */
  button?: string
}
/** What is in force, or paid, once it is sent, and can't be edited. */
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
    of: contracts as never,
    kept: { renewedFrom: 3, item: [{ amount: 7200 }] },
  },
  return: {
    page: 'contractInfo/returnCar',
    call: 'AppContractInfo/Refundcar',
    prepare(backend) {
      // With the value 2 the car is taken back at once through Refundcar. The next deal leaves the
      // setting alone and so goes through ReturnCar to a settlement.
      backend.rows(settings).find(({ companyId }) => companyId === 1)!.dicValue = '2'
    },
    // The deposit of contract 4 is 3000; less the 900 typed here, 2100 is to be paid back, which
    // is the amount kept below.
    async fill(app) {
      await pick(app, '车牌', plate(app, 4))
      await app.type('其他扣款', '900')
    },
    of: refunds as never,
    kept: { contractId: 4, ytAmount: 2100 },
    button: '确认退车',
  },
  'return that is to be settled': {
    page: 'contractInfo/returnCar',
    call: 'AppContractInfo/ReturnCar',
    fill: app => pick(app, '车牌', plate(app, 4)),
    of: settlements as never,
    kept: { contractId: 4 },
    button: '确认退车',
  },
  handover: {
    page: 'contractDelivery/add',
    call: 'AddDelivery',
    // The first car offered is taken, whichever it is, so the contract isn't known beforehand; the
    // colleague's handover further down reads it from the request.
    async fill(app) {
      await app.tap('车牌')
      await app.tap('.picker-page__row')
      await app.type('起始里程', '120')
    },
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
    of: receivables as never,
    kept: { contractId: 3, amount: 500 },
  },
  'change of car': {
    page: 'contractInfo/AddChangecar',
    call: 'AddChangecar',
    async fill(app) {
      await pick(app, '新车牌号', plate(app, 60))
      await pick(app, '原车牌号', plate(app, 3))
      await app.type('换车原因', '电池检修')
    },
    of: carChanges as never,
    kept: { contractId: 3, oldCarId: 3, carId: 60 },
  },
  'change of customer': {
    page: 'contractInfo/replaceSj',
    call: 'ReplaceSjContract',
    async fill(app) {
      await pick(app, '需要换司机的合同', app.backend.find(contracts, 3)!.contractNo)
      await pick(app, '新司机', app.backend.find(customers, 60)!.fullName)
    },
    of: replacements as never,
    kept: { contractId: 3, oldCustomerId: 3 },
  },
  'receipt for a listed instalment': {
    page: 'repaymentYs/repaymentYsList',
    call: 'AppFinanceIncome/AddIncome',
    async fill(app) {
      await app.tap('.record-card')
      await takeRent(app)
    },
    of: receipts as never,
    kept: { payType: 1, sjAmount: 500 },
  },
  'receipt for an instalment that is chosen in its form': {
    page: 'financeIncome/add',
    call: 'AppFinanceIncome/AddIncome',
    // Here the instalment is chosen inside the form, and those marked closed are passed over; in
    // the deal before, tapping a card of the list settles which one is meant.
    async fill(app) {
      await pick(app, '车牌', plate(app, 2))
      await pick(app, '期数', '.instalment:not(.closed)')
      await takeRent(app)
    },
    of: receipts as never,
    kept: { sjAmount: 500 },
  },
}
/**
 * The returns ask before they send and the other forms don't, so this confirms where the question
 * stands and otherwise does nothing. It is needed after a repeated submission too.
 */
async function agree(app: TestApp) {
  if (app.text().includes('确定退车吗')) await app.tap('.van-dialog__confirm')
}
async function send(app: TestApp, { button = '提交' }: Deal) {
  await app.wait(5000)
  await app.tap(button)
  await agree(app)
}

/** Pickers of this backend tell ids as texts. */
function tellTexts(backend: Backend) {
  // Changes contractId":3 into contractId":"3" in the pickers' replies. Passing the old response
  // as the second argument carries its status and headers over.
  const { fetch } = backend
  backend.fetch = async request => {
    const response = await fetch(request)
    if (!/AppCommon|QueryListCom/.test(request.url)) return response
    return new Response((await response.text()).replace(/(Id|"id)":(\d+)/g, '$1":"$2"'), response)
  }
}

/**
 * Each fate has its wording for the test's name, the way the call fails, and whether the app is
 * ended. Unanswered means that the backend did the work and the reply was lost; offline means that
 * the request never reached it.
 */
const fates = [
  ['its answer got lost', 'unanswered', false],
  ['the network went with its answer, and the phone ended the app', 'unanswered', true],
  ['the network was gone before, and the phone ended the app', 'offline', true],
] as const
// Crosses the deals with the fates: eleven deals and three fates give 33 tests. The kind and the
// wording come first because the title takes its two texts from there.
test.each(Object.entries(deals).flatMap(([kind, deal]) => fates.map(fate => [kind, ...fate, deal] as const)))(
  'a %s is there once, though %s',
  async (_, __, how, hasEnded, deal) => {
    const { page, call, prepare, fill, of, kept } = deal
    const app = await openPage(`qm/pages/${page}`, { as: 'fleet', prepare })
    if (hasEnded) tellTexts(app.backend)
    // Rows are told apart by identity, so whatever was there before the form was sent doesn't
    // count, even if its contents look the same.
    const known = new Set(app.backend.rows(of))
    const made = () => app.backend.rows(of).filter(row => !known.has(row))
    await fill(app)
    // Where the app is to end, the network stays away after the failed call as well; otherwise the
    // page could settle the matter before the restart.
    app.fail(call, how, hasEnded ? 'andGone' : undefined)
    await send(app, deal)
    if (hasEnded) {
      // While the outcome is unknown the form must be locked, and the restarted app has to take
      // the matter up again from what it has stored.
      expect(app.find('.form-fields--locked')).not.toBeNull()
      await app.restart()
    }
    if (how === 'offline') {
      // Nothing arrived, so the page must look first, say that no record was found, and leave the
      // second attempt to the user.
      await app.wait(9000)
      expect([made(), app.text()]).toEqual([[], expect.stringContaining('也没有查到记录')])
      await app.tap('再次提交')
      await agree(app)
    }
    expect(app.text()).toMatch(/成功|已提交/)
    // Some time after the success, the offer to submit again must not come back, since accepting
    // it would make a second deal.
    await app.wait(9000)
    expect(app.text()).not.toContain('再次提交')
    // Offline, the lost attempt and the repeated one make two requests. In the other fates the
    // page must find the row by looking and send nothing more.
    expect(app.sent(call)).toHaveLength(how === 'offline' ? 2 : 1)
    // Matching against a list of one also fixes the length: two new rows would fail just as none
    // would.
    expect(made()).toMatchObject([kept])
  },
)

/** What a colleague does with what the user has tried to send, but for one figure. */
const colleagues: [kind: string, refusal: string, act: (backend: Backend, sent: never) => unknown][] = [
  [
    'return that is to be settled',
    '该合同不在执行中',
    backend => openSettlement(backend, backend.find(contracts, 4)!, '2026-12-24 09:00:00', false),
  ],
  [
    'renewal',
    '只有执行中的合同才能续约',
    (backend, { startTime, endTime, paymentDay: paymentTime, payItem }: Renewal) =>
      renew(backend, backend.find(contracts, 3)!, {
        contractType: 2,
        startTime,
        endTime,
        paymentTime,
        item: payItem.map(item => ({ ...item, amount: 100 })),
      }),
  ],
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
// The colleague's deal resembles the user's but for a figure, such as a rent of 100 against 7200
// or a start at 999 km against 120. If the page took it for its own it would report success;
// instead it must offer to submit again, and the backend's refusal then reaches the user.
test.each(colleagues)('a %s that never arrived isn’t taken for a colleague’s', async (kind, refusal, act) => {
  const deal = deals[kind]!
  const app = await openPage(`qm/pages/${deal.page}`, { as: 'fleet', prepare: deal.prepare })
  await deal.fill(app)
  app.fail(deal.call, 'offline', 'andGone')
  await send(app, deal)
  // Done while the phone is still cut off, so that the colleague's row is already there when the
  // page first gets to look. The lost request is on record and supplies the other values.
  act(app.backend, app.sent(deal.call)[0]!.body as never)
  await app.reconnect()
  await app.wait(9000)
  await app.tap('再次提交')
  await agree(app)
  expect(app.text()).toContain(refusal)
})

test('a return that never arrived is none, also for those who may not read returns', async () => {
  const deal = deals.return!
  const app = await openPage(`qm/pages/${deal.page}`, { as: '车管', prepare: deal.prepare })
  tellTexts(app.backend)
  await deal.fill(app)
  app.fail(deal.call)
  await send(app, deal)
  await app.wait(9000)
  // The state 1 shows that the contract still runs, so the message agrees with the backend.
  expect([app.text(), app.backend.find(contracts, 4)!.signStatus]).toEqual([expect.stringContaining('没有查到记录'), 1])
})

test('the deposit that the user agrees to is the one that is paid back, though it changes behind the question', async () => {
  const { page, prepare } = deals.return!
  const app = await openPage(`qm/pages/${page}`, { as: 'fleet', prepare })
  await pick(app, '车牌', plate(app, 4))
  // A receipt names its receivable and not its contract, so the deposit is reached in two steps.
  const owed = app.backend.rows(receivables).find(({ contractId, type }) => contractId === 4 && type === DEPOSIT)!
  const deposit = app.backend.rows(receipts).find(({ repaymentYsId }) => repaymentYsId === owed.id)
  deposit!.sjAmount = 100
  // The answer with the new figure is held back while the button is tapped. The question must wait
  // for it and name 100, not the amount loaded before.
  const answer = app.hold('GetRefundcarInfo')
  await app.leaveAndReturn()
  await app.tap('确认退车')
  await answer()
  expect(app.text()).toMatch(/确定退车吗 \S+，应退押金￥100，/)
  // The deposit changes while the question is open. The first confirmation must therefore send
  // nothing and ask again with 200; the second one sends, and the single request carries that
  // amount.
  deposit!.sjAmount = 200
  await app.leaveAndReturn()
  await app.tap('.van-dialog__confirm')
  expect(app.text()).toMatch(/确定退车吗 \S+，应退押金￥200，/)
  await app.tap('.van-dialog__confirm')
  expect(app.sent('AppContractInfo/Refundcar').map(({ body }) => body)).toMatchObject([{ ytyjje: 200 }])
})

test('a customer is changed, and found, though the contract’s detail writes names otherwise than the pickers', async () => {
  const deal = deals['change of customer']!
  const app = await openPage(`qm/pages/${deal.page}`, { as: 'fleet' })
  // The detail adds a suffix that the pickers don't have, so the same customer has two spellings
  // and comparing names would see a change where there is none.
  tellOtherwise(app, 'GetContractDetail', (reply: { data: { fullName: string } }) => ({
    ...reply,
    data: { ...reply.data, fullName: `${reply.data.fullName}（司机）` },
  }))
  await deal.fill(app)
  // With the answer lost, the change must also be recognised afterwards despite the two spellings,
  // without a second request.
  app.fail(deal.call, 'unanswered')
  await send(app, deal)
  expect([app.text(), app.sent(deal.call).length]).toEqual([expect.stringContaining('提交成功'), 1])
})

test('a renewal is found behind the old contract that still runs', async () => {
  const deal = deals.renewal!
  const app = await openPage(`qm/pages/${deal.page}`, { as: 'fleet' })
  await deal.fill(app)
  // From now on a copy of the first row with the old contract's id 3 leads the list, so a search
  // that stops at the first row would miss the renewal. It is set after filling, which leaves the
  // picking of the car undisturbed.
  tellOtherwise(app, 'QueryListCom', (reply: { data: object[] }) => ({
    ...reply,
    data: [{ ...reply.data[0], id: 3 }, ...reply.data],
  }))
  app.fail(deal.call, 'unanswered')
  await send(app, deal)
  expect(app.text()).toContain('提交成功')
})

test('a contract that has ended meanwhile gets no other customer, though the picker tells no state', async () => {
  const deal = deals['change of customer']!
  const app = await openPage(`qm/pages/${deal.page}`, { as: 'fleet' })
  await deal.fill(app)
  // Without a state in the picker's rows, the end of the contract has to be learnt elsewhere. The
  // empty list of requests shows that the form stops before sending.
  tellOtherwise(app, 'QueryListCom', (reply: { data: object[] }) => ({
    ...reply,
    data: reply.data.map(row => ({ ...row, signStatus: undefined })),
  }))
  app.backend.find(contracts, 3)!.signStatus = 2
  await send(app, deal)
  expect([app.text(), app.sent(deal.call)]).toEqual([expect.stringContaining('请重新选择合同'), []])
})
