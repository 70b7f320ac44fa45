/*
 * Drives the driver side of the app through a simulated phone, from binding an account to rent,
 * bookings, direct debit and unbinding. Screens are checked by their text and routes, and where
 * the screen can't tell enough, the backend's rows or the browser's storage are read as well.
 * Journeys that start unbound share one helper for the phone number check. Where a second person
 * matters, a colleague's phone works on the same data as the first.
 */
import { expect } from 'vitest'
import { users } from '../../backend/catalogue/users.ts'
import { appointments } from '../../backend/fleet/drivers/appointments.ts'
import { receivables } from '../../backend/fleet/money/receivables.ts'
import { cars } from '../../backend/fleet/vehicles/cars.ts'
import { journey } from '../journey.ts'
import type { Phone } from '../phone.ts'

const HOME = 'qmDriver/pages/home/home'
const HALL = 'freight/pages/index/index'

/**
 * Expects the binding page to be open already. The code is fetched from the phone only after the
 * page has said that it was sent. Where the app goes after "绑定" differs (a choice of company, the
 * hall, a linked page), so each caller checks that itself.
 */
async function prove(phone: Phone, number: string) {
  await phone.isAt('qmDriver/pages/bind/bind')
  await phone.type('请输入手机号', number)
  await phone.tap('获取验证码')
  await phone.sees('验证码已发送')
  await phone.type('请输入验证码', phone.smsCode())
  await phone.tap('我已阅读并同意')
  await phone.tap('绑定')
}

journey(
  'a driver of two companies binds the one of today, and sees what they owe it and since when',
  { user: 1001, at: 'pages/my/my_center' },
  async phone => {
    await phone.tap('Qormi管车-司机端')
    await prove(phone, '19900000001')
    await phone.tap('请选择公司')
    await phone.tap('鹏程绿运深圳分公司')
    await phone.tap('确认')
    await phone.tap('下一步')
    await phone.isAt(HALL)
    await phone.tap('服务')
    await phone.isAt(HOME)
    await phone.sees('鹏程绿运深圳分公司')
    await phone.sees(/已逾期\d+天/)
    await phone.sees(/联系公司 1380001000\d/)
    // The number belongs to drivers of two companies, so the stored id shows that the chosen one
    // was bound.
    expect(phone.backend.find(users, 1001)!.bindQmDriverId).toBe(11)
    await phone.shot('driver-home-late')
  },
)

journey('a receipt at the office is less to pay on the road', { as: 'driver', at: HOME }, async phone => {
  const { backend } = phone
  // Changes the backend's rows in place. The page has already been drawn by then, so it takes the
  // reload to show 3000.
  for (const row of backend.rows(receivables)) if (row.contractId === 1 && row.type === 3) row.amount = 3000
  await phone.reload()
  await phone.sees('￥3000')
  const { carNumber } = backend.find(cars, 1)!
  const office = await phone.colleague({
    as: '财务',
    at: `qm/pages/repaymentYs/repaymentYsList?carNumber=${carNumber}`,
  })
  await office.tap('￥3000')
  await office.isAt('qm/pages/financeIncome/add')
  await office.tap('支付类型')
  await office.tap('微信')
  await office.tap('确认')
  await office.type('实收金额', '1000')
  await office.tap('提交')
  await office.isAt('qm/pages/repaymentYs/repaymentYsList')
  // Leaves the tab and returns without a reload: the home page itself has to come up with 3000 -
  // 1000 = 2000.
  await phone.tap('我的')
  await phone.tap('服务')
  await phone.sees('￥2000')
  await phone.tap('我的')
  await phone.tap('收付记录')
  await phone.sees('￥1000')
})

journey('a link leads through sign-in and binding to its page, with all that it says', async phone => {
  const target = '/qmDriver/pages/appointment/appointment?type=2&from=sms'
  await phone.open(`qmDriver/pages/autoLogin/autoLogin?redirect=${target}`) // as links come: not escaped
  await phone.isAt('pages/user/login_page')
  await phone.tap('密码登录')
  await phone.type('请输入手机号', '19900000005')
  await phone.type('请输入密码', 'zv123456')
  await phone.tap('登录')
  await phone.tap('同意并继续')
  await prove(phone, '19900000005')
  await phone.isAt('qmDriver/pages/appointment/appointment')
  // With the "&" unescaped, "from=sms" reads like a parameter of the sign-in page's own address.
  // Both parts must still reach the target, through login and binding.
  expect(phone.page.url()).toContain('type=2&from=sms')
})

journey(
  'a driver books the return of their truck with a photo, and cancels it',
  { as: 'driver', at: HOME },
  async phone => {
    await phone.tap('预约退换车')
    await phone.tap('车牌号')
    await phone.tap(/^粤/)
    await phone.choose('类型', '退车')
    await phone.choose('预约时间')
    await phone.pick('添加图片', 'truck.jpg')
    // Waits until the picture is drawn, so that the form isn't submitted before it has one.
    await phone.page.locator('.media-field img').first().waitFor()
    await phone.tap('提交')
    await phone.sees('预约成功')
    await phone.isAt(HOME)
    // The new booking is expected as the first row.
    expect(phone.backend.rows(appointments)[0]).toMatchObject({ driverId: 1, type: 1, status: 0 })
    expect(phone.backend.rows(appointments)[0]!.remarkImg).toMatch(/^\/?uploads/)

    await phone.tap('我的')
    await phone.tap('预约记录')
    await phone.tap('退车')
    await phone.sees('处理中')
    await phone.tap('取消')
    await phone.isAt('qmDriver/pages/appointment/appointment')
    await phone.tap('退车')
    await phone.sees('已取消')
    // Matches a line that says just "取消", which is the button; "已取消" doesn't count.
    expect(await phone.text()).not.toMatch(/^取消$/m)
  },
)

journey('a driver lets Alipay pay their rent', { as: 'driver', at: 'qmDriver/pages/my/my' }, async phone => {
  await phone.tap('合同记录')
  await phone.tap('代扣签约')
  await phone.isAt('qmDriver/pages/userAgreementSign/add')
  await phone.tap('代扣签约')
  await phone.sees('未授权支付宝信息')
  await phone.tap('支付宝用户一键登录')
  await phone.type('支付宝账号，如 alipay-demo', 'huang')
  await phone.tap('确定')
  await phone.isAt('qmDriver/pages/userAgreementSign/add')
  await phone.tap('代扣签约')
  await phone.page.getByText('同意协议并签约').tap()
  await phone.isAt('qmDriver/pages/userAgreementSign/add')
  await phone.sees('已签约')
  // One step back must lead to the contracts, so the login and signing pages may not be left in
  // between.
  await phone.back()
  await phone.isAt('qmDriver/pages/driverCenter/driverContractlist')
})

journey('the next driver on a phone finds nothing of the first', { as: 'driver', at: HOME }, async phone => {
  await phone.sees('￥180')
  await phone.tap('我的')
  await phone.sees(/黄建军/)
  await phone.tap('解除绑定')
  await phone.tap('确定')
  await phone.sees('操作成功')
  await phone.isAt('pages/my/my_center')
  // The member stays signed in, so user_info is blanked before the search. Whatever else is stored
  // may not name the driver, nor may the key hy_user_info remain.
  const kept = await phone.page.evaluate(() => JSON.stringify({ ...localStorage, user_info: '' }))
  expect(kept).not.toMatch(/黄建军|driverId|hy_user_info/)
  await phone.tap('Qormi管车-司机端')
  await prove(phone, '19900000005')
  await phone.isAt(HALL)
  await phone.tap('服务')
  await phone.isAt(HOME)
  // This amount was on the first driver's home page at the start, so seeing it here would mean
  // that old data was kept.
  await phone.lacks('￥180')
  await phone.tap('我的')
  await phone.sees(/许诺/)
})
