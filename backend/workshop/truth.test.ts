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
