import { spawnSync } from 'node:child_process'
import { readdirSync, readFileSync } from 'node:fs'
import type { ConsoleMessage } from 'playwright-core'
import { describe, expect, vi } from 'vitest'
import type { Backend } from '../../backend/index.ts'
import { random } from '../../backend/random.ts'
import { employerOf } from '../../src/employers.ts'
import type { PageOptions } from '../../src/runtime/page.ts'
import { PATIENCE } from '../clock.ts'
import { journey } from '../journey.ts'
import type { Phone } from '../phone.ts'

/** Every page, found by itself, with senseless queries and behind backends that answer senselessly. README.md says how
 *  to look at more than a few of them. */
const routes = readdirSync('src', { recursive: true, encoding: 'utf8' })
  .map(path => path.replaceAll('\\', '/'))
  .filter(path => /^(?!runtime\/).+\/.+\.vue$/.test(path) && !/(^|\/)components\//.test(path))
  .map(path => path.slice(0, -4))
  .filter(route => route !== 'towhandcar/pages/enquiry/enquiry') // has a title only
  .concat('components/list-index/list-index-template')

/** Whoever the page asks for; the fleet's manager may open all the others. */
function roleFor(route: string) {
  const [, whom] = readFileSync(`src/${route}.vue`, 'utf8').match(/^defineOptions.*for: '(\w+)'/m) ?? []
  const options = { for: whom as PageOptions['for'] }
  return employerOf({ route, query: {}, options }, { user_info: {}, hy_user_info: {} }) ?? 'fleet'
}

/** The one page that lets nobody past it. */
const CLOSED = 'pages/update/update'

const each = (data: unknown, change: (leaf: unknown) => unknown): unknown => {
  if (Array.isArray(data)) return data.slice(0, 3).map(one => each(one, change))
  if (typeof data !== 'object' || !data) return change(data)
  return Object.fromEntries(Object.entries(data).map(([name, value]) => [name, each(value, change)]))
}

interface Mood {
  /** what the backend makes of its data; without it every call fails */
  answer?: (data: unknown) => unknown
  /** nonsense that a page may give up at, as long as it says so and leads back */
  excuse?: boolean
  /** what the page below has handed over */
  record?: unknown
}
const PLANTED = '<b class="planted">x</b>'
const asItIs = (data: unknown) => data
const moods: Record<string, Mood> = {
  sound: { answer: asItIs },
  'no data': { answer: () => null },
  nulls: { answer: data => each(data, () => null) },
  'empty records': { answer: data => (Array.isArray(data) ? [{}] : {}), excuse: true },
  numbers: { answer: data => each(data, leaf => (typeof leaf === 'string' ? 7 : leaf)), excuse: true },
  html: { answer: data => each(data, leaf => (typeof leaf === 'string' ? PLANTED : leaf)) },
  failing: {},
  'hollow record': { answer: asItIs, record: { id: null, row: {}, needs: {}, rows: [null], list: null } },
}

const SUCCESS = { status: 200, res: true, code: 0, statuscode: 200, state: 'OK', msg: '', message: '' }

function bewitch(backend: Backend, fetch: Backend['fetch'], { answer }: Mood) {
  backend.fetch = async request => {
    if (answer === asItIs || !request.url.includes('/api/')) return fetch(request)
    if (!answer) return new Response('', { status: 500 })
    const reply = (await (await fetch(request)).json().catch(() => ({}))) as object
    const changed = Object.entries(reply).map(([name, value]) => [
      name,
      name in SUCCESS ? SUCCESS[name as keyof typeof SUCCESS] : answer(value),
    ])
    return Response.json(Object.fromEntries(changed))
  }
}

const ABSURD = [
  '-1',
  'undefined',
  '<img src=x onerror=alert(1)>',
  'null',
  '%',
  '[null]',
  '{"id":{},"item":7}',
  '99999999999999999999',
]
const HOLES = /null|undefined/
/**
 * What a page reads from its address, by itself or through a shared piece, each with a senseless value. With `found` its
 * ids lead to records, so that what the backend makes of those is drawn.
 */
function absurdQuery(route: string, turn: number, found: boolean): string {
  const source = readFileSync(`src/${route}.vue`, 'utf8')
  const names = [...source.matchAll(/\{([^{}]*)\}\s*=\s*usePageQuery\(\)|usePageQuery\(\)\.(\w+)|\bquery\.(\w+)/g)]
    .flatMap(([, several, ...one]) => several?.match(/\b\w+(?=\s*[:,=]|\s*$)/g) ?? one)
    .filter(Boolean)
    .concat('id', 'form')
  // A page may repeat what its address says; what it has from the backend mustn't read so.
  const absurd = found ? ABSURD.filter(word => !HOLES.test(word)) : ABSURD
  return [...new Set(names)]
    .map((name, index) => [name, found && /id$/i.test(name) ? '1' : absurd[(index + turn) % absurd.length]!])
    .map(([name, value]) => `${name}=${encodeURIComponent(value!)}`)
    .join('&')
}

/** What the user has before them, a few frames from now. */
const look = async () => {
  for (let frame = 0; frame < 6; frame++) await new Promise(requestAnimationFrame)
  const seen = (element: Element) => element.checkVisibility({ visibilityProperty: true, opacityProperty: true })
  const page = [...document.querySelectorAll<HTMLElement>('.page:not(.covered, .page-leave-active)')].at(-1)
  const body = page?.querySelector<HTMLElement>('.page__scroll')
  const things = [...(body?.querySelectorAll('img, video, canvas, svg, iframe, input, button, [role=button]') ?? [])]
  return {
    address: location.hash,
    blank: !body?.innerText.trim() && !things.some(seen),
    spins: [...document.querySelectorAll('.van-loading, .outlines')].some(seen),
    hole: page?.innerText.match(/.*\b(null|undefined|NaN)\b.*/)?.[0] ?? '',
    planted: !!document.querySelector('.planted:not(.rich-text *)'),
    note: body?.querySelector('.page-note p, .row-place__broken')?.textContent ?? '',
  }
}

async function comesToRest({ page }: Phone) {
  const end = Date.now() + PATIENCE
  let last = { address: '', blank: true, spins: true, hole: '', planted: false, note: '' }
  for (let calm = 0; calm < 2 && Date.now() < end; calm = last.blank || last.spins ? 0 : calm + 1) {
    last = await page.evaluate(look).catch(() => last)
  }
  return last
}

async function visit(phone: Phone, route: string, turn: number, mood: Mood): Promise<string[]> {
  const { answer, excuse, record } = mood
  let error = ''
  const hear = (message: ConsoleMessage) => {
    if (message.type() === 'error' && /^\w*Error: /.test(message.text())) error ||= message.text()
  }
  phone.page.on('console', hear)
  await phone.open(`${route}?${absurdQuery(route, turn, answer !== asItIs)}`)
  if (record) {
    await comesToRest(phone)
    await phone.page.evaluate(
      given => history.replaceState({ page: { ...history.state.page, record: given } }, ''),
      record,
    )
    await phone.reload()
  }
  const now = await comesToRest(phone)
  phone.page.off('console', hear)
  const faults = [
    ...(now.blank ? ['is blank'] : []),
    ...(now.spins ? ['never stops loading'] : []),
    ...(now.hole && answer !== asItIs ? [`reads "${now.hole}"`] : []),
    ...(now.planted ? ['draws text as HTML'] : []),
    ...(now.note && !excuse ? [`says ${now.note}: ${error.split('\n', 2).join(' ')}`] : []),
  ]
  const front = phone.page.locator('.page:not(.covered)')
  const back = front
    .getByLabel(/^(返回|首页)/)
    .or(front.getByText('取消', { exact: true }))
    .filter({ visible: true })
  const tabs = phone.page.locator('.tab-bar, .page-tabs').filter({ visible: true })
  const onTab = async () => !(await back.count()) && !!(await tabs.count())
  if (route === CLOSED || (await onTab())) return faults
  const way = front.getByLabel(/^(返回|首页)/)
  const hadArrow = !!(await way.count())
  const word = phone.page.locator('.van-dialog__confirm')
  let tapped = false
  // On a busy computer a tap may take its time; and a page that sends its visitor on may do so only now.
  for (const end = Date.now() + PATIENCE; !tapped && Date.now() < end;) {
    if (await word.isVisible()) {
      await word.click() // whoever may not stay is told so, and led away
      if ((await comesToRest(phone)).address !== now.address) return faults
    }
    tapped = await back
      .first()
      .click({ timeout: 2000 })
      .then(() => true, onTab)
  }
  if (!tapped) return [...faults, 'has no way back']
  const told = hadArrow ? word : word.or(way)
  await Promise.any([
    phone.page.waitForURL(({ hash }) => hash !== now.address),
    told.filter({ visible: true }).first().waitFor(),
  ]).catch(() => {})
  let next = await comesToRest(phone)
  if (await word.isVisible()) {
    await word.click() // what is unsaved is asked about
    next = await comesToRest(phone)
  }
  if (next.address === now.address && !hadArrow && (await way.count())) {
    await way.click() // "取消" has only ended the typing
    next = await comesToRest(phone)
  }
  return next.blank || next.address === now.address ? [...faults, 'leads back to nowhere'] : faults
}

const wanted = process.env.PAGES
/** Each commit has a sample of its own, and the same one whenever it is tested again. */
const commit = spawnSync('git', ['rev-parse', 'HEAD'], { encoding: 'utf8' }).stdout || new Date().toDateString()
const visits = routes.flatMap(route => Object.keys(moods).map(mood => ({ route, mood })))
const chosen = wanted
  ? visits.filter(({ route, mood }) => wanted === 'all' || new RegExp(wanted).test(`${route} ${mood}`))
  : random(commit).some(visits, 8)

const LANES = 4
vi.setConfig({ testTimeout: 10 * PATIENCE + chosen.length * 3000 })
describe.concurrent('every page shows something and leads back, whatever it is told', () => {
  for (const role of new Set(chosen.map(({ route }) => roleFor(route)))) {
    const theirs = chosen.filter(({ route }) => roleFor(route) === role)
    for (let lane = 0; lane < Math.min(LANES, theirs.length); lane++) {
      journey(`${role} ${lane + 1}`, { as: role }, async phone => {
        phone.expectTrouble(/./)
        const { fetch } = phone.backend
        const faults: string[] = []
        for (const { route, mood } of theirs.filter((_, index) => index % LANES === lane)) {
          bewitch(phone.backend, fetch, moods[mood]!)
          const found = await visit(phone, route, lane + faults.length, moods[mood]!)
          faults.push(...found.map(fault => `${route} ${fault} (${mood})`))
        }
        expect(faults).toEqual([])
      })
    }
  }
})
