/*
 * Runs the post editor as a user would: a test opens the page, types, picks files and taps, then
 * checks the text on screen and the `AddDynamic` bodies that left. `pick` swaps the device's file
 * picker before it taps, and `bodies` gathers what was sent. Answers can be held back with
 * `app.hold` or made to fail with `app.fail`, so the order matters: set them up before the tap
 * that sends the request.
 */
import { expect, test } from 'vitest'
import { openPage, type TestApp } from '#tests/openPage'
import { posts } from '#backend/content/circleRows'
import { device, getStorage, navigateTo } from '@/runtime'
import { SetUserInfo } from '@/store/social'

const PAGE = 'circle/pages/dyna_create/dyna_create'
const open = (user?: number) => openPage(PAGE, { user })
/**
 * The first name decides the type and the button for the whole batch, so don't mix pictures and
 * videos. A file's content is its own name: 'a.mp4' is 5 bytes long, which the video test relies
 * on.
 */
const pick = async (app: TestApp, ...names: string[]) => {
  const video = names[0]!.endsWith('mp4')
  device.pickFiles = async () => names.map(name => new File([name], name, { type: video ? 'video/mp4' : 'image/png' }))
  await app.tap(video ? '添加视频' : '添加图片')
}
/**
 * Calls that were made to fail count as well, so the length tells how often the post was tried.
 */
const bodies = (app: TestApp) => app.sent('AddDynamic').map(call => call.body as Record<string, unknown>)

test('a visitor signs in before the post goes out, and finds every word again', async () => {
  const app = await open()
  await app.type('说点什么', '第一次发言')
  await app.tap('发布')
  expect(app.route()).toBe('pages/user/login_page')
  expect(bodies(app)).toEqual([])
  SetUserInfo(app.backend.signIn(1001))
  await app.back()
  await app.tap('发布')
  // Without media or mentions the fields still go out, as empty values: no files join to '', and
  // no members give '[]'.
  expect(bodies(app)).toMatchObject([{ content: '第一次发言', topicId: 0, imgUrl: '', ToUserIndfo: '[]' }])
  // Having a length is what makes a post a video, so a post of words must not carry one.
  expect(bodies(app)[0]).not.toHaveProperty('duration')
})

test('taps while the post is on its way send nothing more', async () => {
  const app = await open(1001)
  // An empty draft is turned down before sign-in, upload or request.
  await app.tap('发布')
  expect(app.text()).toContain('说点什么吧')
  await app.type('说点什么', '收车了')
  const answer = app.hold('AddDynamic')
  await app.tap('发布')
  // Even after five seconds the action is still running, because its answer is held; the second
  // tap must not start another.
  await app.wait(5000)
  await app.tap('发布')
  await answer()
  expect(bodies(app)).toHaveLength(1)
  expect(app.text()).toContain('发布成功')
  await app.wait(1500)
  expect(app.route()).not.toBe(PAGE)
})

test('when a picture fails, the next try sends it and those after it, and all are in the post', async () => {
  const app = await open(1001)
  await pick(app, 'a.png', 'b.png', 'c.png')
  const arrive = app.hold('UploadFile')
  await app.tap('发布')
  expect(app.text()).toContain('正在上传 1/3')
  await app.tap('停止')
  await arrive()
  expect(bodies(app)).toEqual([])
  // The stopped try has sent requests too. Counting from here leaves those of the next two tries.
  const before = app.sent('UploadFile').length
  app.fail('UploadFile', 500)
  await app.tap('发布')
  // The count in the message is the place in the whole list. That it is 1 shows the stopped upload
  // of a.png was not taken as stored.
  expect(app.text()).toContain('第1张图片')
  await app.tap('发布')
  // Four requests: a.png refused once, which ends that try before b.png, then a.png, b.png and
  // c.png in the last one.
  expect(app.sent('UploadFile')).toHaveLength(before + 4)
  expect(String(bodies(app)[0]!.imgUrl).split(',')).toHaveLength(3)
})

test('the cover is the picture that was tapped last, and goes out first', async () => {
  const app = await open(1001)
  const covers = () => app.all('.media-field__item').map(item => item.textContent!.trim())
  const pictures = () => app.all('.media-field__item img').map(picture => picture.getAttribute('src'))
  await pick(app, 'a.png', 'b.png', 'c.png')
  // The addresses are noted in the order of picking, so that each picture can be recognised after
  // it has moved.
  const [a, b, c] = pictures()
  // Index 1 is the second picture. It moves to the front and the others keep their order: a, b, c
  // becomes b, a, c.
  await app.tap('[aria-label=查看]', 1)
  expect([covers(), pictures()]).toEqual([
    ['封面', '', ''],
    [b, a, c],
  ])
  // This removes b, the cover, and the mark passes to a, the next in line.
  await app.tap('删除')
  expect([covers(), pictures()]).toEqual([
    ['封面', ''],
    [a, c],
  ])
})

test('of eleven pictures none is taken: which to leave out is for the user to say', async () => {
  const app = await open(1001)
  await pick(app, ...Array.from({ length: 11 }, (_, at) => `${at}.png`))
  expect(app.text()).toContain('选择图片不能超过9张！')
  expect(app.all('.media-field__item')).toEqual([])
})

test('a stopped upload ends there', async () => {
  const app = await open(1001)
  const stopped: boolean[] = []
  // Taken out before it is replaced below, so that the wrapper calls the real one and not itself.
  const { fetch } = app.backend
  app.backend.fetch = async request => {
    // Noted when the request reaches the backend, which for the held one is after the stop.
    if (request.url.includes('UploadFile')) stopped.push(request.signal.aborted)
    return fetch(request)
  }
  await pick(app, 'a.mp4')
  const arrive = app.hold('UploadFile')
  await app.tap('发布')
  await app.tap('停止')
  await arrive()
  await app.tap('发布')
  // The first upload arrives aborted, the second doesn't: each run makes its own AbortController,
  // as one that was aborted stays so. The stopped run sent no post, hence a single body.
  expect([stopped, bodies(app).length]).toEqual([[true, false], 1])
})

test('a video goes out with its cover, and is a video also when the phone cannot tell its length', async () => {
  const app = await open(1001)
  await pick(app, 'a.mp4')
  expect(app.text()).not.toContain('添加图片')
  await app.tap('发布')
  // The size is the 5 bytes of 'a.mp4'. No length is known here, so 0 seconds is raised to 1; with
  // 0 the post would not count as a video.
  expect(bodies(app)[0]).toMatchObject({ imgUrl: '', videoSize: 5, duration: 1 })
  expect(app.backend.rows(posts)[0]).toMatchObject({
    poster: expect.stringMatching(/^\//),
    videoUrl: expect.stringMatching(/mp4$/),
  })
})

test('after an answer that never came, the user decides whether to send again', async () => {
  const app = await open(1001)
  await app.type('说点什么', '隧道里发的')
  app.fail('AddDynamic')
  await app.tap('发布')
  expect(app.text()).toContain('隧道里发的')
  await app.tap('发布')
  expect(app.text()).toContain('可能已经发出')
  // Declining ends the action before anything is sent and leaves the draft marked as unsure, so
  // the next tap asks again.
  await app.tap('先不发')
  expect(bodies(app)).toHaveLength(1)
  await app.tap('发布')
  await app.tap('再发一次')
  expect(bodies(app)).toHaveLength(2)
})

test.each([
  ['that staff have yet to approve is asked about, also when the app has ended meanwhile', true],
  ['that is out is not sent again, though an older one says the same', false],
])('a post without an answer %s', async (_, holdBack) => {
  const app = await openPage('circle/pages/circle/circle', {
    user: 1001,
    holdBack,
    // An older post with the same words. The editor notes the ids of such posts before sending and
    // afterwards looks for an id that is new; comparing the words alone would take this one for
    // the new post.
    prepare: ({ rows }) => void Object.assign(rows(posts)[0]!, { createUserId: 1001, content: '收车了' }),
  })
  await navigateTo(PAGE)
  await app.wait(1)
  await app.type('说点什么', '收车了')
  // The backend does take the post and just the answer is lost. Whether it can be found among the
  // member's posts then depends on `holdBack`.
  app.fail('AddDynamic', 'unanswered')
  await app.tap('发布')
  if (!holdBack) expect(app.text()).toContain('发布成功')
  else {
    expect(app.text()).toContain('可能已经成功')
    // The draft is marked as unsure before the request leaves, so the mark is there even if the
    // app ends before any answer.
    await app.restart()
    await app.tap('发布')
    expect(app.text()).toContain('可能已经发出')
  }
  // One in both cases: either the post was found, or the last tap raised the question and sent
  // nothing.
  expect(bodies(app)).toHaveLength(1)
})

test('a step back throws nothing away unasked', async () => {
  const app = await open(1001)
  await app.type('说点什么', '写了一半')
  await app.back()
  expect(app.route()).toBe(PAGE)
  await app.tap('保留，下次接着写')
  expect(app.route()).not.toBe(PAGE)
  // The key ends in the user's id. The same storage is handed to both members below, as on a
  // shared phone.
  const kept = { dyna_create_draft_1001: getStorage('dyna_create_draft_1001') }

  const other = await openPage(PAGE, { user: 1002, storage: kept })
  expect(other.text()).not.toContain('写了一半')
  const again = await openPage(PAGE, { user: 1001, storage: kept })
  expect(again.text()).toContain('写了一半')
  await again.back()
  await again.tap('不保留')
  // Discarding removes the entry itself, not just its text.
  expect(getStorage('dyna_create_draft_1001')).toBeUndefined()
})

test('what a visitor began is theirs once they sign in, beside what they had written before', async () => {
  // Three places for drafts: the member's first, the visitor's under 0, and a second one for the
  // member when the first is taken.
  const [earlier, visitor, second] = ['1001', '0', '1001_2'].map(name => `dyna_create_draft_${name}`)
  const app = await openPage(PAGE, { storage: { [earlier!]: { content: '上周写的', mentions: [] } } })
  await app.type('说点什么', '还没登录就写的')
  await app.tap('发布')
  SetUserInfo(app.backend.signIn(1001))
  await app.back()
  expect((app.find('textarea') as HTMLTextAreaElement).value).toBe('还没登录就写的')
  const kept = [earlier, visitor, second].map(name => getStorage<{ content: string }>(name!)?.content)
  // The visitor's draft has moved, not been copied, and last week's text was not overwritten.
  expect(kept).toEqual(['上周写的', undefined, '还没登录就写的'])
})

test('pasted text is not cut: the user shortens it', async () => {
  const app = await open(1001)
  // 1003 characters against a limit of 1000, so the message asks for 3 to go.
  await app.type('说点什么', '长'.repeat(1003))
  await app.tap('发布')
  expect(app.text()).toContain('请删去3字')
  expect(bodies(app)).toEqual([])
})
