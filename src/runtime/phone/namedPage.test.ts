/*
 * Plays both sides of a partner's view, the page and the plugin, and checks which messages get
 * through to `hear`. The mocked plugin keeps the listeners and the script, so the test can fire
 * events and run the script itself.
 */
import { expect, test, vi } from 'vitest'
import { openPage } from '#tests/openPage'
import { showPage } from './namedPage'

type Heard = (event: unknown) => unknown
/**
 * Hoisted, because `vi.mock` is moved above ordinary constants.
 */
const view = vi.hoisted(() => ({ listeners: {} as Record<string, Heard>, script: '' }))
vi.mock('@capgo/capacitor-inappbrowser', () => ({
  ToolBarType: {},
  InAppBrowser: {
    async addListener(name: string, heard: Heard) {
      view.listeners[name] = heard
      return { remove() {} }
    },
    openWebView: async ({ preShowScript }: { preShowScript: string }) => void (view.script = preShowScript),
    executeScript: async () => {},
  },
}))

/** What the view runs in a document, before the document's own scripts. */
function load(window: object, top: object) {
  // Stays undefined where `window` isn't `top`: the script doesn't listen in a frame.
  let listener: Heard | undefined
  const listen = (_: string, heard: Heard) => (listener = heard)
  // oxlint-disable-next-line no-new-func -- as the phone does
  new Function('window', 'top', 'addEventListener', view.script)(window, top, listen)
  return listener
}

test('a partner’s page is heard, and no frame inside it', async () => {
  await openPage('pages/user/login_page')
  const hear = vi.fn(async () => undefined)
  const shown = showPage({ address: 'https://m.zorvane.example/scan', agent: 'seq', hear })
  // Lets `showPage` get its listeners in place before events are fired.
  await vi.advanceTimersByTimeAsync(0)
  view.listeners.browserPageLoaded!({})

  const page = { mobileApp: { postMessage: (message: object) => view.listeners.messageFromWebview!(message) } }
  const ear = load(page, page)!
  const data = { action: 'scanCode' }
  ear({ isTrusted: true, source: {}, data }) // a frame's, to its parent
  expect(load({}, page)).toBeUndefined()
  // Dropped on the app's side, as it bears no password.
  page.mobileApp.postMessage({ detail: { message: data } }) // a frame's, past the ear
  expect(hear).not.toHaveBeenCalled()
  ear({ isTrusted: true, source: page, data })
  expect(hear).toHaveBeenCalledExactlyOnceWith('https://m.zorvane.example', data, expect.anything())

  // `showPage` waits for this event; without it `shown` would never settle.
  view.listeners.closeEvent!({})
  await shown
})
