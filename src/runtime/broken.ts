import { createCommentVNode, getCurrentInstance, isVNode, onErrorCaptured, ref, type Ref, type VNode } from 'vue'

/** Vue's own names of setting up, drawing and updating a component; the built app has their numbers. */
const DRAWING = /^(setup|render) function|^scheduler flush|^component update|#runtime-(0|1|14|15)$/

type Drawn = VNode & { dynamicChildren?: VNode[] | null }

/**
 * An error in the middle of an update leaves parts that were never drawn, and Vue breaks at taking them away, with the
 * whole app: empty comments stand in for them.
 */
function mend(part: Drawn | null | undefined): void {
  if (!part) return
  if (part.component) return mend(part.component.subTree)
  for (const parts of [part.children, part.dynamicChildren]) {
    if (!Array.isArray(parts)) continue
    for (const [index, each] of parts.entries()) {
      if (isVNode(each) && (each.component || each.el)) mend(each)
      else parts[index] = createCommentVNode()
    }
  }
}

/** Whether something inside this component can't be drawn: say so in its place, and the rest of the screen lives on. */
export function useBroken(): Ref<boolean> {
  const broken = ref(false)
  const place = getCurrentInstance()
  onErrorCaptured((error, _component, during) => {
    if (!DRAWING.test(during)) return
    // oxlint-disable-next-line no-console
    console.error(error)
    mend(place?.subTree)
    broken.value = true
    return false
  })
  return broken
}
