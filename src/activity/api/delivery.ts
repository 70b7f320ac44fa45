import type { DeliverySignUp } from '$ajax/crm'
import { calls, get, post } from '@/runtime'
import { deliveryPartner } from '@/store/backends'

export interface PartnerReply<T = unknown> {
  /** 200 is a success */
  code: number
  message?: string
  data?: T
}
export interface County {
  countyId: number | string
  countyName: string
}

const PATH = '/transportapp/open/activity'
/** The partner who hires drivers to supply restaurants. */
export const delivery = calls(deliveryPartner, {
  /** sends the code */
  authorize: get<{ platform: 'h5'; driverPhone: string }, PartnerReply>(`${PATH}/r/authorize`),
  countyListByCityId: get<
    { cityId: number; recruitChannelSource: string; platform: 'h5' },
    PartnerReply<{ countyList?: County[] | null } | null>
  >(`${PATH}/r/countyListByCityId`, { quiet: true }),
  /** signs the driver up */
  secondPage: post<DeliverySignUp, PartnerReply>(`${PATH}/w/secondPage?platform=h5`),
})
