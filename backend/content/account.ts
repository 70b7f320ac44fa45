/*
 * Handles a member's account from SMS code to cancellation. Codes are made by sendCode and spent
 * by useCode, which removes the matching row, so a handler calls it after the checks that could
 * still refuse the request. Sign-in by code or number and the binding of a phone create an unknown
 * member through join, which keeps users and logins in step. The successful routes into an account
 * end in signIn, whose reply carries the token.
 */
import { decryptDES } from '../../src/utils/cipher.ts'
import { isPhone } from '../../src/utils/text.ts'
import { blankUser, follows, logins, users, type User } from '../catalogue/users.ts'
import { code, ok, refuse, statuscode } from '../replies.ts'
import { content } from '../routes.ts'
import { endSession, newToken, tokenIn } from '../sessions.ts'
import { collection, type World } from '../world.ts'
import { rewardInvitation } from './rewards/ledger.ts'

/** What a code is asked for, and good for. Other backends' codes have no type. */
export const SMS = { login: 1, register: 2, bindPhone: 3, cancellation: 4, password: 17, withdrawal: 21 } as const

interface SmsCode {
  smsId: number
  smsType: number
  tel: string
  code: string
  /**
   * Milliseconds since the epoch; the code is good while this is later than now.
   */
  until: number
}
export const smsCodes = collection<SmsCode>('smsId')

const wrongCode = '验证码错误或已过期'
const badPassword = '密码需为6至20位'

/** What the app keeps about a member who has signed in. */
export function signIn({ rows }: World, user: User): User & { access_token: string } {
  // A new object, so the stored row never gains the token. The counts come after the spread and
  // replace the row's own fans and attentions.
  return {
    ...user,
    fans: rows(follows).filter(follow => follow.toUserId === user.id).length,
    attentions: rows(follows).filter(follow => follow.userId === user.id).length,
    access_token: newToken('member', user.id, user.account),
  }
}

export default content(({ get, post, signedIn }) => {
  get('/api/Dealer/SendALLSmsNew', world => {
    const { mobile, smsType, timeNum } = world.query
    const tel = decryptDES(mobile, 'yzm')
    if (!isPhone(tel)) return refuse('手机号格式不正确')
    const type = Object.values(SMS).find(each => each === Number(smsType))
    // An unlisted type such as 5 finds nothing and is refused. timeNum has to be a number other
    // than 0, but the lifetime of the code is set in sendCode.
    if (!type || !Number(timeNum)) return refuse('验证码类型不存在')
    sendCode(world, tel, type)
    return ok(1, '验证码已发送')
  })

  post<{ phone: string; code?: string; pwd?: string }>('/api/app/User/Login', world => {
    const { phone, code: sms, pwd } = world.body
    const user = memberOf(world, phone)
    // A code takes precedence: when one is sent, the password isn't looked at, and a phone without
    // an account gets one.
    if (sms) {
      if (!useCode(world, phone, sms, SMS.login)) return code.refuse(wrongCode)
      return code.ok(signIn(world, user ?? join(world, phone)))
    }
    // Both right and user are constants, so the check on right also tells TypeScript that user is
    // defined in the next line.
    const right = user && pwd && world.find(logins, user.id)?.pwd === pwd
    return right ? code.ok(signIn(world, user)) : code.refuse('手机号或密码错误')
  })

  // The operator's own number check stands behind the real token; here the token is the number.
  post<{ token: string }>('/api/app/User/OneClickLogin', world =>
    isPhone(world.body.token)
      ? code.ok(signIn(world, memberOf(world, world.body.token) ?? join(world, world.body.token)))
      : code.refuse('一键登录失败，请使用验证码登录'),
  )

  post<{ phone: string; code: string; pwd: string; Invitationcode: number }>('/api/app/User/Register', world => {
    const { phone, code: sms, pwd, Invitationcode } = world.body
    // An invitation code is the inviter's id plus 5000: 6001 stands for member 1001.
    const inviter = world.find(users, Invitationcode - 5000)
    if (memberOf(world, phone)) return code.refuse('该手机号已注册，请直接登录')
    if (!goodPassword(pwd)) return code.refuse(badPassword)
    if (Invitationcode && !inviter) return code.refuse('邀请码不存在，请核对后重新填写')
    // Comes last of the checks because it spends the code. A password that is too short or a wrong
    // invitation code can be corrected and sent again with the same SMS.
    if (!useCode(world, phone, sms, SMS.register)) return code.refuse(wrongCode)
    const user = join(world, phone, { pwd })
    if (inviter) rewardInvitation(world, inviter.id, user.id)
    return code.ok(signIn(world, user))
  })

  post<{ phone: string; code: string; pwd: string }>('/api/app/User/ResetPassword', world => {
    const { phone, code: sms, pwd } = world.body
    const user = memberOf(world, phone)
    if (!user) return code.refuse('该手机号尚未注册')
    if (!goodPassword(pwd)) return code.refuse(badPassword)
    if (!useCode(world, phone, sms, SMS.password)) return code.refuse(wrongCode)
    // Changes the stored row in place. The lookup can't miss as long as each user has a login,
    // which the seed and join see to.
    world.find(logins, user.id)!.pwd = pwd
    return code.ok(1, '密码已修改')
  })

  signedIn.post<{ code: string }>('/api/app/User/Cancellation', world => {
    if (!useCode(world, world.user.tel, world.body.code, SMS.cancellation)) return code.refuse(wrongCode)
    // The follows go in both directions; otherwise signIn would still count the departed member
    // among other people's fans and attentions.
    const gone = world.user.id
    world.remove(users, user => user.id === gone)
    world.remove(logins, login => login.userId === gone)
    world.remove(follows, follow => follow.userId === gone || follow.toUserId === gone)
    return code.ok(1, '账号已注销')
  })

  // A WeChat account is known by what its code stands for; here every code is the account's own name.
  post<{ code: string }>('/api/app/User/WxLogin', world => {
    const openId = world.body.code
    if (!openId) return statuscode.refuse('微信登录失败')
    const login = world.rows(logins).find(each => each.openId === openId)
    // An openId that nobody has bound is handed back, for the app to send on to BindPhone with a
    // phone number and a code.
    return statuscode.ok(login ? signIn(world, world.find(users, login.userId)!) : { openId })
  })

  post<{ openId: string; phone: string; code: string }>('/api/app/User/BindPhone', world => {
    const { openId, phone, code: sms } = world.body
    if (!openId) return statuscode.refuse('请重新使用微信登录')
    if (!useCode(world, phone, sms, SMS.bindPhone)) return statuscode.refuse(wrongCode)
    const user = memberOf(world, phone) ?? join(world, phone)
    world.find(logins, user.id)!.openId = openId
    return statuscode.ok(signIn(world, user))
  })

  post('/api/app/User/ExitLgoin', world => {
    endSession(world, tokenIn(world.request))
    return code.ok(1)
  })
})

const memberOf = ({ rows }: World, tel: string) => rows(users).find(user => user.tel === tel)
/**
 * A missing password counts as length 0 and is refused.
 */
const goodPassword = (pwd = '') => pwd.length >= 6 && pwd.length <= 20

function join(world: World, tel: string, login: { pwd?: string } = {}): User {
  // The order matters: if logins were first filled after the add, it would already hold a row for
  // the newcomer with the demo password, and the push would make a second one.
  const known = world.rows(logins) // made of the users before this one
  const user = world.add(users, id => blankUser(id, tel))
  known.push({ userId: user.id, pwd: '', openId: '', ...login })
  return user
}

/** Codes are good for five minutes and one use; a new one replaces the old. */
export function sendCode(world: World, tel: string, smsType = 0): string {
  // Gives 100000 to 999999, so there are six digits and no leading zero to lose; a random 0.5
  // yields 550000.
  const sms = String(Math.floor(100_000 + Math.random() * 900_000))
  // Goes by phone number alone, so asking for a code of one type also ends a pending code of
  // another.
  world.remove(smsCodes, each => each.tel === tel)
  world.add(smsCodes, smsId => ({ smsId, smsType, tel, code: sms, until: Date.now() + 5 * 60_000 }))
  world.print(`短信 ${tel}：验证码 ${sms}，5分钟内有效`)
  return sms
}

/**
 * Phone, type, code and time must all fit. The type defaults to 0, which is what sendCode stores
 * when a caller names none.
 */
const isGood =
  (tel: string, sms: string, smsType = 0) =>
  (each: SmsCode) =>
    each.tel === tel && each.smsType === smsType && each.code === String(sms) && each.until > Date.now()
/**
 * Checks and spends in one step: the code was good if a row was removed.
 */
export const useCode = (world: World, tel: string, sms: string, smsType?: number): boolean =>
  world.remove(smsCodes, isGood(tel, sms, smsType)) > 0
/** Looks at a code that stays good: what it is for takes more than one call. */
export const knowsCode = ({ rows }: World, tel: string, sms: string): boolean => rows(smsCodes).some(isGood(tel, sms))
