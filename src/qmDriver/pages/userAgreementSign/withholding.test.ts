import { expect, test, vi } from 'vitest'
import { openPage } from '#tests/openPage'
import { contracts } from '#backend/fleet/contracts/contracts'
import { device, getStorage } from '@/runtime'

const PAGE = 'qmDriver/pages/userAgreementSign/add?id=1'
/**
 * The `uid` is a number here but goes out as the text '2088' in `signUserId`.
 */
const driver = { driverId: 1, id: 1, fullName: '黄建军', uid: 2088 }

// Methods 4, 5, 6 and 9 have periods of their own; 2 stands for those not listed, which fall back
// to one month.
test.each([
  [6, { periodType: 'DAY', period: 7 }],
  [9, { periodType: 'DAY', period: 7 }],
  [4, { periodType: 'MONTH', period: 3 }],
  [5, { periodType: 'MONTH', period: 12 }],
  [2, { periodType: 'MONTH', period: 1 }],
])('an item with pay method %i is withheld as often as it falls due', async (payMethod, period) => {
  const app = await openPage(PAGE, {
    as: 'driver',
    storage: { qm_sj_user_info: driver },
    prepare: ({ find }) => (find(contracts, 1)!.item[0]!.payMethod = payMethod),
  })
  device.launch = vi.fn(async () => true)
  await app.tap('代扣签约')
  const [sent] = app.sent('UserAgreementSign/Add')
  expect(sent!.body).toMatchObject({ contractId: 1, signUserId: '2088', singleAmount: '2600', ...period })
  expect(device.launch).toHaveBeenCalledWith(expect.stringContaining('/fleet/alipay.html?key='))
})

test('what falls due daily can’t be withheld', async () => {
  const app = await openPage(PAGE, {
    as: 'driver',
    // Method 10 is listed without a period, so the button to sign isn't offered at all.
    prepare: ({ find }) => find(contracts, 1)!.item.forEach(item => (item.payMethod = 10)),
  })
  expect(app.text()).toContain('付款方式 日付')
  expect(app.text()).not.toContain('代扣签约')
})

test('a second tap prepares no second agreement, and a phone without Alipay is told so', async () => {
  const app = await openPage(PAGE, { as: 'driver', storage: { qm_sj_user_info: driver } })
  device.launch = async () => false
  // Holds the answer back, so that the second tap falls while the first request is still under
  // way.
  const release = app.hold('UserAgreementSign/Add')
  await app.tap('代扣签约')
  await app.tap('代扣签约')
  await release()
  expect(app.sent('UserAgreementSign/Add')).toHaveLength(1)
  expect(app.text()).toContain('打开支付宝失败！请检查是否已安装？')
})

test('an agreement that nobody has signed yet is prepared anew without a question', async () => {
  const app = await openPage(PAGE, { as: 'driver', storage: { qm_sj_user_info: driver } })
  device.launch = vi.fn(async () => true)
  // The first tap gets no answer and so has nothing to launch; the second asks again and launches
  // once.
  app.fail('UserAgreementSign/Add', 'unanswered')
  await app.tap('代扣签约')
  await app.tap('代扣签约')
  expect(device.launch).toHaveBeenCalledTimes(1)
})

test('authorising without a driver’s session leaves the binding as it is', async () => {
  const app = await openPage('qmDriver/pages/zfb/zfb', { user: 1003 })
  // The code 'huang' is exchanged for a `uid` that begins with 2088, which joins the stored
  // driver.
  device.alipay = { signIn: async () => 'huang' }
  await app.tap('支付宝用户一键登录')
  expect(getStorage('qm_sj_user_info')).toMatchObject({ driverId: 1, uid: expect.stringMatching(/^2088/) })
  expect(getStorage('user_info')).toMatchObject({ bindQmDriverId: 1 })
  expect(app.text()).toContain('授权成功')
})
