/*
 * Checks the parking waiver through the backend's HTTP interface, with seeded charges of member
 * 1001. The two stations get the same parking note, so only their source can explain the different
 * answers. A last request with another plate shows that the order number alone is not enough.
 */
import { expect, test } from 'vitest'
import { createBackend } from '../../index.ts'
import { charges, placeOf } from './charges.ts'

test("parking is free for the car that has charged at 小桔's, and for no other", async () => {
  const backend = createBackend({ print: () => {} })
  const headers = { Authorization: `Bearer ${backend.signIn(1001).access_token}` }
  const ask = async (body: object) => {
    const request = new Request('http://localhost/api/ElectricPile/ParkingFree', {
      method: 'POST',
      headers,
      body: JSON.stringify(body),
    })
    return (await (await backend.fetch(request)).json()).data
  }
  // The seed must hold a paid charge of this member at a station of each source, or the test fails
  // here.
  const paid = (source: number) =>
    backend
      .rows(charges)
      .find(one => one.userId === 1001 && one.paid && placeOf(backend, one).station.source === source)!
  const [own, theirs] = [paid(2), paid(4)]
  for (const order of [own, theirs]) placeOf(backend, order).station.parkFee = '充电车辆免费停车2小时'
  expect(await ask(theirs)).toMatchObject({ ret: 0, decryptData: { waiverStatus: 1, duration: 2 } })
  expect(await ask(own)).toMatchObject({ ret: 0, decryptData: { waiverStatus: 0 } })
  expect(await ask({ ...theirs, carNumber: '粤B00000' })).toMatchObject({ ret: -1 })
})
