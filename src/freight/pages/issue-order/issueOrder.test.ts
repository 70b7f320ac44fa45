/*
 * Works the freight form as a user would, by its visible labels, and checks what the page then
 * shows and which request leaves it. Each test opens its own app; new cargos are entered by hand,
 * stored ones come in through freightEdit. Requests are read back from the app and rows from its
 * backend, so both ends of a submission can be compared. Some answers are held back or lost on
 * purpose, to fix the order in which things happen.
 */
import { expect, test } from 'vitest'
import { openPage, type TestApp } from '#tests/openPage'
import { cargos } from '#backend/fleet/freight/rows'
import { navigateTo } from '@/runtime'
import { freightEdit } from '../../components/issuing'
import type { CargoInfo } from '../../api/cargo'

const FORM = 'freight/pages/issue-order/issue-order'
const open = () => openPage(FORM, { as: 'freight' })

/** Takes the place with this name out of the company's book. */
async function place(app: TestApp, at: number, name: string) {
  await app.tap('地址簿', at)
  await app.tap(name)
}
/**
 * Fills in both ends of the route and the vehicle, but neither the freight nor whom the cargo is
 * reserved for; a test that needs those adds them itself. Position 1 is the unloading place only
 * while the route has no stop on the way.
 */
async function fill(app: TestApp) {
  await place(app, 0, '福永物流园')
  await place(app, 1, '松山湖冷库')
  await app.tap('整车')
  await app.choose('适用车型', '4.2米')
}
const sent = (app: TestApp, call: string) => app.sent(`AppCargo/${call}`).map(({ body }) => body as CargoInfo)

test('open cargo with a stop on the way is published', async () => {
  const app = await open()
  await fill(app)
  await app.tap('添加地址')
  // The new stop is still empty. The changed route starts with distance 0, but useWay returns
  // before it clears the offer because the route was whole until now, so 0 km and a price stand
  // side by side.
  expect(app.text()).toContain('预计公里数 0')
  expect(app.text()).toContain('预估价:')
  // With a stop added, position 1 is the stop and the unloading place has moved to position 2.
  await place(app, 1, '虎门服装城')
  await app.tap('厢式')
  await app.tap('带尾板')
  await app.tap('车队')
  await app.tap('专属')
  await app.tap('.picker-page__row', 0)
  await app.tap('.picker-page__row', 1)
  await app.tap('确定(2)')
  await app.type('货物体积', '12')
  // Read before the tap, because tapping the offer takes it over as the freight; the request must
  // carry this same number as price and driverPrice.
  const offer = /预估价:([\d.]+)元/.exec(app.text())![1]
  await app.tap('预估价:')
  await app.tap('发布')

  const [body] = sent(app, 'AddAppCargo')
  expect(body).toMatchObject({
    id: 0,
    status: 10,
    isSetOrder: 0,
    useCarType: '1',
    volume: '12',
    ton: '',
    timeType: 0,
    imgs: [],
    carType: '{"value":"4.2米","activeTag":["带尾板"],"activeType":["厢式"]}',
    price: Number(offer),
    driverPrice: Number(offer),
    comPanyPrice: 0,
    proportion: '',
    messageMoney: 0,
    ascription: 3,
    ascriptionId: expect.stringMatching(/^\d+,\d+$/),
    ascriptionName: expect.stringContaining(','),
  })
  // addrType follows the position in the route: the stop put in between takes 2 and moves the
  // unloading place on to 3.
  expect(body!.cargoRoute.map(({ addrType, addrName }) => [addrType, addrName])).toEqual([
    [1, '福永物流园'],
    [2, '虎门服装城'],
    [3, '松山湖冷库'],
  ])
  expect(body!.useCarTime).toBe(body!.publishTime)
  // by way of the stop
  expect(body!.distance).toBeCloseTo(62.9, 0)
  expect(app.route()).toBe('freight/pages/cargo/cargo')
  expect(app.text()).toContain('发布成功')
  // A published cargo must leave nothing behind: the form is empty again and does not offer to go
  // on with an earlier draft.
  await app.back()
  expect(app.text()).toContain('请选择装货地址')
  expect(app.text()).not.toContain('接着上次')
})

test('what is missing is told, from the top', async () => {
  const app = await open()
  // Waits after each complaint so that its message can run out; otherwise an old text still on the
  // page could satisfy a later check.
  const complains = async (text: string) => {
    await app.tap('发布')
    expect(app.text()).toContain(text)
    await app.wait(3000)
  }
  await complains('请选择装货地址')
  await place(app, 0, '福永物流园')
  await complains('请选择卸货地址')
  // The same place is taken twice on purpose: both ends are now filled, so only the comparison
  // between them can object.
  await place(app, 1, '福永物流园')
  await complains('装货和卸货地址不能相同')
  await app.tap('添加地址')
  await complains('请选择途经点地址')
  // Removes the empty stop again, which makes position 1 the unloading place for the next line.
  await app.tap('.route-fields [aria-label="删除"]')
  await place(app, 1, '松山湖冷库')
  await complains('请选择用车类型')
  await app.tap('零担')
  await complains('请选择适用车型')
  await app.choose('适用车型', '微面')
  await complains('专属范围不能为空')
  await app.tap('个人')
  await complains('专属不能为空')
  await app.tap('不限制')
  await complains('运费不能为空')
  await app.type('运费', '0.00')
  await complains('运费不能为0')
  // A sign, an exponent and a third decimal. Number() would accept all three, 1e3 as 1000, so the
  // form has to look at the typed text itself.
  for (const odd of ['-5', '1e3', '0.005']) {
    await app.type('运费', odd)
    await complains('请输入正确的金额')
  }
  expect(app.sent('AppCargo/Add')).toEqual([])
})

/** What the backend keeps of a cargo. */
const kept = (app: TestApp, id: number) => structuredClone(app.backend.find(cargos, id)!)
/**
 * Opens the empty form first and then has freightEdit bring the cargo into it. A given prepare
 * runs in between, so it can still alter the backend before the cargo is read.
 */
async function change(id: number, prepare?: (app: TestApp) => void) {
  const app = await open()
  prepare?.(app)
  await freightEdit({ id })
  await app.wait(0)
  return app
}

// Which call saves a cargo depends on the cargo: 2 and 15 go through updateCargoOrder, 1 goes
// through UpdateCargoInfo.
test.each([
  [2, 'updateCargoOrder'],
  [1, 'UpdateCargoInfo'],
  [15, 'updateCargoOrder'],
])('a corrected remark changes nothing else: cargo %i', async (id, call) => {
  const app = await change(id)
  expect(app.text()).toContain('修改货源')
  expect(app.text()).not.toContain('工作台')
  // A copy has to be taken, since the backend hands out the row itself and saving would change
  // both sides of the comparison.
  const before = kept(app, id)
  await app.type('货物备注', '改到2号门')
  await app.tap('保存')
  expect(sent(app, call)).toHaveLength(1)
  // Comparing the whole row catches a field that the form drops, converts or counts anew on its
  // way from loading to saving.
  expect(kept(app, id)).toEqual({ ...before, remark: '改到2号门' })
  expect(app.route()).toBe(FORM)
  // 工作台 was absent while the cargo was being changed; its return on the same route shows that the
  // form has left that state.
  expect(app.text()).toContain('工作台')
})

test('who gives up changing a cargo has a new form', async () => {
  const app = await change(2)
  await app.type('运费', '900')
  await app.tap('退出修改状态')
  await app.tap('确定')
  // All three kinds of order can be chosen again and the route is empty. [^]* also matches line
  // breaks, so the layout in between does not matter.
  expect(app.text()).toMatch(/发布货源 录入订单 企业发单[^]*请选择装货地址/)
  expect(app.query()).toEqual({})
})

test('cargo that a driver has taken meanwhile is not changed under them', async () => {
  const app = await change(1)
  await app.type('运费', '100')
  // Changes the row behind the page, which still holds the earlier stage when it saves.
  app.backend.find(cargos, 1)!.stage = 20
  await app.tap('保存')
  expect(app.text()).toContain('货源状态已变化，请刷新后再修改')
  // The first refusal only says that the state has changed; the second attempt names the reason.
  // The form stays in its changing state both times.
  await app.tap('保存')
  expect(app.text()).toContain('该货源已被接单，不能修改')
  expect(app.text()).toContain('修改货源')
})

test.each([
  ['AddCargoOrder', ['录入订单'], ['录入']],
  ['Del', [], ['暂存', '发布']],
])('who may do no more than %s', async (actionName, tabs, buttons) => {
  // The stored rights hold this one action, so whatever the page offers comes from it or needs no
  // right at all.
  const storage = { qm_auth_button: [{ controllerName: 'AppCargo', actionName }] }
  const app = await openPage(FORM, { as: 'freight', storage })
  const texts = (selector: string) => app.all(selector).map(({ textContent }) => textContent!.trim())
  // With only AddCargoOrder the recording tab is selected and its button is the only one. With
  // only Del no tab is selected, yet the two buttons 暂存 and 发布 remain.
  expect(texts('[role="tab"][aria-selected="true"]')).toEqual(tabs)
  expect(texts('footer .van-button')).toEqual(buttons)
})

test('a dispatch: fee and deposit are taken off before the rest is shared', async () => {
  const app = await open()
  await app.tap('企业发单')
  await fill(app)
  await app.choose('合作单位', '鹏湾跨境电商供应链管理（深圳前海）有限公司')
  await app.tap('计算分成')
  expect(app.text()).toContain('请输入运费')
  await app.tap('不限制')
  await app.type('运费', '1000')
  await app.type('定金', '100')
  await app.type('信息费', '950')
  // 100 deposit and 950 fee make 1050, more than the freight of 1000, so nothing may go out.
  await app.tap('发布')
  expect(app.text()).toContain('定金和信息费不能大于运费')
  await app.type('信息费', '50')
  await app.tap('计算分成')
  // 1000 - 100 - 50 leaves 850 to share. At 60 to 40 that is 510 for the company and 340 for the
  // driver; the inputs hold the two ratios first, then the two amounts.
  expect(app.text()).toContain('实收：运费-定金-信息费= 850')
  const parts = () => app.all('.freight-shares input').map(input => (input as HTMLInputElement).value)
  expect(parts()).toEqual(['60', '40', '510', '340'])
  await app.type('公司分成', '500.55')
  // Typing one share sets the other to the rest: 850 - 500.55 = 349.45.
  expect(parts().slice(2)).toEqual(['500.55', '349.45'])
  // 60 and 30 make 90 and not 100, which is refused. Putting 40 back heals the ratio, and the
  // request below shows that the typed 500.55 has outlived both changes.
  await app.type('司机比例', '30')
  await app.tap('发布')
  expect(app.text()).toContain('请输入正确的分成比例')
  await app.type('司机比例', '40')
  await app.tap('暂存')
  expect(sent(app, 'AddCargoCollect')).toMatchObject([
    { status: 0, isSetOrder: 2, price: 1000, comPanyPrice: 500.55, driverPrice: 349.45, proportion: '60/40' },
  ])
})

test('a recorded order goes to its driver; whose parts are typed needs no freight', async () => {
  const app = await open()
  await app.tap('录入订单')
  await fill(app)
  await app.tap('录入')
  expect(app.text()).toContain('请选择接单司机')
  // Lets the complaint about the driver run out before the page is tapped again.
  await app.wait(3000)
  await app.tap('接单司机')
  await app.tap('马俊杰')
  await app.choose('合作单位', '东江电子')
  await app.type('公司分成', '300')
  await app.type('司机分成', '200')
  // The typed shares make 300 + 200 = 500, so 600 is refused. 500.00 passes below: amounts are
  // compared, not their spelling.
  await app.type('运费', '600')
  await app.tap('录入')
  expect(app.text()).toContain('分成总金额和运费不一致')
  await app.type('运费', '500.00')
  await app.tap('录入')
  expect(sent(app, 'AddCargoOrder')).toMatchObject([
    { id: 0, status: 10, isSetOrder: 1, ascription: 0, driverId: 2, fullName: '马俊杰', comPanyPrice: 300 },
  ])
  await app.back()
  // Coming back leads to the same kind of order, not to the first tab.
  expect(app.find('[role="tab"][aria-selected="true"]')!.textContent).toContain('录入订单')
})

test('cancelled cargo is published once more, whichever goes first, and what was being typed for another stays', async () => {
  const app = await open()
  await app.type('货物备注', '给别人的')
  // Each round opens the form for another cargo on top of what is already being typed, so three
  // contents wait in the end: the new remark, cargo 13 and cargo 14.
  for (const id of [13, 14]) {
    app.backend.find(cargos, id)!.remark = `第${id}单`
    await navigateTo('freight/pages/index/detail', { id })
    await app.wait(0)
    await app.tap('重新发布')
    await app.tap('确定')
    expect(app.text()).toContain(`第${id}单`)
  }
  await app.tap('发布')
  // all of the freight is shared now: fee and deposit are gone
  const [body] = sent(app, 'AddAppCargo')
  // id 0 makes this a new cargo rather than a change to the cancelled one. The shares add up to
  // the whole freight: 144 + 336 = 480.
  expect(body).toMatchObject({ id: 0, status: 10, price: 480, comPanyPrice: 144, driverPrice: 336, timeType: 0 })
  expect(body!.cargoRoute).toHaveLength(2)
  expect(body!.useCarTime).toBe(body!.publishTime)
  await app.back()
  // Going back uncovers the contents in reverse order: after 14 comes 13, and after that the
  // remark typed at the start.
  expect(app.text()).toContain('第13单')
  await app.wait(3000)
  await app.tap('发布')
  await app.back()
  expect(app.text()).toContain('给别人的')
  expect(sent(app, 'AddAppCargo').map(({ remark }) => remark)).toEqual(['第14单', '第13单'])
})

test('the distance is that of the route as it stands', async () => {
  const app = await open()
  await place(app, 0, '福永物流园')
  // Keeps back the answer about the way to 松山湖冷库, so that the destination can change while the
  // question is still open.
  const late = app.hold('direction')
  await place(app, 1, '松山湖冷库')
  expect(app.text()).toContain('计算中')
  await place(app, 1, '虎门服装城')
  // Lets the held answer through after a newer question was asked. useWay compares the symbol of
  // each question with the last one, so an overtaken answer sets neither distance nor price.
  await late()
  expect(app.text()).toContain('预计公里数 28.54')
  expect(app.text()).toContain('预估价:100.62元')
  // the map service fails: the old way's length says nothing about this one
  app.fail('direction')
  // Moving a place up swaps the two ends. That is a new route, so distance and offer are cleared
  // before the failing question is asked.
  await app.tap('上移')
  expect(app.text()).toMatch(/装 银龙路[^]*卸 福永街道/)
  expect(app.text()).toContain('预计公里数 0')
  expect(app.text()).not.toContain('预估价')
  await app.tap('上移')
  // Swapped twice, the route is the first one again. The last question must give the ends in that
  // order, each as longitude and then latitude.
  const { origin, destination, strategy } = app.sent('direction').at(-1)!.query
  expect([origin, destination, strategy]).toEqual(['113.8155,22.6712', '113.6738,22.8192', '1'])
  expect(app.text()).toContain('预计公里数 28.54')
  // nobody knows where this one lies
  await place(app, 1, '南沙港三期')
  // This place has no position, so change() does not ask at all and leaves the distance at 0.
  expect(app.text()).toContain('预计公里数 0')
})

test('a lost answer: what is there is not published twice', async () => {
  const app = await open()
  await fill(app)
  await app.tap('不限制')
  await app.type('运费', '300')
  // The place chosen next starts a measurement that cannot finish until late() is called.
  const late = app.hold('direction')
  await place(app, 1, '虎门服装城')
  app.fail('AddAppCargo', 'unanswered')
  await app.tap('发布')
  // Publishing waits for the distance that is on its way, so nothing has been sent yet.
  expect(sent(app, 'AddAppCargo')).toEqual([])
  await late()
  expect(app.route()).toBe('freight/pages/cargo/cargo')
  // toMatchObject also compares the length of an array: one request went out although its answer
  // was lost, and it carries the awaited distance.
  expect(sent(app, 'AddAppCargo')).toMatchObject([{ distance: 28.54 }])
})
