import { dataUrl } from '../dataUrl'
import { topPage } from '../livePages'
import { send } from '../transport'

/** The icons' font for the picture to carry: the content policy keeps the library from finding its file. */
async function iconFont(): Promise<string> {
  for (const sheet of document.styleSheets) {
    for (const { cssText } of sheet.cssRules) {
      const file = /^@font-face.*vant-icon/s.test(cssText) && cssText.match(/url\("([^"]+)"\)/)?.[1]
      if (!file) continue
      const answer = await fetch(new URL(file, sheet.href ?? location.href))
      return cssText.replace(file, await dataUrl(await answer.blob()))
    }
  }
  return ''
}

/** A picture's host needn't admit other origins: phones ask past the browser. */
async function fetchPicture(url: string): Promise<string> {
  const { status, body } = await send({ url, binary: true, timeout: 10_000 })
  if (status !== 200) throw new Error(`no picture: ${status}`)
  return dataUrl(body as Blob)
}

/** What both pictures of the screen have in common. */
async function drawing() {
  const [library, cssText] = await Promise.all([import('modern-screenshot'), iconFont()])
  const options = {
    timeout: 4000,
    font: { cssText },
    fetchFn: fetchPicture,
    // a picture needs no scroll bars
    onCloneEachNode(node: Node) {
      const { style } = node as HTMLElement
      if (/auto|scroll/.test(style?.overflowY)) style.overflow = 'hidden'
    },
  }
  return { ...library, options }
}

/** A picture of the current page's top, as a share card shows it; nothing where the page can't be drawn. */
export async function capturePage(): Promise<string | undefined> {
  const page = topPage.value?.root.value
  if (!page) return undefined
  try {
    const { domToJpeg, options } = await drawing()
    const { clientWidth: width } = page
    return await domToJpeg(page, { ...options, width, height: Math.round(width * 0.8), quality: 0.85 })
  } catch {
    return undefined
  }
}

/** A PNG of one part of the page, sharp enough to print. It fails rather than lack one of its pictures. */
export async function captureCard(card: HTMLElement): Promise<Blob> {
  const { domToBlob, options } = await drawing()
  let missing: unknown
  const fetchFn = (url: string) =>
    fetchPicture(url).catch(error => {
      missing = error
      throw error
    })
  const png = await domToBlob(card, { ...options, fetchFn, type: 'image/png', scale: 3 })
  if (missing) throw missing
  return png
}
