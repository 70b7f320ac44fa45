import { expect, test } from 'vitest'
import { cars } from '#backend/workshop/cars/cars'
import { labour } from '#backend/workshop/orders/catalogue'
import { receptions } from '#backend/workshop/reception/receptions'
import { openPage, type TestApp } from '#tests/openPage'
import { device, setPrePage } from '@/runtime'
import type { InspectionItem } from '../../api/reception'
import { charged } from '../../components/order/lines'

const PAGE = 'maintenance/pages/meetcarinfo/add'
const stored = ({ backend, query }: TestApp, id = Number(query().id)) => backend.find(receptions, id)!
const lists = (text: string) => JSON.parse(text) as InspectionItem[]
async function tap(app: TestApp, ...texts: string[]) {
  for (const text of texts) await app.tap(text)
}
async function fillIn(app: TestApp) {
  await tap(app, '查找车辆', '.record-card', '接待人员', '温晓玲')
  await app.type('进厂里程', '12345')
}

test('a car is taken in: who, how far it has run, what the walk around it finds, and photos', async () => {
  const app = await openPage(PAGE, { as: 'workshop' })
  const missing = async (problem: string, ...next: string[]) => {
    await tap(app, '保存')
    expect(app.text()).toContain(problem)
    await tap(app, ...next)
  }
  await missing('请选择车辆', '查找车辆', '.record-card')
  await missing('接待人员不能为空', '接待人员', '温晓玲')
  await missing('进厂里程不能为空')
  await app.type('进厂里程', '12345')

  await tap(app, '外观/内饰/三电检查')
  const choose = (label: string, state: string) =>
    app.tap(
      state,
      app.all('.either-field').findIndex(row => row.textContent.includes(label)),
    )
  await choose('后保险杠', '异常')
  await tap(app, '划痕', '掉漆')
  await choose('座椅', '异常')
  await tap(app, '异常描述')
  await app.type('异常描述', '驾驶位破损')
  await app.tap('保存')
  await choose('充电口', '异常')
  await tap(app, '完成检查')
  await app.wait(1000) // the phone may end the app now
  expect(Object.values({ ...localStorage }).join()).toContain('"code":["1","4"]')
  expect(app.text()).toMatch(/有异常 外观 后保险杠 划痕\/掉漆 内饰 座椅 驾驶位破损 电池 充电口 异常 照片/)

  device.pickFiles = async () => [new File(['x'], 'a.jpg', { type: 'image/jpeg' })]
  await tap(app, '照片信息', '添加图片')
  await tap(app, '保存')

  const { body } = app.sent('MeetCarinfo/Add')[0]!
  expect(body).toMatchObject({
    inMileage: 12345,
    oilAmount: 0,
    prebookId: 0,
    completeTime: null,
  })
  const { outExamine, inExamine, eCUCheck, img } = stored(app)
  expect(img).toMatch(/\.jpg$/)
  expect(lists(outExamine)[1]).toEqual({
    index: 2,
    label: '后保险杠',
    value: '2',
    desc: '',
    status: 2,
    code: ['1', '4'],
  })
  expect(lists(inExamine).filter(({ status }) => status === 2)).toHaveLength(1)
  expect(lists(eCUCheck)).toHaveLength(4)
  expect(app.text()).toMatch(/单号：.*温晓玲.*有异常.*修改 开单$/s)

  await tap(app, '修改', '接待人员', '郭志军', '保存')
  stored(app).hostUserId = 2
  await app.leaveAndReturn()
  expect(app.text()).toContain('接待人员 温晓玲')
})

test('what is right again keeps what was said of it; an old reception without a battery check gets one', async () => {
  const app = await openPage(`${PAGE}?id=3001`, { as: 'workshop' })
  const { img, customSign, outExamine } = stored(app)
  await tap(app, '修改', '外观/内饰/三电检查')
  await app.tap('正常')
  await tap(app, '完成检查', '更多接车信息')
  await app.type('故障描述', '右前轮异响')
  await app.back()
  stored(app).inMileage = 777
  await tap(app, '保存')
  expect(stored(app)).toMatchObject({ img, customSign, errorDescription: '右前轮异响', inMileage: 777 })
  expect(lists(stored(app).outExamine)[0]).toEqual({ ...lists(outExamine)[0], status: 1 })
  expect(lists(outExamine)[0]!.code).not.toEqual([])

  const old = await openPage(`${PAGE}?id=3005`, { as: 'workshop' })
  await tap(old, '修改', '外观/内饰/三电检查')
  expect(old.text()).toMatch(/外观检查 0项.*电池检查 5项/s)
})

test('no network for the photo, then no answer to “保存”: one reception, at its own address', async () => {
  const app = await openPage(PAGE, { as: 'workshop' })
  await fillIn(app)
  device.pickFiles = async () => [new File(['x'], 'a.jpg', { type: 'image/jpeg' })]
  app.fail('UploadImages', 'offline')
  await tap(app, '照片信息', '添加图片', '保存')
  expect(app.text()).toContain('有文件没有上传成功')
  expect(app.sent('MeetCarinfo/Add')).toEqual([])
  await tap(app, '[aria-label=重试]')
  const before = app.backend.rows(receptions).length
  app.fail('MeetCarinfo/Add', 'unanswered')
  await tap(app, '保存')
  expect(app.backend.rows(receptions)).toHaveLength(before + 1)
  expect(stored(app)).toMatchObject({ inMileage: 12345, img: expect.stringMatching(/\.jpg$/) as string })
})

test('a car is signed for once, though a colleague has had it signed, too', async () => {
  const app = await openPage(`${PAGE}?id=3001`, { as: 'workshop' })
  await tap(app, '修改', '接待人员') // the board needs a real browser
  await setPrePage({ path: '/mine.png' }, 'getSignImg')
  await app.wait(1)
  stored(app).customSign = '/theirs.png'
  await tap(app, '保存')
  await app.wait(1000)
  await tap(app, '保存')
  expect(stored(app).customSign).toBe('/mine.png')
})

test('a reception begins with the car that it was opened for, or with a booking', async () => {
  const overview = 'maintenance/pages/shopCustomersCar/detail?customersId=301&customersCarId=503'
  const app = await openPage(overview, { as: 'workshop' })
  await tap(app, '开接车单', '接待人员', '温晓玲')
  await app.type('进厂里程', '12345')
  await tap(app, '保存')
  expect(stored(app)).toMatchObject({ customCarId: 503, sendRepairName: '鹏程绿运车队' })

  const booked = await openPage(`${PAGE}?prebookId=6004`, { as: 'workshop' })
  await booked.type('进厂里程', '12345')
  await tap(booked, '保存')
  expect(stored(booked)).toMatchObject({ prebookId: 6004 })
  const car = booked.backend.find(cars, stored(booked).customCarId)!
  expect(booked.text()).toContain(car.carNumber)

  const both = await openPage(`${PAGE}?id=3001&prebookId=6005`, { as: 'workshop' })
  expect(both.text()).toContain(stored(both, 3001).meetCarNo)
  const none = await openPage(`${PAGE}?prebookId=1`, { as: 'workshop' })
  expect(none.text()).toContain('工单不存在')
})

test('nobody has read how full it is: nothing stands there, rather than 0', async () => {
  const app = await openPage(`${PAGE}?id=3001`, {
    as: 'workshop',
    prepare: ({ find }) => void (find(receptions, 3001)!.oilAmount = 0),
  })
  expect(app.text()).not.toMatch(/进厂油量 0/)
})

test('a reception leads to one order', async () => {
  const app = await openPage(`${PAGE}?id=3001`, { as: 'workshop' })
  await tap(app, '开单', '洗车单')
  expect([app.route(), app.query()]).toEqual(['maintenance/pages/washCarOrder/add', { meetcarId: '3001' }])
  for (const [id, text, page] of [
    [3002, '查看综合单', 'workOrder'],
    [3003, '查看洗车单', 'washCarOrder'],
  ] as const) {
    const done = await openPage(`${PAGE}?id=${id}`, { as: 'workshop' })
    expect(done.text()).not.toMatch(/修改|开单$/)
    await done.tap(text)
    expect(done.route()).toBe(`maintenance/pages/${page}/add`)
  }
})

test('whoever steps back while the order is still being saved finds it on the reception, and opens no second one', async () => {
  const app = await openPage(`${PAGE}?id=3001`, { as: 'workshop' })
  await tap(app, '开单', '综合单', '接待人员', '温晓玲', '工时项目')
  await setPrePage([{ ...app.backend.rows(labour)[0]!, ...charged, number: 1 }], 'selectManhourinfoList')
  await app.wait(1)
  const answer = app.hold('SaveTotalOrderInfo')
  await app.tap('保存')
  await app.back()
  expect(app.text()).toMatch(/开单$/)
  await answer()
  await app.wait(1)
  expect(app.text()).toMatch(/查看综合单$/)
})
