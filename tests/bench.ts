import { writeFile } from 'node:fs/promises'
import { gzipSync } from 'node:zlib'
import { chromium, type Page, type Response } from 'playwright-core'
import { buildApp } from '../scripts/buildApp.ts'
import { startChromium } from '../scripts/chromium.ts'
import { openPhone, type Phone, type PhoneOptions } from './phone.ts'

/** where a PagingList draws a row */
const ROW = 'div:has(+ .paging-list__foot) > * > *'
const RUNS = 9
const MANY = 5000

type Open = (options: PhoneOptions) => Promise<Phone>

/** Measures what a user feels, in the built app, and prints it beside what we aim at. */
export async function bench(route = 'pages/home/home'): Promise<void> {
  const [server, app] = await Promise.all([startChromium(), buildApp()])
  const browser = await chromium.connect(server.wsEndpoint())
  const open: Open = options => openPhone(browser, app, options)
  const print = (what: string, is: string, most = '') => console.log(what.padEnd(46) + is.padEnd(12) + most)
  try {
    const { script, style, rows } = await firstLoad(open, route)
    print('', 'measured', 'at most')
    print('script before the first rows, compressed', `${script} kB`, '120 kB')
    print('style before the first rows, compressed', `${style} kB`, '40 kB')
    print('tap to a loaded page, phone 4 × slower', `${await tapTime(open)} ms`, '100 ms')
    const picker = await pickerTimes(open)
    print(`${MANY} rows to pick from, phone 4 × slower`, `${picker.shown} ms`, '100 ms after the reply')
    print('longest frame while they scroll', `${picker.longest} ms`, '50 ms')
    print(
      'a contract of 1000 instalments, 4 × slower',
      `${await timeAfter(open, contract)} ms`,
      '100 ms after the reply',
    )
    const search = await searchTimes(open)
    print(
      `one of ${MANY} vehicles found, phone 4 × slower`,
      `${search.shown} ms`,
      '50 ms after the last letter’s pause',
    )
    print('longest frame while they scroll', `${search.longest} ms`, '50 ms')
    print(`${MANY} devices listed, phone 4 × slower`, `${await timeAfter(open, devices)} ms`, '1000 ms after the reply')
    if (!rows) return print(`no rows at ${route}`, '–')
    await writeFile(`${app}/bare.html`, barePage(rows))
    const [ours, bare] = [await rowsTime(open, route, ROW, rows), await rowsTime(open, '/bare.html', 'p', rows)]
    print('first rows', `${ours} ms`, `${Math.round(1.2 * bare)} ms, 1.2 × a bare page`)
    print(`longest frame while ${MANY} rows scroll`, `${await longestFrame(open, route, rows)} ms`, '50 ms')
  } finally {
    await browser.close()
    await server.close()
  }
}

const median = (values: number[]) => Math.round(values.sort((a, b) => a - b)[values.length >> 1]!)
const repeat = async (measure: () => Promise<number>) => {
  const values = []
  for (let run = 0; run < RUNS; run++) values.push(await measure())
  return median(values)
}

/** Notes when the first row has been painted. */
const watchRows = (page: Page, selector: string) =>
  page.addInitScript(row => {
    const look = () => {
      if (!document.querySelector(row)?.textContent?.trim()) return requestAnimationFrame(look)
      setTimeout(() => Object.assign(window, { rowsAt: performance.now() }))
    }
    requestAnimationFrame(look)
  }, selector)
const rowsAt = async (page: Page) =>
  (await page.waitForFunction(() => (window as { rowsAt?: number }).rowsAt, undefined, { timeout: 5000 })).jsonValue()

/* ── the first load ── */

/** The reply that the list was drawn from, and which of its fields the first row shows. */
interface Rows {
  path: string
  headers: Record<string, string>
  fields: string[]
}

async function firstLoad(open: Open, route: string) {
  const arrived: Response[] = []
  const phone = await open({
    at: route,
    before: page => {
      page.on('response', response => void arrived.push(response))
      return watchRows(page, ROW)
    },
  })
  const hasRows = await rowsAt(phone.page).catch(() => 0)
  const early = [...arrived]
  const size = async (type: string) => {
    const bodies = await Promise.all(early.filter(one => one.request().resourceType() === type).map(one => one.body()))
    return Math.round(bodies.reduce((sum, body) => sum + gzipSync(body).length, 0) / 1000)
  }
  const text = hasRows ? await phone.page.locator(ROW).first().innerText() : ''
  const result = { script: await size('script'), style: await size('stylesheet'), rows: await rowsIn(early, text) }
  await phone.close()
  return result
}

async function rowsIn(responses: Response[], text: string): Promise<Rows | undefined> {
  for (const response of responses) {
    const reply = (await response.json().catch(() => undefined)) as { data?: Record<string, unknown>[] } | undefined
    const shown = Object.entries(Array.isArray(reply?.data) ? (reply.data[0] ?? {}) : {}).filter(
      ([, value]) => typeof value === 'string' && value.length > 1 && text.includes(value),
    )
    const { pathname, search } = new URL(response.url())
    if (shown.length) {
      return { path: pathname + search, headers: response.request().headers(), fields: shown.map(([name]) => name) }
    }
  }
  return undefined
}

const barePage = ({
  path,
  headers,
  fields,
}: Rows) => `<!doctype html><meta name="viewport" content="width=device-width">
<script type="module">
  const { data } = await (await fetch(${JSON.stringify(path)}, { headers: ${JSON.stringify(headers)} })).json()
  for (const row of data) {
    const line = document.createElement('p')
    line.textContent = ${JSON.stringify(fields)}.map(name => row[name]).join(' ')
    document.body.append(line)
  }
</script>`

/** The world is filled before: that is the local backend's time, not the app's. */
const rowsTime = (open: Open, at: string, selector: string, { path }: Rows) =>
  repeat(async () => {
    const phone = await open({
      at,
      prepare: backend => backend.fetch(new Request(`http://localhost${path}`)),
      before: page => watchRows(page, selector),
    })
    const time = await rowsAt(phone.page)
    await phone.close()
    return time!
  })

/* ── moving and scrolling ── */

async function tapTime(open: Open): Promise<number> {
  const phone = await open({ at: 'pages/user/go_login_page' })
  const { page } = phone
  const tap = async () => {
    await phone.tap('登录 / 注册')
    await phone.isAt('pages/user/login_page')
  }
  await tap()
  await phone.slowDown()
  const time = await repeat(async () => {
    await phone.back()
    await phone.isAt('pages/user/go_login_page')
    const opened = page.evaluate(
      () =>
        new Promise<number>(resolve => {
          const before = new Set(document.querySelectorAll('.page'))
          const begin = ({ timeStamp }: Event) => {
            const look = () => {
              if ([...document.querySelectorAll('.page')].every(page => before.has(page)))
                return requestAnimationFrame(look)
              setTimeout(() => resolve(performance.now() - timeStamp))
            }
            requestAnimationFrame(look)
          }
          addEventListener('click', begin, { capture: true, once: true })
        }),
    )
    await tap()
    return opened
  })
  await phone.close()
  return time
}

interface Opening {
  address: string
  /** brings what is shown */
  call: string
  row: string
  before?: PhoneOptions['before']
  after?: (page: Page) => Promise<unknown>
}
/** From a reply until the manager sees the first row of it, on a phone 4 × slower. */
const timeAfter = (open: Open, { address, call, row, before, after }: Opening) =>
  repeat(async () => {
    const phone = await open({ as: 'fleet', at: 'qm/pages/fleet/fleet', before })
    const { page } = phone
    await phone.sees('联系人')
    const session = await page.context().newCDPSession(page)
    await session.send('Emulation.setCPUThrottlingRate', { rate: 4 })
    await watchRows(page, row)
    await phone.open(address)
    const time = await rowsAt(page)
    const reply = await page.evaluate(path => {
      const [answer] = performance.getEntriesByType('resource').filter(({ name }) => name.includes(path))
      return (answer as PerformanceResourceTiming).responseEnd
    }, call)
    await after?.(page)
    await phone.close()
    return time! - reply
  })

async function pickerTimes(open: Open) {
  let longest = 0
  const shown = await timeAfter(open, {
    address: 'qm/pages/search/searchFleet',
    call: 'GetCompanyFleet',
    row: ROW,
    before: page =>
      page.route('**/GetCompanyFleet', way => {
        const data = Array.from({ length: MANY }, (_, id) => ({ id, name: `车队${id}`, liaisonMan: '刘振华' }))
        return way.fulfill({ json: { status: 200, data } })
      }),
    after: async page => (longest = Math.max(longest, await scroll(page))),
  })
  return { shown, longest }
}

/** From the end of the pause that a search waits for to its result on the screen, among all vehicles of a fleet. */
async function searchTimes(open: Open) {
  const phone = await open({
    as: 'fleet',
    at: 'qm/pages/carinfo/search',
    before: page =>
      page.route('**/GetAutoAppCarinfoList', way => {
        const data = Array.from({ length: MANY }, (_, id) => ({ id, carNumber: `粤B${10_000 + id}`, modelName: 'E5' }))
        return way.fulfill({ json: { status: 200, data } })
      }),
  })
  const { page } = phone
  await phone.sees('粤B10000')
  const longest = await scroll(page)
  const session = await page.context().newCDPSession(page)
  await session.send('Emulation.setCPUThrottlingRate', { rate: 4 })
  let wanted = 0
  const shown = await repeat(() => {
    wanted = (wanted + 617) % 5000
    return page.evaluate(
      ([row, text]) =>
        new Promise<number>(resolve => {
          const input = document.querySelector('input')!
          input.value = text!
          input.dispatchEvent(new Event('input', { bubbles: true }))
          const typed = performance.now()
          const look = () => {
            if (!document.querySelector(row!)?.textContent?.includes(text!)) return requestAnimationFrame(look)
            setTimeout(() => resolve(performance.now() - typed - 500))
          }
          requestAnimationFrame(look)
        }),
      [ROW, String(10_000 + wanted)],
    )
  })
  await phone.close()
  return { shown, longest }
}

const devices: Opening = {
  address: 'qm/pages/tboxDevice/tboxDevice',
  call: 'ApptboxDevice/List',
  row: ROW,
  before: page =>
    page.route('**/ApptboxDevice/List', async way => {
      const response = await way.fetch()
      const { data } = (await response.json()) as { data: { data: object[] } }
      const rows = Array.from({ length: MANY }, (_, id) => ({ ...data.data[id % data.data.length], id }))
      await way.fulfill({ response, json: { status: 200, data: { data: rows } } })
    }),
}

/** Paid daily for three years. */
const contract = {
  address: 'qm/pages/contractInfo/detail?id=10',
  call: 'GetContractDetail',
  row: '.pay-line + .pay-line',
}

async function longestFrame(open: Open, route: string, { path }: Rows): Promise<number> {
  const phone = await open({
    at: route,
    before: async page => {
      await watchRows(page, ROW)
      await page.route(
        url => url.pathname + url.search === path,
        async way => {
          const response = await way.fetch()
          const reply = (await response.json()) as { data: object[] }
          const data = Array.from({ length: MANY }, (_, index) => reply.data[index % reply.data.length])
          await way.fulfill({ response, json: { ...reply, data } })
        },
      )
    },
  })
  await rowsAt(phone.page)
  await phone.page.waitForLoadState('networkidle')
  const longest = await scroll(phone.page)
  await phone.close()
  return longest
}

/** Scrolls a list from its top for 300 frames and answers the longest. */
const scroll = (page: Page): Promise<number> =>
  page.evaluate(async row => {
    let area = document.querySelector(row)!.parentElement!
    while (area.scrollHeight <= area.clientHeight || !/auto|scroll/.test(getComputedStyle(area).overflowY)) {
      area = area.parentElement!
    }
    const frame = () => new Promise<number>(requestAnimationFrame)
    let [longest, last] = [0, await frame()]
    for (let count = 0; count < 300; count++) {
      area.scrollTop += 600
      const now = await frame()
      longest = Math.max(longest, now - last)
      last = now
    }
    return Math.round(longest)
  }, ROW)
