import { onScopeDispose } from 'vue'

/** Runs at once, then ignores calls until `wait` ms have passed. It is no lock: what must not be sent twice needs one. */
export function throttle<Args extends unknown[], Result>(run: (...args: Args) => Result, wait = 500) {
  let last = -Infinity
  return (...args: Args): Result | undefined => {
    const now = performance.now()
    if (now - last < wait) return undefined
    last = now
    return run(...args)
  }
}

/** Runs once, `wait` ms after the last call of a burst; not at all when the page that made it has closed by then. */
export function debounce<Args extends unknown[]>(run: (...args: Args) => unknown, wait = 500) {
  let timer: ReturnType<typeof setTimeout> | undefined
  onScopeDispose(() => clearTimeout(timer), true)
  return (...args: Args): void => {
    clearTimeout(timer)
    timer = setTimeout(run, wait, ...args)
  }
}
