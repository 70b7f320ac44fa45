import { calls, post } from '@/runtime'
import { workshop, type StatusReply } from '@/store/backends'
import type { TotalOrderDetail, WorkOrderItem } from './orders'
import type { Paged, PageReply } from './paging'

/** A car as it was taken in. The checks are lists of `InspectionItem` as JSON texts. */
export interface Reception {
  id: number
  meetCarNo: string
  /** the booking that it was made from, or 0 */
  prebookId: number
  customCarId: number
  carNumber: string
  customName: string
  phone: string
  modeName: string
  vipType: number
  vin: string
  /** who brought it */
  sendRepairName: string
  sendRepairTel: string
  /** who took it in */
  hostUserId: number
  inMileage: number
  oilAmount: number
  meetcarTime: string
  completeTime: string | null
  errorDescription: string
  /** stored paths joined with "," */
  img: string
  customSign: string
  inExamine: string
  outExamine: string
  batteryCheck: string
  motorCheck: string
  ecuCheck: string
  carInfo: TotalOrderDetail['carInfo']
  /** the order that was opened from it; `workOrderType` 2 is a wash */
  workOrderId: number
  workOrderNo: string
  workOrderType: number
}
/** One spelling is sent, the other read. */
export type SentReception = Partial<Omit<Reception, 'id' | 'ecuCheck'>> & { eCUCheck: string }

/** Something that was looked at. */
export interface InspectionItem {
  /** its place in the list, from 1 */
  index: number
  label: string
  value: string
  /** what is wrong, in words */
  desc: string
  /** 1 as it should be, 2 not */
  status: number
  /** what is wrong with the outside: codes of `VisualInspectionAbnormal` */
  code: string[]
}

export interface ReceptionRow {
  id: number
  carNumber: string
  customName: string
  phone: string
  modeName: string
  meetcarTime: string
}

/** An appointment. */
export interface Booking {
  id: number
  customerCarId: number
  carNumber: string
  customName: string
  phone: string
  prebooktime: string
  /** 0 pending, 1 confirmed, 2 cancelled, 3 opened */
  status: number
  /** who takes the car in, and who keeps in touch */
  hostUserId: number
  hostUserName: string
  followUserId: number
  followUserName: string
  /** what was booked */
  pbprojectId: number
  remark: string
  /** what was opened from it; 0 and '' until then */
  meetCarId: number
  meetCarNo: string
  workOrderId: number
  workOrderNo: string
}
export type BookingRow = Pick<
  Booking,
  'id' | 'customName' | 'phone' | 'carNumber' | 'prebooktime' | 'status' | 'hostUserName' | 'followUserName' | 'remark'
> & { projectName: string }
export type ChangedBooking = Pick<
  Booking,
  'id' | 'customerCarId' | 'followUserId' | 'hostUserId' | 'pbprojectId' | 'prebooktime' | 'remark' | 'status'
>
/** A booked line: its category isn’t called `projectType` yet. */
export type BookedLine = Omit<WorkOrderItem, 'projectType' | 'discount'> & { categoryId: number }

/** Bookings, and cars as they are taken in. */
export const reception = calls(workshop, {
  apiPrebookinfoEditByPost: post<ChangedBooking, StatusReply>('/api/Prebookinfo/Edit'),
  apiPrebookinfoGetDetailByPost: post<{ Id: number }, StatusReply<Booking | null>>('/api/Prebookinfo/GetDetail', {
    inAddress: true,
  }),
  apiPrebookinfoPrebookProjectDetailByPost: post<{ id: number }, StatusReply<{ itemlist: BookedLine[] } | null>>(
    '/api/Prebookinfo/PrebookProjectDetail',
  ),
  apiPrebookinfoQueryPrebookinfoListByPost: post<
    Paged & { status: number; keyword?: string; startTime?: string; endTime?: string },
    PageReply<BookingRow>
  >('/api/Prebookinfo/QueryPrebookinfoList'),

  /** answers the new reception’s id */
  apiMeetCarinfoAddByPost: post<SentReception, StatusReply<number>>('/api/MeetCarinfo/Add'),
  apiMeetCarinfoEditByPost: post<SentReception & { id: number }, StatusReply<number>>('/api/MeetCarinfo/Edit'),
  apiMeetCarinfoGetDetailByPost: post<{ id: number }, StatusReply<Reception | null>>('/api/MeetCarinfo/GetDetail'),
  apiMeetCarinfoQueryMeetCarinfoListByPost: post<
    Paged & {
      keyword: string
      WorkOrderId?: null
      strCreateTime?: string
      endCreateTime?: string
      hostUserId?: number
    },
    PageReply<ReceptionRow>
  >('/api/MeetCarinfo/QueryMeetCarinfoList'),
})
