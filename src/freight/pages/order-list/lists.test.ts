/*
 * Drives the order list, the statistics page and the driver's report through `openPage`, and
 * judges them mainly by the body of the newest request that `asked` finds. Tests about periods set
 * a fake clock before the page opens, since the expected ranges hang on the current date. The real
 * clock returns after each test, so a frozen day can't reach the next one.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { cargos } from '#backend/fleet/freight/rows'
import { openPage, type TestApp } from '#tests/openPage'

const LIST = 'freight/pages/order-list/order-list'
/**
 * Takes the newest request only, so call it after the tap whose effect is to be checked. It throws
 * when nothing has been sent to that path.
 */
const asked = (app: TestApp, path: string) => app.sent(path).at(-1)!.body

afterEach(() => void vi.useRealTimers())

test('drivers choose between all of their orders and those that are delivered', async () => {
  const app = await openPage(LIST, { as: 'driver' })
  expect(app.text()).toContain('我的订单')
  // An empty `orderStatus` asks for orders in any state; the delivered tab sends several codes in
  // one string, joined by commas.
  expect(asked(app, 'DriverOrderList')).toMatchObject({ orderStatus: '', keywords: '', pageIndex: 1, pageSize: 10 })
  await app.tap('已派送')
  expect(asked(app, 'DriverOrderList')).toMatchObject({ orderStatus: '40,50,55' })
  expect(app.text()).not.toMatch(/筛选|司机收入|派送中|司机接单/)
})

test('from the statistics come the states that were counted, and they stay; the period doesn’t', async () => {
  vi.useFakeTimers({ now: new Date('2026-05-08T12:00:00') }) // they begin with the month, and count nothing on its first day
  const app = await openPage('freight/pages/cargoReport/GetProportionReportList', { as: 'freight' })
  // The range is read from the statistics' own request, so the next page is compared with what was
  // really counted and not with dates written here.
  const { startTime, endTime } = asked(app, 'GetProportionReportList') as Record<'startTime' | 'endTime', string>
  await app.tap('粤BD90917')
  const whose = { carNumber: '粤BD90917', fullName: '', orderStatus: '40,50,55' }
  expect(asked(app, 'AppDriverOrder')).toMatchObject({ ...whose, startUseCarTime: startTime, endUseCarTime: endTime })
  await app.tap('筛选')
  // One more state is ticked and then everything is cleared. The three states that came along must
  // survive this, while the start of the period becomes empty.
  await app.tap('待发布')
  await app.tap('清空')
  await app.tap('确定')
  expect(asked(app, 'AppDriverOrder')).toMatchObject({ ...whose, startUseCarTime: '', endUseCarTime: endTime })
  await app.tap('筛选')
  const chosen = app.all('.filter-panel__tags [aria-pressed="true"]').map(({ textContent }) => textContent!.trim())
  expect(chosen).toEqual(['完成派送', '结算中', '已结算'])
})

test('an order whose cargo isn’t published leads to the cargo; its sums lead nowhere', async () => {
  const app = await openPage(LIST, {
    as: 'freight',
    // Neither 0.1 nor 0.2 is exact in binary, and their sum alone gives 0.30000000000000004, so
    // these amounts put the displayed 390.3 to the test.
    prepare: ({ find }) => Object.assign(find(cargos, 7)!, { stage: 0, messageMoney: 0.1, depositMoney: 0.2 }),
  })
  await app.tap('390.3')
  expect(app.route()).toBe(LIST)
  await app.tap('待发布')
  expect([app.route(), app.query()]).toEqual(['freight/pages/index/detail', { id: '7' }])
})

test.each([
  ['2024-05-20', '本月', '2024-05-01', '2024-05-20'],
  ['2024-02-29', '近三个月', '2023-11-01', '2024-02-29'],
  ['2024-05-20', '近半年', '2023-11-01', '2024-05-20'],
])('on %s %s is from %s to %s', async (today, period, from, to) => {
  // A period begins on the first of a month: three months before 2024-02-29 is November 2023,
  // hence 2023-11-01, and half a year before May 2024 is the same day. Noon keeps the clock away
  // from a change of date.
  vi.useFakeTimers({ now: new Date(`${today}T12:00:00`) })
  const app = await openPage('freight/pages/order-list/report', { as: 'driver' })
  await app.tap(period)
  const range = { startTime: `${from} 00:00:00`, endTime: `${to} 23:59:59` }
  expect(asked(app, 'MeetSummaryReport')).toEqual({ driverId: 1, ...range })
})

test('a period of the driver’s own has two days, whichever comes first', async () => {
  vi.useFakeTimers({ now: new Date('2024-05-20T12:00:00') })
  const app = await openPage('freight/pages/order-list/report', { as: 'driver' })
  const tabs = () => app.find('[role="tab"][aria-selected="true"]')!.textContent!.trim()
  // Both ends are the same day at first, so confirming is refused. Going back must then leave the
  // earlier tab selected.
  await app.tap('自定义时间')
  await app.tap('确认')
  expect(app.text()).toContain('开始时间不能与截止时间一致')
  await app.back()
  expect(tabs()).toBe('本月')
  await app.tap('自定义时间')
  await app.tap('结束时间')
  // Only the year of the end changes, which puts it at 2023-05-20, before the start. The request
  // has the two days in order, from 00:00:00 on the earlier to 23:59:59 on the later.
  await app.tap('2023')
  await app.tap('确认')
  const range = { startTime: '2023-05-20 00:00:00', endTime: '2024-05-20 23:59:59' }
  expect(asked(app, 'MeetSummaryReport')).toEqual({ driverId: 1, ...range })
  expect(tabs()).toBe('自定义时间')
})
