/*
 * Runs the whole rental backend through its public calls and checks that its separate views of the
 * same facts agree. The helper expectAgreement compares shelves with offers and orders with
 * instalments and payments; the longer tests change something and then call it again. Who is
 * asking depends on the shared token, which the helper itself changes while it goes through the
 * merchants, so a test has to set it anew afterwards. The table at the end tries calls that have
 * to be refused.
 */
import { beforeEach, expect, test } from 'vitest'
import { createBackend, type Backend } from '#backend/index'
import { newToken } from '#backend/sessions'
import { asking, total, type Any } from '#tests/asking'
import { encryptDES } from '@/utils/cipher'
import { monthsAfter } from '@/utils/periods'
import { smsCodes } from '../content/account.ts'

let backend: Backend
let token: string
/** a merchant by their id, a member by theirs */
const as = (id: number) => (token = id > 1000 ? backend.signIn(id).access_token : newToken('lease', id))
// Only the backend is renewed. The token keeps its value from the test before, so a test chooses
// who asks before its first call.
beforeEach(() => {
  backend = createBackend({ print: () => {} })
})
/**
 * Given as a function because backend and token are reassigned; plain values would freeze what
 * they were when the module loaded.
 */
const { call, ask, refusal, all } = asking('lease', () => ({ backend, token }))

/**
 * With these zeros the search has to find the whole shelf, as the count of offers below requires.
 */
const everything = { usageID: 0, areaId: 0, minPrice: 0, orderXh: 0 }
/**
 * No rows give Infinity, so a series that is listed without a single offer fails the comparison.
 */
const low = (rows: Any[], field: string) => Math.min(...rows.map(row => row[field]))

/** Whatever has been done: what customers find is what stands on the shelves, and all money is where its order says. */
async function expectAgreement(merchants = [1, 2, 3]) {
  const shelf: Any[] = []
  const orders: Any[] = []
  for (const id of merchants) {
    as(id)
    // Vehicles off the shelf are dropped here, so one that customers could still find would make
    // the offers outnumber the shelf.
    shelf.push(...(await all('AppStoreVehicle/GetVehicleList')).filter(({ putaway }) => putaway))
    const theirs = await all('AppStoreOrder/QueryPageList')
    const { orderCount } = await ask('AppStoreInfo/GetIndexStoreDetail/GET')
    // The number on the merchant's front page counts just the orders in status 0.
    expect(orderCount).toBe(theirs.filter(({ orderStatus }) => orderStatus === 0).length)
    const stores = await all('AppStoreInfo/StoreQueryPageList')
    // Exactly one head store has to remain, also after a store was added with isHead set.
    expect(stores.filter(({ isHead }) => isHead)).toHaveLength(1)
    // The merchant goes along with the order, because the money is asked for later with that
    // merchant's token.
    orders.push(...theirs.map(order => ({ ...order, merchant: id })))
  }

  const series = await all('App/AppQueryPageList', everything)
  const offers = []
  for (const { seriesId, monthly } of series) {
    const here = await all('App/NewAppDetailQueryPageList', { seriesID: seriesId })
    // The price shown for a series has to be the lowest among its offers, not that of the first or
    // newest one.
    expect(monthly).toBe(low(here, 'monthly'))
    offers.push(...here)
  }
  expect(offers).toHaveLength(shelf.length)
  for (const { storeId, vehicleId } of offers) {
    const plans = await all('App/AppCxfaPageList', { storeId, vehicleId })
    // A store can have the same model more than once. Its plans are then offered together: two
    // vehicles with one and three plans make four.
    const offered = shelf.filter(row => row.storeId === storeId && row.vehicleId === vehicleId)
    expect(plans).toHaveLength(offered.flatMap(({ rant }) => rant).length)
  }

  for (const { id, merchant, orderStatus, deposit, monthly, periods, isSign, itemlist } of orders) {
    as(merchant)
    const owed = await all('App/YsQueryPageList', { orderId: id })
    // In status 2 or 4 the whole rent is owed: a deposit of 3000 and 12 months at 2500 make 33000.
    // In other statuses nothing open may be left, only instalments that were paid in full.
    const isSigned = [2, 4].includes(orderStatus)
    if (isSigned) expect(total(owed, 'amount')).toBe(deposit + monthly * periods)
    else expect(owed.filter(({ status }) => status !== 2)).toEqual([])
    for (const { id: ysId, dsAmount, ysAmount, status } of owed) {
      // Single payments add up to what the instalment says it has received, so a part payment
      // shows in both or in neither.
      expect(total(await all('App/SsQueryPageList', { ysId }), 'amount')).toBe(ysAmount)
      expect(status === 2).toBe(ysAmount === dsAmount)
    }
    // isSign works as a count here: 1 asks for one entry in status 2, 0 for none, whatever other
    // entries the list has.
    expect(itemlist.filter(({ status }: Any) => status === 2)).toHaveLength(isSign)
  }
}

test('what customers find, owe and have paid agrees with the shelves and the orders', async () => {
  await expectAgreement()
  // Makes sure that a narrowed search finds something, as an always empty answer would break no
  // comparison above.
  expect(await all('App/AppQueryPageList', { ...everything, usageID: 9, areaId: 440300, minPrice: 2 })).not.toEqual([])
})

/** the cheapest refrigerated van of the first store that has one, as an order asks for it */
async function wanted() {
  // Each step takes the first row of its list, so the choice rests on the order in which the
  // backend answers.
  const [series] = await all('App/AppQueryPageList', { ...everything, usageID: 9, minPrice: 2 })
  const [offer] = await all('App/NewAppDetailQueryPageList', { seriesID: series.seriesId })
  const [plan] = await all('App/AppCxfaPageList', { vehicleId: offer.vehicleId, storeId: offer.storeId })
  // Starts on the 31st, a day that many months lack, and leaves the end to the shared monthsAfter.
  const when = { strTime: '2027-01-31 00:00:00', endTime: `${monthsAfter('2027-01-31', plan.periods)} 00:00:00` }
  // The merchant is read off the store's number: the seed gives 1 to 4 to company 1, 5 and 6 to
  // company 2, the rest to 3. A changed seed table needs a change here.
  return {
    order: { rantId: plan.id, vehicleId: offer.vehicleId, storId: offer.storeId, ...when },
    plan,
    merchant: offer.storeId <= 4 ? 1 : offer.storeId <= 6 ? 2 : 3,
  }
}

test('an order goes from the shelf to Alipay, step by step', async () => {
  as(1001)
  const { order, merchant, plan } = await wanted()
  const id = await ask('App/Add', { ...order, createId: 1001, malName: '老陈', malMobile: '19900000001' })
  const placed = await ask('App/OrderGetDetail/GET', { id })
  expect(placed).toMatchObject({ orderStatus: 0, monthly: plan.monthly })
  // The agreement call has its own names: the store goes in as companyId, the order as both
  // contractId and driverId.
  const agreement = { companyId: placed.storId, contractId: id, contractNo: placed.orderNo, driverId: id }
  expect(await refusal('UserAliPay/Add', agreement)).toBe('订单签约后才能签约代扣')

  as(merchant)
  // The merchant's list has to begin with the newest order.
  expect((await all('AppStoreOrder/QueryPageList'))[0]).toMatchObject({ id, malName: '老陈' })
  await ask('AppStoreOrder/Audit', { id, orderStatus: 1, remarks1: '' })
  expect(await refusal('AppStoreOrder/Audit', { id, orderStatus: 1, remarks1: '' })).toBe('订单已签约，不能再操作')

  as(1001)
  // Once signed, the customer can't cancel any more; further down the merchant still can.
  expect(await refusal('App/OrderQx/GET', { id, remarks3: '' })).toBe('订单已签约，不能再操作')
  // Add answers a query string, not an address. Opening the page with GET only shows the terms;
  // the POST concludes the agreement.
  const page = `http://local/lease/alipay.html?${await ask('UserAliPay/Add', agreement)}`
  expect((await backend.fetch(new Request(page))).status).toBe(200)
  await backend.fetch(new Request(page, { method: 'POST' }))
  expect(await ask('App/OrderGetDetail/GET', { id })).toMatchObject({ isSign: 1, itemlist: [{ status: 2 }] })

  as(merchant)
  // Cancelling has to end the withholding too: isSign returns to 0 and the entry goes from status
  // 2 to 4.
  await ask('AppStoreOrder/Audit', { id, orderStatus: 3, remarks3: '车坏了' })
  expect(await ask('App/OrderGetDetail/GET', { id })).toMatchObject({ isSign: 0, itemlist: [{ status: 4 }] })
  await expectAgreement()
})

test('a company that was let in rents out a van; off the shelf it is gone for all', async () => {
  as(1001)
  const phone = '13788880001'
  await ask('AppCompany/SendCodeNew', { tel: encryptDES(phone, 'yzm') })
  // The code is read from the backend's own rows, as no message is really received here.
  const { code } = backend.rows(smsCodes)[0]!
  const application = { name: '新手租车', liaisonMan: '小新', liaisonPhone: phone, address: '龙华区', img: '/a.jpg' }
  await ask('AppCompany/Register', { ...application, code })
  const { id, access_token } = await ask('UserCenter/BindUserChk', { phone, pwd: 'zv123456' })
  // The member's token gives way to the one that binding the merchant's account returned.
  token = access_token
  const branch = { name: '新手二店', linkMan: '小新', tel: phone, areaID: 440305, address: '科苑路1号', isHead: true }
  const storeId = await ask('AppStoreInfo/AddStoreInfo', { id: 0, ...branch, pic: [{ type: 1, img: '/b.jpg' }] })
  // The half in 2999.5 has to survive saving and reading.
  const plans = [
    { periods: 3, deposit: 0, monthly: 2999.5 },
    { periods: 12, deposit: 3000, monthly: 2500 },
  ]
  // storeId is sent as text here, yet has to come back just as AddStoreInfo answered it.
  const van = { vehicleId: 80, storeId: String(storeId), putaway: true, pic: [{ type: 2, img: '/c.jpg' }], rant: plans }
  const vehicleId = await ask('AppStoreVehicle/AddVehicle', { id: 0, ...van })
  await expectAgreement([1, 2, 3, id])

  // expectAgreement has left the token of the last merchant it asked for.
  token = access_token
  const saved = await ask('AppStoreVehicle/GetVehicleDetail/GET', { Id: vehicleId })
  expect(saved).toMatchObject({ rant: plans, storeId })
  const asked = { vehicleId: 80, storeId }
  const before = await all('App/AppCxfaPageList', asked)
  // What was read is saved unchanged. The plans come without ids, so the backend has to recognise
  // them by their terms and keep the ids that customers see.
  await ask('AppStoreVehicle/UpdateVehicle', saved)
  expect(await ask('AppStoreVehicle/GetVehicleDetail/GET', { Id: vehicleId })).toEqual(saved)
  expect(await all('App/AppCxfaPageList', asked)).toEqual(before)

  // Only the second plan changes, from 2500 to 2600. It gets a new id, and an order with the old
  // one is refused, while the first plan keeps its id.
  await ask('AppStoreVehicle/UpdateVehicle', { ...saved, rant: [plans[0], { ...plans[1], monthly: 2600 }] })
  const order = { vehicleId: 80, storId: storeId, strTime: '2027-01-01', malName: '老陈', malMobile: '19900000001' }
  as(1001)
  expect(await refusal('App/Add', { ...order, rantId: before[1].id })).toContain('方案已变更')
  token = access_token
  await ask('AppStoreVehicle/SetVehiclePutaway', { id: vehicleId, putaway: false })
  expect(await all('App/AppCxfaPageList', asked)).toEqual([])
  as(1001)
  // This plan's id is still valid, so the refusal has to come from the shelf and not from a
  // changed plan.
  expect(await refusal('App/Add', { ...order, rantId: before[0].id })).toContain('已下架')
})

// The rows differ in who asks: numbers over 1000 are members, the others merchants. Orders 7 and
// 21 belong to member 1001 and, through vehicles 2 and 14, to merchant 1. Order 21 still waits, so
// its status would allow cancelling and only the asker is wrong.
test.each<[string, who: number, path: string, body: object]>([
  ['another member’s order is read', 1002, 'App/OrderGetDetail/GET', { id: 7 }],
  ['another merchant’s order is read', 3, 'App/OrderGetDetail/GET', { id: 7 }],
  ['another member’s money is read', 1002, 'App/YsQueryPageList', { orderId: 7 }],
  ['another member’s payments are read', 1002, 'App/SsQueryPageList', { ysId: 1 }],
  ['another member’s order is cancelled', 1002, 'App/OrderQx/GET', { id: 21, remarks3: '' }],
  ['another merchant’s order is cancelled', 3, 'AppStoreOrder/Audit', { id: 21, orderStatus: 3, remarks3: '' }],
  ['another merchant’s store is read', 2, 'AppStoreInfo/GetStoreDetail/GET', { Id: 1 }],
  ['another merchant’s vehicle is taken off', 2, 'AppStoreVehicle/SetVehiclePutaway', { id: 1, putaway: false }],
  ['a merchant whom the member hasn’t bound is opened', 1001, 'UserCenter/AccessToken', { id: 1 }],
  ['a branch account opens a store', 2, 'AppStoreInfo/AddStoreInfo', { id: 0, name: '新店' }],
  ['a head store is deleted', 1, 'AppStoreInfo/DeleteStoreInfo', { id: 1 }],
  ['a store with vehicles is deleted', 1, 'AppStoreInfo/DeleteStoreInfo', { id: 2 }],
  ['a customer asks for a merchant’s orders', 1001, 'AppStoreOrder/QueryPageList', {}],
  ['a merchant asks for a customer’s', 1, 'App/QueryPageList', {}],
])('refused: %s', async (_, who, path, body) => {
  as(who)
  const { status, data } = await call(path, body)
  // Compared as a pair, so that a refusal which still hands out data fails as well.
  expect([status === 200, data]).toEqual([false, null])
})
