/*
 * Answers the calls about a shop's customers and cars: lists to pick from, details, adding and
 * editing. Adding and editing both go through `read`, which builds a checked car and customer
 * before anything is stored. The other calls go by `sees`, which keeps an account to its own
 * company, and give null for a detail it may not see. A car hangs on its customer by
 * `customersId`, so lists join the two before they search.
 */
import { isPhone } from '../../../src/utils/text.ts'
import type { CustomerRow, SentCustomerCar, ShopCar, ShopCustomer } from '../../../src/maintenance/api/cars.ts'
import { taken } from '../../keeper.ts'
import { must, paged, status } from '../../replies.ts'
import type { World } from '../../world.ts'
import { speaksOf } from '../asked.ts'
import { desk, type ShopCall } from '../desk.ts'
import { creditOf } from '../money/paying.ts'
import { colleague, namesOf } from '../people/staff.ts'
import {
  blankCar,
  blankCustomer,
  cars,
  customers,
  isAbout,
  modelNames,
  pickedCar,
  type Car,
  type Customer,
} from './cars.ts'

const tellCustomer = (world: World, customer: Customer): ShopCustomer => ({
  ...customer,
  serviceUserName: namesOf(world, customer.serviceUser),
  ...creditOf(world, customer.id),
})
/**
 * Shows the model without its maker: for the brand 甲汽车 the maker is 甲, and 甲A1 becomes A1. Only
 * the first occurrence is cut.
 */
function tellCar(world: World, car: Car): ShopCar {
  const names = modelNames(world, car)
  const maker = names.brandName.replace('汽车', '')
  return { ...car, ...names, carModelName: names.modeName.replace(maker, '') }
}

type Sent = ShopCall<Partial<SentCustomerCar> & { customersId?: number }>

/** What a form has sent, as a car and its customer, both checked. */
function read(call: Sent, car?: Car, customer?: Customer) {
  const sent = call.body as Record<string, unknown>
  // Later spreads win: what `taken` yields goes over the stored record, and that over the blanks.
  // The result is a new object, so the stored one stays untouched while the checks run.
  const newCar = { ...blankCar, ...car, ...taken(blankCar, sent) }
  const newCustomer = { ...blankCustomer, ...customer, ...taken(blankCustomer, sent) }
  // Has to come before the search for a twin, which compares plates exactly: ' ab12 ' and 'AB12'
  // are the same car.
  newCar.carNumber = newCar.carNumber.trim().toUpperCase()
  must(newCar.carNumber, '车牌号不能为空')
  must(newCustomer.customName.trim(), '客户名称不能为空')
  must(newCustomer.phone, '手机号不能为空')
  must(isPhone(newCustomer.phone), '请输入正确的手机号')
  // The car being edited is left out by identity, or saving it with its plate unchanged would
  // clash with itself. The same plate in another shop is no obstacle.
  const twin = call.rows(cars).find(row => call.sees(row) && row !== car && row.carNumber === newCar.carNumber)
  must(!twin, `车牌号${newCar.carNumber}已存在`)
  // 0 means nobody is assigned, so only a chosen colleague is checked.
  if (newCustomer.serviceUser) colleague(call, call.me.companyId, newCustomer.serviceUser, '')
  return { newCar, newCustomer }
}

export default desk(({ post }) => {
  post<{ customName?: string; keyword?: string }>('/api/CommonApp/GetCustomersCarXl', call => {
    const { body, rows, sees } = call
    // Joined with the customer first, as `isAbout` also looks at name and phone.
    const theirs = rows(cars).flatMap(row => (sees(row) ? [pickedCar(call, row)] : []))
    return paged(
      call,
      theirs.filter(row => isAbout(body.customName || body.keyword, row)).sort((a, b) => b.id - a.id),
    )
  })

  post<{ customersId?: number }>('/api/CommonApp/GetCustomersDetailById', call => {
    const customer = call.find(customers, call.body.customersId)
    return status.ok(call.sees(customer) ? tellCustomer(call, customer!) : null)
  })

  /** The latest customers first, each car a row. */
  post<{ customName?: string }>('/api/AppShopCustomersCar/QueryMeetCarinfoList', call => {
    const { body, rows, sees } = call
    const found = rows(customers)
      .filter(sees)
      .sort((a, b) => b.id - a.id)
      .flatMap((customer): CustomerRow[] => {
        const { id, customName, phone } = customer
        const theirs = rows(cars).flatMap(car => (car.customersId === id ? [pickedCar(call, car)] : []))
        const row = { id, customName, phone }
        // A customer with cars shows only the matching ones, and drops out if none match. Only a
        // customer without cars gets a row of their own, with null as the car's id.
        return theirs.length
          ? theirs
              .filter(car => isAbout(body.customName, car))
              .map(({ id: customersCarId, carNumber, modeName }) => ({ ...row, customersCarId, carNumber, modeName }))
          : speaksOf(body.customName, customName, phone)
            ? [{ ...row, customersCarId: null, carNumber: '', modeName: '' }]
            : []
      })
    return paged(call, found)
  })

  post<{ customersId?: number; customersCarId?: number }>('/api/AppShopCustomersCar/GetDetail', call => {
    const { find, sees, body } = call
    const car = find(cars, body.customersCarId)
    // Without a customer id, the owner of the car is taken.
    const customer = find(customers, body.customersId ?? car?.customersId)
    return status.ok({
      carInfo: sees(car) ? tellCar(call, car!) : null,
      customersInfo: sees(customer) ? tellCustomer(call, customer!) : null,
      carImg: sees(car) ? car!.carImg : '',
      img: sees(customer) ? customer!.img : '',
    })
  })

  post<SentCustomerCar>('/api/AppShopCustomersCar/Add', call => {
    const { newCar, newCustomer } = read(call)
    const { companyId } = call.me
    const { customName, phone } = newCustomer
    // Another car of somebody they know: one customer has one account.
    const known = call
      .rows(customers)
      .find(row => call.sees(row) && row.phone === phone && row.customName === customName)
    // For a known customer only the car is added; other customer details sent along don't change
    // the stored record.
    const { id: customersId } = known ?? call.add(customers, id => ({ ...newCustomer, id, companyId }))
    return status.ok(call.add(cars, id => ({ ...newCar, id, companyId, customersId })).id, '新增成功')
  })

  post<SentCustomerCar & { customersId: number }>('/api/AppShopCustomersCar/Edit', call => {
    const { find, sees, body, me } = call
    const customer = find(customers, body.customersId)
    must(sees(customer), '该客户不存在或已被删除')
    const car = find(cars, body.customerCarId)
    // No car id means the customer gets a further car. A given one must belong to this very
    // customer, which also rules out cars of other shops.
    must(!body.customerCarId || car?.customersId === customer!.id, '该车辆不存在或已被删除')
    const { newCar, newCustomer } = read(call, car, customer)
    // Changes the stored records in place, after `read` has accepted both, so a refused form
    // leaves customer and car as they were.
    Object.assign(customer!, newCustomer)
    if (car) Object.assign(car, newCar)
    else call.add(cars, id => ({ ...newCar, id, companyId: me.companyId, customersId: customer!.id }))
    return status.ok(customer!.id, '修改成功')
  })
})
