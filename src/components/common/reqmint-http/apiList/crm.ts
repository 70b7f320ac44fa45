import { calls, post } from '@/runtime'
import { content } from '@/store/backends'
import type { ContentReply } from './replies'

/** A driver for the partner who rents and sells cars to freight drivers. City ids are the partner's. */
export interface FreightSignUp {
  contactMobile: string
  /** sent by the partner */
  code: string
  username: string
  obtainType: '租车' | '购车'
  contactCityId: number
  userCityId: number
  intentionCarType: number | string
  intentionCarTypeName: string
  channel: '快狗打车'
  contactCityName: string
  userCityName: string
}

/** A driver for the partner who supplies restaurants, as the partner has accepted it. */
export interface DeliverySignUp {
  name: string
  driverPhone: string
  experience: string
  recruitChannelSource: string
  /** sent by the partner */
  smsCode: string
  age: number
  vehicleTypeId: number
  vehicleTypeName: string
  cityName: string
  cityId: number
  /** empty where the partner names no districts */
  countyId: number | string
  countyName: string
}

/** Drivers who sign up with partners. */
export const crm = calls(content, {
  crmAddDiverParty: post<FreightSignUp, ContentReply>('/api/crm/Company/AddDiverParty'),
  /** our own copy */
  crmAddKL: post<DeliverySignUp, ContentReply>('/api/crm/Company/AddKL'),
})
