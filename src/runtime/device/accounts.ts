import { settings } from '@/settings'
import { Failure } from '../failure'
import { showModal } from '../feedback'
import { isPackage } from '../phone/isPackage'
import { device } from './device'

/** Nobody's account is asked for by name where people are who they are: in a package. */
async function askFor(title: string, content: string, placeholder: string): Promise<string | undefined> {
  if (isPackage()) throw new Failure(`这部手机上暂时用不了${title}`)
  const { confirm, value } = await showModal({ title, content, placeholder })
  return (confirm && value.trim()) || undefined
}

/** A code for the backend's WeChat sign-in; nothing when the user turns back. */
export const wechatLogin = async (): Promise<string | undefined> =>
  device.wechat
    ? device.wechat.signIn()
    : askFor('微信登录', '浏览器中没有微信。本地后端把这里填写的名字当作微信账号。', '微信账号，如 wx-demo')

/** A token for the backend's one-click sign-in; nothing when the user turns back. */
export const oneClickNumber = async (): Promise<string | undefined> =>
  device.numberToken
    ? device.numberToken()
    : askFor('本机号码一键登录', '浏览器读不到本机号码。本地后端接受这里填写的手机号。', '手机号')

/** A code for the backend that says who the user is at Alipay; nothing when the user turns back. */
export const alipayLogin = async (): Promise<string | undefined> =>
  device.alipay
    ? device.alipay.signIn({ appid: settings.alipayAppId, urlscheme: 'zorvane' })
    : askFor('支付宝授权', '浏览器中没有支付宝。本地后端把这里填写的名字当作支付宝账号。', '支付宝账号，如 alipay-demo')
