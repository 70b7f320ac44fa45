import { topPage } from './livePages'
import { closeFront } from './stack'

/*
 * At a desk the app is used without a mouse: Enter and Space do what a finger does, Escape steps back from what lies over the
 * page, Tab stays in it, and whoever comes back from it goes on where they were.
 */

/** Browsers press only buttons and links by a key. */
const TAPPED = '[tabindex]:not(button, a[href], input, textarea, select, iframe, video, .van-popup, [role="dialog"])'
const PRESSED = `${TAPPED}, button, a[href]`
/** One step leads past a whole wheel; on it the arrows choose. */
const WHEEL = '.van-picker-column__item'
const STOPS = `${PRESSED}, input, textarea, select, video[controls]`
/** Enter answers what is asked, but agrees to no loss. */
const ANSWER = '.van-dialog:not(.dangerous) .van-dialog__confirm, .dangerous .van-dialog__cancel'

const KEYS = /^(Tab|Enter| |Escape|Home|End|Page(Up|Down)|Arrow(Up|Down))$/
let byKey = false
/** The user works with the keyboard now, not with a finger. */
export const usesKeys = (): boolean => byKey
export const touched = (): void => void (byKey = false)

const isOpen = (layer: HTMLElement) =>
  layer.isConnected && layer.style.display !== 'none' && !/-leave-active/.test(layer.className)
const heightOf = (layer: HTMLElement) => (layer.closest('.page') ? 0 : 1e9) + (Number(layer.style.zIndex) || 0)

/** What lies over all else and wants to be dealt with first. */
const layerInFront = () =>
  [...document.querySelectorAll<HTMLElement>('.phone :is(.van-popup, [role="dialog"])')]
    .filter(layer => isOpen(layer) && !layer.closest('.covered'))
    .reduce<HTMLElement | undefined>((top, one) => (top && heightOf(top) > heightOf(one) ? top : one), undefined)

/** the layer that the focus is in, and what had it before each */
let inside: HTMLElement | undefined
const before = new WeakMap<HTMLElement, HTMLElement>()
const layerOf = (one: Element) => one.closest<HTMLElement>('.van-popup, [role="dialog"]')

/** The focus goes into what has opened, and from what has closed back to where the user came from. */
function followFocus() {
  const layer = layerInFront()
  if (layer === inside) return
  let from: HTMLElement | null | undefined = document.activeElement as HTMLElement | null
  let left = from && from !== document.body ? layerOf(from) : inside
  const isLost = !!left && !isOpen(left)
  for (; left && !isOpen(left); left = from && layerOf(from)) from = before.get(left)
  inside = layer
  if (layer?.contains(from ?? null) || !layer) {
    if (isLost) from?.focus({ preventScroll: true })
    return
  }
  if (from) before.set(layer, from)
  const start = layer.querySelector<HTMLElement>(ANSWER) ?? layer
  start.focus({ preventScroll: true })
}

const isStop = (one: HTMLElement) =>
  one.tabIndex >= 0 && !one.matches(`:disabled, ${WHEEL}:not(${WHEEL}--selected)`) && one.getClientRects().length > 0

function step(layer: HTMLElement, back: boolean) {
  const stops = [...layer.querySelectorAll<HTMLElement>(STOPS)].filter(isStop)
  const at = stops.indexOf(document.activeElement as HTMLElement)
  const next = back ? (at > 0 ? at : stops.length) - 1 : (at + 1) % stops.length
  stops[next]?.focus()
}

function turn(wheel: Element, key: string) {
  const next = key === 'ArrowDown' ? wheel.nextElementSibling : wheel.previousElementSibling
  if (!(next instanceof HTMLElement) || next.tabIndex < 0) return
  next.click()
  next.focus({ preventScroll: true })
}

/** Keys scroll what has the focus, or nothing: then it goes to what the user is looking at. */
function focusPage() {
  if (document.activeElement !== document.body) return
  const { left, top, width, height } = topPage.value!.root.value!.getBoundingClientRect()
  const shown = document.elementFromPoint(left + width / 2, top + height / 2)
  shown?.closest<HTMLElement>('.scroll-area, .page__scroll')?.focus({ preventScroll: true })
}

/** What has just opened takes no second press of the key that has opened it. */
const isNew = () => !!document.querySelector('.dialog-shield')?.getAnimations?.().length

/** Whoever writes goes on writing, whatever has opened meanwhile: blanks and new lines agree to nothing. */
const isWriting = (target: EventTarget | null, key: string) =>
  target instanceof HTMLTextAreaElement
    ? !/Tab|Escape/.test(key)
    : target instanceof HTMLInputElement && !/Tab|Escape|Enter/.test(key)

const isOurs = ({ key, target, isComposing, ctrlKey, altKey, metaKey }: KeyboardEvent) =>
  KEYS.test(key) && !isWriting(target, key) && !isComposing && !ctrlKey && !altKey && !metaKey

/** What the key has opened is there by now. */
export const keyReleased = (event: KeyboardEvent): void => void (isOurs(event) && followFocus())

export function keyPressed(event: KeyboardEvent): void {
  const { key, target, repeat, shiftKey } = event
  if (!isOurs(event) || !(target instanceof HTMLElement)) return
  const hold = () => {
    event.preventDefault()
    event.stopPropagation() // the form around it would go on to its next field
  }
  byKey = true
  followFocus()
  if (key === 'Tab') {
    if (!inside) return
    hold()
    step(inside, shiftKey)
  } else if (key === 'Escape') {
    if (inside && closeFront()) hold()
  } else if (key === 'Enter' || key === ' ') {
    const isBehind = !!inside && !inside.contains(target)
    if (isBehind || (target.matches(PRESSED) && (repeat || isNew()))) hold()
    else if (target === inside) {
      hold()
      step(inside, false)
    } else if (target.matches(TAPPED) && target.tabIndex >= 0) {
      hold()
      target.click()
    }
  } else if (target.matches(WHEEL)) {
    hold()
    turn(target, key)
  } else if (!inside) focusPage()
}
