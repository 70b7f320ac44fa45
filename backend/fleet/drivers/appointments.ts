/*
 * Lets a driver list, read, make, change and cancel their own appointments. The rows carry a
 * driverId that own checks and told removes before a row goes out. New and changed data both pass
 * through taken, which checks them and picks the fields a driver may set. An appointment starts as
 * WAITING, and it can be changed or cancelled only in that state.
 */
import type { Appointment, NewAppointment } from '../../../src/qmDriver/api/driverCenter.ts'
import { isPhone } from '../../../src/utils/text.ts'
import { must, paged, status } from '../../replies.ts'
import { daysAgo } from '../../time.ts'
import { collection, type World } from '../../world.ts'
import type { CustomerRow } from '../contracts/customers.ts'
import { dictionary } from '../organisation/dictionary.ts'
import { carsOf } from './records.ts'
import { wheel } from './wheel.ts'

const [WAITING, DONE, CANCELLED] = [0, 1, 2]

/** What drivers have asked their company for: to give a car back or change it, or to have it seen to. */
export const appointments = collection<Appointment & { driverId: number }>('id', world => {
  // A bare object with just an id stands in for the driver, enough to look up their cars for the
  // first rows.
  const me = { id: 1 } as CustomerRow
  const carNumber = carsOf(world, me)[0]?.carNumber ?? ''
  // inDays counts forward, so 3 is three days ahead and -46 is 46 days ago; daysAgo counts
  // backward, hence the minus.
  const booked = (
    id: number,
    status: number,
    inDays: number,
    type: number,
    appointmentType: number,
    remarks: string,
  ) => ({
    ...{ id, driverId: me.id, carNumber, type, appointmentType, phone: '19900000003', status, remarks, remarkImg: '' },
    appointmentTime: `${daysAgo(-inDays).slice(0, 10)} 09:30:00`,
  })
  return [
    booked(3, WAITING, 3, 2, 1, '两万公里保养，顺便看一下右后轮'),
    booked(2, DONE, -46, 2, 2, '充电时跳枪'),
    booked(1, CANCELLED, -152, 1, 2, ''),
  ]
})

/**
 * Only the named fields are returned, so an id, driverId or status in the body never reaches the
 * stored row.
 */
function taken(world: World, me: CustomerRow, sent: NewAppointment) {
  const { carNumber, type, appointmentType, appointmentTime, phone, remarks, remarkImg } = sent
  must(
    carsOf(world, me).some(car => car.carNumber === carNumber),
    '车牌号不能为空',
  )
  // The choices depend on type: type 2 looks under driver_appointmenttype2. Dictionary values are
  // text, so the number is turned into text to compare.
  const words = world.rows(dictionary).filter(({ categoryCode }) => categoryCode === `driver_appointmenttype${type}`)
  must(
    words.some(({ dicValue }) => dicValue === String(appointmentType)),
    '类型不能为空',
  )
  must(/^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d$/.test(appointmentTime), '预约时间不能为空')
  must(!phone || isPhone(phone), '请输入正确的联系电话')
  return { carNumber, type, appointmentType, appointmentTime, phone, remarks, remarkImg }
}

export default wheel(({ post }) => {
  const told = (row: Appointment & { driverId: number }): Appointment => {
    const { driverId: _, ...appointment } = row
    return appointment
  }
  // A missing row and another driver's row get the same refusal, which doesn't reveal whether the
  // id exists.
  const own = (call: World & { me: CustomerRow; body: { id: number } }) => {
    const row = call.find(appointments, call.body.id)
    must(row?.driverId === call.me.id, '没有这个预约')
    return row
  }

  post<{ type: number | null }>('/api/DriverCenter/GetAppointmentList', call => {
    // null becomes 0, which means every type.
    const type = Number(call.body.type)
    const all = call.rows(appointments).filter(row => row.driverId === call.me.id && (!type || row.type === type))
    return paged(call, all, told)
  })
  post<{ id: number }>('/api/DriverCenter/GetAppointmentDetail', call => status.ok(told(own(call))))
  post<NewAppointment>('/api/DriverCenter/AddAppointment', call => {
    const row = taken(call, call.me, call.body)
    const { id } = call.add(appointments, id => ({ ...row, id, driverId: call.me.id, status: WAITING }))
    return status.ok(id, '预约成功')
  })
  post<Appointment>('/api/DriverCenter/UpdateAppointment', call => {
    const row = own(call)
    must(row.status === WAITING, '只能修改处理中的预约')
    // taken checks everything before the assignment starts, so a refused change leaves the row as
    // it was.
    Object.assign(row, taken(call, call.me, call.body))
    return status.ok(row.id, '修改成功')
  })
  // The company still sees that there was one.
  post<{ id: number }>('/api/DriverCenter/DelAppointment', call => {
    const row = own(call)
    must(row.status === WAITING, '只能取消处理中的预约')
    row.status = CANCELLED
    return status.ok(row.id, '取消成功')
  })
})
