/*
 * Checks the lists of orders and washes by the requests that their filters send, read with
 * `at(-1)` as the latest one, and by where a tap leads. A found order has to open on the page for
 * its kind, and unfolding a card mustn't open it.
 */
import { expect, test } from 'vitest'
import { openPage } from '#tests/openPage'

test('orders of all kinds are found, and open where their kind is written', async () => {
  const app = await openPage('maintenance/pages/workOrder/workOrder', { as: 'workshop' })
  expect(app.sent('WorkOrderList')[0]!.body).toMatchObject({ workType: '1,2,6', workStatus: '', keyword: '' })
  expect(app.text()).toMatch(/找到\d+条内容/)
  await app.tap('筛选')
  for (const choice of ['快速单', '挂账', '未收款', '确定']) await app.tap(choice)
  // The codes stand in the order in which they were tapped: 挂账 before 未收款 gives "3,0", and the
  // wash list below, tapped the other way round, gives "0,3".
  expect(app.sent('WorkOrderList').at(-1)!.body).toMatchObject({ workType: '2', payStatus: '3,0', strCreateTime: '' })
  expect(app.text()).toContain('找到1条内容')
  await app.tap('.record-card')
  expect([app.route(), app.query()]).toEqual(['maintenance/pages/workOrder/add', { id: '14' }])
})

test('long orders show three lines until they are unfolded', async () => {
  const app = await openPage('maintenance/pages/workOrder/workOrder?keyword=&workStatus=3', { as: 'workshop' })
  // The card's position is kept, because the text by which it is found may change once it is
  // unfolded.
  const at = app.all('.order-card__lines').findIndex(card => card.textContent.includes('展开全部项目'))
  const count = () => app.all('.order-card__lines')[at]!.querySelectorAll('p').length
  expect(count()).toBe(3)
  await app.tap('展开全部项目')
  expect(count()).toBeGreaterThan(3)
  expect(app.route()).toBe('maintenance/pages/workOrder/workOrder')
})

test('washes are asked for by who took the car in', async () => {
  const app = await openPage('maintenance/pages/washCarOrder/washCarOrder', { as: 'workshop' })
  expect(app.sent('QueryWashCarOrderList')[0]!.body).toEqual({
    keyword: '',
    payStatus: '',
    WorkOrderId: null,
    pageIndex: 1,
    pageSize: 10,
  })
  await app.tap('筛选')
  for (const choice of ['未收款', '挂账', '点击选择', '温晓玲', '确定']) await app.tap(choice)
  expect(app.sent('QueryWashCarOrderList').at(-1)!.body).toMatchObject({ payStatus: '0,3', receiveUser: 2 })
})
