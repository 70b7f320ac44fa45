import type { Page } from 'playwright-core'
import type { Open, OwnMeasure } from '../bench.ts'

/** Runs in the page: notes when the restriction's reply was in, and when the frame is painted that shows its roads. */
function watch() {
  const told = window as unknown as { reply?: number; painted?: number }
  const { parse } = JSON
  JSON.parse = (text: string, ...more) => {
    if (text.includes('restrictedPolyline')) told.reply ||= performance.now()
    return parse(text, ...more) as unknown
  }
  const { stroke } = CanvasRenderingContext2D.prototype
  CanvasRenderingContext2D.prototype.stroke = function () {
    if (told.reply && !told.painted)
      requestAnimationFrame(() => setTimeout(() => (told.painted ||= performance.now()), 0))
    Reflect.apply(stroke, this, [])
  }
}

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
  const times = []
  for (let run = 0; run < 5; run++) {
    const phone = await open({
      at: 'calculator/pages/index/index',
      async before(page: Page) {
        await page.addInitScript(watch)
        await page.route('**/map/tiles/**', way => way.abort()) // ours are drawn by the browser, which takes its time
        await page.route('**/GetGetRegulationsById/**', async way => {
          await page.waitForTimeout(1000) // the map itself is there by then
          await way.fulfill({ json: { res: true, data } })
        })
      },
    })
    const { page } = phone
    const session = await page.context().newCDPSession(page)
    await session.send('Emulation.setCPUThrottlingRate', { rate: 4 })
    await page.evaluate(
      () => void (location.hash = '#/car/pages/regulationsDetail/regulationsDetail?id=1&cityName=深圳市'),
    )
    await page.waitForFunction(() => 'painted' in window)
    times.push(
      await page.evaluate(() => {
        const { reply = 0, painted = 0 } = window as unknown as { reply?: number; painted?: number }
        return Math.round(painted - reply)
      }),
    )
    await phone.close()
  }
  return times.sort((a, b) => a - b)[2]!
}

export default [
  { name: 'a restriction of 5,000 points on the map', within: 100, run: open => roadTime(open, 5000) },
] satisfies OwnMeasure[]
