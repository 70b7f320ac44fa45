/*
 * Edits one truck and publishes another for a seller, and compares the backend's rows before and
 * after. The form has two steps, and what is entered has to outlive the way between them, and in
 * the second story also a lost network and a reload. After photos are picked, uploaded() is
 * awaited, since they are sent on their own while the form is still open.
 */
import { expect } from 'vitest'
import { trucks } from '../../backend/content/trucks/trucks.ts'
import { journey } from '../journey.ts'
import type { Phone } from '../phone.ts'

const seller = 1033
const DESK = 'towhandcar/pages/personalCenter/personalCenter'

/** Until the last photo field shows so many, and none is on its way. */
async function uploaded(phone: Phone, count: number) {
  const photos = phone.page.locator('.photos-field').last().locator('.media-field__item')
  await photos.nth(count - 1).waitFor()
  await phone.lacks(/^\d+%$/)
}

journey(
  'a truck gets another photo, and nothing else of it is lost on the way back and forth',
  { user: seller, at: `${DESK}?sellerId=1`, holdBack: true },
  async phone => {
    const { backend } = phone
    const count = backend.rows(trucks).length
    // The truck needs at least three photos, so that one can go from the middle, and no audit
    // value.
    const [before] = backend.rows(trucks).filter(({ sellerId, audit, photos }) => sellerId === 1 && !audit && photos[2])
    // A copy, because the row may be changed in place when the form is sent.
    const { id, carName, seriesId, photos } = structuredClone(before!)
    await phone.tap(carName)
    await phone.isAt('towhandcar/pages/carDetails/carDetails')
    await phone.back()
    await phone.tap(`.line:has-text("${carName}") > button`)
    await phone.tap('.panel:not([inert]) .accent')
    await phone.tap('下一步')
    await phone.sees('重要车辆信息')
    await phone.tap('[aria-label="删除"]', 1)
    await phone.pick('添加图片', 'new.jpg')
    await uploaded(phone, photos.length)
    await phone.choose('上牌时间', '2021')
    await phone.shot('listing-papers')

    await phone.back()
    await phone.sees('基础车辆信息')
    await phone.type('车辆标题', '换了新照片')
    await phone.tap('下一步')
    // The year was chosen before going back to the first step; finding it here shows that the
    // second step was kept.
    await phone.sees(/^2021-/)
    await phone.tap('发布')
    await phone.sees('信息已提交，正在审核中！')
    await phone.tap('确定')
    await phone.isAt(DESK)
    await phone.sees('换了新照片')

    const after = backend.find(trucks, id)!
    expect(backend.rows(trucks)).toHaveLength(count)
    expect(after).toMatchObject({ carName: '换了新照片', seriesId, drivingPermitDate: expect.stringMatching(/^2021-/) })
    // From a, b, c the second photo was deleted and a new one added, which makes a, c, new.
    // Without the last one, a, c has to be left in this order.
    expect(after.photos.slice(0, -1)).toEqual(photos.filter((_, at) => at !== 1))
    expect(after.photos).toHaveLength(photos.length)
  },
)

journey(
  'the network goes as a new truck is published: it is all still there, and there once',
  { user: seller, at: `${DESK}?sellerId=1` },
  async phone => {
    const { backend, page } = phone
    const count = backend.rows(trucks).length
    await phone.open('towhandcar/pages/addCarInformation/addCarInformation?buy_Sell=1')
    await phone.type('车辆标题', '带线路转租')
    await phone.tap('选择品牌')
    await phone.tap('青骓汽车')
    await phone.tap('选择车系')
    await phone.tap('青骓E5')
    await phone.tap('选择车型')
    await phone.tap('轻卡')
    await phone.tap('确定')
    const facts = { 每月租金: '3200', 押金: '6400', 租赁期数: '24', 总质量: '4495', 额定载质量: '1495' }
    for (const [field, text] of Object.entries({ ...facts, 续航里程: '300', 货箱容积: '18.5' }))
      await phone.type(field, text)
    await phone.shot('listing')
    await phone.tap('下一步')

    await phone.choose('上牌时间', '2023')
    await phone.type('租赁商家名称', '深圳绿动租赁')
    await phone.choose('交强险过期时间', '2030')
    await phone.choose('位置', '广东省')
    await phone.type('请填写详细地址', '物流大道8号')
    await phone.type('表显里程', '6.5')
    await phone.choose('请选择租赁起始日期', '2024')
    await phone.choose('租赁结束日期', '2031')
    await phone.pick('添加图片', 'licence.jpg')
    await phone.pick('添加图片', 'lease.jpg')
    await phone.pick('添加图片', 'front.jpg', 'side.jpg')
    await uploaded(phone, 2)

    await phone.loseNetwork()
    phone.expectTrouble(/ERR_INTERNET_DISCONNECTED|ERR_FAILED/)
    await phone.tap('发布')
    await phone.sees(/网络/)
    await phone.regainNetwork()
    await phone.reload() // the phone has ended the app meanwhile
    // This date was entered before the reload, so the form has been kept on the phone.
    await phone.sees(/^2031-/)
    expect(backend.rows(trucks)).toHaveLength(count)

    // This time it arrives, and the answer gets lost.
    await page.route('**/CarInfoSubmit', async route => {
      // The backend handles the call first, and then the phone sees it fail. The route stays in
      // place for further tries, so sending again must not add a second truck.
      await route.fetch()
      await route.abort()
    })
    await phone.tap('发布')
    await phone.sees('信息已提交，正在审核中！')
    await phone.tap('确定')
    await phone.isAt('towhandcar/pages/index/index') // nothing lies below: it was opened by a link
    expect(backend.rows(trucks)).toHaveLength(count + 1)
    // Choosing the province has to bring two levels below it along, as in 广东省/a/b, and typed text
    // arrives as numbers, '3200' as 3200.
    expect(backend.rows(trucks).find(({ carName }) => carName === '带线路转租')).toMatchObject({
      sellerId: 1,
      salesType: 1,
      monthlyRent: 3200,
      workMileage: 6.5,
      areaCrumb: expect.stringMatching(/^广东省\/.+\/.+/),
      photos: [expect.anything(), expect.anything()],
    })
  },
)
