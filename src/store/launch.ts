import { App, type AppPlugin } from '@capacitor/app'
import { SystemBars, SystemBarsStyle, SystemBarType } from '@capacitor/core'
import { watch } from 'vue'
import { barOf } from '@/runtime/page'
import { topPage } from '@/runtime/livePages'
import { comeBack } from '@/runtime/phone/away'
import { hasOwnGround } from '@/runtime/phone/statusBar'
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
  const page = () => (topPage.value ? barOf(topPage.value) : {})
  watch(
    [() => page().statusBar ?? (isLight(page().color) ? 'light' : 'dark'), () => page().pageColor === '#000'],
    ([texts, isBlack]) => {
      // Capacitor names the style after the background.
      const on = (isDark: boolean) => (isDark && !hasOwnGround() ? SystemBarsStyle.Dark : SystemBarsStyle.Light)
      // An iPhone has one style for both: the last one.
      void bar.setStyle({ bar: SystemBarType.NavigationBar, style: on(isBlack) })
      void bar.setStyle({ bar: SystemBarType.StatusBar, style: on(texts === 'light') })
    },
    { immediate: true },
  )
  void comeBack()
  await app.addListener('appUrlOpen', ({ url }) => checkArguments(url))
  await app.addListener('backButton', () => pressBack(() => void app.exitApp()))
  // Without the keys of its service, asking for messages ends the app.
  if (settings.push) await (await import('./push')).receivePush()
}
