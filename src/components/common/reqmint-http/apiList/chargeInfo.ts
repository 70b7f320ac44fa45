import { calls, post } from '@/runtime'
import { content } from '@/store/backends'
import type { ContentCodeReply as Reply } from './replies'

/** A station of the partner platform 快电. Prices are texts: yuan a kWh, "--" where it has no such pile. */
export interface PartnerStation {
  stationId: number | string
  stationName: string
  address: string
  /** km */
  distance: number | string | null
  /** GCJ-02 */
  stationLat: number | string
  stationLng: number | string
  /** fast piles */
  directFeeRemark: string
  directCount: number | string
  directFreeCount: number | string
  /** slow piles */
  alternateFeeRemark: string
  alternateCount: number | string
  alternateFreeCount: number | string
}
export interface PartnerStationDetail extends PartnerStation {
  openTime?: string | null
  /** the period that applies now: two times joined by "-" */
  currentTime?: string | null
  alternatePolicies?: PartnerPeriod[] | null
  originalDirectServicePriceRemark: string
  alternateServicePriceRemark: string
}
/** Times begin with their hour, "00" to "24"; prices are yuan a kWh. */
export interface PartnerPeriod {
  startTime: string
  endTime: string
  elecPrice: number
  sevicePrice: number
}
/** A page of the platform, which knows the user by `seq` in the web view's user agent. */
export interface PartnerPageLink {
  url: string
  seq: string
}

/** Stations of the partner platform 快电. */
export const chargeInfo = calls(content, {
  /** who the user is there */
  getChargeInfoUserToken: post<{ phone: string }, Reply<{ token: string }>>('/api/app/ChargeInfo/getUserToken', {
    says: () => '获取用户信息失败',
  }),
  getStationInfo: post<
    {
      /** "longitude,latitude" */
      location: string
      pageNo: number
      pageSize: number
      /** km */
      distance: 30
      /** 1 fast, 2 slow */
      chargeType: number | ''
      tagId: number | ''
    },
    Reply<{ stationInfos?: PartnerStation[] | null }>
  >('/api/app/ChargeInfo/getStationInfo'),
  getStationDetailInfo: post<{ stationId: string; location: string }, Reply<PartnerStationDetail>>(
    '/api/app/ChargeInfo/getStationDetailInfo',
  ),
  getChargeTags: post<void, Reply<{ id: number; name: string }[] | null>>('/api/app/ChargeInfo/getChargeTags', {
    quiet: true,
  }),
  getStartChargeUrl: post<{ token: string; qrCode: string }, Reply<PartnerPageLink>>(
    '/api/app/ChargeInfo/getStartChargeUrl',
  ),
  getUserCenterUrl: post<{ token: string }, Reply<PartnerPageLink>>('/api/app/ChargeInfo/getUserCenterUrl'),
})
