/*
 * Asks for a plate's violations over a period and handles a stored one from the vehicle's file.
 * The query is checked for its required plate, its single request, its retry and its totals, and
 * the results are compared with the backend's own rows.
 */
import { expect, test } from 'vitest'
import { violations } from '#backend/fleet/vehicles/records'
import { openPage } from '#tests/openPage'

/**
 * Periods are relative to the current year, so the tests don't age.
 */
const YEAR = new Date().getFullYear()

test('a plate is asked for its violations, with their totals', async () => {
  const app = await openPage('qm/pages/carViolation/carViolation', { as: 'fleet' })
  expect(app.text()).toContain('查询结果来自交管平台')
  await app.tap('查询')
  expect(app.text()).toContain('车牌号不能为空')
  await app.tap('车牌')
  await app.tap('粤BD90917')
  await app.choose('开始时间', String(YEAR - 1))
  await app.choose('结束时间', String(YEAR))

  app.fail('QueryViolation')
  await app.tap('查询')
  await app.tap('查询') // the police count them: a second tap is none
  expect(app.sent('QueryViolation')).toHaveLength(1)
  expect(app.text()).not.toContain('没有违章')
  await app.tap('重新加载')
  const theirs = app.backend.rows(violations).filter(({ carId }) => carId === 1)
  expect(app.all('.record-card')).toHaveLength(theirs.length)
  // The open count leaves out handled rows, but the fines are summed over all of them: fines of
  // 100 open and 200 handled would read 1 and 300.
  expect(app.text()).toMatch(
    `未处理 ${theirs.filter(({ isCL }) => isCL !== '1').length} 累计罚款 ${theirs.reduce((sum, { money }) => sum + money, 0)}`,
  )
  expect(app.text()).not.toContain('查询结果来自交管平台')
  expect(app.sent('QueryViolation')[0]!.body).toMatchObject({ hphm: '粤BD90917', hpzl: '02' })
})

test('“none” is said of what was asked, also when the next question already stands above it', async () => {
  const app = await openPage('qm/pages/carViolation/carViolation?carNumber=粤SD69638', { as: 'fleet' })
  await app.choose('开始时间', String(YEAR))
  await app.choose('结束时间', String(YEAR))
  await app.tap('查询')
  await app.choose('开始时间', String(YEAR - 1))
  // The start was moved to last year after the query, yet the sentence must still name this year
  // at both ends.
  expect(app.text()).toMatch(new RegExp(`粤SD69638 在 ${YEAR}\\S+ 至 ${YEAR}\\S+ 没有违章记录`))
})

test('a stored violation is marked as handled, and its list says so', async () => {
  const app = await openPage('qm/pages/carinfo/detail?id=1', { as: 'fleet' })
  await app.tap('违章记录')
  expect(app.find('.search-bar')).toBeNull()
  // Splitting gives one part more than there are labels: three open violations make 4 parts, and 3
  // once one is handled.
  const open = app.text().split('待处理').length
  await app.tap('待处理')
  await app.tap('处理违章')
  await app.tap('.van-dialog__confirm')
  expect(app.text()).toContain('已处理')
  await app.back()
  expect(app.text().split('待处理')).toHaveLength(open - 1)
})
