/*
 * Two walks through campaign pages, each a chain of taps in which a step needs the page or sheet
 * that the step before has opened. The first ends in the backend's inquiry rows, so it checks what
 * was stored as well as what the screen says. The second relies on the pages alone, from a past
 * event to the sign-up and back.
 */
import { expect } from 'vitest'
import { inquiries } from '../../backend/content/dealer.ts'
import { journey } from '../journey.ts'

journey(
  "a guest claims what a repair shop takes off a van's price, and the shop has one lead",
  {
    at: 'activity/pages/activity/activity',
    // The detail page states a distance in kilometres, so the browser gets a fixed position and
    // leave to pass it on.
    async before(page) {
      await page.context().grantPermissions(['geolocation'])
      await page.context().setGeolocation({ latitude: 22.5458, longitude: 114.053 })
    },
  },
  async phone => {
    await phone.tap('减免2000元')
    await phone.isAt('activity/pages/activity/detail/detail')
    await phone.sees(/^\d+\.\d\dkm$/)
    await phone.shot('reduction')
    await phone.tap('免费领取')
    await phone.sees('深圳市')
    await phone.tap('一月内')
    await phone.type('购车人', '李师傅')
    // Seven digits must be refused, with the sheet left open so that the number can be corrected
    // in place.
    await phone.type('手机号码', '1380000')
    const claim = phone.page.locator('.sheet__foot button')
    await claim.tap()
    await phone.sees('请输入正确的手机号码')
    await phone.type('手机号码', '13800000002')
    await phone.shot('reduction-claim')
    // Two quick taps must still make one lead: toMatchObject compares array lengths too, so a
    // second row of type 6 would fail below.
    await claim.dblclick()
    await phone.sees('领取成功')
    expect(phone.backend.rows(inquiries).filter(({ TypeID }) => TypeID === 6)).toMatchObject([
      {
        ...{ userId: 0, DealerId: 1, TypeID: 6, AreaName: '深圳', Mobile: '13800000002' },
        Explain: '购车数量:1,购车计划:一月内',
      },
    ])
  },
)

journey(
  'a driver looks back on an event, watches its film and signs up for the next one',
  { at: 'activity/pages/freight_driver_exchangeing/freight_driver_exchangeing' },
  async phone => {
    await phone.tap('城配司机健康日，免费体检和颈椎理疗')
    await phone.isAt('activity/pages/freight_driver_exchangeing/previou_review')
    const film = phone.page.frameLocator('iframe').locator('video')
    // A video's duration is NaN until its metadata has arrived, and NaN is never greater than 1,
    // so this waits for the film to load.
    await expect.poll(() => film.evaluate((video: HTMLVideoElement) => video.duration)).toBeGreaterThan(1)
    await phone.shot('event-past')
    await phone.tap('下届活动报名')
    await phone.isAt('activity/pages/freight_driver_exchangeing/driver_exchangeing_detail')
    await phone.tap('立即报名')
    await phone.type('姓名', '李师傅')
    await phone.tap('请选择性别')
    await phone.tap('女')
    await phone.tap('确定')
    await phone.type('手机号', '13800000003')
    await phone.type('工作平台', '货拉拉')
    await phone.type('车型和品牌', '微面')
    await phone.shot('event-sign-up')
    await phone.page.locator('.sheet__foot button').tap()
    await phone.sees('提交报名成功')
    await phone.isAt('activity/pages/freight_driver_exchangeing/previou_review')
  },
)
