/*
 * These tests drive whole pages as the workshop and check how a chosen car is shown, read and
 * sent. Each one opens a page on a backend of its own, changes a record there before or after the
 * opening, and then taps and types by the labels on the screen. The outcome is read from the
 * page's text or route, or from the body of a sent request.
 */
import { expect, test } from 'vitest'
import { cars, pickedCar } from '#backend/workshop/cars/cars'
import { save } from '#backend/workshop/orders/orders'
import { bookings } from '#backend/workshop/reception/bookings'
import { receptions } from '#backend/workshop/reception/receptions'
import { openPage } from '#tests/openPage'

const PAGES = 'maintenance/pages'
/** 501 is the first car of 鹏程绿运车队. */
const [NEW_TRUCK, OTHERS] = [501, 510]

test.each(['workOrder/add', 'washCarOrder/add', 'meetcarinfo/add'])(
  '%s: a new truck without a plate is chosen like any other',
  async page => {
    const app = await openPage(`${PAGES}/${page}`, {
      as: 'workshop',
      // The car stays in the list and loses just its plate, so an empty `carNumber` must not be
      // taken for "no car chosen".
      prepare: ({ find }) => void (find(cars, NEW_TRUCK)!.carNumber = ''),
    })
    await app.tap('查找车辆')
    await app.type('客户名称', '鹏程绿运')
    await app.wait(500)
    await app.tap('.record-card', app.all('.record-card').length - 1)
    expect(app.text()).toMatch(/车辆信息 更换 .* 鹏程绿运车队/)
    expect(app.text()).not.toMatch(/查找车辆|请先选择车辆/)
    // The step to the labour list is tried on the two order pages alone.
    if (page === 'meetcarinfo/add') return
    await app.tap('工时项目')
    expect(app.route()).toBe(`${PAGES}/select/manhourinfoList`)
  },
)

test('a cancelled booking offers no other car', async () => {
  const app = await openPage(`${PAGES}/prebookinfo/detail?id=6014`, {
    as: 'workshop',
    prepare: ({ find }) => void (find(cars, find(bookings, 6014)!.customerCarId)!.carNumber = ''),
  })
  expect(app.find('.car-section button')).toBeNull()
})

test.each([
  ['workOrder/add?id=1', 'UpdateTotalOrderInfo'],
  ['washCarOrder/add?id=17', 'UpdateTotalOrderInfo'],
  ['meetcarinfo/add?id=3001', 'MeetCarinfo/Edit'],
])('%s: another car brings its customer along', async (address, call) => {
  const app = await openPage(`${PAGES}/${address}`, { as: 'workshop' })
  const { carNumber, customersId } = app.backend.find(cars, OTHERS)!
  await app.tap('修改')
  await app.tap('更换')
  await app.type('客户名称', carNumber)
  await app.wait(500)
  await app.tap('.record-card')
  await app.tap('保存')
  const body = JSON.stringify(app.sent(call)[0]!.body)
  // `\d*` also catches an empty phone, so a phone that was wiped fails the comparison below just
  // as one left from the former customer does.
  const phones = [...body.matchAll(/"phone":"(\d*)"/g)].map(([, phone]) => phone)
  const ids = [...body.matchAll(/"(?:customId|customersId)":(\d+)/g)].map(([, id]) => Number(id))
  const { phone } = pickedCar(app.backend, app.backend.find(cars, OTHERS)!)
  expect([...new Set(phones)]).toEqual([phone])
  expect(ids.filter(id => id !== customersId)).toEqual([])
})

test('a reception whose order a colleague has opened is only read from then on', async () => {
  const app = await openPage(`${PAGES}/meetcarinfo/add?id=3001`, { as: 'workshop' })
  await app.tap('修改')
  await app.type('进厂里程', '777')
  const { customCarId } = app.backend.find(receptions, 3001)!
  // The colleague's order goes straight into the backend while the page is still in editing;
  // `meetcarId` ties it to the reception.
  save(app.backend, { companyId: 1, workType: 1 }, {
    customerCarId: customCarId,
    repairerUser: '周海',
    serviceType: 1,
    receiveUser: 2,
    meetcarId: 3001,
    billingdate: '2026-12-25T10:00:00',
    itemlist: [
      {
        type: 1,
        projectId: 101,
        number: 1,
        unitPrice: 180,
      },
    ],
  } as never)
  await app.tap('保存')
  expect(app.text()).toMatch(/查看综合单$/)
})

test('a booking keeps the plate that the customer told, though the shop doesn’t know the car', async () => {
  const app = await openPage(`${PAGES}/prebookinfo/detail?id=6004`, { as: 'workshop' })
  const send = app.backend.fetch
  // The page has already loaded the booking, so the changed answer shows only once it asks again
  // after `leaveAndReturn`. Other requests pass untouched.
  app.backend.fetch = async request => {
    const reply = await send(request)
    if (!request.url.includes('Prebookinfo/GetDetail')) return reply
    const told = (await reply.json()) as { data: object }
    return Response.json({ ...told, data: { ...told.data, customerCarId: 0, carNumber: '粤B12345' } })
  }
  await app.leaveAndReturn()
  await app.tap('修改')
  expect(app.text()).toMatch(/车辆信息 更换 粤B12345/)
})
