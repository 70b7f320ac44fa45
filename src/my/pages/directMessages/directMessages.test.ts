/*
 * Covers private letters: the list with its unread counts, and the talk with member 1004, in which
 * 1001 writes. Most of it is about a letter going out exactly once, whether the button is tapped
 * twice, the request is lost or only its answer is. For that the tests compare the text field,
 * which must keep what wasn't sent and give up what was, with the letters stored in the backend.
 * How a request fails is set before the tap that sends it.
 */
import { expect, test } from 'vitest'
import { openPage } from '#tests/openPage'
import { users } from '#backend/catalogue/users'
import { letters } from '#backend/content/letters'
import { suggestions } from '#backend/content/my'

const list = 'my/pages/directMessages/directMessagesList'
const talk = 'my/pages/directMessages/directMessagesDetails?id=1004&&name=周记&&isattention=0'

/**
 * The letters that 1001 has written, to whomever; the tests find the one just sent at index 0, and
 * compare lengths to see whether one was added.
 */
const written = (app: Awaited<ReturnType<typeof openPage>>) =>
  app.backend
    .rows(letters)
    .filter(letter => letter.userId === 1001)
    .map(letter => [letter.toUserId, letter.details])

test('unread letters are counted until they have been read', async () => {
  const app = await openPage(list, { user: 1001 })
  expect(app.all('[aria-label$="条未读"]').map(badge => badge.textContent)).toEqual(['2', '1'])
  await app.tap('周记新能源维修')
  expect(app.text()).toContain('可以，下午三点以后有工位')
  await app.back()
  // The talk that was opened was the one with 2 unread letters; the other keeps its 1.
  expect(app.all('[aria-label$="条未读"]').map(badge => badge.textContent)).toEqual(['1'])
})

test('a letter goes out once, however often the button is tapped', async () => {
  const app = await openPage(talk, { user: 1001 })
  await app.tap('发送')
  expect(app.text()).toContain('请输入内容')
  await app.type('发私信', '三点半到')
  // While the answer is held back the first letter is still on its way, which is when a second tap
  // could send it twice.
  const release = app.hold('AddLetter')
  await app.tap('发送')
  await app.tap('.van-button')
  await release()
  expect(app.sent('AddLetter')).toHaveLength(1)
  expect(written(app)[0]).toEqual([1004, '三点半到'])
  expect(app.find('article.own:last-child')?.textContent).toBe('三点半到')
  expect(app.find('textarea')).toHaveProperty('value', '')
})

test('two who write at the same time read each other', async () => {
  const app = await openPage(talk, { user: 1001 })
  const answer = (details: string) => {
    const letter = { userId: 1004, toUserId: 1001, details, createTime: '', isRead: false }
    app.backend.add(letters, letterId => ({ letterId, ...letter }))
  }
  answer('工位空出来了')
  // Nothing pushes the letter to the page; it is seen because coming back to the app fetches the
  // talk again.
  await app.leaveAndReturn()
  expect(app.text()).toContain('工位空出来了')
  answer('进来右拐')
  await app.type('发私信', '停哪儿？')
  await app.tap('发送')
  // Sending fetches too: the other's letter, which the page hadn't seen, stands before the one
  // just sent.
  expect(app.text()).toMatch(/进来右拐.*停哪儿？/s)
})

test('a word that the keyboard is still working on goes out with the letter', async () => {
  const app = await openPage(talk, { user: 1001 })
  const input = app.find('textarea') as HTMLTextAreaElement
  // No compositionend follows, as when a word is still being composed. Vue's v-model ignores input
  // events in that state, so a page that relied on it alone would send an empty or outdated text.
  input.dispatchEvent(new Event('compositionstart', { bubbles: true }))
  input.value = '明天ok'
  input.dispatchEvent(new Event('input', { bubbles: true }))
  await app.tap('发送')
  expect(written(app)[0]).toEqual([1004, '明天ok'])
})

test('what never arrived stays, and goes out again when the writer says so', async () => {
  const app = await openPage(talk, { user: 1001 })
  const before = written(app).length
  await app.type('发私信', '好的')
  app.fail('AddLetter')
  await app.tap('发送')
  await app.wait(9000)
  // The letter didn't reach the backend, so the count is unchanged and the words must still be in
  // the field.
  expect([app.find('textarea'), written(app).length]).toEqual([expect.objectContaining({ value: '好的' }), before])
  await app.tap('再次提交')
  expect([app.find('textarea'), written(app).length]).toEqual([expect.objectContaining({ value: '' }), before + 1])
})

test.each(['at once', 'once the network is back', 'when the app opens again'])(
  'a letter that arrived without an answer is there once, and found %s',
  async when => {
    const app = await openPage(talk, { user: 1001 })
    const before = written(app).length
    await app.type('发私信', '到门口了')
    // The letter is stored in each case and only the answer is lost. With 'andGone' the network
    // stays away as well, so the page can't look for the letter until reconnect.
    app.fail('AddLetter', 'unanswered', when === 'at once' ? undefined : 'andGone')
    await app.tap('发送')
    if (when !== 'at once') expect(app.text()).toContain('没有收到答复')
    // Restarting comes before reconnecting, so the app must remember across the restart that a
    // letter is still in doubt.
    if (when === 'when the app opens again') await app.restart()
    await app.reconnect()
    expect([app.find('textarea'), written(app).length]).toEqual([expect.objectContaining({ value: '' }), before + 1])
    expect(app.find('article.own:last-child')?.textContent).toBe('到门口了')

    // The same words are another letter then.
    await app.type('发私信', '到门口了')
    await app.tap('发送')
    // Looking for a lost letter by its words must not swallow this one: the first is settled, so
    // the same text counts as new and makes two.
    expect(written(app)).toHaveLength(before + 2)
  },
)

test('what is typed while a letter is on its way is kept like any other', async () => {
  const app = await openPage(talk, { user: 1001 })
  await app.type('发私信', '到了')
  const answer = app.hold('AddLetter')
  await app.tap('发送')
  // The field now begins with the letter under way. Once that is answered only its words are cut
  // from the front: 到了，在哪儿停车 becomes ，在哪儿停车, and this rest has to survive a restart.
  await app.type('发私信', '到了，在哪儿停车')
  await answer()
  await app.restart()
  expect([app.find('textarea'), written(app)[0]]).toEqual([
    expect.objectContaining({ value: '，在哪儿停车' }),
    [1004, '到了'],
  ])
})

test('a refused letter says why, and stays', async () => {
  const app = await openPage(talk, { user: 1001 })
  await app.type('发私信', '好的')
  // The addressee vanishes after the talk was opened, so the refusal comes from the backend and
  // not from a check on the page.
  app.backend.remove(users, ({ id }) => id === 1004)
  await app.tap('发送')
  expect(app.text()).toContain('发送失败 用户不存在')
  await app.tap('确定')
  expect(app.find('textarea')).toHaveProperty('value', '好的')
})

test('a report says who is reported', async () => {
  const app = await openPage(talk, { user: 1001 })
  await app.tap('举报')
  // Blanks alone count as no text.
  await app.type('内容', '  ')
  await app.tap('提交')
  expect(app.text()).toContain('请输入举报内容')
  await app.type('内容', '一直发广告')
  await app.tap('提交')
  expect(app.text()).toContain('提交成功')
  const [report] = app.backend.rows(suggestions)
  // The report has the member's full name, though the page's address only says 周记, and adds the
  // id, since suggestions have no field of their own for who is meant.
  expect(report).toMatchObject({ userId: 1001, suggestedContent: '举报用户：周记新能源维修（ID：1004）\n一直发广告' })
})

test('the member is followed from their letters', async () => {
  const app = await openPage(talk, { user: 1001 })
  await app.tap('关注')
  expect(app.text()).toContain('来自关注的人的私信')
})
