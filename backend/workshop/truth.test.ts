/*
 * Checks the workshop backend through its own API: the tests act as a client would and then
 * compare what different pages say about the same facts. `expectAgreement` is the core, a set of
 * cross-checks on stock, purchases, orders and credit that must hold after whatever was done. The
 * tests start from the records that the story has made and name them by fixed ids, such as order 3
 * or booking 6004. Each test gets a backend of its own, so none depends on what another has
 * changed. The variable `me` decides on whose behalf the next call is made.
 */
import { beforeEach, expect, test } from 'vitest'
import { createBackend, type Backend } from '#backend/index'
import { newToken } from '#backend/sessions'
import { asking, total, type Any } from '#tests/asking'
import { sum } from '@/utils/money'

/**
 * Ids of two accounts: one of the company, one of another shop that can't see the company's order
 * 1.
 */
const [OWNER, BRANCH] = [1, 8]
let backend: Backend
let me: number
// Tests change both the data and `me`, so both are set anew before each.
beforeEach(() => {
  backend = createBackend()
  me = OWNER
})

/**
 * The arrow function matters: the helpers are made once, before `backend` has a value, and must
 * look up `backend` and `me` when called. That is also what lets a test switch accounts halfway.
 */
const { call, ask, refusal, all } = asking('workshop', () => ({ backend, token: newToken('workshop', me) }))
const detail = (id: number) => ask('WorkOrder/GetTotalOrderDetail', { id })

/** Whatever has been done: what one page shows is what the others show. */
async function expectAgreement() {
  // stock: a part's count is the sum of its places, and what came in less what went out
  const stock = await all('Stockinfo/QueryStockinfoList')
  // Kept by part id, to be compared below with the list that offers parts for an order.
  const counts = new Map(stock.map(row => [row.id, row.stockCountSy]))
  for (const { stockCountSy, itemlist } of stock) {
    expect(total(itemlist, 'stockCountSy')).toBe(stockCountSy)
    expect(stockCountSy).toBeGreaterThanOrEqual(0)
  }
  const offered = await all('AppPartinfo/QueryPartinfoList', { keyWord: '' })
  // The offered parts are set against the same ids with the counts of the stock page, so a part
  // that is missing there fails too.
  expect(offered.map(({ id, stockCount }) => [id, stockCount])).toEqual(offered.map(({ id }) => [id, counts.get(id)]))

  // purchases: open for what was bought less what came in
  const pending = await all('Stockinfo/GetDrStockentryList', { keyword: '' })
  const purchases = await all('Procure/QueryStockProcureList', { keyword: '' })
  for (const { id, storageStatus } of purchases) {
    const purchase = await ask('Procure/GetStockProcureDetail', { id })
    const { stockProcureitemList: lines, number, returnnum } = purchase
    // The list of pending goods has rows for single purchase lines; here they are gathered by
    // purchase.
    const open = pending.filter(({ procureId }) => procureId === id)
    const came = total(lines, 'storageNumber')
    expect(total(open, 'drnumber')).toBe(number - came)
    // 0 means nothing came, 2 a part and 1 all. Purchase 802 has 14 of 44, so 30 are open and both
    // pages must say 2.
    expect([purchase.storageStatus, storageStatus]).toEqual(Array(2).fill(open.length ? (came ? 2 : 0) : 1))
    expect(returnnum).toBeLessThanOrEqual(came)
    // Not an equality, because pieces may have been used: of 10 that came, with 5 handed out and 2
    // sent back, 8 remain by this sum but only 3 can still be returned.
    expect(came - returnnum).toBeGreaterThanOrEqual(
      total(await all('Procure/GetProcureItmesList', { procureId: id }), 'returnNumber'),
    )
  }

  // orders: the state follows from the work, a bill is what was paid and what is owed
  const orders = await all('WorkOrder/WorkOrderList')
  const bills = new Map((await all('WorkOrder/WorkOrderPayPageList')).map(row => [row.id, row.ySprice]))
  const credits = await all('Financialowe/QueryfinancialoweList', { keyword: '' })
  const short = await all('WorkOrderPart/QueryPageList')
  const toSend = await all('WorkorderBuild/SendWorkorderList')
  const building = await all('WorkorderBuild/QueryWorkorderBuildList', { buildStatus: '0,1,2,3' })
  for (const row of orders) {
    // Takes the lines, payment and settlement out of the detail; `order` keeps the other fields.
    const { porject, payInfo, jdinfo, ...order } = await detail(row.id)
    expect(bills.get(row.id)).toBe(row.totalPrices)
    const labour = porject.filter(({ type }: Any) => type === 1)
    // A wash is worked on until it is done, paid or not.
    const isOpen = order.workStatus < 4 || (order.workType === 6 && order.workStatus !== 6)
    // An order waits for dispatch exactly if it is open and has a labour line that nobody was sent
    // to. A line that was turned down has status 5 and doesn't count.
    expect(toSend.some(({ id }) => id === row.id)).toBe(isOpen && labour.some(({ status }: Any) => status === 0))
    // Parts can be outstanding on any order that isn't cancelled, even a paid one. Status 1 means
    // handed out in full, so a line that was served in part still counts.
    expect(short.some(({ id }) => id === row.id)).toBe(
      order.workStatus !== 6 && porject.some((line: Any) => line.type === 2 && line.partsStatus !== 1),
    )
    // Checked in one direction only: a closed order has no task in progress, but an open one need
    // not have any.
    if (!isOpen) expect(building.some(({ workId }) => workId === row.id)).toBe(false)
    // Payment details, a payment status and work status 7 come together or not at all.
    expect([!!payInfo, row.payStatus > 0]).toEqual(Array(2).fill(order.workStatus === 7))
    // `sum` is used instead of `+` because amounts such as 100.3 don't add up exactly as
    // floating-point numbers.
    if (payInfo) expect(sum([total(payInfo.info, 'skPrice'), payInfo.gzPrice]).toNumber()).toBe(jdinfo.ssPrice)
    // A credit goes by its order's id. An order without one must show none in its payment either,
    // hence the zeros.
    expect(credits.find(({ id }) => id === row.id)?.oweGzprice ?? 0).toBe(payInfo?.gzPrice ?? 0)
  }

  // credit: repaid and open; what a customer may still owe is the limit less all that is open
  for (const { oweGzprice, oweYsprice, owdSyprice } of credits)
    expect(sum([oweYsprice, owdSyprice]).toNumber()).toBe(oweGzprice)
  // A customer may have several credits, so the set asks for each customer once and the open
  // amounts are added up.
  for (const customersId of new Set(credits.map(row => row.customersUserId))) {
    const customer = await ask('CommonApp/GetCustomersDetailById', { customersId })
    const open = total(
      credits.filter(row => row.customersUserId === customersId),
      'owdSyprice',
    )
    expect([customer.qT_gzuse, customer.qT_gzedsy]).toEqual([open, sum([customer.qT_Gzed, -open]).toNumber()])
  }
  // Returned so that a test can look at single credits or compare everything before and after.
  return { orders, credits }
}

test('the morning agrees with itself, in the company and in a shop', async () => {
  // The lower bounds keep the checks from passing on empty lists, where every loop would succeed.
  expect((await expectAgreement()).orders.length).toBeGreaterThan(100)
  me = BRANCH
  expect((await expectAgreement()).orders.length).toBeGreaterThan(10)
})

test('an order goes from the quote to the bill, and only a remark changes when only that was edited', async () => {
  // Order 3 has its labour in many states and its parts handed out in part, so a save that rebuilt
  // the lines would show at once.
  const order = await detail(3)
  const { porject } = order
  // The whole order is sent back, as an edit page would do. The save must recognise the lines as
  // unchanged and leave tasks and issued parts alone.
  await ask('WorkOrder/UpdateTotalOrderInfo', { ...order, remarks: '等客户电话' })
  const after = await detail(3)
  expect(after).toEqual({ ...order, remarks: '等客户电话' })
  // Only labour lines carry this status. In order: not sent, sent, in work, interrupted (also 2),
  // finished, passed (also 3) and turned down.
  expect(porject.map(({ status }: Any) => status).filter((each: Any) => each !== undefined)).toEqual([
    0, 1, 2, 2, 3, 3, 5,
  ])
  // The second part was handed out in full (1) and the fourth only 1 of 2 (2).
  expect(porject.map(({ partsStatus }: Any) => partsStatus).filter((each: Any) => each !== undefined)).toEqual([
    0, 1, 0, 2,
  ])
})

test('figures are counted from the orders', async () => {
  // Wide enough to take in every order, so the figures can be compared with the unfiltered list.
  const period = { strCreateTime: '2000-01-01 00:00:00', endCreateTime: '2999-01-01 00:00:00' }
  // The loop assigns to the outer `me`, so the calls inside run as that account.
  for (me of [OWNER, BRANCH]) {
    const figures = await ask('ReportStatistics/GetWorkOrderDaily', period)
    const rows = (await all('WorkOrder/WorkOrderList')).filter(({ workStatus }) => workStatus !== 6)
    const washes = rows.filter(({ workType }) => workType === 6).length
    // Money counts only for settled and paid orders, states 5 and 7, while the numbers of washes,
    // repairs and cars also include open ones. A car that came twice counts once.
    expect(figures).toEqual({
      ssPrice: total(
        rows.filter(({ workStatus }) => workStatus === 5 || workStatus === 7),
        'totalPrices',
      ),
      ycCount: washes,
      jcCount: rows.length - washes,
      pCuCount: new Set(rows.map(({ carNumber }) => carNumber)).size,
    })
    expect(figures.ycCount).toBeGreaterThan(5)
  }
})

test('a booking leads to a reception, and that to an order; each once, and they know each other', async () => {
  // 6004 is the first booking of the story that is still open and has neither a reception nor an
  // order.
  const booked = await ask('Prebookinfo/GetDetail?Id=6004')
  const { itemlist } = await ask('Prebookinfo/PrebookProjectDetail', { id: booked.pbprojectId })
  const taken = {
    ...{ customCarId: booked.customerCarId, hostUserId: 2, inMileage: 12_000, meetcarTime: '2026-12-25 10:00:00' },
    ...{ prebookId: 6004, img: '', inExamine: '[]', outExamine: '[]', eCUCheck: '[]' },
  }
  const meetcarId = await ask('MeetCarinfo/Add', taken)
  // The reception has used up the booking, so it can be neither received again nor edited.
  expect(await refusal('MeetCarinfo/Add', taken)).toBe('该预约已开单，不能重复开单')
  expect(await refusal('Prebookinfo/Edit', { ...booked, remark: 'x' })).toBe('该预约已开单，不能修改')
  // A discount of 100 means the full price; 85 would charge 85 percent.
  const order = {
    ...{ meetcarId, customerCarId: booked.customerCarId, repairerUser: '老周', receiveUser: 2, serviceType: 1 },
    ...{ billingdate: '2026-12-25 10:05:00', itemlist: itemlist.map((line: Any) => ({ ...line, discount: 100 })) },
  }
  const id = await ask('WorkOrder/SaveTotalOrderInfo', order)
  // Both kinds of order share one rule: the same body is refused as a wash, because the reception
  // already has its repair order.
  expect(await refusal('WashCarOrder/Add', order)).toBe('该接车单已开单，不能重复开单')
  // Leaving out the reception and naming the booking directly doesn't get round the rule.
  expect(await refusal('WorkOrder/SaveTotalOrderInfo', { ...order, meetcarId: 0, prebookId: 6004 })).toContain('已开单')
  const links = { workOrderId: id, workOrderNo: (await detail(id)).workOrderNo }
  expect(await ask('MeetCarinfo/GetDetail', { id: meetcarId })).toMatchObject({ ...links, prebookId: 6004 })
  expect(await ask('Prebookinfo/GetDetail?Id=6004')).toMatchObject({ ...links, meetCarId: meetcarId, status: 3 })
  // The booking must turn up under state 3 and also be gone from state 0.
  const opened = async (status: number) =>
    (await all('Prebookinfo/QueryPrebookinfoList', { status })).map(row => row.id)
  expect([await opened(3), await opened(0)]).toEqual([
    expect.arrayContaining([6004]),
    expect.not.arrayContaining([6004]),
  ])

  // Cancelling releases the reception, so the same body that was refused as a wash above is now
  // accepted.
  await ask('WorkOrder/CancelOrderInfo', { id, cancelReason: '改天再来' })
  expect(await ask('MeetCarinfo/GetDetail', { id: meetcarId })).toMatchObject({ workOrderId: 0 })
  await ask('WashCarOrder/Add', order)
  expect(await ask('MeetCarinfo/GetDetail', { id: meetcarId })).toMatchObject({ workOrderType: 2 })
})

const at = '2026-03-05 10:00:00'
const lineOf = (order: Any, name: string) => order.porject.find(({ projectName }: Any) => projectName === name)

test('a job for two builders is interrupted, turned down, done again and passed', async () => {
  const { id: line } = lineOf(await detail(1), '减速器油更换')
  // The space is deliberate: the list must come back as `3,4`.
  const items = [{ id: line, builderUser: '3, 4' }]
  await ask('WorkorderBuild/SendWorkOrder', { workOrderId: 1, items })
  // Fetched anew on each call, so that `becomes` sees the state after the last step.
  const sheet = async () => (await ask('WorkorderBuild/WorkorderBuildDetail/GET', { id: 1 })).project[0]
  // Read once and used to the end: the task keeps its id through interruption, rejection and a
  // second run.
  const { buildId } = await sheet()
  const task = { id: [buildId] }
  const becomes = async (state: object) => expect(await sheet()).toMatchObject(state)
  await becomes({ projectId: line, buildStatus: 0, buildUserId: '3,4', builderUserName: '郭志军,程亚洲' })
  await ask('WorkorderBuild/StartBuildBatch', task)
  // A task that is in work can't be started again, though after an interruption it can.
  expect(await refusal('WorkorderBuild/StartBuildBatch', task)).toContain('不能开工')
  expect(await detail(1)).toMatchObject({ workStatus: 3 })
  await ask('WorkorderBuild/BreakBuild', { workId: 1, buildIds: [buildId], remark: '等待配件' })
  await becomes({ buildStatus: 3, returnReason: '等待配件' })
  await ask('WorkorderBuild/StartBuildBatch', task)
  // Whoever is on it isn't disturbed by a save that sends the same again.
  await ask('WorkorderBuild/AgainBuildBatch', [{ id: buildId, builderUser: '3,4' }])
  // The restart has cleared the reason for the interruption.
  await becomes({ buildStatus: 1, returnReason: '' })
  // Only finished work can be checked, so this comes before the task is completed.
  expect(await refusal('WorkorderBuild/QualityBatch', { ...task, qualityStatus: 1 })).toContain('不能质检')
  await ask('WorkorderBuild/CompleteOrderBatch', task)
  const waits = async () => (await all('WorkorderBuild/QualityTaskList')).some(({ workId }) => workId === 1)
  expect(await waits()).toBe(true)
  await ask('WorkorderBuild/QualityBatch', { ...task, qualityStatus: 2, returnReason: '漏油' })
  // After a rejection the task itself still counts as finished (4); that it was turned down shows
  // only in `qualityStatus` and in the order line's status 5.
  await becomes({ buildStatus: 4, qualityStatus: 2, returnReason: '漏油' })
  expect([await waits(), lineOf(await detail(1), '减速器油更换').status]).toEqual([false, 5])
  await expectAgreement()
  // The rejected task starts again without being sent anew, and then has to pass the check a
  // second time.
  await ask('WorkorderBuild/StartBuildBatch', task)
  await ask('WorkorderBuild/CompleteOrderBatch', task)
  await ask('WorkorderBuild/QualityBatch', { ...task, qualityStatus: 1, returnReason: '' })
  await becomes({ buildStatus: 4, qualityStatus: 1, returnReason: '' })
  await ask('WorkOrder/CompleteWorkOrder', { id: 1 })
  await expectAgreement()
})

test('a wash that is paid first is still to be dispatched, done and checked, and stays paid', async () => {
  // Order 17 is a wash that was opened and never sent to anyone.
  const id = 17
  await ask('WorkOrder/StatementWorkOrder', { workOrderId: id })
  const { jdinfo, porject } = await detail(id)
  const itemlist = [{ payAcount: '', skPrice: jdinfo.ssPrice, sktype: 1 }]
  await ask('BakPay/AddSell', { orderId: id, itemlist, skTime: at, skUserId: 2 })
  // The order is now paid, state 7, yet must still be listed for dispatch, because a wash stays
  // open until it is done.
  await expectAgreement()
  const [job] = porject
  await ask('WorkorderBuild/SendWorkOrder', { workOrderId: id, items: [{ id: job.id, builderUser: '3' }] })
  // Tells whether this order has a task in the given build states, so the two calls show it move
  // from one group to the other.
  const tasks = async (buildStatus: string) =>
    (await all('WorkorderBuild/QueryWorkorderBuildList', { buildStatus })).some(({ workId }) => workId === id)
  const buildIds = (await ask('WorkorderBuild/WorkorderBuildDetail/GET', { id })).project.map(
    ({ buildId }: Any) => buildId,
  )
  await ask('WorkorderBuild/StartBuildBatch', { id: buildIds })
  expect([await tasks('0,1,2,3'), await tasks('4')]).toEqual([true, false])
  await ask('WorkorderBuild/CompleteOrderBatch', { id: buildIds })
  expect([await tasks('0,1,2,3'), await tasks('4')]).toEqual([false, true])
  await ask('WorkorderBuild/QualityBatch', { id: buildIds, qualityStatus: 1, returnReason: '' })
  // Work on a paid wash must not set the order back to an earlier state.
  expect(await detail(id)).toMatchObject({ workStatus: 7 })
  await expectAgreement()
})

test('nobody works on an order that is cancelled', async () => {
  const { id } = lineOf(await detail(1), '减速器油更换')
  // The line is sent first, so the cancelled order has a task that must vanish from the builders'
  // list.
  await ask('WorkorderBuild/SendWorkOrder', { workOrderId: 1, items: [{ id, builderUser: '3' }] })
  await ask('WorkOrder/CancelOrderInfo', { id: 1, cancelReason: '' })
  await expectAgreement()
})

test('10 are bought and come in twice, 5 are used from both, 2 go back: everywhere 3 are left', async () => {
  // The story leaves this part out of the opening stock, so all pieces below stem from this one
  // purchase.
  const SOLD_OUT = 1003
  const left = async () => (await all('Stockinfo/QueryStockinfoList', { keyword: '电机控制器' }))[0].stockCountSy
  expect(await left()).toBe(0)
  const bought = { partId: SOLD_OUT, number: 10, entryprice: 2150, taxRate: 13, carNumber: '' }
  const purchase = { supplierId: 1, userId: 6, categoryId: 1, procureTime: at, itemlist: [bought] }
  const procureId = await ask('Procure/Add', purchase)
  // Gives undefined once everything has come, because the purchase then has no pending row.
  const pending = async () => (await all('Stockinfo/GetDrStockentryList')).find(row => row.procureId === procureId)
  // The id of a pending row is that of the purchase line, which the goods are booked against.
  const { id: procureitemId } = await pending()
  const comes = (noStorageNumber: number, aepotinfoId: number) => [
    { id: procureId, entryuserId: 6, entrytime: at, aepotinfoId, rukuinfo: [{ procureitemId, noStorageNumber }] },
  ]
  await ask('Stockinfo/PlProcureStockentry', comes(4, 1))
  expect(await pending()).toMatchObject({ drnumber: 6 })
  expect(await refusal('Stockinfo/PlProcureStockentry', comes(7, 2))).toContain('超出待入库数量6')
  // Together they are too many: then none of them comes.
  expect(await refusal('Stockinfo/PlProcureStockentry', [...comes(4, 1), ...comes(4, 2)])).toContain('超出待入库数量2')
  await ask('Stockinfo/PlProcureStockentry', comes(6, 2))
  expect([await left(), await pending()]).toEqual([10, undefined])
  await expectAgreement()

  const order = await detail(13)
  // The order needed one piece; it is raised to 5 so that no single batch choice of 4 is enough
  // for it.
  const need = { ...lineOf(order, '电机控制器'), number: 5 }
  const { id: orderId, addporject } = order
  const changed = (porject: Any[]) => ({ id: orderId, addporject, porject })
  const porject = order.porject.map((line: Any) => (line.id === need.id ? need : line))
  await ask('WorkOrder/UpdateTotalOrderInfo', changed(porject))
  const asked = { workOrderId: 13, id: String(need.id) }
  const batches = await ask('WorkOrderPart/WorkOrderPartReceiveList', asked)
  // The numbers go by the order of the batches that were offered.
  const issue = (numbers: number[]) => ({
    ...{ workOrderId: 13, receiveUserId: 4, exportuserId: 6, exporttime: at, receiveTime: at },
    items: batches.map((row: Any, index: number) => ({ ...row, exportNumber: numbers[index] })),
  })
  // 4 + 2 is one more than the 5 needed, though the stock would allow it.
  expect(await refusal('WorkOrderPart/PartsExpor', issue([4, 2]))).toContain('不能超过待领取数量：5')
  await ask('WorkOrderPart/PartsExpor', issue([4, 1]))
  // All 5 have been handed out, so even one more is refused.
  expect(await refusal('WorkOrderPart/PartsExpor', issue([0, 1]))).not.toBe('accepted')
  // One request gave two stock-outs, because each belongs to a single warehouse: 4 from the first
  // and 1 from the second.
  const given = (await all('WorkOrderPart/GetPartExportList')).filter(row => row.project[0].partName === '电机控制器')
  expect(given.map(row => [row.exportstockId, row.project[0].number]).sort()).toEqual([
    [1, 4],
    [2, 1],
  ])
  // Once parts are handed out, the order can't be cancelled and their line can't be removed, or
  // the goods would be gone without an order to show for them.
  expect(await refusal('WorkOrder/CancelOrderInfo', { id: 13, cancelReason: '' })).toContain('已领料')
  const without = porject.filter(({ id }: Any) => id !== need.id)
  expect(await refusal('WorkOrder/UpdateTotalOrderInfo', changed(without))).toContain('已领料，不能删除')

  const [batch] = await all('Procure/GetProcureItmesList', { procureId })
  const back = {
    procureId,
    userId: 6,
    returnType: 1,
    returnTime: at,
    itemlist: [{ ...batch, returnPrice: 2150, number: 2 }],
  }
  const id = await ask('Procure/AddReturnOrder', back)
  // Planning a return doesn't move the goods yet: 10 less the 5 handed out. The amount below is 2
  // × 2150 = 4300.
  expect(await left()).toBe(5)
  expect(await ask('Procure/GetNoReturnItmesList/GET', { id })).toMatchObject({ number: 2, amount: 4300 })
  // Now the 2 pieces leave, which can happen once, and the stock falls to 3.
  await ask('Procure/AddReturnExpor', { id })
  expect(await refusal('Procure/AddReturnExpor', { id })).toContain('不能重复出库')
  expect(await ask('Procure/GetNoReturnItmesList/GET', { id })).toBe(null)
  expect(await left()).toBe(3)
  // A return doesn't reopen the purchase: it stays at 1, fully received.
  expect(await ask('Procure/GetStockProcureDetail', { id: procureId })).toMatchObject({
    storageStatus: 1,
    returnnum: 2,
  })
  await expectAgreement()
})

test('a bill of 300.30 is paid in cash, by transfer and later; and only once', async () => {
  const customersId = (await detail(5)).customId
  // What the customer may still put on credit, asked anew on each call.
  const mayOwe = async () => (await ask('CommonApp/GetCustomersDetailById', { customersId })).qT_gzedsy
  const before = await mayOwe()
  // 100 in cash and 100.30 by transfer; with the 100 on credit that makes 300.30.
  const itemlist = [
    { payAcount: '', skPrice: 100, sktype: '1' },
    { payAcount: '', skPrice: 100.3, sktype: '4' },
  ]
  const later = { gzPrice: 100, gzUserId: customersId, hkTime: '2026-09-01 10:00:00' }
  const receipt = { orderId: 5, itemlist, ...later, skTime: at, skUserId: 7 }
  // Each case spoils one field of a good receipt: a cent too much, a negative payment hidden in a
  // total that is still right, an unknown kind of payment, too much credit and a negative credit.
  // The million also misses the total, so its message shows that the limit is checked first.
  for (const [wrong, message] of [
    [{ gzPrice: 100.01 }, '必须等于应收金额300.3元'],
    [{ itemlist: [...itemlist, { skPrice: 50, sktype: 1 }, { skPrice: -50, sktype: 1 }] }, '请输入正确的收款金额'],
    [{ itemlist: [{ ...itemlist[0], sktype: 99 }] }, '请选择收款方式'],
    [{ gzPrice: 1e6 }, '超出挂账额度'],
    [{ gzPrice: -100 }, '请输入正确的挂账金额'],
  ] as const)
    expect(await refusal('BakPay/AddSell', { ...receipt, ...wrong })).toContain(message)
  // The untouched receipt is still accepted, so none of the refused ones has left a payment
  // behind.
  await ask('BakPay/AddSell', receipt)
  expect(await refusal('BakPay/AddSell', receipt)).toBe('工单已收款，不能重复收款')
  expect(await mayOwe()).toBe(before - 100)
  await expectAgreement()

  const repay = (ssPrice: number) => ({
    ...{ oweList: [{ oweId: 5, ssPrice }], skUserId: 7, skTime: at },
    itemlist: [{ payAcount: '', skPrice: ssPrice, sktype: 1 }],
  })
  await ask('BakPay/AddGz', repay(40))
  // 100 less the 40 repaid leaves 60, and a single cent more is refused.
  expect(await refusal('BakPay/AddGz', repay(60.01))).toContain('不能大于待核销金额60元')
  const { credits } = await expectAgreement()
  expect(credits.find(({ id }) => id === 5)).toMatchObject({ oweYsprice: 40, owdSyprice: 60 })
  // A repayment frees the limit by the same amount: 100 used, 40 given back.
  expect(await mayOwe()).toBe(before - 60)
  // Undoing goes backwards: the settlement waits for the payment to be undone, and that is barred
  // once a credit has been partly repaid.
  expect(await refusal('WorkorderSettle/CancelWorkOrderSettle', { workOrderId: 5 })).toContain('请先撤销收款')
  expect(await refusal('WorkorderSettle/CancleWorkOrder', { workOrderId: 5 })).toContain('挂账已有还款')

  // What was undone can be done anew.
  await ask('WorkorderSettle/CancleWorkOrder', { workOrderId: 7, skRemark: '' })
  await ask('WorkorderSettle/CancelWorkOrderSettle', { workOrderId: 7 })
  expect(await detail(7)).toMatchObject({ workStatus: 4, payInfo: null, jdinfo: { gSprice: 12.5 } })
  await expectAgreement()
})

test('a settlement is rounded to the cent, and its discount ends at the bill', async () => {
  const agreed = { workOrderId: 2, gSprice: 0, pJprice: 0, taxation: 0, invoice: 0, jDtime: at }
  // The decimals come from the line of 33.33 × 3 at 85 percent, 84.9915. The total before
  // settlement is not rounded.
  expect((await detail(2)).ySprice).toBe(834.9915)
  expect(await refusal('WorkOrder/StatementWorkOrder', { ...agreed, allDiscounts: 835 })).toBe('本单最多优惠834.9915元')
  expect(await refusal('WorkOrder/StatementWorkOrder', { ...agreed, allDiscounts: -5 })).toBe('请输入正确的金额')
  // 834.9915 + 10.01 − 5 = 840.0015, which is settled as 840.
  await ask('WorkOrder/StatementWorkOrder', { ...agreed, gSprice: 10.01, allDiscounts: 5 })
  expect(await detail(2)).toMatchObject({ workStatus: 5, jdinfo: { ssPrice: 840, managePrice: 10.01 } })
  expect(await refusal('WorkOrder/StatementWorkOrder', agreed)).toContain('不能结单')
  await expectAgreement()
})

test('two colleagues who run one stock-out take it out once, and no more than there is', async () => {
  // `call` gives the whole reply, so a refusal can be read beside a success.
  const take = () => call('Stockexport/AddRk', { id: 9005 })
  // Both requests are sent before either is awaited, and exactly the first may win.
  const [first, second] = await Promise.all([take(), take()])
  expect([first.status, second.message]).toEqual([200, '该出库单已出库，不能重复出库'])
  // The stock-out asks for 99, more than there is. It takes what is left, and the stock ends at 0
  // instead of below.
  expect(first.data).toMatchObject({ itemlist: [{ partName: '玻璃水', stockCountSy: 0 }] })
  await expectAgreement()
})

test('what would be wrong is refused, and changes nothing; another shop sees nothing of it', async () => {
  const before = await expectAgreement()
  const [one, paid, car] = [
    await detail(1),
    await detail(7),
    { carNumber: '粤BD55555', customName: '新客户', phone: '13800000000' },
  ]
  const [line] = one.porject
  // Sends the order with its first line only, changed in one field.
  const changed = (more: object) => ({ ...one, porject: [{ ...line, ...more }] })
  // The path stands on both sides of the comparison, so a failure names the request that caused
  // it. Order 7 is sent back unchanged: being paid is reason enough to refuse it.
  for (const [path, body, message] of [
    ['WorkOrder/UpdateTotalOrderInfo', changed({ unitPrice: -1 }), '单价不能小于0'],
    ['WorkOrder/UpdateTotalOrderInfo', changed({ number: 0 }), '数量必须大于0'],
    ['WorkOrder/UpdateTotalOrderInfo', changed({ projectId: 9999 }), '不存在'],
    ['WorkOrder/UpdateTotalOrderInfo', changed({ builderUser: '10' }), '不在本店'],
    ['WorkOrder/UpdateTotalOrderInfo', paid, '工单已收款，不能修改'],
    ['WorkOrder/ConfirmOrderquote', { id: 4 }, '不能确认报价'],
    ['WorkOrder/ReWorkOrder', { id: 5 }, '不能返工'],
    ['WorkOrder/BuildOrder', { id: 6 }, '工单已取消，不能施工'],
    ['WorkOrder/CancelOrderInfo', { id: 4 }, '不能取消'],
    ['WorkOrder/BuildOrder', { id: 9999 }, '工单不存在'],
    ['AppShopCustomersCar/Add', { ...car, carNumber: one.carNumber }, '已存在'],
    ['AppShopCustomersCar/Add', { ...car, phone: '1380000000' }, '请输入正确的手机号'],
    ['WorkorderBuild/SendWorkOrder', { workOrderId: 1, items: [{ id: line.id, builderUser: '' }] }, '请选择施工人'],
  ] as const)
    expect([path, await refusal(path, body)]).toEqual([path, expect.stringContaining(message)])
  // Orders and credits must equal those from before, so none of the refused requests left half a
  // change.
  expect(await expectAgreement()).toEqual(before)

  me = BRANCH
  // For another shop the order is simply not there: reading gives null, and acting on it is
  // answered as for an unknown id, not as forbidden.
  expect(await detail(1)).toBe(null)
  expect(await refusal('WorkOrder/CompleteWorkOrder', { id: 1 })).toBe('工单不存在')
  expect(await refusal('WorkorderBuild/StartBuildBatch', { id: [7001] })).toBe('该施工任务不存在')
  me = 3 // a builder
  expect(await refusal('AppShopCustomersCar/Add', car)).toBe('无权限访问')
  expect(await refusal('WorkOrder/CancelOrderInfo', { id: 17, cancelReason: '' })).toBe('无权限访问')
  // The same builder may cancel order 2 but not the wash 17, so the permission depends on the
  // order as well as on the account.
  await ask('WorkOrder/CancelOrderInfo', { id: 2, cancelReason: '' })
})
