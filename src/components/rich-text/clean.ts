import DOMPurify from 'dompurify'
import { isWebAddress } from '@/runtime'
import { mediaAddress } from '../address'

const purify = DOMPurify()
/** where the paths in the text at hand lie */
let host: string | undefined
purify.addHook('afterSanitizeAttributes', node => {
  for (const name of ['src', 'poster']) {
    const address = node.getAttribute(name)
    if (address) node.setAttribute(name, mediaAddress(address, host))
  }
  // A link inside a drawing bears its address under another name, and would lead the whole app away.
  const isLink = node.tagName.toLowerCase() === 'a'
  const link = node.getAttribute('href') ?? (isLink && node.getAttribute('xlink:href'))
  if (isLink) node.removeAttribute('xlink:href')
  if (link) node.setAttribute('href', link.startsWith('//') ? `https:${link}` : link)
  if (node.tagName === 'IMG') {
    node.setAttribute('loading', 'lazy')
    if (!node.hasAttribute('alt')) node.setAttribute('alt', '') // or its address would be read out
  }
  if (node.tagName === 'VIDEO') node.setAttribute('playsinline', '')
  if (node.tagName === 'IFRAME') {
    const attributes = playerAttributes(node.getAttribute('src'))
    if (!attributes) return node.remove()
    for (const [name, value] of Object.entries(attributes)) node.setAttribute(name, value)
  }
})

/**
 * How a frame may show a player of another site; undefined for what is no web address. Players need scripts. They get
 * their own origin too, unless it is ours: then they could reach the app.
 */
export function playerAttributes(address: string | null | undefined): Record<string, string> | undefined {
  // the video site's player for phones stands at the same address without "/txp"
  const src = mediaAddress(address).replaceAll('/txp', '')
  if (!isWebAddress(src)) return undefined
  const foreign = new URL(src, location.href).origin !== location.origin
  return {
    src,
    sandbox: `allow-scripts allow-popups allow-presentation${foreign ? ' allow-same-origin' : ''}`,
    allow: 'fullscreen; encrypted-media',
    referrerpolicy: 'no-referrer',
  }
}

/** where the editor would turn the page; it stands in the text */
const PAGE_BREAK = '_ueditor_page_break_tag_'

/** HTML of a backend, safe to draw. Its paths lie on `pictureHost`, or with the content backend's pictures. */
export function cleanHtml(html: string, pictureHost?: string): string {
  host = pictureHost
  return purify.sanitize(html.replaceAll(PAGE_BREAK, ''), {
    ADD_TAGS: ['iframe'],
    ADD_ATTR: ['target'],
    FORBID_TAGS: ['style', 'form', 'input', 'button', 'textarea', 'select'],
    FORBID_ATTR: ['id', 'name'],
  })
}
