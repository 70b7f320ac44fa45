/*
 * Pins the money rules with worked figures: which amounts each page adds up, how a freight is
 * divided between company and driver, and what a distance is estimated at. The functions are pure,
 * so the cases need no setup.
 */
import { expect, test } from 'vitest'
import {
  cargoPrice,
  driverIncome,
  estimate,
  hallPrice,
  netFreight,
  otherPart,
  otherShare,
  sharesOf,
  splitFreight,
  stillDue,
  totalFreight,
  wholeFreight,
} from './sums'

test('each page shows a total of its own', () => {
  // Whole freight 100 + 10 + 5 = 115, with the service price 135; the driver gets 70.1 + 20 =
  // 90.1.
  const cargo = { cargoMode: 0, allPrice: 100, messageMoney: 10, depositMoney: 5, servicePrice: 20, price: 70.1 }
  // Mode 2 ignores who reads: both see 100 + 20 + 30 = 150, and the hall shows `allPrice` alone.
  const dispatch = { cargoMode: 2, allPrice: 100, messageMoney: 20, depositMoney: 30, servicePrice: 0, price: 60 }
  expect([wholeFreight(cargo), cargoPrice(cargo), driverIncome(cargo), hallPrice(cargo)]).toEqual([
    115, 135, 90.1, 90.1,
  ])
  expect([totalFreight(cargo, true), totalFreight(cargo, false)]).toEqual([90.1, 135])
  expect([hallPrice(dispatch), totalFreight(dispatch, true), totalFreight(dispatch, false)]).toEqual([100, 150, 150])
  // Plain floats would give 0.30000000000000004; typed strings count as numbers.
  expect(driverIncome({ price: 0.1, servicePrice: '0.2' })).toBe(0.3)
  expect(hallPrice({ price: 80, servicePrice: null })).toBe(80)
})

test('a freight is split to the cent, without what the driver has paid in advance', () => {
  const typed = { price: '1000', depositMoney: '100', messageMoney: 50 }
  expect(splitFreight(1000, 60)).toEqual({ comPanyPrice: 600, driverPrice: 400 })
  // 1000 - 100 - 50 leaves 850, and 60 % of that is 510.
  expect(splitFreight(netFreight(typed), 60)).toEqual({ comPanyPrice: 510, driverPrice: 340 })
  // 33.30333 is rounded to 33.3 and the driver gets the rest, so both parts still add up to
  // 100.01.
  expect(splitFreight(100.01, 33.3)).toEqual({ comPanyPrice: 33.3, driverPrice: 66.71 })
  expect([otherPart(1000, 333.333), otherPart(netFreight(typed), 510)]).toEqual([666.67, 340])
  expect([sharesOf('60/40'), sharesOf(''), otherShare(33.3), otherShare('')]).toEqual([[60, 40], [0, 0], 66.7, 100])
  expect(stillDue(1000, 400.1)).toBe(599.9)
})

// Up to and including 5 km the price is flat; beyond that each km adds 3, so 12.34 km cost 30 +
// 7.34 × 3 = 52.02.
test.each([
  [3, 30],
  [5, 30],
  [5.01, 30.03],
  [12.34, 52.02],
])('%d km are estimated at %d yuan', (km, yuan) => expect(estimate(km)).toBe(yuan))
