/*
 * Checks two pages that pick a record: the choice of companies and the search for a customer. The
 * second is reached from a small host component that listens for the pick, so the test sees what
 * is really handed back.
 */
import { h } from 'vue'
import { expect, test } from 'vitest'
import { navigateTo, onPicked } from '@/runtime'
import { openPage } from '#tests/openPage'
import { openWith } from '#tests/openWith'

test('the group is none of its branches', async () => {
  const app = await openPage('qm/pages/search/searchCompany?multiple=true', { as: 'fleet' })
  const names = app.all('.picker-page__row').map(row => row.textContent.trim())
  expect(names).toHaveLength(2)
  expect(names.join()).toMatch(/深圳.*广州/)
})

test.each([
  ['fleet', /^1\d{10}$/, /^1\d{10}$/],
  ['车管', /^1\d\d\*{4}\d{4}$/, /^$/],
])('%s reads a customer’s phone as it may, and hands no stars on', async (as, shown, handedOn) => {
  // "none" matches neither expected pattern, so a pick that never arrives fails the test, even
  // where an empty phone is expected.
  let customer = { phone: 'none' }
  const app = await openWith(
    () => {
      onPicked<typeof customer>('sjDriverSearchData', row => (customer = row))
      return () => h('button', { onClick: () => navigateTo('qm/pages/search/searchSjDriver', { type: 1 }) }, '客户')
    },
    { as },
  )
  await app.tap('客户')
  expect(app.find('.picker-page__row small')!.textContent).toMatch(shown)
  await app.tap('.picker-page__row')
  expect(customer.phone).toMatch(handedOn)
})
