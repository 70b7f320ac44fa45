/*
 * Follows one complaint on two phones that share a backend, the author's and a reader's. New
 * entries are held back until approve is called, so the reader is checked before and after it. The
 * merchant's answer is written straight into the stored row, and both then open the same complaint
 * to show who may read it.
 */
import { complaints } from '../../backend/content/complaints/rows.ts'
import { timeText } from '../../backend/time.ts'
import { journey } from '../journey.ts'

const photos = Array.from({ length: 9 }, (_, at) => `${at + 1}.jpg`)

journey(
  'a complaint with nine photos is approved and liked, and its author alone reads the answer',
  { user: 1001, holdBack: true, at: 'circle/pages/circle/circle' },
  async author => {
    await author.tap('投诉曝光')
    await author.tap(/定金说好可退/)
    await author.sees('声明：')
    await author.open('complaint/pages/complaint_platform/complaint_platform')
    await author.tap('发布')
    await author.choose('购车日期')
    await author.type('投诉商家', '深圳绿驰新能源服务站')
    await author.type('投诉标题', '刚修好的刹车又响')
    await author.choose('投诉类型', '售后')
    await author.type('投诉内容', '换了两次刹车片，下坡还是响。')
    await author.pick('添加图片', ...photos)
    // Index 8 is the ninth photo. With nine in place the button for adding must be gone, and no
    // text ending in a percent sign may remain before the form is sent.
    await author.page.locator('.media-field__item').nth(8).waitFor()
    await author.lacks('添加图片')
    await author.lacks(/%$/)
    await author.tap('发布')
    await author.sees('发布成功,请等待审核')
    await author.isAt('complaint/pages/complaint_platform/complaint_platform')
    await author.sees('刚修好的刹车又响')

    const reader = await author.colleague({ user: 1002, at: 'circle/pages/circle/circle' })
    await reader.tap('投诉曝光')
    await reader.sees('质保期内更换电机控制器，被要求付一千八')
    await reader.lacks('刚修好的刹车又响')
    author.backend.approve()
    // The reader's list was loaded before the approval, so it has to be fetched again.
    await reader.reload()
    await reader.tap('投诉曝光')
    await reader.sees('刚修好的刹车又响')
    await reader.tap('.complaint-row .like-button')
    await reader.page.locator('.complaint-row .liked').waitFor()

    // The new complaint is the first row. Its steps are changed in place, which is why both phones
    // find them when they open it.
    const { steps } = author.backend.rows(complaints)[0]!
    for (const text of ['已联系商家，请等待答复。', '明天免费重做，配件用原厂的。'])
      steps.push({ time: timeText(new Date()), text })
    await reader.tap('刚修好的刹车又响')
    await reader.sees('已隐藏内容')
    await reader.lacks('明天免费重做，配件用原厂的。')
    await author.tap('刚修好的刹车又响')
    await author.sees('明天免费重做，配件用原厂的。')
    await author.shot('complaint')
  },
)
