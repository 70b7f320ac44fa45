/*
 * Runs one script over three forms: the answer to the first sending is lost, so the page can't
 * know whether the entry was stored. Each row gives the page, the button that opens the form, the
 * fields by label and the call to be counted.
 */
import { expect, test } from 'vitest'
import { EVENTS } from '#backend/content/driverActivities'
import { PROMOTIONS } from '#backend/content/operatorActivities'
import { openPage } from '#tests/openPage'
import { useStore } from '@/store'

const SEND = '.sheet__foot .van-button'

/** Nobody can look for these: whoever sends one again is asked first, and what they typed is still there. */
test.each([
  ['active_2/detail/detail?id=1', '立即参与', { 您的姓名: '王师傅' }, 'MoreInsertDealerInquiry'],
  [
    `activity/detail/detail?id=${PROMOTIONS.ofRepairShop}`,
    '免费领取',
    { 购车人: '王师傅', 手机号码: '13800000001' },
    'MoreInsertDealerInquiry',
  ],
  [
    `freight_driver_exchangeing/driver_exchangeing_detail?activityid=${EVENTS.open[0]}`,
    '立即报名',
    { 姓名: '王师傅', 手机号: '13800000001', 工作平台: '货拉拉', 车型和品牌: '微面' },
    'AddDriverSignInfo',
  ],
])('%s: what may have arrived goes out again only when the user says so', async (page, button, fields, call) => {
  const app = await openPage(`activity/pages/${page}`, { user: 1001 })
  useStore().setLocation({ latitude: 22.54, longitude: 114.06, city: '深圳市' })
  await app.tap(button)
  for (const [field, text] of Object.entries(fields)) await app.type(field, text)
  // Only the driver's form asks for this, and it is picked by taps, so it can't stand among the
  // typed fields.
  if (call === 'AddDriverSignInfo') for (const what of ['请选择性别', '女', '确定']) await app.tap(what)
  app.fail(call, 'unanswered')
  await app.tap(SEND)
  expect(app.text()).toContain('可能已经成功')
  await app.tap(SEND)
  await app.tap('先不提交')
  // Declining sends nothing: the count stays at 1 and the name is still in the form.
  expect([app.sent(call).length, app.text().includes('王师傅')]).toEqual([1, true])
  await app.tap(SEND)
  await app.tap('再次提交')
  expect(app.sent(call)).toHaveLength(2)
})
