import { getRequestListener } from '@hono/node-server'
import { serveStatic } from '@hono/node-server/serve-static'
import { Hono } from 'hono'
import { getCookie } from 'hono/cookie'
import { readFileSync } from 'node:fs'
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import type { Browser, BrowserContext, Locator, Page } from 'playwright-core'
import { files } from '../backend/files.ts'
import { createBackend, type Backend } from '../backend/index.ts'
import type { WorldOptions } from '../backend/world.ts'
import { atWork, type Role } from './atWork.ts'
import { PATIENCE, shiftClock } from './clock.ts'
import { asPackage, type PackagePhone } from './package.ts'

export interface PhoneOptions extends WorldOptions {
  /** who is signed in: a member's id (see the backend's demoAccounts) */
  user?: number
  /** who is at work, with their rights: see atWork.ts */
  as?: Role
  /** the address it opens with, the home tab when left out */
  at?: string
  /** when it takes place ("2026-05-08 12:00"), for what needs a certain day behind it; now, when left out */
  time?: string
  /** changes the world before the app starts */
  prepare?: (backend: Backend) => unknown
  /** what the phone's storage holds */
  storage?: Record<string, unknown>
  /** sets the browser up before the app starts */
  before?: (page: Page) => Promise<unknown>
  /** The app has been on this phone before, though nothing of its user is left: its files needn't come again. */
  knowsApp?: boolean
  /** The app runs as a package: calls, sessions and all that the phone does pass Capacitor's bridge. */
  packed?: boolean
}

/** The built app in a real browser, at phone size, with its own world behind it. All that looks for something waits until it is there. */
export interface Phone {
  /** change the world, or look at what has reached it */
  backend: Backend
  /** everything else that a browser can do */
  page: Page
  /** the phone below, for an app that is `packed` */
  below?: PackagePhone
  /** Opens a page like a shared link, or with "/" before it a file of the site. */
  open(address: string): Promise<void>
  /** Taps what bears exactly this text or label, a part of it (`/询底价/`), or what matches a selector that begins with "." "#" or "[". */
  tap(what: string | RegExp, nth?: number): Promise<void>
  /** Types into the field with this placeholder or label. */
  type(field: string, text: string): Promise<void>
  /** Chooses on the wheels that a tap on this field opens. */
  choose(field: string, ...options: string[]): Promise<void>
  /** Taps the button that asks for files, and gives it these, or photos with these names. */
  pick(button: string, ...files: (string | PickedFile)[]): Promise<void>
  /**
   * Moves a finger from one point to another, or several at once, each on its own way. They take as long on a busy
   * computer as on an idle one, as far as the page can tell.
   */
  swipe(from: Point | Point[], to: Point | Point[]): Promise<void>
  /** The clock of the page in front goes on by so many ms; what waits for a timer goes on waiting. */
  skip(ms: number): Promise<void>
  /** what the user can read now */
  text(): Promise<string>
  /** Waits until the user can read this; of messages, until they could since their last tap. */
  sees(text: string | RegExp): Promise<void>
  /** Waits until nobody can read it any more. */
  lacks(text: string | RegExp): Promise<void>
  /** Waits until this page is in front. */
  isAt(route: string): Promise<void>
  /** Another phone in the same world. `user` is a member of their own. */
  colleague(options: Pick<PhoneOptions, 'as' | 'user' | 'at'>): Promise<Phone>
  back(): Promise<void>
  reload(): Promise<void>
  loseNetwork(): Promise<void>
  regainNetwork(): Promise<void>
  /** From now on as slow as a cheap phone on a busy mobile network. */
  slowDown(): Promise<void>
  /** The code that the last SMS held. */
  smsCode(): string
  /** Keeps a picture of the screen as .cache/shots/NAME.png. */
  shot(name: string): Promise<void>
  /** Names a trouble that this journey causes on purpose; any other makes it fail. */
  expectTrouble(text: RegExp): void
  /** what went wrong so far: errors, missing pictures, broken policies, calls that the backend doesn't know */
  troubles(): string[]
  close(): Promise<void>
}

/** from the left and from the top */
type Point = [number, number]

interface PickedFile {
  name: string
  mimeType: string
  buffer: Buffer
}

/** An address at which the app stands, and the browsers that know it. */
interface Site {
  origin: string
  /** behind what names no world: frames of other origins have no cookie */
  backend?: Backend
  browsers: BrowserContext[]
  close(): void
}
const known: Site[] = []

/**
 * The world behind each phone. Its requests name it in a cookie: what is still asked for as the phone is handed on finds
 * the world that it belongs to, and not the next one. A busy browser may write the next one's cookie under a picture that
 * the last page has asked for; uploaded ones are known by their names.
 */
const worlds = new Map<string, Backend>()
const holderOf = (path: string) =>
  path.includes('/uploads/')
    ? [...worlds.values()].find(({ rows }) => rows(files).some(file => path.endsWith(file.path)))
    : undefined

async function openSite(app: string, keepFiles: boolean): Promise<Site> {
  const pages = new Hono()
  const late = Number(process.env.LATE)
  if (late) pages.use('/:kind{assets|.*api}/*', (_, next) => new Promise(go => setTimeout(go, late)).then(next))
  pages.use('/assets/*', async (context, next) => {
    await next()
    if (keepFiles) context.header('Cache-Control', 'max-age=86400, immutable')
  })
  pages.use(serveStatic({ root: app }))
  pages.get('/favicon.ico', context => context.body(null, 204)) // asked for by some browsers all the same
  pages.get('/empty', context => context.html(''))
  pages.all('*', context => {
    const world = holderOf(context.req.path) ?? worlds.get(getCookie(context, 'world') ?? '') ?? site.backend!
    return world.fetch(context.req.raw)
  })
  const server = createServer(getRequestListener(pages.fetch, { overrideGlobalObjects: false }))
  await new Promise<void>(resolve => server.listen(0, '127.0.0.1', resolve))
  server.unref()
  const site: Site = {
    origin: `http://127.0.0.1:${(server.address() as AddressInfo).port}`,
    browsers: [],
    close() {
      server.closeAllConnections()
      server.close()
    },
  }
  return site
}

const newPhone = (browser: Browser) =>
  browser.newContext({
    viewport: { width: 390, height: 844 },
    deviceScaleFactor: 1,
    isMobile: true,
    hasTouch: true,
    locale: 'zh-CN',
    timezoneId: Intl.DateTimeFormat().resolvedOptions().timeZone, // the backend's, which writes local times
    reducedMotion: 'reduce',
  })

/** Runs in the browser: whoever had the phone before has left nothing. */
async function beginWith(kept: Record<string, unknown>) {
  localStorage.clear()
  for (const { name } of await indexedDB.databases()) indexedDB.deleteDatabase(name!)
  for (const name of await caches.keys()) await caches.delete(name)
  for (const [name, value] of Object.entries(kept)) localStorage.setItem(name, JSON.stringify(value))
}

/** Runs in the page: a message may be gone before a busy computer has looked, so it can be found until the user's next tap. */
function remember() {
  const told = Object.assign(document.createElement('div'), { id: 'told', hidden: true })
  addEventListener('pointerdown', () => told.replaceChildren(), true)
  new MutationObserver(changes => {
    for (const { type, target, addedNodes } of changes) {
      for (const node of type === 'characterData' ? [target.parentNode] : addedNodes) {
        if (!(node instanceof Element) || !node.matches('[role=alert]')) continue
        const text = Object.assign(document.createElement('p'), { textContent: node.textContent.trim() })
        told.append(text)
        document.documentElement.append(told)
      }
    }
  }).observe(document, { subtree: true, childList: true, characterData: true })
}

const FRONT = '.page:not(.covered, .page-leave-active)'
const OVER = '.phone > :not(.page)'
const TURNING = '.overlay-note--loading'

export async function openPhone(browser: Browser, app: string, options: PhoneOptions = {}): Promise<Phone> {
  const found: string[] = []
  const expected: RegExp[] = []
  const printed: string[] = []
  const shift = options.time ? Date.parse(options.time) - Date.now() : 0
  const setBack = shift ? shiftClock(shift) : () => {}
  const backend = createBackend({
    print: line => void printed.push(line),
    trouble: line => void found.push(line),
    ...options,
  })
  await options.prepare?.(backend)

  const knowsApp = !!options.knowsApp && !shift
  const site = (knowsApp && known.pop()) || (await openSite(app, knowsApp))
  site.backend = backend
  const { origin } = site
  const world = String(worlds.size + 1)
  worlds.set(world, backend)

  const contexts: BrowserContext[] = []
  async function connect({ user, as, at = '', storage, before, packed }: PhoneOptions): Promise<Phone> {
    const signedIn = as ? await atWork(backend, as, user) : user && { user_info: backend.signIn(user) }
    const kept = { ...signedIn, ...storage }
    const context = site.browsers.pop() ?? (await newPhone(browser))
    contexts.push(context)
    await context.addCookies([{ name: 'world', value: world, url: origin, httpOnly: true }])
    // One page stays open: the next phone's shares its process, where the app's code is ready to run.
    if (knowsApp && !context.pages().length) await (await context.newPage()).goto(`${origin}/empty`)
    if (shift) await context.addInitScript(shiftClock, shift)
    context.setDefaultTimeout(PATIENCE)
    const page = await context.newPage()
    await page.goto(`${origin}/empty`)
    const below = packed ? await asPackage(page, signedIn || {}, { Cookie: `world=${world}` }) : undefined
    await page.evaluate(beginWith, below ? { vaultOpened: true, ...storage } : kept)

    let online = true
    page.on('pageerror', error => found.push(error.stack ?? String(error)))
    page.on('console', message => {
      // The browser may tell of it only once the network is back.
      const text = message.text()
      const lost = text.startsWith('Failed to load resource') && (!online || text.includes('ERR_INTERNET_DISCONNECTED'))
      if (message.type() === 'error' && !lost) found.push(`${text} ${message.location().url}`)
    })
    // A picture may also arrive and be none.
    await page.addInitScript(() => {
      const tell = ({ target }: Event) =>
        target instanceof HTMLImageElement && navigator.onLine && console.error(`missing picture: ${target.src}`)
      addEventListener('error', tell, true)
    })
    await page.addInitScript(remember)

    /** by its label; a pop-up bears one, too, but it is what it holds that is tapped and typed into */
    const labelled = (part: Locator, label: string | RegExp, exact = false) =>
      part.getByLabel(label, { exact }).and(page.locator(':not(.van-popup, [role="dialog"])'))
    const bearing = (within: string, what: string | RegExp): Locator => {
      const part = page.locator(within)
      if (typeof what === 'string' && /^[.#[]/.test(what)) return part.locator(what).filter({ visible: true })
      return part
        .getByText(what, { exact: true })
        .or(labelled(part, what, true))
        .or(part.getByPlaceholder(what, { exact: true }))
        .filter({ visible: true })
    }
    const reading = (text: string | RegExp, front = FRONT) =>
      page.locator(`${front}, ${OVER}`).getByText(text).filter({ visible: true })
    /** A user waits while something turns: until the next page comes the last one is there, and may bear the same words. */
    const turning = page.locator(`${TURNING}, .media-field__state:text-matches("%$")`).first()
    const ready = () => turning.waitFor({ state: 'detached' })
    // Of this page alone: the one that stays open shares its process, and would tell it too soon that the network is back.
    const tools = await context.newCDPSession(page)
    const conditions = { offline: false, latency: 0, downloadThroughput: -1, uploadThroughput: -1 }
    const network = async (changes: Partial<typeof conditions>) => {
      Object.assign(conditions, changes)
      online = !conditions.offline
      await tools.send('Network.emulateNetworkConditions', conditions)
    }

    /** A wheel shows a few rows above and below the chosen one: what lies further away comes nearer with each tap. */
    async function turnTo(option: string) {
      const wheels = page.locator('.van-picker-column').filter({ visible: true })
      const wheel = wheels.filter({ has: page.getByText(option, { exact: true }) }).first()
      await wheel.waitFor()
      const rows = wheel.locator('.van-picker-column__item')
      const [now, wanted] = await rows.evaluateAll(
        (all, text) => [
          all.findIndex(row => row.classList.contains('van-picker-column__item--selected')),
          all.findIndex(row => row.textContent.trim() === text),
        ],
        option,
      )
      for (let at = now!; at !== wanted;) {
        at += Math.max(-2, Math.min(2, wanted! - at))
        await rows.nth(at).tap()
      }
    }

    const phone: Phone = {
      backend,
      page,
      below,
      async open(address) {
        await page.goto('about:blank')
        await page.goto(origin + (address.startsWith('/') ? address : `/#/${address}`))
      },
      async tap(what, nth = 0) {
        await ready()
        const [over, front] = [bearing(OVER, what), bearing(FRONT, what)]
        await over.or(front).nth(nth).waitFor()
        await ((await over.count()) > nth ? over : front).nth(nth).tap()
      },
      async type(field, text) {
        await ready()
        const front = page.locator(`${FRONT}, ${OVER}`)
        await front.getByPlaceholder(field).or(labelled(front, field)).filter({ visible: true }).first().fill(text)
      },
      async choose(field, ...options) {
        await phone.tap(field)
        for (const option of options) await turnTo(option)
        await phone.tap('确认')
        await page.locator('.van-picker').filter({ visible: true }).waitFor({ state: 'detached' })
      },
      async pick(button, ...files) {
        const chooser = page.waitForEvent('filechooser')
        await phone.tap(button)
        const photo = { mimeType: 'image/jpeg', buffer: readFileSync('backend/content/clips/night.jpg') }
        const given = files.map(file => (typeof file === 'string' ? { ...photo, name: file } : file))
        await (await chooser).setFiles(given)
      },
      async swipe(from, to) {
        const [start, end] = [from, to].map(points => (Array.isArray(points[0]) ? points : [points]) as Point[])
        const [steps, step] = [10, 16]
        const begun = performance.timeOrigin + performance.now() - steps * step
        const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', at: number) => {
          const way = (one: number, other: number) => one + ((other - one) * at) / steps
          const points = start!.map(([x, y], id) => ({ x: way(x, end![id]![0]), y: way(y, end![id]![1]), id }))
          const timestamp = (begun + at * step) / 1000
          return tools.send('Input.dispatchTouchEvent', {
            type,
            timestamp,
            touchPoints: type === 'touchEnd' ? [] : points,
          })
        }
        await touch('touchStart', 0)
        for (let at = 1; at <= steps; at++) await touch('touchMove', at)
        await touch('touchEnd', steps)
      },
      skip: async ms => void (await page.evaluate(shiftClock, ms)),
      text: async () => (await page.locator(`${FRONT}, ${OVER}`).allInnerTexts()).join('\n'),
      async sees(text) {
        const now = reading(text, `.phone:not(:has(${TURNING})) ${FRONT}`)
        await now.or(page.locator('#told').getByText(text)).first().waitFor({ state: 'attached' })
      },
      async lacks(text) {
        await ready()
        await reading(text).first().waitFor({ state: 'detached' })
      },
      isAt: route => page.waitForURL(url => url.hash.slice(2).split('?')[0] === route),
      colleague: connect,
      back: async () => void (await page.goBack()),
      reload: async () => void (await page.reload()),
      loseNetwork: () => network({ offline: true }),
      regainNetwork: () => network({ offline: false }),
      async slowDown() {
        await tools.send('Emulation.setCPUThrottlingRate', { rate: 4 })
        await network({ latency: 100, downloadThroughput: 500_000, uploadThroughput: 100_000 })
      },
      smsCode: () => printed.join('\n').match(/.*验证码 (\d+)/s)?.[1] ?? '',
      shot: async name => void (await page.screenshot({ path: `.cache/shots/${name}.png` })),
      expectTrouble: text => void expected.push(text),
      troubles: () => [...new Set(found)].filter(trouble => !expected.some(text => text.test(trouble))),
      async close() {
        if (!knowsApp) {
          await Promise.all(contexts.map(one => one.close()))
          site.close()
          return setBack()
        }
        for (const one of contexts) {
          await one.clearPermissions()
          await one.setGeolocation(null)
          await Promise.all(
            one
              .pages()
              .slice(1)
              .map(each => each.close()),
          )
        }
        site.browsers.push(...contexts)
        known.push(site)
      },
    }
    await before?.(page)
    await phone.open(at)
    return phone
  }

  return connect(options).catch(error => {
    setBack()
    throw error
  })
}
