/*
 * Answers the desk's calls about receptions and bookings: lists, details and changes. Stored
 * records hold ids, so they are told with the names of car, customer and staff, and with the
 * reception or order that came of them. That link isn't stored on the record but looked up each
 * time, and it also decides whether a booking may still be changed. Writing a reception is left to
 * `receive`, whereas a booking is checked and changed here.
 */
import type {
  BookedLine,
  Booking,
  BookingRow,
  ChangedBooking,
  Reception,
} from '../../../src/maintenance/api/reception.ts'
import { must, paged, status } from '../../replies.ts'
import { isDay } from '../../time.ts'
import type { World } from '../../world.ts'
import { isBetween, latest, moment, speaksOf } from '../asked.ts'
import { carById, cars, isAbout } from '../cars/cars.ts'
import { desk } from '../desk.ts'
import { labour } from '../orders/catalogue.ts'
import { linesOf } from '../orders/jobs.ts'
import { LABOUR, WASH } from '../orders/orders.ts'
import { carInfo } from '../orders/telling.ts'
import { colleague, namesOf } from '../people/staff.ts'
import { parts } from '../stock/parts.ts'
import { bookable, bookings, type BookingKept } from './bookings.ts'
import { openedFrom, orderFrom, receive, receptions, type ReceptionKept } from './receptions.ts'

/**
 * The stored `eCUCheck` goes out as `ecuCheck`, and an empty completion time as null. Without an
 * order the id and type are 0 and the number is empty; with one the type is 2 for a wash and 1 for
 * other work. A cancelled order counts as none.
 */
function tell(world: World, { eCUCheck: ecuCheck, ...kept }: ReceptionKept): Reception {
  const { carNumber, customName, phone, modeName, vipType, vin } = carById(world, kept.customCarId)
  const order = orderFrom(world, kept)
  return {
    ...kept,
    ...{ ecuCheck, completeTime: kept.completeTime || null, carNumber, customName, phone, modeName, vipType, vin },
    carInfo: carInfo(world, world.find(cars, kept.customCarId)!),
    ...{ workOrderId: order?.id ?? 0, workOrderNo: order?.workOrderNo ?? '' },
    workOrderType: order ? (order.workType === WASH ? 2 : 1) : 0,
  }
}

/**
 * Worked out when a booking is told; `Edit` below takes only 0, 1 and 2.
 */
const OPENED = 3
function tellBooking(world: World, booking: BookingKept): Booking {
  const { carNumber, customName, phone } = carById(world, booking.customerCarId)
  // If the order is cancelled and there is no reception, the booking shows its stored status
  // again.
  const { reception, order } = openedFrom(world, booking)
  return {
    ...booking,
    ...{ carNumber, customName, phone, status: reception || order ? OPENED : booking.status },
    ...{ hostUserName: namesOf(world, booking.hostUserId), followUserName: namesOf(world, booking.followUserId) },
    ...{ meetCarId: reception?.id ?? 0, meetCarNo: reception?.meetCarNo ?? '' },
    ...{ workOrderId: order?.id ?? 0, workOrderNo: order?.workOrderNo ?? '' },
  }
}

export default desk(({ post }) => {
  interface Asked {
    keyword?: string
    strCreateTime?: string
    endCreateTime?: string
    hostUserId?: number
  }
  post<Asked>('/api/MeetCarinfo/QueryMeetCarinfoList', call => {
    const { keyword, strCreateTime, endCreateTime, hostUserId } = call.body
    // `filter` makes a new array, so the sorting after it doesn't disturb the stored rows. A
    // `hostUserId` of 0 or none lets everyone's receptions through.
    const found = call
      .rows(receptions)
      .filter(
        row =>
          call.sees(row) &&
          (!hostUserId || row.hostUserId === hostUserId) &&
          isBetween(row.meetcarTime, strCreateTime, endCreateTime) &&
          isAbout(keyword, carById(call, row.customCarId)),
      )
      .sort(latest('meetcarTime'))
    return paged(call, found, ({ id, customCarId, meetcarTime }) => {
      const { carNumber, customName, phone, modeName } = carById(call, customCarId)
      return { id, carNumber, customName, phone, modeName, meetcarTime }
    })
  })
  post<{ id?: number }>('/api/MeetCarinfo/GetDetail', call => {
    const reception = call.find(receptions, call.body.id)
    // A reception of another shop is answered like one that doesn't exist, with null.
    return status.ok(call.sees(reception) ? tell(call, reception!) : null)
  })
  post<Record<string, unknown>>('/api/MeetCarinfo/Add', call =>
    status.ok(receive(call, call.me.companyId, call.body).id, '保存成功'),
  )
  post<Record<string, unknown>>('/api/MeetCarinfo/Edit', call => {
    const reception = call.find(receptions, call.body.id)
    must(call.sees(reception), '接车单不存在')
    // Handing over the found reception makes `receive` change it instead of adding one; it refuses
    // once there is an order.
    return status.ok(receive(call, call.me.companyId, call.body, reception).id, '保存成功')
  })

  /** What is to come begins with the next, what is over with the last. */
  post<{ status?: number; keyword?: string; startTime?: string; endTime?: string }>(
    '/api/Prebookinfo/QueryPrebookinfoList',
    call => {
      const { status: asked = 0, keyword, startTime, endTime } = call.body
      // Statuses 0 and 1 run from the earliest time on, 2 and 3 from the latest back. Equal times
      // go by id, turned round in the same way.
      const direction = asked < 2 ? 1 : -1
      // Bookings are told before they are filtered by status, because 3 exists only on the told
      // row. The keyword needs the told names as well.
      const found = call
        .rows(bookings)
        .flatMap((booking): BookingRow[] => {
          if (!call.sees(booking) || !isBetween(booking.prebooktime, startTime, endTime)) return []
          const projectName = call.find(bookable, booking.pbprojectId)?.projectName ?? ''
          return [{ ...tellBooking(call, booking), projectName }]
        })
        .filter(
          row =>
            row.status === Number(asked) &&
            speaksOf(keyword, row.customName, row.carNumber, row.hostUserName, row.projectName),
        )
        .sort((a, b) => direction * (a.prebooktime.localeCompare(b.prebooktime) || a.id - b.id))
      return paged(call, found)
    },
  )
  post('/api/Prebookinfo/GetDetail', call => {
    const booking = call.find(bookings, call.query.Id)
    return status.ok(call.sees(booking) ? tellBooking(call, booking!) : null)
  })
  post<{ id?: number }>('/api/Prebookinfo/PrebookProjectDetail', call => {
    const booked = call.find(bookable, call.body.id)
    if (!booked) return status.ok(null)
    // The job's text becomes lines as an order would have them, but nothing is saved.
    const itemlist = linesOf(call, booked.job).map((line): BookedLine => {
      const isLabour = line.type === LABOUR
      // `projectId` points into labour or into parts depending on the line's type, so just one of
      // the two is looked up.
      const work = isLabour ? call.find(labour, line.projectId) : undefined
      const part = isLabour ? undefined : call.find(parts, line.projectId)
      return {
        ...line,
        projectName: work?.name ?? part!.partName,
        categoryId: work?.categoryId ?? part!.partCategoryId,
        ...(isLabour ? { status: 0 } : { partsStatus: 0 }),
      }
    })
    return status.ok({ itemlist })
  })
  post<Partial<ChangedBooking>>('/api/Prebookinfo/Edit', call => {
    const { body, find, sees, me } = call
    const booking = find(bookings, body.id)
    must(sees(booking), '预约不存在')
    const { reception, order } = openedFrom(call, booking!)
    must(!reception && !order, '该预约已开单，不能修改')
    // Only a booking of status 0 can be changed; confirming or cancelling it is therefore the last
    // edit.
    must(!booking!.status, `该预约${booking!.status === 1 ? '已确认' : '已取消'}，不能修改`)
    // The changes go into a copy first, so a check that fails below leaves the booking as it was.
    // Fields not sent keep their value, except the remark, which becomes empty.
    const changed = { ...booking!, ...body, prebooktime: moment(body.prebooktime), remark: String(body.remark ?? '') }
    must(isDay(changed.prebooktime), '预约时间不能为空')
    must([0, 1, 2].includes(changed.status), '预约状态不能为空')
    must(sees(find(cars, changed.customerCarId)), '请选择车辆')
    // A booking may go without a project, but one that is named must exist.
    must(find(bookable, changed.pbprojectId) || !changed.pbprojectId, '预约项目不存在')
    // Both people are optional and become 0 when left out; a given one must belong to the caller's
    // shop.
    const [hostUserId, followUserId] = [changed.hostUserId, changed.followUserId].map(id =>
      id ? colleague(call, me.companyId, id, '') : 0,
    )
    // Just these fields are carried over, so an `id` or `companyId` in the body changes nothing.
    const { customerCarId, pbprojectId, prebooktime, remark, status: state } = changed
    Object.assign(booking!, {
      customerCarId,
      followUserId,
      hostUserId,
      pbprojectId,
      prebooktime,
      remark,
      status: state,
    })
    return status.ok(1, '修改成功')
  })
})
