/*
 * Opens the gate with a `redirect` in several spellings and checks which page and query the member
 * ends up with. User 1003 is bound to a driver and passes through; user 1001 isn't and is sent to
 * the binding.
 */
import { expect, test } from 'vitest'
import { openPage } from '#tests/openPage'

const GATE = 'qmDriver/pages/autoLogin/autoLogin'
/**
 * The second parameter matters: unescaped, "&from=sms" reads as a parameter of the gate itself,
 * and must still reach the target.
 */
const target = '/qmDriver/pages/appointment/appointment?type=2&from=sms'
const START = 'freight/pages/index/index'

test.each([
  ['escaped', encodeURIComponent(target), target],
  ['as it is written', target, target],
  ['behind the gate’s own address', encodeURIComponent(`/${GATE}?redirect=${target}`), target],
  ['behind it and escaped twice', encodeURIComponent(`/${GATE}?redirect=${encodeURIComponent(target)}`), target],
  ['to nowhere', '', START],
  ['to another site', encodeURIComponent('https://elsewhere.example/?a=1'), START],
  ['to a web view', encodeURIComponent('/pages/webview/webview-nav?url=https://elsewhere.example'), START],
])('a bound driver goes through the gate to a page that is named %s', async (_, redirect, address) => {
  const app = await openPage(`${GATE}?redirect=${redirect}`, { user: 1003 })
  // The target becomes a route without its leading slash and { type: '2', from: 'sms' }; START has
  // no "?", so its query must be empty.
  const [route, query = ''] = address.replace(/^\//, '').split('?')
  expect(app.route()).toBe(route)
  expect(app.query()).toEqual(Object.fromEntries(new URLSearchParams(query)))
})

test('who isn’t bound is led to the binding, with the address to go on to', async () => {
  const app = await openPage(`${GATE}?redirect=${encodeURIComponent(target)}`, { user: 1001 })
  expect(app.route()).toBe('qmDriver/pages/bind/bind')
  expect(app.query()).toEqual({ redirect: target })
})
