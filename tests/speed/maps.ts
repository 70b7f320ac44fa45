/*
 * Measures how smoothly two maps draw, by the longest gap between animation frames. Both runs
 * answer the map's data call with made-up rows, open the page, let it settle and then watch frames
 * while something moves: the zoom for the vehicles, the playback for the track. Each closes its
 * phone and hands back milliseconds, which the entries at the end set against their limits.
 */
import type { Page } from 'playwright-core'
import type { Open, OwnMeasure } from '../bench.ts'

/** The longest frame within a time, in ms. */
const longestFrame = (page: Page, ms: number): Promise<number> =>
  page.evaluate(async time => {
    // Defined inside the callback because Playwright runs that in the page, where nothing from
    // this module exists.
    const frame = () => new Promise<number>(requestAnimationFrame)
    const begin = await frame()
    let [longest, last] = [0, begin]
    // The time is checked between frames, so one that starts at 890 ms of 900 and takes 300 still
    // counts in full.
    while (last - begin < time) {
      const now = await frame()
      longest = Math.max(longest, now - last)
      last = now
    }
    return Math.round(longest)
  }, ms)

const HERE = { x: 114.05, y: 22.54 }

/** How long the monitoring map stands still when it draws so many vehicles anew: at another zoom. */
async function redrawTime(open: Open, vehicles: number): Promise<number> {
  const phone = await open({
    as: 'fleet',
    at: 'qm/pages/map/device',
    // The route has to be there before the page asks for its vehicles.
    before: page =>
      page.route('**/DeviceAndArea', way => {
        // Spreads the vehicles around HERE without chance, so runs are comparable: id 1 gets x =
        // 114.05 + (37 − 500) / 2500 = 113.8648. As 997 and 991 are primes, no two of 10,000 share
        // a place.
        const data = Array.from({ length: vehicles }, (_, id) => ({
          ...{ id, imei: String(id), carNumber: `粤B${id}`, dir: (id * 7) % 360, systime: Date.now() },
          x: HERE.x + (((id * 37) % 997) - 500) / 2500,
          y: HERE.y + (((id * 91) % 991) - 500) / 1500,
        }))
        return way.fulfill({ json: { status: 200, data: { data } } })
      }),
  })
  const { page } = phone
  await phone.sees(/\(1\d\)/)
  await page.waitForTimeout(1500)
  await page.mouse.move(190, 400)
  const times = []
  for (const way of [-200, 200, -200, 200, -200]) {
    // Not awaited yet: the frames must already be watched when the wheel turns.
    const longest = longestFrame(page, 900)
    await page.mouse.wheel(0, way)
    times.push(await longest)
  }
  await phone.close()
  // The middle of five runs, so a single outlier doesn't decide. Without the comparison, `sort`
  // would order the numbers as text.
  return times.sort((a, b) => a - b)[2]!
}

/** The longest frame while a vehicle runs along a track of so many points, at eight times the speed. */
async function trackFrame(open: Open, points: number): Promise<number> {
  const phone = await open({
    as: 'fleet',
    at: 'qm/pages/map/trajectory?id=1&imei=06481200137&deviceType=1&channel=0',
    before: page =>
      page.route('**/GetdeviceLocation', way => {
        // The points are 4 seconds apart with the oldest first; 20,000 of them span 80,000
        // seconds, about 22 hours.
        const data = Array.from({ length: points }, (_, index) => ({
          x: HERE.x + 0.1 * Math.sin(index / 300) + index / 400_000,
          y: HERE.y + 0.1 * Math.cos(index / 410),
          systime: Date.now() - (points - index) * 4000,
          speed: 40,
        }))
        return way.fulfill({ json: { status: 200, data } })
      }),
  })
  const { page } = phone
  await phone.tap('开始回放')
  await phone.tap('播放')
  for (let times = 0; times < 3; times++) await phone.tap('加速')
  // From its last quarter on, where most of the line is behind it.
  const { x, y, width, height } = (await page.locator('.van-slider').boundingBox())!
  // On a slider 300 px wide this taps 240 px from its left edge. The pause after it keeps the jump
  // itself out of the measurement.
  await page.touchscreen.tap(x + width * 0.8, y + height / 2)
  await page.waitForTimeout(1500)
  const longest = await longestFrame(page, 6000)
  await phone.close()
  return longest
}

export default [
  {
    name: '10,000 vehicles drawn anew on the map: longest frame',
    within: 100,
    run: open => redrawTime(open, 10_000),
  },
  {
    name: 'a track of 20,000 points at eight times the speed: longest frame',
    within: 50,
    run: open => trackFrame(open, 20_000),
  },
] satisfies OwnMeasure[]
