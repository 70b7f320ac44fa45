import { calls, post } from '@/runtime'
import { fleet, type StatusReply } from '@/store/backends'
import type { ById, Filter, PageReply } from './vehicles'

/* What happens to a vehicle. Files are stored paths joined with ",", dates are texts "yyyy-mm-dd". */

export interface Certificate {
  id: number
  companyId: number
  carId: number
  carNumber: string
  /** dictionary `carPhoto_Type` */
  photoType: number
  photoCode: string
  startTime: string | null
  endTime: string
  remark: string
  remarkImg: string
  /** front and back */
  photoPositive: string
  photoVerso: string
  appendix: string
}

export interface Policy {
  id: number
  companyId: number
  carId: number
  carNumber: string
  /** dictionary `insureType`: 1 is compulsory, 2 commercial */
  insureType: number
  insureName: string
  insureNo: string
  insureAmount: number
  binsureName: string
  insureStartTime: string
  insureEndTime: string
  /** see `payers`; 0 = not told */
  payObject: number
  payTime: string
  remark: string
  remarkImg: string
  /** photos of a compulsory and of a commercial policy */
  pictures: string
  annex: string
}

export interface Inspection {
  id: number
  companyId: number
  carId: number
  carNumber: string
  checkTime: string
  /** what it cost */
  chackAmount: number
  operator: string
  nextCheckTime: string
  remark: string
  remarkImg: string
}

export interface RepairItem {
  id: number
  /** dictionary `maintenanceProjectType`, and its name */
  itemType: number
  itemTypeName: string
  itemName: string
  /** the quantity */
  workHours: number
  /** the line's whole amount */
  paidPrice: number
}
export interface RepairOrder {
  id: number
  companyId: number
  carId: number
  carNumber: string
  modelName: string
  fleetId: number
  driverId: number
  fullName: string
  /** the workshop, and its team */
  upholdFactory: string
  upholdFleet: string
  codeNo: string
  thisKm: number
  repairTime: string
  upholdReason: string
  /** days that it is expected to take */
  upholdDay: number
  /** the sum of its items, made by the backend */
  upholdAmount: number
  remark: string
  remarkImg: string
  /** "1" = in repair, anything else is done */
  status: string
  itemList: RepairItem[]
}

export interface Accident {
  id: number
  companyId: number
  carId: number
  carNumber: string
  brandName: string
  modelName: string
  driverId: number
  fullName: string
  /** see `accidentKinds`, `accidentDuties` and `payers`; 0 = not told */
  accidentType: number
  accidentDuty: number
  payMethod: number
  /** dictionary `Case_Status` */
  caseStatus: number
  bedangerTime: string
  reportCode: string
  reportPhone: string
  reportTime: string
  lossAmount: number
  receivableAmount: number
  payTime: string
  mileage: number
  accidentAddress: string
  accidentDescribe: string
  remarkImg: string
}

export interface Disposal {
  id: number
  companyId: number
  carId: number
  carNumber: string
  brandName: string
  /** dictionary `handleType` */
  handleType: number
  handleName: string
  handleTime: string
  /** the number plate has been dealt with */
  handleCarphoto: boolean
  remark: string
  remarkImg: string
}

/** A vehicle taken back from its renter. Its fields have a spelling of their own. */
export interface Recovery {
  id: number
  car_id: number
  carnumber: string
  /** dictionary `CarTrailer_Type`; 0 = not chosen */
  reason: number
  /** "yyyy-mm-dd hh:MM:ss" */
  trailerTims: string | null
  address: string
  people: string
  img: string
  remark: string
}

export interface Violation {
  id: number
  carNumber: string
  violationTime: string
  /** points */
  degree: number
  reason: string
  address: string
  /** the fine */
  money: number
  /** "1" = dealt with */
  isCL: string
  isJk: string
}
/** What the traffic police answer about a plate and a period. */
export interface ViolationReport {
  content: {
    hphm: string
    wfsj: string
    wfdz: string
    wfms: string
    /** the fine */
    fkje: number
    /** 0 = not dealt with */
    clbj: number
  }[]
  /** how many are open, all fines, all points */
  wclcount: number
  ljfk: number
  ljkf: number
}

export const payers: Record<string, string> = { 1: '公司', 2: '司机', 3: '保险公司' }
export const accidentKinds: Record<string, string> = { 1: '单方面', 2: '双方面', 3: '多方面' }
export const accidentDuties: Record<string, string> = {
  1: '主责任',
  2: '全责',
  3: '待确认',
  4: '无责',
  5: '同责',
  6: '次等',
}

/** Asks a list for a vehicle's latest records. */
export const ofVehicle = ({ carId, carNumber }: { carId: number; carNumber: string }) => ({
  carId,
  carNumber,
  pageIndex: 1,
  pageSize: 50,
})

type New<Row> = Partial<Row>
type Changed<Row> = New<Row> & ById

export const vehicleRecords = calls(fleet, {
  CarPhotoGetAppCarPhotoList: post<Filter<'carId' | 'carNumber' | 'companyId'>, PageReply<Certificate>>(
    '/api/AppCarPhoto/GetAppCarPhotoList',
  ),
  CarPhotoGetAdd: post<New<Certificate>, StatusReply>('/api/AppCarPhoto/Add'),
  CarPhotoGetEdit: post<Changed<Certificate>, StatusReply>('/api/AppCarPhoto/Edit'),
  CarPhotoGetDetail: post<ById, StatusReply<Certificate>>('/api/AppCarPhoto/GetDetail'),
  CarPhotoDelete: post<ById, StatusReply>('/api/AppCarPhoto/Delete'),

  CarInsureGetCarInsureList: post<Filter<'carId' | 'carNumber'>, PageReply<Policy>>(
    '/api/AppCarInsure/GetCarInsureList',
  ),
  /** several policies at once */
  CarInsureAdd: post<New<Policy>[], StatusReply>('/api/AppCarInsure/Addnew'),
  CarInsureGetEdit: post<Changed<Policy>, StatusReply>('/api/AppCarInsure/Edit'),
  CarInsureGetDetail: post<ById, StatusReply<Policy>>('/api/AppCarInsure/GetDetail'),
  CarInsureGetDelete: post<{ ids: string; carNumber: string }, StatusReply>('/api/AppCarInsure/Delete'),

  CarCheckupGetCarCheckupList: post<Filter<'carId' | 'carNumber' | 'companyId'>, PageReply<Inspection>>(
    '/api/AppCarCheckup/GetCarCheckupList',
  ),
  CarCheckupAdd: post<New<Inspection>, StatusReply>('/api/AppCarCheckup/Add'),
  CarCheckupEdit: post<Changed<Inspection>, StatusReply>('/api/AppCarCheckup/Edit'),
  CarCheckupGetDetail: post<ById, StatusReply<Inspection>>('/api/AppCarCheckup/GetDetail'),
  CarCheckupDeleteList: post<[{ id: number; companyId?: number }], StatusReply>('/api/AppCarCheckup/DeleteList'),

  CarUpholdGetCarUpholdList: post<
    Filter<'carId' | 'carNumber' | 'driverId' | 'fullName' | 'fleetId' | 'status'>,
    PageReply<RepairOrder>
  >('/api/AppCarUphold/GetCarUpholdList'),
  CarUpholdAdd: post<New<RepairOrder>, StatusReply>('/api/AppCarUphold/Add'),
  CarUpholdEdit: post<Changed<RepairOrder>, StatusReply>('/api/AppCarUphold/Edit'),
  CarUpholdGetDetail: post<ById, StatusReply<RepairOrder>>('/api/AppCarUphold/GetDetail'),
  CarUpholdAccomplish: post<ById, StatusReply>('/api/AppCarUphold/Accomplish'),
  CarUpholdDelete: post<ById, StatusReply>('/api/AppCarUphold/Delete'),

  CarAccidentGetCarAccidentList: post<Filter<'carId' | 'carNumber' | 'driverId' | 'fullName'>, PageReply<Accident>>(
    '/api/AppCarAccident/GetCarAccidentList',
  ),
  CarAccidentGetAdd: post<New<Accident>, StatusReply>('/api/AppCarAccident/Add'),
  CarAccidentGetEdit: post<Changed<Accident>, StatusReply>('/api/AppCarAccident/Edit'),
  CarAccidentGetDetail: post<ById, StatusReply<Accident>>('/api/AppCarAccident/GetDetail'),
  CarAccidentDelete: post<{ id: number; carNumber: string }, StatusReply>('/api/AppCarAccident/Delete'),

  CarHandGetCarHandList: post<Filter<'carId' | 'carNumber' | 'driverId' | 'fullName'>, PageReply<Disposal>>(
    '/api/AppCarHand/GetCarHandList',
  ),
  CarHandAdd: post<New<Disposal>, StatusReply>('/api/AppCarHand/Add'),
  CarHandEdit: post<Changed<Disposal>, StatusReply>('/api/AppCarHand/Edit'),
  CarHandGetDetail: post<ById, StatusReply<Disposal>>('/api/AppCarHand/GetDetail'),
  CarHandDelete: post<{ id: number; carId: number }, StatusReply>('/api/AppCarHand/Delete'),

  AppCarTrailerGetrailerList: post<Filter<'carnumber' | 'companyId'>, PageReply<Recovery>>(
    '/api/AppCarTrailer/GetrailerList',
  ),
  AppCarTrailerAdd: post<New<Recovery>, StatusReply>('/api/AppCarTrailer/Add'),
  AppCarTrailerEdit: post<Changed<Recovery>, StatusReply>('/api/AppCarTrailer/Edit'),
  AppCarTrailerDelete: post<{ id: number; carnumber: string }, StatusReply>('/api/AppCarTrailer/Delete'),

  CarViolationGetViolationList: post<Filter<'carNumber' | 'type'>, PageReply<Violation>>(
    '/api/AppCarViolation/GetViolationList',
  ),
  CarViolationQueryViolation: post<
    { hphm: string; hpzl: string; startDate: string; endDate: string },
    StatusReply<{ data: ViolationReport | null }>
  >('/api/AppCarViolation/QueryViolation'),
  CarViolationUpdateViolationsumById: post<{ id: number; iscl: '1' }, StatusReply>(
    '/api/AppCarViolation/UpdateViolationsumById',
  ),
  AppCarViolationBd122add: post<{ jgAccount: string; jgPassword: string }, StatusReply>(
    '/api/AppCarViolation/Bd122add',
  ),
  /** `message` is what to know before a query */
  AppCarViolationViolationTs: post<void, StatusReply>('/api/AppCarViolation/ViolationTs'),
})

/** Points of a violation: they are taken off. */
export const pointsText = (degree: number | string | null | undefined): string => (Number(degree) ? `-${degree}` : '0')
