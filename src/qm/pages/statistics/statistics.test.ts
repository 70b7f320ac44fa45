/*
 * Opens the statistics page in a test app and checks its figures against an in-process backend
 * instead of against fixed numbers. The main test taps each card, catches the request its list
 * sends, repeats that request for all rows and works the figure out again from them. Other tests
 * swap one report's reply, hold replies back or change rights and receipts before the page opens,
 * so such changes go into `prepare` and holds are set before the tap that asks. Together they
 * cover rounding, empty reports, reloading after a booking, navigation, rights and late replies.
 */
import { expect, test } from 'vitest'
import { receipts } from '#backend/fleet/money/receivables'
import { jobs } from '#backend/fleet/organisation/jobs'
import type { Backend } from '#backend/index'
import { openPage, type Sent, type TestApp } from '#tests/openPage'
import { getStorage } from '@/runtime'
import { format } from '@/utils/dates'
import { sum } from '@/utils/money'
import { shortenNumber } from './shortenNumber'

const STATISTICS = 'qm/pages/statistics/statistics'

/* ── the figures ── */

type Row = Record<string, string | number>
/** All rows of the list in front, not only those of its first page. */
async function rowsBehind(app: TestApp, calls: Sent[]): Promise<Row[]> {
  // The latest request that is not one of these two reports is taken as the list's own query, with
  // its filters in the body.
  const { path, body } = calls.findLast(call => !/AppReportCarprofit|QueryCategoryDetailList/.test(call.path))!
  const { access_token } = getStorage('user_info') as { access_token: string }
  // The same query goes straight to the backend with the signed-in user's token. The spread comes
  // first so that page 1 and the huge page size override what the page had asked for.
  const reply = await app.backend.fetch(
    new Request(`http://localhost${path}`, {
      method: 'POST',
      headers: { Authorization: `Bearer ${access_token}` },
      body: JSON.stringify({ ...(body as object), pageIndex: 1, pageSize: 1_000_000 }),
    }),
  )
  const { data } = await reply.json()
  // Some endpoints answer with the rows themselves, others with a page object that holds them in
  // `data`.
  return Array.isArray(data) ? data : data.data
}

/**
 * Names the row field that is added up for each card showing money.
 */
const amounts: Record<string, string> = { 应收款: 'dsAmount', 已收款: 'sjAmount', 应付款: 'ytAmount', 已付款: 'amount' }
function figureOf(label: string, unit: string, rows: Row[]): number {
  // The unit may carry a shortening in front, so only its end is compared.
  if (unit.endsWith('元')) return sum(rows.map(row => row[amounts[label]!])).toNumber()
  // Somebody whom a list names twice is one person, and a device in no vehicle is none.
  if (unit === '人') return new Set(rows.map(({ driverId, fullName }) => driverId ?? fullName)).size
  // Only an empty plate leaves a row out; a row that has no `carNumber` field at all still counts.
  return rows.filter(({ carNumber }) => carNumber !== '').length
}

// The second value is the number of cards that role gets over all its tabs.
test.each([
  ['fleet', 32],
  ['财务', 31],
  ['销售', 6],
  ['吴海波', 10],
])('each card says what its list holds, to %s', async (as, cards) => {
  const app = await openPage(STATISTICS, { as })
  const open = (tab: number) => app.tap('.title-list__item', tab)
  const said: string[][] = []
  const listed: string[][] = []
  for (const tab of app.all('.title-list__item').keys()) {
    await open(tab)
    // Only the panel in front counts, because the panels of the other tabs are in the document too
    // but inert.
    for (const card of app.all('[role=tabpanel]:not([inert]) button.figure-card')) {
      const [label = '', value = '', unit = ''] = [...card.children].map(part => part.textContent)
      // Remembered before the tap, so that the slice below holds only the requests this card
      // caused.
      const before = app.sent().length
      await app.tap(label)
      const figure = figureOf(label, unit, await rowsBehind(app, app.sent().slice(before)))
      const short = shortenNumber(figure, { join: false })
      said.push([label, value, unit])
      // The expected unit is the shortening of the recalculated figure plus the last character of
      // the card's own unit, for example 万 and 辆.
      listed.push([label, String(short.value), short.unit + unit.at(-1)])
      // Some cards lead to a page from which 统计 returns to the figures; the tab has to be opened
      // again there. From the other lists a step back is enough.
      if (app.find('[aria-label="车队"]')) {
        await app.tap('统计')
        await open(tab)
      } else await app.back()
    }
  }
  expect(said).toEqual(listed)
  // Two empty lists would be equal as well, so the count proves that cards were found.
  expect(said).toHaveLength(cards)
})

const reportSays = (data: object | null) => (backend: Backend) => {
  // Taken out before `fetch` is replaced; reading it inside the new function would make that
  // function call itself.
  const { fetch } = backend
  backend.fetch = async request =>
    request.url.includes('GetAppReportIndex') ? Response.json({ status: 200, data }) : fetch(request)
}

test('figures are shortened, rates are parts of a hundred, and what a report leaves out is 0', async () => {
  // 10,001 becomes 1 万 while 10,000 is still 10 千, so the larger unit starts above ten thousand.
  // 0.01005 is 1.005 % and is rounded up to 1.01. Null values and keys that are missing here both
  // show as 0.
  const figures = { xZcount: 10_001, tZcount: 10_000, hkcount: null, kZl: 0.123, wXl: null, sGl: 0.01005 }
  const app = await openPage(STATISTICS, { as: 'fleet', prepare: reportSays(figures) })
  await app.tap('总体')
  expect(app.text()).toContain(
    '新租车辆 1 万辆 退租车辆 10 千辆 需还款客户 0 人 需退押金客户 0 人 空置率 12.3 % 逾期率 0 % 维修率 0 % 事故率 1.01 %',
  )
})

test('a report without figures says so, and is asked for again', async () => {
  const app = await openPage(STATISTICS, { as: 'fleet', prepare: reportSays(null) })
  await app.tap('总体')
  await app.tap('重新加载')
  // One request comes from opening the tab, the other from the reload button.
  expect(app.sent('GetAppReportIndex')).toHaveLength(2)
  expect(app.text()).not.toContain('空置率')
})

test('whoever has booked something finds new figures; one who has only looked finds them as they were', async () => {
  const app = await openPage(STATISTICS, { as: 'fleet' })
  await app.tap('财务')
  await app.tap('已付款')
  await app.back()
  // Still the single request from opening the tab: coming back from a list that was only read does
  // not ask again.
  expect(app.sent('GetAppCarinfoCw')).toHaveLength(1)
  await app.tap('应收款')
  await app.tap('.record-card')
  await app.tap('支付类型')
  await app.tap('确认')
  await app.type('实收金额', '1')
  await app.tap('提交')
  await app.back()
  // The receipt booked in between makes the return ask a second time.
  expect(app.sent('GetAppCarinfoCw')).toHaveLength(2)
})

test('a main page that was opened over the figures leads back to them', async () => {
  const app = await openPage(STATISTICS, { as: 'fleet' })
  // Opened directly, the page has no back button; one appears only on the page opened over it.
  expect(app.find('.page:not(.covered) [aria-label=返回]')).toBeNull()
  await app.tap('总体')
  await app.tap('新租车辆')
  await app.tap('返回')
  expect(app.route()).toBe(STATISTICS)
})

/* ── who sees which reports ── */

test('with a few reports the last of them opens, and a late reply stays in its own tab', async () => {
  const app = await openPage(STATISTICS, { as: '销售' })
  expect(app.text()).toContain('已签约客户')
  // Held before the first tab is opened, so its reply arrives when the second tab is already in
  // front.
  const answer = app.hold('GetReportDriverList')
  await app.tap('.title-list__item', 0)
  await app.tap('.title-list__item', 1)
  await answer()
  expect(app.text()).toContain('已签约客户')
  expect(app.text()).not.toContain('全部客户')
})

test('without any report nothing is asked for, and the other main pages stay a tap away', async () => {
  const app = await openPage(STATISTICS, {
    as: '销售',
    prepare: backend => {
      // The rights are removed before the page opens, since it decides from them which reports to
      // ask for.
      const job = backend.rows(jobs).find(({ jobName }) => jobName === '销售')!
      job.rights = job.rights.filter(({ controllerName }) => controllerName !== 'AppReportCarprofit')
    },
  })
  expect(app.sent('AppReportCarprofit')).toEqual([])
  expect(app.text()).toMatch(/暂无数据.*提醒：.*工作台/)
})

/* ── the ledger ── */

const today = new Date()
/**
 * Day 0 of the next month is the last day of this one. In December the month index 12 rolls over
 * to January, which gives 31 December.
 */
const lastOfMonth = format(new Date(today.getFullYear(), today.getMonth() + 1, 0), 'yyyy-MM-dd')

test('the ledger counts the whole last day of its month, and drops a late reply of the other kind', async () => {
  const app = await openPage(STATISTICS, {
    as: 'fleet',
    prepare: backend => {
      // `splice(0)` empties the table and hands back its rows. One copy returns, paid at 18:30 on
      // the last day, so a period ending at that day's midnight would miss it.
      const [first] = backend.rows(receipts).splice(0)
      backend.rows(receipts).push({ ...first!, sjPayTime: `${lastOfMonth}T18:30:00`, sjAmount: 12.56 })
    },
  })
  // After the date comes another amount, then the 12.56 received, shown with one decimal.
  expect(app.text()).toMatch(new RegExp(`${lastOfMonth} [\\d,.]+ 12.6`))
  // Replies are held while the kind changes from month to day and back. The month is chosen last,
  // so once they are released no single day may appear.
  const answer = app.hold('GetFinanceLedger')
  await app.tap('月账单')
  await app.tap('日账单')
  await app.tap('月账单')
  await answer()
  expect(app.text()).toContain('最多展示12个月的数据')
  expect(app.text()).not.toContain(lastOfMonth)
})
