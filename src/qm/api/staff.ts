import { calls, get, post } from '@/runtime'
import { fleet, type StatusReply } from '@/store/backends'

/** Somebody who works for a company and signs in to the fleet half of the app. */
export interface StaffMember {
  id: number
  /** the account that members bind */
  userName: string
  fullName: string
  phone: string
  companyId: number
  companyName: string
  jobId: number
  jobName: string
  /** 1 in use, 3 disabled */
  status: number
  /** the companies that they may see: ids and names, joined by "," */
  dataAuthority: string
  dataAuthorityName: string
  /** account of the traffic-management platform */
  jgAccount: string
}

/** the kind of user that works for the company, as its drivers don't */
export const STAFF = 2
export const DISABLED = 3
export const staffStates = { 1: '正常', [DISABLED]: '停用' }
export const isGoodPassword = (password: string): boolean => password.length >= 6 && password.length <= 16

/** What the staff form sends; an edited record comes with all its other fields. */
export interface StaffEntry {
  id?: number
  userName: string
  password: string
  companyId: number
  jobId: string
  fullName: string
  phone: string
  status: number
  dataAuthority: string
  dataAuthorityName: string
}

export interface Job {
  id: number
  jobName: string
}

export const staff = calls(fleet, {
  UserQueryPageList: post<
    { pageIndex: number; pageSize?: number; type: number },
    StatusReply<{ data: StaffMember[] | null }>
  >('/api/AppUser/QueryPageList'),
  UserAdd: post<StaffEntry, StatusReply>('/api/AppUser/Add'),
  UserEdit: post<StaffEntry, StatusReply>('/api/AppUser/Edit'),
  UserDel: post<{ id: number }, StatusReply>('/api/AppUser/Del'),
  UserGetById: get<{ userId: number }, StatusReply<StaffMember & { password?: string }>>('/api/AppUser/GetById'),
  UserSetPassword: post<{ password: string; newPassword: string }, StatusReply>('/api/AppUser/SetPassword'),
  CommonGetJobNames: get<{ companyId: number; pageIndex?: number; pageSize?: number }, StatusReply<Job[]>>(
    '/api/AppCommon/GetJobNames',
  ),
})
