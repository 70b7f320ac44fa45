import { Capacitor } from '@capacitor/core'
import { CapacitorWechat } from '@capgo/capacitor-wechat'
import { settings } from '@/settings'
import { dataUrl } from '../dataUrl'
import type { ShareMessage, WeChat } from '../device/types'
import { drawJpeg } from '../device/jpeg'
import { send } from '../transport'

const isCancelled = ({ code, message }: { code?: string; message?: string }) =>
  code === '-2' || /cancel/i.test(message ?? '')

/** What the user does in WeChat; `turnedBack` when they come back without having done it. */
const orBack = <T, B>(work: Promise<T>, turnedBack: B): Promise<T | B> =>
  work.catch(error => {
    if (isCancelled(error)) return turnedBack
    throw error
  })

/** The user has gone to another app, or has come back. */
const turn = () =>
  new Promise<void>(resolve => document.addEventListener('visibilitychange', () => resolve(), { once: true }))

/** Who comes back by the phone's own ways brings no answer; any other is here in a moment. */
const backInSilence = async () => {
  await turn()
  await turn()
  await new Promise(resolve => setTimeout(resolve, 3000))
  return undefined
}

/** WeChat refuses a link's picture that is large, and on the iPhone nobody else makes it small. */
async function stamp(address: string): Promise<string | undefined> {
  const { status, body } = await send({ url: address, binary: true })
  if (status !== 200) return undefined
  const image = new Image()
  image.src = URL.createObjectURL(body as Blob)
  await image.decode()
  const small = await drawJpeg(40, 40, 0.8, pen => pen.drawImage(image, 0, 0, 40, 40))
  URL.revokeObjectURL(image.src)
  return small ? dataUrl(small) : undefined
}

const absolute = (address?: string) => address && new URL(address, location.href).href

async function share(message: ShareMessage): Promise<boolean> {
  const { kind, scene, title, summary, href, imageUrl, path, miniProgramType } = message
  const picture = absolute(imageUrl)
  const isSmall = kind === 'link' && picture && Capacitor.getPlatform() === 'ios'
  const work = CapacitorWechat.share({
    type: kind === 'applet' ? 'miniprogram' : kind,
    scene: scene === 'timeline' ? 1 : 0,
    title,
    description: summary,
    link: absolute(href),
    imageUrl: picture,
    thumbUrl: isSmall ? await stamp(picture).catch(() => undefined) : picture,
    miniProgramUsername: settings.miniProgramId,
    miniProgramPath: path,
    miniProgramType,
    miniProgramWebPageUrl: href || settings.mobileSiteUrl,
  })
  return orBack(
    work.then(() => true),
    false,
  )
}

const wechat: WeChat = {
  share,
  // Only a button in the mini program answers.
  openMiniProgram: async (username, path) =>
    void (await Promise.race([CapacitorWechat.openMiniProgram({ username, path }), turn()])),
  signIn: () =>
    orBack(
      Promise.race([CapacitorWechat.auth({ scope: 'snsapi_userinfo' }).then(({ code }) => code), backInSilence()]),
      undefined,
    ),
  pay: ({ partnerid, prepayid, noncestr, timestamp, package: parcel, sign }) =>
    CapacitorWechat.sendPaymentRequest({
      partnerId: partnerid,
      prepayId: prepayid,
      nonceStr: noncestr,
      timeStamp: String(timestamp),
      package: parcel,
      sign,
    }).then(
      () => 'paid',
      error => (isCancelled(error) ? 'cancelled' : 'failed'),
    ),
}

/** WeChat, where it is installed and knows this app. On the iPhone it ends an app that has no universal link. */
export async function findWeChat(): Promise<WeChat | undefined> {
  const { wechatAppId: appId, wechatUniversalLink: universalLink } = settings
  if (!appId || (Capacitor.getPlatform() === 'ios' && !universalLink)) return undefined
  await CapacitorWechat.initialize({ appId, universalLink })
  return (await CapacitorWechat.isInstalled()).installed ? wechat : undefined
}
