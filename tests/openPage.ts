import type { App } from 'vue'
import { vi } from 'vitest'
import { createBackend, type Backend } from '#backend/index'
import type { WorldOptions } from '#backend/world'
import { clearOverlays } from '@/runtime/feedback'
import { MemoryTrail } from '@/runtime/history'
import { setForeground, topPage } from '@/runtime/livePages'
import { stepBack } from '@/runtime/stack'
import { setCarrier } from '@/runtime/transport'
import { start } from '@/start'
import { atWork, type Role } from './atWork'

export interface Sent {
  method: string
  path: string
  query: Record<string, string>
  body: unknown
}

/** without a network, with this HTTP status, or done by the backend while the answer gets lost */
type Failing = 'offline' | 'unanswered' | number

interface Options extends WorldOptions {
  /** who is signed in: a member's id (see the backend's demoAccounts) */
  user?: number
  /** who is at work, with their rights: see atWork.ts */
  as?: Role
  /** changes the world before the app starts */
  prepare?: (backend: Backend) => void
  /** what the phone's storage holds */
  storage?: Record<string, unknown>
}

/** The app as a user sees it, on a phone of its own, with its own world behind it. */
export interface TestApp {
  backend: Backend
  /** what the user can read now: the page in front and what lies over it */
  text(): string
  /** Taps what bears this text or label, or matches a selector that begins with "." "#" or "[". */
  tap(what: string, nth?: number): Promise<void>
  /** Types into the field with this placeholder or label. */
  type(field: string, text: string, nth?: number): Promise<void>
  /** Chooses on the wheels that a tap on this field opens. */
  choose(field: string, ...options: string[]): Promise<void>
  /** Presses the keyboard's own button in this field: it searches or sends. */
  enter(field: string): Promise<void>
  /** Lets time pass: timers, countdowns, toasts. */
  wait(ms: number): Promise<void>
  back(): Promise<void>
  /** the page in front */
  route(): string
  query(): Record<string, string>
  /** what reached the backends, oldest first; with a path only its calls */
  sent(path?: string): Sent[]
  /**
   * The next calls whose path holds this text fail, or wait until the returned function is called. Those after a second
   * `hold` wait for that one's, so that answers can come in another order. With `andGone` the network stays away afterwards,
   * until `reconnect`.
   */
  fail(path: string, how?: Failing, andGone?: 'andGone'): void
  reconnect(): Promise<void>
  hold(path: string): () => Promise<void>
  find(selector: string): HTMLElement | null
  all(selector: string): HTMLElement[]
  /** the app goes to the background and comes back */
  leaveAndReturn(): Promise<void>
  /** The phone ends the app, and the user opens it where it was. */
  restart(): Promise<void>
}

/** Fields sent as JSON or as a form; files are left out. */
async function sentIn(request: Request): Promise<unknown> {
  const type = request.headers.get('Content-Type') ?? ''
  if (request.method !== 'POST' || type.startsWith('multipart/')) return undefined
  if (type.includes('form-urlencoded')) return Object.fromEntries(new URLSearchParams(await request.text()))
  return request.json().catch(() => undefined)
}

let running: { app: App; restore: () => void; troubles: string[] } | undefined

/** Throws when the page has made a call that the local backend doesn't know or fails at. */
export async function closePage(): Promise<void> {
  const { app, restore, troubles = [] } = running ?? {}
  running = undefined
  app?.unmount()
  restore?.()
  document.body.innerHTML = ''
  clearOverlays()
  localStorage.clear()
  if (troubles.length) throw new Error(troubles.join('\n'))
}

export async function openPage(address: string, options: Options = {}): Promise<TestApp> {
  await closePage()
  vi.useFakeTimers({ now: Date.now(), toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'Date'] })
  const { user, as, prepare, storage, ...worldOptions } = options
  const troubles: string[] = []
  const backend = createBackend({ print: () => {}, trouble: line => void troubles.push(line), ...worldOptions })
  prepare?.(backend)
  const signedIn = as ? await atWork(backend, as, user) : user && { user_info: backend.signIn(user) }
  for (const [key, value] of Object.entries({ ...signedIn, ...storage }))
    localStorage.setItem(key, JSON.stringify(value))

  return show(backend, troubles, new MemoryTrail(address))
}

/** The phone loses its network, or finds it again. */
export function setOnline(online: boolean) {
  Object.defineProperty(navigator, 'onLine', { value: online, configurable: true })
  window.dispatchEvent(new Event(online ? 'online' : 'offline'))
}

/** What lies between the phone and its world, also after a restart. */
interface Wire {
  log: Sent[]
  failing: { path: string; how: Failing; andGone: boolean }[]
  held: { path: string; until: Promise<void>; release: () => void }[]
  underWay: number
}

async function show(
  backend: Backend,
  troubles: string[],
  trail: MemoryTrail,
  wire: Wire = { log: [], failing: [], held: [], underWay: 0 },
): Promise<TestApp> {
  const { log, failing, held } = wire
  let closed = false
  const before = setCarrier(async (request, { signal }) => {
    const url = new URL(request.url)
    const copy = request.clone()
    log.push({
      method: request.method,
      path: url.pathname,
      query: Object.fromEntries(url.searchParams),
      body: await sentIn(copy),
    })
    wire.underWay++
    try {
      const wait = held.findLast(one => url.pathname.includes(one.path))
      if (wait) {
        wire.underWay--
        await wait.until
        wire.underWay++
      }
      if (closed) throw new Error('aborted')
      if (!navigator.onLine) throw new Error('no network')
      const failure = failing.findIndex(one => url.pathname.includes(one.path))
      if (failure >= 0) {
        const { how, andGone } = failing.splice(failure, 1)[0]!
        if (how === 'unanswered') await backend.fetch(request)
        if (andGone) setOnline(false)
        if (typeof how === 'string') throw new Error('no network')
        return new Response('', { status: how })
      }
      const response = await backend.fetch(request)
      if (signal?.aborted) throw new Error('aborted')
      return response
    } finally {
      wire.underWay--
    }
  })

  const restore = () => {
    setCarrier(before)
    if (!navigator.onLine) setOnline(true)
    // What nobody answers would take a place in the app's queues from the next test: they share its modules.
    closed = true
    for (const { release } of held.splice(0)) release()
  }

  const place = document.createElement('div')
  document.body.append(place)
  const app = await start(place, trail)
  running = { app, restore, troubles }

  /** Until nothing is on its way any more. */
  async function settle() {
    for (let quiet = 0; quiet < 3;) {
      await vi.dynamicImportSettled()
      await vi.advanceTimersByTimeAsync(1)
      await new Promise<void>(resolve => setImmediate(resolve))
      quiet = wire.underWay === 0 ? quiet + 1 : 0
    }
  }
  const front = () => [...document.querySelectorAll<HTMLElement>('.page:not(.covered), .phone > :not(.page)')].reverse()
  const all = (selector: string) => front().flatMap(part => [...part.querySelectorAll<HTMLElement>(selector)])

  function inputOf(field: string, nth = 0) {
    const input = all('input, textarea').filter(
      one =>
        one.getAttribute('placeholder')?.includes(field) ||
        one.getAttribute('aria-label') === field ||
        one.closest('.van-field')?.querySelector('.van-field__label')?.textContent?.includes(field),
    )[nth]
    if (!input) throw new Error(`no field "${field}" in\n${page.text()}`)
    return input as HTMLInputElement
  }

  const page: TestApp = {
    backend,
    text: () => front().map(readable).join('\n'),
    async tap(what, nth = 0) {
      const target = (/^[.#[]/.test(what) ? all(what) : front().flatMap(part => bearing(part, what)))[nth]
      if (!target) throw new Error(`nothing to tap: "${what}" in\n${page.text()}`)
      target.dispatchEvent(new MouseEvent('click', { bubbles: true, cancelable: true }))
      await settle()
    },
    async type(field, text, nth) {
      const input = inputOf(field, nth)
      input.value = text
      input.dispatchEvent(new Event('input', { bubbles: true }))
      input.dispatchEvent(new Event('change', { bubbles: true }))
      await settle()
    },
    async choose(field, ...options) {
      for (const what of [field, ...options, '确认']) await page.tap(what)
    },
    async enter(field) {
      const input = inputOf(field)
      const isFree = input.dispatchEvent(
        new KeyboardEvent('keydown', { key: 'Enter', bubbles: true, cancelable: true }),
      )
      if (isFree) input.form?.requestSubmit()
      await settle()
    },
    async wait(ms) {
      await vi.advanceTimersByTimeAsync(ms)
      await settle()
    },
    async back() {
      await stepBack()
      await settle()
    },
    route: () => topPage.value?.route ?? '',
    query: () => topPage.value?.query ?? {},
    sent: path => (path ? log.filter(one => one.path.includes(path)) : log),
    fail: (path, how = 'offline', andGone) => void failing.push({ path, how, andGone: !!andGone }),
    async reconnect() {
      setOnline(true)
      await settle()
    },
    hold(path) {
      let release = () => {}
      const until = new Promise<void>(resolve => (release = resolve))
      const wait = { path, until, release }
      held.push(wait)
      return async () => {
        held.splice(held.indexOf(wait), 1)
        release()
        await settle()
      }
    },
    find: selector => all(selector)[0] ?? null,
    all,
    async leaveAndReturn() {
      setForeground(false)
      setForeground(true)
      await settle()
    },
    async restart() {
      setForeground(false)
      const kept = { ...localStorage } as Record<string, string>
      await closePage()
      for (const [key, value] of Object.entries(kept)) localStorage.setItem(key, value)
      const entry = trail.entry()
      if (entry?.record) entry.record = JSON.parse(JSON.stringify(entry.record)) // functions stay behind
      await show(backend, troubles, trail, wire)
    },
  }
  await settle()
  return page
}

const isHidden = (element: HTMLElement) =>
  element.style.display === 'none' || element.hidden || element.hasAttribute('inert')

function readable(node: Node): string {
  if (node.nodeType === Node.TEXT_NODE) return node.textContent?.trim() ?? ''
  if (!(node instanceof HTMLElement) || isHidden(node)) return ''
  if (node.matches('.amount')) return node.textContent ?? '' // one word, in groups of digits
  if (node instanceof HTMLInputElement || node instanceof HTMLTextAreaElement) return node.value || node.placeholder
  return [...node.childNodes].map(readable).filter(Boolean).join(' ')
}

/** Innermost elements with exactly this text or label; without any, those that contain the text. Nobody taps a toast. */
function bearing(part: HTMLElement, text: string): HTMLElement[] {
  const shown = [part, ...part.querySelectorAll<HTMLElement>('*')].filter(
    one => !isHidden(one) && !one.closest('[style*="display: none"], .overlay-note'),
  )
  const innermost = (found: HTMLElement[]) =>
    found.filter(one => !found.some(other => other !== one && one.contains(other)))
  const exact = shown.filter(
    one =>
      one.textContent?.trim() === text ||
      one.getAttribute('aria-label') === text ||
      one.getAttribute('placeholder') === text,
  )
  return innermost(exact.length ? exact : shown.filter(one => one.textContent?.includes(text)))
}
