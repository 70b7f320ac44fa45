import { settings } from '@/settings'
import { toast } from '../feedback'
import { addQuery } from '../transport'
import { device } from './device'
import { requestPermissions } from './permissions'
import type { ScanWish } from './types'

/** Dials the first number in the text. */
export async function makePhoneCall(text: string | number | undefined): Promise<void> {
  const number = String(text ?? '')
    .match(/[+\d][\d\s()（）-]*/)?.[0]
    .replace(/[^+\d]/g, '')
  if (!number) return toast('暂无联系电话')
  await requestPermissions('call')
  device.open(`tel:${number}`)
}

/** Puts a text on the clipboard and says so, unless `done` is empty. */
export async function copyText(text: string, done = '复制成功'): Promise<void> {
  await device.copy(text)
  toast(done)
}

export interface MapPlace {
  /** GCJ-02; without a position the map looks for the address */
  latitude?: number | string | null
  longitude?: number | string | null
  name?: string
  address?: string
}

/** Shows a place in the phone's map. */
export function openMap({ latitude, longitude, name, address }: MapPlace): void {
  const [lat, lng] = [Number(latitude), Number(longitude)]
  const shared = { src: 'zorvane', callnative: 1 }
  if (lat && lng) {
    const query = { position: `${lng},${lat}`, name: name || address, coordinate: 'gaode', ...shared }
    return device.open(addQuery(`${settings.mapPageUrl}/marker`, query))
  }
  if (!address && !name) return toast('暂无位置信息')
  device.open(addQuery(`${settings.mapPageUrl}/search`, { keyword: address || name, ...shared }))
}

/** Downloads a document and opens it in what the phone reads it with. */
export function openFile(url: string): void {
  const address = new URL(url, location.href)
  if (!/^https?:$/.test(address.protocol)) return toast('文件地址不正确')
  device.open(address.href)
}

/** The text of a QR or bar code that the user shows to the camera. Undefined when they turn back. */
export async function scanCode(wish?: ScanWish): Promise<string | undefined> {
  return (await requestPermissions('camera')) ? device.scan(wish) : undefined
}

/** Opens another app with a link that a backend has made for it. False when no app takes it. */
export async function launchApp(link: string): Promise<boolean> {
  const scheme = /^([a-z][a-z\d+.-]*):/i.exec(link)?.[1]?.toLowerCase()
  if (!scheme || ['javascript', 'data', 'blob', 'file'].includes(scheme)) return false
  return device.launch(link)
}
