import DOMPurify from 'dompurify'
import { isWebAddress } from '@/runtime'
import { mediaAddress } from '../address'

const purify = DOMPurify()
purify.addHook('afterSanitizeAttributes', node => {
  for (const name of ['src', 'poster']) {
    const address = node.getAttribute(name)
    if (address) node.setAttribute(name, mediaAddress(address))
  }
  if (node.tagName === 'IMG') node.setAttribute('loading', 'lazy')
  if (node.tagName === 'VIDEO') node.setAttribute('playsinline', '')
  if (node.tagName === 'IFRAME') secureFrame(node)
})

/** Players need scripts. They get their own origin too, unless it is ours: then they could reach the app. */
function secureFrame(frame: Element): void {
  const address = frame.getAttribute('src') ?? ''
  if (!isWebAddress(address)) return frame.remove()
  const foreign = new URL(address).origin !== location.origin
  frame.setAttribute('sandbox', `allow-scripts allow-popups allow-presentation${foreign ? ' allow-same-origin' : ''}`)
  frame.setAttribute('allow', 'fullscreen; encrypted-media')
  frame.setAttribute('allowfullscreen', '')
  frame.setAttribute('referrerpolicy', 'no-referrer')
}

/** HTML of a backend, safe to draw. */
export const cleanHtml = (html: string): string =>
  purify.sanitize(html, {
    ADD_TAGS: ['iframe'],
    ADD_ATTR: ['target'],
    FORBID_TAGS: ['style', 'form', 'input', 'button', 'textarea', 'select'],
    FORBID_ATTR: ['id', 'name'],
  })
