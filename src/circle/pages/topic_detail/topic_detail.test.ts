/*
 * Checks a topic's page for visitors and members. The topic and its posts come from two calls that
 * load, fail and are retried independently of each other.
 */
import { expect, test } from 'vitest'
import { openPage } from '#tests/openPage'
import { navigateTo } from '@/runtime'
import { SetUserInfo } from '@/store/social'

const PAGE = 'circle/pages/topic_detail/topic_detail?id=1'

test('a visitor is no reader that counts, and signs in to take part', async () => {
  const app = await openPage(PAGE)
  expect(app.sent('addTopicHits')).toEqual([])
  // A visitor asks as -1. After signing in, the list is asked for again under the member's own id,
  // as the last line checks.
  expect(app.sent('GetTopicDynamicBySearch')[0]!.query).toMatchObject({ UserID: '-1', TopicID: '1', page: '1' })
  await app.tap('参与话题')
  expect(app.route()).toBe('pages/user/login_page')
  SetUserInfo(app.backend.signIn(1001))
  await app.back()
  expect(app.sent('GetTopicDynamicBySearch').at(-1)!.query.UserID).toBe('1001')
})

test('a post begins under its topic, which may be taken off', async () => {
  const app = await openPage(PAGE, { user: 1001 })
  // A member's visit counts, and counts once.
  expect(app.sent('addTopicHits')).toHaveLength(1)
  await app.tap('参与话题')
  expect(app.text()).toContain('#充电省钱攻略')
  await app.tap('不选话题')
  expect(app.text()).not.toContain('#充电省钱攻略')
})

test('on the topic’s own page its name opens the post that bears it', async () => {
  const app = await openPage(PAGE)
  // A link to the topic would lead to this same page.
  await app.tap('.post-card b')
  expect(app.route()).toBe('circle/pages/dyna_detail/dyna_detail')
})

test('the posts are there though the topic itself did not come, and the other way round', async () => {
  // Starting elsewhere lets both failures be in place before the topic's page first loads.
  const app = await openPage('pages/home/home')
  app.fail('getTopicDetail')
  app.fail('GetTopicDynamicBySearch')
  await navigateTo(PAGE)
  await app.wait(10)
  // Brings back the posts alone; the topic has its own retry below.
  await app.tap('重新加载')
  expect(app.all('.post-card').length).toBeGreaterThan(3)
  await app.tap('话题没有加载出来，点击重试')
  expect(app.text()).toContain('人参与')
})
