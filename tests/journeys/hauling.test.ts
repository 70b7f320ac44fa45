/*
 * Two drivers and the company work on one backend here, and one cargo passes through their hands.
 * Both drivers stop at the same question before either answers, so the second answer meets a cargo
 * that is already gone. The winner loads and delivers with two photos and a note, and the company
 * finds them on its own phone. The income read at the start is needed again at the end.
 */
import { expect } from 'vitest'
import { orders } from '../../backend/fleet/freight/rows.ts'
import { journey } from '../journey.ts'

const HALL = 'freight/pages/index/index'

journey(
  'two drivers want one cargo; who gets it brings it there, and the company sees the photos',
  { as: 'driver', at: 'qmDriver/pages/my/my' },
  async phone => {
    const income = async () => Number(/总收入（元）\s*([\d.]+)/.exec(await phone.text())![1])
    // income() doesn't wait: without a match exec gives null, and reading [1] throws.
    await phone.sees(/总收入（元）\s*\d/)
    const before = await income()
    await phone.tap('抢单列表')
    const other = await phone.colleague({ as: 'driver 马俊杰', user: 1006, at: HALL })
    for (const one of [phone, other]) {
      await one.tap('544')
      await one.isAt('freight/pages/index/detail')
      await one.tap('接单')
      await one.sees('确定要接该订单吗')
    }
    await phone.tap('确定')
    await phone.sees('请尽快与货主联系')
    await other.tap('确定')
    await other.sees('该货源已被其他司机接单')
    await other.isAt(HALL)
    await other.lacks('544')

    await phone.tap('确定')
    await phone.isAt('freight/pages/order-detail/order-detail')
    await phone.tap('确认装车')
    await phone.tap('确定')
    await phone.sees('订单派送中')
    await phone.tap('确认送达')
    await phone.isAt('freight/pages/order-confirm/order-confirm')
    await phone.pick('添加照片 最多5张', 'dock.jpg', 'receipt.jpg')
    await phone.sees('2/5')
    // An upload on its way shows a bare percentage; the form is sent when none is left.
    await phone.lacks(/^\d+%$/)
    await phone.type('备注(选填)', '已入冷库')
    await phone.shot('delivering')
    await phone.tap('.van-button--primary')
    await phone.tap('确定')
    await phone.isAt('freight/pages/order-detail/order-detail')
    await phone.sees('订单已送达')
    // The photos lie in one string, joined by commas: "a,b" makes two.
    const { arriveImg } = phone.backend.rows(orders).find(({ cargoId }) => cargoId === 1)!
    expect(arriveImg.split(',')).toHaveLength(2)

    const staff = await phone.colleague({ as: 'freight', at: 'freight/pages/index/detail?id=1' })
    await staff.sees('已入冷库')
    await staff.page.locator('.progress-card img').nth(1).waitFor()

    await phone.back()
    await phone.isAt(HALL)
    await phone.tap('我的')
    await phone.sees(/总收入（元）\s*\d/)
    expect(await income()).toBeCloseTo(before + 544)
  },
)
