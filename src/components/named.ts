import type { ComponentPublicInstance } from 'vue'

/**
 * Vant leaves the parts of its pieces without names, so that nobody hears what they are. The template's
 * `:ref="nameKnobs"` gives them theirs, in their order: `const nameKnobs = named('[role=slider]', '最低价', '最高价')`.
 */
export const named =
  (parts: string, ...names: string[]) =>
  (piece: unknown): void => {
    const root = (piece as ComponentPublicInstance | null)?.$el as Element | undefined
    root?.querySelectorAll(parts).forEach((part, at) => part.setAttribute('aria-label', names[at] ?? ''))
  }
