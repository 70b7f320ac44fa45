import { effectScope, type App, type Directive, type EffectScope } from 'vue'
import { can } from '@/store/rights'
import { debounce, throttle } from '@/utils/timing'

type Run = () => unknown
/** a function, or with the event and the time in ms that aren't the usual ones */
type Timed = Run | [run: Run, event?: string, wait?: number]

function timed(limit: (run: Run, wait: number) => Run, usualWait: number): Directive<HTMLElement, Timed> {
  const scopes = new WeakMap<HTMLElement, EffectScope>()
  return {
    mounted(element, { value }) {
      const [run, event = 'click', wait = usualWait] = Array.isArray(value) ? value : [value]
      const scope = effectScope(true)
      const limited = scope.run(() => limit(() => run(), wait))!
      element.addEventListener(event, () => limited())
      scopes.set(element, scope)
    },
    beforeUnmount: element => scopes.get(element)?.stop(),
  }
}

const allowed: Directive<HTMLElement, [controller: string, action: string]> = {
  mounted: (element, { value }) => void (can(...value) || element.remove()),
}

/**
 * `v-qm-auth-all="['AppCarinfo', 'Add']"` leaves an element out for as long as its page is open; `v-debounce="save"` runs
 * once after a burst of taps, `v-throttle="save"` at its first.
 */
export const directives = (app: App): void =>
  void app
    .directive('qm-auth-all', allowed)
    .directive('debounce', timed(debounce, 500))
    .directive('throttle', timed(throttle, 1500))
