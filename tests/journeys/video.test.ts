/*
 * Watches the video of one vehicle, first recorded and then live, and counts the streams that the
 * backend holds open all the while. Playing is judged by the video elements themselves, as pairs
 * of "has moved on" and "can be heard". Leaving a screen must bring the count back to 0.
 */
import { expect } from 'vitest'
import { devices } from '../../backend/fleet/devices/register.ts'
import { streams } from '../../backend/fleet/devices/streams.ts'
import { DAY } from '../../backend/time.ts'
import { journey } from '../journey.ts'

journey(
  'a camera is woken and its recordings are watched, then all of them live, with a call; nothing is left open',
  {
    as: 'fleet',
    at: 'qm/pages/tboxDevice/detail?detail={"id":3}',
    time: '2026-05-08 12:00',
    // Puts the device to sleep first, so that the message about waking it appears.
    prepare: backend => void (backend.find(devices, 3)!.naps = 1),
  },
  async phone => {
    const { page, backend } = phone
    const sending = () => backend.rows(streams).length
    const clips = () => backend.rows(streams).map(({ clip }) => clip?.from)
    /** which of the videos on the screen have moved on, and whether they can be heard */
    const seen = () =>
      page
        .locator('video')
        .evaluateAll(all => (all as HTMLVideoElement[]).map(one => [one.currentTime > 1, !one.muted]))

    await phone.tap('回放')
    await phone.sees('设备正在唤醒中,请耐心等待...')
    await phone.sees('23:41 - 00:07')
    await expect.poll(seen).toEqual([[true, true]])

    const [today] = clips()
    await phone.tap('.replay-screen > header button')
    const days = page.locator('.van-calendar__day:not(.van-calendar__day--disabled)')
    await page.locator('.van-calendar__selected-day').waitFor()
    // The last day that can be chosen is today, so the one before it is yesterday, as the check
    // below confirms.
    await days.nth((await days.count()) - 2).tap()
    await expect.poll(clips).toEqual([today! - DAY])
    // Until the overlay is gone, it would catch the swipes meant for the time line.
    await page.locator('.van-overlay').waitFor({ state: 'hidden' })
    const { y } = (await page.locator('.time-line').boundingBox())!
    // There are times without a recording: on to the next one.
    while ((await phone.text()).includes('23:41 - 00:07')) {
      await phone.swipe([350, y + 20], [250, y + 20])
      await page.locator('.time-line b').waitFor({ state: 'detached' })
    }
    await expect.poll(seen).toEqual([[true, true]])
    await phone.shot('recorded')
    // Changing the day and the time must not leave the earlier streams open.
    expect(sending()).toBe(1)
    await phone.back()
    await expect.poll(sending).toBe(0)

    await phone.tap('监控')
    await expect.poll(seen).toEqual(Array(3).fill([true, true]))
    expect(sending()).toBe(3)
    await phone.tap('开启对讲')
    // The first try is made without permission, to see that the app explains the refusal.
    await phone.sees('请在系统设置中允许使用麦克风，再开启对讲')
    await page.context().grantPermissions(['microphone'])
    await phone.tap('开启对讲')
    await phone.sees('通话中...')
    // During a call the three videos run on but are muted.
    expect(await seen()).toEqual(Array(3).fill([true, false]))
    await phone.shot('live')
    await phone.back()
    await expect.poll(sending).toBe(0)
  },
)
