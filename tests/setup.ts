import { afterEach, vi } from 'vitest'
import { closePage } from './openPage'

// Vant and the runtime look at sizes; happy-dom has none, so lists draw all their rows.
Element.prototype.scrollTo ??= () => {}
window.scrollTo = () => {}

afterEach(async () => {
  await closePage()
  vi.useRealTimers()
})
