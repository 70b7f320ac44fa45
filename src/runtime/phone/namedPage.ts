import { InAppBrowser, ToolBarType } from '@capgo/capacitor-inappbrowser'
import type { NamedPage } from '../device/types'
import { Failure } from '../failure'
import { withLoading } from '../feedback'

/**
 * In a view of its own a page is its own parent, and hears itself: what it asks is handed on, what we answer isn't. The
 * frames inside it run this, too, and could speak to the app past it: they don't learn the `password`.
 */
const earWith = (password: string) => `if (window === top) addEventListener('message', event => {
  if (!event.isTrusted || event.source !== window) return
  window.mobileApp.postMessage({ detail: { message: event.data, password: '${password}' } })
})`

/** The view shows itself when its page has come. Nobody could close one whose page never comes. */
const PATIENCE = 20_000

/** Opens a partner's page over the app, in a view that bears the user's name there; ends when the user closes it. */
export async function showPage({ address, agent, hear }: NamedPage): Promise<void> {
  // The view says where it stands, not the page.
  let { origin } = new URL(address)
  const password = crypto.getRandomValues(new Uint32Array(4)).join('-')
  const told = await Promise.all([
    InAppBrowser.addListener('urlChangeEvent', ({ url }) => void (origin = new URL(url).origin)),
    InAppBrowser.addListener('messageFromWebview', async ({ id, detail }) => {
      if (detail?.password !== password) return
      const answer = await hear(origin, detail.message, async ask => {
        await InAppBrowser.hide({ id })
        return ask().finally(() => InAppBrowser.show({ id }))
      })
      if (!answer) return
      const event = `new MessageEvent('message', { data: ${JSON.stringify(answer)} })`
      await InAppBrowser.executeScript({ id, code: `dispatchEvent(${event})` })
    }),
  ])
  const loaded = new Promise<void>(resolve => {
    void InAppBrowser.addListener('browserPageLoaded', () => resolve()).then(listener => told.push(listener))
  })
  const closed = new Promise<void>(resolve => {
    void InAppBrowser.addListener('closeEvent', () => resolve()).then(listener => told.push(listener))
  })
  const late = new Promise<never>((_, reject) => setTimeout(reject, PATIENCE))
  try {
    const opened = InAppBrowser.openWebView({
      url: address,
      customUserAgent: `${navigator.userAgent} ${agent}`,
      toolbarType: ToolBarType.NAVIGATION,
      title: '',
      preShowScript: earWith(password),
      preShowScriptInjectionTime: 'documentStart',
      isPresentAfterPageLoad: true, // or it refuses the script
    }).then(() => loaded)
    await withLoading(Promise.race([opened, late]), { mask: true }).catch(async () => {
      await InAppBrowser.close().catch(() => {})
      throw new Failure('页面打开失败，请稍后重试')
    })
    await closed
  } finally {
    for (const listener of told) void listener.remove()
  }
}
