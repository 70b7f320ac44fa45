/*
 * Opens one truck's page with a prepared backend row and checks what it tells a buyer and what the
 * buyer's taps leave behind. Favourites and inquiries are read from the backend's rows, because
 * the page's text alone can't show that something was stored once. Lost answers are played through
 * for both, and the inquiry also with replies that lack ids.
 */
import { expect, test } from 'vitest'
import { inquiries } from '#backend/content/dealer'
import { favourites } from '#backend/content/social'
import { sellers } from '#backend/content/trucks/sellers'
import { isForSale, trucks, type Truck } from '#backend/content/trucks/trucks'
import type { Backend } from '#backend/index'
import { dayFromNow } from '#backend/time'
import { openPage } from '#tests/openPage'
import { tellOtherwise } from '#tests/tellOtherwise'
import { device } from '@/runtime'

const ID = 140
/**
 * Puts truck 140 on the shelf, approved, with seller 3 and one photo. `changes` is assigned last
 * and so wins over these, as with isShelves: 1 below; `more` runs after that, for other rows.
 */
const open = (changes: Partial<Truck>, { user, more }: { user?: number; more?: (backend: Backend) => void } = {}) =>
  openPage(`towhandcar/pages/carDetails/carDetails?id=${ID}`, {
    user,
    prepare(backend) {
      const shown = { audit: 1, isShelves: 0, sellerId: 3, photos: [{ photoUrl: '/a.jpg', accountType: 0 }] }
      Object.assign(backend.find(trucks, ID)!, shown, changes)
      more?.(backend)
    },
  })
/**
 * Everything optional is switched off, so that a label found on the page comes from the row's own
 * change.
 */
const sale = { salesType: 0, isTransfer: 0, isDavid: 0, isInstalments: false, downPayment: 0 } as const
const day = (days: number) => `${dayFromNow(days)}T00:00:00`

// Each row gives a truck, a text it must show and one it must not. The insurance still holds on
// its last day, though that date's midnight has passed. Instalments are announced by a down
// payment above 0, as 1.5 does even with isInstalments false, while the flag alone announces
// nothing.
test.each([
  ['insured until today', { ...sale, expirationDate: day(0) }, /保险齐全/, /可分期/],
  ['insured until yesterday', { ...sale, isDavid: 1, expirationDate: day(-1) }, /协助挂靠/, /保险齐全/],
  ['nothing but instalments', { ...sale, isInstalments: true, expirationDate: day(-1) }, /卖家报价/, /可分期付/],
  ['a down payment', { ...sale, downPayment: 1.5, expirationDate: day(-1) }, /可分期：首付1.5万起/, /月供/],
  [
    'a lease',
    { salesType: 1, monthlyRent: 3200, deposit: 5000, periods: 0 } as const,
    /月供： ?3200元\/月 押金：5000元/,
    /报价/,
  ],
  ['no mileage', { ...sale, workMileage: 0 }, /交强险过期时间/, /表显里程/],
])('a truck with %s', async (_, changes, told, untold) => {
  const app = await open(changes)
  expect(app.text()).toMatch(told)
  expect(app.text()).not.toMatch(untold)
})

test('a buyer keeps a truck and asks for its price, each once, however often they tap', async () => {
  const app = await open(sale, { user: 1001 })
  // A kept truck is a favourite of type 6 whose circleId is the truck's id.
  const isKept = () => app.backend.rows(favourites).some(each => each.type === 6 && each.circleId === ID)
  // The second tap comes before the first answer and must be ignored; taken as a change of mind it
  // would remove the favourite. The third, after the answer, does remove it.
  const arrive = app.hold('addCollection')
  await app.tap('收藏')
  await app.tap('收藏')
  await arrive()
  expect([isKept(), app.text().includes('收藏成功')]).toEqual([true, true])
  await app.tap('收藏')
  expect(isKept()).toBe(false)

  const answer = app.hold('MoreInsert')
  await app.tap('询底价')
  await app.tap('.van-action-bar-button')
  await answer()
  expect(app.route()).toBe('chooseCar/pages/enquiry/enquirySuccess')
  expect(app.sent('MoreInsert')).toHaveLength(1)
  // This member's inquiry carries 未提供地址 as its area.
  expect(app.backend.rows(inquiries)[0]).toMatchObject({ DealerId: 3, CarId: ID, AreaName: '未提供地址', TypeID: 5 })
})

test('a truck that was kept before bears its star', async () => {
  // Stored before the page opens, so the star must come from what the page loads and not from a
  // tap.
  const keep = ({ add }: Backend) =>
    void add(favourites, collectionId => ({ collectionId, circleId: ID, userId: 1001, type: 6, createTime: '' }))
  const app = await open(sale, { user: 1001, more: keep })
  expect(app.find('.van-icon-star')).not.toBeNull()
})

test('a question whose answer got lost reaches the seller once, also beside an older one', async () => {
  const app = await open(sale, { user: 1001 })
  const asked = () => app.backend.rows(inquiries).filter(({ CarId }) => CarId === ID).length
  // In the second round an equal question already lies with the seller. Finding that one must not
  // pass for the arrival of the new one, so the count has to reach 2.
  for (const count of [1, 2]) {
    app.fail('MoreInsert', 'unanswered')
    await app.tap('询底价')
    expect([app.route(), asked()]).toEqual(['chooseCar/pages/enquiry/enquirySuccess', count])
    await app.back()
  }
  // This time the request doesn't reach the backend: the count stays at 2 and the page says that
  // it can't be sure.
  app.fail('MoreInsert')
  await app.tap('询底价')
  expect([asked(), app.text()]).toEqual([2, expect.stringContaining('可能已经成功')])
  // The lookup that could settle the doubt fails too, so the page asks before it sends once more.
  // The third inquiry is stored after 再次提交.
  app.fail('GetSellerInqueryList', 500)
  await app.tap('询底价')
  await app.tap('再次提交')
  expect(asked()).toBe(3)
})

test('visitors read and call; to keep it they sign in', async () => {
  const dialled: string[] = []
  const app = await open(sale)
  // Collects the address instead of opening it, so the test can compare the number with that of
  // seller 3.
  device.open = address => void dialled.push(address)
  await app.tap('电话咨询')
  expect(dialled).toEqual([`tel:${app.backend.find(sellers, 3)!.sellerTel}`])
  await app.tap('收藏')
  expect(app.route()).toBe('pages/user/login_page')
})

test('a seller without a phone can’t be called, a truck off the shelf not be seen', async () => {
  const app = await open(sale, { more: ({ find }) => (find(sellers, 3)!.sellerTel = '') })
  await app.tap('电话咨询')
  expect(app.text()).toContain('该卖家未填写联系方式，无法咨询！')
  // A second app is opened here, for a truck that is off the shelf.
  expect((await open({ isShelves: 1 })).text()).toContain('车源已下架')
})

test('others at this price take the page’s place', async () => {
  const app = await open({ ...sale, fullPayment: 6 })
  const alike = app.backend.rows(trucks).filter(each => isForSale(each) && !each.salesType && each.id !== ID)
  // Prices within 0.9 of 6, from 5.1 to 6.9, count as near. The tap needs at least one such truck
  // among the backend's content.
  const near = alike.filter(({ fullPayment }) => Math.abs(fullPayment - 6) <= 0.9)
  await app.tap(near[0]!.carName)
  expect(app.query()).toEqual({ id: String(near[0]!.id) })
})

test('a truck that was let go without an answer has no star, and can be kept again', async () => {
  const app = await open({}, { user: 1001 })
  const isKept = () => app.backend.rows(favourites).some(each => each.type === 6 && each.circleId === ID)
  // Keeps, lets go and keeps again, each time without a reply. After each round the star must
  // agree with the stored row, which rules out a page that merely flips it or leaves it as it was.
  for (const [call, on] of [
    ['addCollection', true],
    ['CancelCollection', false],
    ['addCollection', true],
  ] as const) {
    app.fail(call, 'unanswered')
    await app.tap('收藏')
    expect([app.find('.van-icon-star') !== null, isKept()]).toEqual([on, on])
  }
})

test.each([
  ['offline', '可能已经成功'],
  ['unanswered', '提交成功'],
] as const)(
  'a second question without an answer (%s) is told from the first by rows without ids',
  async (how, told) => {
    const app = await open({}, { user: 1001 })
    // Strips inquiryId from the listed rows, so the page has to tell the two questions apart by
    // the rest of the row.
    tellOtherwise(app, 'GetSellerInqueryList', (reply: { data: object[] }) => ({
      ...reply,
      data: reply.data.map(row => ({ ...row, inquiryId: undefined })),
    }))
    await app.tap('询底价')
    await app.back()
    // A whole day passes, 86,400,000 ms, so that the second question is clearly later than the
    // first.
    await app.wait(86_400_000)
    app.fail('InsertDealerInquiry', how)
    await app.tap('询底价')
    expect(app.text()).toContain(told)
    // An unanswered question is found in the list and the case ends there. The offline one isn't,
    // and another tap must ask before it sends again.
    if (how === 'unanswered') return
    await app.tap('询底价')
    expect(app.text()).toContain('要再提交一次吗')
  },
)
