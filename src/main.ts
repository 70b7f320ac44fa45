import './floor'
import { report } from '@/runtime'
import { warmUp } from '@/runtime/stack'
import { start } from './start'
import './theme.css'

window.addEventListener('unhandledrejection', event => {
  event.preventDefault()
  report(event.reason)
})

const whenIdle = window.requestIdleCallback ?? ((run: () => void) => setTimeout(run, 1500))
async function lookAhead() {
  await warmUp()
  const { checkVersion } = await import('./pages/api/update')
  await checkVersion()
}

void start(document.querySelector('#app')!).then(() => {
  // Nobody has asked for it: what doesn't come now comes when it is needed.
  whenIdle(() => lookAhead().catch(() => {}))
  const { Capacitor } = window as { Capacitor?: { isNativePlatform(): boolean } }
  if (Capacitor?.isNativePlatform()) void import('./store/launch').then(({ followPhone }) => followPhone())
})
