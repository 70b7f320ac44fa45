import { dataUrl } from '../dataUrl'
import { topPage } from '../livePages'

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

/** A picture of the current page's top, as a share card shows it; nothing where the page can't be drawn. */
export async function capturePage(): Promise<string | undefined> {
  const page = topPage.value?.root.value
  if (!page) return undefined
  try {
    const [{ domToJpeg }, cssText] = await Promise.all([import('modern-screenshot'), iconFont()])
    return await domToJpeg(page, {
      width: page.clientWidth,
      height: Math.round(page.clientWidth * 0.8),
      quality: 0.85,
      timeout: 4000,
      font: { cssText },
      // a picture needs no scroll bars
      onCloneEachNode(node) {
        const { style } = node as HTMLElement
        if (/auto|scroll/.test(style?.overflowY)) style.overflow = 'hidden'
      },
    })
  } catch {
    return undefined
  }
}
