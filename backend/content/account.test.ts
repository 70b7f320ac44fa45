/*
 * Checks sign-in by SMS code and the life of a token, by sending real Request objects through a
 * backend's fetch. Each test creates its own backends.
 */
import { expect, test } from 'vitest'
import { createBackend } from '../index.ts'
import { smsCodes } from './account.ts'

/**
 * Passing a body turns the call into a POST, even an empty object; without one it is a GET.
 */
const call = async (backend: ReturnType<typeof createBackend>, path: string, body?: object, token = '') => {
  const request = new Request(`http://localhost${path}`, {
    method: body ? 'POST' : 'GET',
    headers: { Authorization: `Bearer ${token}` },
    body: body && JSON.stringify(body),
  })
  return (await backend.fetch(request)).json()
}

test('an SMS code signs in once, and a wrong one is refused without ending a session', async () => {
  const said: string[] = []
  const backend = createBackend({ print: line => said.push(line) })
  // 19900000001, enciphered with the keys of .env
  await call(
    backend,
    `/api/Dealer/SendALLSmsNew?mobile=${encodeURIComponent('93cLQbdUd6HKa+MuFCcGNA==')}&smsType=1&timeNum=60`,
  )
  // Reads the stored row to learn the code, which the reply to the app doesn't contain.
  const [sent] = backend.rows(smsCodes)
  expect(said.join()).toContain(sent!.code)

  const login = (code: string) => call(backend, '/api/app/User/Login', { phone: sent!.tel, code })
  // Generated codes start at 100000, so this guess can't hit by chance.
  expect(await login('000000')).toMatchObject({ code: 1, msg: '验证码错误或已过期' })
  expect(await login(sent!.code)).toMatchObject({ code: 0, data: { id: 1001, access_token: expect.any(String) } })
  // The successful sign-in has removed the code, so the same one now fails.
  expect(await login(sent!.code)).toMatchObject({ code: 1 })
})

test('a token stays good when the server starts anew, until its owner signs out', async () => {
  const { access_token: token } = createBackend().signIn(1001)
  const restarted = createBackend()
  // A blank code is refused with code 1 rather than 401: the token was accepted, and the account
  // survives for the next steps.
  expect(await call(restarted, '/api/app/User/Cancellation', { code: '' }, token)).toMatchObject({ code: 1 })
  await call(restarted, '/api/app/User/ExitLgoin', {}, token)
  expect(await call(restarted, '/api/app/User/Cancellation', { code: '' }, token)).toEqual({
    statuscode: 401,
    message: '登录失效',
    data: null,
  })
  expect(await call(restarted, '/api/app/User/Cancellation', {}, token.replace('1001', '1002'))).toMatchObject({
    statuscode: 401,
  })
})
