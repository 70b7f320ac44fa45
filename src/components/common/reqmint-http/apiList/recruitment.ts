import { calls, get, post } from '@/runtime'
import { content } from '@/store/backends'
import type { Category } from './coupons'
import { withData, type ContentReply } from './replies'

/** What a job offers or asks for: a category of "T_DriverRecruitment". */
export type JobTag = Category

/** A job for a driver. */
export interface JobRecord {
  id: number
  position: string
  /** yuan a month; a highest pay of 0 is still to be talked about */
  minSalary: number
  maxSalary: number
  /** JSON of its `JobTag`s; may be empty */
  tag?: string | null
  createTime: string
  /** a city, without "市" */
  areaName: string
  description: string
  /** from the province to the street, without anything between */
  address: string
  /** the employer's, for drivers with a profile; may be missing for them, too */
  conTel?: string | null
}

/** A new job; its salaries are digits. */
export interface JobPosting extends Record<'position' | 'minSalary' | 'maxSalary', string> {
  /** JSON of its `JobTag`s */
  tag: string
  address: string
  description: string
  areaName: string
}

/** Who looks for a job. */
export interface DriverProfile {
  /** always a new one: it replaces the one before */
  id: 0
  name: string
  /** class of the driving licence: "C1" */
  jzType: string
  /** 1: brings their own truck */
  isCar: 0 | 1
  /** what they want to earn: a number, or "面议" */
  price: string
  result: string
  openId: string
  userId: number
  phone: string
}

interface JobSearch {
  /** empty for all */
  cityName: string
  tag: number | ''
  /** thousands of yuan; a highest of 0 is no bound */
  minSalary: number
  maxSalary: number
  page: number
}

export const recruitment = calls(content, {
  getRecruitmentList: get<JobSearch, ContentReply<JobRecord[] | null>>('/api/DriverRecruitment/GetRecruitmentList'),
  /** the cities with jobs */
  getRecruitmentCityInfo: get<void, ContentReply<{ cityId: number; cityName: string }[] | null>>(
    '/api/DriverRecruitment/GetRecruitmentCityInfo',
    withData,
  ),
  getRecruitmentDetail: get<{ id: number | string }, ContentReply<JobRecord | null>>(
    '/api/DriverRecruitment/GetRecruitmentDetail',
  ),
  /** An answer without a profile is an answer, whatever `res` says. */
  getDriverInfoDetail: get<{ userId: number | undefined }, ContentReply<DriverProfile | null>>(
    '/api/DriverRecruitment/GetDriverInfoDetail',
    { accept: () => true },
  ),
  /** Keeps a driver's profile, or a new job, which comes as JSON in `dto`. */
  addDriverInfo: post<DriverProfile | { dto: string; AreaName: string }, ContentReply>(
    '/api/DriverRecruitment/AddDriverInfo',
  ),
})
