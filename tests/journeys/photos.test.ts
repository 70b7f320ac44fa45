/*
 * Draws a PNG of 3000 × 4000 in the browser, pads it and picks it in a form, then measures the
 * picture shown there and counts the page's workers.
 */
import { expect } from 'vitest'
import { journey } from '../journey.ts'

journey(
  'a photo of 12 megapixels is made small, and the page goes on meanwhile',
  { user: 1001, at: 'circle/pages/dyna_create/dyna_create' },
  async ({ page, pick }) => {
    const photo = await page.evaluate(() => {
      const canvas = Object.assign(document.createElement('canvas'), { width: 3000, height: 4000 })
      canvas.getContext('2d')!.fillRect(0, 0, 2000, 2000)
      return canvas.toDataURL('image/png').split(',')[1]!
    })
    // as large as phones make them: what follows a picture's end is no part of it
    const buffer = Buffer.concat([Buffer.from(photo, 'base64'), Buffer.alloc(900_000)])
    await pick('添加图片', { name: '车头.png', mimeType: 'image/png', buffer })
    const size = await page.locator('.media-field__item img').evaluate(async (shown: HTMLImageElement) => {
      // Until the picture is loaded its natural size reads 0, so decode comes first.
      await shown.decode()
      return [shown.naturalWidth, shown.naturalHeight]
    })
    // The long side goes from 4000 to 1920, a factor of 0.48, and 3000 × 0.48 = 1440 keeps the
    // shape.
    expect(size).toEqual([1440, 1920])
    expect(page.workers()).toHaveLength(1)
  },
)
