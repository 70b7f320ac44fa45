/*
 * Opens pages that need a fleet or driver session while the sign-in, the binding or the session is
 * missing or has ended, and follows the visitor until the page appears. The helpers `signIn`,
 * `bindDriver` and `bindStaff` fill in the forms on the way, so each works only while its form is
 * on screen. The tests then compare route and query, because the wanted address has to survive
 * every page in between.
 */
import { expect, test } from 'vitest'
import { smsCodes } from '#backend/content/account'
import { releaseDriver } from '#backend/fleet/drivers/members'
import { staff } from '#backend/fleet/organisation/staff'
import { openPage, type TestApp } from '#tests/openPage'
import { navigateTo } from '@/runtime'
import { useStore } from '@/store'

const DUE = 'qmDriver/pages/driverCenter/repaymentDetail'
/** a member who has bound nothing, and whom a company knows as a driver */
const UNBOUND = '19900000005'
const FLEETS = 'qm/pages/fleet/fleet'
/**
 * Reads the code from the backend's rows, so it must have been requested first; without a row this
 * throws.
 */
const codeFor = (app: TestApp, tel: string) => app.backend.rows(smsCodes).find(sent => sent.tel === tel)!.code

async function signIn(app: TestApp, phone: string) {
  await app.type('请输入手机号', phone)
  await app.tap('获取验证码')
  await app.type('请输入验证码', codeFor(app, phone))
  await app.tap('同意并继续')
}
async function bindDriver(app: TestApp) {
  await app.type('请输入手机号', UNBOUND)
  await app.tap('获取验证码')
  await app.type('请输入验证码', codeFor(app, UNBOUND))
  await app.tap('我已阅读并同意')
  // Sends the form by the enter key in the phone field, after the agreement has been ticked.
  await app.enter('请输入手机号')
}
async function bindStaff(app: TestApp) {
  await app.type('请输入账号', '13820000007')
  await app.type('请输入密码', 'zv123456')
  await app.tap('我已阅读并同意')
  await app.enter('请输入密码')
}

// The name in the second link is `a&b`. If it weren't encoded again on the way, the `&` would
// split it into two parameters and the addresses would differ.
test.each([
  ['a driver', `${DUE}?id=1`, '19900000003', { qm_sj_user_info: { fullName: '黄建军' } }],
  ['fleet staff', `${FLEETS}?name=a%26b`, '19900000002', { qm_user_info: { fullName: '林晓峰' } }],
])('%s who is signed out signs in and sees the page of their link', async (_who, address, phone, session) => {
  const app = await openPage(address)
  expect(app.route()).toBe('pages/user/login_page')
  // Nothing may be asked of the fleet backend before somebody has signed in.
  expect(app.sent('/fleet/')).toEqual([])
  await signIn(app, phone)
  expect(`${app.route()}?${new URLSearchParams(app.query())}`).toBe(address)
  expect(useStore()).toMatchObject(session)
  expect(app.text()).not.toContain('失效')
})

test('the fleet’s page comes with the rights of its visitor', async () => {
  const app = await openPage(FLEETS, { user: 1002 })
  expect(app.text()).toContain('宝安城配一队')
  expect(useStore().qm_auth_button.length).toBeGreaterThan(50)
})

test('a session whose rights don’t come isn’t begun: the next try brings both', async () => {
  const app = await openPage('pages/home/home', { user: 1002 })
  // The account is answered but its rights are not. Storing the account alone would leave a
  // session that seems complete and allows nothing, so neither is kept until a reload brings both.
  app.fail('GetButton')
  await navigateTo('qm/pages/fleet/add?id=1')
  await app.wait(0)
  expect(localStorage.getItem('qm_user_info')).toBeNull()
  await app.tap('重新加载')
  expect(app.text()).toMatch(/13800010001 修改/)
})

test('who isn’t bound yet binds after signing in, and arrives as well', async () => {
  const app = await openPage(`${DUE}?id=7&from=sms`)
  await signIn(app, UNBOUND)
  expect(app.route()).toBe('qmDriver/pages/bind/bind')
  await bindDriver(app)
  // Two detours, login and binding, and both parameters are still there.
  expect([app.route(), app.query()]).toEqual([DUE, { id: '7', from: 'sms' }])

  const desk = await openPage(`${FLEETS}?name=a`, { user: 1001 })
  expect(desk.route()).toBe('qm/pages/company/binding')
  await bindStaff(desk)
  expect([desk.route(), desk.query()]).toEqual([FLEETS, { name: 'a' }])
})

test('what everybody may read asks for no session', async () => {
  const app = await openPage('qm/pages/agreement/agreement')
  expect(app.text()).toContain('Qormi管车用户使用协议')
})

test.each(['qmDriver/pages/home/home', 'qmDriver/pages/driverCenter/driverPayRentList', DUE])(
  'a driver whose binding has ended is led from %s to another, and back',
  async route => {
    const app = await openPage('pages/my/my_center', { as: 'driver' })
    // Ends the binding only on the backend, after the app has begun its session, so the app learns
    // of it from the refusal on the next page.
    releaseDriver(app.backend, 1)
    await navigateTo(route, { id: 1 })
    await app.wait(0)
    expect(app.text()).toContain('司机账号绑定已失效，请重新绑定')
    await app.tap('去绑定')
    await bindDriver(app)
    expect([app.route(), app.query()]).toEqual([route, { id: '1' }])
    expect(app.text()).not.toContain('失效')
  },
)

test('staff whose account has ended are led to another, and back', async () => {
  const app = await openPage(FLEETS, { as: 'fleet' })
  // Status 3 ends the staff account while the app still holds its session.
  app.backend.find(staff, 1)!.status = 3
  await navigateTo('qm/pages/fleet/add', { id: 1 })
  await app.wait(0)
  expect(app.text()).toContain('企业账号绑定已失效，请重新绑定')
  await app.tap('去绑定')
  await bindStaff(app)
  expect([app.route(), app.query()]).toEqual(['qm/pages/fleet/add', { id: '1' }])
  expect(app.text()).toContain('宝安城配一队')
})

test.each([DUE, 'qmDriver/pages/autoLogin/autoLogin'])(
  'a link to %s helps a driver whose phone still believes in a binding that has ended',
  async route => {
    // The redirect carries a query of its own, so it's encoded whole; otherwise its `?` and `=`
    // would mix with those of the outer address.
    const query = route === DUE ? 'id=1' : `redirect=${encodeURIComponent(`/${DUE}?id=1`)}`
    const app = await openPage('pages/home/home', { user: 1003 })
    releaseDriver(app.backend, 1)
    await navigateTo(`${route}?${query}`)
    await app.wait(0)
    await app.tap('去绑定')
    await bindDriver(app)
    // Both links end on the same page: the automatic login is only a way through.
    expect([app.route(), app.query()]).toEqual([DUE, { id: '1' }])
  },
)
