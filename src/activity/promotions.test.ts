/*
 * Covers promotions from the list to taking part: when one counts as over, how categories switch,
 * and what members and guests send. Both kinds of sign-up land in the same inquiries table, told
 * apart by TypeID, 7 for the member's and 6 for the repair shop's. A member's place isn't asked
 * for in these tests, while the guest's claim needs a city.
 */
import { expect, test, vi } from 'vitest'
import { inquiries } from '#backend/content/dealer'
import { operatorActivities, PROMOTIONS } from '#backend/content/operatorActivities'
import { openPage } from '#tests/openPage'
import type { World } from '#backend/world'
import { useStore } from '@/store'

const detail = 'activity/pages/active_2/detail/detail'
const shopDetail = 'maintain/pages/shop_detail/shop_detail'

test('a promotion whose end is a day alone runs until that day is over', async () => {
  // Months count from 0, so the clock stands at 1 May 2026, 20:00. An end at midnight of that day
  // is read as the whole day and still runs; one at 18:00 passed two hours ago.
  vi.setSystemTime(new Date(2026, 4, 1, 20, 0, 0))
  const shown = async (endTime: string) => {
    const prepare = ({ find }: World) => void (find(operatorActivities, 1)!.endTime = endTime)
    const app = await openPage(`${detail}?id=1`, { prepare })
    return app.text().includes('已结束')
  }
  expect(await shown('2026-05-01')).toBe(false)
  expect(await shown('2026-05-01T00:00:00')).toBe(false)
  expect(await shown('2026-05-01T18:00:00')).toBe(true)
  expect(await shown('2026-04-30')).toBe(true)
})

test('promotions are listed by category; the old ones stay until the new ones are there', async () => {
  const app = await openPage('activity/pages/active_2/active_2')
  expect(app.all('article')).toHaveLength(10)
  // Holding the answer shows the moment between two categories: the ten old promotions must still
  // be there, and only after the release does the single new one replace them.
  const letGo = app.hold('getActivitiesList')
  await app.tap('洗车优惠')
  expect(app.all('article')).toHaveLength(10)
  letGo()
  await app.wait(0)
  expect(app.all('article')).toHaveLength(1)
  expect(app.text()).toContain('货厢精洗八折')
  await app.tap('货厢精洗八折')
  expect(app.query()).toEqual({ id: String(PROMOTIONS.endsToday) })
})

test('a member takes part, and hears whom to call', async () => {
  const app = await openPage(`${detail}?id=1`, { user: 1001 })
  await app.tap('立即参与')
  await app.type('您的姓名', '王师傅')
  await app.type('手机号码', '12345')
  await app.tap('提交')
  expect(app.text()).toContain('请输入正确的手机号码')
  expect(app.sent('MoreInsertDealerInquiry')).toHaveLength(0)
  await app.type('手机号码', '13800000001')
  await app.tap('提交')
  expect(app.text()).toContain('提交成功')
  expect(app.text()).toContain('参与门店')
  expect(app.backend.rows(inquiries)[0]).toMatchObject({
    CarId: '1',
    DealerId: 0,
    TypeID: 7,
    DealTel: 0,
    FullName: '王师傅',
    Mobile: '13800000001',
    wxID: 1001,
  })
})

test('nobody takes part as a guest', async () => {
  const app = await openPage(`${detail}?id=1`)
  await app.tap('立即参与')
  expect(app.route()).toBe('pages/user/login_page')
})

test("a guest claims a repair shop's reduction", async () => {
  const app = await openPage(`activity/pages/activity/detail/detail?id=${PROMOTIONS.ofRepairShop}`, {
    // Empties the table, so that the comparison below can demand exactly one row.
    prepare: ({ rows }) => void rows(inquiries).splice(0),
  })
  await app.tap('免费领取')
  await app.tap('七天内')
  await app.type('购车人', '李师傅')
  await app.type('手机号码', '13800000002')
  const claim = () => app.tap('.sheet__foot .van-button')
  await claim()
  expect(app.text()).toContain('请输入所在城市')
  useStore().setLocation({ latitude: 22.54, longitude: 114.06, city: '深圳市' })
  await claim()
  // The city goes in without its 市, and the choice of 七天内 is stored twice, as plan 1 and in words
  // in Explain.
  expect(app.backend.rows(inquiries)).toMatchObject([
    {
      Explain: '购车数量:1,购车计划:七天内',
      AreaName: '深圳',
      DealerId: 1,
      TypeID: 6,
      DealTel: '',
      userId: 0,
      num: 1,
      plan: 1,
      FullName: '李师傅',
      Mobile: '13800000002',
    },
  ])
  await app.tap('进入店铺')
  expect(app.route()).toBe('pages/user/login_page')
  // The login page is told where the guest was heading, so the shop can follow.
  expect(app.query().redirect).toContain(shopDetail)
})
