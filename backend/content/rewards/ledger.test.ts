/*
 * Tests the ledger's promises: no balance below zero, and one reward for a full week of check-ins.
 * The first test reads the seeded entries directly, the second goes through the routes while the
 * clock moves on.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { users } from '../../catalogue/users.ts'
import { createBackend, type Backend } from '../../index.ts'
import { balanceOf, book, counts, entries } from './ledger.ts'

let backend: Backend
beforeEach(() => {
  vi.useFakeTimers({ now: new Date('2026-05-08T09:59:00') })
  backend = createBackend({ print: () => {} })
})
afterEach(() => void vi.useRealTimers())

async function ask(path: string, id = 1001) {
  const headers = { Authorization: `Bearer ${backend.signIn(id).access_token}` }
  return (await backend.fetch(new Request(`http://localhost/api/PromoteCenter/${path}`, { headers }))).json()
}

test('nobody ever had less than nothing, and nobody can spend more than they have', () => {
  const low = backend.rows(users).flatMap(({ id }) =>
    (['money', 'points', 'credit'] as const).filter(of => {
      // Entries stand latest first, so they are reversed to add up from the oldest. `filter` has
      // made a new array, which leaves the collection's order alone. The -0.001 allows for
      // rounding in sums of fractions.
      const own = backend.rows(entries).filter(each => each.userId === id && each.of === of && counts(each))
      let sum = 0
      return own.reverse().some(({ amount }) => (sum += amount) < -0.001)
    }),
  )
  expect(low).toEqual([])
  expect(balanceOf(backend, 1001, 'money')).toBe(36.5)
  // One cent more than the 36.5 there is.
  expect(() => book(backend, 1001, { of: 'money', amount: -36.51, remarks: '提现' })).toThrow()
})

test('day seven brings 3 yuan once; then, and after a gap, a new week begins', async () => {
  const days = async () => (await ask('GetSinginkInfo')).data.length
  expect(await days()).toBe(6)
  expect(await ask('Singin')).toMatchObject({ res: true })
  expect(await ask('Singin')).toMatchObject({ res: false, msg: '今天已签到！' })
  // Six seeded days and today make 7, and 36.5 + 3 = 39.5; the refused second try added nothing.
  expect([await days(), balanceOf(backend, 1001, 'money')]).toEqual([7, 39.5])

  vi.setSystemTime(new Date('2026-05-09T00:10:00'))
  expect(await days()).toBe(0)
  await ask('Singin')
  expect([await days(), balanceOf(backend, 1001, 'money')]).toEqual([1, 39.5])
  // A day was left out, so the week begun before counts no more.
  vi.setSystemTime(new Date('2026-05-11T08:00:00'))
  expect(await days()).toBe(0)
})
