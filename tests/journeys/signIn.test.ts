/*
 * Takes visitors through signing in: by password, by SMS code, and again after the session has
 * ended under a half-filled form. The password steps are shared by two journeys and start from a
 * page that offers "登录 / 注册". They type the first demo account's password for any number, so a
 * number passed in must belong to an account with that same password.
 */
import { expect } from 'vitest'
import { demoAccounts } from '../../backend/index.ts'
import { endSession } from '../../backend/sessions.ts'
import { journey } from '../journey.ts'
import type { Phone } from '../phone.ts'

const { tel, pwd } = demoAccounts[0]!

async function signIn(phone: Phone, number: string) {
  await phone.tap('登录 / 注册')
  await phone.tap('密码登录')
  await phone.type('请输入手机号', number)
  await phone.type('请输入密码', pwd)
  await phone.tap('我已阅读并同意')
  await phone.tap('登录')
}

journey(
  'a visitor signs in by password, and still is after a reload',
  { at: 'pages/user/go_login_page' },
  async phone => {
    await signIn(phone, tel)
    await phone.isAt('pages/my/my_center')
    await phone.reload()
    await phone.sees('我的')
    await phone.isAt('pages/my/my_center')
  },
)

journey('on a narrow phone an SMS code is read whole', { at: 'pages/user/forget_password' }, async phone => {
  await phone.page.setViewportSize({ width: 320, height: 568 })
  await phone.type('请输入手机号', '19900000001')
  await phone.tap('获取验证码')
  await phone.sees('秒重新获取')
  await phone.type('请输入验证码', '123456')
  // What an input cannot show is its scrollWidth beyond its clientWidth, so 0 means that no digit
  // is cut off.
  const hidden = (field: Element) => field.scrollWidth - field.clientWidth
  expect(await phone.page.getByPlaceholder('请输入验证码').evaluate(hidden)).toBe(0)
})

journey('the last digit of the SMS code signs in', { at: 'pages/user/login_page' }, async phone => {
  await phone.type('请输入手机号', tel)
  await phone.tap('获取验证码')
  await phone.sees('验证码已发送')
  await phone.tap('我已阅读并同意')
  // No button is tapped after this, so typing the code must itself sign in. That is why the
  // agreement is ticked first.
  await phone.type('请输入验证码', phone.smsCode())
  await phone.sees('登录成功')
  await phone.lacks('未登录')
})

journey(
  'who is signed out in the middle of a form signs in, sends it, and steps back to the list below',
  { as: 'fleet', at: 'qm/pages/fleet/fleet' },
  async phone => {
    await phone.tap('新增')
    await phone.type('车队名称', '坪山新队')
    await phone.type('联系人', '周队长')
    await phone.type('联系电话', '13800000000')
    const token = await phone.page.evaluate(() => JSON.parse(localStorage.getItem('user_info')!).access_token)
    // Ended on the backend only: the phone keeps its token and learns of it when the form is sent.
    endSession(phone.backend, token)
    await phone.tap('提交')
    await signIn(phone, demoAccounts[1]!.tel)
    await phone.isAt('qm/pages/fleet/add')
    await phone.sees('接着上次没提交的内容填写')
    await phone.shot('taken up again')
    await phone.tap('提交')
    await phone.isAt('qm/pages/fleet/fleet')
    await phone.sees('坪山新队')
    await phone.back()
    await phone.isAt('pages/my/my_center')
  },
)
