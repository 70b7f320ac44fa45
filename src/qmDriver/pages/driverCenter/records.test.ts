/*
 * Walks from the lists of a driver's records to the details behind their cards, and checks how odd
 * values are shown. A detail shows the record that its card hands over, so both must name the same
 * days, and a detail opened by its address alone has no record.
 */
import { expect, test } from 'vitest'
import { openPage } from '#tests/openPage'
import { accidents, violations } from '#backend/fleet/vehicles/records'

const at = (name: string) => `qmDriver/pages/driverCenter/${name}`

// Each row names a list, its detail and a pattern for the detail's text. A group in the pattern
// catches a day, which the card must have shown too; the accident has no group, so only its text
// is checked.
test.each([
  [
    'driverContractlist',
    'driverContractDetail',
    /合同号 1 .*签约时间 (\d{4}-\d\d-\d\d) .*合同类型 月租 签约状态 执行中 合同金额 ￥\d+/,
  ],
  [
    'deriverChangeCar',
    'deriverChangeCarDetail',
    /换车时间 (\d{4}-\d\d-\d\d) .*换车原因 原车动力电池故障.*合同附件图片/,
  ],
  ['driverCarAccidentList', 'driverCarAccidentDetail', /事故责任 全责 处理状态 处理中 金额 ￥3200 付款方 保险公司/],
  ['driverCarUpholdList', 'driverCarUpholdDetail', /送修时间 (\d{4}-\d\d-\d\d) 状态 未完成/],
  ['driverViolationCarList', 'driverViolationDetail', /扣分 -3 违章时间 (\d{4}-\d\d-\d\d) 违章原因/],
])('a card of %s opens its record with the days that it has shown', async (list, detail, shown) => {
  const app = await openPage(at(list), { as: 'driver' })
  const card = app.text()
  await app.tap('.record-card')
  expect(app.route()).toBe(at(detail))
  const [, day] = shown.exec(app.text()) ?? expect.fail(app.text())
  if (day) expect(card).toContain(day)
})

test('codes that nobody knows, missing days and amounts show as nothing', async () => {
  const app = await openPage(at('driverCarAccidentList'), {
    as: 'driver',
    // Neither 7 nor 77 has a text, so both read "-", while a missing amount reads ￥0.
    prepare: ({ rows }) =>
      Object.assign(rows(accidents)[0]!, { accidentDuty: 7, caseStatus: 77, lossAmount: null, reportTime: '' }),
  })
  expect(app.text()).toContain('事故责任 - 案件状态 - 定损金额 ￥0')
  await app.tap('.record-card')
  expect(app.text()).toMatch(/事故责任 - .*金额 ￥0 .*处理时间 -/)
})

test('a violation without points costs none', async () => {
  const app = await openPage(at('driverViolationCarList'), {
    as: 'driver',
    // The text '1' must count as dealt with just as the number does, and 0 points must carry no
    // minus sign.
    prepare: ({ rows }) => rows(violations).forEach(row => Object.assign(row, { degree: 0, isCL: '1' })),
  })
  expect(app.text()).toMatch(/已处理 罚款 ￥\d+ 扣分 0 违章时间/)
})

test('a detail that nobody has handed a record to says so', async () => {
  const app = await openPage(at('driverCarAccidentDetail'), { as: 'driver' })
  expect(app.text()).toContain('记录不存在或已删除')
})
