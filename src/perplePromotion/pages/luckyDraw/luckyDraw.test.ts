import { expect, test } from 'vitest'
import { balanceOf } from '#backend/content/rewards/ledger'
import { checkIns } from '#backend/content/rewards/rows'
import { carOwners, type CarOwner } from '#backend/content/my'
import type { Backend } from '#backend/index'
import { openPage } from '#tests/openPage'
import { weekOf } from './week'

const PAGE = 'perplePromotion/pages/luckyDraw/luckyDraw'

test.each([
  ['nobody has come yet', [], 0, false],
  ['three days up to today', ['2026-03-01', '2026-03-02', '2026-03-03'], 3, true],
  ['three days up to yesterday', ['2026-02-28', '2026-03-01', '2026-03-02'], 3, false],
  ['the 3rd of the month before is another day', ['2026-02-03'], 0, false],
  ['a gap: only as many days back as have been told', ['2026-02-27', '2026-02-28', '2026-03-02'], 2, false],
  ['a day told twice', ['2026-03-02', '2026-03-02', '2026-03-03'], 2, true],
])('%s', (_, days, count, hasToday) => {
  const records = days.map(day => ({ createTime: `${day}T08:00:00` }))
  expect(weekOf(records, new Date(2026, 2, 3, 12))).toEqual({ count, hasToday })
})

test('day seven is entered once, whatever becomes of the answer', async () => {
  const app = await openPage(PAGE, { user: 1001 })
  expect(app.text()).toContain('已签到 6 /7天')
  app.fail('Singin', 'unanswered')
  await app.tap('立即签到')
  expect(app.text()).toContain('已签到 7 /7天')
  await app.tap('已签到')
  expect(app.text()).toContain('今天已签到！')
  expect(app.sent('PromoteCenter/Singin')).toHaveLength(1)
  expect(balanceOf(app.backend, 1001, 'money')).toBe(39.5)
})

test('who has checked in elsewhere meanwhile hears it, and sees it', async () => {
  const app = await openPage(PAGE, { user: 1001 })
  app.backend.add(checkIns, id => ({ id, userId: 1001, createTime: new Date().toISOString().slice(0, 19) }))
  await app.tap('立即签到')
  expect(app.text()).toContain('今天已签到！')
  expect(app.text()).toContain('已签到 7 /7天')
})

test('whoever hasn’t told who they are does that first; then tasks are open to them', async () => {
  const app = await openPage(PAGE, { user: 1002 })
  expect(app.text()).toContain('未进行车主认证，会影响您的提现权益哦~')
  await app.tap('关闭')
  await app.tap('跟车拍摄')
  expect(app.text()).toContain('请先完善会员信息')
  await app.tap('确定')
  expect([app.route(), app.query()]).toEqual([
    'perplePromotion/pages/egistrationInformation/userInfo',
    { TaskId: '11', TaskId2: '14' },
  ])
})

test('applications are told as they stand, and can’t be filed again', async () => {
  const prepare = ({ add }: Backend) => void add(carOwners, id => ({ id, userId: 1003, audit: 1 }) as CarOwner)
  const app = await openPage(PAGE, { user: 1003, prepare })
  expect(app.text()).toMatch(/跟车拍摄.*未审核.*贴车贴.*已审核.*登记视频账号.*审核拒绝,信息不实/)
  await app.tap('跟车拍摄')
  expect(app.route()).toBe(PAGE)
})
