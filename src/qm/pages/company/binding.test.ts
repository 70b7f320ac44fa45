import { expect, test } from 'vitest'
import { users } from '#backend/catalogue/users'
import { staffPasswords } from '#backend/fleet/organisation/staff'
import { openPage, type TestApp } from '#tests/openPage'
import { useStore } from '@/store'
import { can } from '@/store/rights'

const door = 'qm/pages/company/binding'
const NEWCOMER = 1005
const bound = (app: TestApp) => app.backend.find(users, NEWCOMER)!.accountBinding
async function bind(app: TestApp, pwd = 'zv123456') {
  await app.type('账号', '13820000007')
  await app.type('密码', pwd)
  await app.enter('密码')
}

test('a new member binds an account, works, and has nothing left after unbinding', async () => {
  const storage = { qm_category_obj: { startTime: Date.now(), codes: { insureType: { 1: '别家公司的险种' } } } }
  const app = await openPage(door, { user: NEWCOMER, storage })
  await bind(app)
  expect(app.text()).toContain('请同意用户使用协议')
  await app.tap('我已阅读并同意')
  await bind(app, 'wrong-one')
  expect(app.text()).toContain('账号或密码错误')
  await bind(app)
  expect([app.route(), bound(app)]).toEqual(['qm/pages/home/home', '13820000007'])
  expect(app.text()).toContain('鹏程绿运深圳分公司')
  // The session brings the traffic platform's password, too: only its account stays on the phone.
  const { jgPassword } = app.backend.find(staffPasswords, 7)!
  const kept = localStorage.getItem('qm_user_info')
  expect([kept, jgPassword]).toEqual([expect.stringContaining('szcg_wuhb'), expect.stringMatching(/.{6}/)])
  expect(kept).not.toContain(jgPassword)
  expect(JSON.stringify(useStore().qm_category_obj)).not.toContain('别家公司的险种')

  await app.tap('菜单')
  await app.tap('解除绑定')
  await app.tap('确定')
  expect([bound(app), can('AppCarinfo', 'Add')]).toEqual(['', false])
  await app.tap('Qormi管车-企业端')
  expect(app.route()).toBe(door)
})

test('whoever was on the way elsewhere gets there, but not onto a foreign page', async () => {
  const go = async (redirect: string) => {
    const app = await openPage(`${door}?redirect=${encodeURIComponent(redirect)}`, { user: NEWCOMER })
    await app.tap('我已阅读并同意')
    await bind(app)
    return app.route()
  }
  expect(await go('/qm/pages/fleet/fleet')).toBe('qm/pages/fleet/fleet')
  expect(await go('pages/webview/webview?url=https://evil.example')).toBe('qm/pages/home/home')
})

test('a role can be tried without a binding, with the rights of its job', async () => {
  const app = await openPage(door, { user: NEWCOMER })
  await app.tap('演示体验')
  await app.tap('财务')
  await app.tap('确认')
  expect([app.route(), useStore().qm_user_info.jobName, bound(app)]).toEqual(['qm/pages/home/home', '财务', ''])
  expect([can('AppFinanceIncome', 'AddIncome'), can('AppCarinfo', 'Add')]).toEqual([true, false])
})

async function register(holdBack: boolean) {
  const said: string[] = []
  const app = await openPage(door, { user: NEWCOMER, holdBack, print: line => said.push(line) })
  await app.tap('注册企业')
  await app.type('企业名称', '大鹏湾冷链')
  await app.type('企业地址', '深圳市大鹏新区海港路8号')
  await app.type('联系人', '区志强')
  await app.tap('获取验证码')
  expect(app.text()).toContain('请输入正确的电话号码')
  await app.type('手机号', '13912340000')
  await app.tap('获取验证码')
  await app.type('请输入验证码', said.join().match(/验证码 (\d+)/)![1]!)
  await app.tap('我已阅读并同意')
  await app.enter('验证码')
  return app
}

test('a company registers by SMS code and is in at once', async () => {
  const app = await register(false)
  expect(app.text()).toContain('账号是您的手机号,密码默认为123456')
  await app.tap('确定')
  expect([app.route(), useStore().qm_user_info.companyName]).toEqual(['qm/pages/home/home', '大鹏湾冷链'])
})

test('a company that must be reviewed waits for it', async () => {
  const app = await register(true)
  expect(app.text()).toContain('三个工作日内审核')
  await app.tap('确定')
  expect([app.route(), bound(app)]).toEqual([door, ''])
})
