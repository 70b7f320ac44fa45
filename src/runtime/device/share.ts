import { Failure } from '../failure'
import { openLayer, toast } from '../feedback'
import { isPackage } from '../phone/isPackage'
import { device } from './device'
import type { ShareMessage } from './types'

/** Shares by WeChat; pictures, and links on a phone without WeChat, by the phone's own list. In a browser its own sharing
 *  takes links, and else a card shows what would go out. False when the user has turned back. */
export async function share(message: ShareMessage): Promise<boolean> {
  if (device.wechat && message.kind !== 'image') return device.wechat.share(message)
  if (device.offer && message.kind !== 'applet') return device.offer(message)
  if (isPackage()) throw new Failure('未安装微信App')
  const { title, summary, href } = message
  if (message.kind === 'link' && href && 'share' in navigator) {
    return navigator.share({ title, text: summary, url: href }).then(
      () => true,
      error => {
        if (error.name === 'AbortError') return false
        throw error
      },
    )
  }
  const { default: ShareCard } = await import('./ShareCard.vue')
  return !!(await openLayer<boolean>(ShareCard, { message }).answer)
}

/** The share services on this phone; "weixin" is the only one there is. */
export const shareServices = (): { id: 'weixin' }[] => (device.wechat ? [{ id: 'weixin' }] : [])

export async function openMiniProgram(id: string, path = ''): Promise<void> {
  if (!device.wechat) return toast('未安装微信App')
  await device.wechat.openMiniProgram(id, path)
}
