/*
 * Checks the cargo counters on the personal page against a small known stock, and that they are
 * read anew when the user returns.
 */
import { expect, test } from 'vitest'
import { cargos } from '#backend/fleet/freight/rows'
import { openPage } from '#tests/openPage'

test('cargo is counted by its state, and the counters are fresh at each return', async () => {
  const app = await openPage('freight/pages/my/my', {
    as: 'freight',
    // Keeps five cargos, so the counts do not depend on the rest of the stock.
    prepare: ({ remove }) => remove(cargos, ({ id }) => ![1, 2, 3, 6, 12].includes(id)),
  })
  const counters = () => app.all('.door-tiles:last-of-type .door-tile').map(tile => tile.textContent)
  const shown = ['5单货源总数', '1单待发布', '3单待接单', '0单已接单', '0单派送中', '0单完成派送']
  expect(counters()).toEqual(shown)
  await app.tap('待发布')
  expect([app.route(), app.query()]).toEqual(['freight/pages/cargo/cargo', { status: '0' }])
  // Moves one cargo on while the list covers the page; counters kept from before would still say 1
  // and 3 instead of 0 and 4.
  app.backend.find(cargos, 6)!.stage = 10
  await app.back()
  expect(counters()).toEqual(['5单货源总数', '0单待发布', '4单待接单', ...shown.slice(3)])
})
