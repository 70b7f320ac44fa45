/*
 * Walks the merchant side of the leasing pages the way a user would: each test opens a page as a
 * customer or merchant, taps and types by visible label, then looks at the text, the route and the
 * backend's tables. Requests that were sent are checked as well where the exact body or their
 * number matters. Steps within a test build on each other, since a refused form keeps what was
 * typed and the next step mends one field. A failure set with app.fail must come before the tap
 * that runs into it.
 */
import { expect, test, vi } from 'vitest'
import { smsCodes } from '#backend/content/account'
import { merchants } from '#backend/lease/merchants'
import { stores } from '#backend/lease/stores'
import { storeVehicles } from '#backend/lease/vehicles'
import { openPage, type TestApp } from '#tests/openPage'
import { device, getStorage } from '@/runtime'
import { useStore } from '@/store'
import { openLink } from '@/store/links'
import { user } from '$ajax/user'

const LEASE = 'TavrinLease/pages'
/**
 * Puts a picker that yields a single small JPEG in place of the device's own, so it has to be
 * called before the tap that asks for a picture.
 */
const photo = () => (device.pickFiles = async () => [new File(['x'], 'photo.jpg', { type: 'image/jpeg' })])

/** After a tap on this button, or the keyboard's own in the field with this placeholder. */
async function told(app: TestApp, button: string, text: string) {
  // A label that begins with 请 is taken for a placeholder and gets the Enter key; others are
  // tapped. A button whose label began with 请 could not be tapped through this helper.
  await (button.startsWith('请') ? app.enter(button) : app.tap(button))
  expect(app.text()).toContain(text)
  // The text is checked first and the time passes afterwards, so a message that fades by itself is
  // seen, yet can't satisfy the check of the next step.
  await app.wait(3000)
}

test('a merchant is signed in once both backends agree, and can go back to the customers’ side', async () => {
  const app = await openPage(`${LEASE}/index/index`, { user: 1005 })
  await app.wait(100)
  await app.tap('.lease-home__settle-in')
  await told(app, '请输入密码', '请输入手机号')
  await app.type('账号', '12620000002')
  await told(app, '请输入密码', '请输入正确的手机号')
  await app.type('账号', '13620000002')
  await told(app, '请输入密码', '请输入密码')
  await app.type('密码', 'zv123456')
  // The merchant's password is right by now, but tying the merchant to the user fails. Neither
  // record in storage may change then: no merchant is stored and bindzlid stays 0. The next Enter,
  // with nothing typed anew, succeeds.
  app.fail('User/BindZlId', 500)
  await told(app, '请输入密码', '请求出错')
  expect([getStorage('zl_user_info'), getStorage('user_info')]).toEqual([
    undefined,
    expect.objectContaining({ bindzlid: 0 }),
  ])

  await told(app, '请输入密码', '绑定成功')
  expect(app.route()).toBe(`${LEASE}/storeIndex/storeIndex`)
  expect(app.text()).toContain('穗城新能源租赁')
  expect(getStorage('user_info')).toMatchObject({ bindzlid: 2 })
  await app.tap('切换回前台页面')
  expect([app.route(), app.query()]).toEqual([`${LEASE}/index/index`, {}])
})

test('a company applies with an SMS code; reading the agreement doesn’t tick it', async () => {
  const app = await openPage(`${LEASE}/login/login`, { user: 1005 })
  await app.tap('申请入驻')
  photo()
  await app.tap('.media-field__add')
  for (const [field, text] of [
    ['企业名称', '鹏城电车行'],
    ['店铺地址', '深圳市龙华区民治大道1号'],
    ['联系人', '钟家豪'],
    ['手机号', '13800001234'],
  ] as const)
    await app.type(field, text)
  await app.tap('获取验证码')
  await app.type('验证码', app.backend.rows(smsCodes)[0]!.code)
  await told(app, '《用户使用协议》', '6.3 协议终止后')
  await app.back()
  // The agreement was opened and left again, and sending still asks for consent: only the tap on
  // 我已阅读并同意 counts.
  await told(app, '请输入企业名称', '请阅读并同意协议')
  await app.tap('我已阅读并同意')
  await told(app, '请输入企业名称', '入驻成功，请绑定商家账号')
  expect(app.backend.rows(merchants)[0]).toMatchObject({ companyName: '鹏城电车行', phone: '13800001234' })
})

test('the store home counts the orders that wait, and opens the head store’s settings', async () => {
  const app = await openPage(`${LEASE}/storeIndex/storeIndex`, { as: 'merchant' })
  expect(app.text()).toMatch(/3 待处理订单/)
  await app.tap('切换回前台页面')
  // The store home was opened directly here, and the way to the customers' side carries notLogin.
  // In the first test, which came from that side, the same tap ends with an empty query.
  expect([app.route(), app.query()]).toEqual([`${LEASE}/index/index`, { notLogin: 'true' }])
})

test('whoever binds another merchant finds that one’s store', async () => {
  const app = await openPage('pages/my/my_center', { as: 'merchant' })
  // The merchant goes while the account is still bound to it, so the store home can only offer
  // 去绑定. The login typed next is the one that gave bindzlid 2 in the first test.
  app.backend.remove(merchants, ({ id }) => id === 1)
  await openLink(`${LEASE}/storeIndex/storeIndex`)
  await app.wait(100)
  await app.tap('去绑定')
  await app.type('账号', '13620000002')
  await app.type('密码', 'zv123456')
  await told(app, '请输入密码', '绑定成功')
  expect(app.text()).toContain('穗城新能源租赁')
})

test('a store is saved as it was, but for its new region', async () => {
  const app = await openPage(`${LEASE}/storeIndex/storeIndex`, { as: 'merchant' })
  // A copy is needed: if saving writes into the row itself, a mere reference would change with it
  // and the comparison below would prove nothing.
  const before = structuredClone(app.backend.find(stores, 1)!)
  await app.tap('湾区绿能租车')
  await app.type('手机号码', '1362')
  await told(app, '保存', '请输入正确的手机号')
  await app.type('手机号码', before.tel)
  await app.choose('省市区', '广东省', '深圳市', '南山区')
  await app.tap('保存')
  // The four fields that a new region may move are taken out; what is left of the saved row must
  // agree with the copy.
  const { areaID, address, latitude, longitude, ...same } = app.backend.find(stores, 1)!
  expect([areaID, address]).toEqual([440305, '广东省深圳市南山区'])
  expect(before).toMatchObject(same)
  // Shenzhen lies near 22.5 north and 113.9 east, about 136 together, so coordinates left at 0 or
  // lacking one half would not pass 100.
  expect(latitude + longitude).toBeGreaterThan(100)
  expect(app.route()).toBe(`${LEASE}/storeIndex/storeIndex`)
})

test('each store has a form of its own, and none opens before its store is in', async () => {
  const app = await openPage(`${LEASE}/storeMoreSetting/storeMoreSetting`, { as: 'merchant' })
  const names = () => app.all('.record-card h3').map(title => title.textContent)
  const nameTyped = () => (app.find('.branch-form input') as HTMLInputElement).value
  const [first, second] = names()
  await app.tap('编辑')
  expect(nameTyped()).toBe(first)
  // The second store's details fail to come after the first form has been open. No 保存 may show
  // then, or the first store's values could be saved under the second; after 重新加载 the form holds
  // the second name.
  app.fail('GetStoreDetail')
  await app.tap('编辑', 1)
  expect(app.text()).not.toContain('保存')
  await app.tap('重新加载')
  expect(nameTyped()).toBe(second)
  await app.type('分店名称', '湾区绿能租车二店')
  await app.tap('保存')
  expect(names()).toEqual([first, '湾区绿能租车二店', ...names().slice(2)])
  expect(app.find('.branch-form')).toBeNull()
  expect(app.text()).not.toContain('还没有保存')

  // Without an index the tap goes to the first store. The question names it, and the refusal comes
  // only after 确定, because vehicles still belong to that store.
  await app.tap('删除')
  expect(app.text()).toContain(`确定要删除${first}吗`)
  await app.tap('确定')
  expect(app.text()).toContain('该门店还有车辆，不能删除')
})

test('only head-store accounts add stores', async () => {
  const app = await openPage(`${LEASE}/storeMoreSetting/storeMoreSetting`, { as: 'merchant 邱婉婷' })
  expect(app.text()).not.toContain('新增')
  // These two buttons show that the stores did load, so 新增 is missing because of the account and
  // not because the page is empty.
  expect(app.text()).toContain('编辑 删除')
})

test('a new store is a branch unless the merchant says otherwise', async () => {
  const app = await openPage(`${LEASE}/storeMoreSetting/storeMoreSetting`, { as: 'merchant' })
  await app.tap('新增')
  await told(app, '保存', '请输入分店名称')
  await app.type('分店名称', '湾区绿能租车南山店')
  await told(app, '保存', '请选择省市区')
  expect(app.text()).not.toContain('详细地址')
  await app.choose('省市区', '广东省', '深圳市', '南山区')
  await app.type('联系人', '钟家豪')
  await app.type('手机号码', '13800001234')
  await told(app, '保存', '请上传分店门头照')
  photo()
  await app.tap('添加图片')
  await app.tap('保存')
  // Looks at the request and not the table: isHead was never touched and must go out as false, and
  // id 0 marks a store that doesn't exist yet.
  const [body] = app.sent('AddStoreInfo').map(({ body }) => body)
  expect(body).toMatchObject({
    id: 0,
    companyId: 0,
    isHead: false,
    logoPath: '666',
    areaID: 440305,
    pic: [{ type: 1 }],
  })
  expect(app.text()).toContain('湾区绿能租车南山店')
})

test('off the shelf a vehicle changes lists; one that is saved unchanged stays the same', async () => {
  const app = await openPage(`${LEASE}/storeVehicle/storeVehicle`, { as: 'merchant' })
  expect(app.sent('GetVehicleList')).toHaveLength(1)
  // The last row of company 1 stands first in the list: the first 编辑 leads to its id below.
  const [vehicle] = app.backend
    .rows(storeVehicles)
    .filter(({ companyId }) => companyId === 1)
    .slice(-1)
  const before = structuredClone(vehicle!)
  await app.tap('编辑')
  expect(app.query()).toEqual({ id: String(vehicle!.id) })
  await app.tap('修改')
  expect(app.route()).toBe(`${LEASE}/storeVehicle/storeVehicle`)
  expect(vehicle).toEqual(before)

  const off = () => app.all('[role="tabpanel"]:last-child .record-card').length
  await app.tap('已下架')
  const others = off()
  await app.tap('所有车辆')
  await app.tap('下架')
  expect(app.text()).toContain('下架成功')
  // The row is the backend's own object, so putaway shows the change without another lookup; the
  // list of 已下架 must have grown by exactly one card.
  expect([vehicle!.putaway, off()]).toEqual([false, others + 1])
})

test('a vehicle that came without a plan can be given one', async () => {
  const app = await openPage(`${LEASE}/releaseCar/releaseCar?id=1`, {
    as: 'merchant',
    // Runs before the page opens, so the form meets a vehicle with no plan at all. The deposit is
    // left untouched later and is stored as 0, and the typed "2500" as a number.
    prepare: ({ find }) => void (find(storeVehicles, 1)!.rant = []),
  })
  expect(app.find('.plan-card')).toBeNull()
  await app.tap('添加租金方案')
  await app.type('月租', '2500')
  await app.type('期数', '12')
  await app.tap('修改')
  expect(app.backend.find(storeVehicles, 1)!.rant).toMatchObject([{ periods: 12, deposit: 0, monthly: 2500 }])
})

test('a vehicle is put up with its plans, each whole', async () => {
  // The spy records on which element each call was made. That is how the test learns that a
  // refused form scrolls to the field at fault, here the one for pictures.
  const scrolled = vi.spyOn(Element.prototype, 'scrollIntoView')
  const app = await openPage(`${LEASE}/releaseCar/releaseCar`, { as: 'merchant' })
  const release = '上架'
  await told(app, release, '请选择上架车型')
  await app.tap('商家车型')
  await app.type('请输入品牌', '凌驮')
  await app.wait(600)
  expect(app.all('.picker-page__row')).toHaveLength(1)
  await app.tap('凌驮汽车')
  await app.tap('凌驮小金牛')
  await app.tap('.way button', 1)
  // The second way of choosing keeps the brand but drops the series picked before: SeriesID is
  // back to "0" and seriesName to "".
  expect(app.sent('GetVehicleSeries').at(-1)!.query).toMatchObject({
    brandName: '凌驮汽车',
    SeriesID: '0',
    seriesName: '',
  })
  await app.tap('凌驮小金牛')
  await app.tap('.picker-page__row')
  await told(app, release, '请上传车型图片')
  expect((scrolled.mock.contexts.at(-1) as Element).textContent).toContain('车型图片上传')
  photo()
  await app.tap('添加图片')
  await app.tap('合同签订')

  // One plan is there from the start, so this makes two. Both are checked: once the first has rent
  // and periods, the same message about 期数 returns for the second.
  await app.tap('添加方案')
  await app.type('月租', '0')
  await told(app, release, '请完善租金方案的月租')
  await app.type('月租', '2999.5')
  await told(app, release, '请完善租金方案的期数')
  await app.type('期数', '3')
  await app.type('月租', '2500', 1)
  await told(app, release, '请完善租金方案的期数')
  await app.type('期数', '12', 1)
  // A third, empty plan is added and deleted again at index 2. Were it still there, 上架 would be
  // refused; the body below holds just the plans of 3 and 12 periods.
  await app.tap('添加方案')
  await app.tap('删除方案', 2)
  await app.tap(release)
  expect(app.route()).toBe(`${LEASE}/storeVehicle/storeVehicle`)
  expect(app.sent('AddVehicle')[0]!.body).toMatchObject({
    id: 0,
    storeId: '1',
    storeName: '湾区绿能租车宝安总店',
    putaway: true,
    pic: [{ type: 2 }],
    buyRent: false,
    contractSign: true,
    insurance: false,
    vehicleCondition: false,
    rant: [
      {
        periods: 3,
        deposit: 0,
        monthly: 2999.5,
      },
      {
        periods: 12,
        deposit: 0,
        monthly: 2500,
      },
    ],
  })
})

test('whoever claims a merchant whom they haven’t proved to be sees nothing of theirs', async () => {
  const app = await openPage('pages/my/my_center', { user: 1005 })
  await expect(user.UserBindZlId({ bindzlid: 1 })).rejects.toThrow('请先验证商家账号和密码')
  // Writes the claim into the app's own store alone, past the backend that has just refused it.
  // The vehicle page must notice this before it asks for a list, hence no GetVehicleList at all.
  useStore().UpdataUserInfo({ ...useStore().user_info, bindzlid: 1 })
  await openLink(`${LEASE}/storeVehicle/storeVehicle`)
  await app.wait(100)
  expect(app.text()).toContain('商家账号绑定已失效，请重新绑定')
  expect(app.sent('GetVehicleList')).toEqual([])

  await app.tap('去绑定')
  await app.type('账号', '13620000002')
  await app.type('密码', 'zv123456')
  await told(app, '请输入密码', '绑定成功')
  expect(app.route()).toBe(`${LEASE}/storeVehicle/storeVehicle`)
  expect(app.find('.record-card')).toBeTruthy()
  // One step back reaches the page before the vehicles, so the binding page has not stayed in the
  // history.
  await app.back()
  expect(app.route()).toBe('pages/my/my_center')
})
