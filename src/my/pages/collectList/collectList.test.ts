import { expect, test } from 'vitest'
import { favourites } from '#backend/content/social'
import { openPage } from '#tests/openPage'
import { navigateTo } from '@/runtime'

test('each kind of favourite is fetched when it is first looked at, and opens what it stands for', async () => {
  const app = await openPage('my/pages/collectList/collectList', { user: 1001 })
  await app.tap('视频')
  await app.tap('车系')
  await app.tap('视频')
  expect(app.sent('Collection').map(({ path }) => path.split('/').at(-1))).toEqual([
    'GetCollectionSeriesList',
    'GetCollectionVideoList',
  ])
  const first = app.backend.rows(favourites).find(each => each.type === 3)!
  app.fail('GetVideoDetial')
  await app.tap('.news-video')
  expect(app.route()).toBe('article/pages/article_infor/article_infor')
  expect(app.query()).toEqual({ id: String(first.circleId), type: '1' })
})

test('a post that was marked in the community is there', async () => {
  const app = await openPage('circle/pages/dyna_detail/dyna_detail?id=3', { user: 1002 })
  await app.tap('收藏')
  await navigateTo('my/pages/collectList/collectList')
  await app.wait(1)
  await app.tap('动态')
  expect(app.all('.post-card')).toHaveLength(1)
})
