import { calls, post } from '@/runtime'
import { content } from '@/store/backends'
import type { ContentCodeReply } from './replies'

export const xjChargeInfo = calls(content, {
  /* nothing in the app asks for this yet */
  GetQueryStationStatus: post<{ stationIDs: (number | string)[] }, ContentCodeReply>(
    '/api/app/XjChargeInfo/GetQueryStationStatus',
  ),
})
