/*
 * Checks the form for a new topic: what it asks for before sending, and what it does when the
 * answer to `AddTopic` is lost. In that case it looks for the topic instead of sending it again,
 * so a single request is the mark of success throughout.
 */
import { expect, test } from 'vitest'
import { openPage } from '#tests/openPage'
import { device } from '@/runtime'

const PAGE = 'circle/pages/topic_create/topic_create'

test('a topic goes out once, with its picture', async () => {
  const app = await openPage(PAGE, { user: 1001 })
  // Submits and returns the page's text. The form names one problem at a time, in a fixed order:
  // picture, its upload, name, introduction.
  const told = async () => {
    await app.tap('.van-button')
    return app.text()
  }
  expect(await told()).toContain('请上传logo')
  device.pickFiles = async () => [new File(['logo'], 'logo.png', { type: 'image/png' })]
  // Fails one upload, so the retry below gets through.
  app.fail('UploadFile', 500)
  await app.tap('添加图片')
  expect(await told()).toContain('没有上传成功')
  await app.tap('[aria-label=重试]')
  expect(await told()).toContain('请输入话题名')
  await app.type('起一个名字', '夜宵地图')
  expect(await told()).toContain('请输入话题介绍')
  await app.type('简单介绍', '收车以后去哪儿吃')
  const answer = app.hold('AddTopic')
  await app.tap('.van-button')
  // The second tap falls while the answer is held and must send nothing.
  await app.tap('.van-button')
  await answer()
  expect(app.text()).toContain('正在努力审核')
  expect(app.sent('AddTopic').map(call => call.body)).toMatchObject([
    { topicName: '夜宵地图', topicLogo: expect.stringMatching(/^\/uploads/), createUserID: 1001 },
  ])
})

test.each([
  ['is there once', { holdBack: false, hasEnded: false }],
  ['is there once, also when the app has ended meanwhile', { holdBack: false, hasEnded: true }],
  ['waits for its approval, and isn’t said to be missing', { holdBack: true, hasEnded: false }],
])('a topic whose answer got lost %s', async (_, { holdBack, hasEnded }) => {
  const app = await openPage(PAGE, { user: 1001, holdBack })
  device.pickFiles = async () => [new File(['logo'], 'logo.png', { type: 'image/png' })]
  await app.tap('添加图片')
  await app.type('起一个名字', '夜宵地图')
  await app.type('简单介绍', '收车以后去哪儿吃')
  // The backend has the topic in each case. With 'andGone' the app ends as well, and the search
  // for the topic has to go on after the restart.
  app.fail('AddTopic', 'unanswered', ...(hasEnded ? (['andGone'] as const) : []))
  await app.tap('.van-button')
  if (hasEnded) {
    await app.restart()
    await app.reconnect()
  }
  // Time for the page to look for the topic by itself.
  await app.wait(9000)
  if (holdBack) {
    // A topic awaiting approval can't be found yet, which proves neither that it is missing nor
    // that it is out. After the approval, asking again settles it.
    expect(app.text()).not.toMatch(/没有查到记录|创建成功 /)
    app.backend.approve()
    await app.tap('重新确认')
  }
  expect(app.text()).toContain('正在努力审核')
  expect(app.sent('AddTopic')).toHaveLength(1)
})

test('a written topic is given up only when the user says so', async () => {
  const app = await openPage(PAGE, { user: 1001 })
  await app.type('简单介绍', '收车以后去哪儿吃')
  // The first step back stays on the page because something is written; 返回 then confirms it.
  await app.back()
  expect(app.route()).toBe(PAGE)
  await app.tap('返回')
  expect(app.route()).not.toBe(PAGE)
})
