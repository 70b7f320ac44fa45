/*
 * Follows one renewal from the choice of the car to the new contract in the backend. The form
 * takes customer, first day and payment day from the old contract, and the test then moves the
 * start to see what depends on it.
 */
import { expect, test } from 'vitest'
import { contracts } from '#backend/fleet/contracts/contracts'
import { cars } from '#backend/fleet/vehicles/cars'
import { openPage } from '#tests/openPage'
import type { Renewal } from '../../api/contracts'

test('a renewal goes on from the old contract’s last day, for the same car and customer', async () => {
  const app = await openPage('qm/pages/contractInfo/renewal', { as: 'fleet' })
  // Until a car is chosen there is no contract to renew, hence no button.
  expect(app.text()).not.toContain('提交')
  await app.tap('车牌')
  await app.tap(app.backend.find(cars, 3)!.carNumber)
  const old = app.backend.find(contracts, 3)!
  expect(app.text()).toContain(`客户 王磊`)
  expect(app.text()).toContain(`开始日期 ${old.endTime}`)
  // Takes the day out of the date and drops a leading zero: a last day that ends in -25 gives
  // payment day 25.
  expect(app.text()).toContain(`缴款日 ${Number(old.endTime.slice(8))}`)
  await app.choose('结束日期')
  await app.tap('添加收款项')
  await app.choose('款项类型', '租金')
  await app.choose('付款方式', '季付')
  await app.type('金额', '7200')
  await app.tap('提交')
  // The payment item was added before the start moves, so its number of instalments has to be
  // worked out anew and not kept from when it was entered.
  await app.choose('开始日期', '2027', '06') // half a year later: two quarters instead of four
  await app.tap('提交')
  expect(app.text()).toContain('续约成功')
  expect(app.sent('AppContractInfo/Renewal')).toHaveLength(1)
  const sent = app.sent('AppContractInfo/Renewal')[0]!.body as Renewal
  expect(sent).toMatchObject({ contractId: 3, contractType: 2, startTime: '2027-06-25', contractEndTime: old.endTime })
  expect(sent.payItem).toMatchObject([{ type: 1, payMethod: 4, stage: 2, amount: 7200 }])
  // The old contract ends with the renewal, and the new one, first among the rows, points back to
  // it.
  expect(old.signStatus).toBe(2)
  expect(app.backend.rows(contracts)[0]).toMatchObject({ carId: 3, customerId: 3, signStatus: 1, renewedFrom: 3 })
})
