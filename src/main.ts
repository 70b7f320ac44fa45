/*
 * Starts the app: in the packaged app the phone's part is prepared first, then the page is
 * mounted, and work that can wait follows once the first news is through.
 */
import './floor'
import { report } from '@/runtime'
import { isPackage } from '@/runtime/phone/isPackage'
import { warmUp } from '@/runtime/stack'
import { afterNews } from './components/indexs-new/firstNews'
import { start } from './start'
import './theme.css'

// Rejections that nobody handled end up in `report`; `preventDefault` keeps the browser from
// logging them as well.
window.addEventListener('unhandledrejection', event => {
  event.preventDefault()
  report(event.reason)
})

/**
 * Not every browser has `requestIdleCallback`; there a delay of 1.5 seconds takes its place.
 */
const whenIdle = window.requestIdleCallback ?? ((run: () => void) => setTimeout(run, 1500))
async function lookAhead() {
  await warmUp()
  const { checkVersion } = await import('./pages/api/update')
  await checkVersion()
}

async function begin() {
  // Imported on demand, so a browser never loads it, and awaited so that it is done before
  // `start`.
  if (isPackage()) await (await import('./runtime/phone')).boardPhone()
  await start(document.querySelector('#app')!)
  // Nobody has asked for it: what doesn't come now comes when it is needed.
  void afterNews().then(() => whenIdle(() => lookAhead().catch(() => {})))
  if (isPackage()) await (await import('./store/launch')).followPhone()
}
void begin()
