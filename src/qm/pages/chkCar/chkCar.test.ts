import { expect, test } from 'vitest'
import { contracts } from '#backend/fleet/contracts/contracts'
import { inspections } from '#backend/fleet/contracts/handover'
import { openPage } from '#tests/openPage'

test('a contract’s inspection is filled in with its points, sent to that contract, and read again from its list', async () => {
  const contractNo = 'ZL&1#2%20'
  const app = await openPage('qm/pages/contractInfo/detail?id=3', {
    as: 'fleet',
    prepare: world => Object.assign(world.find(contracts, 3)!, { contractNo }),
  })
  await app.tap('验车记录')
  await app.tap('新增')
  expect(app.text()).toContain(`合同 ${contractNo}`)
  await app.tap('车队')
  await app.tap('宝安城配一队')
  await app.type('油量', '80')

  await app.tap('添加事项')
  await app.tap('通用')
  await app.tap('轮胎')
  await app.tap('新能源') // another list: the point of the first is none of its own
  await app.type('金额', '0')
  await app.tap('提交')
  expect(app.text()).toContain('事项类型不能为空')
  await app.tap('充电枪')
  await app.tap('缺失')
  await app.tap('提交')
  expect(app.text()).toContain('请输入正确的金额')
  await app.type('金额', '80.50')
  await app.tap('提交')
  expect(app.text()).toContain('充电枪 缺失 80.5 删除')

  app.fail('AddChkCar', 'unanswered')
  await app.tap('提交')
  await app.wait(1500)
  expect(app.sent('AddChkCar')).toHaveLength(1)
  const stored = app.backend.rows(inspections).find(row => row.contractId === 3)!
  expect(stored).toMatchObject({ approved: '林晓峰', oilQuantity: 80, returnCarKm: 0, accountsId: 0 })
  expect(stored.items).toMatchObject([
    { categoryId: 2, deliveryType: 3, deliveryTypeName: '充电枪', status: '4', amount: 80.5 },
  ])
  await app.tap('审核人')
  expect(app.text()).toContain('充电枪 缺失 80.5')
  await app.tap('充电枪')
  expect(app.route()).toBe('qm/pages/contractAccounts/chkCar/detail')
})
