import { calls, post } from '@/runtime'
import { fleet, type StatusReply } from '@/store/backends'

/** Figures by the fields that the cards name. Rates are shares of 1. */
type Figures<Field extends string> = StatusReply<Partial<Record<Field, number | null>>>

export interface LedgerQuery {
  /** 1 days, 2 months */
  dayType: number
  startTime: string
  endTime: string
}
export interface LedgerRow {
  payDate: string
  receivableAmount: number | null
  receivedAmount: number | null
}

/** Where a device is: longitude and latitude in WGS-84, 0 for none. */
export interface DeviceSpot {
  id: number
  imei: string
  carNumber: string
  x: number
  y: number
  dir: number
  systime: number
}

export const reports = calls(fleet, {
  /** all: new leases, returns, customers who owe, deposits owed; shares of idle, overdue, repaired and damaged cars */
  ReportCarprofitGetAppReportIndex: post<
    void,
    Figures<'xZcount' | 'tZcount' | 'hkcount' | 'ytyjcount' | 'kZl' | 'yQl' | 'wXl' | 'sGl'>
  >('/api/AppReportCarprofit/GetAppReportIndex'),
  ReportCarprofitGetAppCarinfoTJ: post<
    void,
    Figures<
      | 'yzTotal'
      | 'dzTotal'
      | 'tyTotal'
      | 'insureCount'
      | 'checkupCount'
      | 'maintenanceCount'
      | 'accident'
      | 'czTotal'
      | 'ysTotal'
      | 'gpsTotal'
      | 'refundcarCount'
    >
  >('/api/AppReportCarprofit/GetAppCarinfoTJ'),
  ReportCarprofitGetReportDriverList: post<
    void,
    Figures<'totalSj' | 'leasedSjCount' | 'payrentSjCount' | 'xpireCount' | 'refundCount' | 'followCount'>
  >('/api/AppReportCarprofit/GetReportDriverList'),
  ReportCarprofitGetReportSalseList: post<void, Figures<'expSignCount' | 'signCount' | 'completeSignCount'>>(
    '/api/AppReportCarprofit/GetReportSalseList',
  ),
  ReportCarprofitGetAppCarinfoCw: post<
    void,
    Figures<
      | 'receivableAmount'
      | 'receivedAmount'
      | 'yfAmount'
      | 'yiFAmount'
      | 'dzCount'
      | 'lateDriverCount'
      | 'payrentSjCount'
      | 'ytyjCount'
    >
  >('/api/AppReportCarprofit/GetAppCarinfoCw'),
  /** the workbench's counters, by their names */
  ReportCarprofitGetAPPReportManage: post<void, StatusReply<Record<string, number> | null>>(
    '/api/AppReportCarprofit/GetAPPReportManage',
  ),
  /** devices: all, online, offline, not installed, moving */
  ReportCarprofitGetTboxInfoTj: post<
    void,
    Figures<'alltoxCount' | 'zxtoxCount' | 'lxtoxCount' | 'wazCount' | 'xstoxCount'>
  >('/api/AppReportCarprofit/GetTboxInfoTj'),
  AppReportCarprofitDeviceAndArea: post<{ pageIndex: number; pageSize: number }, StatusReply<{ data?: DeviceSpot[] }>>(
    '/api/AppReportCarprofit/DeviceAndArea',
  ),
  AppReportCarprofitGetFinanceLedger: post<LedgerQuery, StatusReply<LedgerRow[] | null>>(
    '/api/AppReportCarprofit/GetFinanceLedger',
  ),
})
