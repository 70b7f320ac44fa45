import { calls, get, post } from '@/runtime'
import { fleet, type StatusReply } from '@/store/backends'

/* What a driver is told about their own rentals. No call names them: the member's token says whose records these are. */

/** What the driver has to pay now. */
export interface DriverCounts {
  carTotal: number
  /** the sum of what is due */
  yfAmount: number
  carviolation: number
  /** whom to call at the company */
  liaisonPhone: string
}
/** An instalment that is due. */
export interface DueRow {
  id: number
  carNumber: string
  /** dictionaries ContractPayitem (0 what a settlement left over) and ContractPayType */
  type: number
  payMethod: number
  stage: number | null
  /** what is still to be paid of it */
  amount: number
  ysPayTime: string
}
export interface DueDetail extends DueRow {
  modelName: string
  /** of the contract */
  startTime: string
  endTime: string
}

interface DrivenCar {
  carNumber: string
  brandName: string
  carModelName: string
}
export interface DriverRentalRecord extends DrivenCar {
  /** see `contractStates` */
  signStatus: number
  fullName: string
  /** dictionary ContractInfoType */
  type: number
  /** rent and deposit */
  dsAmount: number | null
  yjAmount: number | null
  startTime: string
  endTime: string
}
export interface DriverContractRecord extends DrivenCar {
  id: number
  signStatus: number
  /** signed on */
  createTime: string
  type: number
  contractAmount: number | null
  yjAmount: number | null
  startTime: string
  endTime: string
}
export interface ChangeCarRecord {
  id: number
  fullName: string
  /** given back, and taken for it */
  oldCarNumber: string
  carNumber: string
  changeTime: string
  deliveryTime: string
  reason: string
  /** stored paths, joined with "," */
  changeImg: string
}
export interface ReceivableItem {
  id: number
  carNumber: string
  /** see `receivableStates` */
  status: number
  stage: number | null
  type: number
  /** in full, and received so far */
  amount: number | null
  ysAmount: number | null
  ysPayTime: string
  sjPayTime: string
}
export interface DriverAccidentRecord {
  id: number
  carNumber: string
  brandName: string
  fullName: string
  /** see `accidentKinds`, `accidentDuties` and `payers` */
  accidentType: number
  accidentDuty: number
  payMethod: number
  /** 1 not begun, 2 under way, 3 done */
  attendStatus: number
  /** dictionary carAccidentCaseStatus */
  caseStatus: number
  /** the loss as it was assessed */
  amount: number | null
  payTime: string
  handler: string
  handleContent: string
  handleTime: string
  remindContent: string
  remark: string
  handlePhoto: string
  remarkImg: string
}
export interface DriverUpholdRecord {
  id: number
  companyName: string
  /** the fleet within it */
  cdName: string
  carNumber: string
  brandName: string
  modelName: string
  fullName: string
  phone: string
  /** the workshop, and its team */
  upholdFactory: string
  upholdFleet: string
  codeNo: string
  thisKm: number
  upholdAmount: number | null
  repairTime: string
  /** 1 in repair, 2 done */
  status: number | string
  upholdDay: number
  upholdReason: string
  remark: string
  remarkImg: string
}
export interface DriverViolationRecord {
  id: number
  carNumber: string
  /** 1 dealt with */
  isCl: number | string
  /** the fine, and the points */
  money: number | null
  degree: number | string | null
  violationTime: string
  reason: string
  address: string
}

export interface NewAppointment {
  carNumber: string
  /** 1 return or change of car, 2 maintenance */
  type: number
  /** dictionary driver_appointmenttype1 or …2 */
  appointmentType: number
  /** "2025-03-06 14:30:00" */
  appointmentTime: string
  phone: string
  /** 0 under way, 1 done, 2 cancelled */
  status: number
  remarks: string
  /** stored paths, joined with "," */
  remarkImg: string
}
export interface Appointment extends NewAppointment {
  id: number
}

interface OrderStatistics {
  totalAmount: number | null
  totalNumber: number | null
  todayAmount: number | null
  todayNumber: number | null
  wx_points: number | null
}

type Paged = { pageIndex: number; pageSize: number }
type Page<Row> = StatusReply<{ data: Row[] }>
const at = <Name extends string>(name: Name) => `/api/DriverCenter/${name}` as const

export const driverCenter = calls(fleet, {
  DriverCenterGetOrderStatistics: post<object, StatusReply<OrderStatistics | null>>(at('GetOrderStatistics')),
  driverSeachCarNumber: get<object, StatusReply<{ carNumber?: string } | null>>(at('driverSeachCarNumber')),
  GetZcDriverRecorder: post<object, StatusReply<DriverRentalRecord[]>>(at('GetZcDriverRecorder')),
  DriverContractlist: post<object, StatusReply<DriverContractRecord[]>>(at('DriverContractlist')),
  /** spelt so by the backend */
  GetDeriverChangeCar: post<object, StatusReply<ChangeCarRecord[]>>(at('GetDeriverChangeCar')),
  GetCarNum: post<void, StatusReply<DriverCounts>>(at('GetCarNum')),
  GetRepaymentList: post<Paged, Page<DueRow>>(at('GetRepaymentList')),
  GetRepaymentDetail: post<{ id: number }, StatusReply<DueDetail | null>>(at('GetRepaymentDetail')),
  GetDriverCarAccidentList: post<Paged, Page<DriverAccidentRecord>>(at('GetDriverCarAccidentList')),
  /** `upholdType` 0: all */
  GetDriverCarUphold: post<Paged & { upholdType: number }, Page<DriverUpholdRecord>>(at('GetDriverCarUphold')),
  GetDriverPayRentList: post<Paged, Page<ReceivableItem>>(at('GetDriverPayRentList')),
  GetDriverViolationCarList: post<Paged, Page<DriverViolationRecord>>(at('GetDriverViolationCarList')),
  /** `type` null: all */
  GetAppointmentList: post<Paged & { type: number | null }, Page<Appointment>>(at('GetAppointmentList')),
  AddAppointment: post<NewAppointment, StatusReply>(at('AddAppointment')),
  GetAppointmentDetail: post<{ id: number }, StatusReply<Appointment | null>>(at('GetAppointmentDetail')),
  UpdateAppointment: post<Appointment, StatusReply>(at('UpdateAppointment')),
  DelAppointment: post<{ id: number }, StatusReply>(at('DelAppointment')),
  GetSelectCarNumber: post<Paged, StatusReply<DrivenCar[]>>(at('GetSelectCarNumber')),
})
