/*
 * Walks through bookings from the list to what is opened from them. The list is narrowed by word
 * and state, one pending booking is changed and then opened as an order, and finished, cancelled
 * and unknown ones are checked for what they still offer. The tests also write to backend rows
 * directly, to play a colleague.
 */
import { expect, test } from 'vitest'
import { bookings } from '#backend/workshop/reception/bookings'
import { openPage } from '#tests/openPage'

const PAGES = 'maintenance/pages/prebookinfo'

test('bookings are listed by how they stand, whatever was searched for', async () => {
  const app = await openPage(`${PAGES}/prebookinfo`, { as: 'workshop' })
  expect(app.text()).toContain('找到7条内容')
  await app.type('客户名称/车牌', '保养')
  await app.wait(500)
  await app.tap('已开单')
  // The state and the typed word must go out together, from page 1 again.
  expect(app.sent('QueryPrebookinfoList').at(-1)!.body).toMatchObject({ status: 3, keyword: '保养', pageIndex: 1 })
  expect(app.text()).toContain('找到2条内容')

  await app.tap('.record-card')
  expect([app.route(), app.query()]).toEqual([`${PAGES}/detail`, { id: '6002' }])
})

test('a pending booking is changed, and then only opened', async () => {
  const app = await openPage(`${PAGES}/detail?id=6005`, { as: 'workshop' })
  const booking = app.backend.find(bookings, 6005)!
  // A copy, because the row itself changes when the page saves.
  const before = { ...booking }
  await app.tap('修改')
  await app.tap('更换')
  await app.tap('.record-card')
  await app.tap('跟进人')
  await app.tap('周国强')
  await app.tap('已确认')
  // Written after the page has loaded, so the request below can hold it only if the page reads the
  // booking again before saving.
  booking.remark = '同事的备注'
  await app.tap('完成')
  // The time goes out with a space and with seconds: 2024-03-05T18:07 has 16 characters and is
  // padded to 2024-03-05 18:07:00.
  expect(app.sent('Prebookinfo/Edit')[0]!.body).toEqual({
    id: 6005,
    status: 1,
    followUserId: 1,
    hostUserId: before.hostUserId,
    pbprojectId: before.pbprojectId,
    prebooktime: before.prebooktime.replace('T', ' ').padEnd(19, ':00'),
    remark: '同事的备注',
    customerCarId: expect.any(Number) as number,
  })
  expect(booking.customerCarId).not.toBe(before.customerCarId)
  expect(app.text()).toMatch(/预约状态 已确认.*跟进人 周国强/s)
  expect(app.text()).not.toMatch(/修改$|完成$/m)

  await app.tap('开单')
  expect(app.text()).toContain('开单成功后，预约记录所有内容不可修改')
  await app.tap('综合单')
  expect([app.route(), app.query()]).toEqual(['maintenance/pages/workOrder/add', { prebookId: '6005' }])
})

test('what has been opened is looked at: the reception first, else the order', async () => {
  for (const [id, route] of [
    [6001, 'meetcarinfo/add'],
    [6003, 'workOrder/add'],
  ] as const) {
    const app = await openPage(`${PAGES}/detail?id=${id}`, { as: 'workshop' })
    // 开单 counts only at the end of a line here, so a state such as 已开单 within a line doesn't
    // matter.
    expect(app.text()).not.toMatch(/修改|开单$/m)
    await app.tap('查看服务')
    expect(app.route()).toBe(`maintenance/pages/${route}`)
  }
  const cancelled = await openPage(`${PAGES}/detail?id=6014`, { as: 'workshop' })
  expect(cancelled.text()).toMatch(/已取消.*开单$/s)
  const none = await openPage(`${PAGES}/detail?id=1`, { as: 'workshop' })
  expect(none.text()).toContain('记录不存在或已删除')
})
