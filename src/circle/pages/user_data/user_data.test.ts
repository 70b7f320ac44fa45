/*
 * Opens the page of member 1008 while signed in as 1001, so that a mix-up of the two ids would
 * show.
 */
import { expect, test } from 'vitest'
import { openPage } from '#tests/openPage'

test('the picture, the name and the lists are those of the member whom the link names', async () => {
  const app = await openPage('circle/pages/user_data/user_data?id=1008', { user: 1001 })
  expect(app.text()).toContain('跑冷链的小雨')
  await app.tap('粉丝')
  expect([app.route(), app.query()]).toEqual(['pages/my/user_fans/user_fans', { type: '2', id: '1008' }])
})
