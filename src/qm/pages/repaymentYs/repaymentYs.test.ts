/*
 * Checks the pages about money owed: the list of late customers, the list of receivables and the
 * form that adds one. The tests work the pages as the finance job and compare the text shown with
 * the bodies of the requests sent. For the first test the right to read phones is taken from all
 * jobs before the page opens.
 */
import { expect, test } from 'vitest'
import { jobs } from '#backend/fleet/organisation/jobs'
import { cars } from '#backend/fleet/vehicles/cars'
import type { Backend } from '#backend/index'
import { navigateTo } from '@/runtime'
import { openPage } from '#tests/openPage'

/**
 * Takes the right from every job, so the result doesn't depend on which job the page is opened as.
 */
const withoutPhones = ({ rows }: Backend) => {
  for (const job of rows(jobs)) job.rights = job.rights.filter(right => right.actionName !== 'viewSensitiveData')
}

test('late customers: phones are hidden from whoever may not read them; the way back finds the list as it was', async () => {
  const app = await openPage('qm/pages/repaymentYs/expectContract', { as: '财务', prepare: withoutPhones })
  const list = () => app.sent('GetExpectContract')
  expect(app.text()).toMatch(/\d{3}\*{4}\d{4}/)
  expect(app.text()).not.toMatch(/1\d{10}/)
  await app.tap('应收时间升序')
  expect([app.text(), list().at(-1)!.body]).toEqual([
    expect.stringContaining('应收时间降序'),
    { driverName: '', type: 1, pageIndex: 1 },
  ])
  const before = app.text()
  await app.tap('.record-card')
  expect(app.route()).toBe('qm/pages/sjDriver/detail')
  await app.back()
  // Two requests are the first load and the one after sorting. A third would mean that coming back
  // had loaded the list again and perhaps lost its order.
  expect([app.text(), list().length]).toEqual([before, 2])
  for (const page of ['financeRefund', 'appRefundcarList']) {
    await navigateTo(`qm/pages/financeRefund/${page}`)
    await app.wait(1)
    // The page's name is compared along with the text so that a failure in this loop tells which
    // page it was.
    expect([page, app.text()]).toEqual([page, expect.stringMatching(/\d{3}\*{4}\d{4}/)])
    expect(app.text()).not.toMatch(/1\d{10}/)
  }
})

test('any pay item is asked for as none, and a chosen one by its number', async () => {
  const app = await openPage('qm/pages/repaymentYs/repaymentYsList', { as: '财务' })
  // Reads the latest request, so call it after the choice has been confirmed.
  const asked = () => app.sent('GetAllYsList').at(-1)!.body
  expect(asked()).toEqual({ carNumber: '', driverName: '', type: 0, moneyType: null, pageIndex: 1 })
  const choose = async (place: number) => {
    await app.tap('款项类型')
    await app.tap('.van-picker-column__item', place)
    await app.tap('确认')
  }
  await choose(2)
  expect(asked()).toMatchObject({ moneyType: 2 })
  // Place 0 stands for any item and must be sent as null; a 0 would be taken for an item's number.
  await choose(0)
  expect(asked()).toMatchObject({ moneyType: null })
})

test('a receivable is added by hand for a rented car', async () => {
  const app = await openPage('qm/pages/repaymentYs/add', { as: '财务' })
  await app.tap('提交')
  expect(app.text()).toContain('车牌号不能为空')
  await app.wait(5000)
  await app.tap('车牌')
  await app.tap(app.backend.find(cars, 3)!.carNumber)
  await app.tap('收款类型')
  await app.tap('服务费')
  await app.tap('确认')
  await app.tap('应缴日期')
  await app.tap('确认')
  // Three decimals are refused and 12.34 below is accepted, since an amount goes no further than
  // hundredths.
  await app.type('应缴金额', '12.345')
  await app.tap('提交')
  expect(app.text()).toContain('请输入正确的应缴金额')
  await app.type('应缴金额', '12.34')
  app.fail('AppRepaymentYs/GetList', 403) // whoever may not read the contract's plan can still add to it
  await app.tap('提交')
  expect(app.text()).toContain('新增成功')
  // The Swedish locale writes a date as yyyy-MM-dd in local time, which toISOString would give in
  // UTC. The date picker was confirmed untouched, so today is expected.
  const today = new Date().toLocaleDateString('sv')
  // A list of exactly one body also proves that the two refused attempts sent nothing.
  expect(app.sent('AppRepaymentYs/AddIncome').map(({ body }) => body)).toEqual([
    expect.objectContaining({ contractId: 3, leaseDriverId: 3, type: 3, amount: 12.34, ysPayTime: today }),
  ])
})
