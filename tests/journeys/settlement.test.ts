/*
 * Settles one returned car on two phones, with some steps entered straight into the backend.
 * Manager and clerk fill in the same form before either sends it, so the first is to be accepted
 * and the second refused; this is tried with the accident costs and again with the refund.
 * Inspection, accidents and violations come before the bill, and the bill before the final payment
 * and the refund, whose amounts follow from the costs entered earlier.
 */
import { expect } from 'vitest'
import { contracts } from '../../backend/fleet/contracts/contracts.ts'
import { refunds } from '../../backend/fleet/money/refunds.ts'
import { addViolations, chkCar, settlements } from '../../backend/fleet/money/settlements.ts'
import { cars } from '../../backend/fleet/vehicles/cars.ts'
import { journey } from '../journey.ts'
import type { Phone } from '../phone.ts'

const DETAIL = 'qm/pages/contractAccounts/detail'
async function addCost(phone: Phone, kind: string, amount: string) {
  await phone.tap('添加事项')
  await phone.tap(kind)
  await phone.type('金额', amount)
  await phone.tap('提交')
}
/**
 * For forms that are accepted, since it waits for the detail page. The clerk's refused attempts
 * tap 提交 without it.
 */
async function submit(phone: Phone) {
  await phone.tap('提交')
  await phone.isAt(DETAIL)
}

journey(
  'two colleagues settle one returned car and pay its deposit back; nothing counts twice',
  { as: 'fleet', at: 'qm/pages/contractInfo/returnCar' },
  async manager => {
    const { backend } = manager
    const { carNumber } = backend.find(cars, 3)!
    await manager.tap('车牌')
    await manager.type('请输入车牌号', carNumber)
    await manager.tap(carNumber)
    await manager.tap('确认退车')
    await manager.tap('确定')
    await manager.isAt('qm/pages/contractAccounts/contractAccounts')
    await manager.tap(carNumber)
    await manager.isAt(DETAIL)

    // Found only after the return is confirmed. The object is kept, because later steps are
    // entered into it and the saved accidents are read from it.
    const settlement = backend.rows(settlements).find(({ contractId }) => contractId === 3)!
    const key = { add: true, accountsId: settlement.id, contractId: 3, contractNo: '', remark: '' }
    const [day, photos] = ['2026-01-02', { chkImg: '', signImg: '' }]
    const found = { returnCarKm: 0, enduranceKm: 0, oilQuantity: 0, fleetId: 1, cdName: '', ...photos }
    const tyre = { id: 1, categoryId: 1, deliveryType: 2, deliveryTypeName: '轮胎', amount: 300.35, status: '3' }
    const item = [{ ...tyre, remark: '', img: '' }]
    // Enters the inspection without its form, so the manager's page has to reload to learn of it.
    chkCar(backend, settlement, { ...key, ...found, approved: '吴海波', chkTime: day, item })
    await manager.reload()

    // Both have the accidents open; the first one's answer gets lost.
    const clerk = await manager.colleague({ as: '财务', user: 1005, at: 'qm/pages/contractAccounts/contractAccounts' })
    await clerk.tap(carNumber)
    for (const phone of [manager, clerk]) {
      await phone.tap('填写事故')
      await phone.type('事故数量', '1')
    }
    await addCost(manager, '维修费', '400')
    await addCost(clerk, '拖车费', '80')
    // Announced first, since the request below is made to fail.
    manager.expectTrouble(/AddCarAccident/)
    await manager.page.route('**/AddCarAccident', async route => {
      // The request reaches the backend, but its answer is thrown away. The phone sees a failure
      // for something that is already saved, and `submit` still expects to arrive at the detail
      // page.
      await route.fetch()
      await route.abort()
    })
    await submit(manager)
    await clerk.tap('提交')
    await clerk.sees('该步骤已完成，请刷新后查看')
    // Only the manager's 400 may be there; the clerk's 80 was sent later and must leave no trace.
    expect(settlement.saved.accident!.items).toMatchObject([{ amount: 400 }])

    const reviewed = { reviewer: '陈美玲', auditTime: day, remarkImg: '', items: [] }
    // With no violations, nothing more is added to the costs.
    addViolations(settlement, { ...key, ...reviewed, number: 0, degree: 0 })
    await manager.reload()
    await manager.tap('填写财务')
    // The tyre's 300.35 and the repair's 400 make 700.35, and 2000 less that is 1299.65. Had the
    // clerk's 80 counted too, 1219.65 would be left.
    await manager.sees('1299.65 元')
    await manager.shot('settlement-bill')
    await submit(manager)
    await manager.tap('填写尾款')
    await manager.tap('合同状态')
    await manager.tap('确认')
    await submit(manager)
    await manager.sees('查看尾款')
    await manager.shot('settlement-done')
    // The final payment has to reach the contract's own row as well as the settlement.
    expect(backend.find(contracts, 3)!.signStatus).toBe(2)

    // Both have the deposit open that is to go back.
    for (const phone of [manager, clerk]) {
      await phone.open('qm/pages/financeRefund/yfOrYfRefundList?refundStatus=0')
      await phone.type('请输入车牌号', carNumber)
      await phone.tap(/1299.65/)
      await phone.type('实退金额', '1299.65')
      await phone.tap('实付日期')
      await phone.tap('确认')
      await phone.tap('退押金状态')
      await phone.tap('已完成')
      await phone.tap('确认')
    }
    await manager.tap('提交')
    await manager.isAt('qm/pages/financeRefund/yfOrYfRefundList')
    // This form was filled in while the deposit was still open, so the refusal has to come when it
    // is sent.
    await clerk.tap('提交')
    await clerk.sees('该押金已退还，不能重复退款')
    const paid = backend.rows(refunds).filter(({ contractId }) => contractId === 3)
    // The length must match too: one refund, though both phones sent one.
    expect(paid).toMatchObject([{ ytAmount: 1299.65, amount: 1299.65, refundStatus: 2 }])
    await manager.open('qm/pages/financeRefund/yfOrYfRefundList?refundStatus=2')
    await manager.sees('￥1299.65')
    await manager.shot('settlement-paid')
  },
)
