/*
 * Plays out what becomes of the phone's data and open pages when a session ends, and what the next
 * user finds there. `endSession` acts on the backend alone, so the app learns of it from the next
 * call that is refused. The waits of seconds give the message and the move to the sign-in page
 * time to happen.
 */
import { expect, test } from 'vitest'
import { endSession } from '#backend/sessions'
import { openPage } from '#tests/openPage'
import { session } from '@/maintenance/api/session'
import { getStorage, navigateTo, report } from '@/runtime'
import { allPages } from '@/runtime/livePages'
import { my } from '$ajax/my'
import { useStore } from '.'
import { SetUserInfo } from './social'

/** A member at work, whose session the backend has ended. */
async function openExpired() {
  const app = await openPage('pages/my/my_center', {
    user: 1001,
    storage: { wx_user_info: { id: 1, token: 'workshop' }, qm_auth_button: [{}], myCarInfo: [{ id: 7 }] },
  })
  // Opens more than the first page, so that the later check for a single remaining page means
  // something.
  await app.tap('首页')
  await navigateTo('pages/report/report')
  endSession(app.backend, useStore().user_info.access_token!)
  const calls = [() => my.getUserWalletInfo(), () => my.CarOwnerGetCarOwnersByUId({ userId: 1001 })]
  // Both calls start together, so that one ended session is refused twice.
  const ask = () => Promise.all(calls.map(call => call().catch(report)))
  return { app, ask }
}

test('a session that has ended is told once, and takes all that belonged to it', async () => {
  const { app, ask } = await openExpired()
  await ask()
  await app.wait(0)
  expect(app.text()).toContain('登录失效,请重新登录')
  await app.wait(2000)
  expect(allPages.value.map(page => page.route)).toEqual(['pages/user/go_login_page'])
  // The workshop login and the rights are gone; the truck stays for 1001, whom `last_user` names.
  expect({ ...localStorage }).toEqual({ myCarInfo: '[{"id":7}]', last_user: '1001' })
  await app.wait(2000)
  expect(app.text()).not.toContain('登录失效')
})

test.each([
  ['goes on in the form that they were at', 1002, 'qm/pages/fleet/add'],
  ['begins in my centre, being somebody else', 1001, 'pages/my/my_center'],
])('who signs in after their session has ended %s', async (_what, id, route) => {
  const app = await openPage('qm/pages/fleet/fleet', { as: 'fleet' })
  await app.tap('新增')
  await app.type('车队名称', '坪山新队')
  endSession(app.backend, useStore().user_info.access_token!)
  await app.type('联系人', '周队长')
  await app.type('联系电话', '13800000000')
  await app.tap('提交')
  await app.wait(2000)
  await app.tap('登录 / 注册')
  await app.tap('密码登录')
  // 1001 gives 19900000001, 1002 gives 19900000002.
  await app.type('请输入手机号', `1990000000${id - 1000}`)
  await app.type('请输入密码', 'zv123456')
  await app.tap('我已阅读并同意')
  await app.tap('[type=submit]')
  expect(app.route()).toBe(route)
  // What follows holds only for 1002, who finds the typed name again and the fleet page beneath
  // the form.
  if (id !== 1002) return
  expect(app.text()).toContain('坪山新队')
  await app.back()
  await app.tap('.van-dialog__confirm') // what isn't saved is asked about
  expect([app.route(), app.text()]).toEqual(['qm/pages/fleet/fleet', expect.stringContaining('宝安城配一队')])
  await app.back()
  expect(app.route()).toBe('pages/my/my_center')
})

test('whoever signs in meanwhile stays, and hears nothing of the old session', async () => {
  const { app, ask } = await openExpired()
  // Keeps back one reply to 1001 until 1002 has signed in, so that the old session's refusal
  // arrives late.
  const answer = app.hold('GetCarOwnersByUId')
  const asked = ask()
  await app.wait(1000)
  useStore().logOut()
  SetUserInfo(app.backend.signIn(1002))
  await app.wait(2000)
  await answer()
  await asked
  await app.wait(0)
  expect(app.text()).not.toContain('登录失效')
  expect([useStore().user_info.id, app.route()]).toEqual([1002, 'pages/report/report'])
})

test.each([
  ['finds their own again', 1001, ['冷藏车']],
  ['finds nothing of the last one', 1002, undefined],
])('who signs in after a session has ended %s', async (_what, id, searches) => {
  const app = await openPage('pages/home/home', { user: 1001, storage: { 'chooseCarSearch-historyList': ['冷藏车'] } })
  useStore().logOut()
  SetUserInfo(app.backend.signIn(id))
  // `makeRoomFor` compares the new id with the last user's: 1001 matches and keeps the searches,
  // 1002 has them cleared. `clearTraces` removes them before its first `await`, so nothing has to
  // be waited for here.
  expect(getStorage('chooseCarSearch-historyList')).toEqual(searches)
})

test('a refused workshop token ends the workshop session alone', async () => {
  const app = await openPage('pages/home/home', { user: 1004, storage: { wx_user_info: { id: 1, token: 'old' } } })
  await session.apiAppJobrelationGetButtonByGet().catch(report)
  await app.wait(2000)
  // The workshop user is emptied to `{}`, while the member 1004 stays signed in.
  expect([useStore().wx_user_info, useStore().user_info.id]).toEqual([{}, 1004])
  expect(app.route()).toBe('pages/my/my_center')
})
