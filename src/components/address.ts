import { settings } from '@/settings'

/** The address of a stored picture or video. Paths lie on `host`; what is an address already stays one. */
export function mediaAddress(path: string | null | undefined, host: string = settings.imgUrl): string {
  const text = String(path ?? '').trim()
  if (!text || /^(https?|blob|data):/i.test(text)) return text
  if (text.startsWith('//')) return `https:${text}`
  return `${host}${text.startsWith('/') ? '' : '/'}${text}`
}
