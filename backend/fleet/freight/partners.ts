/*
 * Keeps whom and what the freight desk works with: customers, common addresses, and which driver
 * takes which car. Customers and addresses are shared by a group of companies, so their requests
 * run through forGroup, which widens what the caller sees to the group's rows, and new rows are
 * stamped with the same group. Bindings of drivers to cars follow the caller's ordinary rights.
 * unitOf and driverWithCar hand customers and drivers to code that works without a staff call.
 */
import type { CommonAddress, CooperationUnit, DriverCarBinding } from '../../../src/freight/api/partners.ts'
import { sharesOf } from '../../../src/freight/api/sums.ts'
import { sum } from '../../../src/utils/money.ts'
import { holding } from '../../../src/utils/text.ts'
import { keeper } from '../../keeper.ts'
import { must, paged, status } from '../../replies.ts'
import { collection, type World } from '../../world.ts'
import { contracts, holdsCar, seesCar } from '../contracts/contracts.ts'
import { customers, seesCustomer } from '../contracts/customers.ts'
import { desk, type Eye, type StaffCall } from '../organisation/desk.ts'
import { cars, groupOf } from '../vehicles/cars.ts'
import { places } from './places.ts'
import { driverCars } from './rows.ts'

/** Customers and addresses are the whole group's. */
type OfGroup = { companyId: number }
const forGroup =
  <Reply>(handle: (call: StaffCall) => Reply) =>
  (call: StaffCall): Reply => {
    const group = groupOf(call, call.me.companyId)
    // The call is copied with another sees, so the keepers' own checks work for the group without
    // knowing of it, and the original call stays as it was.
    return handle({ ...call, sees: row => row?.companyId === group })
  }
/**
 * Must give the same company as the sees in forGroup; a row stamped with the staff member's own
 * company could vanish from the list right after being added.
 */
const own = (call: StaffCall) => ({ companyId: groupOf(call, call.me.companyId) })

/**
 * The rows at the start, with ids from 31 on. The proportion is text, the company's share before
 * the driver's, and the two add up to 100.
 */
export const units = collection<CooperationUnit & OfGroup>('id', () =>
  [
    ['粤港鲜达冷链', '20/80', '何佩琪', '13600020031', '深圳市龙岗区平湖街道平安大道8号'],
    ['顺邦家居（佛山）', '15/85', '梁耀祖', '13600020032', '佛山市顺德区乐从镇家具大道'],
    ['鹏湾跨境电商供应链管理（深圳前海）有限公司', '60/40', '蒋雨桐', '13600020033', ''],
    ['岭南建材批发市场', '25/75', '区志明', '020-86310034', '广州市白云区石井街道石沙路'],
    ['东江电子', '30/70', '黎嘉怡', '13600020035', '东莞市寮步镇松山湖大道'],
    ['优果配', '33.3/66.7', '莫小燕', '13600020036', ''],
  ].map(([name, proportion, contacts, contactsTel, addressContacts], index) => ({
    ...{ id: 31 + index, companyId: 1, name: name!, proportion: proportion! },
    ...{ contacts: contacts!, contactsTel: contactsTel!, addressContacts: addressContacts! },
  })),
)
/** A customer of the group's, who may be nobody. */
export function unitOf(world: World, companyId: number, id: unknown): CooperationUnit | undefined {
  // Zero, an empty string, a missing id and text that is no number all mean that there is no
  // customer, which is not an error.
  if (!Number(id)) return undefined
  const unit = world.find(units, id)
  // A customer of another group gets the same answer as one that doesn't exist.
  must(unit?.companyId === groupOf(world, companyId), '该合作单位不存在或已被删除')
  return unit
}
const unitBook = keeper({
  of: units,
  name: '合作单位',
  blank: { name: '', proportion: '', contacts: '', contactsTel: '', addressContacts: '' },
  own,
  asked:
    ({ body }) =>
    ({ name }) =>
      holding(String(body.name ?? ''))(name),
  check({ name, proportion, contacts, contactsTel }, { body }) {
    must(name.trim(), '合作单位不能为空')
    must(contacts.trim(), '联系人不能为空')
    must(contactsTel.trim(), '联系方式不能为空')
    const shares = sharesOf(proportion)
    // Both are needed: 120/-20 also adds up to 100. Fractions are fine, as in 33.3/66.7.
    must(shares.every(share => share >= 0) && sum(shares).equals(100), '公司分成和司机分成之和必须为100')
    const [company, driver] = shares
    // The client may send the two shares once more as separate numbers. If it does, they must
    // agree with the text: 20/80 goes with 20 and 80. One that is left out counts as agreeing.
    must(
      Number(body.proportiongs ?? company) === company && Number(body.proportionsj ?? driver) === driver,
      '分成比例有误',
    )
  },
})

export const addresses = collection<CommonAddress & OfGroup>('id', () =>
  places.slice(0, 9).map((place, index) => ({
    ...{ id: 61 + index, companyId: 1, number: 0, chooseAddress: true, ...place },
    tag: ['装货地', '卸货地', '装货地', '卸货地', '月台', ''][index % 6]!,
    // one that was typed by hand: nobody knows where it lies
    ...(index === 5 && { latitude: '', longitude: '', chooseAddress: false }),
  })),
)
const addressBook = keeper({
  of: addresses,
  name: '地址',
  blank: {
    ...{ number: 0, province: '', city: '', district: '', address: '', addrName: '', tag: '' },
    ...{ latitude: '', longitude: '', contacts: '', contactsTel: '', chooseAddress: false },
  },
  own,
  asked({ body }) {
    const { tag, keyword } = body as { tag?: string; keyword?: string }
    const isSought = holding(keyword ?? '')
    // The tag must match exactly, while the keyword may be in any one of the texts. Province, city
    // and district are joined, so a keyword that runs across them is found too.
    return row =>
      (!tag || row.tag === tag) &&
      [row.address, row.addrName, row.province + row.city + row.district, row.contacts, row.contactsTel].some(isSought)
  },
  check({ province, address }) {
    must(province, '请选择省市区')
    must(address.trim(), '请输入详细地址')
  },
})

function tellBinding(world: World, row: { id: number; driverId: number; carId: number }): DriverCarBinding {
  // If the customer or the car is gone, the texts are empty and the binding can still be told.
  const { fullName = '', phone = '' } = world.find(customers, row.driverId) ?? {}
  return { ...row, fullName, phone, carNumber: world.find(cars, row.carId)?.carNumber ?? '' }
}
/**
 * The driver decides whether a binding is seen; the car isn't asked about.
 */
const seenBindings = (call: Eye): DriverCarBinding[] =>
  call
    .rows(driverCars)
    .filter(({ driverId }) => seesCustomer(call, call.find(customers, driverId)))
    .map(row => tellBinding(call, row))

/** Somebody who drives for the company, with the car that they take: the one bound to them, or the one that they rent. */
export function driverWithCar(world: World, driverId: number) {
  // A bound car comes before a rented one, and 0 means that there is neither; the car number is
  // then empty.
  const carId =
    world.rows(driverCars).find(row => row.driverId === driverId)?.carId ??
    world.rows(contracts).find(row => row.customerId === driverId && holdsCar(row))?.carId ??
    0
  // tellBinding is used only for its lookups. The id of 0 just completes the row and is not passed
  // on.
  const { fullName, phone, carNumber } = tellBinding(world, { id: 0, driverId, carId })
  return { driverId, fullName, phone, carId, carNumber }
}

export default desk(({ post }) => {
  post('/api/AppCooperationUnits/QueryPageList', forGroup(unitBook.list))
  post('/api/AppCooperationUnits/InsertCommaddressInfo', forGroup(unitBook.add))
  post('/api/AppCooperationUnits/UpdatedCommaddressInfo', forGroup(unitBook.edit))
  post('/api/AppCooperationUnits/Delete', forGroup(unitBook.remove))
  post(
    '/api/AppCommon/GetCooperationUnitsList',
    forGroup(call => status.ok(unitBook.rows(call).map(({ id, name, proportion }) => ({ id, name, proportion })))),
  )

  post('/api/AppCommaddress/GetAddressList', forGroup(addressBook.list))
  post(
    '/api/AppCommaddress/InsertCommaddressInfo',
    forGroup(call => {
      // The body comes as a list here. Its first entry is taken out and put in place of the body,
      // since the keeper expects a plain object.
      const [body] = call.body as unknown as Record<string, unknown>[]
      must(body, '请输入详细地址')
      return addressBook.add({ ...call, body })
    }),
  )
  post('/api/AppCommaddress/UpdatedCommaddressInfo', forGroup(addressBook.edit))
  post('/api/AppCommaddress/Delete', forGroup(addressBook.remove))

  post<{ keywords?: string }>('/api/AppDriverCar/GetDriverCarList', call => {
    const isSought = holding(call.body.keywords ?? '')
    return paged(
      call,
      seenBindings(call).filter(row => [row.fullName, row.carNumber, row.phone].some(isSought)),
    )
  })
  post<DriverCarBinding>('/api/AppDriverCar/BindDriverCarInfo', call => {
    // A missing id becomes NaN, which counts as none just like 0, so the request then adds a
    // binding instead of changing one.
    const [id, driverId, carId] = [call.body.id, call.body.driverId, call.body.carId].map(Number) as [
      number,
      number,
      number,
    ]
    must(seesCustomer(call, call.find(customers, driverId)), '司机不能为空')
    must(seesCar(call, call.find(cars, carId)), '车牌号不能为空')
    const { fullName, carNumber } = tellBinding(call, { id, driverId, carId })
    // The names that the user saw must still belong to these ids; otherwise the choice was made on
    // old data.
    must(call.body.fullName === fullName && call.body.carNumber === carNumber, '司机或车辆信息已变化，请重新选择')
    const kept = seenBindings(call)
    must(!id || kept.some(row => row.id === id), '该司机车辆不存在或已被删除')
    // A driver has one binding at most. The row being changed is left out of the comparison, so
    // that it can keep its driver and get another car. Nothing here stops two drivers from sharing
    // a car.
    must(!kept.some(row => row.driverId === driverId && row.id !== id), '该司机已绑定车辆')
    // A change writes into the row that is there and keeps its id; only a new binding gets the
    // next one.
    if (id) Object.assign(call.find(driverCars, id)!, { driverId, carId })
    else call.add(driverCars, next => ({ id: next, driverId, carId }))
    return status.ok(1, id ? '修改成功' : '绑定成功')
  })
  post<{ id: number }>('/api/AppDriverCar/Delete', call => {
    const row = seenBindings(call).find(({ id }) => id === Number(call.body.id))
    must(row, '该司机车辆不存在或已被删除')
    call.remove(driverCars, ({ id }) => id === row.id)
    return status.ok(1, '删除成功')
  })
  // Bindings whose car can't be found have an empty number and are left out, so each driver
  // offered here comes with a car.
  post<{ fullName?: string }>('/api/AppCargo/GetAllsj', call =>
    status.ok(seenBindings(call).filter(({ carNumber }) => carNumber)),
  )
})
