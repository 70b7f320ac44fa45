import { onBeforeUnmount, watch } from 'vue'
import { topPage } from '../livePages'

/** For what lies over a page and wants the whole screen: it closes by the step back, and together with its page. */
export function useLayer(close: () => void): void {
  const back = topPage.value?.hooks.back
  const hold = () => {
    close()
    return true
  }
  back?.add(hold)
  watch(topPage, close)
  onBeforeUnmount(() => back?.delete(hold))
}
