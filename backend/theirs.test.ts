/*
 * Sends requests straight into a fresh backend as ten kinds of caller and checks that each gets at
 * its own rows only. One table tries whole groups of routes with callers who have no business
 * there, a second tries single rows with ids that are right but belong to others, and a third
 * sends bodies in which one thing is forged. The last two take a text snapshot of the watched
 * books, expect it unchanged after the refusals, and then send a request that must succeed, so
 * that a broken route or body can't pass for a refusal.
 */
import { beforeEach, expect, test } from 'vitest'
import { users } from './catalogue/users.ts'
import { units } from './fleet/freight/partners.ts'
import * as freight from './fleet/freight/rows.ts'
import { answered, createBackend, type Backend } from './index.ts'
import { newToken } from './sessions.ts'
import { purchases } from './workshop/buying/purchases.ts'
import { returns } from './workshop/buying/returns.ts'
import * as garage from './workshop/cars/cars.ts'
import { repayments } from './workshop/money/paying.ts'
import { orders } from './workshop/orders/orders.ts'
import { bookings } from './workshop/reception/bookings.ts'
import { receptions } from './workshop/reception/receptions.ts'
import { parts } from './workshop/stock/parts.ts'
import { entries, removals } from './workshop/stock/stock.ts'

/* Nobody reads or changes what isn't theirs, whatever ids they send. */

const FREIGHT =
  /\/fleet\/api\/(AppCargo|AppCargoReport|AppDriverOrder|AppMeet|AppReceipt|AppReceiptYS|AppCooperationUnits|AppCommaddress|AppDriverCar|DriverCargo)\//

/**
 * Both are made anew before each case, so changes by one case never reach the next. The tables
 * below are built earlier, when the file loads, and can therefore hold only names and ids, not
 * rows or tokens.
 */
let backend: Backend
let tokens: Record<string, string>
beforeEach(() => {
  backend = createBackend({ print: () => {} })
  backend.find(freight.cargos, 18)!.isSetOrder = 1 // given to one driver, it was never in the hall for all
  // The extra fields are written onto the stored user before signing in, so they are in place
  // whether sign-in or a later call reads them.
  const member = (id: number, more: object = {}) => {
    Object.assign(backend.find(users, id)!, more)
    return backend.signIn(id).access_token
  }
  // The keys are the names by which the tables call their callers. A name that is missing here
  // would be sent as "Bearer undefined" and look like a stranger.
  tokens = {
    nobody: '',
    member: member(1001),
    // runs the branch in 深圳, company 2; what follows is the branch's in 广州, company 3
    branch: member(1002, { bindQmId: 6 }),
    'head office': member(1005, { bindQmId: 1 }),
    driver: member(1003),
    'another driver': member(1006, { bindQmDriverId: 8 }),
    workshop: newToken('workshop', 1),
    'another shop': newToken('workshop', 8),
    'another firm': newToken('workshop', 16),
    merchant: newToken('lease', 1),
  }
})

/**
 * The status read here is the one inside the JSON body; the HTTP status of the response isn't
 * looked at.
 */
interface Reply {
  status?: number
  message?: string
  data?: unknown
}
/**
 * Takes a route as "METHOD /path" and splits it at the blank. A GET carries its body in the query,
 * so { Id: 18 } becomes "?Id=18"; other methods send it as JSON. A path with a query of its own
 * therefore works for POST only, since a GET would get a second question mark.
 */
async function ask(who: string, route: string, body: unknown = {}): Promise<Reply> {
  const [method, path] = route.split(' ') as [string, string]
  const isGet = method === 'GET'
  const query = isGet ? `?${new URLSearchParams(body as Record<string, string>)}` : ''
  const headers = { Authorization: `Bearer ${tokens[who]}` }
  const init = isGet ? { headers } : { method, headers, body: JSON.stringify(body) }
  // Request needs an absolute URL, but the host is never contacted: the backend's fetch is called
  // directly.
  return (await backend.fetch(new Request(`http://local${path}${query}`, init))).json() as Promise<Reply>
}

// Drivers and branches both belong in the freight group, so the last two rows tell them apart. The
// last pattern has no closing slash, so AppReceipt takes in AppReceiptYS as well.
test.each([
  ['workshop', /\/workshop\/api\/(?!Auth\/|FileUpload\/)/, ['nobody', 'member', 'branch', 'driver', 'merchant']],
  ['merchants’', /\/lease\/api\/AppStore/, ['nobody', 'member', 'branch', 'driver', 'workshop']],
  ['freight', FREIGHT, ['nobody', 'member', 'workshop', 'merchant']],
  ['drivers’ own', /\/fleet\/api\/DriverCargo\//, ['branch']],
  ['freight company’s', /\/fleet\/api\/(?!DriverCargo)(AppCargo|AppMeet|AppReceipt|AppDriverOrder)/, ['driver']],
])('no %s call answers a stranger', async (_, calls, strangers) => {
  const routes = answered().filter(route => calls.test(route))
  // A pattern that matches nothing would leave the loops empty and the test green, hence a minimum
  // number of routes.
  expect(routes.length).toBeGreaterThan(5)
  // The calls go out with an empty body, so rights must be checked before content: a complaint
  // about missing fields with another status than 401 or 403 fails. Caller and route are part of
  // the comparison so that a failure names the pair.
  for (const who of strangers)
    for (const route of routes)
      expect([who, route, [401, 403].includes((await ask(who, route)).status!)]).toEqual([who, route, true])
})

/**
 * The books that must stay unchanged when a call is refused. A change in a collection that isn't
 * listed here goes unnoticed.
 */
const books = [
  ...[freight.cargos, freight.orders, freight.payables, freight.payments, freight.receivables, freight.receipts],
  ...[freight.driverCars, units, orders, garage.cars, garage.customers, receptions, bookings, repayments],
  ...[purchases, returns, entries, removals, parts],
]
/**
 * Text rather than the rows themselves, because rows are changed in place and a kept reference
 * would change along with them.
 */
const all = () => JSON.stringify(books.map(book => backend.rows(book as never)))

const at = '2026-12-25 10:00:00'
/**
 * Has both time fields, so that one body serves AppMeet/payment and AppReceiptYS/AddReceiptYSys.
 */
const paid = { amount: 1, paytime: at, collectionTime: at, payType: 1 }
const cash = (skPrice: number) => ({ itemlist: [{ skPrice, sktype: 1 }], skUserId: 1, skTime: at })

/** who may, what, and who tries: with ids that are right, but not theirs */
test.each<[owner: string, strangers: string[], route: string, body: unknown]>([
  ...(
    [
      ['WorkOrder/GetTotalOrderDetail', { id: 5 }],
      ['WorkOrder/StatementWorkOrder', { workOrderId: 1 }],
      ['WorkOrder/CancelOrderInfo', { id: 1 }],
      ['WorkorderSettle/CancelWorkOrderSettle', { workOrderId: 5 }],
      ['WorkorderSettle/CancleWorkOrder', { workOrderId: 7 }],
      ['BakPay/AddSell', { orderId: 5, ...cash(300.3) }],
      ['WorkorderBuild/QualityBatch', { id: [7255], qualityStatus: 1 }],
      ['WorkOrderPart/GetDetail', { id: 1 }],
      ['MeetCarinfo/GetDetail', { id: 3044 }],
      ['Prebookinfo/GetDetail?Id=6004', {}],
      ['CommonApp/GetCustomersDetailById', { customersId: 301 }],
      ['Procure/GetStockProcureDetail', { id: 824 }],
      ['Procure/GetProcureItmesList', { procureId: 824 }],
      ['Stockinfo/StockentryDetail', { id: 8028 }],
      ['Stockinfo/SetAudittrue', { id: 8028 }],
      ['Stockexport/GetDetail', { id: 9114 }],
      ['Stockexport/SetAudittrue', { id: 9114 }],
      ['Stockexport/AddRk', { id: 9005 }],
      ['ExpenseOrder/GetDetail', { id: 951 }],
    ] as const
  ).map(([path, body]): [string, string[], string, unknown] => [
    ...(['workshop', ['another shop', 'another firm']] as [string, string[]]),
    ...([`POST /workshop/api/${path}`, body] as [string, unknown]),
  ]),
  ...(
    [
      ['AppCargo/Del', { id: 28 }],
      ['AppCargo/UpdateAppCargoStatus', { id: [6], status: 10 }],
      ['AppDriverOrder/GetDriverOrderDetail', { id: 625 }],
      ['AppMeet/GetMeetDetail', { id: 906 }],
      ['AppMeet/UpdateMeetStatus', { id: 804, status: 3 }],
      ['AppMeet/payment', { id: [801], ...paid }],
      ['AppMeet/Delpayment', { id: [1090] }],
      ['AppMeet/Del', { id: [906] }],
      ['AppReceipt/GetReceiptDetail', { id: 1162 }],
      ['AppReceiptYS/AddReceiptYSys', { id: 1102, ...paid }],
      ['AppReceiptYS/Del', { id: [1239] }],
      ['AppDriverCar/Delete', { id: 73 }],
    ] as const
  ).map(([path, body]): [string, string[], string, unknown] => [
    ...(['head office', ['branch', 'driver']] as [string, string[]]),
    ...([`POST /fleet/api/${path}`, body] as [string, unknown]),
  ]),
  ['another driver', ['driver'], 'GET /fleet/api/DriverCargo/GetDetail', { Id: 18 }],
  ['another driver', ['driver'], 'POST /fleet/api/DriverCargo/GetDriverOrderDetail', { id: 513 }],
  [
    'another driver',
    ['driver'],
    'POST /fleet/api/DriverCargo/UpdateddriverInfo',
    { id: 513, createId: 8, orderStatus: 30 },
  ],
])('%s may, %j may not: %s %j', async (owner, strangers, route, body) => {
  // Taken once for all strangers: they ask one after another, and one comparison after the loop
  // covers them together.
  const before = all()
  for (const who of strangers) {
    const { status, data } = await ask(who, route, body)
    // A refusal is either another status than 200 or a 200 with null, as detail calls answer for a
    // row the caller doesn't see. A 200 without any data field counts as a leak, since undefined
    // isn't null.
    expect([who, status === 200 && data !== null]).toEqual([who, false])
  }
  // Has to come before the owner's request, which may well change the books.
  expect(all()).toBe(before)
  const answer = await ask(owner, route, body)
  // The owner's success shows that ids and body were right, so the strangers failed over ownership
  // and not over a typing error.
  expect(answer).toMatchObject({ status: 200, data: expect.anything() })
})

const address = { province: '广东省', city: '深圳市', address: '宝安大道1号' }
const cargo = {
  ...{ status: 10, price: 1000, ascription: 1, useCarType: '1', carType: '{}', useCarTime: at },
  cargoRoute: [address, address],
}
/**
 * Has no itemlist; each case that uses it adds its own.
 */
const order = { customerCarId: 501, repairerUser: '老周', receiveUser: 2, serviceType: 1, billingdate: at }
const labour = { type: 1, projectId: 101, number: 1, unitPrice: 80 }
/**
 * Becomes another company's part at the start of each case; the valid purchase uses 1002, which
 * stays the shop's own.
 */
const FOREIGN_PART = 1001
const part = { type: 2, projectId: FOREIGN_PART, number: 1, unitPrice: 1 }
const bought = { partId: 1002, number: 1, entryprice: 1 }
const purchase = { supplierId: 1, userId: 6, categoryId: 1, procureTime: at, itemlist: [bought] }
/**
 * The forged bills still add up to 300.3, as 200.3 + 100 or as 400.3 - 100, so a wrong total can't
 * be the reason for refusing them.
 */
const bill = (more: object) => ({ orderId: 5, ...cash(300.3), ...more })

test.each<[string, who: string, path: string, good: object, forged: object]>([
  [
    'another shop’s part is sold',
    'workshop',
    'WorkOrder/SaveTotalOrderInfo',
    { ...order, itemlist: [labour] },
    { itemlist: [labour, part] },
  ],
  [
    'another shop’s part is bought',
    'workshop',
    'Procure/Add',
    purchase,
    { itemlist: [{ ...bought, partId: FOREIGN_PART }] },
  ],
  [
    'another shop’s car is repaired',
    'workshop',
    'WorkOrder/SaveTotalOrderInfo',
    { ...order, itemlist: [labour] },
    { customerCarId: 580 },
  ],
  [
    'work that is over is sent out with other work',
    'workshop',
    'WorkorderBuild/AgainBuildBatch',
    [{ id: 7001, builderUser: '4' }],
    [
      { id: 7001, builderUser: '4' },
      { id: 7255, builderUser: '4' },
    ],
  ],
  ['two people are one', 'workshop', 'Procure/Add', purchase, { userId: '6,7' }],
  [
    'somebody is less than nobody',
    'workshop',
    'WorkOrder/SaveTotalOrderInfo',
    { ...order, itemlist: [labour] },
    { receiveUser: -2 },
  ],
  ['endless goods are bought', 'workshop', 'Procure/Add', purchase, { itemlist: [{ ...bought, number: 'Infinity' }] }],
  ['a day has a tail', 'workshop', 'Procure/Add', purchase, { procureTime: `${at}<img src=x>` }],
  [
    'another shop’s customer owes the bill',
    'workshop',
    'BakPay/AddSell',
    bill({}),
    { ...cash(200.3), gzPrice: 100, gzUserId: 345, hkTime: at },
  ],
  [
    'a bill is paid with a negative amount',
    'workshop',
    'BakPay/AddSell',
    bill({}),
    {
      itemlist: [
        { skPrice: 400.3, sktype: 1 },
        { skPrice: -100, sktype: 1 },
      ],
    },
  ],
  [
    'another firm’s customer is named',
    'head office',
    'AppCargo/AddAppCargo',
    cargo,
    { cooperationId: 99, proportion: '0/100', driverPrice: 1000 },
  ],
  [
    'a share is less than nothing',
    'head office',
    'AppCargo/AddAppCargo',
    cargo,
    { cooperationId: 31, proportion: '150/-50', driverPrice: 1000 },
  ],
  ['a way is less than nothing', 'head office', 'AppCargo/AddAppCargo', cargo, { distance: -5 }],
  ['a freight is written as a power', 'head office', 'AppCargo/AddAppCargo', cargo, { price: '1e3' }],
  ['a fee is written as a power', 'head office', 'AppCargo/AddAppCargo', cargo, { messageMoney: '1e2' }],
  ['a payment is written as a power', 'head office', 'AppMeet/payment', { id: [801], ...paid }, { amount: '1e0' }],
  [
    'a receipt is written in hex',
    'head office',
    'AppReceiptYS/AddReceiptYSys',
    { id: 1102, ...paid },
    { amount: '0x1' },
  ],
])('refused, and nothing has changed: %s', async (_, who, path, good, forged) => {
  // This and the unit below are set up before the snapshot, as both books are part of it.
  backend.find(parts, FOREIGN_PART)!.companyId = 4
  // Unit 99 really exists but belongs to company 9, so naming it isn't refused merely as an
  // unknown id.
  backend.rows(units).push({ ...backend.rows(units)[0]!, id: 99, companyId: 9 })
  const route = `POST /${who === 'workshop' ? 'workshop' : 'fleet'}/api/${path}`
  const before = all()
  // The merge is shallow: a forged itemlist replaces the whole list while the other fields stay
  // valid. An array is sent as it is, since spreading it would give an object with the keys 0 and
  // 1.
  const sent = Array.isArray(forged) ? forged : { ...good, ...forged }
  // Stricter than above: a 200 with null won't do, the refusal needs status 500 and a message.
  expect(await ask(who, route, sent)).toMatchObject({ status: 500, message: expect.any(String) })
  expect(all()).toBe(before)
  // Sent last and to the same backend, so it also shows that the refused attempt left nothing
  // behind that blocks the valid one.
  expect(await ask(who, route, good)).toMatchObject({ status: 200 })
})
