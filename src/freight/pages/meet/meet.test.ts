/*
 * Follows a payable from its creation out of a delivered order through payment, write-off and
 * deletion, and checks who may do so. Most steps start from the list, where payment opens the
 * payable of one known cargo. Rows are changed directly in the backend where a colleague's work or
 * missing rights are to be played.
 */
import { h } from 'vue'
import { expect, test } from 'vitest'
import { jobs } from '#backend/fleet/organisation/jobs'
import { cargos, payables, payments } from '#backend/fleet/freight/rows'
import { openPage, type TestApp } from '#tests/openPage'
import { openWith } from '#tests/openWith'
import { navigateTo, onPicked } from '@/runtime'

const LIST = 'freight/pages/meet/meet'
/** 1000 are owed to 黄建军 for cargo 10, and nothing of it is paid. */
const [CARGO, OPEN] = [10, 801]
/**
 * Finds the entry by the number of its cargo, which is read from the backend and so need not be
 * written down here.
 */
const payment = (app: TestApp) => app.tap(app.backend.find(cargos, CARGO)!.sourceNo)
const book = async (app: TestApp, amount: string) => {
  await app.type('付款金额', amount)
  await app.tap('.van-button--primary')
}

test('what a colleague has paid meanwhile counts', async () => {
  const app = await openPage(LIST, { as: 'freight' })
  await payment(app)
  // Paid behind the open page, which still believes that 1000 are due. Only 1000 - 900 = 100 are
  // left, so 600 must be refused and the page must then show the new rest.
  app.backend.add(payments, id => ({ id, payableId: OPEN, amount: 900, paytime: '', remark: '', payImg: '' }))
  await book(app, '600')
  expect(app.text()).toContain('付款金额不能大于待付金额')
  expect(app.text()).toMatch(/待付金额 100 元/)
})

test('a payable is given up and expected again; deleting it takes its payments along', async () => {
  const app = await openPage(`${LIST}?status=`, { as: 'freight' })
  for (const [turn, state] of [
    ['设为坏账', '坏账'],
    ['设为正常', '未支付'],
  ] as const) {
    await payment(app)
    await app.tap(turn)
    expect(app.text()).toContain(`您确定要${turn}吗?`)
    await app.tap('确定')
    // The backslash is doubled because the pattern is built from a template string; a single one
    // would be lost before RegExp sees it.
    expect(app.text()).toMatch(new RegExp(`HY\\d+010 ${state}`))
  }
  await payment(app)
  await app.tap('删除')
  await app.tap('确定')
  expect(app.backend.find(payables, OPEN)).toBeUndefined()
  // The deleted payable has no page to stay on, so the list comes back.
  expect(app.route()).toBe(LIST)
})

test('a delivered order becomes a payable, once', async () => {
  const app = await openPage('freight/pages/meet/add', { as: 'freight' })
  await app.tap('提交')
  expect(app.text()).toContain('待生成应付不能为空')
  await app.wait(3000)
  await app.tap('待生成应付')
  await app.tap('.record-card')
  expect(app.text()).toMatch(/DD\d+ .*司机收入 650.37元/)
  // The request arrives but its answer is lost. The page must still report success and must not
  // send it again, or the order would be owed twice.
  app.fail('AppMeet/Add', 'unanswered')
  await app.tap('提交')
  expect(app.text()).toContain('提交成功')
  expect(app.sent('AppMeet/Add')).toHaveLength(1)
  expect(app.backend.rows(payables)[0]).toMatchObject({ amount: 650.37 })
})

// Broken JSON, a list instead of an object, and an id that is no number. The first is encoded once
// more below, so one decoding gives back %7Bx and only a second one gives {x.
test.each(['%7Bx', '[]', JSON.stringify({ id: 'x', amount: 1 })])(
  'an address that names no payable: %s',
  async form => {
    const app = await openPage(`freight/pages/meet/payment?form=${encodeURIComponent(form)}`, { as: 'freight' })
    expect(app.text()).toContain('信息错误')
  },
)

test('without the rights a payable can only be read', async () => {
  const app = await openPage(`${LIST}?status=`, {
    as: 'freight 财务',
    // The rights are taken from the jobs before the page opens, so the app never gets to know
    // them.
    prepare: ({ rows }) => {
      for (const job of rows(jobs)) job.rights = job.rights.filter(({ controllerName }) => controllerName !== 'AppMeet')
    },
  })
  await payment(app)
  // Paying is refused before its page opens. A settled payable can still be opened below, where
  // deleting it is refused in turn.
  expect([app.route(), app.text()]).toEqual([LIST, expect.stringContaining('无权限访问')])
  await app.tap('付款完成')
  expect(app.route()).toBe('freight/pages/meet/detail')
  await app.tap('删除')
  expect(app.text()).toContain('无权限访问')
})

test('several unsettled orders are handed back, or none', async () => {
  const handed: unknown[] = []
  const app = await openWith(
    () => {
      // The list hands its choice back through this event, so a small page of the test's own
      // stands in for the form that would listen.
      onPicked('unsettledSearchData', picked => handed.push(picked))
      return () =>
        h('button', { onClick: () => navigateTo('freight/pages/meet/unsettledList', { multiple: true }) }, '选择')
    },
    { as: 'freight' },
  )
  await app.tap('选择')
  await app.tap('确定')
  await app.tap('选择')
  await app.tap('.record-card', 2)
  await app.tap('.record-card', 0)
  await app.tap('确定(2)')
  // Confirming without a choice hands back an empty list rather than nothing. In the second answer
  // {} matches any object, so of the other order only its presence is checked.
  expect(handed).toMatchObject([[], [{ driverName: '黄建军' }, {}]])
})
