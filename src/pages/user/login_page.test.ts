/*
 * Goes through the ways to sign in, by SMS code, password, WeChat account and the phone's own
 * number, and through registering, resetting a password and deleting an account. SMS codes are
 * read from the backend's rows after the page has asked for them, so asking comes before typing.
 * Several tests lose the answer to a call that changes something: the app must then find out what
 * happened and not send the change twice. The route at the end shows whether the user came back to
 * the right page.
 */
import { expect, test, vi } from 'vitest'
import { smsCodes } from '#backend/content/account'
import { invitations } from '#backend/content/rewards/rows'
import { logins, users } from '#backend/catalogue/users'
import { openPage, type TestApp } from '#tests/openPage'
import { navigateTo } from '@/runtime'
import { useStore } from '@/store'

/**
 * This number belongs to member 1001, which the tests rely on when they expect that id.
 */
const PHONE = '19900000001'
const READING = 'pages/report/report'
const NEW_PHONE = '13800138000'
/** the form's button itself: only a tap on it sends the form here */
const SEND = '[type=submit]'
/**
 * The code exists only once it has been requested; before that nothing is found and the read
 * throws.
 */
const codeFor = (app: TestApp, tel: string) => app.backend.rows(smsCodes).find(sent => sent.tel === tel)!.code

/** the sign-in page over a page that somebody was reading */
async function openOver(query = {}) {
  // The page beneath matters: signing in without a usable redirect leads back to it.
  const app = await openPage(READING)
  await navigateTo('pages/user/login_page', query)
  return app
}

/**
 * Returns the code, so that a call can stand as the argument of a typing step: the code is
 * requested first and typed afterwards.
 */
async function askCode(app: TestApp, phone: string) {
  await app.type('请输入手机号', phone)
  await app.tap('获取验证码')
  return codeFor(app, phone)
}

test('the last digit of the SMS code signs in, once the user has agreed, and leads back to where they were', async () => {
  const app = await openOver()
  await app.type('请输入验证码', await askCode(app, PHONE))
  // The code is complete, yet nothing is sent before the user agrees; agreeing then sends the form
  // without another tap.
  expect(app.sent('User/Login')).toHaveLength(0)
  await app.tap('同意并继续')
  expect(app.sent('User/Login')).toHaveLength(1)
  expect(app.route()).toBe(READING)
  expect(useStore().user_info).toMatchObject({ id: 1001, access_token: expect.any(String) })
})

test('a refused code is told, and nothing typed is lost', async () => {
  const app = await openPage('pages/user/login_page')
  await app.tap('我已阅读并同意')
  await askCode(app, PHONE)
  // Typing the sixth digit sends the form, so the refusal comes without a tap on the button.
  await app.type('请输入验证码', '000000')
  expect(app.text()).toContain('验证码错误或已过期')
  expect(app.text()).toContain(PHONE)
  expect(app.text()).toContain('000000')
  expect(useStore().signedIn).toBe(false)
})

test('the countdown follows the clock while the phone sleeps, and a corrected number needn’t wait', async () => {
  const app = await openPage('pages/user/login_page')
  await askCode(app, PHONE)
  expect(app.text()).toContain('60秒重新获取')
  await app.wait(5000)
  // 60 seconds less the 5 that have passed leave 55. A tap now explains the wait and sends no
  // code.
  await app.tap('55秒重新获取')
  expect(app.text()).toContain('倒计时结束后再发送')
  await app.type('请输入手机号', NEW_PHONE)
  await app.tap('获取验证码')
  // The countdown belongs to the number it was started for, so the second number gets its code at
  // once.
  expect(app.sent('SendALLSmsNew')).toHaveLength(2)

  // This moves the clock without running any timers, as when a phone sleeps. A countdown that
  // merely counted ticks would still be waiting; 61 seconds are enough to end one of 60.
  vi.setSystemTime(Date.now() + 61_000)
  await app.leaveAndReturn()
  await app.tap('重新获取')
  expect(app.sent('SendALLSmsNew')).toHaveLength(3)
})

test.each([
  ['a page', 'pages/update/update?from=1', 'pages/update/update'],
  ['a tab', '/pages/experience/experience', 'pages/experience/experience'],
  ['nothing', undefined, READING],
  ['a page that is missing', '/nowhere/at/all', READING],
  ['an address outside the app', 'https://evil.example/x', READING],
  ['a foreign page in the web view', '/pages/webview/webview?url=https://evil.example', READING],
])('a redirect to %s is followed after signing in, and never holds the user up', async (_what, redirect, route) => {
  // A redirect to a page or tab of the app is followed. A missing page, an outside address and a
  // web view with a foreign url all end where no redirect does, on the page beneath.
  const app = await openOver({ redirect })
  await app.tap('密码登录')
  await app.type('请输入手机号', PHONE)
  await app.type('请输入密码', 'zv123456')
  await app.tap('我已阅读并同意')
  await app.tap(SEND)
  expect(useStore().signedIn).toBe(true)
  expect(app.route()).toBe(route)
})

test('who steps back while the sign-in is on its way stays where they went', async () => {
  const app = await openOver({ redirect: 'pages/update/update' })
  await app.tap('密码登录')
  await app.type('请输入手机号', PHONE)
  await app.type('请输入密码', 'zv123456')
  await app.tap('我已阅读并同意')
  // The reply waits until the user has stepped back; it may then sign them in but not move them to
  // the redirect.
  const answer = app.hold('User/Login')
  await app.tap(SEND)
  await app.back()
  await answer()
  expect(useStore().signedIn).toBe(true)
  expect(app.route()).toBe(READING)
})

test('an unknown WeChat account binds a phone number first, and then signs in at once', async () => {
  const app = await openPage('pages/user/login_page')
  const withWechat = async () => {
    await app.tap('微信')
    // Consent is asked for only where it hasn't been given, so the helper works on both passes.
    if (app.text().includes('同意并继续')) await app.tap('同意并继续')
    await app.type('微信账号', 'wx-demo')
    await app.tap('确定')
  }
  await withWechat()
  expect(app.text()).toContain('绑定手机号')
  await app.type('请输入验证码', await askCode(app, PHONE))
  expect(useStore().user_info.id).toBe(1001)
  // The account is now stored with the member's login, which is why the second pass needs no phone
  // number.
  expect(app.backend.find(logins, 1001)).toMatchObject({ openId: 'wx-demo' })

  useStore().logOut()
  await app.wait(0) // my centre gives way to the visitors' page
  await navigateTo('pages/user/login_page')
  await withWechat()
  expect(useStore().user_info.id).toBe(1001)
})

test('the phone’s own number signs in', async () => {
  const app = await openPage('pages/user/login_page')
  await app.tap('我已阅读并同意')
  await app.tap('本机号码')
  await app.type('手机号', NEW_PHONE)
  await app.tap('确定')
  expect(useStore().user_info.tel).toBe(NEW_PHONE)
})

test('who registers with an invite code is welcomed, and the inviter is remembered', async () => {
  const app = await openOver({ mode: 'register' })
  await app.type('请输入验证码', await askCode(app, NEW_PHONE))
  await app.type('设置密码', 'secret1')
  await app.tap('我已阅读并同意')
  await app.type('邀请码', '9')
  await app.tap(SEND)
  // A refused invite code leaves the form as it is; only that field is typed again before the next
  // attempt.
  expect(app.text()).toContain('请输入正确的邀请码')
  await app.type('邀请码', '6002')
  await app.tap(SEND)
  expect(app.route()).toBe('pages/authorization/getPhoneNum')
  // Code 6002 belongs to member 1002, whose id the welcome page receives as the inviter, beside
  // the new member's number.
  expect(app.query()).toEqual({ id: '1002', tel: NEW_PHONE })
  expect(app.backend.rows(invitations)[0]).toMatchObject({ userId: 1002, toUserId: useStore().user_info.id })
  await app.tap('开始使用')
  expect(app.route()).toBe(READING)
})

test.each(['at once', 'with the next tap'])('who has registered without an answer is signed in %s', async when => {
  const app = await openOver({ mode: 'register' })
  await app.type('请输入验证码', await askCode(app, NEW_PHONE))
  await app.type('设置密码', 'secret1')
  await app.type('邀请码', '6002')
  await app.tap('我已阅读并同意')
  // The backend registers the member but the answer is lost. With andGone the connection stays
  // away until reconnect, so the app can't look for itself and has to tell the user that it may
  // have worked.
  app.fail('User/Register', 'unanswered', when === 'at once' ? undefined : 'andGone')
  await app.tap(SEND)
  if (when !== 'at once') {
    expect(app.text()).toContain('可能已经成功')
    await app.reconnect()
    await app.tap(SEND)
  }
  // One registration in both cases: the second tap finds the account that exists and signs in to
  // it.
  expect([app.route(), useStore().user_info.tel, app.sent('User/Register').length]).toEqual([
    'pages/authorization/getPhoneNum',
    NEW_PHONE,
    1,
  ])
})

test('a forgotten password is set anew and signs in', async () => {
  const app = await openPage('pages/user/login_page')
  await app.tap('密码登录')
  await app.tap('忘记密码')
  await app.type('验证码', await askCode(app, PHONE))
  await app.type('6至20位', 'another1')
  await app.type('再次输入新密码', 'another2')
  await app.tap('确定')
  expect(app.text()).toContain('两次输入的密码不一致')
  await app.type('再次输入新密码', 'another1')
  await app.tap('确定')
  // The notice of success stays for a moment before the sign-in page returns, with the number
  // already filled in.
  await app.wait(1500)
  expect(app.text()).toContain(PHONE)
  await app.type('请输入密码', 'another1')
  await app.tap('我已阅读并同意')
  await app.tap(SEND)
  expect(useStore().signedIn).toBe(true)
})

test.each(['at once', 'with the next tap'])(
  'a password that was set without an answer is found set %s, though its SMS code has been used',
  async when => {
    const app = await openPage('pages/user/login_page')
    await app.tap('密码登录')
    await app.tap('忘记密码')
    await app.type('验证码', await askCode(app, PHONE))
    await app.type('6至20位', 'another1')
    await app.type('再次输入新密码', 'another1')
    // The same two cases as for registering: the app can check at once, or only after the
    // connection is back.
    app.fail('ResetPassword', 'unanswered', when === 'at once' ? undefined : 'andGone')
    await app.tap('确定')
    if (when !== 'at once') {
      expect(app.text()).toContain('可能已经成功')
      await app.reconnect()
      await app.tap('确定')
    }
    expect(app.text()).toContain('密码已修改，请重新登录')
    // The second tap sends no second reset, which the used code would turn into a refusal.
    expect(app.sent('ResetPassword')).toHaveLength(1)
  },
)

test('who acts for a dealer gets codes on their own number', async () => {
  const app = await openPage('pages/user/cancellation/cancellation', { user: 1001 })
  // Puts a dealer's number into the store, as happens to members who act for one; the page must
  // show the member's own, 199 to 0001, with the middle hidden.
  useStore().UpdataUserInfo({ ...useStore().user_info, tel: '13800138000' })
  await app.tap('我已了解，仍要注销账号')
  await app.tap('下一步')
  expect(app.text()).toMatch(/199\S*0001/)
})

test.each(['', ', though the answer got lost', ', though nobody could look at first'])(
  'a deleted account is gone, and nobody stays signed in%s',
  async lost => {
    const app = await openPage('pages/user/cancellation/cancellation', { user: 1001 })
    await app.tap('我已了解，仍要注销账号')
    await app.tap('下一步')
    await app.tap('获取验证码')
    await app.type('验证码', codeFor(app, PHONE))
    // An empty case loses nothing. The second loses only the answer, and the third the connection
    // as well, until reconnect.
    if (lost) app.fail('Cancellation', 'unanswered', lost.includes('nobody') ? 'andGone' : undefined)
    await app.tap(SEND)
    await app.tap('确定注销')
    if (lost.includes('nobody')) {
      expect(app.text()).toContain('可能已经成功')
      await app.reconnect()
      // The repeated attempt asks for confirmation again, though the account may be gone already;
      // it must end as a success and not as an unknown member.
      await app.tap(SEND)
      await app.tap('确定注销')
    }
    await app.tap('确定')
    expect(app.backend.find(users, 1001)).toBeUndefined()
    // A profile left in storage would show the deleted member as signed in at the next start.
    expect(localStorage.getItem('user_info')).toBeNull()
    expect(app.route()).toBe('pages/home/home')
  },
)
