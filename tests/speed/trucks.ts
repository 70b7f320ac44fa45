/*
 * Times a long list of used trucks and the picking of large photos. For the photos it writes image
 * files to a temporary folder, watches frames in the page while they are chosen, and removes the
 * folder once the page is closed.
 */
import { rmSync } from 'node:fs'
import { mkdtemp, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import type { Page } from 'playwright-core'
import { takePhoto, type Measure, type Open, type OwnMeasure } from '../bench.ts'

/** Photos of 12 megapixels. They lie in files: the browser would have to unpack them. */
async function takePhotos(page: Page, folder: string, count: number): Promise<string[]> {
  // Taken once, 4000 × 3000 being 12 million pixels; the same bytes go into each file, 0.jpg to
  // 8.jpg for nine.
  const photo = await takePhoto(page, 4000, 3000)
  const files = Array.from({ length: count }, (_, at) => join(folder, `${at}.jpg`))
  await Promise.all(files.map(file => writeFile(file, photo)))
  return files
}

/** The longest frame from the moment when so many photos are picked until all are in their field. */
async function photoFrame(open: Open, count: number): Promise<number> {
  const phone = await open({ user: 1001, at: 'circle/pages/dyna_create/dyna_create' })
  const { page } = phone
  const folder = await mkdtemp(join(tmpdir(), 'photos-'))
  const photos = await takePhotos(page, folder, count)
  await phone.sees('添加图片')
  // Starts before the photos are picked and is awaited after, so the work in between falls into
  // its frames. It ends only when the field shows as many items as were picked.
  const longest = page.evaluate(async wanted => {
    const frame = () => new Promise<number>(requestAnimationFrame)
    let [longest, last] = [0, await frame()]
    while (document.querySelectorAll('.media-field__item').length < wanted) {
      const now = await frame()
      longest = Math.max(longest, now - last)
      last = now
    }
    return Math.round(longest)
  }, count)
  // Listens before the tap, or the event could pass unheard.
  const chooser = page.waitForEvent('filechooser')
  await phone.tap('添加图片')
  await (await chooser).setFiles(photos)
  const result = await longest
  await phone.close()
  // The folder still holds the photos, hence `recursive`.
  rmSync(folder, { recursive: true })
  return result
}

export default [
  {
    name: 'used trucks',
    at: 'towhandcar/pages/index/index',
    reply: 'GetCarInfoBySearch',
    rows: 2000,
    within: 130,
    frame: 50,
  },
  { name: 'nine photos of 12 megapixels made small: longest frame', within: 100, run: open => photoFrame(open, 9) },
] satisfies (Measure | OwnMeasure)[]
