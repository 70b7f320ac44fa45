import { isPhone } from '../../src/utils/text.ts'
import type { Call } from '../routes.ts'
import { collection, type World } from '../world.ts'

/** Partners send SMS codes of their own, which are good for nothing here. */
interface PartnerCode {
  id: number
  partner: string
  tel: string
  code: string
}
const codes = collection<PartnerCode>('id')

/** False where nobody could receive it. */
export function sendPartnerCode(world: World, partner: string, tel: string, digits: number): boolean {
  if (!isPhone(tel)) return false
  const code = String(Math.floor((1 + Math.random() * 9) * 10 ** (digits - 1)))
  world.remove(codes, each => each.partner === partner && each.tel === tel)
  world.add(codes, id => ({ id, partner, tel, code }))
  world.print(`短信 ${tel}：【${partner}】验证码 ${code}，5分钟内有效`)
  return true
}
/** Codes are good for one use. */
export const usePartnerCode = ({ remove }: World, partner: string, tel: string, code: string): boolean =>
  remove(codes, each => each.partner === partner && each.tel === tel && each.code === String(code)) > 0

/** Says so when a partner learns who is signed in here. */
export function guardToken({ request, trouble }: Call): void {
  if (request.headers.has('Authorization')) trouble(`A member's token has gone to a partner: ${request.url}`)
}
