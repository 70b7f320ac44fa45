/*
 * Taps a video in the list and expects exactly one request for its details.
 */
import { expect, test } from 'vitest'
import { openPage } from '#tests/openPage'

test('a video opens as one', async () => {
  const app = await openPage('pages/hot/hot')
  await app.tap('视频')
  app.fail('/GetVideoDetial') // nothing should play here
  await app.tap('[role="link"]')
  expect(app.sent('/GetVideoDetial')).toHaveLength(1)
})
