import { afterEach, expect, test } from 'vitest'
import { calls, post } from './calls'
import { setCarrier, type Carrier } from './transport'

let before: Carrier | undefined
afterEach(() => void (before && setCarrier(before)))

test("a line's own headers go with each of its calls; a call may replace them", async () => {
  const versions: (string | null)[] = []
  before = setCarrier(async request => {
    versions.push(request.headers.get('version'))
    return Response.json({})
  })
  const backend = {
    base: () => 'http://fleet.test',
    headers: () => ({ version: '1' }),
    judge: () => 'ok' as const,
    expired() {},
  }
  const table = calls(backend, { detail: post('/detail', { headers: { version: '2' } }), list: post('/list') })
  await table.detail()
  await table.list()
  await table.detail(undefined, { headers: { version: '3' } })
  expect(versions).toEqual(['2', '1', '3'])
})

test("a POST's fields stand in its address too where its line says so", async () => {
  let sent: [string, unknown] | undefined
  before = setCarrier(async request => {
    sent = [new URL(request.url).search, await request.json()]
    return Response.json({})
  })
  const backend = { base: () => 'http://fleet.test', headers: () => ({}), judge: () => 'ok' as const, expired() {} }
  await calls(backend, { cameras: post<{ id: string }>('/cameras', { inAddress: true }) }).cameras({ id: '007' })
  expect(sent).toEqual(['?id=007', { id: '007' }])
})
