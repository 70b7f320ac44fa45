import { calls, post } from '@/runtime'
import { fleet, type StatusReply } from '@/store/backends'
import { formatDate } from '@/utils/dates'

/** Where a receivable stands, and whether money may be taken for it. */
export const receivableStates: Record<number, { text: string; open: boolean }> = {
  [-1]: { text: '已驳回', open: false },
  0: { text: '未完成', open: true },
  1: { text: '申请中', open: true },
  2: { text: '已完成', open: false },
}

/** One amount that a customer owes the fleet. */
export interface ReceivableItem {
  id: number
  contractId: number
  driverId: number
  driverName: string
  carNumber: string
  phone: string
  /** ContractPayitem; 0 what a settlement left over */
  type: number
  /** number of the instalment; empty or 0 for what is paid in one go */
  stage: number | null
  /** in full, received so far, still due */
  amount: number
  ysAmount: number
  dsAmount: number
  /** when it is due, and when it was last paid */
  ysPayTime: string
  sjPayTime: string
  status: number
}

/** What a receivable or receipt is for. `names` is the dictionary ContractPayitem. */
export const payItemName = (type: number | '' | null | undefined, names: Record<string, string>): string =>
  type === 0 ? '尾款结算' : (names[type ?? ''] ?? '')

/** "租金-3000元/2期" */
export const receivableLabel = (
  { type, dsAmount, stage }: Pick<ReceivableItem, 'type' | 'dsAmount' | 'stage'>,
  names: Record<string, string>,
): string => `${payItemName(type, names)}-${dsAmount}元${stage ? `/${stage}期` : ''}`

/** Opens the receipt form for a receivable: JSON in the query key `form`. */
export interface ReceiptHandover {
  contractId: number
  fullName: string
  carNumber: string
  ysPayTime: string
  dsAmount: number
  type: number
  /** the composed label */
  typeName: string
  repaymentYsId: number
}
export const receiptHandover = (row: ReceivableItem, names: Record<string, string>): ReceiptHandover => ({
  contractId: row.contractId,
  fullName: row.driverName,
  carNumber: row.carNumber,
  ysPayTime: formatDate(row.ysPayTime),
  dsAmount: row.dsAmount,
  type: row.type,
  typeName: receivableLabel(row, names),
  repaymentYsId: row.id,
})

export interface NewReceivable {
  carNumber: string
  fullName: string
  contractId: number
  leaseDriverId: number
  type: number
  amount: number
  ysPayTime: string
}

/** A contract that ends soon. */
export interface ExpiringRow {
  driverId: number
  fullName: string
  phone: string
  carNumber: string
  /** rent */
  contractAmount: number | null
  endTime: string
}
export interface OverdueCustomerRow {
  driverId: number
  driverName: string
  phone: string
  carNumber: string
  dsAmount: number
  /** when it was due */
  ysPayTime: string
  /** when the contract ends */
  refundTime: string
}

type Rows<T> = StatusReply<{ data: T[] }>
export interface CustomerSearch {
  driverName: string
  /** order: 0 ascending, 1 descending */
  type: number
  pageIndex: number
}

export const receivables = calls(fleet, {
  RepaymentYsGetAllList: post<CustomerSearch & { moneyType: number | null }, Rows<ReceivableItem>>(
    '/api/AppRepaymentYs/GetAllList',
  ),
  RepaymentYsGetList: post<{ contractId: number }, StatusReply<ReceivableItem[]>>('/api/AppRepaymentYs/GetList'),
  /** `moneyType` null stands for any pay item */
  RepaymentYsGetAllYsList: post<
    { carNumber: string; driverName: string; type: number; moneyType: number | null; pageIndex: number },
    Rows<ReceivableItem>
  >('/api/AppRepaymentYs/GetAllYsList'),
  RepaymentYsAddIncome: post<NewReceivable, StatusReply>('/api/AppRepaymentYs/AddIncome'),
  RepaymentYsGetExpectContract: post<CustomerSearch, Rows<OverdueCustomerRow>>('/api/AppRepaymentYs/GetExpectContract'),
  RepaymentYsGetFallConnection: post<CustomerSearch, Rows<ExpiringRow>>('/api/AppRepaymentYs/GetFallConnection'),
  RepaymentYsGetSkjl: post<{ carNumber: string; driverName: string }, StatusReply<ReceivableItem[]>>(
    '/api/AppRepaymentYs/GetSkjl',
  ),
})

/** Money that came in for a receivable. */
export interface NewReceipt {
  repaymentYsId: number
  /** IncomePayType; 20 withheld by Alipay */
  payType: number
  sjAmount: number
  sjPayTime: string
  remark: string
  /** stored paths, joined with "," */
  payeeImg: string
}
export interface IncomeRecord extends NewReceipt {
  id: number
  carNumber: string
  fullName: string
  /** what the receivable is for, under two names */
  feiType: number
  type: number
  stage: number | null
  /** the receivable in full */
  amount: number
  ysPayTime: string
}

export const receipts = calls(fleet, {
  /** `feiType` 0 stands for any pay item */
  FinanceIncomeGetList: post<{ title: string; feiType: number; pageIndex: number }, Rows<IncomeRecord>>(
    '/api/AppFinanceIncome/GetList',
  ),
  FinanceIncomeAddIncome: post<NewReceipt, StatusReply>('/api/AppFinanceIncome/AddIncome'),
})
