import { browser } from './browser'
import type { Device } from './types'

/** What the phone does for the app. Whoever has a better way, or a test, assigns it: `device.position = async () => …` */
export const device: Device = { ...browser }

/** The next app on this page (the next test) starts with the browser's ways again. */
export function resetDevice(): void {
  for (const name of Object.keys(device) as (keyof Device)[]) delete device[name as 'wechat']
  Object.assign(device, browser)
}
