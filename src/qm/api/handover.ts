import { calls, post } from '@/runtime'
import { fleet, type StatusReply } from '@/store/backends'

/** The two check lists for a car; each has a dictionary of its points. */
export const checkCategories: Record<number, string> = { 1: '通用', 2: '新能源' }

/** A point of a check list, noted at a handover or an inspection. */
export interface CheckItem {
  id: number
  /** 1 general, 2 new energy */
  categoryId: number
  /** a value of the category's dictionary */
  deliveryType: number
  /** its name there; handovers leave it empty */
  deliveryTypeName: string
  /** charged for it; handovers leave it empty */
  amount: number | ''
  /** ContractDeliveryItemStatus */
  status: string
  remark: string
  /** stored paths, joined with "," */
  img: string
}

/** A car handed over to the customer: one for each contract. */
export interface Delivery {
  contractId: number
  carNumber: string
  deliveryTime: string
  /** who handed it over */
  master: string
  deliveryAddress: string
  startKm: number | null
  oilQuantity: number | null
  enduranceKm: number | null
  remark: string
  deliveryImg: string
  signImg: string
  item: CheckItem[]
}
export interface DeliveryRow {
  contractId: number
  contractNo: string
  /** 0 not handed over yet */
  isDelivery: number
  deliveryTime: string
  master: string
}

export const deliveries = calls(fleet, {
  ContractDeliveryQueryList: post<
    { pageIndex: number; pageSize: number; carNumber: string },
    StatusReply<{ data: DeliveryRow[] }>
  >('/api/AppContractDelivery/QueryList'),
  ContractDeliveryAddDelivery: post<Delivery, StatusReply>('/api/AppContractDelivery/AddDelivery'),
  ContractDeliveryGetDelivery: post<{ contractId: number }, StatusReply<Delivery | null>>(
    '/api/AppContractDelivery/GetDelivery',
  ),
})

/** How a car looked when it was inspected, on its own or as the first step of a settlement. */
export interface Inspection {
  /** the settlement it belongs to; 0 for none */
  accountsId: number
  fleetId: number
  cdName: string
  contractId: number
  contractNo: string
  /** the reviewer */
  approved: string
  chkTime: string
  returnCarKm: number
  enduranceKm: number
  oilQuantity: number
  signImg: string
  chkImg: string
  remark: string
  /** read back as `items` */
  item: CheckItem[]
}
export interface InspectionRecord extends Omit<Inspection, 'item'> {
  id: number
  carNumber: string
  items: CheckItem[]
}

export const inspections = calls(fleet, {
  ChkCarAddChkCar: post<Inspection, StatusReply>('/api/AppChkCar/AddChkCar'),
  ChkCarGetChkCarInfo: post<
    { pageIndex: number; pageSize: number; contractId: number },
    StatusReply<InspectionRecord[] | null>
  >('/api/AppChkCar/GetChkCarInfo'),
})
