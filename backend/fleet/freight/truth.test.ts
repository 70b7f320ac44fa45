/*
 * Drives the whole backend through its request paths, as staff and as two drivers, and checks the
 * answers against each other. The core is expectAgreement, which reads every freight list and
 * holds statuses, sums and reports to the same rows; the tests call it again after changing
 * something. Each test gets a new backend already filled with the story, so new figures are
 * compared with those read before, not with fixed totals.
 */
import { beforeEach, expect, test } from 'vitest'
import { users } from '#backend/catalogue/users'
import { createBackend, type Backend } from '#backend/index'
import { asking, total, type Any } from '#tests/asking'
import { driverIncome, wholeFreight } from '@/freight/api/sums'
import { sum } from '@/utils/money'

const [STAFF, DRIVER, OTHER] = [1002, 1003, 1005]
let backend: Backend
let tokens: Record<number, string>
beforeEach(() => {
  backend = createBackend()
  // Ties the third user to driver 20, so that a second driver can compete with the first.
  backend.find(users, OTHER)!.bindQmDriverId = 20
  tokens = Object.fromEntries([STAFF, DRIVER, OTHER].map(id => [id, backend.signIn(id).access_token]))
})

/**
 * Takes a function, not the values: ask and drive are made when the module loads, while backend
 * and tokens are set before each test.
 */
const somebody = (as: number) => asking('fleet', () => ({ backend, token: tokens[as]! }))
const call = (as: number, path: string, body?: object) => somebody(as).call(path, body)
const by = (as: number) => somebody(as).ask
const [ask, drive] = [by(STAFF), by(DRIVER)]
const refusal = (path: string, body: object, as = STAFF) => somebody(as).refusal(path, body)
/**
 * One page large enough for the whole list, as sums over its rows are compared with the totals of
 * the list.
 */
const list = (path: string, body: object = {}, as = ask) => as(path, { ...body, pageIndex: 1, pageSize: 100_000 })

/** Whatever has been done: what one page shows is what the others show. */
async function expectAgreement() {
  // An empty status asks for all of them.
  const cargos = await list('AppCargo/QueryPageList', { companyId: 0, status: '' })
  const trips = await list('AppDriverOrder/QueryPageList', { orderStatus: '' })
  const payables = await list('AppMeet/QueryPageList', { status: '' })
  const payments = await list('AppMeet/PayQueryPageList')
  const receivables = await list('AppReceipt/QueryPageList', { status: '' })
  const receipts = await list('AppReceiptYS/QueryPageList')

  // a cargo and its order stand alike, and the driver's money says how
  const states = new Map(cargos.data.map((row: Any) => [row.id, row.status]))
  // Keyed by cargo, because trips and payables share the cargoId.
  const owing = new Map<number, Any>(payables.data.map((row: Any) => [row.cargoId, row]))
  for (const order of trips.data) {
    const payable = owing.get(order.cargoId)
    expect(order.orderStatus).toBe(states.get(order.cargoId))
    // 50 and above mean that a payable exists, below that there must be none. Only a payable with
    // status 2, paid in full, goes with 55.
    expect(order.orderStatus >= 50).toBe(!!payable)
    if (payable) expect([payable.amount, payable.status === 2]).toEqual([driverIncome(order), order.orderStatus === 55])
  }
  // From 20 on a cargo has a driver, so there must be as many such trips as cargos. Cancelled
  // ones, at -1, fall out on both sides.
  const running = cargos.data.filter((row: Any) => row.status >= 20).length
  expect(trips.data.filter((row: Any) => row.orderStatus >= 20)).toHaveLength(running)

  // the sums above the lists are those of their rows
  expect(trips.data2.allPrice).toBe(sum(trips.data.map(wholeFreight)).toNumber())
  expect(payables.data2).toEqual({
    tAmount: total(payables.data, 'amount'),
    pendingAmount: sum([total(payables.data, 'amount'), -total(payables.data, 'paidAmount')]).toNumber(),
  })
  // The payments are listed on their own, yet must add up to what the payables say was paid;
  // receipts and receivables likewise.
  expect(payments.data2).toBe(total(payables.data, 'paidAmount'))
  expect(receipts.data2).toBe(total(receivables.data, 'receiptAmount'))

  // and every figure is that of the list behind it
  const bad = await list('AppMeet/QueryPageList', { status: '3' })
  const lost = await list('AppReceipt/QueryPageList', { status: '3' })
  const sums = await ask('AppCargo/GetCargoCountList')
  // Compares the whole object, so a figure missing from the answer or added to it fails as well.
  expect(sums).toEqual({
    ...{ income: receivables.data2.tAmount, receipt: receipts.data2 },
    ...{ pendingCollection: receivables.data2.pendingPayment, badAmount: lost.data2.pendingPayment },
    ...{ payable: payables.data2.tAmount, payment: payments.data2 },
    ...{ pendingPayment: payables.data2.pendingAmount, paybadAmount: bad.data2.pendingAmount },
  })
  const report = await ask('AppCargo/GetReportInfo', { startTime: '', endTime: '' })
  // Nothing paid and partly paid, without the lost ones: the same choice that the report makes for
  // unpayout.
  const open = await list('AppMeet/QueryPageList', { status: '1,0' })
  expect(report).toMatchObject({
    ...{ allAmount: trips.data2.tAmount, payout: payments.data2, unpayout: open.data2.pendingAmount },
  })
  for (const { status, count } of report.cargo)
    expect((await list('AppCargo/QueryPageList', { status: String(status) })).count).toBe(count)
  // Together with the loop above, this shows that the report counts each listed cargo under one
  // status and leaves none out.
  expect(total(report.cargo, 'count')).toBe(cargos.count)
  return { sums, report, payables: payables.data, receivables: receivables.data }
}

const point = (city: string, district: string, more = {}) => ({
  ...{ province: '广东省', city, district, address: `${district}物流大道1号`, addrName: '' },
  ...{ latitude: '22.6', longitude: '114.0', contacts: '', contactsTel: '', ...more },
})
/**
 * A valid cargo that the tests vary by spreading over it. Its date lies far from those of the
 * story, so a search for that day finds this one only.
 */
const cargo = {
  ...{ id: 0, status: 10, isSetOrder: 0, settlement: 1, ascription: 1, ascriptionId: '1', ascriptionName: '' },
  ...{
    useCarType: '1',
    carType: '{"value":"4.2米","activeTag":[],"activeType":[]}',
    useCarTime: '2027-01-05 09:00:00',
  },
  ...{ cargoRoute: [point('深圳市', '宝安区'), point('东莞市', '虎门镇'), point('广州市', '白云区')], distance: 120.5 },
  ...{ price: 1000, driverPrice: 1000, comPanyPrice: 0, cooperationId: 0, proportion: '', remark: '', imgs: [] },
}
/**
 * The shares of 1000 at 60/40: 600 for the company and 400 for the driver.
 */
const forUnit = { cooperationId: 31, proportion: '60/40', driverPrice: 400, comPanyPrice: 600 }
/**
 * Issues a cargo and lets the first driver take, load and deliver it. The steps run one after
 * another, since 40 is refused before 30.
 */
async function delivered(more: object = {}): Promise<{ cargoId: number; orderId: number }> {
  const cargoId = await ask('AppCargo/AddAppCargo', { ...cargo, ...more })
  const orderId = await drive('DriverCargo/AddDriverOrderInfo', { cargoId })
  for (const orderStatus of [30, 40])
    await drive('DriverCargo/UpdateddriverInfo', { id: orderId, createId: 1, orderStatus })
  return { cargoId, orderId }
}

test('the figures of the morning agree with their lists, for the group and for a branch', async () => {
  const { report } = await expectAgreement()
  // Each status must occur in the story; otherwise the agreement on it would be shown for no cargo
  // at all.
  for (const state of [-1, 0, 10, 20, 30, 40, 50, 55])
    expect(report.cargo.find(({ status }: Any) => status === state)?.count, `cargo at ${state}`).toBeGreaterThan(0)
  // The user changes while the token stays. The branch must then see some of the income, but not
  // all of the group's.
  backend.find(users, STAFF)!.bindQmId = 6 // runs the branch in 深圳
  const branch = await expectAgreement()
  expect(branch.report.allAmount).toBeGreaterThan(0)
  expect(branch.report.allAmount).toBeLessThan(report.allAmount)
})

test('a cargo is found in the hall by its region and day; the first of two drivers gets it and brings it there', async () => {
  const cargoId = await ask('AppCargo/AddAppCargo', cargo)
  const asked = {
    startPoint: '深圳市,宝安区',
    endPoint: '广州市',
    startUseCarTime: '2027-01-05',
    endUseCarTime: '2027-01-05 23:59:59',
  }
  // Asks anew each time, because the cargo has to vanish from the hall once it is taken.
  const inHall = async (more = {}) =>
    (await list('DriverCargo/IndexQueryPageList', { ascription: 1, ...asked, ...more }, drive)).data.map(
      (row: Any) => row.id,
    )
  // The route starts in 宝安区, so another district of the same city must not find it.
  expect([await inHall(), await inHall({ startPoint: '深圳市,龙岗区' })]).toEqual([[cargoId], []])

  // Read before the contest, to show later that a refused driver's figures don't move.
  const before = await drive('DriverCenter/GetOrderStatistics')
  const orderId = await by(OTHER)('DriverCargo/AddDriverOrderInfo', { cargoId })
  expect(await refusal('DriverCargo/AddDriverOrderInfo', { cargoId }, DRIVER)).toBe('该货源已被其他司机接单')
  expect(await inHall()).toEqual([])
  expect(await drive('DriverCargo/GetDetail/GET', { Id: cargoId })).toMatchObject({ cargoOrder: { orderStatus: 20 } })
  // take returns the existing order to the driver who has it, as long as the cargo is at taken;
  // that is why this comes before loading.
  expect(await by(OTHER)('DriverCargo/AddDriverOrderInfo', { cargoId })).toBe(orderId) // its answer was lost

  const step = (orderStatus: number, more = {}) => ({ id: orderId, createId: 20, orderStatus, ...more })
  // The order belongs to the other driver, and this one is told that it doesn't exist.
  expect(await refusal('DriverCargo/UpdateddriverInfo', step(30), DRIVER)).toContain('不存在')
  // Delivery straight from taken skips the loading and is refused. So is the cancellation without
  // a reason below; neither changes the stage, or the next step would fail.
  expect(await refusal('DriverCargo/UpdateddriverInfo', step(40), OTHER)).toContain('状态已变化')
  expect(await refusal('DriverCargo/UpdateddriverInfo', step(-1), OTHER)).toBe('请输入取消原因')
  await by(OTHER)('DriverCargo/UpdateddriverInfo', step(30))
  await by(OTHER)('DriverCargo/UpdateddriverInfo', step(40, { arriveImg: 'a.jpg,b.jpg', cancelReason: '已签回单' }))
  expect(await ask('AppDriverOrder/GetDriverOrderDetail', { id: orderId })).toMatchObject({
    ...{ orderStatus: 40, fullName: '许诺', arriveImg: 'a.jpg,b.jpg', cancelReason: '已签回单', distance: 120.5 },
  })
  expect(await drive('DriverCenter/GetOrderStatistics')).toEqual(before)
  // Only this order counts for the second driver today: one trip, 1000.
  expect(await by(OTHER)('DriverCenter/GetOrderStatistics')).toMatchObject({ todayNumber: 1, todayAmount: 1000 })
  await expectAgreement()
})

test('only those for whom a cargo is reserved see it', async () => {
  // Issues a cargo for the given ids and tells whether this driver finds it in the hall, checking
  // on the way that the detail opens just when the list shows it.
  const seen = async (ascription: number, ascriptionId: string, as: number) => {
    const id = await ask('AppCargo/AddAppCargo', { ...cargo, ascription, ascriptionId })
    // Loads for companies are looked up under tab 1; the other two kinds have a tab of their own
    // number.
    const tab = ascription === 2 ? 1 : ascription
    const { data } = await list('DriverCargo/IndexQueryPageList', { ascription: tab }, by(as))
    const isThere = data.some((row: Any) => row.id === id)
    expect((await call(as, 'DriverCargo/GetDetail/GET', { Id: id })).status === 200).toBe(isThere)
    return isThere
  }
  // 黄建军 drives for fleet 1 of branch 2, 许诺 for fleet 5 of the group
  for (const [ascription, ids, huang, xu] of [
    [2, '2,3', true, false],
    [3, '5', false, true],
    [4, '1', true, false],
  ] as const)
    expect([await seen(ascription, ids, DRIVER), await seen(ascription, ids, OTHER)]).toEqual([huang, xu])
})

test('what a driver gets is paid in parts and never exceeded; each deletion leads back', async () => {
  // The sums that the last line must come back to.
  const before = await expectAgreement()
  const { orderId } = await delivered()
  const state = async () => (await ask('AppDriverOrder/GetDriverOrderDetail', { id: orderId })).orderStatus
  // Rows of this list go by the id of the order.
  const waiting = async () => (await list('AppMeet/UnsettledQueryPageList')).data.some((row: Any) => row.id === orderId)
  expect([await state(), await waiting()]).toEqual([40, true])
  const id = await ask('AppMeet/Add', { orderId, remark: '' })
  // Creating the payable moves the cargo from 40 to 50 and takes the order off the waiting list.
  expect([await state(), await waiting()]).toEqual([50, false])
  expect(await refusal('AppMeet/Add', { orderId, remark: '' })).toBe('该订单已生成应付')

  const pay = (amount: unknown) => ({ id: [id], amount, paytime: '2026-12-25 10:00:00', remark: '', payImg: '' })
  // Runs the full agreement each time, so every stage of the payment is checked on all lists, not
  // just on this row.
  const agreed = async () => (await expectAgreement()).payables.find((row: Any) => row.id === id)
  await ask('AppMeet/payment', pay(400))
  expect(await agreed()).toMatchObject({ amount: 1000, paidAmount: 400, status: 1 })
  // After 400 of 1000, one cent above the remaining 600 is too much. A negative amount and one
  // below a cent are no amounts at all.
  for (const [amount, text] of [
    [600.01, '付款金额不能大于待付金额'],
    ['-5', '请输入正确的付款金额'],
    ['0.005', '请输入正确的付款金额'],
  ])
    expect(await refusal('AppMeet/payment', pay(amount))).toBe(text)
  // Marked as lost, the payable still tells in yfstatus that a part was paid.
  await ask('AppMeet/UpdateMeetStatus', { id, status: 3 })
  expect(await agreed()).toMatchObject({ status: 3, yfstatus: 1 })
  // Paying the last 600 outweighs the mark, as stateOf looks at what is due before it looks at
  // isLost.
  const last = await ask('AppMeet/payment', pay(600))
  expect([(await agreed()).status, await state()]).toEqual([2, 55])
  await ask('AppMeet/Delpayment', { id: [last] })
  // Asks for 0 but gets 1: this only lifts the mark, and the 400 still paid make it a part.
  await ask('AppMeet/UpdateMeetStatus', { id, status: 0 })
  expect([(await agreed()).status, await state()]).toEqual([1, 50])
  // The first 400 were still recorded, so the sums return to their start only if the payment goes
  // with its payable.
  await ask('AppMeet/Del', { id: [id] })
  expect([await state(), (await expectAgreement()).sums]).toEqual([40, before.sums])
})

test('delivered cargo is billed all at once, and each bill collected for itself', async () => {
  const trips = []
  // One at a time, so that the order in which the cargos were made is known.
  for (const price of [1000, 2000.5, 300]) trips.push(await delivered({ ...forUnit, price }))
  const billable = (await list('AppReceipt/GetCargoQueryPageList')).data
  const chosen = trips.map(({ cargoId }) => billable.find((row: Any) => row.id === cargoId))
  // The customer is billed the whole freight, whatever the shares in driverPrice and comPanyPrice.
  expect(chosen.map(row => row.allPrice)).toEqual([1000, 2000.5, 300])
  const sent = chosen.map(({ id, cooperationId, sourceNo, allPrice }) => ({
    id,
    cooperationId,
    sourceNo,
    amount: allPrice,
  }))
  const without = await delivered()
  // One cargo without a customer has the whole batch refused. None of the others was billed by it,
  // or the same batch could not go through below.
  expect(await refusal('AppReceipt/AddBatchReceipt', [...sent, { id: without.cargoId }])).toContain('不能生成应收')
  const before = await expectAgreement()
  await ask('AppReceipt/AddBatchReceipt', sent)
  // Billed once, a cargo can't be billed again.
  expect(await refusal('AppReceipt/AddBatchReceipt', sent)).toContain('不能生成应收')
  const { receivables, sums } = await expectAgreement()
  // 1000 + 2000.5 + 300.
  expect(sum([sums.income, -before.sums.income]).toNumber()).toBe(3300.5)

  // The list has the newest first, so the three come in reverse.
  const [third, second, first] = receivables.slice(0, 3).map((row: Any) => row.id)
  const collect = (id: number, amount: number) => ({
    id,
    amount,
    payType: 3,
    collectionTime: '2026-12-25 10:00:00',
    remark: '',
    payImg: '',
  })
  // 0.1 and 999.9 must make exactly 1000: the next cent is then refused.
  await ask('AppReceiptYS/AddReceiptYSys', collect(first, 0.1))
  const rest = await ask('AppReceiptYS/AddReceiptYSys', collect(first, 999.9))
  expect(await refusal('AppReceiptYS/AddReceiptYSys', collect(first, 0.01))).toBe('收款金额不能大于待收金额')
  // A bill with money on it can't be deleted; its receipts have to go first.
  expect(await refusal('AppReceipt/Del', { id: first })).toBe('请先删除实收')
  await ask('AppReceipt/UpdateStatus', { id: second, status: 3 })
  // Nothing was collected on the second bill, so all of its 2000.5 moves to the bad amount.
  expect((await expectAgreement()).sums.badAmount).toBe(sum([before.sums.badAmount, 2000.5]).toNumber())
  await ask('AppReceipt/UpdateStatus', { id: second, status: 0 })
  // Takes back the 999.9 only. The 0.1 stays, which is why the first bill ends at 1 and not at 0.
  await ask('AppReceiptYS/Del', { id: [rest] })
  await ask('AppReceipt/Del', { id: third })
  const after = await expectAgreement()
  expect(after.receivables.slice(0, 2).map((row: Any) => [row.id, row.status])).toEqual([
    [second, 0],
    [first, 1],
  ])
})

test('an edit of the remark changes the remark only', async () => {
  const fee = { messageMoney: 50, depositMoney: 100 }
  // The fees of 50 and 100 leave 850 of the 1000, and 60/40 of that is 510 and 340.
  const split = { ...forUnit, driverPrice: 340, comPanyPrice: 510, imgs: ['a.jpg', 'b.jpg'] }
  const id = await ask('AppCargo/AddCargoCollect', { ...cargo, isSetOrder: 2, ...fee, ...split })
  const before = await ask('AppCargo/GetDetail/GET', { Id: id })
  // What is read differs from what was sent: price is now the driver's 340, allPrice the 850 to be
  // shared, and the pictures are one text.
  expect(before).toMatchObject({ price: 340, comPanyPrice: 510, allPrice: 850, cargoMode: 2, img: 'a.jpg,b.jpg' })
  // Turns the answer back into a form: the full price, the driver's share from price, and the
  // pictures as a list. Only the remark is new, so the answer must stay equal in all else.
  const form = { ...before, price: 1000, driverPrice: before.price, imgs: before.img.split(','), remark: '小心轻放' }
  await ask('AppCargo/updateCargoOrder', form)
  expect(await ask('AppCargo/GetDetail/GET', { Id: id })).toEqual({ ...before, remark: '小心轻放' })

  await drive('DriverCargo/AddDriverOrderInfo', { cargoId: id })
  // The form still carries the status from before the cargo was taken, so it is out of date; with
  // 20 it is accepted.
  expect(await refusal('AppCargo/updateCargoOrder', form)).toBe('货源状态已变化，请刷新后再修改')
  await ask('AppCargo/updateCargoOrder', { ...form, status: 20, remark: '' })
})

test('a recorded order goes to the named driver; once it is settled nobody takes it away', async () => {
  const [driver] = await ask('AppCargo/GetAllsj', { pageIndex: 1, fullName: '' })
  expect(await refusal('AppCargo/AddCargoOrder', { ...cargo, isSetOrder: 1 })).toBe('请选择接单司机')
  // The id comes after the driver's fields, so that none of theirs can stand in for that of the
  // new cargo.
  const id = await ask('AppCargo/AddCargoOrder', { ...cargo, isSetOrder: 1, ...driver, id: 0 })
  const { cargoOrder, ...record } = await ask('AppCargo/GetDetail/GET', { Id: id })
  expect(record).toMatchObject({ status: 20, isSetOrder: 1, driverId: driver.driverId, carNumber: driver.carNumber })
  // The steps below are reported by the user bound to this driver; with anyone else they would be
  // refused.
  expect(driver.driverId).toBe(1)
  for (const orderStatus of [30, 40])
    await drive('DriverCargo/UpdateddriverInfo', { id: cargoOrder.id, createId: 1, orderStatus })
  await ask('AppMeet/Add', { orderId: cargoOrder.id, remark: '' })
  // With a payable the cargo can neither be deleted nor change its price, while a remark may still
  // be added.
  expect(await refusal('AppCargo/Del', { id })).toContain('已生成应付单')
  const form = { ...record, status: 50, price: 1000, driverPrice: 1000, imgs: [] }
  expect(await refusal('AppCargo/updateCargoOrder', { ...form, price: 900, driverPrice: 900 })).toContain(
    '已生成应付单',
  )
  await ask('AppCargo/updateCargoOrder', { ...form, remark: '补充说明' })
  await expectAgreement()
})

// Each case spoils one thing in the valid cargo: 900 and 100.01 exceed 1000 by a cent, 1e3x only
// begins like a number, 50 and 40 make 90, and a single stop has no end.
test.each([
  ['a fee and deposit above the freight', { messageMoney: 900, depositMoney: 100.01 }, '定金和信息费不能大于运费'],
  ['a freight that is none', { price: '1e3x' }, '请输入正确的运费'],
  ['shares that make no hundred', { ...forUnit, proportion: '50/40' }, '请输入正确的分成比例'],
  ['no place to unload', { cargoRoute: [point('深圳市', '宝安区')] }, '请选择装货地址和卸货地址'],
])('a cargo with %s is refused', async (_, more, text) =>
  expect(await refusal('AppCargo/AddAppCargo', { ...cargo, ...more })).toBe(text),
)

test('staff and drivers keep to their own desks', async () => {
  expect((await call(DRIVER, 'AppCargo/QueryPageList')).status).toBe(403)
  // The list of areas is open to drivers too, so the refusal above is about the path, not the
  // token.
  expect((await call(DRIVER, 'AppCommon/GetAllAreaInfo')).data.length).toBeGreaterThan(3000)
  // 70 and 20 make 90, and the refusal has to name the 100 that the shares must reach.
  expect(
    await refusal('AppCooperationUnits/InsertCommaddressInfo', {
      name: '甲',
      proportion: '70/20',
      contacts: '乙',
      contactsTel: '1',
    }),
  ).toContain('100')
  // Changes the person behind a token already in use; the refusal shows that rights are read at
  // each call.
  backend.find(users, STAFF)!.bindQmId = 4 // 财务
  expect(await refusal('AppCargo/UpdateCargoInfo', { ...cargo, id: 1 })).toBe('无权限访问')
})
