/*
 * Takes a new merchant from the application to a van on offer, with a second phone as the customer
 * who looks for it. The steps build on each other: the sign-in uses the number of the application,
 * the van goes to the branch made before it, and the customer is to see that branch only while the
 * van is on the shelf. The customer looks with the same `find` before and after the van is taken
 * down, so the two results can be compared.
 */
import { expect } from 'vitest'
import { storeVehicles } from '../../backend/lease/vehicles.ts'
import { journey } from '../journey.ts'

const HOME = 'TavrinLease/pages/index/index'
const SHOP = 'TavrinLease/pages/storeIndex/storeIndex'

journey(
  'a company becomes a merchant and rents out a van from a branch, until it is off the shelf',
  { user: 1005, at: HOME },
  async phone => {
    // One number serves as contact, as receiver of the code and later as the name of the account.
    const mobile = '13788880001'
    await phone.tap('.lease-home__settle-in')
    await phone.tap('申请入驻')
    await phone.type('企业名称', '新手租车')
    await phone.type('店铺地址', '深圳市龙华区民治大道1号')
    await phone.pick('.media-field__add', '营业执照.jpg')
    await phone.type('联系人', '小新')
    await phone.type('手机号', mobile)
    await phone.tap('获取验证码')
    await phone.sees('验证码已发送')
    // Read only after 验证码已发送, when there is a code to read.
    await phone.type('验证码', phone.smsCode())
    await phone.tap('我已阅读并同意')
    await phone.shot('lease-apply')
    await phone.tap('注册')
    await phone.sees('入驻成功')

    await phone.isAt(HOME)
    await phone.tap('.lease-home__settle-in')
    await phone.type('账号', mobile)
    // No password was typed in the application, so the new account has to open with this one.
    await phone.type('密码', 'zv123456')
    await phone.tap('[type="submit"]')
    await phone.isAt(SHOP)

    await phone.tap('门店管理')
    await phone.tap('新增')
    await phone.type('分店名称', '新手租车南山店')
    await phone.choose('省市区', '广东省', '深圳市', '南山区')
    await phone.type('详细地址', '广东省深圳市南山区科苑路1号')
    await phone.type('联系人', '小新')
    await phone.type('手机号码', mobile)
    await phone.pick('添加图片', '门头.jpg')
    await phone.tap('保存')
    await phone.sees('新手租车南山店')
    await phone.lacks('分店名称')
    await phone.back()

    await phone.tap('上架')
    await phone.choose('上架店铺', '新手租车南山店')
    await phone.tap('商家车型')
    await phone.tap('青骓汽车')
    await phone.tap('青骓E5')
    await phone.tap('.picker-page__row')
    await phone.isAt('TavrinLease/pages/releaseCar/releaseCar')
    await phone.pick('添加图片', '车头.jpg', '车尾.jpg')
    await phone.tap('添加方案')
    // A locator looks afresh at each use, so cards added later are found too. The loop needs two
    // of them, number 0 and number 1, after a single tap on 添加方案.
    const plans = phone.page.locator('.plan-card')
    for (const [at, monthly, periods] of [
      [0, '1299.5', '3'],
      [1, '1100', '12'],
    ] as const) {
      await plans.nth(at).getByLabel('月租').fill(monthly)
      await plans.nth(at).getByLabel('期数').fill(periods)
    }
    await phone.tap('上架')
    await phone.isAt('TavrinLease/pages/storeVehicle/storeVehicle')
    await phone.sees('新手租车南山店')
    await phone.shot('lease-shelf')

    const customer = await phone.colleague({ user: 1001, at: HOME })
    const find = async () => {
      await customer.tap('青骓E5')
      await customer.isAt(HOME)
      // Waits until offers are on screen. Without it, the last check for a missing branch could
      // pass on a page that is still empty.
      await customer.sees('日均')
    }
    await find()
    await customer.sees('新手租车南山店')
    await customer.shot('lease-offer')

    const van = phone.backend.rows(storeVehicles)[0]!
    // Without a copy both names would mean one object, and the comparison below could not fail.
    const before = structuredClone(van)
    await phone.tap('编辑')
    await phone.sees('已选择2张')
    // Saved without touching a field: what the form loads and sends back must leave the row as it
    // was.
    await phone.tap('修改')
    await phone.isAt('TavrinLease/pages/storeVehicle/storeVehicle')
    expect(van).toEqual(before)

    await phone.tap('下架')
    await phone.sees('下架成功')
    // The customer's page was loaded while the van was on offer, so it has to ask again.
    await customer.reload()
    await find()
    await customer.lacks('新手租车南山店')
  },
)
