/*
 * Covers the steps before a purchase: comparing models, writing and reading reviews, filtering by
 * conditions, working out the cost, and finding dealers by city. The comparison walk counts the
 * chosen models after each change, so its taps build on one another. Reviews go through a shared
 * helper, which starts and ends on the series page and can therefore be called twice in a row.
 */
import { expect } from 'vitest'
import { models } from '../../backend/catalogue/cars.ts'
import { reviews } from '../../backend/content/wom.ts'
import { journey } from '../journey.ts'
import type { Phone } from '../phone.ts'

const SERIES = 'chooseCar/pages/carDetails/carDetails'
const FORM = 'chooseCar/pages/wom_detail/wom_add'
const BASKET = 'carTypePK/modelsContrast/modelsContrast'

journey(
  'the models put aside are the columns of the table, also after a restart',
  { at: `${SERIES}?id=2` },
  async phone => {
    const names = phone.backend
      .rows(models)
      .filter(model => model.seriesID === 2 && !model.stopProduction)
      .map(model => model.carName)
    // Anchored at both ends, so that longer texts such as 已加入对比 don't match. Each tap adds one
    // more model of the series.
    await phone.tap(/^对比$/)
    await phone.sees('已选1款')
    await phone.back()
    await phone.sees('已加入对比')
    await phone.tap(/^对比$/)
    await phone.sees('已选2款')
    await phone.tap('添加车型')
    await phone.tap('凌驮汽车')
    // The first price row chosen leads from the brand to the cards of its models, the second puts
    // one of those in the basket.
    await phone.tap('.price-row')
    await phone.isAt('carTypePK/modelsContrast/chooseCard')
    await phone.tap('.price-row')
    await phone.isAt(BASKET)
    await phone.sees('已选3款')

    await phone.tap('开始对比')
    await phone.sees('电池能量(kWh)')
    await phone.shot('comparison')
    await phone.tap(`移除${names[0]}`)
    await phone.lacks(names[0]!)
    // Opened by its address, the basket must show what was kept: three models less the one removed
    // from the table.
    await phone.open(BASKET)
    await phone.sees('已选2款')
    await phone.sees(names[1]!)
    await phone.lacks(names[0]!)
  },
)

/** Writes a review of the series in front, with two photos or a video. */
async function write(phone: Phone, text: string, button: '添加图片' | '添加视频') {
  await phone.tap('发口碑')
  await phone.isAt(FORM)
  await phone.tap('请选择车型')
  await phone.tap('.model')
  await phone.tap('请选择时间')
  await phone.tap('确认')
  await phone.type('购买价格', '16.8')
  await phone.tap('请选择地点')
  await phone.tap('确认')
  await phone.tap(/#续航/)
  await phone.type('说说用车', `#续航 ${text}`)

  // A picture of the screen serves as the photo, which gives a real PNG without a file of its own.
  const photo = { name: 'photo.png', mimeType: 'image/png', buffer: await phone.page.screenshot() }
  // Awaited only after the tap: the wait must already be running when the chooser opens, or the
  // event could be missed.
  const chooser = phone.page.waitForEvent('filechooser')
  await phone.tap(button)
  await (await chooser).setFiles(button === '添加视频' ? 'backend/pictures/road.mp4' : [photo, photo])
  // The item has to be in the field before the review is sent. For photos this is the last item
  // that is there at the time.
  await phone.page.locator('.media-field__item').last().waitFor()
  await phone.tap('发布')
  await phone.sees('发布成功，请等待审核')
  await phone.isAt(SERIES)
}

journey(
  'a review is among the others once it is approved, and can be liked and commented on',
  { user: 1001, at: `${SERIES}?id=2`, holdBack: true },
  async phone => {
    await write(phone, '高速上掉得快', '添加视频')
    await write(phone, '满载跑两百公里', '添加图片')
    // The form reports success, yet the review must stay out of the public rows until approve has
    // run.
    expect(phone.backend.rows(reviews).some(review => review.detail.includes('满载跑两百公里'))).toBe(false)

    phone.backend.approve()
    await phone.tap('口碑')
    await phone.sees('满载跑两百公里')
    await phone.sees('高速上掉得快')
    await phone.shot('reviews')
    await phone.tap(/满载跑两百公里/)
    await phone.tap('点赞')
    await phone.sees('点赞成功')
    await phone.type('发表评论', '我的也差不多')
    await phone.tap('发布')
    await phone.sees('评论成功,等待审核')
  },
)

journey(
  'conditions lead to a series; a price to what it costs in the end',
  { at: 'chooseCar/pages/conditionCard/conditionCard' },
  async phone => {
    await phone.tap(/轻卡/)
    await phone.tap('200-300公里')
    await phone.tap(/查看符合条件的车型/)
    // The series page must name the conditions chosen before, which shows that they were carried
    // over.
    await phone.sees('已筛选：轻卡 · 续航200-300公里')
    await phone.tap('.car-series-item')
    await phone.isAt(SERIES)

    await phone.open('calculator/pages/index/index')
    await phone.type('购车价格', '117000')
    await phone.tap('计算')
    await phone.sees('10,000')
    await phone.shot('calculator')
  },
)

journey(
  'the dealers at the foot of a brand are chosen by city, with room to find it',
  { at: 'chooseCar/pages/brandDetails/brandDetails?brandid=1' },
  async phone => {
    await phone.tap('.city-choice button')
    const panel = (await phone.page.locator('.city-panel__sheet').boundingBox())!
    // A list squeezed into the foot of the page would leave too little room to look for a city.
    expect(panel.height).toBeGreaterThan(300)
    await phone.tap('成都市')
    await phone.sees(/成都市/)
  },
)
