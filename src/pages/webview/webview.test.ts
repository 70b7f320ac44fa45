import { expect, test, vi } from 'vitest'
import { keepFramesHere } from '#tests/frames'
import { openPage } from '#tests/openPage'
import { device, Failure, formatAddress } from '@/runtime'
import { settings } from '@/settings'

keepFramesHere()
const PARTNER = `https://${settings.bridgeHosts[0]}`

test.each([
  ['webview-nav', { url: `${PARTNER}/a?x=1` }, `${PARTNER}/a?x=1`],
  ['webview-nav', { url: `${PARTNER}/a`, query: 'id|7,applet|true' }, `${PARTNER}/a?id=7&applet=true`],
  ['webview', { url: `${PARTNER}/a` }, /\/a\?nowData=\d{13}$/],
  ['webview', { url: `${PARTNER}/a?x=1`, query: 'id|7' }, /\/a\?x=1&id=7&nowData=\d{13}$/],
])('%s opens %o', async (page, query, address) => {
  const app = await openPage(formatAddress(`pages/webview/${page}`, query))
  expect(app.find('iframe')?.getAttribute('src')).toMatch(address)
})

test.each(['javascript:alert(1)', 'data:text/html,<b>x</b>', '/main_image/x.html', ''])(
  '%s is no web page',
  async url => {
    const app = await openPage(formatAddress('pages/webview/webview-nav', { url }))
    expect(app.find('iframe')).toBeNull()
    expect(app.text()).toContain('这个地址打不开')
  },
)

test.each([
  ['webview', 'https://evil.example/login', 'evil.example'],
  ['webview', `${PARTNER.replace('https', 'http')}/a`, settings.bridgeHosts[0]],
  [
    'webview-nav',
    'https://m.zorvane.example.a-long-way-down.evil.example/',
    '….a-long-way-down.evil.example'.slice(-23),
  ],
  ['webview-nav', `${PARTNER}/a`, '充电卡'],
])('%s says whose page %s is', async (page, url, title) => {
  const app = await openPage(formatAddress(`pages/webview/${page}`, { url, title: '充电卡' }))
  expect(app.find('h1')?.textContent).toContain(title)
})

test('the bridge answers the framed page of a known host, and nobody else', async () => {
  const app = await openPage(formatAddress('pages/webview/webview-nav', { url: PARTNER }))
  const scan = vi.fn(async (): Promise<string | undefined> => 'pile-42')
  device.scan = scan
  const answers: unknown[] = []
  const source = { postMessage: (answer: unknown, origin: string) => answers.push([answer, origin]) }
  Object.defineProperty(app.find('iframe'), 'contentWindow', { value: source })
  const say = async (data: unknown, origin = PARTNER, from: unknown = source) => {
    window.dispatchEvent(Object.assign(new Event('message'), { data, origin, source: from }))
    await app.wait(0)
  }
  await say({ action: 'scanCode' }, 'https://elsewhere.example')
  await say({ action: 'scanCode' }, PARTNER.replace('https', 'http'))
  await say({ action: 'scanCode' }, PARTNER, {})
  await say({ action: 'toString' })
  await say('no message')
  expect(scan).not.toHaveBeenCalled()

  await say({ action: 'scanCode' })
  scan.mockRejectedValueOnce(new Failure('没有识别到条码'))
  await say({ action: 'scanCode' })
  expect(app.text()).toContain('没有识别到条码')
  await app.type('二维码内容', 'pile-43')
  await app.tap('确定')
  expect(answers).toEqual(['pile-42', 'pile-43'].map(data => [{ action: 'scanCode', data }, PARTNER]))
})
