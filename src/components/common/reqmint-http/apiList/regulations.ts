import { calls, get, post } from '@/runtime'
import { content, openContent } from '@/store/backends'
import type { ContentReply } from './replies'

/** Whom a restriction is for, in figures. What isn't there or 0 says nothing. */
export interface RestrictionTarget {
  /** a bit for each class of trucks, from 1 for the smallest to 8 for the heaviest */
  truckType?: number
  /** 1 and 2: plates of other cities; 4, 8 and 16: the city's own */
  outPlateTypeBitmap?: number
  localPlatePrefix?: string
  tailCharTypeBitmap?: number
  /** kg of total mass: trucks above it; a negative one means trucks up to its absolute value */
  mLoad?: number
  /** the same in metres */
  length?: number
}
export interface RestrictionRecord {
  id: number | string
  title: string
  /** JSON: a list whose first item's `desc` tells whom and where in words */
  descriptionsJson?: string
  platePrefix?: string
  target?: RestrictionTarget | null
}
export interface RestrictionDetail {
  restrictedTime: string
  restrictedObject: string
  /** where it holds, in words */
  restrictedDescriptions: string
  /** JSON: points `{ lng, lat }` and lists of them */
  restrictedPolyline?: string | null
  /** Without it, points in inner lists are BD-09; all others are GCJ-02. */
  dataId?: string | null
}

/** Where trucks may not drive: anybody may ask. */
export const restrictions = calls(openContent, {
  /** all of a city, or those whose road holds the word */
  GetRegulationsByCityCode: get<
    { cityCode: number | string; keywords: string },
    ContentReply<RestrictionRecord[] | null>
  >(
    ({ cityCode, keywords }) =>
      `/api/Regulations/GetRegulationsByCityCode/${encodeURIComponent(cityCode)}/1/?keywords=${encodeURIComponent(keywords)}`,
  ),
  GetGetRegulationsById: get<{ id: string }, ContentReply<RestrictionDetail | null>>(
    ({ id }) => `/api/Regulations/GetGetRegulationsById/${encodeURIComponent(id)}`,
  ),
})

export interface TrafficViolation {
  carNumber: string
  /** the fine in yuan */
  money: number | string
  /** penalty points */
  degree: number | string
  address: string
  reason: string
  time: string
}
export const regulations = calls(content, {
  /** `carCode`, `carEngineCode`: the last six characters of the frame's and the engine's number */
  QueryViolation: post<{ carNumber: string; carCode: string; carEngineCode: string }, ContentReply<TrafficViolation[]>>(
    '/api/Regulations/QueryViolation',
    { accept: ({ res, data }) => res !== false && !!data },
  ),
  /** what the member has found so far */
  GetViolationList: get<{ userId: number; page: number }, ContentReply<TrafficViolation[] | null>>(
    '/api/Regulations/GetViolationList',
  ),
})
