import des from 'des.js'
import { settings } from '../settings'

/** qm: fleet fields, tv: phone fields of the lease stores, yzm: phone numbers of SMS requests */
export type CipherContext = keyof typeof settings.desIv

const DesCbc = des.CBC.instantiate(des.DES)
const bytes = (text: string) => new TextEncoder().encode(text)

function run(type: 'encrypt' | 'decrypt', input: Uint8Array, context: CipherContext): number[] {
  const cipher = DesCbc.create({ type, key: bytes(settings.desKey), iv: bytes(settings.desIv[context]) })
  return [...cipher.update(input), ...cipher.final()]
}

/** Base64 text; empty for an empty text or on any error. */
export function encryptDES(text: string | null | undefined, context: CipherContext = 'qm'): string {
  if (!text) return ''
  try {
    return btoa(
      run('encrypt', bytes(text), context)
        .map(byte => String.fromCharCode(byte))
        .join(''),
    )
  } catch {
    return ''
  }
}

export function decryptDES(text: string | null | undefined, context: CipherContext = 'qm'): string {
  if (!text) return ''
  try {
    const input = Uint8Array.from(atob(text), letter => letter.charCodeAt(0))
    return new TextDecoder('utf-8', { fatal: true }).decode(Uint8Array.from(run('decrypt', input, context)))
  } catch {
    return ''
  }
}
