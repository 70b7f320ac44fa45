import { afterEach, expect, test } from 'vitest'
import { calls, get, post, type Backend } from './calls'
import { textOf } from './errors'
import { setCarrier, type Carrier } from './transport'

let before: Carrier | undefined
afterEach(() => void (before && setCarrier(before)))

const backend: Backend = {
  base: () => 'http://fleet.test',
  headers: () => ({ version: '1' }),
  judge: (body, status) => (status === 200 && (body as { code?: number }).code === 0 ? 'ok' : 'refused'),
  expired() {},
}
const answer = (body: unknown = { code: 0 }, status = 200) => {
  const requests: Request[] = []
  before = setCarrier(async request => {
    requests.push(request)
    return Response.json(body, { status })
  })
  return requests
}

test("a line's own headers go with each of its calls; a call may replace them", async () => {
  const requests = answer()
  const table = calls(backend, { detail: post('/detail', { headers: { version: '2' } }), list: post('/list') })
  await table.detail()
  await table.list()
  await table.detail(undefined, { headers: { version: '3' } })
  expect(requests.map(({ headers }) => headers.get('version'))).toEqual(['2', '1', '3'])
})

test('what is sent stands where its line says', async () => {
  const requests = answer()
  const table = calls(backend, {
    both: post<{ id: string }>('/a', { inAddress: true }),
    form: post<{ UserId: number; QrCode: string }>('/b', { asForm: true }),
    path: post<string>(id => `/c?id=${encodeURIComponent(id)}`),
    read: get<{ city: number; word: string }>(({ city, word }) => `/d/${city}/1/?w=${encodeURIComponent(word)}`),
  })
  await table.both({ id: '007' })
  await table.form({ UserId: 7, QrCode: 'https://a.test/?x=1&y=二' })
  await table.path('A&B')
  await table.read({ city: 4403, word: '限 行' })
  const sent = requests.map(async request => [request.url.slice(17), await request.text()])
  expect(await Promise.all(sent)).toEqual([
    ['/a?id=007', '{"id":"007"}'],
    ['/b', 'UserId=7&QrCode=https%3A%2F%2Fa.test%2F%3Fx%3D1%26y%3D%E4%BA%8C'],
    ['/c?id=A%26B', ''],
    ['/d/4403/1/?w=%E9%99%90%20%E8%A1%8C', ''],
  ])
  expect(requests[1]!.headers.get('Content-Type')).toMatch(/^application\/x-www-form-urlencoded/)
})

test.each([
  ['by the usual rule', {}, { code: 1, msg: '已抢光' }, 200, '已抢光'],
  ['by its own rule alone', { accept: reply => reply.code === 1 }, { code: 0, message: '没有写入' }, 200, '没有写入'],
  ['by its own rule', { accept: reply => reply.code === 1 }, { code: 1 }, 200, 'ok'],
  ['whatever it says', { accept: () => true }, { code: 1 }, 200, 'ok'],
  ['but not with a broken server', { accept: () => true }, { code: 1 }, 500, '请求出错'],
  ['with its text elsewhere', { says: reply => reply.data?.message }, { code: 1, data: { message: 'a' } }, 200, 'a'],
] as [
  string,
  Parameters<typeof post<void, { code: number; data?: { message: string } }>>[1],
  object,
  number,
  string,
][])('a reply is judged %s', async (_, options, body, status, told) => {
  answer(body, status)
  const { add } = calls(backend, { add: post<void, { code: number; data?: { message: string } }>('/add', options) })
  expect(await add().then(() => 'ok', textOf)).toBe(told)
})
