/*
 * Checks the activity page's countdown against a clock set by hand, and which shop cards it shows
 * for the ids stored with the activity.
 */
import { expect, test, vi } from 'vitest'
import { operatorActivities } from '#backend/content/operatorActivities'
import { openPage } from '#tests/openPage'

const page = 'home/activity/activityDetails?id=1'

test('the countdown is right after the phone has slept, and ends with the activity', async () => {
  // Months count from 0, so 4 is May. From 1 May 09:00:00 to 5 May 13:00:05 is four days, four
  // hours and five seconds; days aren't split off, which gives 100:00:05.
  vi.setSystemTime(new Date(2026, 4, 1, 9, 0, 0))
  const app = await openPage(page, {
    prepare: world => void (world.find(operatorActivities, 1)!.endTime = '2026-05-05T13:00:05'),
  })
  const shown = () => app.find('[role="timer"]')?.textContent
  expect(shown()).toBe('100:00:05')
  // Moves the clock by days without any ticks between. The one tick that follows falls at 13:00:01
  // and leaves four seconds; counting ticks would still show about 100 hours.
  vi.setSystemTime(new Date(2026, 4, 5, 13, 0, 0))
  await app.wait(1000)
  expect(shown()).toBe('00:00:04')
  await app.wait(5000)
  expect(app.text()).toContain('活动结束')
})

test('only those who take part have a card, the dealer first', async () => {
  const cards = async (operatorId: number, maintainerId: number) => {
    const app = await openPage(page, {
      prepare: world => void Object.assign(world.find(operatorActivities, 1)!, { operatorId, maintainerId }),
    })
    return app.all('.shop-card b').map(name => name.textContent)
  }
  // An id of 0 means that nobody has that part.
  expect(await cards(0, 0)).toEqual([])
  expect(await cards(1, 1)).toEqual(['深圳绿动商用车服务有限公司', '周记新能源维修'])
})
