/*
 * Checks the dictionary getters against a simulated backend: one fetch for all codes, expiry,
 * order, a retry after a failure and an answer that comes too late. Opening a page comes first in
 * each test, then the getters read and fill the store. What went over the wire is read from
 * `app.sent`, while `app.fail` and `app.hold` make a call fail or wait.
 */
import { expect, test, vi } from 'vitest'
import { dictionary } from '#backend/fleet/organisation/dictionary'
import { openPage } from '#tests/openPage'
import { openWith } from '#tests/openWith'
import { useStore } from '.'
import { getQmCategory, getQmCategoryListObj, useQmCategory } from './dictionaries'

const MANAGER = 1002
/**
 * The place of each pair becomes its `sort`, so the arguments stand in the order that the backend
 * gives.
 */
const withCodes = (...codes: [value: string, name: string][]) => ({
  user: MANAGER,
  prepare: ({ rows }: { rows: (of: typeof dictionary) => object[] }) =>
    void rows(dictionary).push(
      ...codes.map(([dicValue, dicName], sort) => ({ id: 900 + sort, categoryCode: 'Trial', dicValue, dicName, sort })),
    ),
})

test('dictionaries are fetched once for all codes, and again when they are two hours old', async () => {
  const app = await openPage('pages/home/home', { user: MANAGER })
  const [, insurances] = await Promise.all([getQmCategory('driver_licence'), getQmCategory('insureType')])
  expect(insurances).toMatchObject({ 1: '交强险', 5: '货物险' })
  expect(app.sent('QueryCategoryDetailList')).toHaveLength(1)
  // One millisecond past `GOOD_FOR`: at exactly 7,200,000 the kept words would still do.
  vi.setSystemTime(Date.now() + 7_200_001)
  await getQmCategory('insureType')
  expect(app.sent('QueryCategoryDetailList')).toHaveLength(2)
  // Comes after the count, because a code that isn't there sets off another fetch.
  expect(await getQmCategory('no such code')).toEqual({})
})

test('entries keep their own codes and the order that the backend gives them', async () => {
  await openPage('pages/home/home', withCodes(['7', '已退'], ['0', '未退'], ['02', '部分退']))
  // An object puts whole-number keys such as '0' and '7' first, in ascending order, so only the
  // list below can prove the backend's order.
  expect(await getQmCategory('Trial')).toEqual({ '0': '未退', '7': '已退', '02': '部分退' })
  expect(await getQmCategoryListObj('Trial')).toEqual([
    { value: '7', text: '已退' },
    { value: '0', text: '未退' },
    { value: '02', text: '部分退' },
  ])
})

test('a page draws the words as soon as they are there, and asks again when it shows after a failure', async () => {
  const app = await openWith(
    () => {
      const states = useQmCategory('Trial')
      return () => `状态：${states.names['0'] ?? '–'} / ${states.choices.length}`
    },
    withCodes(['0', '未退']),
  )
  expect(app.text()).toContain('状态：未退 / 1')
  useStore().RemoveQmCategory()
  app.fail('QueryCategoryDetailList')
  await app.leaveAndReturn()
  expect(app.text()).toContain('状态：– / 0')
  await app.leaveAndReturn()
  expect(app.text()).toContain('状态：未退 / 1')
})

test('words of a company that has been left meanwhile are not kept', async () => {
  const app = await openPage('pages/home/home', { user: MANAGER })
  const answer = app.hold('QueryCategoryDetailList')
  const asked = getQmCategory('insureType')
  // Puts a new empty object in the store, so `fetchAll` no longer finds the one that it started
  // from and skips `keep`.
  useStore().RemoveQmCategory()
  await answer()
  await asked
  expect(useStore().qm_category_obj).toEqual({})
})
