/*
 * Answers and deletes in the thread below one post. The backend is cut down to one comment and one
 * answer by different users, so the receiver of an answer and the number of delete buttons are
 * known beforehand.
 */
import { expect, test } from 'vitest'
import { postComments } from '#backend/content/circleRows'
import type { Backend } from '#backend/index'
import { openPage } from '#tests/openPage'

/** 1012 has commented, 1013 has answered */
function thread({ rows }: Backend) {
  // An existing row lends the remaining fields; it is copied before the table is emptied.
  const comment = { ...rows(postComments)[0]!, dynamicId: 300, parentId: 0, toUserId: 0 }
  rows(postComments).splice(0)
  rows(postComments).push(
    { ...comment, commentId: 1, userId: 1012, details: '哪儿充电便宜' },
    { ...comment, commentId: 2, parentId: 1, userId: 1013, toUserId: 1012, details: '夜里都便宜' },
  )
}
const open = (user: number) => openPage('circle/pages/comment/comment?id=1', { user, prepare: thread })

test('an answer goes to whom the input names, and the next one to the author again', async () => {
  const app = await open(1001)
  const answer = async (text: string) => {
    await app.type('', text)
    await app.tap('发布')
    // The input is used again only after this pause.
    await app.wait(1500)
    return (app.sent('AddCommentReplay').at(-1)!.body as { toUserId: number }).toUserId
  }
  // The first reply button belongs to the answer by 1013. Once that reply is sent the choice is
  // dropped, and the next one goes to 1012, who began the thread.
  await app.tap('.comment-list .comment-row__reply')
  await app.type('回复 ', '几点')
  expect(app.find('.comment-bar small')!.textContent).toMatch(/回复 \S+/)
  expect(await answer('几点以后')).toBe(1013)
  expect(app.find('.comment-bar textarea')!.getAttribute('placeholder')).toBe('发表评论~')
  expect(await answer('谢谢')).toBe(1012)
})

test('members delete their own answers and comments only', async () => {
  const app = await open(1013)
  // Two entries are shown, but 1013 wrote only one of them.
  expect(app.all('[aria-label=删除]')).toHaveLength(1)
  await app.tap('删除')
  await app.tap('确定')
  expect(app.text()).toContain('删除成功')
  expect(app.text()).not.toContain('夜里都便宜')
})
