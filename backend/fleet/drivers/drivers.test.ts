/*
 * Runs the driver calls against whole backends: binding a member to a driver, losing that binding,
 * what a driver may see, and signing an agreement. Each test creates its own backend, because the
 * tests change its rows directly. Requests go through member, which signs a user in and posts with
 * their token, while expected values are read straight from the backend's collections.
 */
import { expect, test } from 'vitest'
import { encryptDES } from '@/utils/cipher'
import { users } from '../../catalogue/users.ts'
import { smsCodes } from '../../content/account.ts'
import { createBackend, type Backend } from '../../index.ts'
import { nextDue } from '../contracts/signInfo.ts'
import { contracts } from '../contracts/contracts.ts'
import { customers } from '../contracts/customers.ts'
import { dueItems, itemsOf } from '../money/receivables.ts'

const [MEMBER, DRIVER, MANAGER] = [1001, 1003, 1002]
const silent = () => createBackend({ print: () => {} })

/**
 * The token is fetched once and names the user only, so a test can change that user's
 * bindQmDriverId later and keep using the same function.
 */
function member(backend: Backend, userId: number) {
  const headers = { Authorization: `Bearer ${backend.signIn(userId).access_token}` }
  return async (path: string, body: object = {}) => {
    const init = { method: 'POST', headers, body: JSON.stringify(body) }
    return (await backend.fetch(new Request(`http://localhost${path}`, init))).json()
  }
}
/**
 * The steps of binding in their usual order: search proves the phone, signIn opens the chosen
 * driver, and bind stores the choice.
 */
const enter = (call: ReturnType<typeof member>) => ({
  search: (phone: string, code: string) => call('/fleet/api/AppAuth/driverSeachBind', { phone, code }),
  signIn: (driverId: number) => call('/fleet/api/AppAuth/AccessDiriverToken', { driverId }),
  bind: (bindQmDriverId: number) => call('/api/app/User/BindQmDriverId', { bindQmDriverId }),
})

test('a member becomes only the driver whose phone they hold', async () => {
  const backend = silent()
  const call = member(backend, MEMBER)
  const { search, signIn, bind } = enter(call)
  // Fleet calls refuse with status 500, but bind goes to the content backend, which refuses with
  // code 1.
  const refusal = { status: 500, data: null }
  // The route decrypts the number before it uses it, so it has to be sent encrypted.
  await call('/fleet/api/AppAuth/SendCodeNew', { tel: encryptDES('19900000001', 'yzm') })
  const { code } = backend.rows(smsCodes)[0]!

  // A wrong code, and then the right code with another phone, both leave the member without proof,
  // so driver 4 is refused in both calls that follow.
  expect(await search('19900000001', '000000')).toMatchObject(refusal)
  expect(await search('19900000003', code)).toMatchObject(refusal)
  expect(await signIn(4)).toMatchObject(refusal)
  expect(await bind(4)).toMatchObject({ code: 1 })

  const found = await search('19900000001', code)
  expect(found.data).toEqual([
    { driverId: 4, companyName: '鹏程绿运广州分公司' },
    { driverId: 11, companyName: '鹏程绿运深圳分公司' },
  ])
  // Driver 1 isn't among the two found, so a proof for one phone opens nobody else.
  expect(await signIn(1)).toMatchObject(refusal)
  expect(await bind(1)).toMatchObject({ code: 1 })
  // Back from the choice of the company the same code is sent again, and is good until the binding is done.
  expect((await search('19900000001', code)).data).toHaveLength(2)
  // This works before the binding because the search left a proof.
  expect(await signIn(11)).toMatchObject({ status: 200, data: { driverId: 11, fullName: '陈国栋（个体）' } })
  expect(await bind(11)).toMatchObject({ code: 0 })
  // Binding has used up the code and the proof. Driver 11 still gets in through the stored
  // binding, while driver 4, found by the same search, no longer does.
  expect(await search('19900000001', code)).toMatchObject(refusal)
  expect(await signIn(11)).toMatchObject({ status: 200 })
  expect(await signIn(4)).toMatchObject(refusal)
})

test('a driver whom the company deletes is nobody’s any more, and the next with their id isn’t either', async () => {
  const backend = silent()
  // The id has to be the highest one, because the test relies on the next driver added getting it
  // again.
  const id = backend.rows(customers).length
  backend.find(users, MEMBER)!.bindQmDriverId = id
  const manager = member(backend, MANAGER)
  const driver = member(backend, MEMBER)
  expect(await driver('/fleet/api/DriverCenter/GetCarNum')).toMatchObject({ status: 200 })
  expect(await manager('/fleet/api/AppSjDriver/Delete', { id })).toMatchObject({ status: 200 })
  const fleet = { companyId: 1, cdName: '宝安城配一队', driverType: '1' }
  const next = { fullName: '新来的', cardNo: '440301199003077654', phone: '13800001234', ...fleet }
  // The returned id equals the deleted one; without that, the refusals below would prove nothing
  // about reuse.
  expect(await manager('/fleet/api/AppSjDriver/Add', next)).toMatchObject({ status: 200, data: id })
  expect(await driver('/fleet/api/DriverCenter/GetCarNum')).toMatchObject({ status: 403 })
  expect(await enter(driver).signIn(id)).toMatchObject({ status: 500 })
})

test('drivers see what their company sees of them, and nothing of each other', async () => {
  const backend = silent()
  const driver = backend.find(users, DRIVER)!
  const call = member(backend, DRIVER)
  const ask = async (name: string, body = {}) => (await call(`/fleet/api/DriverCenter/${name}`, body)).data
  // The office view sees every company, so filtering it by driver gives the list that driver
  // should get.
  const office = dueItems({ ...backend, sees: () => true })
  // The page is large enough to hold all of a driver's items, so the lists can be compared whole.
  const whole = { pageIndex: 1, pageSize: 2000 }

  // 60 had the contract that 8 has now.
  for (const id of [1, 2, 8, 11, 29, 60]) {
    // The stored user is changed in place, and the next request already acts as this driver.
    driver.bindQmDriverId = id
    const own = office.filter(item => item.driverId === id)
    const { data: due } = await ask('GetRepaymentList', whole)
    expect(due.map((row: { id: number }) => row.id)).toEqual(own.map(item => item.id))
    expect((await ask('GetCarNum')).yfAmount).toBe(own.reduce((sum, item) => sum + item.dsAmount, 0))
    const paid = (await ask('GetDriverPayRentList', whole)).data.map((row: { id: number }) => row.id)
    const all = itemsOf(backend, backend.rows(contracts)).filter(item => item.driverId === id)
    expect(paid).toEqual(all.map(item => item.id))
    // Two empty lists would also be equal, so each driver must have something to compare.
    expect(paid.length).toBeGreaterThan(0)
  }

  driver.bindQmDriverId = 1
  // Bound as driver 1, the member asks for an item of driver 2 and tries to sign for contract 2;
  // both have to fail.
  const others = office.find(item => item.driverId === 2)!
  const agreement = { contractId: 2, contractPayitemId: 1, signUserId: '2088', periodType: 'MONTH', period: 1 }
  for (const [path, body] of [
    ['DriverCenter/GetRepaymentDetail', { id: others.id }],
    ['UserAgreementSign/Add', agreement],
  ] as const)
    expect(await call(`/fleet/api/${path}`, body)).toMatchObject({ status: 500, data: null })
  // Appointment 3 is among the rows every backend starts with and belongs to driver 1, so driver 2
  // is told it doesn't exist.
  driver.bindQmDriverId = 2
  for (const name of ['GetAppointmentDetail', 'DelAppointment'])
    expect(await call(`/fleet/api/DriverCenter/${name}`, { id: 3 })).toMatchObject({ message: '没有这个预约' })
})

test('an agreement pays what the contract says, and only once', async () => {
  const backend = silent()
  const call = member(backend, DRIVER)
  const contract = backend.find(contracts, 1)!
  const { id, type, amount, stage } = contract.item[0]!
  // sent comes last, so each call below changes just the fields it names and leaves the rest
  // valid.
  const add = (sent: object) =>
    call('/fleet/api/UserAgreementSign/Add', {
      ...{ contractId: 1, contractPayitemId: id, signUserId: '2088', periodType: 'MONTH', period: 1 },
      ...{ executeTime: nextDue(backend, contract, type), singleAmount: String(amount), totalPayments: stage, ...sent },
    })
  expect(await add({ singleAmount: '0.01' })).toMatchObject({ status: 500 })
  expect(await add({ totalPayments: 1 })).toMatchObject({ status: 500 })
  // Ids sent as text are accepted as well.
  const { data: link } = await add({ contractId: '1', contractPayitemId: String(id) })
  // Posting to the link completes the signing; only then does a second agreement for the same item
  // count as a repeat.
  await backend.fetch(new Request(link, { method: 'POST' }))
  expect(await add({})).toMatchObject({ message: '该费用已签约代扣' })
})
