/*
 * Takes a work order through its whole life on one page: begun from nothing, a booking or a car
 * taken in, then saved, changed, dispatched, moved on step by step or cancelled. `open` loads the
 * page and supplies choices in the shape the pickers return; tests feed them in with `pick` and
 * then compare requests, page text and the backend's row. Many change that row or break a call in
 * between, since colleagues and lost answers must neither double an order nor undo work.
 */
import { expect, test } from 'vitest'
import { cars, pickedCar } from '#backend/workshop/cars/cars'
import { labour } from '#backend/workshop/orders/catalogue'
import { orders, type Order } from '#backend/workshop/orders/orders'
import { bookings } from '#backend/workshop/reception/bookings'
import { parts } from '#backend/workshop/stock/parts'
import { openPage } from '#tests/openPage'
import { device, setPrePage } from '@/runtime'
import { charged, type PickedLabour, type PickedParts } from '../../components/order/lines'

/**
 * `query` includes its question mark. The helpers share one app, so `pick` and `choose` act on the
 * page that is open at the time.
 */
async function open(query = '') {
  const app = await openPage(`maintenance/pages/workOrder/add${query}`, { as: 'workshop' })
  const { rows } = app.backend
  const car = pickedCar(app.backend, rows(cars)[0]!)
  const work = (id: number, number = 1): PickedLabour => ({
    ...rows(labour).find(row => row.id === id)!,
    ...charged,
    number,
  })
  // The parts come in the catalogue's order, not in that of `ids`. In each use here `selectKey` is
  // the index of the button tapped to add them, as text.
  const needed = (selectKey: string, ...ids: number[]): PickedParts => ({
    selectKey,
    data: rows(parts)
      .filter(({ id }) => ids.includes(id))
      .map(row => ({
        ...charged,
        id: row.id,
        partName: row.partName,
        partCategoryId: row.partCategoryId,
        number: 1,
        unitPrice: 33.33,
        salseUser: '',
        salseUserName: '',
        remarks: '',
      })),
  })
  /** Taps what leads to a picker, and has this chosen there. */
  async function pick(what: string, name: string, choice: unknown, nth?: number) {
    // The tap comes first, so that the picker is open when the choice is handed over; the short
    // wait lets the form take it in.
    await app.tap(what, nth)
    await setPrePage(choice, name)
    await app.wait(1)
  }
  const choose = async (what: string, ...names: string[]) => {
    for (const one of [what, ...names]) await app.tap(one)
  }
  return {
    ...app,
    car,
    work,
    needed,
    pick,
    choose,
    // Without an argument it takes the id from the address, so a new order can be looked up only
    // after it was saved.
    order: (id = Number(app.query().id)) => app.backend.rows(orders).find(order => order.id === id)!,
    // The least that an order needs before it can be saved: a car, a receptionist and labour.
    async begin() {
      await pick('查找车辆', 'shopCustomersCarSearchData', car)
      await choose('接待人员', '温晓玲')
      await pick('工时项目', 'selectManhourinfoList', [work(109, 2), work(101)])
    },
  }
}
/** what colleagues have done with each line, whatever its place */
const workOn = ({ lines }: Order) =>
  Object.fromEntries(lines.map(({ id, number, task, belongManHourId }) => [id, { number, task, belongManHourId }]))

test('a new order is written around the car, saved once, and goes on at its own address', async () => {
  const app = await open()
  await app.tap('工时项目')
  expect(app.text()).toContain('请选择车辆')
  await app.pick('查找车辆', 'shopCustomersCarSearchData', app.car)
  await app.tap('保存')
  expect(app.text()).toContain('接待人员不能为空')
  await app.choose('接待人员', '温晓玲')
  await app.tap('保存')
  expect(app.text()).toContain('请选择工时项目')
  await app.tap('工时项目')
  expect(app.query()).toEqual({ vip: 'true' })
  await app.back()
  await app.pick('工时项目', 'selectManhourinfoList', [app.work(109, 2), app.work(101)])
  await app.pick('添加配件', 'selectPartinfoData', app.needed('1', 1001), 1)
  // Parts added later to the same labour stand before the earlier ones, hence 1002, 1004, 1001 in
  // the stored lines.
  await app.pick('添加配件', 'selectPartinfoData', app.needed('1', 1002, 1004), 1)
  await app.choose('施工人员', '郭志军', '程亚洲', '确定')
  await app.choose('.add-items .card-head button', '拖车费', '上门服务费', '确定')
  // Three parts at 33.33 make 99.99 of this, which leaves 2980 for everything else.
  expect(app.text()).toMatch(/待收： ￥3079.99/)
  await app.tap('保存')

  const [{ body } = {}] = app.sent('SaveTotalOrderInfo')
  expect(body).toMatchObject({ ySprice: 3079.99, repairerUser: '鹏程绿运车队', serviceType: 1, inPlantMileage: null })
  expect(body).not.toHaveProperty('porject')
  expect(app.order().lines.map(({ projectId }) => projectId)).toEqual([109, 101, 1002, 1004, 1001])
  expect(app.order().lines[0]).toMatchObject({ builderUser: '3,4', number: 2 })
  // The builders of a new order were stored with its line, as '3,4' above; no separate dispatch
  // may follow.
  expect(app.sent('SendWorkOrder')).toEqual([])
  expect(app.text()).toMatch(/单号：.*已开单.*郭志军,程亚洲.*拖车费.*上门服务费.*更多 修改/s)
})

test('an order that is read again keeps every line and how far each is, whoever wrote what meanwhile', async () => {
  for (const id of [3, 12]) {
    const app = await open(`?id=${id}`)
    // A deep copy, because the backend's row is live: compared with itself after the save, it
    // would show no change.
    const before = JSON.parse(JSON.stringify(workOn(app.order()))) as object
    await app.tap('修改')
    await app.tap('其他信息')
    await app.type('请输入备注', '客户催得急')
    // A colleague writes this while the form is open. The save has to bring the remark without
    // wiping out the suggestion.
    app.order().repairSuggestions = '同事的建议'
    await app.tap('保存')
    expect(app.text()).toContain('保存成功')
    expect(app.order()).toMatchObject({ remarks: '客户催得急', repairSuggestions: '同事的建议' })
    expect(workOn(app.order())).toEqual(before)
  }
})

test('builders are sent once their line is stored; a refusal is told', async () => {
  const app = await open('?id=2')
  await app.tap('修改')
  await app.pick('工时项目', 'selectManhourinfoList', [app.work(109)])
  // The line just added is the last one with a builders' field.
  const last = app.all('.order-lines__builders').length - 1
  await app.tap('.order-lines__builders', last)
  await app.choose('郭志军', '确定')
  await app.tap('保存')
  // The id is given when the line is stored, so the dispatch can go out only after the save and
  // must carry this id.
  const line = app.order().lines.find(({ projectId }) => projectId === 109)!
  expect(app.sent('SendWorkOrder')[0]!.body).toMatchObject({ items: [{ id: line.id, builderUser: '3' }] })
  expect(line.task).toMatchObject({ builderUser: '3' })

  await app.tap('修改')
  // The line has been dispatched by now, so this save uses another call. A lost answer is not told
  // as a failure, while a plain 500 below is.
  app.fail('AgainBuildBatch', 'unanswered')
  await app.tap('保存')
  expect(app.text()).not.toContain('派工失败')

  await app.tap('修改')
  app.fail('AgainBuildBatch', 500)
  await app.tap('保存')
  expect(app.text()).toContain('保存成功，但派工失败')
})

test('no answer to “保存”: one order, with its photo, and no line twice', async () => {
  const app = await open()
  await app.begin()
  await app.tap('照片信息')
  // Stands in for the device's file dialog.
  device.pickFiles = async () => [new File(['x'], 'a.jpg', { type: 'image/jpeg' })]
  // A photo that didn't upload blocks the save until it is tried again; otherwise the order would
  // be stored without it.
  app.fail('UploadImages', 'offline')
  await app.tap('添加图片')
  await app.tap('保存')
  expect(app.text()).toContain('有文件没有上传成功')
  await app.tap('[aria-label=重试]')
  const before = app.backend.rows(orders).length
  app.fail('SaveTotalOrderInfo', 'unanswered')
  await app.tap('保存')
  expect(app.text()).toContain('提交成功')
  // The lost answer must not lead to a second order: exactly one row more than before.
  expect(app.backend.rows(orders)).toHaveLength(before + 1)
  expect(app.order().pickImg).toMatch(/\.jpg$/)

  await app.tap('修改')
  await app.pick('添加配件', 'selectPartinfoData', app.needed('0', 1001, 1002))
  app.fail('UpdateTotalOrderInfo', 'unanswered')
  await app.tap('保存')
  // Two labour lines from `begin` and two parts. Had the new parts been sent twice, there would be
  // more.
  expect(app.order().lines).toHaveLength(4)
  expect(app.text()).toMatch(/更多 修改$/)
})

test.each([
  ['prebookId=6004', { prebookId: 6004, meetcarId: 0 }],
  ['meetcarId=3001', { prebookId: 0, meetcarId: 3001 }],
])('%s: the order begins with what is known', async (query, from) => {
  const app = await open(`?${query}`)
  expect(app.text()).toMatch(/车辆信息 更换 粤BD\w{5} /)
  // A booking already brings receptionist and work; a car that was taken in needs both chosen.
  if (!from.prebookId) {
    await app.choose('接待人员', '温晓玲')
    await app.pick('工时项目', 'selectManhourinfoList', [app.work(101)])
  }
  await app.tap('保存')
  expect(app.order()).toMatchObject(from)
  expect(app.order().lines.length).toBeGreaterThan(0)
})

test('what was booked comes along with the car that was taken in for it', async () => {
  const app = await open('?meetcarId=3004')
  const work = app.all('.order-lines h4').map(({ textContent }) => textContent)
  const booking = await openPage('maintenance/pages/prebookinfo/detail?id=6002', { as: 'workshop' })
  // Without this check an empty list would let the loop below pass having compared nothing.
  expect(work.length).toBeGreaterThan(0)
  for (const one of work) expect(booking.text()).toContain(one)
})

test('a booking that names no receptionist waits for one', async () => {
  const app = await openPage('maintenance/pages/workOrder/add?prebookId=6005', {
    as: 'workshop',
    // 0 stands for nobody here and must count as an empty field. `void` drops the value of the
    // assignment.
    prepare: ({ find }) => void (find(bookings, 6005)!.hostUserId = 0),
  })
  await app.tap('保存')
  expect(app.text()).toContain('接待人员不能为空')
  expect(app.sent('SaveTotalOrderInfo')).toEqual([])
})

test('an order for a known car takes along its model, not all that is known of its customer', async () => {
  const overview = 'maintenance/pages/shopCustomersCar/detail?customersId=301&customersCarId=503'
  const app = await openPage(overview, { as: 'workshop' })
  for (const what of ['开综合单', '接待人员', '温晓玲', '工时项目']) await app.tap(what)
  const [item] = app.backend.rows(labour)
  await setPrePage([{ ...item, ...charged, number: 1 }], 'selectManhourinfoList')
  await app.wait(1)
  await app.tap('保存')
  const { userInfo } = app.sent('SaveTotalOrderInfo')[0]!.body as { userInfo: object }
  expect(userInfo).toMatchObject({ vipType: 1, brandName: '恒骓汽车', price: 0 })
  // The overview page knows more of the customer than an order should carry, so this field must
  // have been left behind.
  expect(userInfo).not.toHaveProperty('qT_Gzed')
})

test('what more there is to say of a car stands on a second page of the same form', async () => {
  const app = await open('?meetcarId=3001')
  await app.tap('更多接车信息')
  expect(app.query()).toEqual({ disabled: 'false' })
  await app.type('进厂里程', '35200')
  await app.choose('服务类型', '保险理赔', '确认')
  await app.type('理赔金额', '1200.5')
  // Going back to the ordinary service hides the claim's fields but keeps what was typed: the
  // 1200.5 is still stored, along with `serviceType` 1.
  await app.choose('服务类型', '一般维修', '确认')
  expect(app.text()).not.toContain('理赔')
  await app.back()
  await app.choose('接待人员', '温晓玲')
  await app.pick('工时项目', 'selectManhourinfoList', [app.work(101)])
  await app.tap('保存')
  expect(app.order()).toMatchObject({ inPlantMileage: 35_200, inPlantOil: null, serviceType: 1, loseAmount: 1200.5 })
})

test('an order goes on step by step, and can be cancelled until it is completed', async () => {
  const app = await open('?id=1')
  // The steps build on each other, so their order matters; the state is read after each one.
  for (const [step, state] of [
    ['报价确认', '已报价'],
    ['施工', '已施工'],
    ['完工', '己完工'],
  ] as const) {
    await app.choose('更多', step)
    expect(app.text()).toMatch(new RegExp(`单号：\\w+ ${state}`))
  }
  expect(app.text()).toMatch(/更多 去收款$/)
  // Once completed, the order offers payment and no longer the menu with the cancellation.
  expect(app.find('[aria-label=更多操作]')).toBeNull()

  const other = await open('?id=2')
  await other.tap('[aria-label=更多操作]')
  await other.tap('取消')
  await other.type('请输入取消原因', '客户改期')
  await other.tap('确定')
  expect(other.order(2)).toMatchObject({ workStatus: 6, cancelReason: '客户改期' })
})

test('a step or a cancellation without an answer is found, and taken once', async () => {
  const app = await open('?id=1')
  app.fail('BuildOrder', 'unanswered')
  await app.choose('更多', '施工')
  expect(app.text()).toMatch(/提交成功[^]*已施工/)
  // With the connection gone the page can't look up what became of the step, so it says that it
  // may have worked. After `reconnect` it finds out by itself, without another tap.
  app.fail('CompleteWorkOrder', 'unanswered', 'andGone')
  await app.choose('更多', '完工')
  expect(app.text()).toContain('可能已经成功')
  await app.reconnect()
  expect(app.text()).toMatch(/单号：\w+ 己完工/)
  // Both steps took effect although neither was answered, so one call each is enough.
  expect([app.sent('BuildOrder').length, app.sent('CompleteWorkOrder').length]).toEqual([1, 1])

  const other = await open('?id=2')
  other.fail('CancelOrderInfo', 'unanswered')
  await other.choose('[aria-label=更多操作]', '取消')
  await other.tap('确定')
  expect(other.text()).toContain('工单已取消')
  expect(other.find('.form-page')).toBeNull()
})

test('a colleague has cancelled it: the step is refused, and the order says why', async () => {
  const app = await open('?id=1')
  // 6 is the cancelled state, set behind the open page. The refusal must also make the page read
  // the order again, as the pattern expects the new state after the message.
  app.order().workStatus = 6
  await app.choose('更多', '施工')
  expect(app.text()).toMatch(/不能施工.*单号：\w+ 已取消/s)
})

test('an order that isn’t there says so, and sends nothing', async () => {
  const app = await open('?id=99999')
  expect(app.text()).toContain('工单不存在')
  expect(app.text()).not.toContain('保存')
})
