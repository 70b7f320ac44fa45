/*
 * Follows what members earn and spend: check-in money, a paid filming job, the ranking and the
 * gift mall. Some journeys set up the backend's rows through "prepare", and others change them
 * while the app is open, to see whether the lists keep up. Long lists load as they are scrolled,
 * so these journeys share a helper that goes on to the end until a text appears.
 */
import { expect } from 'vitest'
import { users } from '../../backend/catalogue/users.ts'
import { settle } from '../../backend/content/rewards/ledger.ts'
import { checkIns, exchanges, gifts } from '../../backend/content/rewards/rows.ts'
import { dayFromNow } from '../../backend/time.ts'
import { journey } from '../journey.ts'
import type { Phone } from '../phone.ts'

journey(
  'day seven brings 3 yuan: into the entries, the balance and my centre',
  { user: 1001, at: 'pages/my/my_center' },
  async phone => {
    await phone.sees(/我的零用钱\s*36\.5/)
    await phone.tap('签到+免费充电')
    await phone.sees(/已签到\s*6\s*\/7天/)
    await phone.shot('rewards')
    await phone.tap('立即签到')
    await phone.sees(/已签到\s*7\s*\/7天/)
    await phone.tap('我的余额')
    await phone.isAt('perplePromotion/pages/moneyWithdrawal/moneyWithdrawal')
    await phone.sees(/39\.5/)
    await phone.sees('连续签到7天奖励')
    await phone.sees('3.00元')
    await phone.back()
    await phone.isAt('perplePromotion/pages/luckyDraw/luckyDraw')
    await phone.back()
    // 36.5 + 3 = 39.5, and my centre has to show it on the way back, without a reload.
    await phone.sees(/我的零用钱\s*39\.5/)
  },
)

journey(
  'a driver tells who he is, applies to be filmed, is approved, and paid when it is done',
  { user: 1002, holdBack: true, at: 'perplePromotion/pages/luckyDraw/luckyDraw' },
  async phone => {
    await phone.tap('关闭')
    await phone.tap('跟车拍摄')
    await phone.tap('确定')
    await phone.isAt('perplePromotion/pages/egistrationInformation/userInfo')
    await phone.type('姓名', '林晓峰')
    await phone.choose('所在城市', '广东省', '深圳市', '南山区')
    await phone.type('地址', '科技园1号')
    await phone.tap('货运平台')
    await phone.tap('运满满')
    await phone.tap('确定')
    await phone.type('月收入', '8000')
    await phone.shot('member')
    await phone.tap('提交')
    await phone.sees('恭喜您获得')
    await phone.shot('member-paid')
    await phone.tap('确定')
    await phone.isAt('perplePromotion/pages/luckyDraw/luckyDraw')

    await phone.tap('关闭')
    await phone.tap('跟车拍摄')
    await phone.isAt('perplePromotion/pages/egistrationInformation/carFollowingShooting')
    await phone.tap('空闲时间段')
    await phone.tap('每周六')
    await phone.tap('确定')
    await phone.tap('提交')
    await phone.sees('您的信息申请已提交，请耐心等待工作人员审核，谢谢！')
    await phone.tap('确定')
    await phone.isAt('perplePromotion/pages/luckyDraw/luckyDraw')
    await phone.tap('关闭')
    await phone.sees('未审核')
    // The application stays at "未审核" until the backend is told to approve. The first round takes
    // it to "已审核", the second to "已完成", and only then is the reward looked for in the balance.
    // Each reload brings up a dialog again that has to be closed first.
    for (const state of [/20元现金\s*已审核/, /20元现金\s*已完成/]) {
      phone.backend.approve()
      await phone.reload()
      await phone.tap('关闭')
      await phone.sees(state)
    }
    await phone.tap('我的余额')
    await phone.sees('跟车拍摄奖励')
    await phone.sees('20.00元')
  },
)

/** Scrolls on until this text is there. */
async function scrollTo({ page }: Phone, text: string) {
  const front = page.locator('.page:not(.covered)')
  // An exact match, so that a rank such as 12 isn't found inside 120.
  const wanted = front.getByText(text, { exact: true })
  await expect
    .poll(async () => {
      // Goes to the bottom again at each poll, because newly loaded rows move the end further
      // down.
      await front.locator('.page__scroll').evaluate(area => (area.scrollTop = area.scrollHeight))
      return wanted.isVisible()
    })
    .toBe(true)
}

journey(
  'members who share a name and a picture all have their place in a ranking',
  {
    user: 1001,
    at: 'perplePromotion/pages/checkInRanking/checkInRanking',
    prepare({ rows }) {
      const createTime = `${dayFromNow(-1)}T08:00:00`
      // Empties the check-ins in place and gives each user one, from yesterday. The ranking then
      // has as many places as there are users, so the last rank equals their number.
      rows(checkIns).splice(0, Infinity, ...rows(users).map(({ id }) => ({ id, userId: id, createTime })))
      // With the same name and picture for everybody, neither can tell two rows of the list apart.
      for (const user of rows(users)) Object.assign(user, { wxnickName: '司机', wxavatarUrl: '' })
    },
  },
  async phone => {
    await phone.sees('连续签到1天')
    await scrollTo(phone, String(phone.backend.rows(users).length))
  },
)

const MALL = 'perplePromotion/pages/integralMall/integralMall'

journey(
  'who buys a voucher further down keeps what they look at',
  { user: 1001, at: MALL, prepare: backend => void settle(backend, 1001, 'points', 5000) },
  async phone => {
    await phone.sees('车载手机支架')
    await scrollTo(phone, '没有更多了')
    // A handle stays with this one element, whereas a locator would look again and accept a new
    // row in its place. If buying redrew the list, isConnected would be false below.
    const row = await phone.page.locator('.gift-row', { hasText: '免费拖车一次' }).elementHandle()
    await (await row!.$('button'))!.click()
    await phone.sees('仅剩75件')
    expect(await row!.evaluate(({ isConnected }) => isConnected)).toBe(true)
  },
)

journey(
  'a new gift pushes the last one onto a further page, and that page comes',
  {
    user: 1001,
    at: MALL,
    prepare({ rows }) {
      rows(exchanges) // knows gifts further down
      // Keeps the first ten gifts. The exchanges have to be asked for before this, while the gifts
      // they refer to are still there.
      rows(gifts).splice(10)
    },
  },
  async phone => {
    await phone.sees('车载手机支架')
    await scrollTo(phone, '没有更多了')
    await phone.tap('已兑换的礼品')
    await phone.isAt('perplePromotion/pages/mygift/mygift')
    const all = phone.backend.rows(gifts)
    // Now there are eleven, and the gift that was tenth has moved to the eleventh place. It can be
    // reached only if the list asks for a further page after coming back.
    all.unshift({ ...all[0]!, gid: 99, gname: '新到的礼品' })
    await phone.back()
    await phone.isAt(MALL)
    await scrollTo(phone, '记忆棉护腰靠垫')
  },
)
