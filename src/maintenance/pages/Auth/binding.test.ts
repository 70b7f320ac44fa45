/*
 * Plays a new member's first visit: opening the workbench leads to the binding form, and accepted
 * credentials lead back to the workbench. `bind` types into both fields and submits with enter in
 * the password field, so the form is also tried without a button.
 */
import { expect, test } from 'vitest'
import { users } from '#backend/catalogue/users'
import { openPage, type TestApp } from '#tests/openPage'

const door = 'maintenance/pages/Auth/binding'
const workbench = 'maintenance/pages/home/home'
const NEWCOMER = 1005

async function bind(app: TestApp, account: string, pwd: string) {
  await app.type('账号', account)
  await app.type('密码', pwd)
  await app.enter('密码')
}

test('a new member who opens the workbench binds an account first, and is there', async () => {
  const app = await openPage(workbench, { user: NEWCOMER })
  expect(app.route()).toBe(door)
  await app.enter('密码')
  expect(app.text()).toContain('请输入账号')
  // The leading space makes this password a wrong one, so the form must pass it on untrimmed and
  // keep it.
  await bind(app, 'zhouji', ' zv123456')
  expect(app.text()).toContain('账号或密码错误')
  expect(app.all('input').map(input => (input as HTMLInputElement).value)).toEqual(['zhouji', ' zv123456'])

  await bind(app, 'zhouji', 'zv123456')
  expect(app.text()).toContain('绑定成功')
  expect(app.route()).toBe(workbench)
  expect(app.backend.find(users, NEWCOMER)).toMatchObject({ bindWXId: 1, wxAccountBinding: 'zhouji' })
  await app.back()
  expect(app.route()).not.toBe(door)
})
