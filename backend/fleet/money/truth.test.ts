/*
 * Checks that the money pages tell one story: whatever is signed, paid, swapped, returned or
 * refunded, the totals must equal what the lists add up to. The central helper reads the lists and
 * reports through the same requests as a client and compares them, and the tests call it between
 * their actions. Other helpers sign a standard contract, collect money for it and gather what the
 * forms need. Every test starts on a new backend, so car 60 and customer 150 can be used again and
 * again. Refusals are tested by their message, in part or in full.
 */
import { beforeEach, expect, test } from 'vitest'
import { users } from '#backend/catalogue/users'
import { createBackend, type Backend } from '#backend/index'
import { asking, total, type Any } from '#tests/asking'
import type { PayItem } from '@/qm/api/contracts'
import { sum } from '@/utils/money'
import { addDays, addMonths } from '../contracts/terms'

let backend: Backend
let token: string
// A new backend for each test: contracts signed in one would block the same car in the next.
beforeEach(() => {
  backend = createBackend()
  token = backend.signIn(1002).access_token
})

/**
 * Given as a function, because both variables are replaced before each test; plain values would be
 * read while they are still undefined.
 */
const { ask, refusal, all } = asking('fleet', () => ({ backend, token }))
/**
 * Counts again on this side from the rows of a list, without using the helper of the reports that
 * are being tested.
 */
const persons = (rows: Any[], field: string) => new Set(rows.map(row => row[field])).size

/** Whatever has been done: what one page shows is what the others show. */
async function expectAgreement() {
  const owed = await all('AppRepaymentYs/GetAllYsList', { moneyType: null })
  const receipts = await all('AppFinanceIncome/GetList', { feiType: 0, title: '' })
  const money = await ask('AppReportCarprofit/GetAppCarinfoCw')
  const people = await ask('AppReportCarprofit/GetReportDriverList')
  const sales = await ask('AppReportCarprofit/GetReportSalseList')
  const vehicles = await ask('AppReportCarprofit/GetAppCarinfoTJ')

  // An item may be paid in parts, so its receipts are added up: 1000.1 and 1999.9 make 3000 under
  // one id.
  const received = new Map<number, number>()
  for (const { repaymentYsId, sjAmount } of receipts)
    received.set(repaymentYsId, sum([received.get(repaymentYsId), sjAmount]).toNumber())
  for (const row of owed) {
    // Paid and still due must make up the whole: 3000 is 1000.1 and 1999.9.
    expect(row.amount).toBe(sum([row.ysAmount, row.dsAmount]).toNumber())
    // What an item says was paid is held against its receipts; an item without any must say 0.
    expect(row.ysAmount).toBe(received.get(row.id) ?? 0)
    // Tested in both directions: a paid item has nothing due, and an item with nothing due is
    // marked as paid.
    expect(row.status === 2).toBe(row.dsAmount === 0)
  }

  const unpaid = await all('AppFinanceRefund/GetYfOrYfRefundList', { refundStatus: 0 })
  const paid = await all('AppFinanceRefund/GetYfOrYfRefundList', { refundStatus: 2 })
  const debtors = await all('AppRepaymentYs/GetAllList', { type: 0 })
  const late = await all('AppRepaymentYs/GetExpectContract', { type: 0 })
  const creditors = await all('AppFinanceRefund/GetList', { type: 0 })
  const contracts = await all('AppContractInfo/QueryList', { signStatus: null })
  // Kept as a set of ids and not as a number, because the share of late renters further down needs
  // to know who they are.
  const renters = new Set((await all('AppSjDriver/GetDriverleaseList')).map(({ id }) => id))
  const inState = (state: number) => contracts.filter(({ signStatus }) => signStatus === state)
  // The whole answer is compared, so an extra figure fails as well. The contract list is counted
  // by name here, which holds as long as no two customers counted share one.
  expect(money).toEqual({
    receivableAmount: total(owed, 'dsAmount'),
    receivedAmount: total(receipts, 'sjAmount'),
    yfAmount: total(unpaid, 'ytAmount'),
    yiFAmount: total(paid, 'amount'),
    dzCount: persons(inState(0), 'fullName'),
    lateDriverCount: persons(late, 'driverId'),
    payrentSjCount: persons(debtors, 'driverId'),
    ytyjCount: persons(creditors, 'driverId'),
  })
  // Two figures are taken from the money report, already compared with its lists above, so this
  // ties the two reports to each other.
  expect(people).toEqual({
    totalSj: (await all('AppSjDriver/GetSjDriverList')).length,
    leasedSjCount: renters.size,
    payrentSjCount: money.payrentSjCount,
    xpireCount: persons(await all('AppRepaymentYs/GetFallConnection', { type: 0 }), 'driverId'),
    refundCount: money.ytyjCount,
    followCount: persons(await all('AppDriverFollow/GetSjDriverFollowList'), 'driverId'),
  })
  expect(sales).toEqual({
    expSignCount: money.dzCount,
    signCount: persons(inState(1), 'fullName'),
    completeSignCount: persons(inState(2), 'fullName'),
  })
  expect(vehicles.refundcarCount).toBe((await all('AppFinanceRefund/GetAPPRefundcarList')).length)

  // The share of late renters is built from two lists, since a late customer may have given the
  // car back and then no longer belongs to it.
  const owing = new Set(late.map(({ driverId }) => driverId))
  // By car and not by row: a car with two accidents is one damaged car.
  const damaged = persons(await all('AppCarAccident/GetCarAccidentList'), 'carId')
  const inRepair = persons(await all('AppCarUphold/GetCarUpholdList', { status: '1' }), 'carId')
  const fleet = (await all('AppCarinfo/GetAutoAppCarinfoList')).length
  // The server rounds to four decimals, so 0.3333 has to pass for 1 of 3. The whole must not be 0
  // here, since 0 / 0 is NaN while the server answers 0.
  const rate = (part: number, whole: number) => expect.closeTo(part / whole, 4)
  expect(await ask('AppReportCarprofit/GetAppReportIndex')).toEqual({
    xZcount: vehicles.yzTotal,
    tZcount: vehicles.refundcarCount,
    hkcount: money.payrentSjCount,
    ytyjcount: money.ytyjCount,
    kZl: rate(vehicles.dzTotal, vehicles.yzTotal + vehicles.dzTotal),
    yQl: rate([...renters].filter(id => owing.has(id)).length, renters.size),
    wXl: rate(inRepair, fleet),
    sGl: rate(damaged, fleet),
  })

  // A century of months takes in whatever the tests create, so the columns must add up to the
  // totals of the money report. A row that fell out of the grouping would show here.
  const ledger = await ask('AppReportCarprofit/GetFinanceLedger', {
    dayType: 2,
    startTime: '2000-01-01 00:00:00',
    endTime: '2099-12-31 23:59:59',
  })
  expect([total(ledger, 'receivedAmount'), total(ledger, 'receivableAmount')]).toEqual([
    money.receivedAmount,
    money.receivableAmount,
  ])
  // Handed back so that a test can compare the figures before and after an action without asking
  // again.
  return { money, owed, contracts, renters }
}

/**
 * The Swedish locale writes a date as year, month and day with dashes, and in local time, where an
 * ISO string would give the day in UTC.
 */
const today = new Date().toLocaleDateString('sv')
/**
 * Pay method 1 is paid in one stage, others get 12 unless told otherwise. The extras are spread
 * last, so a renewal can set its 6 stages.
 */
const item = (
  type: number,
  typeName: string,
  payMethod: number,
  amount: number,
  more: Partial<PayItem> = {},
): PayItem => ({
  ...{ id: type, type, typeName, payMethod, amount, stage: payMethod === 1 ? 1 : 12, firstPayTime: today },
  ...{ splitList: [], ...more },
})
const plateOf = async (id: number) => (await ask('AppCarinfo/GetDetail', { id })).carNumber
const customerOf = (id: number) => ask('AppSjDriver/GetDetail', { id })
/** What forms take from the pickers: of the vehicle that a contract rents out, and of the contract. */
const pickedFor = async (contractId: number) =>
  (await ask('AppCommon/GetCarInfoAppYZ')).find((car: Any) => car.contractId === contractId)
async function rentedCar(contractId: number) {
  // The picker calls these fields by other names than the forms do; they are renamed here once for
  // all the tests.
  const { id: carId, carNumber, leaseDriverId: driverId } = await pickedFor(contractId)
  return { contractId, carId, carNumber, driverId }
}
/**
 * The renewal form wants the end of the old contract under its own name, beside the new dates that
 * the test adds.
 */
async function renewable(contractId: number) {
  const contract = await ask('AppContractInfo/GetContractDetail/GET', { id: contractId })
  const { contractNo, carNumber, fullName, contractType, endTime } = contract
  return { contractId, contractNo, carNumber, fullName, contractType, contractEndTime: endTime }
}
/**
 * Signs car 60 to customer 150 for a year: twelve rents of 3000 and a deposit of 2000. The
 * caller's terms come last and win over these.
 */
async function signed(more: object = {}) {
  const { fullName, driverType } = await customerOf(150)
  // The last day is the day before the anniversary: a start on 2024-03-01 ends on 2025-02-28. The
  // payment day is the day of the month of today.
  const terms = {
    ...{ contractNo: 'HT-1', type: 1, carNumber: await plateOf(60), leaseDriverId: 150, fullName, driverType },
    ...{ startTime: today, endTime: addDays(addMonths(today, 12), -1), paymentTime: Number(today.slice(8)) },
    ...{
      business: '林晓峰',
      salesCompany: '',
      salesTime: '',
      originalCz: '',
      remark: '',
      remarkImg: '',
      signStatus: 1,
    },
    ...{ isDelivery: false, isYQSC: false, payItem: [item(1, '租金', 2, 3000), item(2, '押金', 1, 2000)], stages: [] },
    ...more,
  }
  // The terms are returned beside the id, so a test can send them again or change a single one.
  return { id: (await ask('AppContractInfo/Add', terms)) as number, terms }
}
/**
 * Pays the first item of this type that still has something due, in full if no amount is given. If
 * nothing is due, nothing is found and the test fails right here.
 */
async function collect(contractId: number, type: number, amount?: number) {
  const rows = await ask('AppRepaymentYs/GetList', { contractId })
  const { id, dsAmount } = rows.find((row: Any) => row.type === type && row.dsAmount > 0)
  const receipt = {
    repaymentYsId: String(id), // a text and a number name the same one
    payType: 1,
    sjAmount: amount ?? dsAmount,
    sjPayTime: today,
    remark: '',
    payeeImg: '',
  }
  await ask('AppFinanceIncome/AddIncome', receipt)
  // The id of the item, not of the receipt, so that a test can follow the item through the lists.
  return id as number
}

// The second round narrows the same user to one branch. Agreement alone would also hold if the
// branch were ignored or saw nothing, so its receipts must be less than the group's and more than
// 0.
test('the figures of the morning agree with their lists, for the group and for a branch', async () => {
  const { money } = await expectAgreement()
  // Written straight into the user record while the token stays the same, so the branch must be
  // read with each request and not at sign-in.
  backend.find(users, 1002)!.bindQmId = 6 // runs the branch in 深圳
  const branch = await expectAgreement()
  expect(branch.money.receivedAmount).toBeLessThan(money.receivedAmount)
  expect(branch.money.receivedAmount).toBeGreaterThan(0)
})

test('a contract is signed, paid in parts, moved to another car and customer, and renewed', async () => {
  const before = await expectAgreement()
  // Two months at 3000 and ten at 2500.5; the stages must add up to the twelve of the rent.
  const splitList = [
    { amount: 3000, stage: 2 },
    { amount: 2500.5, stage: 10 },
  ]
  const payItem = [item(1, '租金', 2, 3000, { splitList }), item(2, '押金', 1, 2000)]
  const terms = { payItem, stages: splitList }
  const { id, terms: sent } = await signed(terms)
  // The preview is asked with the very terms that were signed, and has to be row for row what the
  // contract then owes.
  const preview = await ask('AppContractInfo/GetPreviewPayment', sent)
  expect((await ask('AppContractInfo/RepaymentList', { contractId: id, pageIndex: 1, pageSize: 1000 })).data).toEqual(
    preview,
  )
  // Twelve rents and one deposit.
  expect(preview).toHaveLength(13)
  const after = await expectAgreement()
  // The total due grows by 2 times 3000, 10 times 2500.5 and the deposit: 6000 + 25005 + 2000 =
  // 33005.
  expect(after.money.receivableAmount).toBe(sum([before.money.receivableAmount, 6000, 25_005, 2000]).toNumber())

  // A part payment: 3000 less 1000.1 leaves 1999.9, and the item stays open with status 0.
  const rent = await collect(id, 1, 1000.1)
  expect((await expectAgreement()).owed.find(row => row.id === rent)).toMatchObject({ dsAmount: 1999.9, status: 0 })
  // Without an amount this finds the same rent again, as it is still the first one open, and pays
  // the remaining 1999.9.
  await collect(id, 1)
  await collect(id, 2)
  expect((await expectAgreement()).owed.find(row => row.id === rent)).toMatchObject({ dsAmount: 0, status: 2 })

  // Taken before the swap, because both plates are needed in the request and in the checks
  // afterwards.
  const [from, to] = [await plateOf(60), await plateOf(59)]
  const change = {
    isChkCark: false,
    changeTime: today,
    chkCarTime: '',
    deliveryTime: '',
    reason: '保养',
    changeImg: '',
  }
  const [old, next] = [await customerOf(150), await customerOf(151)]
  const { fleetCompanyId: fleetId } = await ask('AppCarinfo/GetDetail', { id: 59 })
  const cars = { contractId: id, fullName: old.fullName, oldCarNumber: from, carNumber: to, fleetId }
  await ask('AppContractInfo/AddChangecar', { ...cars, ...change })
  // The old car must be free and forget its customer, and the new one must have both; a swap that
  // did half of this would leave one car rented twice or to nobody.
  expect(await ask('AppCarinfo/GetDetail', { id: 60 })).toMatchObject({ rentingStatus: 0, leaseDriverId: 0 })
  expect(await ask('AppCarinfo/GetDetail', { id: 59 })).toMatchObject({ rentingStatus: 1, leaseDriverId: 150 })
  expect(await all('AppContractInfo/List', { type: 1, carNumber: from })).toHaveLength(1)

  const customers = { oldFullName: old.fullName, leaseDriverId: 151, fullName: next.fullName }
  await ask('AppContractInfo/ReplaceSjContract', { contractId: id, contractNo: 'HT-1', ...customers })
  // The car belongs to the contract, so it leaves the old customer's page and appears on the new
  // one's.
  expect((await customerOf(150)).carNumber).toBeUndefined()
  expect((await customerOf(151)).carNumber).toBe(to)
  const rentals = async (driverName: string) =>
    (await all('AppContractInfo/GetZcRecorder', { driverName })).map(({ signStatus }) => signStatus)
  // The old customer keeps a finished rental (2), perhaps among others. The new one must have
  // exactly one, and it is running (1).
  expect([await rentals(old.fullName), await rentals(next.fullName)]).toEqual([expect.arrayContaining([2]), [1]])
  await expectAgreement()

  // The renewal begins on the last day of the old contract.
  const start = sent.endTime
  // Six months with six stages, and on purpose no deposit, which the end of this test relies on.
  const renewal = {
    startTime: start,
    endTime: addMonths(start, 6),
    paymentDay: 1,
    payItem: [item(1, '租金', 2, 2800, { stage: 6 })],
    stages: [],
  }
  const renewed = await ask('AppContractInfo/Renewal', { ...(await renewable(id)), ...renewal })
  const { contracts } = await expectAgreement()
  // The order is checked too: the renewal stands first and is running, and the contract it follows
  // is completed. Contract 109 had this car before.
  expect(contracts.filter(({ carNumber }) => carNumber === to).map(row => [row.id, row.signStatus])).toEqual([
    [renewed, 1],
    [id, 2],
    [109, 2],
  ])
  // The renewal asked for no deposit, so these 2000 are the ones paid under the first contract and
  // carried along.
  expect(await ask('AppContractInfo/GetRefundcarInfo', await rentedCar(renewed))).toMatchObject({ ssYjAmount: 2000 })
})

test('a car is handed over once, and is then no longer offered for it', async () => {
  const { id } = await signed()
  // Looks for the contract and not for the car, because a car can come up under another contract.
  const offered = async () => (await ask('AppCommon/GetCarInfoAppJC')).some((car: Any) => car.contractId === id)
  const { carNumber } = await pickedFor(id)
  const delivery = { contractId: id, carNumber, deliveryTime: today, master: '吴海波', item: [], deliveryImg: '' }
  expect(await offered()).toBe(true)
  await ask('AppContractDelivery/AddDelivery', delivery)
  expect(await offered()).toBe(false)
  // The same request a second time: leaving the picker is not enough, the server has to refuse it
  // as well.
  expect(await refusal('AppContractDelivery/AddDelivery', delivery)).toBe('该合同已交车，不能重复交车')
  expect(await ask('AppContractDelivery/GetDelivery', { contractId: id })).toMatchObject({ master: '吴海波' })
  expect((await all('AppContractDelivery/QueryList', { carNumber: await plateOf(60) }))[0]).toMatchObject({
    isDelivery: 1,
  })
})

/**
 * All deductions at 0, so that a case below names just the one or two that matter to it.
 */
const costs = {
  ...{ tqhkwyj: 0, yqnjwyj: 0, yqzj: 0, yqwyj: 0, cxjszjf: 0, bxsffy: 0, wzdkfy: 0, wzwyj: 0, dswxf: 0 },
  ...{ bxjdmp: 0, qzscf: 0, ybzj: 0, other: 0 },
}
const comesBack = {
  ...{ otherRemark: '', ytyjrq: today, tcTime: `${today} 10:00:00`, vehicleManager: '林晓峰', isDelYs: true },
  ...{ returnCarImg: '', remark: '' },
}

// The deposit of 2000 is set against the deductions: less 300.1 and 0.2 it leaves 1699.7 to pay
// back, against 2300.35 it leaves 300.35 to collect, against 2000 nothing. The last pair is how
// far the two totals must move.
test.each([
  ['a deposit to pay back', { bxjdmp: 300.1, qzscf: 0.2 }, { ytyjje: 1699.7, ysje: 0 }, [1699.7, 0]],
  ['something to collect', { dswxf: 2300.35 }, { ytyjje: 0, ysje: 300.35 }, [0, 300.35]],
  ['nothing', { other: 2000 }, { ytyjje: 0, ysje: 0 }, [0, 0]],
])('a car that comes back in the simplified mode leaves %s', async (_, taken, result, [toPay, toCollect]) => {
  const { id } = await signed()
  // The deposit has to be paid first; one that was never received could not be set against
  // anything.
  await collect(id, 2)
  const before = await expectAgreement()
  // The twelve rents that are still due, 36000 in all. They are to vanish with the return, so this
  // sum is needed to follow the total.
  const open = total(await ask('AppRepaymentYs/GetList', { contractId: id }), 'dsAmount')
  // The order of the parts matters: the deductions of the case replace the zeros, and its result
  // comes last.
  const sent = { ...(await rentedCar(id)), ...costs, ...taken, ...comesBack, ...result }
  // Names the full deposit as if nothing had been taken off, which is wrong in all three cases.
  expect(await refusal('AppContractInfo/Refundcar', { ...sent, ytyjje: 2000, ysje: 0 })).toContain(
    '应退押金金额与扣款不符',
  )
  await ask('AppContractInfo/Refundcar', sent)
  const { money, owed } = await expectAgreement()
  expect(sum([money.yfAmount, -before.money.yfAmount]).toNumber()).toBe(toPay)
  // The open rents drop out of the total, so they are added back before comparing: what remains is
  // the newly collected amount alone.
  expect(sum([money.receivableAmount, open, -before.money.receivableAmount]).toNumber()).toBe(toCollect)
  // Of this contract just the new item, type 0, may still be open, and none at all when nothing is
  // to be collected.
  expect(owed.filter(row => row.contractId === id && row.dsAmount > 0).map(row => row.type)).toEqual(
    toCollect ? [0] : [],
  )
  expect(await ask('AppCarinfo/GetDetail', { id: 60 })).toMatchObject({ rentingStatus: 0 })
})

test('a settlement goes through its steps, back and to its end; its deposit is paid back once', async () => {
  const { id: contractId } = await signed()
  await collect(contractId, 2)
  await ask('AppContractInfo/ReturnCar', { contracId: contractId, exitCarTime: `${today} 10:00:00`, isSf: 0 })
  // The car was not let go with the return, so it still counts as rented while the settlement is
  // open.
  expect(await ask('AppCarinfo/GetDetail', { id: 60 })).toMatchObject({ rentingStatus: 1 })
  // Asks anew each time, because the steps change what the record shows.
  const record = async () => (await all('APPContractAccounts/List', { carNumber: await plateOf(60) }))[0]
  const { id: accountsId, fleetId } = await record()
  // Sent with each step. The steps add their own fields, and the surplus ones do no harm to the
  // lookups.
  const key = { accountsId, contractId, contractNo: 'HT-1', add: true, remark: '', remarkImg: '' }
  const reviewed = { reviewer: '陈美玲', auditTime: today }
  // The place in this array is the number of the step. The bill comes to 2000 for the deposit plus
  // 100 added on the form, less 500 and 300.35, which is 1299.65. Its two carried rows stand in
  // another order than the server lists them, and that must be accepted.
  const steps: [string, object][] = [
    [
      'ChkCar',
      { ...key, fleetId, approved: '吴海波', chkTime: today, item: [{ amount: 300.35, deliveryTypeName: '轮胎' }] },
    ],
    [
      'AddCarAccident',
      {
        ...key,
        accidentNum: 1,
        handler: '吴海波',
        handleTime: today,
        items: [{ accidentTypeName: '维修费', amount: 500 }],
      },
    ],
    ['AddCarViolation', { ...key, ...reviewed, number: 0, degree: 0, items: [] }],
    [
      'AddContractFinance',
      {
        ...{ ...key, ...reviewed, billType: 1, billAmount: 1299.65, depositAmount: 2000 },
        items: [
          { itemType: 1, itemTypeName: '租金结算', incomeType: 1, amount: 100 },
          { itemType: 0, itemTypeName: '维修费', incomeType: 2, amount: 500 },
          { itemType: 0, itemTypeName: '轮胎', incomeType: 2, amount: 300.35 },
        ],
      },
    ],
    [
      'AddCarTailmoney',
      {
        ...{ ...key, ...reviewed, signStatus: 2, incomeType: 1, balanceAmount: 1299.65 },
        items: [{ itemType: 0, itemTypeName: '财务结算', incomeType: 1, amount: 1299.65 }],
      },
    ],
  ]
  const submit = (at: number) => ask(`APPContractAccounts/${steps[at]![0]}`, steps[at]![1])
  // Sent before the inspection, the second step has to be refused.
  expect(await refusal('APPContractAccounts/AddCarAccident', steps[1]![1])).toBe('请先完成前面的步骤')
  for (const at of [0, 1, 2, 3]) await submit(at)
  expect(await refusal('APPContractAccounts/AddContractFinance', steps[3]![1])).toContain('该步骤已完成')
  // Four steps were done. Going back to the second leaves one, so accidents, violations and the
  // bill are open again.
  await ask('APPContractAccounts/GoBack', { contractId, step: 2, contractNo: 'HT-1' })
  expect(await record()).toMatchObject({ chkcarStatus: 2, accidentStatus: 0, finaceStatus: 0 })
  // Going back opens the step but keeps its entries, so the form can be filled from them.
  expect(await ask('APPContractAccounts/GetCarAccident', key)).toMatchObject({ accidentNum: 1 })
  // The inspection still counts as done, and one finished step is enough to bar deleting.
  expect(await refusal('APPContractAccounts/DelAccounts', key)).toBe('结算已开始，不能删除')
  for (const at of [1, 2]) await submit(at)
  // One cent more than the items make, to show that the server works the bill out itself.
  const bill = { ...steps[3]![1], billAmount: 1299.66 }
  expect(await refusal('APPContractAccounts/AddContractFinance', bill)).toContain('账单金额与事项不符')
  for (const at of [3, 4]) await submit(at)

  // The refund is found by its amount, so this also shows that the final balance arrived among the
  // refunds.
  const due = (await ask('AppFinanceRefund/GetRefundCarNumber/GET')).find((row: Any) => row.ytAmount === 1299.65)
  await expectAgreement()
  const refund = { ...due, amount: 1299.65, refundTime: today, refundStatus: 2, remark: '', remarkImg: '' }
  expect(await refusal('AppFinanceRefund/RefundSubmit', { ...refund, id: 0 })).toBe('请选择需要退押金的车辆')
  // Saved with status 0, the refund is not finished yet, but it already bars going back.
  await ask('AppFinanceRefund/RefundSubmit', { ...refund, amount: 300, refundStatus: 0 })
  expect(await refusal('APPContractAccounts/GoBack', { contractId, contractNo: 'HT-1', step: 5 })).toContain('不能撤回')
  await ask('AppFinanceRefund/RefundSubmit', refund)
  // The same refund a second time would pay the deposit out twice.
  expect(await refusal('AppFinanceRefund/RefundSubmit', refund)).toContain('不能重复退款')
  expect(await refusal('APPContractAccounts/GoBack', { contractId, contractNo: 'HT-1', step: 5 })).toContain('不能撤回')
  expect((await all('AppFinanceRefund/GetYfOrYfRefundList', { refundStatus: 2 })).map(row => row.amount)).toContain(
    1299.65,
  )
  await expectAgreement()
  // The end of the settlement frees the car, which was still held at the return.
  expect(await ask('AppCarinfo/GetDetail', { id: 60 })).toMatchObject({ rentingStatus: 0 })
})

test('once the car is back neither later rent nor a deposit is owed, also by the contract that was renewed', async () => {
  const { id, terms } = await signed()
  // A quarter of the deposit is paid, so 1500 is still due when the contract is renewed.
  await collect(id, 2, 500)
  const payItem = [item(1, '租金', 2, 2800, { stage: 6 })]
  const renewal = { startTime: terms.endTime, endTime: addMonths(terms.endTime, 6), paymentDay: 1, payItem, stages: [] }
  const next = await ask('AppContractInfo/Renewal', { ...(await renewable(id)), ...renewal })
  // Asks the first contract throughout: the deposit stays booked there, although the renewal is
  // the one that ends.
  const deposit = async () =>
    (await ask('AppRepaymentYs/GetList', { contractId: id })).find((row: Any) => row.type === 2)
  expect(await deposit()).toMatchObject({ amount: 2000, dsAmount: 1500 })
  expect(await ask('AppContractInfo/GetRefundcarInfo', await rentedCar(next))).toMatchObject({ payrentStatus: 0 })
  await ask('AppContractInfo/ReturnCar', { contracId: next, exitCarTime: `${today} 10:00:00`, isSf: 0 })
  // The item shrinks to the 500 that were paid and counts as settled; the missing 1500 is no
  // longer asked for.
  expect(await deposit()).toMatchObject({ amount: 500, dsAmount: 0, status: 2 })
  // A receipt for the amount that was due until the return, which must no longer be taken.
  const late = { repaymentYsId: (await deposit()).id, payType: 1, sjAmount: 1500, sjPayTime: today }
  expect(await refusal('AppFinanceIncome/AddIncome', late)).toContain('才可收钱')
  const { owed } = await expectAgreement()
  // Of both contracts together one item may be left: the first rent, due today. Rents of later
  // months fall away with the return.
  const open = owed.filter(row => [id, next].includes(row.contractId) && row.dsAmount > 0)
  expect(open).toMatchObject([{ type: 1, dsAmount: 3000, ysPayTime: today }])
})

test('what was found at a car outlives its settlement', async () => {
  // Returns a car and does the first step. The remark on who approved carries the number of the
  // car, so the inspections can be told apart later.
  const inspected = async (contractId: number, carId: number) => {
    await ask('AppContractInfo/ReturnCar', { contracId: contractId, exitCarTime: `${today} 10:00:00`, isSf: 0 })
    const [{ id: accountsId, fleetId }] = await all('APPContractAccounts/List', { carNumber: await plateOf(carId) })
    const key = { accountsId, contractId, fleetId }
    await ask('APPContractAccounts/ChkCar', { ...key, approved: `${carId}号车`, chkTime: today, item: [] })
    return key
  }
  const key = await inspected(12, 12)
  // Back to the first step leaves none done, which is what deleting requires.
  await ask('APPContractAccounts/GoBack', { contractId: 12, step: 1, contractNo: (await renewable(12)).contractNo })
  await ask('APPContractAccounts/DelAccounts', key)
  // A second settlement is opened after the first was deleted, so a leftover link to the old one
  // could now point to the wrong car.
  await inspected(13, 13)
  // The inspection is still found through its contract, with its own mark, and tied to settlement
  // 0, which is none.
  expect(await ask('APPContractAccounts/GetChkCarInfo', key)).toMatchObject({ accountsId: 0, approved: '12号车' })
})

test('what would be wrong is refused, and changes nothing', async () => {
  const { id, terms } = await signed()
  // Pays 1000 of a rent of 3000, so 2000 is left and the receipt below is one cent too high.
  const repaymentYsId = await collect(id, 1, 1000)
  const { money } = await expectAgreement()
  const receipt = { repaymentYsId, payType: 1, sjAmount: 2000.01, sjPayTime: today, remark: '', payeeImg: '' }
  // Only the number differs, so the car is what stands in the way; with a free car the next line
  // gives a basis that is valid but for the fault added to it.
  const again = { ...terms, contractNo: 'HT-2' }
  const free = { ...again, carNumber: await plateOf(59) }
  // Eleven stages in the split against twelve in the item.
  const split = [item(1, '租金', 2, 3000, { splitList: [{ amount: 3000, stage: 11 }] })]
  // Pairs a request with a part of the refusal it must meet. The path is compared along with the
  // message, so a failure names the request it came from.
  for (const [path, body, message] of [
    ['AppFinanceIncome/AddIncome', receipt, '不能大于'],
    ['AppFinanceIncome/AddIncome', { ...receipt, sjAmount: 0.005 }, '请输入正确的实收金额'],
    ['AppFinanceIncome/AddIncome', { ...receipt, sjAmount: -5 }, '请输入正确的实收金额'],
    ['AppContractInfo/Add', again, '该车辆已有执行中的合同'],
    ['AppContractInfo/Add', { ...free, contractNo: 'HT-1' }, '合同号已存在'],
    ['AppContractInfo/Add', { ...free, payItem: split }, '分期数之和必须等于总分期数'],
    ['AppContractInfo/Add', { ...free, type: 4 }, '只能添加全款'],
    ['AppContractInfo/Add', { ...free, endTime: addDays(today, -1) }, '结束日期需要大于等于开始日期'],
    ['AppContractInfo/DelContract', { id }, '已有收款'],
    ['AppSjDriver/Delete', { id: 150 }, '执行中的合同'],
    ['AppContractInfo/GetContractDetail/GET', { id: 9999 }, '不存在'],
  ] as const)
    expect([path, await refusal(path, body)]).toEqual([path, expect.stringContaining(message)])
  // After all the refusals the whole money report is as before: a request that was refused halfway
  // must not leave anything booked.
  expect((await expectAgreement()).money).toEqual(money)
})
