import { calls, get, post } from '@/runtime'
import { fleet, type StatusReply } from '@/store/backends'
import type { Inspection, InspectionRecord } from './handover'

/** Which way money goes when a contract is settled. */
export const moneyDirections: Record<number, string> = { 1: '退款', 2: '收款' }

/** What is due, by the number of steps that are done. */
export const settlementSteps = ['待验车', '事故待确认', '违章待确认', '财务待确认', '尾款待确认', '已完成']

/** A contract whose car came back in the standard mode, settled in five steps. A step is done at 2. */
export interface SettlementRecord {
  id: number
  contractId: number
  contractNo: string
  fleetId: number
  carNumber: string
  driverName: string
  /** 0 not finished, 2 finished */
  status: number
  exitCarTime: string
  chkcarStatus: number
  accidentStatus: number
  violationStatus: number
  finaceStatus: number
  balancePayStatus: number
  chkcarTime: string
  accidentTime: string
  violationTime: string
  finaceTime: string
  finishTime: string
}

/** How many steps are done: the latest done one decides. */
export function stepsDone(record: SettlementRecord): number {
  const { chkcarStatus, accidentStatus, violationStatus, finaceStatus, balancePayStatus } = record
  return [chkcarStatus, accidentStatus, violationStatus, finaceStatus, balancePayStatus].lastIndexOf(2) + 1
}

/** What every step is sent with and read back by. */
export interface StepKey {
  accountsId: number
  contractId: number
}
interface Step extends StepKey {
  /** true: the step is being filled in */
  add?: boolean
  contractNo: string
  remark: string
}

/** The first step: an inspection that belongs to the settlement. */
export type SettledInspection = Omit<Inspection, 'cdName' | 'contractNo'> & { add: boolean }

export interface AccidentCostItem {
  id: number
  /** accidentCostType */
  accidentType: number
  accidentTypeName: string
  amount: number
  remark: string
}
export interface AccidentStep extends Step {
  accidentNum: number
  handler: string
  handleTime: string
  remarkImg: string
  items: AccidentCostItem[]
}

export interface ViolationFeeItem {
  id: number
  /** violationFeeType */
  violationType: number
  violationTypeName: string
  amount: number
  remark: string
  remarkImg: string
}
export interface ViolationStep extends Step {
  number: number
  /** penalty points */
  degree: number
  reviewer: string
  auditTime: string
  remarkImg: string
  items: ViolationFeeItem[]
}

export interface FinanceItem {
  id: number
  /** settlementFinanceType; 0 for what other steps brought in */
  itemType: number
  itemTypeName: string
  businessName?: string
  /** 1 paid back, 2 collected */
  incomeType: number
  amount: number | ''
  remark: string
  contractId: number
  img?: string
  isShowDel?: boolean
  disabledAmount?: boolean
}
export interface FinanceStep extends Step {
  reviewer: string
  auditTime: string
  /** 1 paid back, 2 collected */
  billType: number
  billAmount: number
  /** the whole deposit */
  depositAmount: number
  refundedDeposit: number
  bankName: string
  bankCard: string
  img: string
  items: FinanceItem[]
  fleetName?: string
}

/** Where an item of the bill comes from. */
export const billSources: Record<number, string> = { 0: '退款', 1: '验车', 2: '事故', 3: '违章' }
export interface BillItem {
  businessType: number
  itemTypeName: string
  incomeType: number
  amount: number
}

export interface FinanceResult {
  itemTypeName: string
  billType: number
  billAmount: number
}
export interface TailMoneyStep extends Step {
  /** the contract's final state: 2 completed, -1 terminated */
  signStatus: number
  reviewer: string
  auditTime: string
  /** 1 paid back, 2 collected */
  incomeType: number
  balanceAmount: number
  depositAmount: number
  deposit?: number
  remarkImg: string
  items: FinanceItem[]
}

export const settlements = calls(fleet, {
  APPContractAccountsList: post<
    { pageIndex: number; pageSize: number; carNumber: string },
    StatusReply<{ data: SettlementRecord[] }>
  >('/api/APPContractAccounts/List'),
  APPContractAccountsChkCar: post<SettledInspection, StatusReply>('/api/APPContractAccounts/ChkCar'),
  APPContractAccountsGetChkCarInfo: post<{ contractId: number }, StatusReply<InspectionRecord | null>>(
    '/api/APPContractAccounts/GetChkCarInfo',
  ),
  /** `step` 1 to 5: it and all after it are open again */
  APPContractAccountsGoBack: post<{ contractId: number; step: number; contractNo: string }, StatusReply>(
    '/api/APPContractAccounts/GoBack',
  ),
  APPContractAccountsDelAccounts: post<StepKey, StatusReply>('/api/APPContractAccounts/DelAccounts'),
  APPContractAccountsGetById: post<StepKey, StatusReply<SettlementRecord>>('/api/APPContractAccounts/GetById'),
  APPContractAccountsAddCarAccident: post<AccidentStep, StatusReply>('/api/APPContractAccounts/AddCarAccident'),
  APPContractAccountsGetCarAccident: post<StepKey, StatusReply<AccidentStep | null>>(
    '/api/APPContractAccounts/GetCarAccident',
  ),
  APPContractAccountsAddCarViolation: post<ViolationStep, StatusReply>('/api/APPContractAccounts/AddCarViolation'),
  APPContractAccountsGetCarViolation: post<StepKey, StatusReply<ViolationStep | null>>(
    '/api/APPContractAccounts/GetCarViolation',
  ),
  APPContractAccountsAddContractFinance: post<FinanceStep, StatusReply>('/api/APPContractAccounts/AddContractFinance'),
  APPContractAccountsGetCarFinance: post<StepKey, StatusReply<FinanceStep | null>>(
    '/api/APPContractAccounts/GetCarFinance',
  ),
  APPContractAccountsGetAllItems: post<StepKey, StatusReply<BillItem[]>>('/api/APPContractAccounts/GetAllItems'),
  APPContractAccountsAddCarTailmoney: post<TailMoneyStep, StatusReply>('/api/APPContractAccounts/AddCarTailmoney'),
  APPContractAccountsGetByfinanceInfo: get<StepKey, StatusReply<FinanceResult | null>>(
    '/api/APPContractAccounts/GetByfinanceInfo',
  ),
  APPContractAccountsGetTailmoneyInfo: post<StepKey, StatusReply<TailMoneyStep | null>>(
    '/api/APPContractAccounts/GetTailmoneyInfo',
  ),
})
