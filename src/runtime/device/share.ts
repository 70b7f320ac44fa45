import { openLayer, toast } from '../feedback'
import { device } from './device'
import type { ShareMessage } from './types'

/** Shares by WeChat. Without it the browser's own sharing takes links and pictures, and else a card shows what would go
 *  out. False when the user has turned back. */
export async function share(message: ShareMessage): Promise<boolean> {
  if (device.wechat) return device.wechat.share(message)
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
