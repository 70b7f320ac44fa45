/*
 * Runs a complete backend in memory and checks its used trucks both through requests and by
 * reading the rows directly. The backend is created once and shared, so what one test submits is
 * still there for the next. The first test compares the seeded rows with each other and with the
 * answers, the second tries the down payment limit, and the third asks for the same things as
 * different users and compares the rows before and after.
 */
import { expect, test } from 'vitest'
import { createBackend } from '../../index.ts'
import { users } from '../../catalogue/users.ts'
import { inquiries } from '../dealer.ts'
import { sellers } from './sellers.ts'
import { isForSale, trucks } from './trucks.ts'

/**
 * `trouble` throws on a line that is not empty, so the backend cannot report a problem unnoticed.
 */
const backend = createBackend({ print: () => {}, trouble: line => expect(line).toBe('') })
/**
 * User 0 is nobody and sends no Authorization header. GET data goes into the query string, where
 * numbers and booleans become text, while POST data keeps its types as JSON.
 */
const ask = async (who: number, method: 'GET' | 'POST', path: string, data: Record<string, unknown> = {}) => {
  const headers: HeadersInit = who ? { Authorization: `Bearer ${backend.signIn(who).access_token}` } : {}
  const address = `http://localhost/api${path}`
  const request =
    method === 'GET'
      ? new Request(`${address}?${new URLSearchParams(data as Record<string, string>)}`, { headers })
      : new Request(address, { method: 'POST', headers, body: JSON.stringify(data) })
  return (await backend.fetch(request)).json()
}

const [dealer, waiting, buyer, stranger] = [1033, 1034, 1001, 1002]
/**
 * Picked before the tests run, so the truck submitted by the second test is not among them.
 */
const own = backend.rows(trucks).filter(({ sellerId }) => sellerId === 1)
const onSale = own.find(isForSale)!

test('a world of used trucks that agrees with itself', async () => {
  expect(backend.find(users, dealer)!.wxnickName).toBe('二手车小袁')
  // The seed gives the first approved seller at least one truck in each of these states: index 0
  // is under review, 20 is for sale and 10 is off the shelf.
  for (const [Audit, IsShelves] of [
    [0, 0],
    [1, 0],
    [1, 1],
  ]) {
    const { data } = await ask(dealer, 'GET', '/UsedCar/GetMyCarInfoById', { sellerId: 1, Audit, IsShelves })
    expect([Audit, IsShelves, data.length > 0]).toEqual([Audit, IsShelves, true])
  }
  expect((await ask(waiting, 'GET', '/UsedCar/GetUserDetialById')).data[0].audit).toBe(0)

  const { sellerInfo } = (await ask(0, 'GET', '/UsedCar/GetDealerSeriesDetialById', { id: 1 })).data
  // 200 is more than the 150 seeded trucks, so the limit asked for does not cut the list short of
  // `carCount`.
  const shown = await ask(0, 'GET', '/UsedCar/GetCarInfoBySellerId', { SellerId: 1, pageSize: 200 })
  expect(shown.data.length).toBe(sellerInfo.carCount)
  for (const { sellerId, audit } of backend.rows(sellers))
    expect(backend.rows(trucks).some(truck => truck.sellerId === sellerId)).toBe(!!audit)
  for (const truck of backend.rows(trucks)) {
    expect(truck.salesType ? truck.monthlyRent : truck.fullPayment).toBeGreaterThan(0.5)
    expect(truck.photos.length).toBeGreaterThan(0)
    // Both are ISO-like texts, so comparing them as strings compares the times.
    expect(truck.createTime > truck.drivingPermitDate).toBe(true)
  }
  for (const inquiry of backend.rows(inquiries))
    expect(backend.find(trucks, inquiry.CarId)).toMatchObject({ sellerId: inquiry.DealerId })
})

test('nobody pays more down than the truck costs', async () => {
  // The price is fixed at 5.8 so that the two submissions lie on either side of the limit: 5.9 is
  // refused, and 5.8, equal to the price, is still accepted.
  const truck = { ...own.find(({ salesType }) => !salesType)!, idInfo: [{ photoUrl: '/a.jpg' }], fullPayment: 5.8 }
  const submit = async (downPayment: number) =>
    (await ask(dealer, 'POST', '/UsedCar/CarInfoSubmit', { ...truck, id: 0, downPayment })).msg
  expect([await submit(5.9), await submit(5.8)]).toEqual(['首付价格不能高于全款', '提交成功'])
})

test('a truck’s papers are its seller’s alone, and so is what can be done with it', async () => {
  const detail = (who: number, carId = onSale.id) => ask(who, 'GET', '/UsedCar/GetSellerCarDetialById', { carId })
  expect((await detail(dealer)).data.carinfo.drivingPath).toBeTruthy()
  // The papers must be missing from the answer altogether: an empty string would not equal
  // undefined.
  for (const who of [0, buyer, stranger]) {
    const { carinfo } = (await detail(who)).data
    expect([carinfo.carName, carinfo.drivingPath, carinfo.contractPath]).toEqual([onSale.carName, undefined, undefined])
  }
  const hidden = own.filter(truck => !isForSale(truck))
  for (const { id } of hidden) {
    expect((await detail(buyer, id)).msg).toBe('车源已下架')
    expect((await detail(dealer, id)).res).toBe(true)
  }

  // Kept as text, since references to live rows would change along with them and the comparison at
  // the end would prove nothing.
  const before = JSON.stringify([backend.rows(trucks), backend.rows(sellers), backend.rows(inquiries)])
  // It must be unread, so that marking it read would show in the rows, and not the stranger's own,
  // since the stranger is refused it below.
  const toSeller = backend
    .rows(inquiries)
    .find(each => each.DealerId === 1 && !each.isRead && each.userId !== stranger)!
  const rival = backend.rows(sellers).find(({ sellerId, audit }) => sellerId > 1 && audit)!.userId
  const { id } = onSale
  for (const who of [buyer, rival, waiting]) {
    const sellerId = backend.rows(sellers).find(({ userId }) => userId === who)?.sellerId
    // Three users try five actions under two identities, their own and the dealer's. `named` is
    // spread last, so it replaces the `sellerId` that `onSale` brings along.
    for (const [method, path, data] of [
      ['POST', '/UsedCar/CarInfoSubmit', { ...onSale, idInfo: onSale.photos, carName: '改了' }],
      ['POST', '/UsedCar/SetCarIsTop', { Id: id }],
      ['POST', '/UsedCar/UpdateCarIsShelves', { id, isShelves: 1 }],
      ['GET', '/UsedCar/DeleteCarByid', { id }],
      ['GET', '/InquiryManager/SetIsReadByInquiryID', { inquiryID: toSeller.inquiryId, isRead: true }],
    ] as const)
      for (const named of [{ sellerId }, { UserId: dealer, sellerId: 1 }])
        expect([who, path, (await ask(who, method, path, { ...data, ...named })).res]).toEqual([who, path, false])
  }
  expect(JSON.stringify([backend.rows(trucks), backend.rows(sellers), backend.rows(inquiries)])).toBe(before)
  const asked = { inquiryID: toSeller.inquiryId, typeID: 5 }
  expect((await ask(stranger, 'GET', '/InquiryManager/GetInquiryInfoByInquiryID', asked)).res).toBe(false)
  expect((await ask(toSeller.userId, 'GET', '/InquiryManager/GetInquiryInfoByInquiryID', asked)).res).toBe(true)
})
