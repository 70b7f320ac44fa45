/*
 * Takes a customer's orders, lists and cancels them, and shows an order with its instalments and
 * payments. Placing, listing and cancelling need a signed-in member. The detail calls serve
 * customer and merchant alike: `either` works out who is calling and hands the answer a test for
 * whose order it is. What is changed or told goes through the functions of orders.ts.
 */
import type { NewOrder } from '../../src/TavrinLease/api/orders.ts'
import { monthsAfter } from '../../src/utils/periods.ts'
import { isPhone } from '../../src/utils/text.ts'
import { must, paged, status } from '../replies.ts'
import { lease, type Call, type Install } from '../routes.ts'
import { sessionOf, tokenIn } from '../sessions.ts'
import { isDay } from '../time.ts'
import {
  cancel,
  CANCELLED,
  instalments,
  leaseOrders,
  paymentsFor,
  PENDING,
  place,
  tellInstalment,
  tellOrder,
  tellPayment,
  type Order,
} from './orders.ts'
import { storeVehicles } from './vehicles.ts'

const mine = lease(({ signedIn }) => {
  signedIn.post<NewOrder>('/api/App/Add', call => {
    const { rantId, vehicleId, storId, createId, strTime, endTime, malName, malMobile } = call.body
    // Shelf, store, vehicle and plan must all still match, so an order can't rest on a plan that
    // was withdrawn while the form was open.
    const vehicle = call
      .rows(storeVehicles)
      .find(
        row =>
          row.putaway &&
          row.storeId === Number(storId) &&
          row.vehicleId === Number(vehicleId) &&
          row.rant.some(({ id }) => id === Number(rantId)),
      )
    must(vehicle, '该车辆已下架或租车方案已变更，请重新选择')
    must(isDay(String(strTime)), '请选择租车时间')
    must(malName?.trim(), '请输入联系人')
    must(isPhone(malMobile), '请输入正确的手机号')
    const plan = vehicle.rant.find(({ id }) => id === Number(rantId))!
    // The end is worked out again from the plan kept here: with 12 periods it must fall twelve
    // months after the start.
    must(String(endTime).slice(0, 10) === monthsAfter(strTime, plan.periods), '租车结束时间与租期不符')
    // Refuses a form that was filled in under another member's login.
    must(Number(createId) === call.user.id, '登录信息已变化，请重新登录')
    const customer = { userId: call.user.id, malName: malName.trim(), malMobile }
    // Rent and deposit come from the vehicle's plan, not from the body.
    return status.ok(place(call, vehicle, plan, customer, strTime.slice(0, 10)).id, '下单成功')
  })

  signedIn.post('/api/App/QueryPageList', call =>
    paged(
      call,
      call.rows(leaseOrders).filter(({ userId }) => userId === call.user.id),
      row => tellOrder(call, row),
    ),
  )

  signedIn.get('/api/App/OrderQx', call => {
    const order = call.find(leaseOrders, call.query.id)
    // A missing order and somebody else's get the same answer.
    must(order?.userId === call.user.id, '该订单不存在')
    // Customers may cancel only what is still pending; merchants may do so in later states too.
    cancel(order, call.query.remarks3!, [PENDING])
    return status.ok(1, '取消成功')
  })
})

/** An order and its money, for its customer and for the merchant whom it was placed with. */
const shared = lease(({ get, post }) => {
  type Answer = (call: Call<Record<string, unknown>>, isTheirs: (order?: Order) => order is Order) => object
  const either = (answer: Answer) => (call: Call<Record<string, unknown>>) => {
    const { user, account } = sessionOf(call, tokenIn(call.request))
    // An account of another backend doesn't count as a merchant here.
    const merchantId = account?.of === 'lease' ? account.id : undefined
    if (!user && !merchantId) return status.refuse('登录失效', 401)
    // Where a session has a user, only the user counts, even if a merchant account is there as
    // well.
    const isTheirs = (order?: Order): order is Order =>
      !!order && (user ? order.userId === user.id : order.companyId === merchantId)
    return answer(call, isTheirs) as ReturnType<typeof status.ok>
  }

  get(
    '/api/App/OrderGetDetail',
    either((call, isTheirs) => {
      const order = call.find(leaseOrders, call.query.id)
      must(isTheirs(order), '该订单不存在')
      return status.ok(tellOrder(call, order))
    }),
  )
  post(
    '/api/App/YsQueryPageList',
    either((call, isTheirs) => {
      const order = call.find(leaseOrders, call.body.orderId)
      must(isTheirs(order), '该订单不存在')
      const rows = call.rows(instalments).filter(({ orderId }) => orderId === order.id)
      // Nothing more is due once an order is cancelled.
      const due = rows.filter(({ id }) => order.orderStatus !== CANCELLED || paymentsFor(call, id).length)
      return paged(
        call,
        due.sort((one, other) => one.id - other.id),
        row => tellInstalment(call, row),
      )
    }),
  )
  post(
    '/api/App/SsQueryPageList',
    either((call, isTheirs) => {
      const row = call.find(instalments, call.body.ysId)
      // An instalment names no owner, so its order decides; a missing order fails the test too.
      must(row && isTheirs(call.find(leaseOrders, row.orderId)), '该账单不存在')
      return paged(call, paymentsFor(call, row.id), row => tellPayment(row))
    }),
  )
})

const install: Install = server => {
  mine(server)
  shared(server)
}
export default install
