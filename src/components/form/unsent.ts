import { nextTick } from 'vue'
import { showModal } from '@/runtime'

/** What each field of a page shows, by its label. */
function shownIn(page: Element | null): Map<string, string> {
  const shown = new Map<string, string>()
  for (const field of page?.querySelectorAll('.van-field, .rows-table') ?? []) {
    const label = field.querySelector('.van-field__label, h3')
    if (!label || shown.has(label.textContent!)) continue
    const inputs = [...field.querySelectorAll<HTMLInputElement>('input, textarea')].map(({ value }) => value)
    const pictures = [...field.querySelectorAll('img')].map(({ src }) => src)
    const chosen = [...field.querySelectorAll('[aria-pressed=true]')].map(({ textContent }) => textContent)
    const text = field.querySelector('.van-field__value, tbody')?.textContent?.trim() ?? ''
    shown.set(label.textContent!, [...inputs, text, ...chosen, ...pictures].join(''))
  }
  return shown
}

/**
 * A record was stored without an answer and can't be changed any more. Shows it as it was sent, and tells which of the
 * changes made since aren't in it.
 */
export async function tellUnsent(page: Element | null, showSent: () => void): Promise<void> {
  const mine = shownIn(page)
  showSent()
  await nextTick()
  const stored = shownIn(page)
  const labels = [...mine].flatMap(([label, text]) =>
    stored.get(label) === text ? [] : [`“${label.replace(/\(.*\)$/, '').trim()}”`],
  )
  await showModal({
    title: '上次提交已经成功',
    content: `之后修改的${labels.join('、') || '内容'}没有包含在内，现在显示的是已提交的内容。`,
    confirmText: '知道了',
    showCancel: false,
  })
}
