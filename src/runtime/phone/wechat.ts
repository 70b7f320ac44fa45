import { AppLauncher } from '@capacitor/app-launcher'
import { Capacitor } from '@capacitor/core'
import { CapacitorWechat } from '@capgo/capacitor-wechat'
import { settings } from '@/settings'
import { dataUrl } from '../dataUrl'
import type { ShareMessage, WeChat } from '../device/types'
import { drawJpeg } from '../device/jpeg'
import { send } from '../transport'
import { whileAway } from './away'

const onIPhone = () => Capacitor.getPlatform() === 'ios'

let registered: Promise<void> | undefined
/** WeChat's library reads what phone this is, so it starts at its first use: the user has agreed to the policies by then. */
function register(): Promise<void> {
  const { wechatAppId: appId, wechatUniversalLink: universalLink } = settings
  registered ??= CapacitorWechat.initialize({ appId, universalLink }).catch(error => {
    registered = undefined
    throw error
  })
  return registered
}

/** Who refuses WeChat's sign-in there has turned back, too. */
const isCancelled = ({ code, message }: { code?: string; message?: string }) =>
  code === '-2' || /cancel|authorization denied/i.test(message ?? '')

/** What the user does in WeChat; `turnedBack` when they come back without having done it. */
const orBack = <T, B>(work: Promise<T>, turnedBack: B): Promise<T | B> =>
  work.catch(error => {
    if (isCancelled(error)) return turnedBack
    throw error
  })

/** The user has gone to another app, or has come back. */
const turn = () =>
  new Promise<void>(resolve => document.addEventListener('visibilitychange', () => resolve(), { once: true }))
const pass = (ms: number) => new Promise<void>(resolve => setTimeout(resolve, ms))
const touch = () => new Promise(resolve => addEventListener('pointerdown', resolve, { capture: true, once: true }))

/**
 * Who comes back by the phone's own ways brings no answer; any other is here in a moment. At its first use WeChat comes
 * back only to leave again, so each time the waiting begins anew.
 */
async function backInSilence<T>(answer: T): Promise<T> {
  // Some phones ask first whether WeChat may be opened. Who says no is still here, and nobody tells.
  let silence = pass(10_000).then(touch)
  while (await Promise.race([turn().then(() => true), silence.then(() => false)])) {
    await turn()
    silence = pass(3000)
  }
  return answer
}

async function draw(address: string, width: number, height: number): Promise<string | undefined> {
  const { status, body } = await send({ url: address, binary: true, timeout: 5000 })
  if (status !== 200) throw new Error(`no picture: ${status}`)
  const image = new Image()
  image.src = URL.createObjectURL(body as Blob)
  try {
    await image.decode()
    const scale = Math.max(width / image.naturalWidth, height / image.naturalHeight)
    const [wide, high] = [image.naturalWidth * scale, image.naturalHeight * scale]
    const small = await drawJpeg(width, height, 0.8, pen =>
      pen.drawImage(image, (width - wide) / 2, (height - high) / 2, wide, high),
    )
    return small ? dataUrl(small) : undefined
  } finally {
    URL.revokeObjectURL(image.src)
  }
}

/** WeChat refuses what has a preview of more than 64 KB, and cards that have none. */
const preview = (address: string | undefined, width: number, height: number) =>
  draw(address || settings.shareImageUrl, width, height)
    .catch(() => draw(settings.shareImageUrl, width, height))
    .catch(() => undefined)

/** WeChat refuses titles of more than 512 bytes, and lines below of more than 1024. A post's title is all its text. */
const cut = (text: string | undefined, bytes: number) => text && [...text].slice(0, bytes / 4).join('')

const absolute = (address?: string) => address && new URL(address, location.href).href

async function share({ kind, scene, title, summary, href, imageUrl, path, miniProgramType }: ShareMessage) {
  const isCard = kind === 'applet'
  const [thumbUrl] = await Promise.all([isCard ? preview(imageUrl, 300, 240) : preview(imageUrl, 120, 120), register()])
  const work = CapacitorWechat.share({
    type: isCard ? 'miniprogram' : 'link',
    scene: scene === 'timeline' ? 1 : 0,
    title: cut(title, 512),
    description: cut(summary, 1024),
    link: absolute(href),
    thumbUrl,
    miniProgramUsername: settings.miniProgramId,
    miniProgramPath: path,
    miniProgramType,
    miniProgramWebPageUrl: href || settings.mobileSiteUrl,
  }).then(() => true)
  return orBack(Promise.race([work, backInSilence(true)]), false)
}

const wechat: WeChat = {
  share,
  async openMiniProgram(username, path) {
    await register()
    // Only a button in the mini program answers.
    await Promise.race([CapacitorWechat.openMiniProgram({ username, path }), turn()])
  },
  async signIn() {
    await register()
    const work = CapacitorWechat.auth({ scope: 'snsapi_userinfo' }).then(({ code }) => code)
    return orBack(Promise.race([work, backInSilence(undefined)]), undefined)
  },
  async pay({ partnerid, prepayid, noncestr, timestamp, package: parcel, sign }) {
    await register()
    const work = CapacitorWechat.sendPaymentRequest({
      partnerId: partnerid,
      prepayId: prepayid,
      nonceStr: noncestr,
      timeStamp: String(timestamp),
      package: parcel,
      sign,
    }).then(
      () => 'paid' as const,
      error => (isCancelled(error) ? 'cancelled' : 'failed'),
    )
    return whileAway(Promise.race([work, backInSilence('unknown' as const)]))
  },
}

/** WeChat, where it is installed and knows this app. On the iPhone it ends an app that has no universal link. */
export async function findWeChat(): Promise<WeChat | undefined> {
  const { wechatAppId, wechatUniversalLink } = settings
  if (!wechatAppId || (onIPhone() && !wechatUniversalLink)) return undefined
  const { value } = await AppLauncher.canOpenUrl({ url: onIPhone() ? 'weixin://' : 'com.tencent.mm' })
  return value ? wechat : undefined
}
