import { user } from '$ajax/user'
import type { Rule } from '@/components/form/check'
import type { SmsPurpose } from '@/components/form/smsCodes'
import type { UserInfo } from '@/store'
import { isRefusal } from '@/runtime'
import { isPhone } from '@/utils/text'

export interface Entry {
  phone: string
  code: string
  pwd: string
  /** invite code, may be empty */
  invite: string
  /** the WeChat account that still needs a phone number */
  openId: string
}

interface Way {
  title: string
  note: string
  button: string
  rules: Rule<Entry>[]
  sms?: SmsPurpose
  send: (entry: Entry) => Promise<{ data: UserInfo }>
}

/** An invite code is the inviter's id and this. */
const INVITE_BASE = 5000
export const inviterOf = ({ invite }: Entry): number => Number(invite) - INVITE_BASE

/** Whether an account has this password by now, though the answer to what was sent got lost: only signing in tells. */
export async function isPassword({ phone, pwd }: Pick<Entry, 'phone' | 'pwd'>): Promise<boolean> {
  try {
    await user.UserLogin({ phone, pwd })
    return true
  } catch (error) {
    if (isRefusal(error)) return false
    throw error
  }
}

const phoneRules: Rule<Entry>[] = [
  ['phone', '请输入手机号'],
  [({ phone }) => isPhone(phone), '请输入正确的手机号'],
]
const codeRules: Rule<Entry>[] = [...phoneRules, ['code', '请输入验证码']]

/** How somebody comes to be signed in with the form of the sign-in page. */
export type Mode = 'code' | 'password' | 'register' | 'bind'
export const ways: Record<Mode, Way> = {
  code: {
    title: '欢迎来到 Zorvane',
    note: '未注册的手机号，验证后自动注册',
    button: '登录',
    sms: 'login',
    rules: codeRules,
    send: ({ phone, code }) => user.UserLogin({ phone, code }),
  },
  password: {
    title: '欢迎来到 Zorvane',
    note: '用手机号和密码登录',
    button: '登录',
    rules: [...phoneRules, ['pwd', '请输入密码']],
    send: ({ phone, pwd }) => user.UserLogin({ phone, pwd }),
  },
  register: {
    title: '注册新账号',
    note: '有好友的邀请码，记得填上',
    button: '注册',
    sms: 'register',
    rules: [
      ...codeRules,
      [({ pwd }) => pwd.length >= 6, '密码需为6至20位'],
      [entry => !entry.invite || inviterOf(entry) > 0, '请输入正确的邀请码'],
    ],
    send: ({ phone, code, pwd, invite }) => user.registerUser({ phone, code, pwd, Invitationcode: Number(invite) }),
  },
  bind: {
    title: '绑定手机号',
    note: '首次使用微信登录，绑定后即可使用全部功能',
    button: '绑定并登录',
    sms: 'bindPhone',
    rules: codeRules,
    send: ({ openId, phone, code }) => user.UserBindPhone({ openId, phone, code }),
  },
}
