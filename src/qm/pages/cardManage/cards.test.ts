/*
 * Makes charging cards against a fleet's balance and checks that money is spent once and never
 * beyond what is there. The tests set or change the balance directly in the backend, submit amount
 * and number, and then count requests and stored cards. Lost answers, a restart and changes by
 * others in between are played through as well.
 */
import { expect, test } from 'vitest'
import { balances, cards } from '#backend/fleet/organisation/cards'
import { openPage } from '#tests/openPage'

test('two cards of 50 use up a balance of 100; a third is refused, and a code can be copied', async () => {
  const app = await openPage('qm/pages/cardManage/add', {
    as: 'fleet',
    prepare: ({ find }) => (find(balances, 1)!.amount = 100),
  })
  await app.type('金额', '50')
  await app.type('数量', '3')
  await app.tap('生成')
  // 3 × 50 = 150 is more than 100, and the list of requests below shows that this attempt was
  // never sent.
  expect(app.text()).toContain('充电卡总金额大于余额')
  await app.type('数量', '2')
  await app.tap('生成')
  // A second tap right after the first must not make a second batch; one request with 2 × 50 = 100
  // leaves a balance of 0.
  await app.tap('生成')
  expect(app.sent('Flow/Add').map(({ body }) => body)).toEqual([{ amount: 50, num: 2 }])
  expect(app.find('.balance')!.textContent).toMatch(/￥0/)

  await app.wait(1500)
  expect(app.route()).toBe('qm/pages/cardManage/record')
  const [newest] = app.all('.ticket')
  expect(newest!.textContent).toContain('未领取')
  await app.tap('复制')
  expect(app.text()).toContain('复制成功')
  await app.tap('已领取')
  // The record page asks with an empty status when it opens and with '1' once the tab is tapped.
  expect(app.sent('GetSysFlowCdkeyList').map(({ body }) => (body as { status: string }).status)).toEqual(['', '1'])

  await app.back()
  await app.type('金额', '1')
  await app.type('数量', '1')
  await app.tap('生成')
  // Even a single card of 1 is too much now, as the earlier batch used up the balance.
  expect(app.text()).toContain('充电卡总金额大于余额')
})

test('amounts are whole: the part behind the point is dropped, not joined', async () => {
  const app = await openPage('qm/pages/cardManage/add', { as: 'fleet' })
  await app.type('金额', '20.8')
  await app.type('数量', '1')
  await app.tap('生成')
  expect(app.sent('Flow/Add')[0]!.body).toEqual({ amount: 20, num: 1 })
})

test.each(['unanswered', 'offline'] as const)('cards whose answer got lost are made once (%s)', async how => {
  const app = await openPage('qm/pages/cardManage/add', { as: 'fleet' })
  await app.type('金额', '500')
  await app.type('数量', '2')
  app.fail('Flow/Add', how, 'andGone')
  await app.tap('生成')
  await app.restart()
  await app.reconnect()
  // Only the offline case needs the user to submit again; the unanswered one settles after the
  // restart without a tap.
  if (how === 'offline') {
    await app.wait(9000)
    await app.tap('再次提交')
  }
  expect(app.find('.balance')!.textContent).toMatch(/￥1000/)
  await app.wait(1500)
  expect(app.route()).toBe('qm/pages/cardManage/record')
  // Sending the batch twice would leave four cards of 500 here.
  expect(app.backend.rows(cards).filter(({ amount }) => amount === 500)).toHaveLength(2)
})

test('cards that somebody else has made meanwhile aren’t taken for one’s own', async () => {
  const app = await openPage('qm/pages/cardManage/add', { as: 'fleet' })
  await app.type('金额', '500')
  await app.type('数量', '2')
  app.fail('Flow/Add', 'offline', 'andGone')
  await app.tap('生成')
  // The balance drops by 300 while the request is still waiting, which could pass for a sign that
  // the cards were made. The page must ask for confirmation instead of moving on.
  app.backend.find(balances, 1)!.amount -= 300
  await app.reconnect()
  expect([app.text(), app.route()]).toEqual([expect.stringContaining('重新确认'), 'qm/pages/cardManage/add'])
})

test('what was paid in since counts, and a balance that can’t be read stops nobody', async () => {
  const app = await openPage('qm/pages/cardManage/add', {
    as: 'fleet',
    prepare: ({ find }) => (find(balances, 1)!.amount = 0),
  })
  await app.type('金额', '500')
  await app.type('数量', '1')
  // The form was opened with a balance of 0, so success proves that the balance is read afresh on
  // submitting.
  app.backend.find(balances, 1)!.amount = 900
  await app.tap('生成')
  expect(app.text()).toContain('生成成功')
  await app.wait(1500)
  await app.back()
  await app.type('金额', '500')
  await app.type('数量', '1')
  // With the balance unreadable three times over, the request goes out unchecked. Of the 900 only
  // 400 are left after the first card, so the backend refuses another 500.
  for (let asked = 0; asked < 3; asked++) app.fail('GetTotalAmount', 500)
  await app.tap('生成')
  expect(app.text()).toContain('充电卡总金额大于余额') // so says the backend
  expect(app.sent('Flow/Add')).toHaveLength(2)
})
