import { shallowReactive, type Component } from 'vue'
import type { LivePage } from './page'

export interface ModalOptions {
  title?: string
  /** a function is read again whenever what it tells changes: a countdown, say */
  content?: string | (() => string)
  /** why it was refused; stands out above the content */
  refusal?: string
  confirmText?: string
  cancelText?: string
  /** one button only */
  showCancel?: boolean
  /** the user agrees to a loss: something is deleted, cut off or unbound */
  danger?: boolean
  /** an input with this placeholder */
  placeholder?: string
  /** what the input holds at first */
  value?: string
  /** the input has room for several lines */
  lines?: boolean
  /** which keys the phone shows for it */
  keyboard?: 'decimal'
  /** so many characters at most fit into the input */
  limit?: number
}
export interface ModalAnswer {
  confirm: boolean
  /** the input's text */
  value: string
  /** the question was closed by a step back, without an answer */
  isClosed?: boolean
}
export interface SheetItem {
  name: string
  subname?: string
  color?: string
  disabled?: boolean
}
export interface MenuItem {
  text: string
  /** name of a Vant icon */
  icon?: string
  /** it deletes, cuts off or unbinds */
  danger?: boolean
  disabled?: boolean
  tap: () => unknown
}
interface Menu {
  items: MenuItem[]
  /** what it belongs to, as it lies on the screen */
  at: DOMRect
}
interface Toast {
  text: string
  icon: 'none' | 'success' | 'fail'
  mask: boolean
}
interface Loading {
  text: string
  mask: boolean
  page?: LivePage
}
interface Layer {
  key: number
  component: Component
  props: object
  close: (answer?: never) => void
}

type Modal = ModalOptions & { key: number; page?: LivePage; answer: (answer: ModalAnswer) => void }

/** What lies over the pages now; drawn by the runtime's own parts. */
export const overlays = shallowReactive({
  /** the page in front: what is asked belongs to it */
  page: undefined as LivePage | undefined,
  toast: null as Toast | null,
  loading: [] as Loading[],
  modals: [] as Modal[],
  sheet: null as { items: SheetItem[]; title?: string; note?: string; answer: (index: number) => void } | null,
  menu: null as Menu | null,
  layers: [] as Layer[],
})

/** tells one question or layer from the next */
let opened = 0
let toastTimer: ReturnType<typeof setTimeout> | undefined

export function toast(text: string | undefined, duration = 1500, mask = false, icon: Toast['icon'] = 'none'): void {
  if (!text) return
  clearTimeout(toastTimer)
  overlays.toast = { text, icon, mask }
  toastTimer = setTimeout(() => (overlays.toast = null), duration)
}

/** Shows the indicator until this and every other such promise has settled; toasts stay. */
export async function withLoading<T>(work: Promise<T>, { mask = false, text = '' } = {}): Promise<T> {
  const mine = { mask, text, page: overlays.page }
  overlays.loading = [...overlays.loading, mine]
  try {
    return await work
  } finally {
    overlays.loading = overlays.loading.filter(one => one !== mine)
  }
}

export function showModal(options: ModalOptions): Promise<ModalAnswer> {
  overlays.toast = null // it would lie over the question
  return new Promise(resolve => {
    const modal = {
      ...options,
      key: ++opened,
      page: overlays.page,
      answer(answer: ModalAnswer) {
        overlays.modals = overlays.modals.filter(one => one !== modal)
        resolve(answer)
      },
    }
    overlays.modals = [...overlays.modals, modal]
  })
}

/** A question with two buttons; true when the user agrees. */
export const ask = async (content: string, options: ModalOptions = {}): Promise<boolean> =>
  (await showModal({ title: '提示', content, ...options })).confirm

/** The index of the tapped item, -1 when the user closes the sheet. `note` stands below its title. */
export function showActionSheet(items: (string | SheetItem)[], title?: string, note?: string): Promise<number> {
  overlays.sheet?.answer(-1)
  return new Promise(resolve => {
    overlays.sheet = {
      title,
      note,
      items: items.map(item => (typeof item === 'string' ? { name: item } : item)),
      answer(index) {
        overlays.sheet = null
        resolve(index)
      },
    }
  })
}

/** A small menu beside the button whose tap this is: `tap: event => showMenu(event, [{ text: '撤销', tap: undo }])`. */
export function showMenu({ currentTarget }: Event, items: MenuItem[]): void {
  overlays.menu = { items, at: (currentTarget as Element).getBoundingClientRect() }
}

/** The question of the page in front; those of covered pages wait for their page to return. */
export const openModal = (): Modal | undefined => overlays.modals.find(({ page }) => !page || page === overlays.page)
const refuse = (modal: Modal) => modal.answer({ confirm: false, value: '', isClosed: true })

/** Answers the question in front with a no; false when there is none. */
export function closeOverlay(): boolean {
  const modal = openModal()
  if (overlays.menu) overlays.menu = null
  else if (overlays.sheet) overlays.sheet.answer(-1)
  else if (modal) refuse(modal)
  else return false
  return true
}

/** Another page is in front: a sheet or a menu closes, and so do the questions of pages that have ended. */
export function showsNow(page: LivePage | undefined): void {
  if (page === overlays.page) return
  overlays.page = page
  overlays.sheet?.answer(-1)
  overlays.menu = null
  for (const modal of overlays.modals) if (modal.page?.closed) refuse(modal)
}

/** Draws a component over the pages until it emits `close`, with its answer, or is closed from here. */
export function openLayer<T = void>(component: Component, props: object) {
  let settle: (answer?: T) => void
  const answer = new Promise<T | undefined>(resolve => (settle = resolve))
  const layer = {
    key: ++opened,
    component,
    props,
    close(value?: T) {
      overlays.layers = overlays.layers.filter(one => one !== layer)
      settle(value)
    },
  }
  overlays.layers = [...overlays.layers, layer]
  return { answer, close: () => layer.close() }
}

export function clearOverlays(): void {
  clearTimeout(toastTimer)
  Object.assign(overlays, { toast: null, loading: [], modals: [], sheet: null, menu: null, layers: [] })
}
