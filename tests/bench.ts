import { copyFile, writeFile } from 'node:fs/promises'
import { gzipSync } from 'node:zlib'
import { chromium, type Page, type Response as Reply } from 'playwright-core'
import type { Backend } from '../backend/index.ts'
import { buildApp } from '../scripts/buildApp.ts'
import { startChromium } from '../scripts/chromium.ts'
import { openPhone, type Phone, type PhoneOptions } from './phone.ts'

/** A line in one of the tables in `speed/`: how soon something is on the screen, and how smoothly it scrolls, on a phone four
 *  times slower than a desktop computer. */
export interface Measure extends PhoneOptions {
  name: string
  /** a selector: what must be on the screen, with its text; the first row of a list when left out */
  shows?: string
  /** at most so many ms, … */
  within?: number
  /** … counted from the moment when this call was answered; without it, from the user's last tap or key */
  reply?: string
  /** a call whose list is repeated, when the clock doesn't start with it */
  list?: string
  /** so many rows the list has then; they come by pages where the app asks for pages, … */
  rows?: number
  /** … which differ in these fields */
  row?: (index: number) => object
  /** what `shows` must hold: for a list that was there before */
  text?: string
  /** at most so many ms for a frame while those rows scroll */
  frame?: number
  /** leads to where it is measured */
  first?: (phone: Phone) => Promise<unknown>
  /** what the user does then; without it, the page is opened again from another one */
  act?: (phone: Phone) => Promise<unknown>
}

/** A line that measures in its own way. */
export interface OwnMeasure {
  name: string
  within: number
  /** in ms */
  run: (open: Open) => Promise<number>
}

/** where a PagingList draws a row */
const ROW = '.paging-list__rows > * > *'
const HOME = 'pages/home/home'
/** a page of little to draw */
const STILL = 'calculator/pages/index/index'
const RUNS = 7

export type Open = (options: PhoneOptions) => Promise<Phone>

/** Measures what a user feels, in the built app, and prints it beside what we aim at; with a word, only the lines that hold it. */
export async function bench(word = ''): Promise<void> {
  const tables = import.meta.glob<(Measure | OwnMeasure)[]>('./speed/*.ts', { import: 'default', eager: true })
  const lines = Object.values(tables).flat()
  const [server, app] = await Promise.all([startChromium(), buildApp()])
  const browser = await chromium.connect(server.wsEndpoint())
  const drawing = await browser.newPage()
  const photo = await takePhoto(drawing, 640, 480)
  await drawing.close()
  const open: Open = options =>
    openPhone(browser, app, {
      ...options,
      prepare: async backend => {
        showPhotos(backend, photo)
        await options.prepare?.(backend)
      },
    })
  const isOver = (is: string, most: string) => Number.parseFloat(is) > Number.parseFloat(most)
  const print = (what: string, is: string, most: string) =>
    console.log((isOver(is, most) ? '! ' : '  ') + what.padEnd(72) + is.padEnd(12) + most)
  try {
    print('', 'measured', 'at most')
    if ('home'.includes(word)) await measureHome(open, app, print)
    for (const line of lines.filter(({ name }) => name.includes(word))) {
      try {
        if ('run' in line) {
          print(line.name, `${await line.run(open)} ms`, `${line.within} ms`)
          continue
        }
        const { time, frame } = await measure(open, line)
        if (line.within) print(line.name, `${time} ms`, `${line.within} ms`)
        if (line.frame) print(`${line.name}: longest frame while they scroll`, `${frame} ms`, `${line.frame} ms`)
      } catch (error) {
        print(line.name, 'failed', String(error).split('\n')[0]!)
      }
    }
  } finally {
    await browser.close()
    await server.close()
  }
}

const median = (values: number[]) => Math.round(values.sort((a, b) => a - b)[values.length >> 1]!)

/* ── pictures ── */

/** A photo as phones and backends make them, drawn by this page. */
export async function takePhoto(page: Page, width: number, height: number): Promise<Buffer> {
  const data = await page.evaluate(
    size => {
      const canvas = Object.assign(document.createElement('canvas'), size)
      const pen = canvas.getContext('2d')!
      for (let spot = 0; spot < (size.width * size.height) / 200; spot++) {
        pen.fillStyle = `hsl(${(spot * 37) % 360} 60% ${30 + (spot % 50)}%)`
        pen.fillRect((spot * 977) % size.width, (spot * 613) % size.height, 60, 24)
      }
      return canvas.toDataURL('image/jpeg', 0.9)
    },
    { width, height },
  )
  return Buffer.from(data.split(',')[1]!, 'base64')
}

/** The local backend draws its pictures, and each drawing keeps the page itself busy. Real backends send photos, which don't. */
function showPhotos(backend: Backend, photo: Buffer) {
  const { fetch } = backend
  backend.fetch = async request => {
    const response = await fetch(request)
    if (!response.headers.get('Content-Type')?.startsWith('image/svg')) return response
    return new Response(new Uint8Array(photo), {
      headers: { 'Content-Type': 'image/jpeg', 'Cache-Control': 'max-age=3600' },
    })
  }
}

/* ── on the screen ── */

interface Watched {
  /** when the browser painted it, and when the user last did something, both in ms since the page began */
  painted: Promise<number>
  input?: number
}

/** Runs in the page: has the browser itself note when it paints the text of what is looked for. */
function watch([selector, text = '']: [string, string?]) {
  let paint: (time: number) => void
  const watched: Watched = { painted: new Promise(resolve => (paint = resolve)) }
  Object.assign(window, { watched })
  const note = ({ timeStamp }: Event) => (watched.input = timeStamp)
  for (const type of ['click', 'input']) addEventListener(type, note, true)
  const look = () => {
    const found = document.querySelector(selector)
    if (!found?.textContent?.trim() || !found.textContent.includes(text)) return
    looking.disconnect()
    for (const part of [found.parentElement!, found, ...found.querySelectorAll('*')]) {
      part.setAttribute('elementtiming', 'watched')
    }
  }
  const looking = new MutationObserver(look)
  looking.observe(document, { subtree: true, childList: true, characterData: true })
  new PerformanceObserver(list => {
    for (const { startTime, name } of list.getEntries()) if (name === 'text-paint') paint(startTime)
  }).observe({ type: 'element' })
}
/** The page tells by itself: to be asked in every frame would slow it down. */
const seen = (page: Page): Promise<number> =>
  page.evaluate(async () => {
    const late = new Promise<never>((_, reject) => setTimeout(() => reject(new Error('never painted')), 15_000))
    return Promise.race([(window as unknown as { watched: Watched }).watched.painted, late])
  })

/** Runs in the page: how long the processor takes for always the same, in ms; the best of five, so that other work counts little. */
function count(): number {
  const run = () => {
    const start = performance.now()
    let sum = 0
    for (let at = 0; at < 1e7; at++) sum += Math.sqrt(at)
    return sum && performance.now() - start
  }
  return Math.min(...Array.from({ length: 5 }, run))
}
/** A desktop computer takes 10 ms for it, a cheap phone four times as long. */
const PHONE = 40

/** As on that phone, whatever computer this is, and however fast it runs just now. */
export async function slow(page: Page): Promise<void> {
  const rate = Math.max(PHONE / (await page.evaluate(count)), 1)
  const session = await page.context().newCDPSession(page)
  await session.send('Emulation.setCPUThrottlingRate', { rate })
}

/* ── the tables ── */

const follow = (phone: Phone, route: string) => phone.page.evaluate(to => void (location.hash = `#/${to}`), route)

/** The second opening counts: by then the app has started, and the page's own files are there. */
const opening = (at: string, shows: string): Required<Pick<Measure, 'first' | 'act'>> => ({
  async first(phone) {
    await phone.page.locator('.page').waitFor()
    await follow(phone, at)
    await phone.page.locator(shows).first().waitFor()
    await phone.back()
    await phone.isAt(STILL)
    await phone.page.locator(shows).first().waitFor({ state: 'detached' })
  },
  act: phone => follow(phone, at),
})

async function measure(
  open: Open,
  { shows = ROW, reply, list = reply, rows, row, text, frame, at = HOME, first, act, ...options }: Measure,
) {
  const steps = act ? { first, act } : opening(at, shows)
  const times: number[] = []
  const frames: number[] = []
  for (let run = 0; run < RUNS; run++) {
    const phone = await open({
      ...options,
      at: act ? at : STILL,
      prepare: async backend => {
        await options.prepare?.(backend)
        if (list && rows) repeatRows(backend, list, rows, row)
      },
    })
    try {
      await steps.first?.(phone)
      await slow(phone.page)
      await phone.page.evaluate(watch, [shows, text] as [string, string?])
      await steps.act(phone)
      const painted = await seen(phone.page)
      times.push(painted - (await phone.page.evaluate(begun, [painted, reply] as [number, string?])))
      if (frame) frames.push(await longestFrame(phone.page, shows))
    } finally {
      await phone.close()
    }
  }
  return { time: median(times), frame: frames.length && median(frames) }
}

/** Runs in the page: when the clock started. */
function begun([painted, reply]: [number, string?]): number {
  const { input = 0 } = (window as unknown as { watched: Watched }).watched
  if (!reply) return input
  const calls = performance.getEntriesByType('resource') as PerformanceResourceTiming[]
  const answered = calls.filter(({ name, responseEnd }) => name.includes(reply) && responseEnd <= painted)
  if (!answered.length) throw new Error(`nothing asked for ${reply}`)
  return Math.max(...answered.map(({ responseEnd }) => responseEnd))
}

/** Its own first rows stand for all: in a list of `count`, answered whole or by pages, as it was asked for. */
export function repeatRows(backend: Backend, path: string, count: number, row?: Measure['row']) {
  const { fetch } = backend
  let sample: object[] = []
  const repeat = (data: unknown, page: number, size?: number): unknown => {
    if (Array.isArray(data)) {
      if (!sample.length) sample = data
      const length = size ?? (page ? sample.length : count)
      const start = Math.max(page - 1, 0) * length
      return Array.from({ length: Math.max(Math.min(length, count - start), 0) }, (_, at) => ({
        ...sample[(start + at) % sample.length],
        id: start + at + 1,
        ...row?.(start + at),
      }))
    }
    if (typeof data !== 'object' || !data) return data
    return Object.fromEntries(
      Object.entries(data).map(([name, value]) => [name, name === 'data' ? repeat(value, page, size) : value]),
    )
  }
  backend.fetch = async request => {
    if (!request.url.includes(path)) return fetch(request)
    const query = Object.fromEntries(new URL(request.url).searchParams)
    const body = await request
      .clone()
      .json()
      .catch(() => ({}))
    const { pageIndex, pageSize, page = pageIndex } = { ...query, ...body }
    const response = await fetch(request)
    return Response.json(repeat(await response.json(), Number(page ?? 0), pageSize && Number(pageSize)))
  }
}

const longestFrame = (page: Page, selector: string) =>
  page.evaluate(async row => {
    let area = document.querySelector(row)!.parentElement!
    while (area.scrollHeight <= area.clientHeight || !/auto|scroll/.test(getComputedStyle(area).overflowY)) {
      area = area.parentElement!
    }
    const frame = () => new Promise<number>(requestAnimationFrame)
    let [longest, last] = [0, await frame()]
    for (let count = 0; count < 200; count++) {
      area.scrollTop += 600
      const now = await frame()
      longest = Math.max(longest, now - last)
      last = now
    }
    return longest
  }, selector)

/* ── the first screen ── */

/** The reply that the home tab's rows are drawn from, and what the first row shows of it. */
interface Rows {
  path: string
  headers: Record<string, string>
  texts: string[]
  /** a field that holds a picture's path, and what stands before it in the address */
  picture?: { field: string; host: string }
}

async function measureHome(open: Open, app: string, print: (what: string, is: string, most: string) => void) {
  const { script, style, rows } = await firstLoad(open)
  print('script before the first rows, compressed', `${script} kB`, '90 kB')
  print('style before the first rows, compressed', `${style} kB`, '40 kB')
  if (!rows) return print('first rows of the home tab', 'failed', 'no call holds what they show')

  await copyFile('node_modules/vue/dist/vue.runtime.esm-browser.prod.js', `${app}/vue.js`)
  await writeFile(`${app}/bare.html`, barePage(rows))
  const paint = async (at: string, selector: string) => {
    const phone = await open({
      at,
      // The world is filled before: that is the local backend's time, not the app's.
      prepare: backend => backend.fetch(new Request(`http://localhost${rows.path}`)),
      before: async page => {
        await slow(page)
        await page.addInitScript(watch, [selector] as [string])
      },
    })
    const time = await seen(phone.page)
    await phone.close()
    return time
  }
  const [ours, bare]: [number[], number[]] = [[], []]
  for (let run = 0; run < RUNS; run++) {
    ours.push(await paint(HOME, ROW))
    bare.push(await paint('/bare.html', 'article'))
  }
  const least = median(bare)
  print('first rows of the home tab', `${median(ours)} ms`, `${Math.round(3 * least)} ms, 3 × a bare Vue page`)
}

async function firstLoad(open: Open) {
  const arrived: Reply[] = []
  const phone = await open({
    at: HOME,
    before: async page => {
      page.on('response', response => void arrived.push(response))
      await page.addInitScript(watch, [ROW] as [string])
    },
  })
  const painted = await seen(phone.page)
  await phone.page.waitForLoadState('networkidle') // the browser lists what has come
  const asked = await phone.page.evaluate(
    until =>
      performance.getEntriesByType('resource').flatMap(({ name, startTime }) => (startTime <= until ? name : [])),
    painted,
  )
  const early = arrived.filter(one => asked.includes(one.url()))
  const size = async (type: string) => {
    const bodies = await Promise.all(early.filter(one => one.request().resourceType() === type).map(one => one.body()))
    return Math.round(bodies.reduce((sum, body) => sum + gzipSync(body).length, 0) / 1000)
  }
  const row = phone.page.locator(ROW).first()
  const text = await row.innerText()
  const pictures = await row.locator('img').evaluateAll(all => all.map(one => (one as HTMLImageElement).src))
  const result = {
    script: await size('script'),
    style: await size('stylesheet'),
    rows: await rowsIn(early, text, pictures),
  }
  await phone.close()
  return result
}

async function rowsIn(responses: Reply[], text: string, pictures: string[]): Promise<Rows | undefined> {
  for (const response of responses) {
    const reply = (await response.json().catch(() => undefined)) as { data?: Record<string, unknown>[] } | undefined
    const fields = Object.entries(Array.isArray(reply?.data) ? (reply.data[0] ?? {}) : {}).filter(
      (entry): entry is [string, string] => typeof entry[1] === 'string' && entry[1].length > 1,
    )
    const texts = fields.filter(([, value]) => text.includes(value)).map(([name]) => name)
    if (!texts.length) continue
    const [picture] = fields.flatMap(([field, value]) =>
      pictures.filter(src => src.endsWith(value)).map(src => ({ field, host: src.slice(0, -value.length) })),
    )
    const { pathname, search } = new URL(response.url())
    return { path: pathname + search, headers: response.request().headers(), texts, picture }
  }
  return undefined
}

const barePage = ({ path, headers, texts, picture }: Rows) => `<!doctype html>
<meta name="viewport" content="width=device-width">
<div id="app"></div>
<script type="module">
  import { createApp, h, ref } from './vue.js'
  const picture = ${JSON.stringify(picture ?? null)}
  createApp({
    setup() {
      const rows = ref([])
      fetch(${JSON.stringify(path)}, { headers: ${JSON.stringify(headers)} })
        .then(reply => reply.json())
        .then(({ data }) => (rows.value = data))
      return () => rows.value.map(row => h('article', [
        ${JSON.stringify(texts)}.map(name => h('p', row[name])),
        picture && h('img', { src: picture.host + row[picture.field], width: 120, height: 90 }),
      ]))
    },
  }).mount('#app')
</script>`
