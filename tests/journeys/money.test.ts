/*
 * Spends points and money and checks the screen against what balanceOf() reads from the backend.
 * In the first story two members are after the last gift. In the other two a member withdraws from
 * 36.5 yuan while the answer is thrown away after the backend has done its work, so the app must
 * get to the right page without it.
 */
import { expect } from 'vitest'
import { balanceOf, book } from '../../backend/content/rewards/ledger.ts'
import { gifts, withdrawals } from '../../backend/content/rewards/rows.ts'
import { journey } from '../journey.ts'
import type { Phone } from '../phone.ts'

const MALL = 'perplePromotion/pages/integralMall/integralMall'
const FORM = 'perplePromotion/pages/giftExchange/giftExchange'
const MONEY = 'perplePromotion/pages/moneyWithdrawal/moneyWithdrawal'
const SUCCESS = 'perplePromotion/pages/withdrawalsSuccessful/withdrawalsSuccessful'
const LAST_ONE = '车载行车记录仪'

/**
 * Stops short of sending, so that both members can hold a filled form before the first one
 * confirms.
 */
async function wish(phone: Phone, name: string) {
  const gift = phone.page.locator('.gift-row', { hasText: LAST_ONE })
  await gift.getByText('立即兑换').tap()
  await phone.isAt(FORM)
  await phone.type('请输入真实姓名', name)
  await phone.type('请输入手机号', '19900000001')
  await phone.type('请输入地址', '深圳市宝安区西乡街道宝源路1065号')
}

journey(
  'two members want the last gift: one gets it, the other keeps the points',
  { user: 1001, at: MALL },
  async phone => {
    const other = await phone.colleague({ user: 1003, at: MALL })
    const { backend } = phone
    const points = () => [1001, 1003].map(id => balanceOf(backend, id, 'points'))
    const [first, second] = points()
    await wish(phone, '陈志远')
    await wish(other, '黄建军')
    await phone.tap('确认')
    await phone.isAt(MALL)
    await phone.sees('仅剩0件')
    await other.tap('确认')
    await other.sees('礼品已兑完')
    await other.shot('last-gift')
    // The first member pays 300 points, the second has the same sum as before, and no gift is
    // left.
    expect([points(), backend.find(gifts, 6)!.surplusNum]).toEqual([[first! - 300, second], 0])
  },
)

journey(
  'the balance is withdrawn by code, once, though the answer gets lost; behind a page of nothing there are more entries',
  {
    user: 1001,
    at: 'pages/my/my_center',
    prepare(backend) {
      // Ten entries of nothing come before those worth showing; the list hides them and has to
      // load on until it finds one.
      for (let each = 0; each < 10; each++) book(backend, 1001, { of: 'money', amount: 0, remarks: '免费充电' })
    },
  },
  async phone => {
    phone.expectTrouble(/ERR_FAILED.*ApplyWithdrawal/)
    let asked = 0
    await phone.page.route('**/ApplyWithdrawal**', async route => {
      // The count shows whether the app sends the withdrawal again after the lost answer.
      asked++
      await route.fetch()
      await route.abort()
    })
    await phone.tap(/我的零用钱/)
    await phone.isAt(MONEY)
    await phone.sees('成功邀请了一位新用户')
    await phone.lacks('免费充电')
    await phone.tap('提现')
    await phone.tap('获取验证码')
    await phone.sees('获取中')
    await phone.type('请输入验证码', phone.smsCode())
    await phone.shot('withdrawal')
    await phone.tap('全部提现')
    await phone.isAt(SUCCESS)
    await phone.sees('￥36.5')
    const { backend } = phone
    // One call, nothing left, and three withdrawals in the table, the new one included.
    expect([asked, balanceOf(backend, 1001, 'money'), backend.rows(withdrawals).length]).toEqual([1, 0, 3])
    await phone.tap('确认')
    await phone.isAt(MONEY)
    await phone.sees('-36.50元')
  },
)

journey(
  '30 yuan go out at once behind a picture for friends, also when nobody gets it and the answer is lost',
  { user: 1001, at: MONEY },
  async phone => {
    phone.expectTrouble(/ERR_FAILED.*ApplyWithdrawal/)
    await phone.page.route('**/ApplyWithdrawal**', async route => {
      await route.fetch()
      await route.abort()
    })
    await phone.tap('提现')
    await phone.tap('极速到账')
    await phone.sees('发送给微信好友')
    const size = await phone.page.locator('.share-card img').evaluate(async (image: HTMLImageElement) => {
      // Until it has loaded, a picture reports a size of 0.
      await image.decode()
      return [image.naturalWidth, image.naturalHeight]
    })
    expect(size).toEqual([375, 500])
    // Going back without sending the picture doesn't undo the withdrawal: 36.5 less 30 leaves 6.5.
    await phone.back()
    await phone.isAt(SUCCESS)
    expect(balanceOf(phone.backend, 1001, 'money')).toBe(6.5)
    await phone.tap('确认')
    await phone.sees('-30.00元')
    await phone.tap('提现')
    await phone.sees('余额不足30元')
    await phone.tap('极速到账')
    await phone.sees('您今天已经提现过了~')
  },
)
