import { holding } from '../../../src/utils/text.ts'
import { keeper } from '../../keeper.ts'
import { must, mustTell } from '../../replies.ts'
import type { Collection } from '../../world.ts'
import type { Eye, StaffCall } from '../organisation/desk.ts'
import { type Car, cars, companyOf, modelOf } from './cars.ts'

type Row = { id: number; carId: number }
type Body = Record<string, unknown>

export const carOf = (call: Eye, id: unknown): Car | undefined => {
  const car = call.find(cars, id)
  return car && call.sees({ companyId: companyOf(call, car) }) ? car : undefined
}
export function ownCar(call: Eye, id: unknown): Car {
  const car = carOf(call, id)
  must(car, '该车辆不存在或已被删除')
  return car
}

/** The vehicle that a record is for: all that is told of it must speak of the same one. */
function named(call: StaffCall, byPlate = false): Car {
  const { carId = call.body.car_id, carNumber = call.body.carnumber, companyId, fleetId } = call.body
  must(carNumber, '车牌号不能为空')
  const car = ownCar(call, call.rows(cars).find(each => each.carNumber === carNumber)?.id)
  const isOf = (id: number, told: unknown) => !Number(told) || Number(told) === id
  must(
    (byPlate ? isOf(car.id, carId) : Number(carId) === car.id) &&
      isOf(companyOf(call, car), companyId) &&
      isOf(car.fleetCompanyId, fleetId),
    '车牌号与车辆不一致，请重新选择车辆',
  )
  return car
}

/** Empty filters leave everything; a vehicle's or driver's id says more than the name that comes with it. */
function asked<Kept extends Row>(call: StaffCall): (row: Kept) => boolean {
  const { carId, driverId, fleetId, companyId, status: state, fullName } = call.body
  const isAsked = holding(String(call.body.carNumber ?? call.body.carnumber ?? ''))
  return row => {
    const car = call.find(cars, row.carId)!
    const { driverId: renter, fullName: name, status: own } = row as { driverId?: number } & Body
    return (
      (Number(carId) ? car.id === Number(carId) : isAsked(car.carNumber)) &&
      (!Number(fleetId) || car.fleetCompanyId === Number(fleetId)) &&
      (!Number(companyId) || companyOf(call, car) === Number(companyId)) &&
      (Number(driverId) ? renter === Number(driverId) : !fullName || String(name).includes(String(fullName))) &&
      (!state || own === String(state))
    )
  }
}

interface Kind<Kept extends Row> {
  of: Collection<Kept>
  name: string
  blank: Omit<Kept, 'id' | 'carId'>
  time: keyof Kept
  /** its form may know the plate alone */
  byPlate?: boolean
  check?: (row: Omit<Kept, 'id'>, call: StaffCall, car: Car) => void
  /** what else is told about a record besides itself and its vehicle's names */
  shown?: (row: Kept, car: Car) => object
}

/** Records of vehicles: they are whose the vehicle is, and are told with its names. */
export function ofVehicles<Kept extends Row>({ check, shown, byPlate, ...kind }: Kind<Kept>) {
  const tell = (row: Kept, call: StaffCall) => {
    const car = call.find(cars, row.carId)!
    const { carNumber, fleetCompanyId } = car
    const names = { carNumber, companyId: companyOf(call, car), fleetId: fleetCompanyId, ...modelOf(call, car) }
    return { ...row, ...names, ...shown?.(row, car) }
  }
  const book = keeper<Kept, StaffCall, 'carId'>({
    ...kind,
    own: call => ({ carId: named(call, byPlate).id }) as Pick<Kept, 'carId'>,
    whose: ({ carId }, call) => {
      const car = call.find(cars, carId)
      return car && { companyId: companyOf(call, car) }
    },
    asked,
    check: (row, call) => check?.(row, call, call.find(cars, (row as Kept).carId)!),
    tell,
  })
  /** Some deletes name the record's vehicle, too. */
  const removeOf = (name: string) => (call: StaffCall) => {
    const told = tell(book.found(call), call) as Body
    mustTell(call.body, { [name]: told[name] }, '车辆与记录不符，请刷新后重试')
    return book.remove(call)
  }
  return { ...book, removeOf }
}
