/*
 * Builds the Vue app, lets the page stack open its first page, and only then mounts. Plugins and
 * the error handler are in place before anything renders. The caller gets the mounted app back,
 * and unmounting it resets the device state.
 */
import { createPinia } from 'pinia'
import { createApp, type App as VueApp } from 'vue'
import { report } from '@/runtime'
import { resetDevice } from '@/runtime/device/device'
import type { Trail } from '@/runtime/history'
import { lazyPart } from '@/runtime/lazyPart'
import { topPage } from '@/runtime/livePages'
import { startPages } from '@/runtime/stack'
import { coloursFor, lacksSession } from '@/store/gate'
import { mapKey } from '@/store/location'
import { useMapKey } from '@/utils/maps'
import App from './App.vue'
import { directives } from './components/directives'
import { askForNews } from './components/indexs-new/firstNews'
import home from './pages/home/home.vue'
import { tabs } from './tabs'

const SessionDoor = lazyPart(() => import('./pages/components/SessionDoor.vue'))

/** Puts the app on the screen; the tests start it the same way. */
export async function start(place: Element, trail?: Trail): Promise<VueApp> {
  const app = createApp(App)
  app.use(createPinia())
  app.use(directives)
  app.config.errorHandler = report
  app.onUnmount(resetDevice)
  useMapKey(mapKey)
  await startPages({
    tabs,
    pages: { 'pages/home/home': home },
    door: page => (lacksSession(page) ? SessionDoor : undefined),
    colours: coloursFor,
    trail,
  })
  // `topPage` counts only once `startPages` is through. Whoever starts on another page, by a link
  // for instance, isn't asked for news.
  if (topPage.value?.component === home) askForNews()
  app.mount(place)
  return app
}
