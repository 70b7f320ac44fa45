/*
 * Runs the backend in-process and checks that the letter routes refuse a false name, deliver a
 * letter and keep it after its sender is gone.
 */
import { expect, test } from 'vitest'
import { users } from '../catalogue/users.ts'
import { createBackend } from '../index.ts'

test('letters are read and written only by whom the token names', async () => {
  const backend = createBackend({ print: () => {} })
  // The token belongs to `userId`, whatever ids the path or body claim, so a test can pretend to
  // be somebody else. Giving a body turns the call into a POST.
  const call = async (userId: number, path: string, body?: object) => {
    const request = new Request(`http://localhost/api/Circle/${path}`, {
      method: body ? 'POST' : 'GET',
      headers: { Authorization: `Bearer ${backend.signIn(userId).access_token}` },
      body: body && JSON.stringify(body),
    })
    return (await backend.fetch(request)).json()
  }
  // 1009 says that they are 1008
  const refused = { res: false, msg: '用户与登录的账号不符' }
  const letter = { userId: 1008, toUserId: 1002, details: '我是小雨' }
  expect(await call(1009, 'AddLetter', letter)).toMatchObject(refused)
  expect(await call(1009, 'GetDmUserDetail?userId=1001&toUserId=1008')).toMatchObject(refused)
  expect(await call(1009, 'GetDmUserList?userId=1008&page=1')).toMatchObject(refused)

  await call(1009, 'AddLetter', { ...letter, userId: 1009 })
  const { data: received } = await call(1002, 'GetDmUserList?userId=1002&page=1')
  // In this list `isRead` is the number of unread letters, hence 1 after a single new one.
  expect(received[0]).toMatchObject({ userId: 1009, wXnickName: '城配一哥', details: '我是小雨', isRead: 1 })

  backend.remove(users, ({ id }) => id === 1009) // who leaves takes no letters along
  // Conversations come oldest first, so the newest letter is the last.
  expect((await call(1002, 'GetDmUserDetail?userId=1009&toUserId=1002')).data.at(-1)).toMatchObject({
    details: '我是小雨',
  })
})
