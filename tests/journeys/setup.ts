import { once } from 'node:events'
import { availableParallelism } from 'node:os'
import type { TestProject } from 'vitest/node'
import { buildApp } from '../../scripts/buildApp.ts'
import { startChromium } from '../../scripts/chromium.ts'

declare module 'vitest' {
  interface ProvidedContext {
    browsers: string[]
    app: string
  }
}

/** More journeys than these keep one browser's own process waiting. */
const PER_BROWSER = 4

async function startBrowsers() {
  const first = await startChromium() // it may have to be installed
  const more = Array.from({ length: Math.ceil(availableParallelism() / PER_BROWSER) - 1 }, startChromium)
  return [first, ...(await Promise.all(more))]
}

export default async function setup({ provide }: TestProject): Promise<() => Promise<void>> {
  const [browsers, app] = await Promise.all([startBrowsers(), buildApp()])
  // `npm test` says so when the other checks have left the computer to them.
  if (process.env.WAIT_FOR_OTHERS) await once(process.stdin.resume(), 'end')
  provide(
    'browsers',
    browsers.map(browser => browser.wsEndpoint()),
  )
  provide('app', app)
  return async () => void (await Promise.all(browsers.map(browser => browser.close())))
}
