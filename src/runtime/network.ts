import { readonly, ref } from 'vue'

const online = ref(navigator.onLine !== false)
window.addEventListener('online', () => (online.value = true))
window.addEventListener('offline', () => (online.value = false))

/** Whether the phone has a network; watch it for loss and return. */
export const isOnline = readonly(online)
