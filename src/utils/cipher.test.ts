/*
 * Checks the cipher against Node's own implementation in both directions and for each context,
 * then checks that unreadable input yields an empty text instead of an error.
 */
import { createCipheriv } from 'node:crypto'
import { expect, test } from 'vitest'
import { settings } from '../settings'
import { decryptDES, encryptDES, type CipherContext } from './cipher'

/** Triple DES with one key three times over is plain DES. */
function peer(text: string, context: CipherContext): string {
  const cipher = createCipheriv('des-ede3-cbc', settings.desKey.repeat(3), settings.desIv[context])
  return cipher.update(text, 'utf8', 'base64') + cipher.final('base64')
}

test.each(['qm', 'tv', 'yzm'] as const)('speaks with its peers in the context %s', context => {
  // Eleven bytes leave a block of eight unfilled, eight fill it exactly and gain a whole block of
  // padding, and the last text has characters of several bytes.
  for (const text of ['13800138000', '12345678', '京A12345 张三']) {
    expect(encryptDES(text, context)).toBe(peer(text, context))
    expect(decryptDES(peer(text, context), context)).toBe(text)
  }
})

test('gives an empty text for what it cannot read', () => {
  expect(encryptDES('')).toBe('')
  // The last two are valid Base64 but give 3 and 9 bytes, which are no whole blocks.
  expect(['', null, '不是密文', 'YWJj', peer('13800138000', 'qm').slice(0, 12)].map(text => decryptDES(text))).toEqual(
    Array(5).fill(''),
  )
})
