import { isRoute, isTab, isWebAddress, navigateTo, noSuchPage, parseAddress, switchTab } from '@/runtime'

/** Pages that show what an address in their query leads to. */
export const isWebView = (route: string): boolean => /(^|\/)(webview2?\/|web_view_news$)/.test(route)

/**
 * Opens an address that came from outside: the backend's adverts and icons, launch links, push messages, links in
 * articles. Only routes of ours and web pages open; anything else is refused.
 */
export async function openLink(address: string): Promise<void> {
  if (isWebAddress(address)) return navigateTo('pages/webview/webview-nav', { url: address.trim() })
  const { route, query } = parseAddress(address)
  if (isTab(route)) return switchTab(route)
  if (/^[a-z]+:/i.test(address) || !(await isRoute(route))) throw noSuchPage(route)
  return navigateTo(route, query)
}

/** Where somebody goes on to who has just come in: the page that their link named, if it is one of ours, or else `home`. */
export async function wayOn(redirect: string, home: string): Promise<string> {
  const { route } = parseAddress(redirect)
  return route && !isWebView(route) && (await isRoute(route)) ? redirect : home
}
