import { expect, test } from 'vitest'
import { labour } from '#backend/workshop/orders/catalogue'
import { orders } from '#backend/workshop/orders/orders'
import { receptions } from '#backend/workshop/reception/receptions'
import { openPage } from '#tests/openPage'
import { setPrePage } from '@/runtime'
import { charged } from './order/lines'

test.each([
  ['washCarOrder/add?meetcarId=3001', 'WashCarOrder/Add', orders],
  ['workOrder/add?prebookId=6004', 'SaveTotalOrderInfo', orders],
  ['workOrder/add?meetcarId=3001', 'SaveTotalOrderInfo', orders],
  ['meetcarinfo/add?prebookId=6004', 'MeetCarinfo/Add', receptions],
] as [string, string, typeof orders][])(
  '%s: what got no answer is found again, and nobody is asked',
  async (address, call, of) => {
    const app = await openPage(`maintenance/pages/${address}`, { as: 'workshop' })
    const before = app.backend.rows(of).length
    if (app.text().includes('接待人员 请选择')) for (const what of ['接待人员', '温晓玲']) await app.tap(what)
    if (of === orders && app.text().includes('暂无工单项目')) {
      await app.tap('工时项目')
      await setPrePage([{ ...app.backend.rows(labour)[0]!, ...charged, number: 1 }], 'selectManhourinfoList')
      await app.wait(1)
    }
    if (of !== orders) await app.type('进厂里程', '12345')
    app.fail(call, 'unanswered')
    await app.tap('保存')
    expect(app.text()).toContain('没有收到答复')
    await app.tap('保存')
    expect(app.backend.rows(of)).toHaveLength(before + 1)
    expect(Number(app.query().id)).toBeGreaterThan(0)
  },
)
