/*
 * Checks that a write whose answer never arrives is shown as done and isn't sent again. The table
 * of kinds describes forms that add or change a record, and one test walks through them all; a
 * second test does the same for deletions and a change of status. The failure is set up before the
 * deciding tap, and the calls are counted afterwards.
 */
import { expect, test } from 'vitest'
import { addresses, units } from '#backend/fleet/freight/partners'
import { driverCars } from '#backend/fleet/freight/rows'
import { openPage, type TestApp } from '#tests/openPage'

/**
 * What the shared test needs to know of one form: the page it starts from and returns to, the call
 * that saves, and how to open, fill and submit it.
 */
interface Kind {
  list: string
  call: string
  /**
   * Counts rows in the backend, not on the page, so it shows whether the unanswered call took
   * effect.
   */
  count: (app: TestApp) => number
  /**
   * Left out where the form opens with 新增, which the test then taps itself.
   */
  open?: (app: TestApp) => Promise<unknown>
  fill: (app: TestApp) => Promise<unknown>
  button: string
  /** it is there already */
  isOld?: boolean
}
const kinds: Record<string, Kind> = {
  'a customer': {
    list: 'cooperationUnits/cooperationUnits',
    call: 'InsertCommaddressInfo',
    count: app => app.backend.rows(units).length,
    async fill(app) {
      await app.type('合作单位', '海星物流')
      await app.type('公司分成', '33.3')
      await app.type('联系人', '周敏')
      await app.type('联系方式', '0755-8888')
    },
    button: '提交',
  },
  'a place that nobody has looked up': {
    list: 'common-address/common-address',
    call: 'InsertCommaddressInfo',
    count: app => app.backend.rows(addresses).length,
    open: app => app.tap('添加地址'),
    async fill(app) {
      await app.choose('省市区', '广东省', '东莞市', '虎门镇')
      await app.type('详细地址', '银龙路25号')
    },
    button: '确定',
  },
  'a place that has moved': {
    list: 'common-address/common-address',
    call: 'UpdatedCommaddressInfo',
    count: app => app.backend.rows(addresses).length,
    // Editing has to be switched on with 管理 before a row offers 编辑.
    async open(app) {
      await app.tap('管理')
      await app.tap('编辑')
    },
    fill: app => app.type('详细地址', '银龙路25号'),
    button: '确定',
    isOld: true,
  },
  'a driver’s car': {
    list: 'driverCar/driverCar',
    call: 'BindDriverCarInfo',
    count: app => app.backend.rows(driverCars).length,
    async fill(app) {
      await app.tap('客户名称')
      // Positions count from 0, so this is the sixth customer. The car is picked afterwards from a
      // list of its own.
      await app.tap('.picker-page__row', 5)
      await app.tap('车牌')
      await app.tap('.picker-page__row', 0)
    },
    button: '提交',
  },
}

test.each(Object.entries(kinds))('%s whose answer got lost is there, once', async (_, kind) => {
  const list = `freight/pages/${kind.list}`
  const app = await openPage(list, { as: 'freight' })
  // Must be read before the form is submitted, as the final check compares against it.
  const before = kind.count(app)
  await (kind.open ?? (() => app.tap('新增')))(app)
  await kind.fill(app)
  // Set only once the form is filled in, so that it is the submission that loses its answer.
  app.fail(kind.call, 'unanswered')
  await app.tap(kind.button)
  expect([app.route(), app.text()]).toEqual([list, expect.stringContaining('提交成功')])
  // `Number(!kind.isOld)` is 1 for a new record and 0 for a changed one, so an edit must leave the
  // count as it was. The 1 at the end rules out a second attempt.
  expect([kind.count(app), app.sent(kind.call).length]).toEqual([before + Number(!kind.isOld), 1])
})

test.each([
  ['meet/meet', ['HY\\d+010', '删除', '确定'], 'AppMeet/Del', '应付款'],
  ['meet/meet', ['HY\\d+010', '设为坏账', '确定'], 'UpdateMeetStatus', '应付款'],
  ['meet/payList', ['.record-card', '删除', '确定'], 'Delpayment', '实付款'],
  ['receipt/receipt', ['.record-card', '删除', '确定'], 'AppReceipt/Del', '应收款'],
  ['receiptYs/receiptYs', ['.record-card', '删除', '确定'], 'AppReceiptYS/Del', '实收款'],
  ['common-address/common-address', ['管理', '删除', '确定'], 'AppCommaddress/Delete', '常用地址'],
])('%s, %j: what got no answer has worked, and is done once', async (page, taps, call, title) => {
  const app = await openPage(`freight/pages/${page}`, { as: 'freight' })
  app.fail(call, 'unanswered')
  // Steps that begin with HY are patterns: the first bill number on the page that matches is
  // looked up and tapped, as in any number ending in 010. Without a match the test throws here.
  // Other steps go to `tap` as they are.
  for (const what of taps) await app.tap(what.startsWith('HY') ? new RegExp(what).exec(app.text())![0] : what)
  // Only white space may stand between the success message and the title, which shows that the
  // user is on the list when the message appears.
  expect(app.text()).toMatch(new RegExp(`成功\\s+${title}`))
  expect(app.sent(call)).toHaveLength(1)
})
