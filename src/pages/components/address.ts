import { addQuery, device, isWebAddress, type Query, type TitleBar } from '@/runtime'
import { settings } from '@/settings'

/** A packed query has "|" for "=" and "," for "&". */
export const unpacked = (query: string): string => query.replaceAll('|', '=').replaceAll(',', '&')

/** The web page that a link means; '' when it means none. Its `query` is packed. */
export function webAddress({ url = '', query }: Partial<Query>): string {
  if (!isWebAddress(url)) return ''
  const address = url.trim()
  if (!query) return address
  return `${address}${address.includes('?') ? '&' : '?'}${unpacked(query)}`
}

/** A page of ours, or of a host that the settings trust; only there a link may say what stands in the title bar. */
export function isOurs(address: string): boolean {
  const { origin, protocol, host } = new URL(address)
  const sites = [settings.imgUrl, settings.mobileSiteUrl, settings.carSiteUrl].filter(isWebAddress)
  if (origin === location.origin) return true
  return protocol === 'https:' && [...settings.bridgeHosts, ...sites.map(site => new URL(site).host)].includes(host)
}

/** The host as a title: its end says whose it is, so a long one loses its beginning. */
export function hostOf(address: string): string {
  const { host } = new URL(address)
  return host.length > 24 ? `…${host.slice(-23)}` : host
}

/** Nothing tells us when a page refuses to be shown inside an app, so the way out is always there. */
export const barFor = (address: string, title = ''): TitleBar =>
  address
    ? {
        title: (isOurs(address) && title) || hostOf(address),
        buttons: [{ text: '浏览器打开', tap: () => device.open(address) }],
      }
    : {}

/** Never an old copy of a page that changes. */
export const fresh = (address: string): string => address && addQuery(address, { nowData: Date.now() })
