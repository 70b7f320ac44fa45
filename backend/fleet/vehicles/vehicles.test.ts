/*
 * Exercises the vehicle calls from outside, through backend.fetch with a signed-in member, and
 * checks the replies rather than the functions behind them. Every test starts with a new backend,
 * so it may add, edit and delete freely. The expectations lean on the seeded records: vehicle 1
 * has plenty of everything, vehicle CARS has nothing, and some inspections have lapsed.
 */
import { beforeEach, expect, test } from 'vitest'
import { createBackend, type Backend } from '../../index.ts'
import { dayFromNow, today } from '../../time.ts'
import { customers } from '../contracts/customers.ts'
import { staff } from '../organisation/staff.ts'
import { cars, CARS } from './cars.ts'

let backend: Backend
// oxlint-disable-next-line typescript/no-explicit-any -- replies differ by call
let asManager: (path: string, body?: unknown) => Promise<{ status: number; message: string; data: any }>
// The order matters: caller signs in on the current backend, so the backend has to be replaced
// first. A caller kept from an earlier test would hold a token of another world.
beforeEach(() => {
  backend = createBackend({ print: () => {} })
  asManager = caller(1002)
})
/**
 * Signs in once and returns a function that posts JSON with that token. It resolves to the parsed
 * body, so the status checked in these tests is the one inside the reply, not the HTTP status.
 */
const caller = (userId: number) => {
  const headers = { Authorization: `Bearer ${backend.signIn(userId).access_token}` }
  return async (path: string, body: unknown = {}) =>
    (
      await backend.fetch(
        new Request(`http://localhost/fleet/api/${path}`, { method: 'POST', headers, body: JSON.stringify(body) }),
      )
    ).json()
}
const file = async (id: number) => (await asManager('AppCarinfo/GetDetail', { id })).data
/**
 * A page large enough to hold every seeded row, so that a missing row means it was filtered out
 * and not that it sits on page two.
 */
const all = { pageIndex: 1, pageSize: 1000 }

test('a first vehicle with a full life, a last one with nothing', async () => {
  const filter = (carId: number) => ({ ...all, carId, pageSize: 50 })
  const lists = [
    'AppCarPhoto/GetAppCarPhotoList',
    'AppCarInsure/GetCarInsureList',
    'AppCarCheckup/GetCarCheckupList',
    'AppCarUphold/GetCarUpholdList',
    'AppCarAccident/GetCarAccidentList',
    'AppCarTrailer/GetrailerList',
    'AppCarViolation/GetViolationList',
  ]
  for (const path of lists) {
    // The path is passed as the message, so a failure tells which of the seven lists is short.
    expect((await asManager(path, filter(1))).data.data.length, path).toBeGreaterThan(1)
    expect((await asManager(path, filter(CARS))).data.data, path).toEqual([])
  }
  expect(await file(1)).toMatchObject({ rentingStatus: 1, fullName: '黄建军' })
  expect(await file(CARS)).toMatchObject({ rentingStatus: 0, insureEndTime: '', nextCheckTime: '', deviceId: 0 })
})

test('a vehicle that is added begins without records', async () => {
  // The names are borrowed from an existing vehicle so that the new one refers to a company and
  // model that exist.
  const { companyId, fleetCompanyId, cdName, model, modelName } = await file(1)
  const names = { companyId, fleetCompanyId, cdName, model, modelName }
  const { data: id } = await asManager('AppCarinfo/Add', { ...names, carNumber: '粤B12345', carType: 1 })
  expect(await file(id)).toMatchObject({ carNumber: '粤B12345', insureEndTime: '', nextCheckTime: '' })
})

test('an inspection that is renewed is no longer due, and the vehicle says so', async () => {
  // Takes the first row, which has to be one already lapsed for the check on nextCheckTime to
  // hold; the seeds have vehicle 6 a week overdue.
  const [due] = (await asManager('AppCarinfo/CarInfoCheckupListDq', all)).data.data
  const record = (await asManager('AppCarCheckup/GetDetail', { id: due.id })).data
  expect(record.nextCheckTime < today()).toBe(true)
  const nextCheckTime = dayFromNow(365)
  // Both days move. The new next day must be later than checkTime, and today against a year ahead
  // meets that.
  await asManager('AppCarCheckup/Edit', { ...record, checkTime: today(), nextCheckTime })
  const after = (await asManager('AppCarinfo/CarInfoCheckupListDq', all)).data.data
  expect(after.map(({ id }: { id: number }) => id)).not.toContain(due.id)
  // The vehicle's own file has to show the new day too, not just the due list.
  expect((await file(record.carId)).nextCheckTime).toBe(nextCheckTime)
})

test('a record names one vehicle: a plate beside the id of another is refused', async () => {
  const [one, other] = [await file(35), await file(36)]
  const order = {
    carId: one.id,
    carNumber: other.carNumber,
    upholdFactory: '周记新能源维修',
    repairTime: today(),
    itemList: [],
  }
  expect(await asManager('AppCarUphold/Add', order)).toMatchObject({ status: 500, data: null })
  // JSON.stringify drops an undefined carId, so the plate alone names the vehicle, and the order
  // lands on 36.
  const { data: id } = await asManager('AppCarUphold/Add', { ...order, carId: undefined })
  expect((await asManager('AppCarUphold/GetDetail', { id })).data).toMatchObject({ carId: 36, status: '1' })
})

test('several policies are kept together or not at all', async () => {
  // The last seeded vehicle has no policies, so the counts below start from 0.
  const { id: carId, carNumber } = await file(CARS)
  const policy = (insureType: number, insureEndTime: string) => ({
    carId,
    carNumber,
    insureType,
    insureStartTime: today(),
    insureEndTime,
  })
  const kept = async () => (await asManager('AppCarInsure/GetCarInsureList', { ...all, carId })).data.count
  // The valid policy stands first on purpose: if rows were stored as they are checked, it would
  // remain and the count would be 1. The second fails because it ends on the day it starts.
  const bad = [policy(1, dayFromNow(365)), policy(2, today())]
  expect((await asManager('AppCarInsure/Addnew', bad)).message).toBe('保险到期日必须大于保险起始日')
  expect(await kept()).toBe(0)
  await asManager(
    'AppCarInsure/Addnew',
    [1, 2, 3].map(type => policy(type, dayFromNow(365))),
  )
  expect(await kept()).toBe(3)
})

test('a disposed vehicle leaves the fleet, and is back when that is revoked', async () => {
  // Vehicle 56 is seeded outside the departed ones and is free to begin with, as the last line of
  // the test expects it to be again.
  const { id: carId, carNumber } = await file(56)
  const isFree = async () =>
    (await asManager('AppCarinfo/GetCarinfoList', { ...all, rentingStatus: '0' })).data.data.some(
      (row: { id: number }) => row.id === carId,
    )
  const { data: id } = await asManager('AppCarHand/Add', { carId, carNumber, handleType: 1, handleTime: today() })
  // The list of free vehicles and the status in the file are checked side by side, as both must
  // follow the disposal.
  expect([await isFree(), (await file(carId)).rentingStatus]).toEqual([false, 2])
  await asManager('AppCarHand/Delete', { id, carId })
  expect([await isFree(), (await file(carId)).rentingStatus]).toEqual([true, 0])
})

test('what belongs to another company does not exist, and a missing right is refused', async () => {
  const me = backend.find(staff, 1)!
  // Changes the stored staff row directly, which takes effect on the next call without signing in
  // again. The steps below depend on it.
  me.dataAuthority = '2'
  const theirs = backend.rows(cars).find(({ fleetCompanyId }) => fleetCompanyId === 3)!
  // Another company's vehicle gets the same message as a deleted one, so the reply does not reveal
  // that it exists. A list just comes back empty.
  expect((await asManager('AppCarinfo/GetDetail', { id: theirs.id })).message).toBe('该车辆不存在或已被删除')
  expect((await asManager('AppCarinfo/Edit', { id: theirs.id, colour: '红色' })).status).toBe(500)
  expect((await asManager('AppCarInsure/GetCarInsureList', { ...all, carId: theirs.id })).data.data).toEqual([])
  // The vehicle is visible here; what is refused is moving it to company 3.
  expect((await asManager('AppCarinfo/Edit', { id: 1, fleetCompanyId: 3 })).message).toBe('无权限访问')
  // A driver of another company is treated as missing, even though id and name match a real
  // customer.
  const driver = backend.rows(customers).find(({ companyId }) => companyId === 3)!
  const { carNumber } = backend.find(cars, 1)!
  const accident = { carId: 1, carNumber, bedangerTime: today(), driverId: driver.id, fullName: driver.fullName }
  expect((await asManager('AppCarAccident/Add', accident)).message).toBe('该司机不存在或已被删除')

  me.jobId = 23 // sales may look, not write
  expect(await asManager('AppCarinfo/Edit', { id: 1, colour: '红色' })).toMatchObject({ status: 403 })
  // A different member, signed in the same way, is refused even for reading.
  expect(await caller(1001)('AppCarinfo/GetDetail', { id: 1 })).toMatchObject({ status: 403 })
})

test('a typed amount that is no number is refused, never kept as 0', async () => {
  const record = (await asManager('AppCarAccident/GetDetail', { id: 1 })).data
  expect((await asManager('AppCarAccident/Edit', { ...record, lossAmount: '12a' })).message).toBe('请输入正确的数字')
  // Compares the whole record, so a partial save of the other fields would fail the test as well.
  expect((await asManager('AppCarAccident/GetDetail', { id: 1 })).data).toEqual(record)
})
