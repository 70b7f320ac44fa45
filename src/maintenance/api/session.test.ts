/*
 * Runs the workshop session calls against the test backend and checks what the store, the storage
 * and the page hold afterwards. Each test opens my centre, either with a workshop account or as
 * member 1005 who has none yet. The helpers read the store afresh on each call, so the same check
 * can be repeated after a change of account. The rights are checked along with the name, because
 * both have to change together.
 */
import { expect, test } from 'vitest'
import { users } from '#backend/catalogue/users'
import { endSession } from '#backend/sessions'
import { openPage } from '#tests/openPage'
import { getStorage, report } from '@/runtime'
import { useStore } from '@/store'
import { openSession } from '@/store/gate'
import { authCheckWx } from '@/store/rights'
import { user } from '$ajax/user'
import { choices } from './choices'
import { bindWorkshop, changeShop, entry, unbindWorkshop, workshopSession } from './session'

const MY_CENTRE = 'pages/my/my_center'
const WORKBENCH = 'maintenance/pages/home/home'
const mayCancel = () => authCheckWx('WorkOrder', 'CancelOrderInfo')
const me = () => useStore().wx_user_info.fullName
const shops = async () => (await choices.apiCommonAppGetCompanyLevelSByPost()).data!

test('the owner works in a shop as its account, in another, and comes back', async () => {
  const app = await openPage(MY_CENTRE, { as: 'workshop' })
  const [company, first, second] = await shops()
  // A leftover category, so that the empty object below proves that the change cleared it.
  useStore().saveWxCategory({ codes: { old: {} } })
  await changeShop(first!, await shops())
  expect([me(), useStore().wx_user_info.companyId, mayCancel()]).toEqual(['段永平', first!.id, true])
  expect(useStore().wx_category_obj).toEqual({})
  expect(app.text()).toContain('切换成功')
  await changeShop(second!, await shops())
  expect(me()).toBe('贺春生')
  // Going back to the company is the same call; the main account and the shop list that were
  // stored meanwhile have to be gone afterwards.
  await changeShop(company!, await shops())
  expect([me(), useStore().wx_user_info.accountType]).toEqual(['周国强', 1])
  expect([getStorage('sourseWxUserinfo'), getStorage('sourseWxShopList')]).toEqual([undefined, undefined])
})

test('a change that fails half way leaves the old account whole, and says no success', async () => {
  const app = await openPage(MY_CENTRE, { as: 'workshop' })
  const [, shop] = await shops()
  // The rights are asked for after the new account has been answered but before it is kept, so a
  // failure here must leave name, rights and storage untouched.
  app.fail('GetButton')
  await expect(changeShop(shop!, [])).rejects.toThrow()
  await expect(changeShop({ id: 4, name: '宏达汽修' }, [])).rejects.toThrow('没有这个门店')
  expect([me(), mayCancel(), getStorage('sourseWxUserinfo')]).toEqual(['周国强', true, undefined])
  expect(app.text()).not.toContain('切换成功')
})

test('a shop whose main account has been signed out ends too', async () => {
  const app = await openPage(MY_CENTRE, { as: 'workshop' })
  // Read before the first change: afterwards `wx_user_info` is the shop's account, and the main
  // one waits in storage.
  const main = useStore().wx_user_info.token!
  const all = await shops()
  await changeShop(all[1]!, all)
  endSession(app.backend, main)
  await changeShop(all[2]!, all).catch(report)
  expect(app.text()).toContain('登录失效')
  await app.wait(2000)
  // Only the workshop account is gone; the member stays signed in.
  expect([useStore().wx_user_info, useStore().signedIn]).toEqual([{}, true])
})

test('a new member binds an account by its password, and nothing is left after unbinding', async () => {
  const app = await openPage(MY_CENTRE, { user: 1005 })
  await expect(bindWorkshop('zhouji', 'wrong')).rejects.toThrow('账号或密码错误')
  expect(useStore().wx_user_info).toEqual({})
  await bindWorkshop('zhouji', 'zv123456')
  expect([me(), mayCancel()]).toEqual(['周国强', true])

  // Another day: the binding opens it without a password.
  useStore().wxLogOut()
  expect(await openSession({ route: WORKBENCH, query: {}, options: {} })).toBe(true)
  expect([me(), mayCancel()]).toEqual(['周国强', true])

  await unbindWorkshop()
  expect([useStore().wx_user_info, mayCancel()]).toEqual([{}, false])
  expect(useStore().user_info).toMatchObject({ id: 1005, bindWXId: 0, wxAccountBinding: '' })
  expect(app.backend.find(users, 1005)).toMatchObject({ bindWXId: 0, wxAccountBinding: '' })
})

test('a member binds only the account whose password they have just given', async () => {
  const app = await openPage(MY_CENTRE, { user: 1005 })
  const forged = { wxAccountBinding: 'zhouji', bindWXId: 1 }
  await expect(user.AddWXAccountBinding(forged)).rejects.toThrow('请先验证')
  // A correct password for one account doesn't open the way to binding another: 'hongda' was
  // checked, 'zhouji' is asked for.
  await entry.apiAuthBindUserChkByPost({ phone: 'hongda', pwd: 'zv123456' })
  await expect(user.AddWXAccountBinding(forged)).rejects.toThrow('请先验证')
  expect(app.backend.find(users, 1005)).toMatchObject({ bindWXId: 0 })
  // Writes the binding into the store alone; the backend still has `bindWXId` 0 and refuses the
  // session.
  useStore().UpdataUserInfo({ ...useStore().user_info, ...forged })
  await expect(workshopSession()).rejects.toThrow('绑定已失效')
})
