/*
 * Checks what the detail page allows: deleting a contract that has received no money, amending
 * part of a signed one, or just reading for those without the rights. The first two tests also
 * look into the backend, so that the page's word is not taken alone.
 */
import { expect, test } from 'vitest'
import { contracts } from '#backend/fleet/contracts/contracts'
import { receipts } from '#backend/fleet/money/receivables'
import { openPage } from '#tests/openPage'

const DETAIL = 'qm/pages/contractInfo/detail'

test('a contract is deleted only before it has received money; until then the question stays', async () => {
  const app = await openPage('qm/pages/contractInfo/contractInfo', { as: 'fleet' })
  await app.tap('.record-card', 2)
  const { id } = app.query()
  await app.tap('删除')
  await app.tap('确定')
  // The refusal must appear behind the question, which is still open; [^]* spans whatever lies
  // between, line breaks included.
  expect(app.text()).toMatch(/确定要删除该合同吗[^]*该合同已有收款，不能删除/)
  // Emptying the receipts in place removes the obstacle, so the same open question can be
  // confirmed again.
  app.backend.rows(receipts).splice(0)
  // The deletion is carried out but its answer is lost. The page still has to find out and go back
  // to the list.
  app.fail('DelContract', 'unanswered')
  await app.tap('确定')
  await app.wait(1500)
  expect([app.route(), app.backend.find(contracts, id)]).toEqual(['qm/pages/contractInfo/contractInfo', undefined])
})

test('part of a signed contract can be amended; the rest goes back as it came', async () => {
  const app = await openPage(`${DETAIL}?id=3`, { as: 'fleet' })
  // A copy, because the row itself is about to change and would otherwise be compared with itself.
  const before = { ...app.backend.find(contracts, 3)! }
  expect(app.text()).not.toContain('备注')
  await app.tap('修改部分合同信息')
  await app.type('合同备注', '客户要求每月 5 日前开票')
  await app.tap('确认修改')
  await app.wait(1500)
  expect([app.route(), app.text()]).toEqual([DETAIL, expect.stringContaining('客户要求每月 5 日前开票')])
  expect(app.sent('ContractImgEdit')[0]!.body).toMatchObject({ id: 3, contractType: 2, salesTime: '' })
  // Comparing the whole row shows that the amendment touched the remark and nothing else.
  expect(app.backend.find(contracts, 3)).toEqual({ ...before, remark: '客户要求每月 5 日前开票' })
})

test('colleagues without the rights read, and change nothing', async () => {
  const app = await openPage(`${DETAIL}?id=1`, { as: '财务' })
  expect(app.text()).toContain('黄建军')
  expect(app.text()).not.toContain('修改部分合同信息')
  expect([app.find('[aria-label=删除]'), app.find('[aria-label=修改]')]).toEqual([null, null])
})
