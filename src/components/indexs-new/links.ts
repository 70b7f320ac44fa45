import { navigateTo, openMiniProgram, withLoading } from '@/runtime'
import { pageOnLoad } from '@/store/gate'
import { openLink } from '@/store/links'
import type { Advert, HomeIcon } from '$ajax/home'

/* Where the adverts and icons of the home tab lead; staff write their addresses by hand. */

export async function openAdvert({ linkUrl, xuHang }: Advert): Promise<void> {
  if (xuHang) return withLoading(openMiniProgram(xuHang.split('|')[1] ?? '', linkUrl))
  if (linkUrl) await openLink(linkUrl)
}

export async function openIcon({ isLogin, type, appId = '', iconUrl }: HomeIcon): Promise<void> {
  if (isLogin) await pageOnLoad()
  if (Number(type) === 1) return withLoading(openMiniProgram(appId, iconUrl))
  if (Number(type) !== 2) return openLink(iconUrl)
  // A web address may carry what the web view adds to it, packed behind its own parameters.
  const [url, query] = iconUrl.split('&query=')
  await navigateTo(iconUrl.includes('showNav') ? 'pages/webview/webview-nav' : 'pages/webview/webview', { url, query })
}
