import type { Page } from 'playwright-core'
import { slow, type Open, type OwnMeasure } from '../bench.ts'

interface Times {
  reply: number
  painted: number
}

/** Runs in the page: notes when a restriction's reply was in, and when the frame is painted that shows its roads. */
function watch() {
  const times: Times = Object.assign(window, { reply: 0, painted: 0 })
  const { parse } = JSON
  JSON.parse = (text: string, ...more) => {
    if (text.includes('restrictedPolyline')) times.reply ||= performance.now()
    return parse(text, ...more) as unknown
  }
  const { stroke } = CanvasRenderingContext2D.prototype
  CanvasRenderingContext2D.prototype.stroke = function () {
    if (times.reply && !times.painted)
      requestAnimationFrame(() => setTimeout(() => (times.painted ||= performance.now()), 0))
    Reflect.apply(stroke, this, [])
  }
}

const START = 'calculator/pages/index/index'

/** From the reply of a restriction with so many points until its roads are on the map. */
async function roadTime(open: Open, points: number): Promise<number> {
  const at = (step: number) => ({
    lng: 114.05 + 0.1 * Math.sin(step / 300) + step / 400_000,
    lat: 22.54 + 0.1 * Math.cos(step / 410),
  })
  const roads = Array.from({ length: 50 }, (_, road) =>
    Array.from({ length: points / 50 }, (_, step) => at((road * points) / 50 + step)),
  )
  const data = { restrictedTime: '全天', restrictedPolyline: JSON.stringify(roads) }
  const phone = await open({
    at: START,
    async before(page: Page) {
      await page.addInitScript(watch)
      await page.route('**/GetGetRegulationsById/**', async way => {
        await page.waitForTimeout(1500) // the map itself is there by then
        await way.fulfill({ json: { res: true, data } })
      })
    },
  })
  const { page } = phone
  await page.locator('.page').waitFor() // from then on the app follows its address
  await slow(page)
  const times = []
  for (let run = 0; run < 6; run++) {
    await page.evaluate(() => {
      Object.assign(window, { reply: 0, painted: 0 })
      location.hash = '#/car/pages/regulationsDetail/regulationsDetail?id=1&cityName=深圳市'
    })
    await page.waitForFunction(() => (window as unknown as Times).painted)
    times.push(
      await page.evaluate(() => {
        const { reply, painted } = window as unknown as Times
        return Math.round(painted - reply)
      }),
    )
    await phone.back()
    await phone.isAt(START)
  }
  await phone.close()
  // As with other pages, the first opening doesn't count.
  return times.slice(1).sort((a, b) => a - b)[2]!
}

export default [
  { name: 'a restriction of 5,000 points on the map', within: 100, run: open => roadTime(open, 5000) },
] satisfies OwnMeasure[]
