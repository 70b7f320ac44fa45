/*
 * Lets a customer agree to automatic monthly payments for a signed order. The signed-in call
 * checks the order and prepares an agreement under a random key; the page, opened with that key
 * and without signing in, shows the terms on GET and starts the withholding on POST.
 */
import { randomUUID } from 'node:crypto'
import { alipayPage } from '../alipay.ts'
import { must, status } from '../replies.ts'
import { lease, type Install } from '../routes.ts'
import { collection } from '../world.ts'
import { leaseOrders, SIGNED, withhold } from './orders.ts'

/** Agreements that are prepared. They hold once the customer has signed at Alipay, whom the key lets in. */
const agreements = collection<{ key: string; orderId: number }>('key')

/** The store is called a company here, and the order a contract and a driver. */
type Agreement = Record<'companyId' | 'contractId' | 'driverId', number> & { contractNo: string }

const calls = lease(({ signedIn }) => {
  signedIn.post<Agreement>('/api/UserAliPay/Add', call => {
    const { companyId, contractId, contractNo, driverId } = call.body
    const order = call.find(leaseOrders, contractId)
    // An order of someone else gets the same answer as one that doesn't exist.
    must(order?.userId === call.user.id, '该订单不存在')
    // All three details have to point to this very order; Number accepts ids that were sent as
    // text.
    const isTold = Number(companyId) === order.storId && contractNo === order.orderNo && Number(driverId) === order.id
    must(isTold, '订单信息不一致，请刷新后再试')
    must(order.orderStatus === SIGNED && order.signType === 2, '订单签约后才能签约代扣')
    must(!order.isSign, '该订单已签约代扣')
    const key = randomUUID()
    // Earlier keys stay, so several can lead to one order.
    call.rows(agreements).push({ key, orderId: order.id })
    return status.ok(`biz_content=CYCLE_PAY_AUTH&key=${key}`)
  })
})

const install: Install = server => {
  calls(server)
  server.on(['GET', 'POST'], '/lease/alipay.html', context => {
    const { find } = context.env
    const order = find(leaseOrders, find(agreements, context.req.query('key'))?.orderId)
    if (!order) return context.text('协议不存在或已失效', 404)
    if (context.req.method === 'GET') {
      const { monthly, periods } = order
      return context.html(alipayPage({ singleAmount: monthly, totalPayments: periods, periodType: 'MONTH', period: 1 }))
    }
    // Checked again, since the order may have changed after the key was given. A second POST thus
    // changes nothing.
    if (order.orderStatus === SIGNED && !order.isSign) withhold(order)
    return context.text('签约成功')
  })
}
export default install
