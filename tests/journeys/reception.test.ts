/*
 * Leads a booking through reception, signature and work order, and then back again to see that the
 * earlier pages know about the later ones. `write` draws on the board with the mouse, and
 * `signature` reads the saved picture back pixel by pixel, so the drawing is judged by where its
 * ink lies and not by its mere presence. After a side page the journey waits for the form it came
 * from before it goes on.
 */
import { expect } from 'vitest'
import { receptions } from '../../backend/workshop/reception/receptions.ts'
import { journey } from '../journey.ts'
import type { Phone } from '../phone.ts'

const BOOKING = 'maintenance/pages/prebookinfo/detail'
const RECEPTION = 'maintenance/pages/meetcarinfo/add'
const ORDER = 'maintenance/pages/workOrder/add'

/** A stroke over the board, from one corner to the other in parts of its size. */
async function write({ page }: Phone, from: [number, number], to: [number, number]) {
  const { x, y, width, height } = (await page.locator('#sign-board').boundingBox())!
  // Turns shares of the board into points of the page: on a board that starts at x 10 and is 200
  // wide, 0.8 gives 170.
  const at = ([right, down]: [number, number]) => [x + width * right, y + height * down] as const
  await page.mouse.move(...at(from))
  await page.mouse.down()
  // The moves on the way give the board a row of points; a single jump would bring it only the
  // end.
  await page.mouse.move(...at(to), { steps: 12 })
  await page.mouse.up()
}
/** the size of the signature on the reception, and where its ink begins at the left edge: 0 at the top, 1 at the bottom */
const signature = ({ page }: Phone) =>
  page.locator('img[alt=客户签名]').evaluate(async (image: HTMLImageElement) => {
    // Size and pixels can be read only once the picture is loaded.
    await image.decode()
    const { naturalWidth: width, naturalHeight: height } = image
    const canvas = Object.assign(document.createElement('canvas'), { width, height })
    const context = canvas.getContext('2d')!
    context.drawImage(image, 0, 0)
    // One column of pixels, a quarter of the way across: x 200 in a picture 800 wide.
    const column = context.getImageData(Math.floor(width / 4), 0, 1, height).data
    // A pixel takes four bytes, red first, so `at * 4` is the red of row `at`. The first one under
    // 128 counts as ink.
    const ink = Array.from({ length: height }, (_, at) => column[at * 4]!).findIndex(grey => grey < 128)
    return { width, height, ink: ink / height }
  })

journey(
  'from a booking to the reception with a scratch, a photo and a signature, and on to the order',
  { as: 'workshop', at: `${BOOKING}?id=6004` },
  async phone => {
    await phone.tap('开单')
    await phone.tap('接车单')
    await phone.isAt(RECEPTION)
    await phone.type('进厂里程', '45678')
    await phone.tap('外观/内饰/三电检查')
    await phone.tap('异常')
    await phone.tap('划痕')
    await phone.shot('walk around the car')
    await phone.tap('完成检查')
    await phone.sees('有异常')
    await phone.tap('照片信息')
    await phone.pick('添加图片', 'scratch.jpg')

    await phone.tap('去签名')
    await phone.isAt('maintenance/pages/tool/signature')
    // along the upright phone, from the top down: a line from left to right, falling
    await write(phone, [0.8, 0.1], [0.2, 0.9])
    // The phone is turned to hand it back; what is written turns with it.
    await phone.page.setViewportSize({ width: 844, height: 390 })
    await phone.page.setViewportSize({ width: 390, height: 844 })
    await phone.shot('signed')
    await phone.loseNetwork()
    await phone.tap('确定')
    await phone.sees(/网络/)
    await phone.regainNetwork()
    // Nothing is written again: the failed attempt must have left the signature on the board.
    await phone.tap('确定')
    await phone.isAt(RECEPTION)
    const { width, height, ink } = await signature(phone)
    expect(width).toBeGreaterThan(height)
    // The stroke went from (0.8, 0.1) to (0.2, 0.9) on the upright board. Turned by a quarter it
    // falls from 0.2 to 0.8 of the height, and a quarter of the way across it lies at about 0.31.
    // Mirrored, it would rise and lie at about 0.69.
    expect(ink).toBeLessThan(0.5)
    await phone.tap('保存')
    await phone.sees(/单号：JC/)
    await phone.sees('划痕')
    // The mileage was typed as text and is expected as a number. \w asks for at least one word
    // character, so an empty picture or signature fails.
    expect(phone.backend.rows(receptions)[0]).toMatchObject({
      ...{ prebookId: 6004, inMileage: 45678 },
      ...{ img: expect.stringMatching(/\w/) as string, customSign: expect.stringMatching(/\w/) as string },
    })

    await phone.tap('开单')
    await phone.tap('综合单')
    await phone.isAt(ORDER)
    await phone.tap('接待人员')
    await phone.tap('温晓玲')
    await phone.isAt(ORDER)
    await phone.tap('工时项目')
    await phone.page.locator('.cart-row .van-stepper__plus').first().tap()
    await phone.tap('确定')
    await phone.isAt(ORDER)
    await phone.tap('保存')
    await phone.sees(/单号：GD/)
    await phone.back()
    await phone.isAt(RECEPTION)
    await phone.sees('查看综合单')
    await phone.back()
    await phone.isAt(BOOKING)
    await phone.sees('查看服务')
    // Once work has followed from it, the booking must no longer offer 修改.
    await phone.lacks('修改')
  },
)
