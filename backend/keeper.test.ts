/*
 * Tests keeper with a small booking collection and a hand-made caller who sees company 1 and gets
 * pages of one row. Both tests share one world, and the second counts the row that the first
 * added, so they must run in order.
 */
import { expect, test } from 'vitest'
import { keeper, type Clerk } from './keeper'
import { must } from './replies'
import { collection, createWorld } from './world'

interface Booking {
  id: number
  companyId: number
  phone: string
  seats: number
  time: string
}
const bookings = collection<Booking>('id', () => [
  { id: 1, companyId: 1, phone: '13800000001', seats: 2, time: '2026-01-02' },
  { id: 2, companyId: 2, phone: '13800000002', seats: 2, time: '2026-01-03' },
  { id: 3, companyId: 1, phone: '13800000003', seats: 2, time: '2026-01-04' },
])
const booking = keeper({
  of: bookings,
  name: '预约单',
  blank: { phone: '', seats: 1, time: '' },
  // Company comes from the stored row, or is 1 for a new one, and never from the body.
  own: (_: Clerk, before) => ({ companyId: before?.companyId ?? 1 }),
  time: 'time',
  check: ({ phone }) => must(phone, '手机号不能为空'),
})

const world = createWorld()
/**
 * The first part of the URL's path is what tells the backends apart.
 */
const call = (backend: string, body: object): Clerk => ({
  ...world,
  ...{ body: body as Clerk['body'], query: {}, request: new Request(`http://local/${backend}/api/Booking`) },
  page: rows => rows.slice(0, 1),
  sees: row => row?.companyId === 1,
})

test('a clerk keeps the records of their company, and finds no others', () => {
  // The body asks for company 2, yet the stored row has company 1, with seats and time filled from
  // blank.
  const { data: id } = booking.add(call('fleet', { phone: '13800000004', companyId: 2 }))
  expect(world.find(bookings, id)).toEqual({ id: 4, companyId: 1, phone: '13800000004', seats: 1, time: '' })
  // Seats sent as text are stored as a number, and the phone that was not sent is kept.
  booking.edit(call('fleet', { id: 1, seats: '3' }))
  expect(world.find(bookings, 1)).toMatchObject({ phone: '13800000001', seats: 3 })
  expect(() => booking.edit(call('fleet', { id: 1, phone: null }))).toThrow('手机号不能为空')
  for (const refused of [booking.edit, booking.remove, booking.detail])
    expect(() => refused(call('fleet', { id: 2 }))).toThrow('该预约单不存在或已被删除')
  // The page holds the booking with the latest time, while count covers all three visible rows: 1,
  // 3 and the added 4.
  expect(booking.list(call('fleet', {})).data).toEqual({ data: [expect.objectContaining({ id: 3 })], count: 3 })
})

test('the workshop counts its rows under another name', () => {
  expect(booking.list(call('workshop', {})).data).toMatchObject({ totalcount: 3 })
})
