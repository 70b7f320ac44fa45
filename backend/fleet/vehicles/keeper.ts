import { paged, status } from '../../replies.ts'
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

/** The vehicle that a record is for. Its id and its plate must speak of the same one. */
function named(
  call: StaffCall,
  { carId = call.body.car_id, carNumber = call.body.carnumber } = call.body,
): Car | string {
  if (!carNumber && !Number(carId)) return '车牌号不能为空'
  const car = Number(carId) ? carOf(call, carId) : call.rows(cars).find(each => each.carNumber === carNumber)
  if (!car || !carOf(call, car.id)) return '该车辆不存在或已被删除'
  return carNumber && car.carNumber !== carNumber ? '车牌号与车辆不一致，请重新选择车辆' : car
}

/** Takes what a record may hold from a body, as what it is: a typed amount must be a number. */
function taken<Fields extends object>(blank: Fields, body: Body): Partial<Fields> | string {
  const fields: Body = {}
  for (const [name, empty] of Object.entries(blank)) {
    const sent = body[name]
    if (sent === undefined) continue
    if (typeof empty === 'number') {
      fields[name] = Number(sent ?? 0)
      if (!Number.isFinite(fields[name])) return '请输入正确的数字'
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
  /** what is wrong with a record that is to be kept */
  problem?: (row: Omit<Kept, 'id'>, call: StaffCall, car: Car) => string | false | undefined
  /** what else is told about a record besides itself and its vehicle's names */
  shown?: (row: Kept, car: Car) => object
}

/** The calls that each kind of record has. Rows of vehicles that the caller may not see don't exist for them. */
export function keeper<Kept extends Row>({ of, name, blank, time, problem, shown }: Kind<Kept>) {
  const gone = () => status.refuse(`该${name}不存在或已被删除`)
  const found = (call: StaffCall, id: unknown) => {
    const row = call.find(of, id)
    return row && carOf(call, row.carId) ? row : undefined
  }
  const tell = (call: StaffCall, row: Kept) => {
    const car = call.find(cars, row.carId)!
    const { carNumber, fleetCompanyId } = car
    const names = { carNumber, companyId: companyOf(call, car), fleetId: fleetCompanyId, ...modelOf(call, car) }
    return { ...row, ...names, ...shown?.(row, car) }
  }
  const save = (call: StaffCall, car: Car, before: object) => {
    const fields = taken(blank, call.body)
    if (typeof fields === 'string') return fields
    const row = { ...before, ...fields, carId: car.id } as Omit<Kept, 'id'>
    return problem?.(row, call, car) || row
  }

  /** Empty filters leave everything; a vehicle's or driver's id says more than the name that comes with it. */
  function rows(call: StaffCall): Kept[] {
    const { carId, driverId, fleetId, companyId, status: state, fullName } = call.body
    const plate = String(call.body.carNumber ?? call.body.carnumber ?? '')
    return call
      .rows(of)
      .filter(row => {
        const car = carOf(call, row.carId)
        const { driverId: renter, fullName: name, status: own } = row as { driverId?: number } & Body
        return (
          car &&
          (Number(carId) ? car.id === Number(carId) : car.carNumber.includes(plate)) &&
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
    list: (call: StaffCall) => {
      const all = rows(call)
      return paged(call, all, row => tell(call, row))
    },
    detail: (call: StaffCall) => {
      const row = found(call, call.body.id)
      return row ? status.ok(tell(call, row)) : gone()
    },
    add: (call: StaffCall) => {
      const car = named(call)
      const row = typeof car === 'string' ? car : save(call, car, blank)
      if (typeof row === 'string') return status.refuse(row)
      return status.ok(call.add(of, id => ({ ...row, id }) as Kept).id, '新增成功')
    },
    edit: (call: StaffCall) => {
      const row = found(call, call.body.id)
      if (!row) return gone()
      const car = named(call, { carId: row.carId, ...call.body })
      const changed = typeof car === 'string' ? car : save(call, car, row)
      if (typeof changed === 'string') return status.refuse(changed)
      Object.assign(row, changed)
      return status.ok(row.id, '修改成功')
    },
    remove: (call: StaffCall) => {
      const row = found(call, call.body.id)
      if (!row) return gone()
      call.remove(of, each => each === row)
      return status.ok(1, '删除成功')
    },
  }
}

/** The first text whose rule is broken. */
export const broken = (...rules: [isBroken: boolean, text: string][]): string | undefined =>
  rules.find(([isBroken]) => isBroken)?.[1]
