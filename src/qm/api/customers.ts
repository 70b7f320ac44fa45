import { calls, post } from '@/runtime'
import { fleet, type StatusReply } from '@/store/backends'

export const customerTypes: Record<number, string> = { 1: '个人', 2: '公司' }

/** A person or company that rents from the fleet. */
export interface Customer {
  id: number
  /** the fleet that they belong to, and its name */
  companyId: number
  cdName: string
  /** 1 person, 2 company; a new one goes out as the text that its picker holds */
  driverType: number | string
  fullName: string
  /** read enciphered, sent in plain text */
  cardNo: string
  /** 1 man, 0 woman */
  sex: number
  phone: string
  address: string
  urgentContacts: string
  urgentPhone: string
  urgentCardNo: string
  relation: string
  /** driver_licence; 0 none chosen */
  jzType: number
  /** salesperson */
  inputPeople: string
  /** when the driving licence was first issued */
  jzlzTime: string
  remark: string
  /** stored paths, joined with "," */
  remarkImg: string
}
export interface CustomerRecord extends Customer {
  /** the car that they have on lease */
  carNumber?: string
  carId?: number
  inputTime: string
}
export type CustomerToSave = Omit<Customer, 'id'> & { id?: number }

export interface LeasingCustomerRow {
  id: number
  fullName: string
  modelName: string
  /** ContractInfoType */
  contractType: number
  carNumber: string
  /** monthly rent */
  amount: number
  endTime: string
}
export interface CustomerRow {
  id: number
  fullName: string
  cdName: string
  phone: string
  driverType: number
  createTime: string
}

type ListQuery = { type: string; pageIndex: number }

export const customers = calls(fleet, {
  SjDriverGetSjDriverList: post<ListQuery, StatusReply<{ data: CustomerRow[] }>>('/api/AppSjDriver/GetSjDriverList'),
  SjDriverGetDriverleaseList: post<ListQuery, StatusReply<{ data: LeasingCustomerRow[] }>>(
    '/api/AppSjDriver/GetDriverleaseList',
  ),
  SjDriverAdd: post<CustomerToSave, StatusReply>('/api/AppSjDriver/Add'),
  SjDriverAddCompany: post<CustomerToSave, StatusReply>('/api/AppSjDriver/AddCompany'),
  SjDriverEdit: post<CustomerToSave, StatusReply>('/api/AppSjDriver/Edit'),
  SjDriverEditCompany: post<CustomerToSave, StatusReply>('/api/AppSjDriver/EditCompany'),
  SjDriverDelete: post<{ id: number }, StatusReply>('/api/AppSjDriver/Delete'),
  SjDriverGetDetail: post<{ id: number }, StatusReply<CustomerRecord>>('/api/AppSjDriver/GetDetail', {
    headers: { version: '2' },
  }),
})

/** A customer to choose. */
export type CustomerChoice = Pick<CustomerRow, 'id' | 'fullName' | 'phone' | 'driverType'>

/** What was read from a photo; nothing when the first field is missing. */
export interface ReadIdCard {
  /** ID number, name, sex ("男" or "女"), address */
  gmsfhm?: string
  xm?: string
  xb?: string
  zz?: string
}
export interface ReadDrivingLicence {
  /** class, first issue ("20180507"), name, sex, address, number */
  zjcx?: string
  cclzrq?: string
  xm?: string
  xb?: string
  zz?: string
  zh?: string
}

/** Choosing customers, and reading their papers. */
export const customerChoices = calls(fleet, {
  CommonGetSjDriverAllList: post<{ driverType?: number }, StatusReply<CustomerChoice[]>>(
    '/api/AppCommon/GetSjDriverAllList',
  ),
  CommonGetSjDriverPhoneXlList: post<{ driverType: number }, StatusReply<CustomerChoice[]>>(
    '/api/AppCommon/GetSjDriverPhoneXlList',
  ),
  IdentificationImgBaiduSfz: post<{ imgType: 1; image: string }, StatusReply<ReadIdCard | null>>(
    '/api/AppCommon/IdentificationImgBaiduSfz',
  ),
  IdentificationImgBaiduJSZ: post<{ imgType: 1; image: string }, StatusReply<ReadDrivingLicence | null>>(
    '/api/AppCommon/IdentificationImgBaiduJSZ',
  ),
})

/** A contact with a customer. */
export interface FollowUp {
  id?: number
  driverId: number
  fullName: string
  /** staff who may not see phones leave it out */
  phone?: string
  content: string
  followTime: string
  /** stored paths, joined with "," */
  img: string
}
export type FollowUpRecord = FollowUp & { id: number }

export const followUps = calls(fleet, {
  DriverFollowGetSjDriverFollowList: post<
    { driverId: number | string; driverName: string; pageIndex: number; pageSize: number } & Partial<
      Record<'fullName' | 'phone', string>
    >,
    StatusReply<{ data: FollowUpRecord[] }>
  >('/api/AppDriverFollow/GetSjDriverFollowList'),
  DriverFollowAdd: post<FollowUp, StatusReply>('/api/AppDriverFollow/Add'),
  DriverFollowUpdate: post<FollowUpRecord, StatusReply>('/api/AppDriverFollow/Update'),
  DriverFollowDetail: post<{ id: number }, StatusReply<FollowUpRecord>>('/api/AppDriverFollow/GetDetail'),
})
