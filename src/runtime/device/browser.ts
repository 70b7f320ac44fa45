import { settings } from '@/settings'
import type { Device, FileWish } from './types'

/** A browser asks the user beside the page, and may wait for the answer for ever. */
const PATIENCE = 15_000

function inTime<T>(work: Promise<T>): Promise<T> {
  return new Promise((resolve, reject) => {
    const timer = setTimeout(() => reject(new Error('no answer')), PATIENCE)
    work.then(resolve, reject).finally(() => clearTimeout(timer))
  })
}

async function position() {
  const { Geolocation } = await import('@capacitor/geolocation')
  const wish = { enableHighAccuracy: false, timeout: 8000, maximumAge: 60_000 }
  const { latitude, longitude } = (await inTime(Geolocation.getCurrentPosition(wish))).coords
  return { latitude, longitude }
}

/** Only positions need a right here: the file picker and the dialler are the user's own choice each time. */
async function permission(kind: string) {
  if (kind !== 'location') return true
  const { Geolocation } = await import('@capacitor/geolocation')
  const held = await Geolocation.checkPermissions().catch(() => undefined)
  if (held?.location === 'granted' || held?.coarseLocation === 'granted') return true
  if (held?.location === 'denied') return false
  // A browser has no other way to ask than to take a position.
  return position().then(
    () => true,
    (error: { code?: unknown }) => error.code === 2 || error.code === 3, // allowed, but there is none to be had
  )
}

function pickFiles({ kind, source, multiple = false }: FileWish): Promise<File[]> {
  const input = document.createElement('input')
  Object.assign(input, { type: 'file', accept: `${kind}/*`, multiple })
  if (source === 'camera') input.capture = 'environment'
  return new Promise(resolve => {
    const done = () => {
      removeEventListener('pointerdown', done, true)
      resolve([...(input.files ?? [])])
    }
    input.onchange = done
    input.oncancel = done
    // Older web views don't tell of a cancelled choice; the next touch of the page does.
    addEventListener('pointerdown', done, true)
    input.click()
  })
}

function follow(address: string, also: Partial<HTMLAnchorElement>) {
  Object.assign(document.createElement('a'), { href: address, ...also }).click()
}

/** Alipay's app signs an agreement under an address that browsers don't know; a web page of theirs does it there. */
const forBrowsers = (link: string) => {
  const [, parameters] = /^alipays:.*?[?&]sign_params=(.*)$/.exec(link) ?? []
  return parameters && settings.alipaySignUrl ? settings.alipaySignUrl + parameters : link
}

/** A browser goes to the link itself; its way back leads here again. */
async function launch(link: string) {
  const { Capacitor } = await import('@capacitor/core')
  if (!Capacitor.isNativePlatform()) {
    location.assign(forBrowsers(link))
    return true
  }
  const { AppLauncher } = await import('@capacitor/app-launcher')
  return AppLauncher.openUrl({ url: link }).then(
    ({ completed }) => completed,
    () => false,
  )
}

async function copy(text: string) {
  // The clipboard is missing where the page came over plain http.
  const written = navigator.clipboard?.writeText(text).then(
    () => true,
    () => false,
  )
  if (await written) return
  const field = document.createElement('textarea')
  field.value = text
  field.readOnly = true
  field.style.cssText = 'position: fixed; opacity: 0'
  document.body.append(field)
  field.select()
  const copied = document.execCommand('copy')
  field.remove()
  if (!copied) throw new Error('the browser copies nothing')
}

async function save(file: File) {
  const url = URL.createObjectURL(file)
  follow(url, { download: file.name })
  setTimeout(() => URL.revokeObjectURL(url), 60_000)
}

export const browser: Device = {
  permission,
  position,
  pickFiles,
  scan: async (wish = {}) => (await import('./scanner')).scan(wish, pickFiles),
  open: address => follow(address, /^https?:/i.test(address) ? { target: '_blank', rel: 'noopener' } : {}),
  launch,
  copy,
  save,
}
