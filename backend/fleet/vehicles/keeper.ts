import { holding } from '../../../src/utils/text.ts'
import { must, paged, status } from '../../replies.ts'
import type { Call } from '../../routes.ts'
import type { Collection } from '../../world.ts'
import type { Desk, Eye } from '../organisation/desk.ts'
import { cars, type Car } from './cars.ts'
import { companyOf, modelOf } from './file.ts'

type Row = { id: number; carId: number }
type Body = Record<string, unknown>
export type StaffCall<Sent = Body> = Call<Sent> & Desk

export const carOf = (call: Eye, id: unknown): Car | undefined => {
  const car = call.find(cars, id)
  return car && call.sees({ companyId: companyOf(call, car) }) ? car : undefined
}
export function ownCar(call: Eye, id: unknown): Car {
  const car = carOf(call, id)
  must(car, '该车辆不存在或已被删除')
  return car
}

/** The vehicle that a record is for. Its id and its plate must speak of the same one. */
function named(call: StaffCall, { carId = call.body.car_id, carNumber = call.body.carnumber } = call.body): Car {
  must(carNumber || Number(carId), '车牌号不能为空')
  const car = ownCar(call, Number(carId) ? carId : call.rows(cars).find(each => each.carNumber === carNumber)?.id)
  must(!carNumber || car.carNumber === carNumber, '车牌号与车辆不一致，请重新选择车辆')
  return car
}

/** Takes what a record may hold from a body, as what it is: a typed amount must be a number. */
function taken<Fields extends object>(blank: Fields, body: Body): Partial<Fields> {
  const fields: Body = {}
  for (const [name, empty] of Object.entries(blank)) {
    const sent = body[name]
    if (sent === undefined) continue
    if (typeof empty === 'number') {
      fields[name] = Number(sent ?? 0)
      must(Number.isFinite(fields[name]), '请输入正确的数字')
    } else if (typeof empty === 'boolean') fields[name] = [true, 1, '1', 'true'].includes(sent as never)
    else if (Array.isArray(empty)) fields[name] = Array.isArray(sent) ? sent : []
    else fields[name] = sent === null ? '' : String(sent)
  }
  return fields as Partial<Fields>
}

interface Kind<Kept extends Row> {
  of: Collection<Kept>
  /** what it is called when it isn't there */
  name: string
  /** a new record's fields; nothing else is taken from a body */
  blank: Omit<Kept, 'id' | 'carId'>
  /** lists begin with the latest */
  time: keyof Kept
  /** refuses a record that can't be kept */
  check?: (row: Omit<Kept, 'id'>, call: StaffCall, car: Car) => void
  /** what else is told about a record besides itself and its vehicle's names */
  shown?: (row: Kept, car: Car) => object
}

/** The calls that each kind of record has. Rows of vehicles that the caller may not see don't exist for them. */
export function keeper<Kept extends Row>({ of, name, blank, time, check, shown }: Kind<Kept>) {
  const found = (call: StaffCall, id = call.body.id) => {
    const row = call.find(of, id)
    must(row && carOf(call, row.carId), `该${name}不存在或已被删除`)
    return row
  }
  const tell = (call: StaffCall, row: Kept) => {
    const car = call.find(cars, row.carId)!
    const { carNumber, fleetCompanyId } = car
    const names = { carNumber, companyId: companyOf(call, car), fleetId: fleetCompanyId, ...modelOf(call, car) }
    return { ...row, ...names, ...shown?.(row, car) }
  }
  /** what a call would keep, checked */
  const draft = (call: StaffCall, before: Partial<Kept> & object = blank as Partial<Kept>) => {
    const car = named(call, { carId: before.carId, ...call.body })
    const row = { ...before, ...taken(blank, call.body), carId: car.id } as Omit<Kept, 'id'>
    check?.(row, call, car)
    return row
  }

  /** Empty filters leave everything; a vehicle's or driver's id says more than the name that comes with it. */
  function rows(call: StaffCall): Kept[] {
    const { carId, driverId, fleetId, companyId, status: state, fullName } = call.body
    const isAsked = holding(String(call.body.carNumber ?? call.body.carnumber ?? ''))
    return call
      .rows(of)
      .filter(row => {
        const car = carOf(call, row.carId)
        const { driverId: renter, fullName: name, status: own } = row as { driverId?: number } & Body
        return (
          car &&
          (Number(carId) ? car.id === Number(carId) : isAsked(car.carNumber)) &&
          (!Number(fleetId) || car.fleetCompanyId === Number(fleetId)) &&
          (!Number(companyId) || companyOf(call, car) === Number(companyId)) &&
          (Number(driverId) ? renter === Number(driverId) : !fullName || String(name).includes(String(fullName))) &&
          (!state || own === String(state))
        )
      })
      .sort((a, b) => String(b[time]).localeCompare(String(a[time])) || b.id - a.id)
  }

  return {
    found,
    rows,
    draft,
    list: (call: StaffCall) => paged(call, rows(call), row => tell(call, row)),
    detail: (call: StaffCall) => status.ok(tell(call, found(call))),
    add: (call: StaffCall) => {
      const row = draft(call)
      return status.ok(call.add(of, id => ({ ...row, id }) as Kept).id, '新增成功')
    },
    edit: (call: StaffCall) => {
      const row = found(call)
      Object.assign(row, draft(call, row))
      return status.ok(row.id, '修改成功')
    },
    remove: (call: StaffCall) => {
      const row = found(call)
      call.remove(of, each => each === row)
      return status.ok(1, '删除成功')
    },
  }
}
