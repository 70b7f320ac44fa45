/*
 * Staff manage the fleet's vehicles through these calls: they list them, read one whole file, add,
 * edit and delete, and see due dates and daily mileage. A request body passes through written,
 * which checks it and fills gaps from the stored vehicle before Add or Edit saves anything.
 * Status, renter and device are not read from the vehicle alone but worked out from leases,
 * records and devices at each call. Calls that name a vehicle by id go through ownCar first, so
 * one outside the caller's companies is refused like a missing one.
 */
import type { Vehicle, VehicleRow } from '../../../src/qm/api/vehicles.ts'
import { holding } from '../../../src/utils/text.ts'
import { must, mustTell, paged, status } from '../../replies.ts'
import { DAY, now, today } from '../../time.ts'
import { kmOn } from '../devices/drives.ts'
import { deviceOf } from '../devices/register.ts'
import { fleets } from '../organisation/companies.ts'
import { desk, type StaffCall } from '../organisation/desk.ts'
import { dictionary } from '../organisation/dictionary.ts'
import { type Car, cars, companyOf, fleetModels, modelOf } from './cars.ts'
import { fileOf, isActive, RENTED, statusOf } from './file.ts'
import { ownCar } from './keeper.ts'
import { leaseOf } from '../contracts/leases.ts'
import { dueInspections, duePolicies, seenCars } from './lists.ts'
import {
  accidents,
  certificates,
  disposals,
  inspections,
  policies,
  recoveries,
  repairs,
  violations,
} from './records.ts'

/**
 * Part days are dropped, so a day and a half counts as 1, and a time still ahead counts as 0
 * instead of a negative number.
 */
const daysSince = (time: string) => Math.max(0, Math.floor((Date.now() - Date.parse(time)) / DAY))

/**
 * The lease decides half the row: with one, idleDay is 0 and the renter's fields are filled;
 * without one they are blank and the idle days count from idleFrom.
 */
function rowOf(call: StaffCall<unknown>, car: Car): VehicleRow {
  const { id, carNumber, mileagekm, createTime } = car
  const lease = leaseOf(call, id)
  return {
    id,
    carNumber,
    modelName: modelOf(call, car).modelName,
    type: lease?.type ?? '',
    fullName: lease?.fullName ?? '',
    amount: lease?.amount ?? 0,
    zqDay: lease?.endTime ?? '',
    idleDay: lease ? 0 : daysSince(car.idleFrom),
    mileagekm,
    createTime,
  }
}

/** What staff may write into a vehicle's file; the rest of what the form sends back is told by others. */
export function written(call: StaffCall<Partial<Vehicle>>, before?: Car): Omit<Car, 'id'> {
  const { body, find, rows, sees } = call
  // Only a missing or null field falls back to the stored value. An empty string is kept, which is
  // how a form clears a remark.
  const text = (name: keyof Vehicle & keyof Car) => String(body[name] ?? before?.[name] ?? '').trim()
  const number = (name: keyof Vehicle & keyof Car) => Number(body[name] ?? before?.[name] ?? 0)
  // Upper case comes before the duplicate check, so "粤b12345" and "粤B12345" count as the same
  // plate.
  const carNumber = text('carNumber').toUpperCase()
  const fleet = find(fleets, body.fleetCompanyId ?? before?.fleetCompanyId)
  const model = find(fleetModels, body.model ?? before?.model)
  const mayBe = (code: number) =>
    rows(dictionary).some(row => row.categoryCode === 'disabledRentingStatusList' && Number(row.dicValue) === code)
  // A status that the dictionary does not list is not refused: the stored one stays, or 0 for a
  // new vehicle. This matters because fileOf sends out a worked-out status, which the form may
  // send back.
  const asked = number('rentingStatus')
  must(carNumber, '车牌号不能为空')
  must(carNumber.length <= 10, '车牌号不能超过10个字')
  must(fleet, '车队不能为空')
  must(model, '车型不能为空')
  must(number('carType'), '车辆种类不能为空')
  // This must follow the fleet check, since the company is read from the fleet that was found.
  must(sees({ companyId: fleet.parent_id }), '无权限访问')
  must(number('mileagekm') >= 0 && number('maintainKm') >= 0, '请输入正确的总里程')
  mustTell(body, { cdName: fleet.name }, '车队信息已变更，请重新选择车队')
  mustTell(body, { modelName: model.name }, '车型信息已变更，请重新选择车型')
  // On an edit the vehicle's own row is skipped; on an add there is no id to skip, so any equal
  // plate refuses.
  must(!rows(cars).some(car => car.carNumber === carNumber && car.id !== before?.id), '该车牌号已存在')
  // The next service is set once, 10,000 km past the first mileage: 5,000 gives 15,000. Later
  // edits keep it, as they keep createTime and idleFrom.
  return {
    fleetCompanyId: fleet.id,
    carNumber,
    colour: text('colour'),
    model: model.id,
    carType: number('carType'),
    frameNumber: text('frameNumber'),
    engineNumber: text('engineNumber'),
    carBelonging: text('carBelonging'),
    maintainKm: number('maintainKm'),
    nextMaintainKm: before?.nextMaintainKm ?? number('mileagekm') + 10_000,
    mileagekm: number('mileagekm'),
    attachment: text('attachment'),
    rohs: number('rohs'),
    rentingStatus: mayBe(asked) ? asked : (before?.rentingStatus ?? 0),
    isZyba: Number(body.isZyba) || null,
    remark: text('remark'),
    carImg: text('carImg'),
    createTime: before?.createTime ?? now(),
    idleFrom: before?.idleFrom ?? now(),
  }
}

const otherCompany = '车队与公司不符，请重新选择车队'

export default desk(({ post }) => {
  post<{ rentingStatus: string }>('/api/AppCarinfo/GetCarinfoList', call => {
    const rented = call.body.rentingStatus === '1'
    // Sold and disposed vehicles are dropped first, so the list of those not rented holds only
    // vehicles still in the fleet.
    const all = seenCars(call).filter(car => isActive(call, car) && (statusOf(call, car) === RENTED) === rented)
    return paged(call, all, car => rowOf(call, car))
  })

  post<{ carNumber?: string; rentingStatus?: string }>('/api/AppCarinfo/GetAutoAppCarinfoList', call => {
    const { carNumber = '', rentingStatus = '' } = call.body
    const holds = holding(carNumber)
    return status.ok(
      seenCars(call)
        .filter(car => holds(car.carNumber))
        .filter(car => !String(rentingStatus) || statusOf(call, car) === Number(rentingStatus))
        .map(car => ({ id: car.id, carNumber: car.carNumber, modelName: modelOf(call, car).modelName })),
    )
  })

  post<{ id: number }>('/api/AppCarinfo/GetDetail', call => status.ok(fileOf(call, ownCar(call, call.body.id))))

  post<Partial<Vehicle>>('/api/AppCarinfo/Add', call => {
    const file = written(call)
    // The company is not stored with the vehicle but follows from its fleet, so the one in the
    // form is compared with that before saving.
    mustTell(call.body, { companyId: companyOf(call, file) }, otherCompany)
    return status.ok(call.add(cars, id => ({ id, ...file })).id, '新增成功')
  })

  post<Partial<Vehicle>>('/api/AppCarinfo/Edit', call => {
    const car = ownCar(call, call.body.id)
    const file = written(call, car)
    mustTell(call.body, { companyId: companyOf(call, file) }, otherCompany)
    // Fields are written into the same object, so its id and place in the collection stay; the new
    // file carries no id.
    Object.assign(car, file)
    return status.ok(car.id, '修改成功')
  })

  post<{ id: [number] }>('/api/AppCarinfo/Delete', call => {
    // The id comes in a list of one. Any other shape becomes undefined, which ownCar refuses.
    const car = ownCar(call, Array.isArray(call.body.id) ? call.body.id[0] : undefined)
    must(!leaseOf(call, car.id), '该车辆正在出租，不能删除')
    must(!deviceOf(call, car.id), '该车辆已绑定设备，请先解绑')
    // Records go with their vehicle, because the code that filters and tells them looks the
    // vehicle up and relies on finding it.
    for (const kind of [certificates, policies, inspections, repairs, accidents, disposals, recoveries, violations])
      call.remove<{ carId: number }>(kind as never, ({ carId }) => carId === car.id)
    call.remove(cars, each => each === car)
    return status.ok(1, '删除成功')
  })

  type Due = { carNumber?: string; type?: number }
  post<Due>('/api/AppCarinfo/GetCarInsureListDq', call => paged(call, duePolicies(call, call.body)))
  post<Due>('/api/AppCarinfo/CarInfoCheckupListDq', call => paged(call, dueInspections(call, call.body)))

  post<{ carNumber: string; month: number }>('/api/AppCarinfo/GetCarMileageList', call => {
    const car = seenCars(call).find(({ carNumber }) => carNumber === call.body.carNumber)
    // 202405 becomes "2024-05"; text of another shape passes unchanged.
    const month = String(call.body.month).replace(/^(\d{4})(\d\d)$/, '$1-$2')
    const days = Array.from({ length: 31 }, (_, index) => `${month}-${String(index + 1).padStart(2, '0')}`)
    // Days the month lacks and days after today are dropped, and the newest comes first.
    const past = days.filter(day => timely(day) && day <= today()).reverse()
    const device = deviceOf(call, car?.id ?? 0)
    // Paging comes before kmOn, so distances are worked out only for the days on the page asked
    // for. Without a device the list is empty.
    return status.ok({
      data: device ? call.page(past).map(day => ({ day, number: kmOn(device, Date.parse(`${day}T00:00`)) })) : [],
    })
  })
  post('/api/AppCarinfo/GetCarStopList', () => status.ok({ data: [] }))
})

/**
 * For 30 February the date either rolls over to March or is invalid, and neither gives back 30.
 */
const timely = (day: string) => new Date(`${day}T12:00`).getDate() === Number(day.slice(-2))
