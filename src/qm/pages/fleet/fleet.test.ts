import { expect, test } from 'vitest'
import { fleets } from '#backend/fleet/organisation/companies'
import { openPage } from '#tests/openPage'

const PAGE = 'qm/pages/fleet/fleet'

test('the fleets are those of now each time their list shows', async () => {
  const app = await openPage(PAGE, { as: 'fleet' })
  expect(app.text()).toContain('宝安城配一队')
  expect(app.sent('GetCompanysInfo')[0]!.body).toMatchObject({ type: 2, pageIndex: 1 })
  app.backend.rows(fleets)[0]!.liaisonMan = '新来的队长'
  await app.leaveAndReturn()
  expect(app.text()).toContain('新来的队长')
  await app.tap('新增')
  expect([app.route(), app.query()]).toEqual(['qm/pages/fleet/add', {}])
  await app.back()
  await app.tap('宝安城配一队')
  expect(app.query()).toEqual({ id: '1' })
})

test('who may only look is told so, and sees no way to add a fleet', async () => {
  const app = await openPage(PAGE, { as: 'fleet', storage: { qm_auth_button: [] } })
  expect(app.find('[aria-label="新增"]')).toBeNull()
  await app.tap('宝安城配一队')
  expect([app.route(), app.text()]).toEqual([PAGE, expect.stringContaining('无权限访问')])
})
