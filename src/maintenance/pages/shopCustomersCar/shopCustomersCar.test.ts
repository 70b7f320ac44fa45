/*
 * Searches the list of cars and follows a tap to where it leads: to the car's details, to the
 * customer's record if there is no car, or back into an order that asked for one. Rights decide
 * whether the record opens at all.
 */
import { expect, test } from 'vitest'
import { openPage } from '#tests/openPage'

const LIST = 'maintenance/pages/shopCustomersCar/shopCustomersCar'

test('a car opens what is known of it, a customer without one their record', async () => {
  const app = await openPage(`${LIST}?customName=${encodeURIComponent('鹏程绿运')}`, { as: 'workshop' })
  expect(app.all('.record-card')).toHaveLength(5)
  // The third card, counted from 0, is car 503.
  await app.tap('.record-card', 2)
  expect([app.route(), app.query()]).toEqual([
    'maintenance/pages/shopCustomersCar/detail',
    { customersId: '301', customersCarId: '503' },
  ])

  await app.back()
  const before = app.sent('QueryMeetCarinfoList').length
  // Three inputs in quick succession may cause one request only, counted against the number
  // before.
  for (const text of ['新', '新港', '新港供']) await app.type('客户名称', text)
  await app.wait(500)
  expect(app.sent('QueryMeetCarinfoList')).toHaveLength(before + 1)
  await app.tap('新港供应链')
  expect([app.route(), app.query()]).toEqual([
    'maintenance/pages/shopCustomersCar/edit',
    { customersId: '308', customersCarId: '' },
  ])
})

test('whoever may not change customers hears so', async () => {
  const app = await openPage(`${LIST}?customName=${encodeURIComponent('新港')}`, { as: 'workshop 施工员' })
  await app.tap('新港供应链')
  expect(app.text()).toContain('无权限访问')
  // The refusal is shown on the list itself, without leaving it.
  expect(app.route()).toBe(LIST)
})

test('an order takes the car that is tapped, and keeps its own when none is', async () => {
  const app = await openPage('maintenance/pages/workOrder/add', { as: 'workshop' })
  await app.tap('查找车辆')
  await app.tap('.record-card', 1)
  const plate = app.find('.car-section strong')!.textContent!
  expect(plate).toMatch(/^粤BD/)
  await app.tap('更换')
  // Stepping back gives no answer, so the order keeps the plate it had.
  await app.back()
  expect(app.find('.car-section strong')!.textContent).toBe(plate)
})
