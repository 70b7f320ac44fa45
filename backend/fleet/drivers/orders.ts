/*
 * Seeds a table of earnings with 46 rows for driver 1 and answers a driver's totals, over all time
 * and for today. The handler first keeps the caller's own rows, then narrows them to today's date.
 */
import { random } from '../../random.ts'
import { sum } from '../../../src/utils/money.ts'
import { status } from '../../replies.ts'
import { daysAgo, now, today } from '../../time.ts'
import { collection } from '../../world.ts'
import { wheel } from './wheel.ts'

/** What drivers have earned with freight: a delivered order a row. */
export const earnings = collection<{ id: number; driverId: number; amount: number; time: string }>('id', () => {
  const chance = random('earnings')
  // Every fourth row from the first gets 0.5 on top. The first two carry the time of creation;
  // index 2 lies 3.4 days back.
  return Array.from({ length: 46 }, (_, index) => ({
    id: index + 1,
    driverId: 1,
    amount: chance.whole(120, 900) + (index % 4 ? 0 : 0.5),
    time: index < 2 ? now() : daysAgo(index * 1.7),
  }))
})

export default wheel(({ post }) => {
  post('/api/DriverCenter/GetOrderStatistics', ({ rows, me }) => {
    const own = rows(earnings).filter(({ driverId }) => driverId === me.id)
    const todays = own.filter(({ time }) => time.slice(0, 10) === today())
    return status.ok({
      totalAmount: sum(own.map(({ amount }) => amount)).toNumber(),
      totalNumber: own.length,
      todayAmount: sum(todays.map(({ amount }) => amount)).toNumber(),
      todayNumber: todays.length,
      wx_points: 0,
    })
  })
})
