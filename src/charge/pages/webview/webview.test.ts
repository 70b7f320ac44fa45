/*
 * Opens a partner's page in a frame and sends it a message that asks for a scan.
 */
import { expect, test, vi } from 'vitest'
import { keepFramesHere } from '#tests/frames'
import { openPage } from '#tests/openPage'
import { device, formatAddress } from '@/runtime'
import { settings } from '@/settings'

keepFramesHere()
const url = `https://${settings.bridgeHosts[0]}/charge?pile=7`

test("shows a partner's page under its own name, and answers it nothing", async () => {
  const app = await openPage(formatAddress('charge/pages/webview/webview', { url, uaAppend: 'kd-1' }))
  const frame = app.find('iframe')!
  expect(frame.getAttribute('src')).toBe(url)
  expect(app.find('h1')!.textContent).toContain(settings.bridgeHosts[0])

  // The message has a host from `bridgeHosts` as its origin and the frame's own window as its
  // source, so neither can be why it goes unanswered.
  device.scan = vi.fn()
  Object.defineProperty(frame, 'contentWindow', { value: window })
  window.dispatchEvent(
    Object.assign(new Event('message'), { data: { action: 'scanCode' }, origin: new URL(url).origin, source: window }),
  )
  // Gives a handler its turn; otherwise the check would pass before anything could have been
  // called.
  await app.wait(0)
  expect(device.scan).not.toHaveBeenCalled()
})
