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
  await app.tap('首页')
  await navigateTo('pages/report/report')
  endSession(app.backend, useStore().user_info.access_token!)
  const calls = [() => my.getUserWalletInfo(), () => my.CarOwnerGetCarOwnersByUId({ userId: 1001 })]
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
  expect({ ...localStorage }).toEqual({ myCarInfo: '[{"id":7}]', last_user: '1001' })
  await app.wait(2000)
  expect(app.text()).not.toContain('登录失效')
})

test('whoever signs in meanwhile stays, and hears nothing of the old session', async () => {
  const { app, ask } = await openExpired()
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
  expect(getStorage('chooseCarSearch-historyList')).toEqual(searches)
})

test('a refused workshop token ends the workshop session alone', async () => {
  const app = await openPage('pages/home/home', { user: 1004, storage: { wx_user_info: { id: 1, token: 'old' } } })
  await session.apiAppJobrelationGetButtonByGet().catch(report)
  await app.wait(2000)
  expect([useStore().wx_user_info, useStore().user_info.id]).toEqual([{}, 1004])
  expect(app.route()).toBe('pages/my/my_center')
})
