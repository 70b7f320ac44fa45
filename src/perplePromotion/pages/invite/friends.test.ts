import { expect, test } from 'vitest'
import { invitations } from '#backend/content/rewards/rows'
import { openPage } from '#tests/openPage'
import { device } from '@/runtime'

test('friends who came are listed, each with what they have earned', async () => {
  const app = await openPage('perplePromotion/pages/invite/invite', { user: 1001 })
  app.fail('GetUserTaskList', 500)
  await app.tap('我的邀请')
  expect(app.text()).not.toContain('审核中')
  await app.tap('我的邀请')
  expect(app.text()).toMatch(/199\*{4}0005[\s\S]*审核中[\s\S]*电车老司机[\s\S]*5\.00元/)

  const alone = await openPage('perplePromotion/pages/invite/invite', {
    user: 1001,
    prepare: ({ remove }) => remove(invitations, () => true),
  })
  await alone.tap('我的邀请')
  expect(alone.text()).toContain('暂无数据')
})

test('an invitation names who sends it, and frees the page though WeChat never answers', async () => {
  const app = await openPage('perplePromotion/pages/invite/invite', { user: 1001 })
  const sent: string[] = []
  device.wechat = {
    share: ({ path }) => {
      sent.push(path!)
      return new Promise<boolean>(() => {})
    },
  } as typeof device.wechat
  await app.tap('立即邀请')
  await app.tap('.van-button')
  expect(sent).toEqual(['perplePromotion/pages/inviteLandPage/inviteLandPage?inviterId=1001'])
  await app.wait(5000)
  await app.tap('立即邀请')
  expect(sent).toHaveLength(2)
})

test('the poster bears the code that registering asks for', async () => {
  const app = await openPage('perplePromotion/pages/share/share', { user: 1005 })
  expect(app.text()).toContain('我的邀请码：6005')
  expect(app.text()).toContain('您的好友（19900000005）')
})

test('one poster more than the user has seen is there', async () => {
  const app = await openPage('perplePromotion/pages/promotionPoster/promotionPoster', { user: 1001 })
  const asked = () => app.sent('GetPosterInfo').map(({ query }) => query.page)
  expect(asked()).toEqual(['1', '2'])
  const strip = app.find('.strip')!
  Object.defineProperty(strip, 'scrollWidth', { value: 600, configurable: true })
  const swipeTo = async (left: number) => {
    strip.scrollLeft = left
    strip.dispatchEvent(new Event('scroll'))
    await app.wait(1)
  }
  await swipeTo(300)
  expect(asked()).toEqual(['1', '2', '3'])
  await swipeTo(0)
  expect(asked()).toHaveLength(3)
  await app.leaveAndReturn()
  expect(app.all('article')).toHaveLength(3)
})
