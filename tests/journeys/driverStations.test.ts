/*
 * Shows what drivers do at a service station: claim, have the claim scanned, comment, and report.
 * The scan isn't done on the phone; the test calls the backend itself with the secret from the
 * shown code, and the comment step comes after that. Both walks end on the station's own page,
 * where other drivers would read what was written.
 */
import { readFileSync } from 'node:fs'
import { expect } from 'vitest'
import { stations } from '../../backend/content/stations/rows.ts'
import { journey } from '../journey.ts'

/**
 * Folder and file share one name here: stationDetail becomes
 * driverStation/pages/stationDetail/stationDetail.
 */
const page = (name: string) => `driverStation/pages/${name}/${name}`

journey(
  'two services are claimed, scanned at the counter and commented on; the next driver reads it',
  { user: 1004, at: `${page('stationDetail')}?id=3` },
  async phone => {
    const said = '胎压查得很仔细，还帮我把轮胎里的钉子拔了出来，师傅人很好'
    await phone.tap('领取礼品')
    // Items that can't be chosen are disabled and left out, so the two taps always count, and the
    // button shows 2.
    const items = phone.page.locator('.item-choices [role=checkbox]:enabled')
    for (const at of [0, 1]) await items.nth(at).tap()
    await phone.tap('确定领取(2)')
    await phone.isAt(page('receiveRecord'))
    for (const at of [0, 1]) await phone.page.locator('.claim-row [role=checkbox]').nth(at).tap()
    await phone.page.locator('footer button').tap()
    await phone.isAt(page('goodsCheck'))
    await phone.sees('商家扫一扫')
    const code = await phone.page.getByAltText('核销二维码').getAttribute('src')
    // Takes the part between writeoff/ and .png, so an address ending in writeoff/abc.png gives
    // abc.
    const secret = /writeoff\/(.+)\.png/.exec(code!)![1]!
    // Plays the merchant's scanner. The request goes straight to the backend and doesn't pass
    // through the page.
    await phone.backend.fetch(new Request(`http://station/api/HPostHouse/GetHx?code=${secret}`))

    await phone.back()
    await phone.tap('去评价')
    await phone.isAt(page('addComment'))
    // Index 4 is the fifth star.
    await phone.page.locator('.van-rate__item').nth(4).tap()
    await phone.type('说说服务怎么样，给后来的司机做个参考', said)
    await phone.pick('添加图片', 'tyre.jpg')
    await phone.tap('提交')
    await phone.isAt(page('receiveRecord'))
    await phone.tap('我的评价')
    await phone.tap(/进入驿站/)
    await phone.isAt(page('stationDetail'))
    await phone.sees(said)
  },
)

journey(
  'a report with a video stands among the bad reviews of its station, and plays',
  { user: 1004, at: page('reportMerchant') },
  async phone => {
    const station = phone.backend.find(stations, 1)!
    await phone.tap('选择驿站')
    await phone.tap(station.name)
    await phone.choose('服务项目')
    await phone.choose('举报类型')
    await phone.type('补充更多信息以便我们更快帮你解决~（必填）', '门关着，没有人')
    // A real clip is needed, since the last step waits for it to play.
    await phone.pick('添加视频', {
      name: '门口.mp4',
      mimeType: 'video/mp4',
      buffer: readFileSync('backend/content/clips/charge.mp4'),
    })
    await phone.tap('提交')
    await phone.sees('举报成功，我们会尽快核实')
    await phone.open(`${page('stationDetail')}?id=1`)
    // A report has no stars of its own, yet it must be listed among the bad reviews.
    await phone.tap('差评')
    await phone.sees('门关着，没有人')
    await phone.tap('视频')
    const video = phone.page.locator('video')
    // Time above zero proves that the video was decoded and ran; the element alone would also be
    // there for a broken file.
    await expect.poll(() => video.evaluate((one: HTMLVideoElement) => one.currentTime > 0)).toBe(true)
  },
)
