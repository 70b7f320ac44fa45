/*
 * Lets a request reach the backend and its answer vanish, for a notice and for a payment, and then
 * counts what is stored: each may be there once. When the network returns, the notice page has to
 * settle the matter without another tap, and the payment has to be settled even after a reload.
 */
import { expect } from 'vitest'
import { companyNotices } from '../../backend/fleet/organisation/notices.ts'
import { orders } from '../../backend/workshop/orders/orders.ts'
import { journey } from '../journey.ts'
import type { Phone } from '../phone.ts'

/** The backend does what this call asks for, and the phone never hears of it; with `andGone` its network is gone, too. */
async function loseAnswer(phone: Phone, path: string, andGone = false) {
  phone.expectTrouble(/ERR_FAILED/)
  // The path alone is compared, so a query behind it doesn't matter, and the route is spent after
  // one call: later tries get through.
  await phone.page.route(
    url => url.pathname.endsWith(path),
    async route => {
      await route.fetch()
      // The order matters: the backend has done its work, and the network is gone before the phone
      // notices the failure, so it can't ask again at once.
      if (andGone) await phone.loseNetwork()
      await route.abort()
    },
    { times: 1 },
  )
}

journey(
  'a notice goes out as the network breaks down: it is locked until that is back, and hangs there once',
  { as: 'fleet', at: 'qm/pages/sysCompanyNotice/sysCompanyNotice' },
  async phone => {
    await phone.tap('新增')
    await phone.type('标题', '充电桩检修')
    await phone.type('内容', '今晚十点起停用两小时')
    await loseAnswer(phone, '/Add', true)
    await phone.tap('确认发布')
    await phone.sees('联网后自动确认')
    await phone.shot('lost-answer')
    await phone.tap('重新确认')
    await phone.sees('网络中断，可能已经成功')
    await phone.lacks('再次提交')
    await phone.regainNetwork()
    await phone.isAt('qm/pages/sysCompanyNotice/sysCompanyNotice')
    await phone.sees('充电桩检修')
    expect(phone.backend.rows(companyNotices).filter(({ title }) => title === '充电桩检修')).toHaveLength(1)
  },
)

journey(
  'a bill is paid once, though the answer gets lost and the phone ends the app',
  { as: 'workshop', at: 'maintenance/pages/workOrder/statementWorkOrder?id=5' },
  async phone => {
    await phone.tap('去收款')
    await phone.tap('现金')
    await loseAnswer(phone, '/AddSell', true)
    await phone.tap('确认收款')
    await phone.sees('联网后自动确认')
    await phone.regainNetwork()
    await phone.reload()
    await phone.sees('已收款')
    await phone.lacks('确认收款')
    expect(phone.backend.find(orders, 5)!.payInfo?.info).toHaveLength(1)
  },
)
