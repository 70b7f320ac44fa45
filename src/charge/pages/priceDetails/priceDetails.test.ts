/*
 * Hands the price page its periods as JSON in the address, or a station's id to load them by, and
 * checks which period is marked and what it costs. The clock is set before the page opens, since
 * the marked period depends on the hour.
 */
import { expect, test, vi } from 'vitest'
import { partnerStations } from '#backend/content/charging/partner/stations'
import { openPage } from '#tests/openPage'
import { formatAddress } from '@/runtime'

/**
 * 0.1 + 0.2 is 0.30000000000000004 in floating point; the page has to show 0.3000.
 */
const period = (startTime: string, endTime: string) => ({ startTime, endTime, elecPrice: 0.1, sevicePrice: 0.2 })
const day = [period('00:00', '08:00'), period('08:30', '12:00'), period('12:00', '24:00')]

// Only whole hours count: a period is the current one if it is the first whose end hour is greater
// than now. At 07:59 that is 8 > 7; at 12:00 the end 12 is not greater than 12, so the third is
// taken. The start 08:30 is shown as 08:00.
test.each([
  ['07:59', '00:00-08:00'],
  ['10:30', '08:00-12:00'],
  ['12:00', '12:00-24:00'],
])('at %s it is the period %s', async (now, hours) => {
  vi.useFakeTimers({ now: new Date(`2026-05-08T${now}`) })
  const app = await openPage(formatAddress('charge/pages/priceDetails/priceDetails', { list: JSON.stringify(day) }))
  expect(app.text()).toContain(`当前计费时段 ${hours} 0.3000 元/度 电费：0.1元/度+服务费：0.2元/度`)
  expect(app.text().match(/当前计费时段/g)).toHaveLength(1)
})

test('of a station that is named the backend tells the prices, whatever the address says', async () => {
  const query = { id: 5001, list: JSON.stringify(day) }
  const app = await openPage(formatAddress('charge/pages/priceDetails/priceDetails', query))
  const [first] = app.backend.find(partnerStations, 5001)!.periods
  expect(app.text()).toContain(`电费：${first!.elecPrice}元/度`)
  expect(app.text()).not.toContain('0.3000')
})

// The last list is a proper array, but one entry is null and the other has a number for its end
// and no start.
test.each(['', 'no json', '{"a":1}', '[null,{"endTime":3}]'])('shows nothing for %s', async list => {
  const app = await openPage(formatAddress('charge/pages/priceDetails/priceDetails', { list }))
  expect(app.text()).not.toContain('元/度')
})
