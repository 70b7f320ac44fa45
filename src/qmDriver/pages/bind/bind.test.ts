/*
 * Binds members to drivers by phone number and code, and breaks off the second of the two calls
 * that a binding takes. The driver's session is fetched first and the member is bound after it, so
 * a failure between them must leave the phone's storage as it was.
 */
import { expect, test } from 'vitest'
import { openPage, type TestApp } from '#tests/openPage'
import { users } from '#backend/catalogue/users'
import { smsCodes } from '#backend/content/account'
import { getStorage } from '@/runtime'

/**
 * Submits by the enter key of the phone field, checks the message and waits until it has gone, so
 * that the next one is read by itself.
 */
const told = async (app: TestApp, text: string) => {
  await app.enter('请输入手机号')
  expect(app.text()).toContain(text)
  await app.wait(2000)
}

test('the phone takes over nothing until both backends agree, and the same code does it then', async () => {
  const app = await openPage('qmDriver/pages/bind/bind', { user: 1005 })
  await told(app, '请输入手机号')
  await app.type('手机号', '19900000005')
  await told(app, '请输入验证码')
  await app.tap('获取验证码')
  await app.type('验证码', app.backend.rows(smsCodes)[0]!.code)
  await told(app, '请同意用户使用协议')
  await app.tap('我已阅读并同意')
  // The driver's session has already been fetched when this call fails, yet none of it may be
  // stored.
  app.fail('BindQmDriverId', 500)
  await told(app, '请求出错')
  expect(getStorage('qm_sj_user_info')).toBeUndefined()
  expect(getStorage('user_info')).toMatchObject({ bindQmDriverId: 0 })
  // No new code is asked for: the one typed before still serves.
  await app.enter('请输入手机号')
  expect(app.route()).toBe('freight/pages/index/index')
  expect(getStorage('user_info')).toMatchObject({ bindQmDriverId: 20 })
  expect(getStorage('hy_user_info')).toEqual({ id: 20, type: 1 })
})

test('a binding whose answer got lost is there all the same', async () => {
  const app = await openPage('qmDriver/pages/bind/bind', { user: 1005 })
  await app.type('手机号', '19900000005')
  await app.tap('获取验证码')
  await app.type('验证码', app.backend.rows(smsCodes)[0]!.code)
  await app.tap('我已阅读并同意')
  // The backend has stored the binding; the page learns that by looking up the member's
  // `bindQmDriverId`.
  app.fail('BindQmDriverId', 'unanswered')
  await app.enter('请输入手机号')
  expect(app.route()).toBe('freight/pages/index/index')
})

test('nobody drives under that number', async () => {
  const app = await openPage('qmDriver/pages/bind/bind', { user: 1006 })
  await app.type('手机号', '19900000006')
  await app.tap('获取验证码')
  await app.type('验证码', app.backend.rows(smsCodes)[0]!.code)
  await app.tap('我已阅读并同意')
  await told(app, '没有找到该手机号的租车记录')
  expect(app.route()).toBe('qmDriver/pages/bind/bind')
})

test('my centre offers a new binding once the company has ended the old one', async () => {
  const app = await openPage('pages/my/my_center', { user: 1003 })
  // Changed behind the app's back, so the page can only know it after it has been left and opened
  // again.
  app.backend.find(users, 1003)!.bindQmDriverId = 0
  await app.leaveAndReturn()
  await app.tap('Qormi管车-司机端')
  expect(app.route()).toBe('qmDriver/pages/bind/bind')
})
