/*
 * Asks for contract sign info over HTTP on a fresh backend, signed in as a driver and as a staff
 * member, and checks who gets data and who gets 403.
 */
import { expect, test } from 'vitest'
import { users } from '#backend/catalogue/users'
import { createBackend } from '#backend/index'
import { decryptDES } from '@/utils/cipher'

test('a contract’s signing data is for its driver and the company’s staff alone', async () => {
  const backend = createBackend()
  const ask = async (userId: number, id: number) => {
    const headers = { Authorization: `Bearer ${backend.signIn(userId).access_token}` }
    const request = new Request(`http://local/fleet/api/AppContractInfo/GetContractSignInfo?Id=${id}`, { headers })
    return (await backend.fetch(request)).json()
  }
  const { data } = await ask(1003, 1)
  // Contract 1 is split into instalments of 2600 and 2300, so the larger is shown. The empty
  // object still demands a second pay item.
  expect(data).toMatchObject({ fullName: '黄建军', payitem: [{ typeName: '租金', amount: 2600, isSign: false }, {}] })
  expect(decryptDES(data.cardNo)).toMatch(/^4403/)
  expect((await ask(1003, 2)).status).toBe(403)
  expect((await ask(1002, 2)).status).toBe(200)
  backend.find(users, 1002)!.bindQmId = 6 // of the branch in 深圳, which contract 3 has nothing to do with
  expect((await ask(1002, 3)).status).toBe(403)
})
