import { useTitleBar } from '@/runtime'

/** The title bar's button for a new record; nobody sees it without the right. */
export interface AddButton<Asked extends unknown[] = []> {
  right?: boolean
  /** in place of the plus */
  text?: string
  tap: (...asked: Asked) => unknown
}

export const useAddButton = (button: () => AddButton | undefined): void =>
  useTitleBar(() => {
    const { right = true, text, tap } = button() ?? { right: false }
    if (!right || !tap) return {}
    return { buttons: [text ? { text, tap } : { icon: 'plus', label: '新增', tap }] }
  })
