/*
 * Runs claims, write-offs, comments and the station list through a whole backend by way of
 * requests, then looks into its collections for what was stored. Each test gets a new backend and
 * a fixed clock. Printed lines are gathered as well, because the write-off link comes out there.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createBackend, type Backend } from '../../index.ts'
import { claims, comments, offerings, ODD } from './rows.ts'

let backend: Backend
let printed: string[]
beforeEach(() => {
  // Set before the backend is made, since starting rows are dated from the present. Only Date is
  // faked, so real timers keep running. At 10:00 the claims of forty minutes ago are safely
  // today's.
  vi.useFakeTimers({ now: new Date('2026-05-06T10:00:00'), toFake: ['Date'] })
  printed = []
  backend = createBackend({ print: line => printed.push(line) })
})

afterEach(() => void vi.useRealTimers())

/**
 * A body makes it a POST, none a GET. Each call signs in afresh, so a test names only the user.
 */
async function ask<T = { code?: number; msg?: string; data: never }>(userId: number, path: string, body?: object) {
  const headers = { Authorization: `Bearer ${backend.signIn(userId).access_token}` }
  const init = body ? { method: 'POST', headers, body: JSON.stringify(body) } : { headers }
  return (await (await backend.fetch(new Request(`http://local/api/${path}`, init))).json()) as T
}
const claim = (userId: number, myServiceItemsId: string) =>
  ask(userId, 'HPostHouse/InsertHEvaluateRecord2', { userId, userName: '周', phome: '19900000001', myServiceItemsId })
/**
 * Keeps the collection's order, so a position here is the position in the station's offerings.
 */
const ids = (postHouseId: number) =>
  backend
    .rows(offerings)
    .filter(each => each.postHouseId === postHouseId)
    .map(({ id }) => id)

test('a claim goes from the counter to a comment, once each', async () => {
  const [first, second] = ids(3)
  expect(await claim(1004, `${first},${second}`)).toMatchObject({ code: 0 })
  // Relies on added rows standing in front, so the offering claimed last comes first.
  const [later, earlier] = backend.rows(claims)
  const { id: ReceivingRecordId, postHouseId, serviceItemsId } = earlier!
  const comment = { ReceivingRecordId, postHouseId, serviceItemsId, score: 5, content: '师傅手脚很快', urlType: 2 }
  const say = () => ask(1004, 'HEvaluateRecord/Add', comment)
  // For comments, code 0 is the refusal and 1 the success, the reverse of the claim calls.
  expect(await say()).toMatchObject({ code: 0, msg: '核销后才能评价' })

  const written = () => ask(1004, `HPostHouse/GetHxDetail?RecordIds=${earlier!.id},${later!.id}&type=app`)
  expect(await written()).toMatchObject({ code: 0, data: { startTime: '2026-05-06 00:00:00' } })
  // The reply carries only the picture's path, so the link is taken from the printed line.
  const link = printed.join().match(/http\S+/)![0]
  expect(await (await backend.fetch(new Request(link))).text()).toContain('核销成功')
  expect(await written()).toMatchObject({ code: 1, msg: '领取记录已核销或已过期' })

  expect(await say()).toMatchObject({ code: 1 })
  expect(backend.rows(comments)[0]).toMatchObject({ content: '师傅手脚很快', postHouseId: 3 })
  expect(await say()).toMatchObject({ code: 0, msg: '您已评价过了' })
})

// The number after the user is a position at station 1: 1 is a wash that user 1001 already has
// today, 5 has four claims on a number of 4, and 7 begins in three days.
test.each([
  ['what the driver has had today', 1001, 1, { data: [{ name: '外观冲洗' }] }],
  ['what is all gone', 1004, 5, { msg: '剩余数量不足', data: [] }],
  ['what has not begun', 1004, 7, { msg: '不在领取时间范围内', data: [] }],
])('a station keeps %s, and then gives nothing else either', async (_, user, at, reply) => {
  const before = backend.rows(claims).length
  // The offering at 4 could be had by itself and is asked for first, so claiming one by one would
  // leave a row for the next check to find.
  expect(await claim(user, `${ids(1)[4]},${ids(1)[at]}`)).toMatchObject({ code: 1, ...reply })
  expect(backend.rows(claims)).toHaveLength(before)
})

test("another driver's claims are neither shown nor written off nor commented", async () => {
  const theirs = backend.rows(claims).find(({ userId, used }) => userId === 1001 && !used)!
  const { data } = await ask<{ data: { userName: string }[] }>(
    1004,
    'HPostHouse/GetUserHReceivingRecordList2?page=1&size=100',
  )
  // Comparing sets also fails on an empty list, so the driver must see some claims and only their
  // own.
  expect(new Set(data.map(({ userName }) => userName))).toEqual(new Set(['周国强']))
  expect(await ask(1004, `HPostHouse/GetHxDetail?RecordIds=${theirs.id}&type=app`)).toMatchObject({ code: 1 })
  expect(
    await ask(1004, 'HEvaluateRecord/Add', { ReceivingRecordId: theirs.id, score: 1, content: '差' }),
  ).toMatchObject({ code: 0 })
})

test('the odd stations are there', async () => {
  const { data } = await ask<{ data: { id: number; name: string; score: string | null }[] }>(
    1001,
    'HPostHouse/GetHPostHouseList?page=1&size=100',
  )
  // Forty stations less the closed one, no two with the same name.
  expect(new Set(data.map(({ name }) => name)).size).toBe(39)
  const of = (id: number) => data.find(each => each.id === id)
  expect(of(ODD.closed)).toBeUndefined()
  // No claims are made for this station, so it has no comments to take a mean of.
  expect(of(ODD.fresh)!.score).toBeNull()
  expect(Number(of(1)!.score)).toBeGreaterThan(3)
  const closed = await ask(1001, `HPostHouse/GetHPostHouseByIdAsyn?Id=${ODD.closed}`)
  expect(closed).toMatchObject({ res: true, data: { detail: { name: '' } } })
})
