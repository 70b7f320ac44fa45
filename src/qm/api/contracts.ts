import { calls, get, post } from '@/runtime'
import { fleet, type StatusReply } from '@/store/backends'
import type { Deduction } from './deductions'

/** Where a lease contract stands (`signStatus`). */
export const contractStates: Record<number, string> = {
  [-1]: '已终止',
  0: '未执行',
  1: '执行中',
  2: '已完成',
  3: '结算中',
}
/** The rental records look at the car: there a completed contract means that it has been given back. */
export const rentalStates: Record<number, string> = { ...contractStates, 2: '已退车' }

/** The dictionary values that rules depend on. */
export const PURCHASE = 4 // ContractInfoType
export const RENT = 1 // ContractPayitem
export const FULL_PRICE = 7 // ContractPayitem
export const ONCE = 1 // ContractPayType
export const MONTHLY = 2 // ContractPayType

/** Instalments of one amount that follow one another. */
export interface SplitRow {
  amount: number
  stage: number
}

/** What a customer pays for under a contract: rent, deposit, … */
export interface PayItem {
  id: number
  /** ContractPayitem; a contract holds at most one item of each */
  type: number
  typeName: string
  /** ContractPayType */
  payMethod: number
  /** of one instalment; with a split, of the first */
  amount: number
  /** how many instalments */
  stage: number
  /** "2024-05-07"; when the payment of pay method 1 is due */
  firstPayTime: string
  splitList: SplitRow[]
  payMethodDisabled?: boolean
}

interface ContractTerms {
  contractNo: string
  carNumber: string
  fullName: string
  leaseDriverId: number
  /** 1 person, 2 company */
  driverType: number
  startTime: string
  endTime: string
  /** day of the month on which payments fall due */
  paymentTime: number
  /** salesperson */
  business: string
  salesCompany: string
  salesTime: string
  /** the car's previous owner */
  originalCz: string
  isDelivery: boolean
  /** overdue lock */
  isYQSC: boolean
  remark: string
  /** stored paths, joined with "," */
  remarkImg: string
  signStatus: number
}
/** A contract as it is read. */
export interface ContractRecord extends ContractTerms {
  id: number
  /** ContractInfoType; sent as `type` */
  contractType: number
  /** sent as `payItem` */
  item: PayItem[]
}
/** A contract as it is sent; an edited one has its `id` and brings along whatever else was read. */
export interface ContractToSign extends ContractTerms {
  id?: number
  type: number
  payItem: PayItem[]
  /** the split of the item that has one */
  stages: SplitRow[]
}

/** One instalment of the payment plan, saved or still to be. */
export interface PlanRow {
  type: number
  payMethod: number
  amount: number
  /** its number; 0 for what is paid in one go */
  stage: number
  ysPayTime: string
}

export interface ContractRow {
  id: number
  carNumber: string
  signStatus: number
  phone: string
  fullName: string
  /** the customer, where the backend tells it */
  leaseDriverId?: number
  type: number
  contractAmount: number
  createTime: string
}
export interface ContractQuery {
  pageIndex: number
  pageSize: number
  /** 1 one car, 2 any */
  type: number
  carNumber: string
  signStatus: number | null
  fullName: string
}

/** What the contract picker hands back. */
export interface ContractChoice {
  id: number
  contractNo: string
  carNumber: string
  fullName: string
  leaseDriverId: number
  signStatus: number
}
export interface ContractChoiceQuery {
  pageIndex: number
  pageSize: number
  type: number | ''
  carNumber: string
  fullName: string
  driverId: string
  /** part of a plate or contract number */
  param: string
  signStatus: number | null
}

export interface Renewal {
  contractId: number
  carNumber: string
  contractType: number
  fullName: string
  startTime: string
  endTime: string
  /** the due day, which signing calls `paymentTime` */
  paymentDay: number
  business: string
  remark: string
  contractEndTime: string
  payItem: PayItem[]
  stages: SplitRow[]
}

/** A contract that moves to another car. */
export interface CarChange {
  contractId: number
  fullName: string
  oldCarNumber: string
  carNumber: string
  /** of the new car */
  fleetId: number
  /** the returned car was inspected */
  isChkCark: boolean
  changeTime: string
  chkCarTime: string
  deliveryTime: string
  reason: string
  changeImg: string
}
export interface CarChangeRow extends CarChange {
  id: number
  contractNo: string
}

export interface CustomerReplacement {
  contractId: number
  contractNo: string
  oldFullName: string
  leaseDriverId: number
  fullName: string
}

/** The return of a car in the simplified mode, settled in one go. */
export interface CarReturn extends Record<Deduction, number> {
  carNumber: string
  contractId: number
  carId: number
  otherRemark: string
  /** deposit to refund */
  ytyjje: number
  /** what the customer still owes */
  ysje: number
  /** day by which the deposit is to be refunded */
  ytyjrq: string
  tcTime: string
  vehicleManager: string
  /** deletes what the contract still has to be paid */
  isDelYs: boolean
  returnCarImg: string
  remark: string
  exitCarTime?: number
  isSf?: number
  ssYjAmount?: string
}
/** How a rented car stands: 0 and other values, by field. */
export interface RentedCarState {
  /** 0 as it should be */
  rentStatus: number
  /** 0 rent is still due */
  payrentStatus: number
  /** 0 none, as in the next two: accidents, repairs, violations */
  cxStatus: number
  wxStatus: number
  wzStatus: number
  /** deposit received */
  ssYjAmount: number | null
}

export interface RentalRow {
  carNumber: string
  fullName: string
  signStatus: number
  type: number
  /** the next instalment */
  dsAmount: number | null
  ysPayTime: string
  startTime: string
  endTime: string
}

export interface OverdueRow {
  carNumber: string
  driverName: string
  driverPhone: string
  dsAmount: number
  beoverdueDay: number
  /** a text such as "已锁车", or empty */
  lookStatus: string
  deviceNum: string
}

/** What a driver sees before they let their bank pay an item by itself. */
export interface SignInfo {
  contractNo: string
  fullName: string
  phone: string
  /** enciphered */
  cardNo: string
  carNumber: string
  brandName: string
  modelName: string
  payitem: {
    id: number
    typeName: string
    payMethod: number
    stage: number
    /** the most that one instalment takes */
    amount: number
    /** when the next one is due */
    ysPayTime: string
    /** paid by itself already */
    isSign: boolean
  }[]
}

/** Lease contracts: their plan, changes, renewal and return. */
export const contracts = calls(fleet, {
  ContractInfoAdd: post<ContractToSign, StatusReply>('/api/AppContractInfo/Add'),
  ContractInfoContractImgEdit: post<ContractRecord, StatusReply>('/api/AppContractInfo/ContractImgEdit'),
  ContractInfoGetQueryList: post<ContractQuery, StatusReply<ContractRow[]>>('/api/AppContractInfo/QueryList'),
  ContractInfoGetQueryListCom: post<ContractChoiceQuery, StatusReply<ContractChoice[]>>(
    '/api/AppContractInfo/QueryListCom',
  ),
  /** the renewal form asks with `Id` */
  ContractInfoGetGetContractDetail: get<{ id: number | string } | { Id: number | string }, StatusReply<ContractRecord>>(
    '/api/AppContractInfo/GetContractDetail',
  ),
  ContractInfoGetGetContractSignInfo: get<{ Id: number | string }, StatusReply<SignInfo>>(
    '/api/AppContractInfo/GetContractSignInfo',
  ),
  AppContractInfoRepaymentList: post<
    { pageIndex: number; pageSize: number; contractId: number },
    StatusReply<{ data?: PlanRow[] }>
  >('/api/AppContractInfo/RepaymentList'),
  ContractInfoGetGetPreviewPayment: post<Partial<ContractToSign>, StatusReply<PlanRow[]>>(
    '/api/AppContractInfo/GetPreviewPayment',
  ),
  AddChangecar: post<CarChange, StatusReply>('/api/AppContractInfo/AddChangecar'),
  ReplaceSjContract: post<CustomerReplacement, StatusReply>('/api/AppContractInfo/ReplaceSjContract'),
  /** `type` 1 with a plate: the changes from and to that car */
  ChangecarList: post<
    { pageIndex: number; pageSize: number; type?: number; carNumber: string },
    StatusReply<CarChangeRow[]>
  >('/api/AppContractInfo/List'),
  GetRefundcarInfo: post<
    { contractId: number; carNumber: string; driverId: number; carId: number },
    StatusReply<Partial<RentedCarState>>
  >('/api/AppContractInfo/GetRefundcarInfo'),
  Refundcar: post<CarReturn, StatusReply>('/api/AppContractInfo/Refundcar'),
  /** the backend spells it `contracId`; `isSf` 1 releases the car at once */
  ReturnCar: post<{ contracId: number; exitCarTime: string; isSf: number }, StatusReply>(
    '/api/AppContractInfo/ReturnCar',
  ),
  ContractInfoGetZcRecorder: post<
    { pageIndex: number; pageSize: number; driverName: string; carNumber: string },
    StatusReply<RentalRow[]>
  >('/api/AppContractInfo/GetZcRecorder'),
  ContractInfoRenewal: post<Renewal, StatusReply>('/api/AppContractInfo/Renewal'),
  ContractInfoGetListYq: post<{ carNumber: string; pageIndex: number }, StatusReply<{ data: OverdueRow[] }>>(
    '/api/AppContractInfo/GetListYq',
  ),
  AppContractInfoDelContract: post<{ id: number }, StatusReply>('/api/AppContractInfo/DelContract'),
})
