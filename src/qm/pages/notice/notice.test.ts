/*
 * Follows company notices from the form through the backend to the lists and the hub, opening
 * pages under several jobs to see who gets what. The write helper publishes a notice, and the
 * tests then read the requests sent, the backend's rows or the page text. Several cases make a
 * call fail on purpose, to check that a notice is neither reported wrongly nor lost. The last
 * table tests the plain-text form by itself.
 */
import { expect, test } from 'vitest'
import { alarms } from '#backend/fleet/devices/alarms'
import { companyNotices } from '#backend/fleet/organisation/notices'
import { openPage, type TestApp } from '#tests/openPage'
import { plain } from './text'

const HUB = 'qm/pages/notice/notice'
const LIST = 'qm/pages/sysCompanyNotice/sysCompanyNotice'

/**
 * Without a reader the job picker is never opened, and the notice goes out with an empty
 * visibleRange, which means everybody.
 */
async function write(app: TestApp, title: string, reader?: string) {
  await app.tap('发布公司公告')
  await app.type('标题', title)
  // The line break and the "<5km" are there on purpose: treating the text as HTML would lose or
  // change them, and the detail page is later compared with this exact string.
  await app.type('内容', '第一行\n第二行 <5km')
  if (reader) {
    await app.tap('让谁看到')
    await app.tap(reader)
    await app.tap('确认')
  }
  await app.tap('确认发布')
  await app.wait(1500)
}

test('a notice to one job reaches that job alone, as it was typed', async () => {
  const app = await openPage(HUB, { as: 'fleet' })
  await write(app, '给所有人')
  await write(app, '只给财务', '财务')
  expect(app.sent('AppSysCompanyNotice/Add').map(({ body }) => body)).toMatchObject([
    { visibleRange: '' },
    { visibleRange: '22' },
  ])
  expect(app.text()).toContain('只给财务')
  // Both new notices are expected at the head of the rows. They are put into the backend of each
  // page opened below, so that another job can look for them.
  const written = app.backend.rows(companyNotices).slice(0, 2)

  const read = async (as: string) => {
    const prepare = ({ rows }: TestApp['backend']) => void rows(companyNotices).unshift(...written)
    const page = await openPage(LIST, { as, prepare })
    return page
  }
  expect((await read('销售')).text()).toMatch(/^(?!.*只给财务)[^]*给所有人/)
  const finance = await read('财务')
  await finance.tap('只给财务')
  expect(finance.route()).toBe('qm/pages/sysCompanyNotice/detail')
  expect(finance.find('article p')!.textContent).toBe('第一行\n第二行 <5km')
})

test.each([false, true])(
  'the same words as a week ago that never went out aren’t told as published (the app ended: %s)',
  async hasEnded => {
    const app = await openPage(HUB, { as: 'fleet' })
    const published = () => app.backend.rows(companyNotices).filter(({ title }) => title === '周会改期')
    await write(app, '周会改期')
    app.fail('SysCompanyNotice/Add', 'offline', 'andGone')
    await write(app, '周会改期')
    await app.tap('重新确认')
    expect(app.text()).not.toContain('再次提交')
    if (hasEnded) await app.restart()
    await app.reconnect()
    await app.wait(9000)
    // The one row is from the first write. The second never arrived, so finding the earlier notice
    // with the same title must not count as proof that it did.
    expect([published().length, app.text()]).toEqual([1, expect.stringContaining('没有查到记录')])
    await app.tap('再次提交')
    expect(published()).toHaveLength(2)
  },
)

test('whoever writes to everybody needs no list of jobs', async () => {
  const app = await openPage(HUB, { as: 'fleet' })
  app.fail('GetJobNames', 500)
  await write(app, '给所有人')
  expect(app.text()).toContain('给所有人')
})

test('authors go on writing their notices, and send back all that these hold', async () => {
  const app = await openPage(LIST, {
    as: 'fleet',
    prepare: ({ find }) => Object.assign(find(companyNotices, 1)!, { createId: '1', topTime: '2030-01-01' }),
  })
  // A copy, so that the update can't change the values that the request is compared with.
  const before = { ...app.backend.find(companyNotices, 1)! }
  await app.tap('节假日值班安排')
  await app.type('标题', '值班表')
  await app.tap('修改')
  // The whole body is compared, not just the title: a form that sent back only its own fields
  // would drop topTime here.
  expect(app.sent('AppSysCompanyNotice/Update')[0]!.body).toEqual({ ...before, title: '值班表' })
})

test('a notice is deleted from its list after a question, by its author', async () => {
  const app = await openPage(LIST, { as: 'fleet' })
  const count = app.all('.notice-card').length
  await app.tap('删除')
  await app.tap('取消')
  expect(app.all('.notice-card')).toHaveLength(count)
  await app.tap('删除')
  app.fail('SysCompanyNotice/Delete', 'unanswered')
  await app.tap('确定')
  expect(app.all('.notice-card')).toHaveLength(count - 1)
  // The row is gone although the reply was made to fail, so the list has to drop the card without
  // a normal answer.
  expect(app.backend.find(companyNotices, 1)).toBeUndefined()
  const colleague = await openPage(LIST, { as: '财务' })
  expect(colleague.text()).not.toContain('删除')
})

test('the hub tells the newest of each kind, an unknown alarm by nothing', async () => {
  const app = await openPage(HUB, {
    as: 'fleet',
    prepare: ({ rows }) => void rows(alarms).forEach(row => Object.assign(row, { alarm: 40, isdispose: false })),
  })
  expect(app.text()).toMatch(/公司公告 节假日值班安排 系统公告 系统升级通知 GPS告警 今日提醒 【今日提醒】今日签约\d+辆/)
  app.fail('GetNoticeInfo')
  await app.leaveAndReturn()
  expect(app.text()).toContain('节假日值班安排')

  const sales = await openPage(HUB, { as: '销售' })
  expect(sales.text()).not.toContain('GPS告警')
})

// "<a组" has neither a closing tag nor a br or img, so it passes unchanged, line break included. In
// the second row a space goes in before each </p>, which keeps the paragraphs apart; </b> gets
// none, and the last space is trimmed.
test.each([
  ['有货<a组\n满载', '有货<a组\n满载'],
  ['<p>第一段</p><p>第二段&amp;<b>粗</b></p>', '第一段 第二段&粗'],
  [null, ''],
])('%j in a list', (written, shown) => {
  expect(plain(written)).toBe(shown)
})
