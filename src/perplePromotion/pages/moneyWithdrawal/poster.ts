import { dataUrl, drawJpeg, send } from '@/runtime'
import { settings } from '@/settings'

const picture = `${settings.imgUrl}/main_image/perplePromotion/luckyDraw/share.png`

/** "我领了30元现金!" on our picture, for a chat; nothing where the phone can't draw it. */
export async function drawPoster(): Promise<string | undefined> {
  // A picture from another host would lock the canvas. What has come as a file doesn't.
  const { body } = await send({ url: picture, binary: true })
  const url = URL.createObjectURL(body as Blob)
  try {
    const image = Object.assign(new Image(), { src: url })
    await image.decode()
    const file = await drawJpeg(375, 500, 0.9, pen => {
      pen.drawImage(image, 0, 0, 375, 500)
      pen.font = 'bold 28px sans-serif'
      for (const [text, left, colour] of [
        ['我领了', 65, '#FFF5F5'],
        ['30', 150, '#ffeb88'],
        ['元现金!', 185, '#FFF5F5'],
      ] as const) {
        pen.fillStyle = colour
        pen.fillText(text, left, 60)
      }
    })
    return file ? await dataUrl(file) : undefined
  } finally {
    URL.revokeObjectURL(url)
  }
}
