import { App, type AppPlugin } from '@capacitor/app'
import { SystemBars, SystemBarsStyle } from '@capacitor/core'
import { watch } from 'vue'
import { barOf } from '@/runtime/page'
import { topPage } from '@/runtime/livePages'
import { pressBack } from '@/runtime/stack'
import { settings } from '@/settings'
import { UPDATE_PAGE } from './leftOff'
import { openLink } from './links'

/** The update page lets nobody past it. */
async function openFromOutside(address: string | undefined): Promise<void> {
  if (address && topPage.value?.route !== UPDATE_PAGE) await openLink(address)
}

/** A launch link, `zorvane://route?query`, opens its page on top. Alipay answers by our scheme, too; that is no page. */
export const checkArguments = (link: string): Promise<void> =>
  openFromOutside(link.match(/^zorvane:\/\/(?!(?:safepay|platformapi)\b)(.+)/i)?.[1])

/** The user has tapped a push message. */
export const pushHandler = (payload: { pageUrl?: string }): Promise<void> => openFromOutside(payload.pageUrl)

/** `white`, `#fff`, `#f0f2f5` */
const isLight = (color = '') => /^(white|#([a-f][\da-f]?){3})$/i.test(color)

/** Ties the app to the phone it runs on; a browser has nothing of this. */
export async function followPhone(
  app: Pick<AppPlugin, 'addListener' | 'exitApp'> = App,
  bar: Pick<typeof SystemBars, 'setStyle'> = SystemBars,
): Promise<void> {
  watch(
    () => {
      const { statusBar, color } = topPage.value ? barOf(topPage.value) : {}
      return statusBar ?? (isLight(color) ? 'light' : 'dark')
    },
    // Capacitor names the style after the background.
    texts => void bar.setStyle({ style: texts === 'light' ? SystemBarsStyle.Dark : SystemBarsStyle.Light }),
    { immediate: true },
  )
  await app.addListener('appUrlOpen', ({ url }) => checkArguments(url))
  await app.addListener('backButton', () => pressBack(() => void app.exitApp()))
  // Without the keys of its service, asking for messages ends the app.
  if (settings.push) await (await import('./push')).receivePush()
}
