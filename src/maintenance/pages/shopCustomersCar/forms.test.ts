/*
 * Enters and changes cars with their customers and compares the requests and the rows in the
 * backend. It covers the checks on input, a lost answer, missing rights, and edits that cross with
 * a colleague's. Car and customer are separate rows behind one form, so the tests look at both.
 */
import { expect, test } from 'vitest'
import { cars, customers } from '#backend/workshop/cars/cars'
import { openPage } from '#tests/openPage'

const PAGES = 'maintenance/pages/shopCustomersCar'

test('a new car comes with its customer; a plate that exists is refused, and nothing typed is lost', async () => {
  const app = await openPage(`${PAGES}/shopCustomersCar`, { as: 'workshop 接车员' })
  await app.tap('添加')
  // Each step holds the message expected on submitting and the input that cures it. The first
  // plate exists already, in small letters, and is found out only when all else is right.
  const steps = [
    ['车牌号不能为空', '请输入车牌号', app.backend.rows(cars)[0]!.carNumber.toLowerCase()],
    ['客户名称不能为空', '请输入客户名称', '梁记冷链'],
    ['手机号不能为空', '请输入手机号', '1380000000'],
    ['请输入正确的手机号', '请输入手机号', '13800000009'],
    ['已存在', '请输入车牌号', '粤bf12345'],
  ] as const
  // Submits before typing, so every message is seen with exactly the earlier fields filled in.
  for (const [problem, field, text] of steps) {
    await app.tap('提交')
    expect(app.text()).toContain(problem)
    await app.type(field, text)
  }
  await app.tap('更多车辆信息')
  await app.type('送修人手机', '13900000001')
  await app.tap('更多客户信息')
  await app.choose('介绍人类型', '员工')
  await app.tap('提交')

  // The last request counts, after the plate was replaced. It goes out in capitals; untouched
  // numbers are sent as 0, untouched days as null.
  expect(app.sent('ShopCustomersCar/Add').at(-1)!.body).toMatchObject({
    carNumber: '粤BF12345',
    repairerTel: '13900000001',
    introducerType: 1,
    addType: 2,
    qT_Isgz: true,
    nowMileage: 0,
    qT_Gsglf: 0,
    birthday: null,
    jqExpTime: null,
    carImg: '',
    img: '',
  })
  expect(app.route()).toBe(`${PAGES}/shopCustomersCar`)
  expect(app.text()).toMatch(/新增成功.*粤BF12345 梁记冷链 13800000009/s)
})

test('no answer: the car is there once', async () => {
  const app = await openPage(`${PAGES}/add`, { as: 'workshop' })
  const before = app.backend.rows(cars).length
  await app.type('请输入车牌号', '粤BF12345')
  await app.type('请输入客户名称', '梁记冷链')
  await app.type('请输入手机号', '13800000009')
  app.fail('ShopCustomersCar/Add', 'unanswered')
  await app.tap('提交')
  // The backend did store the car although no answer came, and it must not hold a second one.
  expect(app.backend.rows(cars)).toHaveLength(before + 1)
  expect(app.text()).toContain('提交成功')
})

test('a colleague without the right can neither save a new car nor open one to change it', async () => {
  // Both ways in are tried: a new car and an existing one by its address.
  for (const address of ['add', 'edit?customersId=301&customersCarId=502']) {
    const app = await openPage(`${PAGES}/${address}`, { as: 'workshop 施工员' })
    expect(app.text()).toContain('无权限访问')
    expect(app.text()).not.toMatch(/提交|修改/)
  }
})

test('what is changed is saved, what isn’t stays: photos, and what a colleague has written meanwhile', async () => {
  const app = await openPage(`${PAGES}/detail?customersId=301&customersCarId=502`, { as: 'workshop' })
  const car = app.backend.rows(cars).find(({ id }) => id === 502)!
  const customer = app.backend.rows(customers).find(({ id }) => id === 301)!
  // Kept beforehand because car is the live row. The comma shows that there are several photos,
  // all of which have to survive the edit.
  const { carImg } = car
  expect(carImg).toContain(',')
  await app.tap('详细信息')
  // An emptied mileage is saved as null here, whereas a new car gets 0.
  await app.type('当前里程', '')
  await app.tap('客户信息')
  await app.type('请输入客户名称', '')
  // Leaves the section with the emptied name, so the check has to reach fields that aren't in
  // view.
  await app.tap('车辆信息')
  await app.tap('修改')
  expect(app.text()).toContain('客户名称不能为空')
  expect(app.text()).toContain('当前里程')

  await app.tap('客户信息')
  await app.type('请输入客户名称', '鹏程绿运集团')
  // Written to the row after the form has loaded. Saving must change the name without putting back
  // the old preference.
  customer.customerPreference = '要发票'
  await app.tap('修改')
  // The customer's id is sent twice, as customersId and as id.
  expect(app.sent('ShopCustomersCar/Edit')[0]!.body).toMatchObject({ customerCarId: 502, customersId: 301, id: 301 })
  expect(car).toMatchObject({ nowMileage: null, carImg, useType: 2 })
  expect(customer).toMatchObject({ customName: '鹏程绿运集团', customerPreference: '要发票' })
  expect(app.text()).toContain('客户名称 鹏程绿运集团')
})

test('a customer’s first car is entered in their record', async () => {
  // The empty customersCarId means that the customer has no car yet; the same form then adds one.
  const app = await openPage(`${PAGES}/edit?customersId=308&customersCarId=`, { as: 'workshop' })
  await app.tap('修改')
  expect(app.text()).toContain('车牌号不能为空')
  await app.type('请输入车牌号', '粤BF12345')
  await app.tap('修改')
  // The new car is the first row and belongs to customer 308.
  expect(app.backend.rows(cars)[0]).toMatchObject({ customersId: 308, carNumber: '粤BF12345', nowMileage: null })
})
