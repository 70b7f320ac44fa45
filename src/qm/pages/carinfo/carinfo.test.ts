/*
 * Checks when the tabbed vehicle list asks the backend and how it hides the rent. Each tab's
 * requests are told apart by the status they carry.
 */
import { expect, test } from 'vitest'
import { openPage } from '#tests/openPage'

const CALL = 'AppCarinfo/GetCarinfoList'

test('each tab loads when it is first seen, and again only when the page shows', async () => {
  const app = await openPage('qm/pages/carinfo/carinfo?tab=1', { as: 'fleet' })
  const asked = () => app.sent(CALL).map(({ body }) => (body as { rentingStatus: string }).rentingStatus)
  // A set ignores how many requests a tab makes; what counts is that no other tab has loaded yet.
  expect(new Set(asked())).toEqual(new Set(['0']))
  expect(app.text()).toContain('空置时间')

  await app.tap('已租车辆')
  expect(app.text()).toMatch(/客户姓名 .* 月租金 \*\*\*\*/)
  const before = asked().length
  await app.tap('未租车辆')
  await app.tap('已租车辆')
  expect(asked()).toHaveLength(before)

  await app.tap('.vehicle-list h3')
  expect(app.route()).toBe('qm/pages/carinfo/detail')
  await app.back()
  // Only requests made after the return are looked at, and they must concern the visible tab
  // alone.
  expect(new Set(asked().slice(before))).toEqual(new Set(['1']))
})

test('what a customer pays shows when it is asked for, and opens nothing', async () => {
  const app = await openPage('qm/pages/carinfo/carinfo', { as: 'fleet' })
  await app.tap('.rent')
  expect(app.find('.rent')!.textContent).toMatch(/月租金\s*\d+$/)
  // Revealing the first rent leaves the second one masked.
  expect(app.all('.rent')[1]!.textContent).toContain('****')
  expect(app.route()).toBe('qm/pages/carinfo/carinfo')
})
