import { readonly, ref } from 'vue'

const online = ref(navigator.onLine !== false)
window.addEventListener('online', () => (online.value = true))
window.addEventListener('offline', () => (online.value = false))

/** Whether the phone has a network; watch it for loss and return. */
export const isOnline = readonly(online)

/** For what must get through later: the network is back, or a minute has gone by. */
export const nextChance = (): Promise<void> =>
  new Promise(resolve => {
    const go = () => {
      clearTimeout(timer)
      window.removeEventListener('online', go)
      resolve()
    }
    const timer = setTimeout(go, 60_000)
    window.addEventListener('online', go)
  })
