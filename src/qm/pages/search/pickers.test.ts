import { expect, test } from 'vitest'
import { openPage } from '#tests/openPage'

test('the group is none of its branches', async () => {
  const app = await openPage('qm/pages/search/searchCompany?multiple=true', { as: 'fleet' })
  const names = app.all('.picker-page__row').map(row => row.textContent.trim())
  expect(names).toHaveLength(2)
  expect(names.join()).toMatch(/深圳.*广州/)
})
