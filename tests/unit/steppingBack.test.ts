/*
 * Checks that an answer arriving late does not move a user who has already left the page. Each
 * case names a page, how to fill it in, the last tap and the call which that tap sends. The one
 * test at the end runs them all alike: it opens the page on top of a neutral one, holds the call's
 * answer, steps back, lets the answer in and looks at the route. The cases share `printed`, which
 * the test's `print` callback overwrites with each line.
 */
import { h } from 'vue'
import { expect, test } from 'vitest'
import { smsCodes } from '#backend/content/account'
import { postComments } from '#backend/content/circleRows'
import { profiles } from '#backend/content/recruitment'
import { storeVehicles } from '#backend/lease/vehicles'
import { openPage, type TestApp } from '#tests/openPage'
import { navigateTo } from '@/runtime'
import { pageMap } from '@/runtime/pageMap'

type Options = Parameters<typeof openPage>[1]
interface Case {
  page: string
  /**
   * Gets the running app, since some parameters are built from rows of its backend.
   */
  query?: (app: TestApp) => Record<string, string | number>
  who: Options
  /** all up to the last tap */
  fill?: (app: TestApp) => Promise<unknown>
  send: (app: TestApp) => Promise<unknown>
  /** the call whose answer comes late */
  call: string
}
/**
 * Returns a `fill` for pages that label their two fields this way; a case with more to do calls
 * the result itself.
 */
const bind = (account: string) => async (app: TestApp) => {
  await app.type('账号', account)
  await app.type('密码', 'zv123456')
}
/** the last SMS */
let printed = ''
const NEWCOMER = { user: 1005 }

const cases: Record<string, Case> = {
  'a lease order': {
    page: 'TavrinLease/pages/placeOrder/placeOrder',
    // The page takes its vehicle as JSON inside one parameter, so the ids come from a row that the
    // backend really has.
    query({ backend }) {
      const { vehicleId, storeId } = backend.find(storeVehicles, 1)!
      return { detail: JSON.stringify({ vehicleId, storeId }) }
    },
    who: { user: 1001 },
    async fill(app) {
      await app.tap('[role="radio"]')
      await app.type('联系人', '陈志远')
      await app.type('您的手机号', '19900000001')
    },
    send: app => app.tap('下单'),
    call: 'App/Add',
  },
  'a place that is looked up': {
    page: 'freight/pages/issue-order/chooseAddress',
    query: () => ({ index: 2 }),
    who: { as: 'freight' },
    async fill(app) {
      await app.choose('省市区', '广东省', '东莞市', '虎门镇')
      await app.type('详细地址', '银龙路25号')
    },
    send: app => app.tap('确定'),
    call: 'inputtips',
  },
  'a claim': {
    page: 'driverStation/pages/stationDetail/stationDetail',
    query: () => ({ id: 1 }),
    who: { user: 1001 },
    async fill(app) {
      await app.tap('胎压检测与补气')
      await app.tap('领取')
      await app.type('车牌号', 'D12345')
    },
    send: app => app.tap('确定领取'),
    call: 'InsertHEvaluateRecord',
  },
  'an application': {
    page: 'perplePromotion/pages/egistrationInformation/carFollowingShooting',
    query: () => ({ TaskId: 12 }),
    who: { user: 1001 },
    async fill(app) {
      await app.tap('空闲时间段')
      for (const text of ['每周三', '确定']) await app.tap(text)
    },
    send: app => app.tap('提交'),
    call: 'InsertWxVipInfoItem',
  },
  'a sign-up with a partner': {
    page: 'activity/pages/duvoviv_driver/duvoviv_driver',
    who: { user: 1001 },
    async fill(app) {
      await app.type('真实姓名', '欧阳明')
      await app.choose('真实年龄', '30岁')
      await app.choose('所带车型', '无自带车')
      await app.choose('意向工作城市', '深圳市')
      await app.type('手机号码', '13812345678')
      await app.tap('获取验证码')
      // Works only after the tap above has had its code printed: the digits after `验证码` are taken
      // from the last line, and a line without them throws here.
      await app.type('验证码', /验证码 (\d+)/.exec(printed)![1]!)
    },
    send: app => app.tap('提交'),
    call: 'secondPage',
  },
  'a cargo that is taken': {
    page: 'freight/pages/index/detail',
    query: () => ({ id: 1 }),
    who: { as: 'driver' },
    // Opens the question only. The call leaves with `确定`, which has to wait until the answer is
    // held.
    fill: app => app.tap('接单'),
    send: app => app.tap('确定'),
    call: 'AddDriverOrderInfo',
  },
  'a cancelled cargo that goes out again': {
    page: 'freight/pages/index/detail',
    query: () => ({ id: 14 }),
    who: { as: 'freight' },
    fill: app => app.tap('重新发布'),
    // What is held here is the deletion that this confirmation sends.
    send: app => app.tap('确定'),
    call: 'AppCargo/Del',
  },
  'a comment that is deleted': {
    page: 'circle/pages/comment/comment',
    query: () => ({ id: 1 }),
    who: {
      user: 1012,
      // Makes the first comment the signed-in user's own, at the top level and under the id that
      // the query asks for.
      prepare: ({ rows }) => void Object.assign(rows(postComments)[0]!, { commentId: 1, parentId: 0, userId: 1012 }),
    },
    fill: app => app.tap('删除'),
    send: app => app.tap('确定'),
    call: 'Del',
  },
  'a withdrawal': {
    page: 'perplePromotion/pages/moneyWithdrawal/moneyWithdrawal',
    who: { user: 1001 },
    async fill(app) {
      await app.tap('提现')
      await app.tap('获取验证码')
      // The code is read from the backend's first row instead of the printed line, and only after
      // the tap that requests it.
      await app.type('验证码', app.backend.rows(smsCodes)[0]!.code)
    },
    send: app => app.tap('全部提现'),
    call: 'ApplyWithdrawal',
  },
  'a role that is chosen': {
    page: 'pages/selectQmType/selectQmType',
    who: { user: 1003 },
    send: app => app.tap('司机端'),
    call: 'AccessDiriverToken',
  },
  'a look at who asks': {
    page: 'recruitment/pages/recruitmentDetail/recruitmentDetail',
    query: () => ({ id: 1 }),
    who: { user: 1005, prepare: ({ remove }) => void remove(profiles, () => true) },
    // All profiles were removed beforehand, so the user asks without having one.
    send: app => app.tap('立即沟通'),
    call: 'DriverInfoDetail',
  },
  'a fleet that is bound': {
    page: 'qm/pages/company/binding',
    who: NEWCOMER,
    async fill(app) {
      await bind('13820000007')(app)
      await app.tap('我已阅读并同意')
    },
    send: app => app.enter('密码'),
    call: 'BindUserChk',
  },
  'a workshop that is bound': {
    page: 'maintenance/pages/Auth/binding',
    who: NEWCOMER,
    fill: bind('zhouji'),
    send: app => app.enter('密码'),
    call: 'Auth',
  },
  'a store that is bound': {
    page: 'TavrinLease/pages/login/login',
    who: NEWCOMER,
    async fill(app) {
      await app.type('账号', '13620000002')
      await app.type('密码', 'zv123456')
    },
    send: app => app.enter('密码'),
    call: 'lease',
  },
}

test.each(Object.entries(cases))('whoever steps back from %s stays where they went', async (_, it) => {
  const READING = 'components/reading'
  // A page that does nothing by itself: any later change of route must come from the page that was
  // left.
  pageMap.set(READING, async () => ({ default: { setup: () => () => h('p', '正文') } }))
  const app = await openPage('pages/home/home', { ...it.who, print: line => void (printed = line) })
  // Lies between home and the case's page, so that a late step back would show as well, by landing
  // on home.
  await navigateTo(READING)
  await navigateTo(it.page, it.query?.(app))
  await app.wait(100)
  await it.fill?.(app)
  // Set after filling in, so calls of the same name made until then are answered as usual, and
  // before the last tap, whose answer must wait.
  const arrive = app.hold(it.call)
  const before = app.sent(it.call).length
  await it.send(app)
  // Without a call sent by this very tap, the rest would pass without testing anything.
  expect(app.sent(it.call).length).toBeGreaterThan(before)
  // One step may not be enough, as when something opened on the page takes the first one.
  while (app.route() !== READING) await app.back()
  await arrive()
  // Leaves time for a change of route that the page delays after its answer.
  await app.wait(3000)
  if (app.text().includes('确定')) await app.tap('确定') // a last word
  // Checked after the dialog is confirmed, because confirming could also lead elsewhere.
  expect(app.route()).toBe(READING)
})
