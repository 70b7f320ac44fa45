/*
 * Signs drivers up with two partners, one for deliveries and one for freight cars, and compares
 * what the partner and our own backend have stored. The SMS code is read from what the backend
 * prints, so it exists only after 获取验证码 was tapped. Held answers and a position that resolves on
 * demand let the tests choose the order in which replies arrive.
 */
import { expect, test } from 'vitest'
import { deliverySignUps, freightSignUps } from '#backend/content/rewards/drivers'
import { deliveryDrivers } from '#backend/partners/delivery'
import { openPage, type TestApp } from '#tests/openPage'
import { device, navigateTo } from '@/runtime'

/** Opens the page of a member, whose token must not get to a partner, with the SMS codes that arrive. */
async function openForm(route: string) {
  let printed = ''
  const app = await openPage(route, { user: 1001, print: line => void (printed = line) })
  // A function and not a value, since the line is printed later; it reads the latest one and gives
  // "" before a code has come.
  return { app, smsCode: () => /验证码 (\d+)/.exec(printed)?.[1] ?? '' }
}

const DELIVERY = 'activity/pages/duvoviv_driver/duvoviv_driver'
async function fillIn(app: TestApp) {
  await app.type('真实姓名', '欧阳明')
  await app.choose('真实年龄', '30岁')
  await app.choose('所带车型', '无自带车')
  await app.choose('意向工作城市', '深圳市')
  await app.choose('意向工作区域', '龙岗区')
  await app.type('手机号码', '13812345678')
}

test('whom the partner has accepted has signed up, though our own copy takes a second try', async () => {
  const { app, smsCode } = await openForm(DELIVERY)
  await fillIn(app)
  await app.type('验证码', '123456')
  await app.tap('提交')
  expect(app.text()).toContain('请先发送验证码')
  await app.tap('获取验证码')
  await app.tap('提交')
  expect(app.text()).toContain('验证码错误')
  await app.type('验证码', smsCode())
  // Only the copy for our own backend fails. The partner has accepted by then, so the page reports
  // success while our table is empty, and within the next minute the copy is sent again.
  app.fail('AddKL', 500)
  await app.tap('提交')
  expect(app.text()).toContain('已报名，请等待审核结果')
  expect(app.backend.rows(deliverySignUps)).toEqual([])
  await app.wait(60_000)
  expect(app.backend.rows(deliverySignUps)).toEqual(app.backend.rows(deliveryDrivers))
  expect(app.backend.rows(deliverySignUps)).toMatchObject([
    { age: 30, vehicleTypeId: -1, cityId: 440300, cityName: '深圳市', countyName: '龙岗区' },
  ])
  await app.back()
  expect(app.text()).toContain('龙岗区')
})

test("another city has districts of its own, and a late answer doesn't bring back the last one's", async () => {
  const { app } = await openForm(DELIVERY)
  await fillIn(app)
  const answer = app.hold('countyListByCityId')
  await app.choose('意向工作城市', '广州市')
  // The answer for 芜湖市 is held and never let go. When the one for 广州市 arrives late, districts on
  // the page could only belong to a city no longer chosen.
  app.hold('countyListByCityId')
  await app.choose('意向工作城市', '芜湖市')
  await answer()
  expect(app.text()).not.toMatch(/意向工作区域|龙岗区/)
})

test('a number of one digit only gets no code', async () => {
  const { app } = await openForm(DELIVERY)
  await app.type('手机号码', '13888888888')
  await app.tap('获取验证码')
  expect(app.text()).toContain('请输入正确的手机号')
  expect(app.sent('authorize')).toEqual([])
})

test('the city that a driver has picked stays when the phone finds another', async () => {
  let found: (place: { latitude: number; longitude: number }) => void = () => {}
  const { app, smsCode } = await openForm('pages/home/home')
  device.position = () => new Promise(resolve => (found = resolve))
  await navigateTo('activity/pages/vizuvad_driver_registration/vizuvad_driver_registration')
  await app.wait(1)
  await app.tap('所在城市')
  await app.tap('东莞')
  // The position arrives after 东莞 was tapped, and must not replace it: the last request for the
  // ranking still asks for city 8.
  found({ latitude: 22.54, longitude: 114.05 })
  await app.wait(1)
  expect(app.text()).toContain('东莞')
  expect(app.sent('rank').at(-1)!.query).toEqual({ cityId: '8' })

  await app.type('手机号', '13812345678')
  await app.tap('获取验证码')
  expect(app.text()).toContain('获取验证码(60)')
  await app.type('验证码', smsCode())
  await app.type('姓名', ' 张三丰 ')
  await app.tap('购车')
  // The box is ticked from the start, so this tap clears it and the form is refused until the
  // second one.
  await app.tap('.van-checkbox')
  await app.tap('提交')
  expect(app.text()).toContain('请先同意')
  await app.tap('.van-checkbox')
  await app.tap('提交')
  expect(app.route()).toBe('pages/home/home')
  // Both cities are kept: contactCity is the one picked, 8, and userCity the one the phone found,
  // 3. The blanks around the name are gone.
  expect(app.backend.rows(freightSignUps)).toMatchObject([
    {
      username: '张三丰',
      obtainType: '购车',
      channel: '快狗打车',
      contactCityId: 8,
      contactCityName: '东莞',
      userCityId: 3,
      userCityName: '深圳',
      intentionCarType: 1,
      intentionCarTypeName: '微面',
    },
  ])
})
