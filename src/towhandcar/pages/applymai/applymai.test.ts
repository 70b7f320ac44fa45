/*
 * Walks through the sign-up form from one complaint to the next, then sends it with a lost answer
 * and checks that a single seller is stored.
 */
import { expect, test } from 'vitest'
import { sellers } from '#backend/content/trucks/sellers'
import { openPage } from '#tests/openPage'

const open = (user = 1005) => openPage('towhandcar/pages/applymai/applymai', { user, holdBack: true })
type App = Awaited<ReturnType<typeof open>>
/**
 * Each pair holds the complaint expected on the next 提交 and the step that settles it, in the order
 * of the form's checks. The id number and the phone are first typed wrong, since their format is
 * checked after the required fields: 440301199000051234 has 00 for its month of birth.
 */
const steps: [text: string, step: (app: App) => Promise<unknown>][] = [
  ['请同意服务条款', app => app.tap('我已阅读并同意')],
  ['请输入姓名', app => app.type('请输入姓名', '欧阳小萌')],
  ['请选择所在城市', app => app.choose('请选择省/市/区')],
  ['请输入身份证', app => app.type('请输入身份证', '440301199000051234')],
  ['请输入手机号', app => app.type('请输入手机号', '12345678901')],
  ['身份证号码错误', app => app.type('身份证', '44030119900305123x')],
  ['手机号码格式错误', app => app.type('手机号', '13800138000')],
]

test('says what is missing, one thing after the other, and files one seller however often it is sent', async () => {
  const app = await open()
  for (const [text, step] of steps) {
    await app.tap('提交')
    expect(app.text()).toContain(text)
    await app.wait(3000)
    await step(app)
  }
  expect(app.sent('AddActivitiesInfo')).toEqual([])

  // The first request is stored without a reply, and the second tap sends another. No second row
  // may come of it.
  app.fail('AddActivitiesInfo', 'unanswered')
  await app.tap('提交')
  await app.tap('提交')
  expect(app.text()).toContain('信息已提交,请等待审核')
  expect(app.route()).toBe('towhandcar/pages/index/index')
  const [own, ...others] = app.backend.rows(sellers).filter(({ userId }) => userId === 1005)
  expect([own, others]).toMatchObject([{ sellerName: '欧阳小萌', idcard: '44030119900305123x', audit: 0 }, []])
  expect(app.sent('AddActivitiesInfo')[1]!.body).toEqual({
    areaName: '东城',
    cardBack: '',
    cardFront: '',
    cardHold: '',
    idcard: '44030119900305123x',
    password: '',
    sellerAddr: '北京市 北京市 东城区 ',
    sellerId: 0,
    sellerName: '欧阳小萌',
    sellerTel: '13800138000',
    userID: 1005,
  })
})
