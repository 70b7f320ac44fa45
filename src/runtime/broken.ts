import { onErrorCaptured, ref, type Ref } from 'vue'

/** Vue's own names of setting up, drawing and updating a component; the built app has their numbers. */
const DRAWING = /^(setup|render) function|^scheduler flush|^component update|#runtime-(0|1|14|15)$/

/** Whether something inside this component can't be drawn: say so in its place, and the rest of the screen lives on. */
export function useBroken(): Ref<boolean> {
  const broken = ref(false)
  onErrorCaptured((error, _component, during) => {
    if (!DRAWING.test(during)) return
    // oxlint-disable-next-line no-console
    console.error(error)
    broken.value = true
    return false
  })
  return broken
}
