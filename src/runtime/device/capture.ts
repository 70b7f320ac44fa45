import { topPage } from '../stack'

/** A picture of the current page's top, as a share card shows it; nothing where the page can't be drawn. */
export async function capturePage(): Promise<string | undefined> {
  const page = topPage.value?.root.value
  if (!page) return undefined
  try {
    const { domToJpeg } = await import('modern-screenshot')
    return await domToJpeg(page, {
      width: page.clientWidth,
      height: Math.round(page.clientWidth * 0.8),
      quality: 0.85,
      timeout: 4000,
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
