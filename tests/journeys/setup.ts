import type { TestProject } from 'vitest/node'
import { buildApp } from '../../scripts/buildApp.ts'
import { startChromium } from '../../scripts/chromium.ts'

declare module 'vitest' {
  interface ProvidedContext {
    browser: string
    app: string
  }
}

export default async function setup({ provide }: TestProject): Promise<() => Promise<void>> {
  const [browser, app] = await Promise.all([startChromium(), buildApp()])
  provide('browser', browser.wsEndpoint())
  provide('app', app)
  return () => browser.close()
}
