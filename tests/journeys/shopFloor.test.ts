/*
 * Plays one job on three phones: the dispatcher gives it to two builders, one of them works on it
 * and breaks it off, an inspector rejects it, and it is built again before it passes. The plate
 * read from the first card ties the phones together, because both colleagues open the job by
 * tapping it. The order of steps matters, since each needs the state that the one before has left.
 */
import { journey } from '../journey.ts'

const floor = { as: 'workshop', at: 'maintenance/pages/sendWorkorder/sendWorkorder' }

journey('a job for two builders is done twice before it passes', floor, async phone => {
  const plate = (await phone.page.locator('.record-card h3').first().textContent())! // also before it is painted
  await phone.tap('选择施工员')
  await phone.tap('郭志军')
  await phone.tap('程亚洲')
  // The button counts who is chosen: two names tapped, so 2.
  await phone.tap('确定(2)')
  await phone.lacks(plate)

  const tasks = 'maintenance/pages/buildWorkOrder/buildWorkOrder'
  const builder = await phone.colleague({ as: 'workshop 程亚洲', user: 1005, at: tasks })
  await builder.tap(plate)
  await builder.sees('郭志军,程亚洲')
  await builder.tap('开工')
  await builder.sees('待完工')
  await builder.shot('a builder’s next job')

  // The second tap falls where the sheet with the reasons has "取消": in its first moment, which lasts until both are done.
  const { x, y, width } = (await builder.page.getByText('批量中断').boundingBox())!
  // Paused, the shield cannot finish its animation, so the second tap is sure to land while it is
  // still there.
  const moment = await builder.page.addStyleTag({
    content: '.dialog-shield { animation-play-state: paused !important }',
  })
  await builder.page.touchscreen.tap(x + width / 2, y + 9)
  await builder.page.locator('.dialog-shield').waitFor()
  await builder.page.touchscreen.tap(x + width / 2, y + 9)
  await moment.evaluate((style: HTMLElement) => style.remove())
  await builder.tap('等待配件')
  await builder.sees('中断：等待配件')
  await builder.tap('开工')
  await builder.sees('待完工')
  await builder.skip(1500) // until a tap there is no second one on "开工"
  await builder.tap('完工')
  await builder.sees('待质检')

  const check = 'maintenance/pages/qualityTask/qualityTask'
  const inspector = await phone.colleague({ as: 'workshop 质检员', user: 1006, at: check })
  await inspector.tap(plate)
  await inspector.tap('驳回')
  await inspector.type('请输入驳回原因', '车厢没有冲干净')
  await inspector.tap('确定')
  await inspector.sees('质检驳回：车厢没有冲干净')

  // The builder's open page dates from before the rejection, so the job is left and opened anew.
  await builder.back()
  await builder.tap(plate)
  await builder.sees('质检驳回：车厢没有冲干净')
  await builder.tap('批量开工')
  await builder.sees('待完工')
  await builder.tap('批量完工')
  await builder.sees('待质检')

  await inspector.back()
  await inspector.tap(plate)
  await inspector.tap('通过')
  await inspector.sees('质检通过')
})
