import { onBeforeUnmount, type ShallowRef } from 'vue'
import { browserTrail } from './history'
import { onBackPress, useLivePage } from './hooks'

type Frame = Readonly<ShallowRef<HTMLIFrameElement | null>>

/**
 * What the user opens inside a frame adds steps to the browser's history, so one step back may stay on this page. The
 * runtime goes past them where the browser tells our own pages apart; elsewhere they are taken one by one.
 */
export function useLeaveFrame(): void {
  const { key, depth } = useLivePage()
  onBackPress(() => {
    if ('navigation' in window || depth === 0) return false
    if (browserTrail.entry()?.key !== key) return false // on its way already
    history.back()
    return true
  })
}

/** Hears the page in the frame; `answer` reaches that page alone. */
export function onFrameMessage(
  frame: Frame,
  hear: (message: { origin: string; data: unknown; answer: (data: unknown) => void }) => unknown,
): void {
  const listen = ({ source, origin, data }: MessageEvent) => {
    const asker = frame.value?.contentWindow
    if (asker && source === asker) void hear({ origin, data, answer: reply => asker.postMessage(reply, origin) })
  }
  window.addEventListener('message', listen)
  onBeforeUnmount(() => window.removeEventListener('message', listen))
}
