/*
 * Claims a coupon, finds it among the user's own and opens the code shown at the counter. The
 * title comes from the first coupon row, which has to be the one that the first claim button
 * belongs to.
 */
import { expect } from 'vitest'
import { awards, couponRows } from '../../backend/content/coupons.ts'
import { journey } from '../journey.ts'

journey(
  'a coupon is claimed, waits among the own ones, and shows its code at the counter',
  { user: 1008, at: 'coupons/pages/couponsIndex/couponsIndex' },
  async phone => {
    const { couponTittle } = phone.backend.rows(couponRows)[0]!
    await phone.tap('点击领取')
    await phone.sees('领券成功')
    await phone.tap('关闭')
    await phone.open('coupons/pages/couponsHistory/couponsHistory')
    await phone.sees(couponTittle)
    await phone.tap('立即使用')
    await phone.isAt('coupons/pages/couponsDetails/couponsDetails')

    const code = phone.page.getByAltText('优惠券二维码')
    await code.waitFor()
    expect(await code.getAttribute('src')).toContain(
      phone.backend.rows(awards).find(each => each.userId === 1008)!.code,
    )
    // naturalWidth stays 0 while a picture is loading or if it is broken, so a right address alone
    // isn't enough.
    await expect.poll(() => code.evaluate((image: HTMLImageElement) => image.naturalWidth)).toBeGreaterThan(0)
    expect((await code.boundingBox())!.width).toBeGreaterThan(240)
  },
)
