/*
 * Runs the partner's calls and pages together against a fresh backend. The first test follows one
 * charge from the scanned code through start and stop to the order list. The second checks that a
 * telephone number or token is of no use to another member.
 */
import { beforeEach, expect, test } from 'vitest'
import { createBackend, type Backend } from '../../../index.ts'
import { partnerCodes, partnerPiles } from './stations.ts'

let backend: Backend
let headers: Record<string, string>
// A new backend for each test keeps busy piles, visits and tokens from carrying over.
beforeEach(() => {
  backend = createBackend({ print: () => {} })
  headers = { Authorization: `Bearer ${backend.signIn(1001).access_token}` }
})
const ask = async (path: string, body: object) => {
  const request = new Request(`http://localhost/api/app/ChargeInfo/${path}`, {
    method: 'POST',
    headers,
    body: JSON.stringify(body),
  })
  return (await backend.fetch(request)).json()
}
const token = async () => (await ask('getUserToken', { phone: '19900000001' })).data.token

test("a charge runs on the partner's page and ends in its orders", async () => {
  // The first pile of a station is generated free, so this charge can start.
  const { code } = partnerCodes(backend)[0]!
  const { url } = (await ask('getStartChargeUrl', { token: await token(), qrCode: code })).data
  // The redirect is not followed here, so the test loads the page itself after each press.
  const press = (what: string) =>
    backend.fetch(new Request(url, { method: 'POST', body: new URLSearchParams({ do: what }) }))
  const page = async (address = url) => (await backend.fetch(new Request(address))).text()

  expect(await page()).toContain('开始充电')
  await press('start')
  expect(await page()).toContain('结束充电')
  // The running charge has made the pile busy, so a second link to it is refused.
  expect(await ask('getStartChargeUrl', { token: await token(), qrCode: code })).toMatchObject({ code: 1 })
  await press('stop')
  expect(await page()).toContain('充电已结束')
  expect(backend.find(partnerPiles, code)!.state).toBe('free')

  const centre = (await ask('getUserCenterUrl', { token: await token() })).data
  // Three finished visits are seeded for member 1001, and this charge is the fourth.
  expect((await page(centre.url)).match(/已支付/g)).toHaveLength(4)
})

test("the platform knows nobody by another member's number or token", async () => {
  expect(await ask('getUserToken', { phone: '19900000002' })).toMatchObject({ code: 1, data: null })
  // Fetched while member 1001 is still signed in; the headers change only afterwards.
  const theirs = await token()
  headers = { Authorization: `Bearer ${backend.signIn(1002).access_token}` }
  expect(await ask('getUserCenterUrl', { token: theirs })).toMatchObject({ code: 1, data: null })
})
