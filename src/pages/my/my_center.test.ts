/*
 * Checks my centre as members with different vehicles, rights and roles see it: profile, wallet,
 * tasks and the ways into other parts of the app. Most tests change the backend's rows and then
 * open the page, or leave it and return, since a return fetches the data again. Others hold
 * replies back and release them after the user has changed or moved on, to prove that a late
 * answer touches neither the store nor the route.
 */
import { expect, test } from 'vitest'
import { users } from '#backend/catalogue/users'
import { comments } from '#backend/content/article'
import { carOwners, salesPeople } from '#backend/content/my'
import { book, settle } from '#backend/content/rewards/ledger'
import { staff } from '#backend/fleet/organisation/staff'
import type { Backend } from '#backend/index'
import { openPage } from '#tests/openPage'
import { getStorage, navigateTo, switchTab } from '@/runtime'
import { useStore, type UserInfo } from '@/store'

const CENTRE = 'pages/my/my_center'

test('what the phone knows shows at once, and what has changed since is kept for the whole app', async () => {
  const app = await openPage(CENTRE, { user: 1001, prepare: ({ find }) => (find(users, 1001)!.wxnickName = '老陈') })
  expect(app.text()).toContain('老陈')
  app.backend.find(users, 1001)!.wxnickName = '老陈换了新车'
  await app.leaveAndReturn()
  expect(app.text()).toContain('老陈换了新车')
  // The refreshed profile is stored together with the access token; were the token lost here, the
  // next start would find a member without a session.
  expect(getStorage('user_info')).toMatchObject({ wxnickName: '老陈换了新车', access_token: expect.any(String) })
})

test('replies for a member who has left change nothing for the next one, and say nothing', async () => {
  const app = await openPage(CENTRE, { user: 1002 })
  // Each hold gives back a function that lets its reply through, so the test decides when the
  // three arrive.
  const late = ['GetUserDrtialInfo', 'GetUserSharePage', 'GetUserWalletInfo'].map(app.hold)
  await app.leaveAndReturn()
  const store = useStore()
  // The replies asked for by member 1002 are still out while the store passes to 1001.
  store.logOut()
  await app.wait(1)
  const next: UserInfo = app.backend.signIn(1001)
  store.UpdataUserInfo(next)
  await app.wait(1)
  await app.tap('我的')
  // Armed before the releases, so that an error among the late replies is covered too: 请求出错
  // mustn't appear.
  app.fail('GetUserWalletInfo', 500)
  for (const release of late) await release()
  expect(store.user_info).toMatchObject({ id: 1001, wxnickName: '老陈跑城配', accountBinding: '' })
  expect(app.text()).toContain('老陈跑城配')
  // 物流调度 is an entry that member 1002 sees in the centre; here it would betray a reply that
  // reached the wrong member.
  expect(app.text()).not.toMatch(/林车管|鹏程绿运|物流调度|请求出错/)
})

test('the wallet is told to the cent', async () => {
  const prepare = (backend: Backend) => {
    settle(backend, 1001, 'money', 0)
    // In floating point 0.1 + 0.2 gives 0.30000000000000004; the page must still say 0.30.
    for (const amount of [0.1, 0.2]) book(backend, 1001, { of: 'money', amount, remarks: '奖励' })
  }
  const app = await openPage(CENTRE, { user: 1001, prepare })
  expect(app.text()).toMatch(/零用钱 0\.30 元/)
})

test('without a network nobody is told that they have no vehicle', async () => {
  const app = await openPage('pages/home/home', { user: 1001 })
  app.fail('GetUserSharePage')
  await switchTab(CENTRE)
  await app.wait(10)
  // Two dashes stand for what isn't known. 添加爱车 would claim that there is no vehicle, which a
  // failed call can't tell.
  expect(app.text()).toContain('消息提醒 --')
  expect(app.text()).not.toContain('添加爱车')
  await app.leaveAndReturn()
  expect(app.text()).toContain('粤BD12345')
})

test('only tasks that are still to be done wait in my centre', async () => {
  const app = await openPage(CENTRE, { user: 1001 })
  expect(app.text()).toContain('每日签到')
  expect(app.text()).not.toContain('认证爱车')
})

test.each([
  [undefined, '添加爱车'],
  [-1, '添加爱车'],
  [0, '审核中'],
  [1, '粤BD12345'],
])('a vehicle whose review stands at %s shows as %s', async (audit, text) => {
  const app = await openPage(CENTRE, {
    user: 1001,
    prepare({ rows }) {
      // Undefined means that the member has no vehicle row at all, which must look the same as a
      // review at -1.
      if (audit === undefined) rows(carOwners).splice(0)
      else rows(carOwners)[0]!.audit = audit
    },
  })
  expect(app.text()).toContain(text)
  if (text !== '添加爱车') expect(app.text()).not.toContain('添加爱车')
})

test('the way into freight needs rights that are fresh', async () => {
  expect((await openPage(CENTRE, { user: 1002 })).text()).toContain('物流调度')
  // The rights left in storage would still open the way; the staff rows are gone, so the fresh
  // answer has to win over them.
  const refused = await openPage(CENTRE, {
    user: 1002,
    storage: { qm_auth_button: [{ controllerName: 'AppCargo', actionName: 'Del' }] },
    prepare: ({ rows }) => rows(staff).splice(0),
  })
  expect(refused.text()).not.toContain('物流调度')
})

test('who taps another way in, or goes elsewhere, isn’t taken where the first tap led', async () => {
  const app = await openPage(CENTRE, { user: 1002 })
  const session = app.hold('AppAuth')
  await app.tap('Qormi管车-企业端')
  await app.tap('Qormi管车-企业端')
  await app.tap('维修系统')
  expect(app.route()).toBe('maintenance/pages/Auth/binding')
  await app.back()
  await app.tap('首页')
  await app.wait(5000)
  await session()
  // The second tap on the same entry sends nothing while the first one's session is pending.
  expect(app.sent('AppAuth')).toHaveLength(2) // my centre's own, and that of the tap
  expect(app.route()).toBe('pages/home/home')
})

test('who has no nickname is reminded once a day', async () => {
  const app = await openPage(CENTRE, { user: 1005 })
  expect(app.text()).toContain('请完善个人资料')
  await app.tap('以后再说')
  await app.leaveAndReturn()
  expect(app.text()).not.toContain('请完善个人资料')
  // 24 × 3,600,000 ms is one full day, after which the reminder is due again.
  await app.wait(24 * 3600_000)
  await app.leaveAndReturn()
  expect(app.text()).toContain('请完善个人资料')
})

test('who acts for a dealer is shown under the dealer’s name', async () => {
  const seller = {
    userId: 1001,
    salseName: '绿动销售小陈',
    salsepath: '/static/noHeadImg.png',
    salseTel: '13800000000',
  }
  const app = await openPage(CENTRE, { user: 1001, prepare: ({ rows }) => void rows(salesPeople).push(seller) })
  expect(app.text()).toContain('绿动销售小陈')
  // The store's number is now the dealer's, no longer the member's own.
  expect(useStore().user_info.tel).toBe('13800000000')

  await navigateTo('article/pages/article_infor/article_infor', { id: 999 })
  await app.wait(0)
  await app.type('发表评论~', '欢迎来店里试驾')
  await app.tap('发布')
  // The comment belongs to the member's own id, though it carries the dealer's name.
  expect(app.backend.rows(comments)[0]).toMatchObject({ userId: 1001, nickName: '绿动销售小陈' })
})
