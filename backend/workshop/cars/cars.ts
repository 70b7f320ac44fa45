/*
 * Holds the workshops' customers and cars, with their start data, and joins them for lists and
 * orders. The cars are seeded from the customers, and these from firms, user accounts and a list
 * of names, so order and ids in one seed matter to the next. `pickedCar` puts a car together with
 * its owner and the names from `modelNames`, and `isAbout` searches that joined form.
 */
import type { CarFields, CarModelNames, CustomerFields, PickedCar } from '../../../src/maintenance/api/cars.ts'
import { brands } from '../../catalogue/brands.ts'
import { models, series } from '../../catalogue/cars.ts'
import { users } from '../../catalogue/users.ts'
import { picture } from '../../pictures/paths.ts'
import { random } from '../../random.ts'
import { dayFromNow } from '../../time.ts'
import { collection, type World } from '../../world.ts'
import { speaksOf } from '../asked.ts'

/** The workshop's photos are kept as paths without a "/" in front, joined with ",". */
export const photos = (...paths: string[]) => paths.map(path => path.slice(1)).join(',')

export interface Customer extends CustomerFields {
  id: number
  companyId: number
  img: string
}
export interface Car extends CarFields {
  id: number
  companyId: number
  customersId: number
  carImg: string
}

/**
 * Start values that seeds and forms lay their own fields over. The type leaves out id and company,
 * so whoever creates a customer has to supply them.
 */
export const blankCustomer: Omit<Customer, 'id' | 'companyId'> = {
  ...{ customType: 0, customName: '', phone: '', gender: 0, otherTel: '', birthday: '', img: '' },
  ...{ vipType: 0, customerSource: 0, addType: 0, customerPreference: '', drivingNumber: '', expDrivingTime: '' },
  ...{ visitType: 0, introducerType: 0, introducer: '', introduceTime: '', serviceUser: 0 },
  ...{ qT_Gsglf: null, qT_Pjglf: null, qT_Isgz: true, qT_Gzed: 0 },
  ...{ kP_Kptt: '', kP_Nsrsbh: '', kP_Khyh: '', kP_Gsdz: '', kP_Gssjh: '', kP_Yhzh: '' },
}
/**
 * A `modelId` of 0 stands for an unknown model, for which `modelNames` gives empty names.
 */
export const blankCar: Omit<Car, 'id' | 'companyId' | 'customersId'> = {
  ...{ carNumber: '', vin: '', engineNO: '', carGradeId: 0, carStats: 0, useType: 0, carType: 0, carGroupId: 0 },
  ...{ carCategory: 0, modelId: 0, repairerUser: '', repairerTel: '', nowMileage: null, maintainMileage: null },
  ...{ maintainTime: '', nsTime: '', jqExpTime: '', jqInsurance: 0, syExpTime: '', syInsurance: 0, carImg: '' },
}

/** Firms that may pay later, up to so much, and their cars. The last one has sent none yet. */
const firms =
  '鹏程绿运车队 20000 5|顺联城配 10000 4|捷运冷链 8000 3|南山生鲜配送 5000 3|粤港快运 3000 2|万家搬迁 0 2|广通建材 0 2|新港供应链 15000 0'
    .split('|')
    .map(line => line.split(' ') as [string, string, string])
/**
 * Keyed by company id. `Object.entries` hands the keys back as text, hence the `Number` where they
 * are used.
 */
const others: Record<number, string[]> = {
  2: '刘德胜 许金凤 庄耀东 邱少华 曾振宇 顺达速运 尤玉梅 范永福 江国华 柯海燕'.split(' '),
  3: '钟伟明 姚丽娟 谭志强 卓家豪 黎文辉 龙岗同城货运 苗春兰 殷建民 康秀英 管德海'.split(' '),
  4: ['邵立群', '季永康'],
}

/** Ids of customers, cars, orders and so on begin at numbers of their own: one can't stand for the other. */
export const customers = collection<Customer>('id', ({ rows }) => {
  // Accounts without a full name are passed over, and so are those whose nickname contains 维修 or
  // 车管.
  const people = rows(users).filter(({ fullName, wxnickName }) => fullName && !/维修|车管/.test(wxnickName))
  const chance = random('workshop customers')
  // Makes eleven digits: 13, one more digit and a number of eight.
  const phone = () => `13${chance.whole(5, 9)}${chance.whole(10_000_000, 99_999_999)}`
  // The firms have to stay in front, because the cars' seed finds a firm's number of cars by the
  // customer's position. Of the people, the first and every fifth after that get a limit of 1000,
  // the others 0.
  const known: Pick<Customer, 'companyId' | 'customName' | 'phone' | 'customType' | 'qT_Gzed' | 'gender'>[] = [
    ...firms.map(([customName, limit]) => ({
      ...{ companyId: 1, customName, phone: phone(), customType: 2, qT_Gzed: Number(limit), gender: 0 },
    })),
    ...people.map(({ fullName, tel, wxgender }, index) => ({
      ...{ companyId: 1, customName: fullName, phone: tel, customType: 1, gender: wxgender === 2 ? 1 : 0 },
      qT_Gzed: index % 5 ? 0 : 1000,
    })),
    ...Object.entries(others).flatMap(([companyId, names]) =>
      names.map(customName => ({
        ...{ companyId: Number(companyId), customName, phone: phone(), customType: 1, gender: 0, qT_Gzed: 500 },
      })),
    ),
  ]
  // A limit above 1000 sets `vipType`: a firm with 3000 gets 1, a person with exactly 1000 gets 0.
  // Index 8 is the first row after the eight firms.
  return known.map((row, index) => ({
    ...blankCustomer,
    id: 301 + index,
    ...row,
    vipType: row.qT_Gzed > 1000 ? 1 : 0,
    visitType: 1,
    customerPreference: index === 8 ? '不喜欢等，提前打电话' : '',
    img: index === 8 ? photos(picture.person(9)) : '',
  }))
})

/**
 * Ten letters to match the `index % 10` below; with fewer, some plates would contain "undefined".
 */
const plates = 'ABCDEFGHJK'
export const cars = collection<Car>('id', ({ rows }) => {
  const chance = random('workshop cars')
  const kinds = rows(models)
  // Repeats each customer once per car. Customer 301 is the first firm and appears five times, 308
  // has a count of 0 and doesn't appear, and from 309 on there is no firm, so each gets one car.
  const owned = rows(customers).flatMap(customer =>
    Array.from({ length: Number(firms[customer.id - 301]?.[2] ?? 1) }, () => customer),
  )
  const known = owned.map((customer, index): Car => {
    const id = 501 + index
    const isFirm = customer.customType === 2
    // one in twelve came without papers: nobody knows its model
    const model = index % 12 === 11 ? undefined : chance.pick(kinds)
    const nowMileage = chance.whole(8, 160) * 1000 + chance.whole(0, 999)
    // `maintainMileage` is the mileage rounded up to a full ten thousand: 23,450 gives 30,000,
    // while 20,000 stays as it is. Photos need a known model, and every third car goes without.
    return {
      ...blankCar,
      id,
      companyId: customer.companyId,
      customersId: customer.id,
      carNumber: `粤BD${plates[index % 10]}${chance.whole(1000, 9999)}`,
      vin: `LZVE${chance.whole(1000, 9999)}${plates[index % 10]}N${String(100_000 + id * 37).slice(-6)}X`,
      engineNO: `TZ${chance.whole(100_000, 999_999)}`,
      carGradeId: 1 + (index % 3),
      carStats: isFirm ? 2 : 1,
      useType: 2,
      modelId: model?.carID ?? 0,
      repairerUser: isFirm ? chance.pick(['陈师傅', '老周', '小吴']) : customer.customName,
      repairerTel: customer.phone,
      nowMileage,
      maintainMileage: Math.ceil(nowMileage / 10_000) * 10_000,
      maintainTime: dayFromNow(chance.whole(-10, 120)),
      nsTime: dayFromNow(chance.whole(-5, 360)),
      jqExpTime: dayFromNow(chance.whole(5, 360)),
      syExpTime: dayFromNow(chance.whole(5, 360)),
      carImg: model && index % 3 ? photos(picture.car(model.kind, model.seriesID), picture.paper('行驶证', id)) : '',
    }
  })
  // bought yesterday: it is looked over before it gets its plate
  const { customersId, repairerUser, repairerTel } = known[5]!
  const fresh = { carStats: 2, useType: 2, modelId: kinds[0]!.carID, nowMileage: 36, vin: 'LZVE0001NN100001X' }
  // Takes the id after the last car. Its owner is that of `known[5]`, the second firm, since the
  // first firm's five cars fill the places 0 to 4.
  const isNew = { id: 501 + known.length, companyId: 1, customersId, repairerUser, repairerTel }
  return [...known, { ...blankCar, ...fresh, ...isNew }]
})

const tyres = { fronttiresize: '185R14C', reartiresize: '185R14C' }
/**
 * A car whose model isn't found gets empty names and a price of 0, so lists can still show it.
 */
export function modelNames({ find }: World, { modelId }: Pick<Car, 'modelId'>): CarModelNames & { price: number } {
  const model = find(models, modelId)
  if (!model)
    return {
      brandName: '',
      seriesName: '',
      modeName: '',
      model_year: '',
      fronttiresize: '',
      reartiresize: '',
      price: 0,
    }
  // The year is the four digits right before 款, so 2021款 gives 2021; a name without them gives an
  // empty year. The tyre sizes are the same for all models.
  return {
    brandName: find(brands, model.brandID)!.brandName,
    seriesName: find(series, model.seriesID)!.seriesName,
    modeName: model.carName,
    model_year: /\d{4}(?=款)/.exec(model.carName)?.[0] ?? '',
    ...tyres,
    price: model.minCompanyPrice,
  }
}

/** A car with its customer, as all lists and orders name them. */
export function pickedCar(world: World, car: Car): PickedCar {
  const { id, customersId, carNumber, vin } = car
  // Each car needs an existing customer: without one, this line throws and the whole list fails
  // with it.
  const { customName, phone, vipType } = world.find(customers, customersId)!
  // Takes the price off, so that it doesn't travel along with the names.
  const { price: _, ...names } = modelNames(world, car)
  return { id, customersId, carNumber, vin, customName, phone, vipType, ...names }
}
/**
 * Needs the id of an existing car; an unknown one throws inside `pickedCar`.
 */
export const carById = (world: World, id: number): PickedCar => pickedCar(world, world.find(cars, id)!)

/** by plate, name, phone or VIN */
export const isAbout = (word: unknown, { carNumber, customName, phone, vin }: PickedCar): boolean =>
  speaksOf(word, carNumber, customName, phone, vin)
