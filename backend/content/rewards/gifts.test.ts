/*
 * Tests the exchange of points for gifts from request to reply, and two neighbouring matters:
 * payment for video accounts and saved profiles. Each test gets a new backend and a stopped clock,
 * and acts as member 1002 through `ask`.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createBackend, type Backend } from '../../index.ts'
import { settle } from './ledger.ts'
import { members } from './members.ts'
import { gifts } from './rows.ts'

let backend: Backend
beforeEach(() => {
  // The clock is set before the backend is made, so rows dated from "now" come out alike in each
  // run.
  vi.useFakeTimers({ now: new Date('2026-05-08T09:59:00') })
  backend = createBackend({ print: () => {} })
  // Enough points for all the exchanges below; without them the handler would refuse.
  settle(backend, 1002, 'points', 9000)
})
afterEach(() => void vi.useRealTimers())

/**
 * With a body the request is a POST and carries the member's id, otherwise a GET.
 */
async function ask(path: string, body?: object) {
  const headers = {
    Authorization: `Bearer ${backend.signIn(1002).access_token}`,
    'Content-Type': 'application/json',
  }
  const request = new Request(`http://localhost/api/${path}`, {
    headers,
    ...(body && { method: 'POST', body: JSON.stringify({ userId: 1002, ...body }) }),
  })
  return (await backend.fetch(request)).json()
}
/**
 * Sends id and name together, as the handler refuses a pair that doesn't match. Name, phone and
 * address are there for parcels, which need them.
 */
const exchange = (name: string) =>
  ask('PromoteCenter/AddGiftExchange', {
    gpid: backend.rows(gifts).find(({ gname }) => gname === name)!.gid,
    ...{ gname: name, grname: '林车管', gphone: '19900000002', gadress: '科技园1号' },
  })

test('each voucher that points buy lies among the member’s coupons, and nobody else can claim it', async () => {
  const names = backend
    .rows(gifts)
    .filter(({ type, gname }) => type === 2 && gname.endsWith('券'))
    .map(({ gname }) => gname)
  // One after another, since each exchange lowers the balance that the next one is checked
  // against.
  for (const name of names) expect(await exchange(name)).toMatchObject({ res: true })
  const titles = async (path: string) =>
    (await ask(`Coupon/${path}&page=1`)).data.map(({ couponTittle }: { couponTittle: string }) => couponTittle)
  // Both sides are sorted, so only the set of coupons counts; a coupon from elsewhere would fail
  // this.
  expect((await titles('GetMyAwardListByUid?uId=1002')).sort()).toEqual(names.sort())
  const offered = await titles('GetCouponList?uId=1002')
  expect(offered.filter((name: string) => names.includes(name))).toEqual([])
})

test('a parcel is sent, and arrives', async () => {
  await exchange('毛毯')
  const state = async () => (await ask('PromoteCenter/GetGiftExchangeList?page=1')).data[0].gstate
  const states = [await state()]
  // The steps add up: the parcel is looked at after 5 and after 35 minutes.
  for (const minutes of [5, 30]) {
    vi.advanceTimersByTime(minutes * 60_000)
    states.push(await state())
  }
  expect(states).toEqual([1, 2, 3])
})

test('a video account is paid for once, under whatever task it comes', async () => {
  // Copies an existing video account, but with a new id and member 1002 as its owner.
  const { vipid } = backend.add(members, id => ({ ...backend.rows(members)[0]!, vipid: id, userId: 1002 }))
  const file = (TaskId: string | number) =>
    ask('Appeal/InsertWxVipInfoItem', { Type: 3, videoPt: '抖音', videoPtId: 'xiaofeng', VipId: vipid, TaskId })
  expect((await file(14)).data.state).toBe(1)
  // Neither another task, nor none, nor the same one again brings a second payment.
  for (const task of ['', 11, 14]) expect((await file(task)).data.state).toBe(0)
})

test('a profile saved without a picture keeps the list of members for all others', async () => {
  await ask('Circle/editUserInfo', { userName: '林车管' })
  const { data } = await ask('Circle/GetUserInfoList?searchkey=%E6%9E%97%E8%BD%A6%E7%AE%A1&page=1')
  expect(data).toMatchObject([{ id: 1002, wxnickName: '林车管', wxavatarUrl: '' }])
})
