/*
 * Puts a customer and a merchant on two phones over one backend and lets each see what the other
 * does. In the first story the merchant's count of waiting orders grows by the new one, the
 * merchant notes the visit, and the customer signs and looks at the payments. In the second both
 * cancel at once, and the test finds out afterwards who came too late.
 */
import { expect } from 'vitest'
import { journey } from '../journey.ts'

const THEIRS = 'TavrinLease/pages/storeOrder/storeOrder'

journey(
  'a customer finds a van, orders it, and lets Alipay pay its rent',
  { user: 1001, at: 'TavrinLease/pages/index/index' },
  async phone => {
    const merchant = await phone.colleague({ as: 'merchant', at: 'TavrinLease/pages/storeIndex/storeIndex' })
    const waiting = merchant.page.locator('.door-tile', { hasText: '待处理订单' }).locator('strong')
    // Number('') is 0, so a tile that is still empty would pass for a count; a digit has to be
    // there first.
    await expect.poll(() => waiting.innerText()).toMatch(/\d/)
    const before = Number(await waiting.innerText())

    await phone.tap('冷藏')
    await phone.tap('价格')
    await phone.tap('从低到高')
    await phone.choose('地区', '广东省', '深圳市')
    await phone.tap('.lease-series')
    await phone.tap('.popup-cars__offer')
    await phone.tap('[role="radio"]')
    await phone.type('联系人', '陈志远')
    await phone.type('您的手机号', '19900000001')
    await phone.tap('下单')
    await phone.tap('查看订单')
    await phone.isAt('TavrinLease/pages/myOrder/myOrder')

    // The count is read anew after a reload: 4 waiting orders have to become 5.
    await merchant.reload()
    await expect.poll(() => waiting.innerText()).toBe(String(before + 1))
    await merchant.tap('待处理订单')
    await merchant.tap('已到店')
    await merchant.type('输入备注信息', '带了驾驶证')
    await merchant.tap('是')
    await merchant.sees('操作成功')

    await phone.tap('.lease-order')
    await phone.sees('带了驾驶证')
    await phone.back()
    await phone.tap('签约代扣')
    await phone.tap('去签约')
    await phone.page.getByText('同意协议并签约').tap()
    await phone.isAt('TavrinLease/pages/myOrder/myOrder')
    await phone.sees('签约成功')

    await phone.tap('.lease-order')
    await phone.isAt('TavrinLease/pages/storeOrder/orderDetail')
    await phone.sees('已签约')
    await phone.tap('付款详情')
    await phone.isAt('TavrinLease/pages/repaymentYs/repaymentYs')
    await phone.sees('押金')
    await phone.sees('租金')
    await phone.shot('lease-plan')
  },
)

journey(
  'customer and merchant cancel an order at once: one is told why it didn’t work any more',
  { user: 1001, at: 'TavrinLease/pages/myOrder/myOrder' },
  async phone => {
    const merchant = await phone.colleague({ as: 'merchant', at: THEIRS })
    for (const [side, reason] of [
      [phone, '买到车了'],
      [merchant, '车坏了'],
    ] as const) {
      await side.tap('取消订单')
      await side.type('输入取消原因', reason)
    }
    // Both dialogs are filled in by now, so the two answers leave together and either may win.
    await Promise.all([phone.tap('是'), merchant.tap('是')])
    const told = '订单已取消，不能再操作'
    // Exactly one of the two is told; none or both would fail.
    await expect
      .poll(async () => [await phone.text(), await merchant.text()].filter(text => text.includes(told)))
      .toHaveLength(1)
    const late = (await phone.text()).includes(told) ? phone : merchant
    await late.shot('cancelled-by-the-other')
    await late.tap('否')
    for (const side of [phone, merchant]) {
      await side.tap('.lease-order')
      // Both see the winner's reason: if the customer was late, that is the merchant's 车坏了.
      await side.sees(late === phone ? '车坏了' : '买到车了')
    }
  },
)
