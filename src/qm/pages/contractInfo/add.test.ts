import { expect, test } from 'vitest'
import { contracts } from '#backend/fleet/contracts/contracts'
import { cars } from '#backend/fleet/vehicles/cars'
import { openPage, type TestApp } from '#tests/openPage'
import { navigateTo } from '@/runtime'
import { format } from '@/utils/dates'
import type { ContractToSign } from '../../api/contracts'

const FORM = 'qm/pages/contractInfo/add'
const today = format(new Date(), 'yyyy-MM-dd')

/** Chooses on the wheels that a tap on this field opens. */
async function addItem(app: TestApp, type: string, method: string, amount: string) {
  await app.tap('添加收款项')
  await app.choose('款项类型', type)
  await app.choose('付款方式', method)
  await app.type('金额', amount)
  await app.tap('提交')
}
/** Types into the cells of the split page, row by row. */
async function fillIn(app: TestApp, ...texts: string[]) {
  for (const [index, text] of texts.entries()) {
    const cell = app.all('input')[index] as HTMLInputElement
    cell.value = text
    cell.dispatchEvent(new Event('input', { bubbles: true }))
  }
  await app.tap('确认')
}
const sent = (app: TestApp) => app.sent('AppContractInfo/Add')[0]?.body as ContractToSign

test('a contract is signed with its deposit and a split rent; its detail shows the plan that was previewed', async () => {
  const app = await openPage(FORM, { as: 'fleet' })
  await app.choose('租车类型', '月租')
  await app.tap('生成')
  await app.tap('车牌号')
  await app.tap(app.backend.find(cars, 60)!.carNumber)
  await app.choose('租车类型', '月租') // the same again: the car stays
  await app.tap('客户')
  await app.tap('黄建军')
  await app.tap('添加收款项')
  expect(app.text()).toContain('请选择结束时间')
  await app.choose('结束日期') // the wheels stand at a year’s end
  await app.tap('提交')
  expect(app.text()).toContain('最少添加一条收款项')

  await addItem(app, '租金', '月付（满月）', '3000')
  await app.tap('租金')
  await app.tap('调整')
  await app.tap('新增一行')
  await fillIn(app, '3000', '2', '2500.5', '9')
  expect(app.text()).toContain('分期数之和必须等于总分期数')
  await fillIn(app, '3000', '2', '2500.5', '10')
  expect(app.text()).toContain('1~2期：3000元/期\n3~12期：2500.5元/期')
  await app.tap('修改')
  await addItem(app, '押金', '一次性', '2000')
  await app.tap('预览计划表')
  expect(app.text()).toContain('押金共2000元;租金共31005元')
  const preview = app.all('.pay-line').map(line => line.textContent)
  expect(preview).toHaveLength(14)

  await app.tap('提交')
  expect(app.text()).toContain('签约成功')
  const splitList = [
    { amount: 3000, stage: 2 },
    { amount: 2500.5, stage: 10 },
  ]
  expect(sent(app)).toMatchObject({
    type: 1,
    leaseDriverId: 1,
    driverType: 1,
    signStatus: 1,
    startTime: today,
    paymentTime: Number(today.slice(8)),
    contractNo: expect.stringMatching(/^\d{15,21}$/),
    isDelivery: true,
    isYQSC: false,
    salesTime: '',
    remarkImg: '',
    payItem: [
      {
        type: 2,
        payMethod: 1,
        amount: 2e3,
      },
      {
        type: 1,
        stage: 12,
        splitList,
      },
    ],
    stages: splitList,
  })

  await navigateTo('qm/pages/contractInfo/detail', { id: app.backend.rows(contracts)[0]!.id })
  await app.wait(0)
  expect(app.all('.pay-line').map(line => line.textContent)).toEqual(expect.arrayContaining(preview))
})

/** Contract 36 waits for its signature: rent by the month and a deposit, for a year. */
const openPrepared = (more: object = {}) => openPage(`${FORM}?id=36`, { as: 'fleet', ...more })

test('a split that no longer fits the contract’s dates is refused, also when it is sent', async () => {
  const app = await openPrepared()
  await app.tap('租金')
  await app.tap('调整')
  await app.tap('新增一行')
  await fillIn(app, '2000', '2', '2300', '10')
  await app.tap('修改')
  const { endTime } = app.backend.find(contracts, 36)!
  await app.choose('结束日期', String(Number(endTime.slice(0, 4)) + 1))
  await app.tap('提交')
  expect([sent(app), app.text()]).toEqual([undefined, expect.stringContaining('分期数之和必须等于总分期数')])

  // Paid by the quarter there is no split any more, so the amount counts again.
  await app.tap('租金')
  await app.choose('付款方式', '季付')
  await app.type('金额', '6900')
  await app.tap('修改')
  await app.tap('提交')
  expect(sent(app)).toMatchObject({ stages: [], payItem: [{ amount: 6900, payMethod: 4, splitList: [] }, {}] })
})

test('an edited contract sends its type and items under both names; the new ones hold', async () => {
  const app = await openPrepared()
  expect(app.text()).toContain('修改签约')
  await app.tap('删除', 1)
  await app.choose('开始日期', '2027', '03') // nine instalments are left of twelve
  await app.type('缴款日', '05')
  await app.tap('提交')
  expect(app.text()).toContain('缴款日只能为1~31的数字')
  await app.type('缴款日', '5')
  app.fail('AppContractInfo/Add', 'unanswered')
  await app.tap('提交') // it is in force by now, and can't be saved again
  expect(app.text()).toContain('提交成功')
  expect(app.sent('AppContractInfo/Add')).toHaveLength(1)
  const old = { contractType: 1, item: [{ type: 1 }, { type: 2 }] }
  expect(sent(app)).toMatchObject({
    ...old,
    id: 36,
    type: 1,
    payItem: [{ type: 1, stage: 9 }],
  })
  expect(app.backend.find(contracts, 36)).toMatchObject({ signStatus: 1, paymentTime: 5, item: [{ type: 1 }] })
})

test('a plan that can’t be read anew stays, and is told to be the old one', async () => {
  const app = await openPrepared()
  const outdated = '合同内容已修改，请重新预览'
  await app.tap('预览计划表')
  await app.type('缴款日', '9')
  expect(app.text()).toContain(outdated)
  const rows = app.all('.payment-plan .pay-line').length
  app.fail('GetPreviewPayment')
  await app.tap('预览计划表')
  expect(app.text()).toContain(outdated)
  expect(app.all('.payment-plan .pay-line')).toHaveLength(rows)
  await app.tap('预览计划表')
  expect(app.text()).not.toContain(outdated)
})

test('a purchase is paid in full, and nothing is paid for twice', async () => {
  const app = await openPrepared()
  await app.tap('添加收款项')
  await app.choose('款项类型', '押金')
  expect(app.text()).toContain('收款项已有押金,不可重复添加')
  expect(app.text()).toContain('款项类型 请选择')

  const purchase = await openPage(`${FORM}?id=37`, { as: 'fleet' })
  await purchase.tap('添加收款项')
  await purchase.choose('款项类型', '租金')
  expect(purchase.text()).toContain('合同类型为一次性购车时，收款项只能添加全款')
})

test('a contract that didn’t load can’t be overwritten', async () => {
  const app = await openPrepared({ prepare: ({ rows }: TestApp['backend']) => void rows(contracts).splice(0) })
  expect(app.text()).toContain('该合同不存在或已被删除')
  expect(app.find('.van-field')).toBeNull()
})
