import { expect, test } from 'vitest'
import { fleets } from '#backend/fleet/organisation/companies'
import { openPage } from '#tests/openPage'

const PAGE = 'qm/pages/fleet/add'

test('a fleet is added to the company of whoever adds it', async () => {
  const app = await openPage(PAGE, { as: 'fleet' })
  await app.type('车队名称', '坪山新队')
  await app.type('联系人', '周队长')
  await app.type('联系电话', '1380000')
  await app.tap('提交')
  expect(app.text()).toContain('请输入正确的联系电话')
  await app.type('联系电话', '13800000000')
  await app.tap('提交')
  expect(app.backend.rows(fleets)).toContainEqual(
    expect.objectContaining({ name: '坪山新队', liaisonMan: '周队长', liaisonPhone: '13800000000' }),
  )
})

test('an edited fleet keeps its company and all that the form doesn’t show', async () => {
  const app = await openPage(`${PAGE}?id=3`, {
    as: 'fleet',
    prepare: ({ find }) => Object.assign(find(fleets, 3)!, { address: '广州' }),
  })
  const before = { ...app.backend.find(fleets, 3)! }
  expect(app.text()).toContain('修改车队')
  await app.type('联系人', '周队长')
  await app.tap('修改')
  expect(app.sent('AppCompany/Update')[0]!.body).toEqual({ ...before, liaisonMan: '周队长' })
})

test('a fleet that is gone opens no form', async () => {
  const app = await openPage(`${PAGE}?id=999`, { as: 'fleet' })
  expect(app.find('.van-field')).toBeNull()
  expect(app.text()).toContain('重新加载')
})
