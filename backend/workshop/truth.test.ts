import { beforeEach, expect, test } from 'vitest'
import { createBackend, type Backend } from '#backend/index'
import { newToken } from '#backend/sessions'
import { sum } from '@/utils/money'

// oxlint-disable-next-line typescript/no-explicit-any -- replies of any call
type Any = any

const [OWNER, BRANCH] = [1, 8]
let backend: Backend
let me: number
beforeEach(() => {
  backend = createBackend()
  me = OWNER
})

/** "User/GetUserByName/GET" asks with the body in the address. */
async function call(path: string, body: object = {}): Promise<Any> {
  const [controller, action, asks] = path.split('/')
  const query = asks === 'GET' ? `?${new URLSearchParams(body as Record<string, string>)}` : ''
  const request = new Request(`http://local/workshop/api/${controller}/${action}${query}`, {
    method: asks === 'GET' ? 'GET' : 'POST',
    headers: { Authorization: `Bearer ${newToken('workshop', me)}` },
    body: asks === 'GET' ? undefined : JSON.stringify(body),
  })
  return (await backend.fetch(request)).json()
}
/** what an accepted call answers */
async function ask(path: string, body?: object): Promise<Any> {
  const { status, message, data } = await call(path, body)
  expect([path, status, status === 200 ? '' : message]).toEqual([path, 200, ''])
  return data
}
const refusal = async (path: string, body: object): Promise<string> => {
  const { status, message } = await call(path, body)
  return status === 200 ? 'accepted' : message
}
const all = async (path: string, body: object = {}): Promise<Any[]> =>
  (await ask(path, { ...body, pageIndex: 1, pageSize: 100_000 })).data
const total = (rows: Any[], field: string) => sum(rows.map(row => row[field])).toNumber()
const detail = (id: number) => ask('WorkOrder/GetTotalOrderDetail', { id })

/** Whatever has been done: what one page shows is what the others show. */
async function expectAgreement() {
  // stock: a part's count is the sum of its places, and what came in less what went out
  const stock = await all('Stockinfo/QueryStockinfoList')
  const counts = new Map(stock.map(row => [row.id, row.stockCountSy]))
  for (const { stockCountSy, itemlist } of stock) {
    expect(total(itemlist, 'stockCountSy')).toBe(stockCountSy)
    expect(stockCountSy).toBeGreaterThanOrEqual(0)
  }
  const offered = await all('AppPartinfo/QueryPartinfoList', { keyWord: '' })
  expect(offered.map(({ id, stockCount }) => [id, stockCount])).toEqual(offered.map(({ id }) => [id, counts.get(id)]))

  // purchases: open for what was bought less what came in
  const pending = await all('Stockinfo/GetDrStockentryList', { keyword: '' })
  const purchases = await all('Procure/QueryStockProcureList', { keyword: '' })
  for (const { id, storageStatus } of purchases) {
    const purchase = await ask('Procure/GetStockProcureDetail', { id })
    const { stockProcureitemList: lines, number, returnnum } = purchase
    const open = pending.filter(({ procureId }) => procureId === id)
    const came = total(lines, 'storageNumber')
    expect(total(open, 'drnumber')).toBe(number - came)
    expect([purchase.storageStatus, storageStatus]).toEqual(Array(2).fill(open.length ? (came ? 2 : 0) : 1))
    expect(returnnum).toBeLessThanOrEqual(came)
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
    const { porject, payInfo, jdinfo, ...order } = await detail(row.id)
    expect(bills.get(row.id)).toBe(row.totalPrices)
    const labour = porject.filter(({ type }: Any) => type === 1)
    const isOpen = order.workStatus < 4
    expect(toSend.some(({ id }) => id === row.id)).toBe(isOpen && labour.some(({ status }: Any) => status === 0))
    expect(short.some(({ id }) => id === row.id)).toBe(
      order.workStatus !== 6 && porject.some((line: Any) => line.type === 2 && line.partsStatus !== 1),
    )
    if ([4, 5, 7].includes(order.workStatus)) expect(building.some(({ workId }) => workId === row.id)).toBe(false)
    expect([!!payInfo, row.payStatus > 0]).toEqual(Array(2).fill(order.workStatus === 7))
    if (payInfo) expect(sum([total(payInfo.info, 'skPrice'), payInfo.gzPrice]).toNumber()).toBe(jdinfo.ssPrice)
    expect(credits.find(({ id }) => id === row.id)?.oweGzprice ?? 0).toBe(payInfo?.gzPrice ?? 0)
  }

  // credit: repaid and open; what a customer may still owe is the limit less all that is open
  for (const { oweGzprice, oweYsprice, owdSyprice } of credits)
    expect(sum([oweYsprice, owdSyprice]).toNumber()).toBe(oweGzprice)
  for (const customersId of new Set(credits.map(row => row.customersUserId))) {
    const customer = await ask('CommonApp/GetCustomersDetailById', { customersId })
    const open = total(
      credits.filter(row => row.customersUserId === customersId),
      'owdSyprice',
    )
    expect([customer.qT_gzuse, customer.qT_gzedsy]).toEqual([open, sum([customer.qT_Gzed, -open]).toNumber()])
  }
  return { orders, credits }
}

test('the morning agrees with itself, in the company and in a shop', async () => {
  expect((await expectAgreement()).orders.length).toBeGreaterThan(100)
  me = BRANCH
  expect((await expectAgreement()).orders.length).toBeGreaterThan(10)
})

test('an order goes from the quote to the bill, and only a remark changes when only that was edited', async () => {
  const order = await detail(3)
  const { porject } = order
  await ask('WorkOrder/UpdateTotalOrderInfo', { ...order, remarks: '等客户电话' })
  const after = await detail(3)
  expect(after).toEqual({ ...order, remarks: '等客户电话' })
  expect(porject.map(({ status }: Any) => status).filter((each: Any) => each !== undefined)).toEqual([
    0, 1, 2, 2, 3, 3, 5,
  ])
  expect(porject.map(({ partsStatus }: Any) => partsStatus).filter((each: Any) => each !== undefined)).toEqual([
    0, 1, 0, 2,
  ])
})

test('figures are counted from the orders', async () => {
  const period = { strCreateTime: '2000-01-01 00:00:00', endCreateTime: '2999-01-01 00:00:00' }
  for (me of [OWNER, BRANCH]) {
    const figures = await ask('ReportStatistics/GetWorkOrderDaily', period)
    const rows = (await all('WorkOrder/WorkOrderList')).filter(({ workStatus }) => workStatus !== 6)
    const washes = rows.filter(({ workType }) => workType === 6).length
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
  const booked = await ask('Prebookinfo/GetDetail?Id=6004')
  const { itemlist } = await ask('Prebookinfo/PrebookProjectDetail', { id: booked.pbprojectId })
  const taken = {
    ...{ customCarId: booked.customerCarId, hostUserId: 2, inMileage: 12_000, meetcarTime: '2026-12-25 10:00:00' },
    ...{ prebookId: 6004, img: '', inExamine: '[]', outExamine: '[]', eCUCheck: '[]' },
  }
  const meetcarId = await ask('MeetCarinfo/Add', taken)
  expect(await refusal('MeetCarinfo/Add', taken)).toBe('该预约已开单，不能重复开单')
  expect(await refusal('Prebookinfo/Edit', { ...booked, remark: 'x' })).toBe('该预约已开单，不能修改')
  const order = {
    ...{ meetcarId, customerCarId: booked.customerCarId, repairerUser: '老周', receiveUser: 2, serviceType: 1 },
    ...{ billingdate: '2026-12-25 10:05:00', itemlist: itemlist.map((line: Any) => ({ ...line, discount: 100 })) },
  }
  const id = await ask('WorkOrder/SaveTotalOrderInfo', order)
  expect(await refusal('WashCarOrder/Add', order)).toBe('该接车单已开单，不能重复开单')
  expect(await refusal('WorkOrder/SaveTotalOrderInfo', { ...order, meetcarId: 0, prebookId: 6004 })).toContain('已开单')
  const links = { workOrderId: id, workOrderNo: (await detail(id)).workOrderNo }
  expect(await ask('MeetCarinfo/GetDetail', { id: meetcarId })).toMatchObject({ ...links, prebookId: 6004 })
  expect(await ask('Prebookinfo/GetDetail?Id=6004')).toMatchObject({ ...links, meetCarId: meetcarId, status: 3 })
  const opened = async (status: number) =>
    (await all('Prebookinfo/QueryPrebookinfoList', { status })).map(row => row.id)
  expect([await opened(3), await opened(0)]).toEqual([
    expect.arrayContaining([6004]),
    expect.not.arrayContaining([6004]),
  ])

  await ask('WorkOrder/CancelOrderInfo', { id, cancelReason: '改天再来' })
  expect(await ask('MeetCarinfo/GetDetail', { id: meetcarId })).toMatchObject({ workOrderId: 0 })
  await ask('WashCarOrder/Add', order)
  expect(await ask('MeetCarinfo/GetDetail', { id: meetcarId })).toMatchObject({ workOrderType: 2 })
})
