/*
 * Replaces the backend's comments with one small thread and checks whom answers go to and who may
 * delete what. Comment 1 opens the thread, 2 and 3 belong to it through `threadId`, and the
 * signed-in user 1001 wrote only the second.
 */
import { expect, test } from 'vitest'
import { openPage } from '#tests/openPage'
import { comments, type Comment } from '#backend/content/article'

/**
 * The id also makes the text and the minute of `createTime`, so it has to stay a single digit.
 */
const said = (id: number, userId: number, nickName: string, more: Partial<Comment> = {}): Comment => ({
  id,
  classId: 11,
  newsId: 982,
  threadId: 0,
  userId,
  nickName,
  userIcon: '',
  content: `第${id}条`,
  createTime: `2025-03-01T08:0${id}:00`,
  replayNickName: '',
  ...more,
})
const thread = [
  said(1, 1002, '林车管'),
  said(2, 1001, '老陈跑城配', { threadId: 1 }),
  said(3, 1002, '林车管', { threadId: 1 }),
]
const open = () =>
  openPage('pages/commen_detail/commen_detail?id=1&type=11&newsId=982', {
    user: 1001,
    prepare: ({ rows }) => void rows(comments).splice(0, Infinity, ...thread),
  })

test('answers go to whom the input names, until somebody else is chosen', async () => {
  const app = await open()
  expect(app.text()).toContain('林车管 楼主 第3条')
  const answer = async (field: string) => {
    await app.type(field, '收到')
    await app.tap('发布')
    await app.wait(1000)
  }
  await answer('发表评论~')
  await app.tap('回复', 2)
  await answer('回复 林车管')
  await answer('回复 林车管')
  const sent = app.sent('/AddcommentNews').map(each => each.body)
  // The first answer goes to the opening comment; the chosen comment 3 stays the target for both
  // later ones, as sending doesn't reset the choice.
  expect(sent).toMatchObject([{ replayId: 1, classId: '11', newsId: '982' }, { replayId: 3 }, { replayId: 3 }])
  expect(app.text()).toContain('收到 //@林车管')
})

test('members delete their own answers, and the thread stays', async () => {
  const app = await open()
  // One button for three comments, because only comment 2 is the user's own.
  expect(app.all('[aria-label="删除"]')).toHaveLength(1)
  await app.tap('删除')
  await app.tap('确定')
  expect(app.text()).toContain('第3条')
  expect(app.text()).not.toContain('第2条')
})
