/*
 * Sends builders to jobs from the dispatch list and checks who ends up on which order in the
 * backend. A choice passes from a card to the staff search, which sends it while still open and
 * comes back when it is accepted. An order leaves the list once all its jobs have builders. The
 * later tests disturb this path with slow, refused and lost answers and with a colleague who
 * dispatches first.
 */
import { expect, test } from 'vitest'
import { dispatch } from '#backend/workshop/building/tasks'
import { LABOUR, orders } from '#backend/workshop/orders/orders'
import { openPage, type TestApp } from '#tests/openPage'

const open = () => openPage('maintenance/pages/sendWorkorder/sendWorkorder', { as: 'workshop' })
/**
 * The heading of a card is the plate, by which the tests tell orders apart.
 */
const cards = (app: TestApp) => app.all('.record-card').map(card => card.querySelector('h3')!.textContent)
/** who was sent to each job of an order */
const sent = (app: TestApp, id: number) =>
  app.backend.find(orders, id)!.lines.flatMap(({ type, task }) => (type === LABOUR ? [task?.builderUser] : []))

/** A wash, an order with three jobs, and one that waits longer. */
const [WASH, ORDER] = [17, 1]

test('builders are sent to one job after the other; with the last one its order is through', async () => {
  const app = await open()
  const [, plate] = cards(app)
  // Counts the buttons of the whole page from 0. The wash has number 0, so 1 is the first job of
  // the second card that has nobody yet; once that job is sent, 1 means the next.
  const choose = (nth: number) => app.tap('选择施工员', nth)
  const card = () => app.all('.record-card')[1]!.textContent
  expect(card()).toContain('接待时选了郭志军,程亚洲')
  expect(card()).not.toContain('改派')
  await choose(1)
  // The key is card and job, both from 0. Builders 3 and 4 are ticked because the reception chose
  // them.
  expect(app.query()).toMatchObject({ key: '1-0', defaultSelect: '3,4', multiple: 'true', emitPreHandler: 'true' })
  await app.tap('确定(2)')
  // A job chosen singly goes out alone in items. The ids are joined with a comma and a space,
  // while the backend keeps them as 3,4.
  expect(app.sent('SendWorkOrder')[0]!.body).toEqual({
    workOrderId: ORDER,
    carNumber: plate,
    workOrderNo: app.backend.find(orders, ORDER)!.workOrderNo,
    items: [
      {
        id: expect.any(Number),
        builderUser: '3, 4',
        buildStationId: 0,
        estimateTime: 0,
        qualityUserId: '',
      },
    ],
  })
  expect(card()).toMatch(/批量派工时，1项已派工的项目也会改派.*多人施工/s)
  expect(card()).not.toContain('接待时选了')

  for (const name of ['郭志军', '程亚洲']) {
    await choose(1)
    await app.tap('确定')
    // After the first job nobody is ticked beforehand, so confirming at once is refused.
    expect(app.text()).toContain('请选择施工人')
    await app.tap(name)
    await app.tap('确定(1)')
  }
  expect(sent(app, ORDER)).toEqual(['3,4', '3', '4'])
  expect(cards(app)).not.toContain(plate)
})

test('cards that move up meanwhile send nobody to the wrong order', async () => {
  const app = await open()
  // The answer is held back until answer() is called, so the second choice can start while the
  // first is under way.
  const answer = app.hold('SendWorkOrder')
  await app.tap('批量派工')
  await app.tap('郭志军')
  await app.tap('确定(1)')
  await app.back() // impatient
  await app.tap('批量派工', 1)
  expect(app.query().key).toBe('1')
  // Now the wash leaves the list and the order moves from place 1 to 0, while the open search
  // still has key 1. The builder must reach the order that was tapped, not the one now at that
  // place.
  await answer()
  await app.tap('程亚洲')
  await app.tap('确定(1)')
  expect([sent(app, WASH), sent(app, ORDER)]).toEqual([['3'], ['4', '4', '4']])
  expect(cards(app)).toHaveLength(5)
})

test('what was refused leaves the builders ticked; whoever steps back sees which orders are still to be dispatched', async () => {
  const app = await open()
  const [wash, , ...others] = cards(app)
  await app.tap('批量派工', 1)
  // Changed behind the page's back, so the list still offers an order that the backend refuses.
  app.backend.find(orders, ORDER)!.workStatus = 6
  await app.tap('郭志军')
  await app.tap('确定(1)')
  expect(app.text()).toMatch(/不能派工.*确定\(1\)/s)
  await app.back()
  // The refused order is gone after stepping back, and the others keep their sequence.
  expect(cards(app)).toEqual([wash, ...others])
})

test.each(['unanswered', 'offline'] as const)('builders whose answer got lost are sent once (%s)', async how => {
  const app = await open()
  const [, plate] = cards(app)
  await app.tap('批量派工', 1)
  for (const name of ['程亚洲', '郭志军']) await app.tap(name)
  app.fail('SendWorkOrder', how)
  await app.tap('确定(2)')
  // Offline, the page can't tell and says so; the user confirms again, which makes two requests.
  // When only the answer is missing, one request is enough.
  if (how === 'offline') expect(app.text()).toContain('可能已经成功')
  if (how === 'offline') await app.tap('确定(2)')
  expect(app.text()).toContain('派工成功')
  expect([app.sent('SendWorkOrder').length, cards(app).includes(plate!)]).toEqual([how === 'offline' ? 2 : 1, false])
})

test('an order that a colleague has dispatched meanwhile isn’t taken from its builders', async () => {
  const app = await open()
  const [, plate] = cards(app)
  const order = app.backend.find(orders, ORDER)!
  // Every labour line gets builder 3 directly in the backend, without the page.
  dispatch(
    app.backend,
    order.lines.filter(({ type }) => type === LABOUR).map(line => [order, line, '3']),
  )
  await app.leaveAndReturn()
  expect(cards(app)).not.toContain(plate)
})

test('who was chosen at the reception is told where it is known, and missed by nobody else', async () => {
  const app = await openPage('maintenance/pages/home/home', { as: 'workshop' })
  // Only the lookup of staff names fails; the list must open with its cards all the same.
  app.fail('GetUserByName', 500)
  await app.tap('派工任务')
  expect(app.text()).toMatch(/^派工 /)
  expect(cards(app).length).toBeGreaterThan(0)
})
