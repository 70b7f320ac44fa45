/*
 * Follows repair shops from both sides: a driver finds one, takes its coupon and calls it, and an
 * owner enters one and finds it in the list after approval. Both journeys use inShenzhen, which
 * fixes where the phone is. handedOver catches the link that would leave the browser, so a call
 * can be checked without being made.
 */
import { expect } from 'vitest'
import { repairShops } from '../../backend/catalogue/repairShops.ts'
import { journey } from '../journey.ts'
import type { Phone } from '../phone.ts'

const inShenzhen = async (page: Phone['page']) => {
  // Without this permission the position set next would not reach the page.
  await page.context().grantPermissions(['geolocation'])
  await page.context().setGeolocation({ latitude: 22.5458, longitude: 114.053 })
}
/** What the next link that the app follows hands to the phone. */
const handedOver = ({ page }: Phone) =>
  page.evaluate(
    () =>
      new Promise<string>(resolve => {
        // Replaces click for the links of this page until it loads anew: they report their address
        // and lead nowhere. A promise resolves once, so only the first link counts.
        HTMLAnchorElement.prototype.click = function () {
          resolve(this.href)
        }
      }),
  )

journey(
  'a broken truck finds a shop that knows its brand, a coupon and a number to call',
  { user: 1002, at: 'maintain/pages/index/index', before: inShenzhen },
  async phone => {
    await phone.sees(/^\d+\.\d\dKm$/)
    await phone.shot('repair-home')
    await phone.tap('骋牧汽车')
    await phone.isAt('maintain/pages/shop_list/shop_list')
    await phone.tap(/周记新能源维修/)
    await phone.isAt('maintain/pages/shop_detail/shop_detail')
    await phone.tap('优惠券')
    await phone.tap('立即领取')
    await phone.sees('领取成功')
    await phone.tap('已领取')
    await phone.isAt('coupons/pages/couponsHistory/couponsHistory')
    await phone.sees(/三电系统全面检测抵用券/)
    await phone.back()

    // Not awaited here: the promise ends only with the tap that follows, so waiting at this point
    // would never end.
    const number = handedOver(phone)
    await phone.tap('电话')
    expect(await number).toBe('tel:4000002001')

    await phone.tap('收藏')
    // The button must show as pressed before the next page opens, or leaving could overtake the
    // tap.
    await phone.page.locator('[aria-pressed="true"]').waitFor()
    await phone.open('my/pages/collect/collect')
    await phone.sees('周记新能源维修')
  },
)

journey(
  'a repair shop signs up, is approved, and found with its logo',
  { at: 'maintain/pages/enter/enter', before: inShenzhen, holdBack: true },
  async phone => {
    await phone.type('注册账号', '13911112222')
    await phone.type('设置密码', 'abc12345')
    await phone.type('确认密码', 'abc12345')
    await phone.tap('下一步')
    await phone.pick('上传logo', 'logo.jpg')
    await phone.type('门店名称', '路路通货车维修')
    await phone.type('门店地址', '深圳市福田区彩田路1号')
    for (const facility of ['WIFI', '停车位']) await phone.tap(facility)
    await phone.type('营业时间', '8:00 - 20:00')
    await phone.type('联系人', '陆师傅')
    await phone.type('联系电话', '13911112222')
    await phone.type('门店介绍', '专修新能源轻卡，随到随修。')
    await phone.tap('我已阅读并同意')
    // Waits for the logo to be in place before the form goes off.
    await phone.sees('重新上传')
    await phone.shot('repair-shop-signs-up')
    await phone.tap('入驻')
    await phone.sees('提交成功')
    // The journey holds new entries back, so the list is opened only after this approval.
    phone.backend.approve()

    await phone.open('maintain/pages/shop_list/shop_list')
    await phone.type('品牌/店铺名称', '路路通')
    await phone.sees('路路通货车维修')
    // The shop that the other journey finds must be gone, which shows that the keyword filters the
    // list.
    await phone.lacks(/周记/)
    // Both facilities share one field, joined by a comma in the order in which they were tapped.
    expect(phone.backend.rows(repairShops)[0]).toMatchObject({ facilities: 'WIFI,停车位', approved: true })
  },
)
