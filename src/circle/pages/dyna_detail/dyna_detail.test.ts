/*
 * Checks the page of a single post: its comments, likes, favourite mark and long articles. Most
 * tests start from `quiet`, which gives post 300 one liker and one comment, so the counts below
 * can be worked out by hand. The page reads its data again when the user comes back to it, and
 * several tests use a short visit elsewhere to bring that about. `reopen` goes further and builds
 * the page anew, which leaves just what was stored.
 */
import { expect, test } from 'vitest'
import { postComments, posts } from '#backend/content/circleRows'
import { votes } from '#backend/content/social'
import type { Backend } from '#backend/index'
import { openPage, type TestApp } from '#tests/openPage'
import { navigateTo, reLaunch } from '@/runtime'

const detail = 'circle/pages/dyna_detail/dyna_detail?id=300'
/** the post 300 by another member, with one comment by a third */
function quiet(backend: Backend) {
  // One liker to begin with, so a like by user 1001 must bring the count to 2.
  Object.assign(backend.find(posts, 300)!, { createUserId: 1010, likers: [1012], lengthType: 0, content: '今天开张' })
  // Picked before the table is emptied: this row lends the new comment the fields that aren't set
  // below.
  const [comment] = backend.rows(postComments)
  backend.rows(postComments).splice(0)
  backend
    .rows(postComments)
    .push({ ...comment!, commentId: 1, dynamicId: 300, parentId: 0, userId: 1012, details: '恭喜' })
}

async function reopen(app: TestApp) {
  // Relaunching drops the open pages, so the detail page is created afresh instead of being
  // returned to.
  await reLaunch('pages/home/home')
  await navigateTo('circle/pages/dyna_detail/dyna_detail', { id: 300 })
  await app.wait(1)
}

test('a comment is on the page once the backend has it', async () => {
  const app = await openPage(detail, { user: 1001, prepare: quiet })
  expect(app.text()).toContain('共1条评论')
  await app.type('发表评论', '一路顺风')
  app.find('.comment-bar textarea')!.dispatchEvent(new Event('focus'))
  await app.wait(1)
  await app.tap('发布')
  expect(app.text()).toContain('评论成功,等待审核')
  await app.wait(1500)
  // The one comment from `quiet` and the new one.
  expect(app.text()).toContain('共2条评论')
  expect(app.text()).toContain('一路顺风')
})

test('a page that cannot be renewed keeps its post and the half-written comment', async () => {
  const app = await openPage(detail, { user: 1001, prepare: quiet })
  await app.type('发表评论', '写了一半')
  await app.tap('查看回复')
  // Set after the replies have opened, so that the failures hit the renewal on the way back and
  // not the first load.
  app.fail('getDynamicDetail')
  app.fail('GetDynamicComment')
  await app.back()
  expect(app.text()).toContain('今天开张')
  expect(app.text()).toContain('恭喜')
  expect((app.find('textarea') as HTMLTextAreaElement).value).toBe('写了一半')
})

test('a half-written comment is there when the page opens again, until it is out', async () => {
  const app = await openPage(detail, { user: 1001, prepare: quiet })
  // Looks the box up at each call, since reopening the page puts another element in its place.
  const typed = () => (app.find('textarea') as HTMLTextAreaElement).value
  await app.type('发表评论', '写了一半')
  await reopen(app)
  expect(typed()).toBe('写了一半')
  await app.tap('发布')
  await reopen(app)
  expect(typed()).toBe('')
})

test('a comment whose answer got lost goes out again only when its author wants that', async () => {
  const app = await openPage(detail, { user: 1001, prepare: quiet })
  await app.type('发表评论', '一路顺风')
  // The backend stores the comment and its answer is lost, so sending it again unasked would put
  // it there twice.
  app.fail('AddComment', 'unanswered')
  await app.tap('发布')
  expect(app.text()).toContain('可能已经成功')
  await reopen(app)
  await app.tap('发布')
  await app.tap('先不提交')
  // The one row comes from the first try; declining added none, and the text stays in the box.
  expect(app.backend.rows(postComments).filter(({ details }) => details === '一路顺风')).toHaveLength(1)
  expect((app.find('textarea') as HTMLTextAreaElement).value).toBe('一路顺风')
})

test('a muted member may not comment', async () => {
  const app = await openPage(detail, { user: 1006, prepare: quiet })
  await app.type('发表评论', '我有话说')
  app.find('.comment-bar textarea')!.dispatchEvent(new Event('focus'))
  await app.wait(1)
  await app.tap('发布')
  expect(app.text()).toContain('现已被禁言')
  // The refusal comes before any request is made.
  expect(app.sent('AddComment')).toEqual([])
})

test('a like that the backend refuses was never shown', async () => {
  const app = await openPage(detail, { user: 1001, prepare: quiet })
  // Holds for one call: the first tap fails, the second gets through.
  app.fail('AddVote', 500)
  await app.tap('.comment-bar .like-button')
  expect(app.find('.comment-bar .like-button.liked')).toBeNull()
  await app.tap('.comment-bar .like-button')
  expect(app.find('.comment-bar .like-button')!.textContent).toContain('2')
  // Member 1012 from `quiet` and the user, in the list as well as in the count.
  expect(app.all('.likers button')).toHaveLength(2)
})

test('a comment that was liked on another phone is liked here', async () => {
  const app = await openPage(detail, { user: 1001, prepare: quiet })
  expect(app.find('.comment-row .liked')).toBeNull()
  // Written straight into the backend's table, so the open page can't know of it until it reads
  // again. `bbsId` 1 is the comment from `quiet`.
  app.backend.add(votes, logId => ({ logId, addType: '4', bbsId: 1, userId: 1001, createTime: '' }))
  await app.tap('查看回复')
  await app.back()
  expect(app.find('.comment-row .liked')).not.toBeNull()
})

test('a favourite is kept and given up', async () => {
  const app = await openPage(detail, { user: 1001, prepare: quiet })
  const kept = () => app.find('.comment-bar .on') !== null
  await app.tap('收藏')
  expect(kept()).toBe(true)
  // The post's own id travels as `circleId`.
  expect(app.sent('AddDynamicCollection')[0]?.body).toEqual({ circleId: 300, userId: 1001 })
  // The same button takes it out again, because the first answer turned the post's flag.
  await app.tap('收藏')
  expect(kept()).toBe(false)
})

test('a long article has a heading and its own pictures, also after a look at its author', async () => {
  const app = await openPage(detail, {
    user: 1001,
    prepare: backend =>
      Object.assign(backend.find(posts, 300)!, {
        lengthType: 1,
        content: '跑车三年',
        contentDetails: '<p>正文在这里</p>',
        imgUrl: 'a.jpg,b.jpg',
      }),
  })
  expect(app.find('main h1')!.textContent).toBe('跑车三年')
  expect(app.find('.rich-text')!.textContent).toBe('正文在这里')
  // The post has two pictures in `imgUrl`, yet a long article shows no grid for them.
  expect(app.find('.picture-grid')).toBeNull()
  await app.tap('拉菜的老苏')
  await app.tap('圈子动态')
  expect(app.text()).toContain('跑车三年')
  // The author's list has shown the same post meanwhile. With the new read failing, the article's
  // body has to come from what the page already had.
  app.fail('getDynamicDetail')
  await app.back()
  expect(app.find('.rich-text')!.textContent).toBe('正文在这里')
})

test('a post that is gone says so', async () => {
  const app = await openPage('circle/pages/dyna_detail/dyna_detail?id=99999')
  expect(app.text()).toContain('动态不存在或已删除')
})
