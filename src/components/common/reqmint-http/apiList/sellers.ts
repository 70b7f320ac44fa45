import { calls, get, post } from '@/runtime'
import { content } from '@/store/backends'
import type { ContentReply } from './replies'

/** A seller of used trucks as buyers see them. */
export interface SellerCard {
  sellerId: number
  sellerName?: string
  companyName?: string
  /** whole addresses, or paths on the image host; the second one stands in for the first */
  wxavatarUrl?: string
  wxavatarUrl2?: string
  /** days */
  joinDate?: number
  /** trucks on the market */
  carCount?: number
  /** licence and store have been certified */
  isBusiness?: boolean
  isShop?: boolean
  tel?: string
  shopAddr?: string
  /** stands in for `shopAddr` */
  sellerAddr?: string
}

/** A member's own seller account. */
export interface SellerAccount {
  sellerId: number
  sellerName?: string
  wxavatarUrl?: string
  /** 0 under review: nothing can be listed yet */
  audit: number
  /* certified: identity, business licence, store */
  isAuthentication?: boolean
  isBusiness?: boolean
  isShop?: boolean
}

/** What a member signs up with; whoever has an account already changes it. */
export interface SellerSignUp {
  userID: number
  sellerId: 0
  sellerName: string
  sellerTel: string
  idcard: string
  /** province, city and district, a blank after each */
  sellerAddr: string
  /** the district without its last letter */
  areaName: string
  cardBack: ''
  cardFront: ''
  cardHold: ''
  password: ''
}

/** Each group's paths are joined by ",". `accountType`: 9 the store's front, 10 its desk, 11 where it repairs */
export interface ShopPhotos {
  photoUrl: string
  accountType: 9 | 10 | 11
}

export const sellers = calls(content, {
  /** Asks whether the member is a seller: "no" is an answer. */
  GetUserDetialById: get<{ userID: number }, ContentReply<SellerAccount[] | null>>('/api/UsedCar/GetUserDetialById', {
    accept: ({ res }) => res !== undefined,
  }),
  /** the same for pages that only sellers have: here "no" is a failure */
  getUserDetialById: get<{ userID: number }, ContentReply<SellerAccount[] | null>>('/api/UsedCar/GetUserDetialById'),
  getSellerDetialById: get<{ sellerId: number }, ContentReply<{ info?: { sellerTel?: string } | null } | null>>(
    '/api/UsedCar/GetSellerDetialById',
  ),
  /** the store that buyers see */
  getDealerSeriesDetialById: get<{ id: number | string }, ContentReply<{ sellerInfo: SellerCard }>>(
    '/api/UsedCar/GetDealerSeriesDetialById',
  ),

  addActivitiesInfo: post<SellerSignUp, ContentReply>('/api/UsedCar/AddActivitiesInfo'),
  addSellerCompany: post<
    { sellerId: number; companyName: string; registrationId: string; companyAddr: string; companyCert: string },
    ContentReply
  >('/api/UsedCar/addSellerCompany'),
  addSellerShop: post<{ sellerId: number; shopAddr: string; shopSize: string; idInfo: ShopPhotos[] }, ContentReply>(
    '/api/UsedCar/addSellerShop',
  ),
})
