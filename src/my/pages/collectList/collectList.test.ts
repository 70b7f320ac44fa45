/*
 * Walks through the tabs of the favourites, counting the requests, then opens a video from there.
 */
import { expect, test } from 'vitest'
import { favourites } from '#backend/content/social'
import { openPage } from '#tests/openPage'

test('each kind of favourite is fetched when it is first looked at, and opens what it stands for', async () => {
  const app = await openPage('my/pages/collectList/collectList', { user: 1001 })
  await app.tap('视频')
  await app.tap('车系')
  await app.tap('资讯')
  expect(app.find('.news-item')).not.toBeNull()
  await app.tap('视频')
  // 车系 comes first although 视频 was tapped first, so it was fetched on opening; going back to 视频
  // fetches nothing.
  expect(app.sent('Collection').map(({ path }) => path.split('/').at(-1))).toEqual([
    'GetCollectionSeriesList',
    'GetCollectionVideoList',
    'GetCollectionNewList',
  ])
  const first = app.backend.rows(favourites).find(each => each.type === 3)!
  // Even without the video's details the tap must lead to the article.
  app.fail('GetVideoDetial')
  await app.tap('.news-video')
  expect(app.route()).toBe('article/pages/article_infor/article_infor')
  expect(app.query()).toEqual({ id: String(first.circleId), type: '1' })
})
