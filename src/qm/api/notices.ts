import { calls, get, post } from '@/runtime'
import { fleet, type StatusReply } from '@/store/backends'

/** What a company tells its own staff. */
export interface CompanyNotice {
  id: number
  title: string
  /** HTML, or text as somebody has typed it */
  contents: string
  /** the job that may read it; everybody when empty */
  visibleRange: string
  /** the author */
  createId: number
  createTime: string
}
export type NoticeEntry = Pick<CompanyNotice, 'title' | 'contents' | 'visibleRange'> & { id?: number }

/** What the operator tells all companies. */
export interface SystemNotice {
  id: number
  title: string
  contents: string
  createTime: string
}

export interface TodayFigures {
  /** cars signed under contract, cars rented out, yuan received */
  cntractCount: number
  rentCarCount: number
  ssAmount: number
}

export interface NoticeSummary {
  companyNotice?: Pick<CompanyNotice, 'title'> | null
  sysNotice?: Pick<SystemNotice, 'title'> | null
  noticetoday?: TodayFigures | null
}

interface PageOfNotices {
  carNumber: string
  pageIndex: number
  pageSize?: number
}

export const notices = calls(fleet, {
  SysCompanyNoticeQueryPageList: post<PageOfNotices, StatusReply<{ data: CompanyNotice[] | null }>>(
    '/api/AppSysCompanyNotice/QueryPageList',
  ),
  SysCompanyNoticeAdd: post<NoticeEntry, StatusReply>('/api/AppSysCompanyNotice/Add'),
  SysCompanyNoticeGetDetail: post<{ id: number }, StatusReply<CompanyNotice>>('/api/AppSysCompanyNotice/GetDetail'),
  SysCompanyNoticeUpdate: post<NoticeEntry, StatusReply>('/api/AppSysCompanyNotice/Update'),
  SysCompanyNoticeDelete: post<{ id: number }, StatusReply>('/api/AppSysCompanyNotice/Delete'),
  SysCompanyNoticeGetUserNoticetoday: post<void, StatusReply<TodayFigures>>(
    '/api/AppSysCompanyNotice/GetUserNoticetoday',
  ),
  SysCompanyNoticeGetNoticeInfo: post<{ companyId: number }, StatusReply<NoticeSummary | null>>(
    '/api/AppSysCompanyNotice/GetNoticeInfo',
  ),

  SysNoticeQueryPageList: post<PageOfNotices, StatusReply<{ data: SystemNotice[] | null }>>(
    '/api/AppSysNotice/QueryPageList',
  ),
  SysNoticeGetDetail: get<{ noticeId: number }, StatusReply<SystemNotice & { createdTime: string }>>(
    '/api/AppSysNotice/GetDetail',
  ),
})
