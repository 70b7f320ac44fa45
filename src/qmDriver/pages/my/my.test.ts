/*
 * Checks the figures on the driver's own page, the words for a driver without a car, and an
 * unbinding that fails.
 */
import { expect, test } from 'vitest'
import { openPage } from '#tests/openPage'
import { contracts } from '#backend/fleet/contracts/contracts'
import { orders } from '#backend/fleet/freight/rows'
import { now } from '#backend/time'
import { getStorage } from '@/runtime'

const MY = 'qmDriver/pages/my/my'

test('each card hides its own figures', async () => {
  const app = await openPage(MY, {
    as: 'driver',
    prepare({ rows, remove }) {
      // Leaves just two delivered orders of driver 1 and dates them now, so the total and today's
      // count are both 2, whatever else the backend started with.
      const delivered = rows(orders).filter(({ driverId, arriveEndTime }) => driverId === 1 && arriveEndTime)
      remove(orders, order => !delivered.slice(0, 2).includes(order))
      for (const order of rows(orders)) order.arriveEndTime = now()
    },
  })
  expect(app.text()).toMatch(/总收入（元） [1-9].*总订单（单） 2 .*今日订单（单） 2/)
  await app.tap('总收入')
  // Only the tapped card turns to stars; today's card keeps its 2.
  expect(app.text()).toMatch(/总收入（元） \*\*\* 总订单（单） \*\*\* .*今日订单（单） 2/)
})

test('a driver without a car is told so', async () => {
  // With this status the contract no longer gives the driver a car.
  const app = await openPage(MY, { as: 'driver', prepare: ({ find }) => (find(contracts, 1)!.signStatus = 2) })
  expect(app.text()).toContain('黄建军 - 未绑车牌')
})

test('an unbinding that is refused leaves everything as it was', async () => {
  const app = await openPage(MY, { as: 'driver' })
  app.fail('BindQmDriverId', 500)
  await app.tap('解除绑定')
  await app.tap('确定')
  expect(app.text()).toContain('请求出错')
  await app.wait(2000)
  expect(app.route()).toBe(MY)
  // The driver's session may go only after the backend has agreed to the unbinding.
  expect(getStorage('qm_sj_user_info')).toMatchObject({ driverId: 1 })
})
