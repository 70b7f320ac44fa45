/*
 * Switches between two categories and back, and expects one first-page request for each; the
 * return to the first must add no third.
 */
import { expect, test } from 'vitest'
import { openPage } from '#tests/openPage'

test('each category asks once, when it is first shown', async () => {
  const app = await openPage('pages/experience/experience')
  await app.tap('拉货')
  await app.tap('推荐')
  await app.tap('拉货')
  const asked = app.sent('/GetNewsPageds').map(({ query }) => [query.type, query.categoryID, query.page])
  expect(asked).toEqual([
    ['1', '', '1'],
    ['0', '227', '1'],
  ])
})
