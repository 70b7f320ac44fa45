import { calls, get, post } from '@/runtime'
import { fleet, type StatusReply } from '@/store/backends'

/** A company of the group. */
export interface Company {
  id: number
  name: string
  /** the company directly above; 0 for the group */
  parent_id: number
  /** place in the group's tree; 0 is the group itself */
  levelNum: number
}

/** the kind of company that a fleet is */
export const FLEET = 2
/** A part of a company, to which vehicles and customers belong. */
export interface Fleet {
  id: number
  /** the company that it belongs to */
  parent_id: number
  name: string
  liaisonMan: string
  liaisonPhone: string
}
export type FleetChoice = Pick<Fleet, 'id' | 'name' | 'liaisonMan'> & { companyId: number }

export interface CompanyProfile {
  id: number
  companyName: string
  carNum: number
  customerNum: number | string
  personnelNum: number | string
  registerTime: string
  expireTime: string
  expireDay: number
}

export interface CompanyApplication {
  name: string
  parent_id: number
  liaisonMan: string
  liaisonPhone: string
  address: string
  code: string
}

/** A row of the region table; "0" where a row doesn't reach that level. */
export interface AreaInfoRow {
  province: string
  city: string
  area: string
  town: string
  name: string
}

/** A setting of the company, such as how cars are returned. */
export interface CompanySetting {
  name: string
  dicKey: string
  dicValue: string
}

type Paged = { pageIndex: number; pageSize?: number }

export const company = calls(fleet, {
  CompanyRegister: post<CompanyApplication, StatusReply<string | number>>('/api/AppCompany/Register'),
  SendCodenewGS: post<{ tel: string; type: number }, StatusReply>('/api/AppAuth/SendCodenewGS'),
  CompanyGetCompanysInfo: post<Paged & { type: number }, StatusReply<{ data: Fleet[] | null }>>(
    '/api/AppCompany/GetCompanysInfo',
  ),
  CompanyGetUserDetailById: get<void, StatusReply<CompanyProfile>>('/api/AppCompany/GetUserDetailById'),
  CompanyGetDetail: post<{ id: number }, StatusReply<Fleet>>('/api/AppCompany/GetDetail'),
  CompanyAdd: post<Omit<Fleet, 'id'>, StatusReply>('/api/AppCompany/Add'),
  CompanyUpdate: post<Fleet, StatusReply>('/api/AppCompany/Update'),

  CommonGetCompanyFleet: post<void, StatusReply<FleetChoice[]>>('/api/AppCommon/GetCompanyFleet'),
  CommonGetCompanyAll: post<void, StatusReply<Company[]>>('/api/AppCommon/GetCompanyAll'),
  CommonGetCompanyLevel: post<void, StatusReply<Company[]>>('/api/AppCommon/GetCompanyLevel'),
  AppCommonGetAllAreaInfo: post<void, StatusReply<AreaInfoRow[]>>('/api/AppCommon/GetAllAreaInfo'),

  APPCompanySettGetList: post<{ companyId: number; dicType: number }, StatusReply<CompanySetting[] | null>>(
    '/api/APPCompanySett/GetList',
  ),
  APPCompanySettSett: post<{ companyId: number; dicType: number; items: CompanySetting[] }, StatusReply>(
    '/api/APPCompanySett/Sett',
  ),
})
