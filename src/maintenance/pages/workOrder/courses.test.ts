/*
 * Edits orders on their page while answers get lost, the app ends or the same order changes in the
 * backend, and checks what is stored in the end. `open` starts the page, with an id or for a new
 * order, and adds the gestures that recur; `begin` fills a new order as far as it needs to be
 * saved. Tests arm `app.fail` before the tap that sends. `order()` and `bill()` read the backend's
 * rows, not the screen, and colleagues act on those same rows through `save`, `settle` or a plain
 * assignment.
 */
import { expect, test } from 'vitest'
import { cars, pickedCar } from '#backend/workshop/cars/cars'
import { labour } from '#backend/workshop/orders/catalogue'
import { orders, save, settle, type Order } from '#backend/workshop/orders/orders'
import { openPage } from '#tests/openPage'
import { navigateTo, setPrePage } from '@/runtime'
import { charged } from '../../components/order/lines'

const PAGE = 'maintenance/pages/workOrder/add'

/** An order that is edited while answers get lost, colleagues write in it, and the phone ends the app. */
async function open(id?: number) {
  const app = await openPage(PAGE + (id ? `?id=${id}` : ''), { as: 'workshop' })
  const { rows } = app.backend
  // Looked up at each call. A new order has no id at first, so it is taken from the page's query,
  // and a page that never learned its order's id finds nothing here.
  const order = (): Order => rows(orders).find(each => each.id === (id ?? Number(app.query().id)))!
  const add = async (wanted: string) => {
    await app.tap('工时项目')
    const item = rows(labour).find(({ name }) => name === wanted)!
    // Hands over the chosen labour under the key that the page listens to, without going through
    // the list itself.
    await setPrePage([{ ...item, ...charged, number: 1 }], 'selectManhourinfoList')
    await app.wait(1)
  }
  return {
    ...app,
    add,
    order,
    bill: () => order().lines.map(({ projectName }) => projectName),
    async takeOut(name: string) {
      // An unknown name gives −1, and the next line then throws instead of taking out another row.
      const at = app.all('.line-row').findIndex(row => row.textContent.includes(name))
      const minus = app.all('.line-row')[at]!.querySelector<HTMLElement>('.van-stepper__minus')!
      minus.dispatchEvent(new MouseEvent('click', { bubbles: true }))
      await app.wait(1)
      await app.tap('确定')
    },
    async remark(text: string) {
      // The remark's field may still be folded away, and a second tap on its heading could close
      // it again.
      if (!app.all('textarea').length) await app.tap('其他信息')
      await app.type('请输入备注', text)
    },
    /** The phone ends the app; the page is opened anew. */
    async reopen() {
      await app.wait(1000)
      await navigateTo(PAGE, id ? { id } : {})
      await app.wait(1)
    },
  }
}
type App = Awaited<ReturnType<typeof open>>

async function begin(app: App) {
  await app.tap('查找车辆')
  await setPrePage(pickedCar(app.backend, app.backend.rows(cars)[0]!), 'shopCustomersCarSearchData')
  await app.wait(1)
  for (const what of ['接待人员', '温晓玲']) await app.tap(what)
  await app.add('前刹车片更换')
}

// Unanswered means that the order did arrive, offline that it didn't. In both cases there must be
// exactly one more order in the end, with both jobs, the remark and the car.
test.each([
  ['unanswered', false],
  ['unanswered', true],
  ['offline', true],
] as const)('a new order whose answer got lost (%s, the app ended: %s) is there once, whole', async (how, hasEnded) => {
  const app = await open()
  await begin(app)
  await app.add('四轮定位')
  await app.remark('等电话')
  const before = app.backend.rows(orders).length
  app.fail('SaveTotalOrderInfo', how, hasEnded ? 'andGone' : undefined)
  await app.tap('保存')
  if (hasEnded) {
    // While the outcome is open the fields are locked, so the form can't drift away from what was
    // sent.
    expect(app.find('.form-fields--locked')).not.toBeNull()
    await app.restart()
    if (how === 'offline') expect(app.text()).toMatch(/正在确认.*前刹车片更换.*四轮定位/s)
    await app.wait(9000)
    // Only the order that never arrived needs a second submission. The other one is found by the
    // page itself within the wait, and sending it again would make two.
    if (how === 'offline') await app.tap('再次提交')
  }
  expect(app.backend.rows(orders)).toHaveLength(before + 1)
  expect(app.bill()).toEqual(['前刹车片更换', '四轮定位'])
  expect(app.order()).toMatchObject({ remarks: '等电话', customerCarId: app.backend.rows(cars)[0]!.id })
})

test('a colleague’s order for the same car and time isn’t taken for the one that never arrived', async () => {
  const app = await open()
  await begin(app)
  app.fail('SaveTotalOrderInfo')
  await app.tap('保存')
  const [{ body } = {}] = app.sent('SaveTotalOrderInfo')
  const sent = body as { itemlist: object[] }
  // Same body as the one that was sent, but for the first job, which has another id and no name.
  // Car and time alone would match, so the jobs have to be compared as well.
  save(app.backend, { companyId: 1, workType: 1 }, {
    ...sent,
    itemlist: [{ ...sent.itemlist[0], projectId: 101, projectName: '' }],
  } as never)
  await app.wait(9000)
  await app.tap('重新确认')
  expect(app.text()).toContain('可能已经成功。要再提交一次吗')
})

// The second save has to start from what the backend really holds. After a lost answer the brake
// pads are already stored: they mustn't be added twice, and must go if they are taken out. If the
// request never arrived, they still have to be sent.
test.each([
  ['only a remark follows', (app: App) => app.remark('等电话'), ['三电系统保养检查', '前刹车片更换']],
  ['it is taken out again', (app: App) => app.takeOut('前刹车片更换'), ['三电系统保养检查']],
])('labour was added, its answer lost, and %s: the bill says so', async (_, then, bill) => {
  for (const how of ['unanswered', 'offline'] as const) {
    const app = await open(2)
    // Leaves the order with a single known job, so that the whole bill can be compared.
    app.order().lines = []
    save(
      app.backend,
      app.order(),
      { porject: [{ type: 1, projectId: 101, number: 1, unitPrice: 180 }] } as never,
      app.order(),
    )
    await app.wait(60_000)
    await app.tap('修改')
    await app.add('前刹车片更换')
    app.fail('UpdateTotalOrderInfo', how)
    await app.tap('保存')
    // After the lost answer the page is out of editing and has to be put back into it; offline it
    // is still in the form.
    if (how === 'unanswered') await app.tap('修改')
    await then(app)
    await app.tap('保存')
    expect(app.bill()).toEqual(bill)
  }
})

test('a colleague adds labour while the phone has ended the app: both stay', async () => {
  const app = await open(2)
  const before = app.bill()
  await app.tap('修改')
  await app.add('四轮定位')
  // A deep copy, so that the list given to `save` shares no objects with the order that is being
  // changed.
  const { lines } = JSON.parse(JSON.stringify(app.order())) as Order
  save(
    app.backend,
    app.order(),
    { porject: [...lines, { type: 1, projectId: 101, number: 1, unitPrice: 180 }] } as never,
    app.order(),
  )
  await app.reopen()
  await app.tap('保存')
  // Sorted on both sides, since it only matters that no job is lost or doubled, not where it
  // stands.
  expect(app.bill().sort()).toEqual([...before, '四轮定位', '三电系统保养检查'].sort())
})

// The price is still unconfirmed in the open sheet when the app comes back. What was loaded anew
// must bring in the builder's status without wiping the 55, and the save mustn't reset that
// status.
test('a price that is typed in a line’s sheet stays, though a builder begins with it while the app is in the background', async () => {
  const app = await open(3)
  const line = () => app.order().lines.find(({ projectName }) => projectName === '空调滤芯更换')!
  await app.tap('修改')
  await app.tap('空调滤芯更换')
  await app.type('单价', '55')
  line().task!.buildStatus = 1
  await app.leaveAndReturn()
  await app.tap('.sheet__foot button')
  await app.tap('保存')
  expect(line()).toMatchObject({ unitPrice: 55, task: { buildStatus: 1 } })
})

// 四轮定位 is the fourth line when its sheet opens. The first line leaves before the held answer comes
// in, so it moves up to third and 补胎 becomes the fourth. A sheet that remembered the position
// would give the builder to 补胎.
test('builders reach the job that they were chosen for, though a colleague takes out another one meanwhile', async () => {
  const app = await open(3)
  const order = app.order()
  await app.tap('修改')
  // Keeps the answer to the reload back until the sheet is open; `answer()` lets it through.
  const answer = app.hold('GetTotalOrderDetail')
  await app.leaveAndReturn()
  await app.tap('.order-lines__builders', 3) // 四轮定位, and below it 补胎
  order.lines.shift()
  await answer()
  for (const what of ['程亚洲', '确定(1)', '保存']) await app.tap(what)
  const builders = Object.fromEntries(order.lines.map(({ projectName, task }) => [projectName, task?.builderUser]))
  expect(builders).toMatchObject({ 四轮定位: '3', 补胎: '4' })
})

test('an order that was settled meanwhile is shown as it is, and nothing goes out', async () => {
  const app = await open(2)
  await app.tap('修改')
  await app.remark('太晚了')
  settle(app.order(), {})
  await app.tap('保存')
  // The page must notice the settlement before it sends; no update goes out, and the text ends
  // with the button that leads to payment.
  expect(app.sent('UpdateTotalOrderInfo')).toEqual([])
  expect(app.text()).toMatch(/已结单.*去收款$/s)
  expect(app.text()).not.toContain('保存')
})

test('a paid order for a car without a plate offers no other car', async () => {
  const app = await openPage(`${PAGE}?id=7`, {
    as: 'workshop',
    // `void` drops the assigned value, so `prepare` returns nothing.
    prepare: ({ find }) => void (find(cars, find(orders, 7)!.customerCarId)!.carNumber = ''),
  })
  expect(app.text()).toContain('收款详情')
  expect(app.find('.car-section button')).toBeNull()
})

test('changed builders go out though the first dispatch is refused, and a reply without a text reads as one', async () => {
  const app = await open(3)
  const send = app.backend.fetch
  // Rewrites only the replies to the update, with `message` set to null. The body can be read just
  // once, hence a new response.
  app.backend.fetch = async request => {
    const reply = await send(request)
    if (!request.url.includes('UpdateTotalOrderInfo')) return reply
    return Response.json({ ...((await reply.json()) as object), message: null })
  }
  await app.tap('修改')
  const choose = async (line: number, ...names: string[]) => {
    await app.tap('.order-lines__builders', line)
    for (const what of [...names, '确定']) await app.tap(what)
  }
  await choose(0, '郭志军')
  await choose(1, '郭志军', '程亚洲')
  // Refuses a dispatch after the order itself was saved, so the message has to tell both: saved,
  // but not dispatched.
  app.fail('SendWorkOrder', 500)
  await app.tap('保存')
  expect(app.text()).toMatch(/成功，但派工失败：请求出错/)
  expect(
    app
      .order()
      .lines.flatMap(({ task }) => task?.builderUser ?? [])
      .slice(0, 1),
  ).toEqual(['4'])
})

// Sending builders is a step of its own after the save. A lost answer to the save mustn't make the
// page skip it.
test('builders are sent though the answer to the save got lost', async () => {
  const app = await open(2)
  await app.tap('修改')
  for (const what of ['.order-lines__builders', '郭志军', '确定']) await app.tap(what)
  app.fail('UpdateTotalOrderInfo', 'unanswered')
  await app.tap('保存')
  expect(app.order().lines.find(({ type }) => type === 1)!.task).toMatchObject({ builderUser: '3' })
})
