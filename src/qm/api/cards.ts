import { calls, post } from '@/runtime'
import { fleet, type StatusReply } from '@/store/backends'

/** Charging credit that a company gives to a driver, who claims it with the code. */
export interface ChargingCardRecord {
  id: number
  amount: number
  code: string
  /** "1" claimed, "0" not yet */
  status: string
  updatetime: string
}

export const cards = calls(fleet, {
  FlowGetSysFlowCdkeyList: post<
    { pageIndex: number; pageSize: number; status: string },
    StatusReply<{ data: ChargingCardRecord[] }>
  >('/api/Flow/GetSysFlowCdkeyList'),
  FlowAdd: post<{ amount: number; num: number }, StatusReply>('/api/Flow/Add'),
  FlowGetTotalAmount: post<void, StatusReply<number | string>>('/api/Flow/GetTotalAmount'),
})
