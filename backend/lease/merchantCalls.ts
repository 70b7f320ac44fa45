/*
 * Gives merchants their calls for stores, vehicles and orders. Stores and vehicles each have a
 * keeper, which takes the known fields from the body, lays what `own` returns over them, checks
 * the result and only then writes it. Two rules span several rows and stand outside the keepers: a
 * company has one head store, and a store can be closed only when nothing depends on it. Orders
 * change only through the transitions in orders.ts.
 */
import type { RentPlan } from '../../src/TavrinLease/api/vehicles.ts'
import { isMoney } from '../../src/utils/money.ts'
import { isPhone } from '../../src/utils/text.ts'
import { models } from '../catalogue/cars.ts'
import { keeper } from '../keeper.ts'
import { must, paged, status } from '../replies.ts'
import { isDistrict } from './areas.ts'
import { desk, type MerchantCall } from './desk.ts'
import { arrive, ARRIVED, cancel, CANCELLED, leaseOrders, PENDING, sign, SIGNED, tellOrder } from './orders.ts'
import { picture } from '../pictures/paths.ts'
import { placeOf, stores, tellStore } from './stores.ts'
import { plansOf, storeVehicles, tellVehicle } from './vehicles.ts'

/** Rows of pictures as forms send them, of one type and with nothing else in them. */
const picturesIn = (sent: unknown, type: number) =>
  (Array.isArray(sent) ? sent : []).map(one => ({ type, img: String((one as { img?: unknown })?.img ?? '') }))

const shop = keeper({
  of: stores,
  name: '门店',
  blank: {
    isHead: false,
    name: '',
    logoPath: '',
    linkMan: '',
    tel: '',
    areaID: 0,
    address: '',
    profile: '',
    salesTel: '',
  },
  // These values are laid over what the body sent, so nobody can write a store for another
  // company. The pictures are rebuilt on each save: a body without `pic` leaves none.
  own: (call: MerchantCall, before) => {
    const areaID = Number(call.body.areaID)
    // While the area stays the same the store keeps its coordinates; a new store or another area
    // gets a position from `placeOf`.
    const isThere = before?.areaID === areaID
    return {
      companyId: call.me.id,
      closed: false,
      pic: picturesIn(call.body.pic, 1),
      ...(isThere ? { latitude: before.latitude, longitude: before.longitude } : placeOf(call, areaID)),
    }
  },
  check: ({ name, linkMan, tel, areaID, address, isHead }, call) => {
    must(name.trim(), '请输入分店名称')
    must(isDistrict(areaID), '请选择省市区')
    must(address.trim(), '请输入详细地址')
    must(linkMan.trim(), '请输入联系人')
    must(isPhone(tel), '请输入正确的手机号')
    // The check runs before an edit is written, so the lookup still finds the old value. A head
    // store can't simply be unmarked, as the company would have none; marking another one does it,
    // through `saved`. A new store has no row yet and passes.
    const isOnlyHead = call.find(stores, call.body.id)?.isHead && !isHead
    must(!isOnlyHead, '请先把另一家门店设为总店')
  },
  tell: tellStore,
})
/** A new head store takes the place of the old one. */
function saved<Reply extends { data: unknown }>(call: MerchantCall, reply: Reply): Reply {
  // `add` and `edit` both answer with the record's id, which leads back to the stored row. This
  // must run after they have written it.
  const store = call.find(stores, reply.data)!
  if (store.isHead)
    for (const row of call.rows(stores)) if (row !== store && row.companyId === store.companyId) row.isHead = false
  return reply
}

const garage = keeper({
  of: storeVehicles,
  name: '车辆',
  blank: {
    ...{ storeId: 0, vehicleId: 0, mileage: '', putaway: true },
    ...{ buyRent: false, insurance: false, vehicleCondition: false, contractSign: false },
  },
  own: (call: MerchantCall, before) => {
    // The cast proves nothing about what was sent, so each plan is checked below. Anything but a
    // list counts as no plans.
    const plans = (Array.isArray(call.body.rant) ? call.body.rant : []) as RentPlan[]
    for (const { periods, deposit, monthly } of plans) {
      must(typeof monthly === 'number' && isMoney(monthly), '请完善租金方案的月租')
      must(Number.isInteger(periods) && periods > 0, '请完善租金方案的期数')
      // A plan may go without a deposit, so 0 passes here, while the rent has no such exception.
      must(deposit === 0 || (typeof deposit === 'number' && isMoney(deposit)), '请输入正确的押金')
    }
    return { companyId: call.me.id, pic: picturesIn(call.body.pic, 2), rant: plansOf(call, plans, before?.rant) }
  },
  check: ({ storeId, vehicleId, pic }, call) => {
    // `sees` refuses other merchants' stores and closed ones, so no vehicle can be put into
    // either.
    must(call.sees(call.find(stores, storeId)), '请选择上架店铺')
    must(call.find(models, vehicleId), '请选择上架车型')
    must(pic.length, '请上传车型图片')
  },
  // Without `putaway` in the body the list shows all of the merchant's vehicles, on the shelf or
  // off it.
  asked:
    ({ body }) =>
    row =>
      !body.putaway || !row.putaway, // 1 asks for what is off the shelf
  tell: (row, call) => tellVehicle(call, row),
})

export default desk(({ get, post }) => {
  post('/api/AppStoreInfo/StoreQueryPageList', shop.list)
  get('/api/AppStoreInfo/GetStoreDetail', shop.detail)
  get('/api/AppStoreInfo/GetIndexStoreDetail', call => {
    const theirs = call.rows(stores).filter(call.sees)
    // Closed stores are already filtered out; if no head store is left, the first open one stands
    // in.
    const store = theirs.find(({ isHead }) => isHead) ?? theirs[0]
    must(store, '还没有门店')
    const waiting = call.rows(leaseOrders).filter(row => call.sees(row) && row.orderStatus === PENDING)
    return status.ok({ ...tellStore(store), orderCount: waiting.length })
  })
  post('/api/AppStoreInfo/AddStoreInfo', (call: MerchantCall) => {
    must(call.me.type === 1, '只有总店账号可以新增门店')
    call.rows(storeVehicles) // each store that is there by then is given some: a new one has none
    return saved(call, shop.add(call))
  })
  post('/api/AppStoreInfo/UpdateStoreInfo', (call: MerchantCall) => saved(call, shop.edit(call)))
  post('/api/AppStoreInfo/DeleteStoreInfo', (call: MerchantCall) => {
    const store = shop.found(call)
    must(!store.isHead, '总店不能删除')
    must(!call.rows(storeVehicles).some(({ storeId }) => storeId === store.id), '该门店还有车辆，不能删除')
    // Finished and cancelled orders don't hold a store open. Orders spell the field `storId`,
    // vehicles `storeId`.
    const isOpen = [PENDING, ARRIVED, SIGNED] as number[]
    const busy = call.rows(leaseOrders).some(row => row.storId === store.id && isOpen.includes(row.orderStatus))
    must(!busy, '该门店还有未完结的订单，不能删除')
    // The row stays, because `tellOrder` looks up the store of old orders and needs to find it.
    store.closed = true
    return status.ok(1, '删除成功')
  })

  post('/api/AppStoreVehicle/GetVehicleList', garage.list)
  get('/api/AppStoreVehicle/GetVehicleDetail', garage.detail)
  post('/api/AppStoreVehicle/AddVehicle', garage.add)
  post('/api/AppStoreVehicle/UpdateVehicle', garage.edit)
  post('/api/AppStoreVehicle/SetVehiclePutaway', (call: MerchantCall) => {
    const vehicle = garage.found(call)
    // Only a literal true puts a vehicle on the shelf; 1 or 'true', which `taken` would accept,
    // takes it off.
    vehicle.putaway = call.body.putaway === true
    return status.ok(1, vehicle.putaway ? '上架成功' : '下架成功')
  })

  post('/api/AppStoreOrder/QueryPageList', call =>
    paged(call, call.rows(leaseOrders).filter(call.sees), row => tellOrder(call, row)),
  )
  post<{ id: number; orderStatus: number; remarks1?: string; remarks3?: string }>('/api/AppStoreOrder/Audit', call => {
    const { id, orderStatus, remarks1, remarks3 } = call.body
    const order = call.find(leaseOrders, id)
    must(order && call.sees(order), '该订单不存在')
    // This call knows two outcomes, cancelled and arrived; other states are refused below.
    if (orderStatus === CANCELLED) {
      cancel(order, String(remarks3 ?? ''), [PENDING, ARRIVED, SIGNED])
      return status.ok(1, '取消成功')
    }
    must(orderStatus === ARRIVED, '订单状态不正确')
    arrive(order, String(remarks1 ?? ''))
    // `arrive` must come first, since `sign` accepts only an order that has arrived.
    call.whenApproved(() => {
      // It may have been cancelled meanwhile.
      if (order.orderStatus === ARRIVED) sign(call, order, [picture.paper('车辆租赁合同', order.id)])
    })
    return status.ok(1, '操作成功')
  })
})
