import { calls, get, post } from '@/runtime'
import { content } from '@/store/backends'
import type { ContentReply } from './replies'

/** What a merchant gives, and, once it's claimed, the user's own copy of it. */
export interface MerchantCoupon {
  id: number
  /** 1 a share of the price (`discount`, in tenths), 2 an amount off (`down`) */
  couponType: number
  couponTittle: string
  discount?: number
  down?: number
  /** yuan to be spent */
  reached?: number
  startTime: string
  endTime: string
  /** left for everybody */
  amount: number
  /** how many a user may claim, and how many of them are left to this one */
  countLimit: number
  userCount: number
  describe?: string
  /** merchants; the first counts */
  dto?: CouponMerchant[] | null
  /* the user's own only */
  awardUserID?: number
  /** stored path of the code that the merchant scans */
  awardQrcode?: string
  beginDate?: string
  endDate?: string
}

export interface CouponMerchant {
  /** 1 a repair shop, 2 a dealer */
  operatorType: number | string
  operatorId: number
  operatorName: string
  operatorAddres?: string
  /** BD-09; 0 when it isn't known */
  latitude?: number | string
  longitude?: number | string
}

export interface Category {
  categoryDid: number
  categoryDname: string
}

type Coupons = ContentReply<MerchantCoupon[] | null>

/** `CategroyId` 0 is all of them. */
export const coupons = calls(content, {
  /** coupons are "T_CouponInfo" */
  CircleGetDynamicType: get<{ categoryname: string }, ContentReply<Category[] | null>>('/api/Circle/GetDynamicType'),
  CouponGetCouponList: get<{ uId: number; CategroyId: number; page: number }, Coupons>('/api/Coupon/GetCouponList'),
  /** the merchant's; `TypeID` 1 a repair shop */
  CouponGetCouponListByDealerID: get<{ userId: number; dealerId: number | string; TypeID: 1 }, Coupons>(
    '/api/Coupon/GetCouponListByDealerID',
  ),
  /** claims one */
  CouponGetUsertCoupons: post<{ couponId: number; wxUserId: number; wxName: string; tel: string }, ContentReply>(
    '/api/Coupon/GetUsertCoupons',
  ),

  CouponGetMyAwardListByUid: get<{ uId: number; CategroyId: number; page: number }, Coupons>(
    '/api/Coupon/GetMyAwardListByUid',
  ),
  /** `statu`: 1 used, 2 expired */
  CouponGetMyAwardHistoryByStatu: get<{ uId: number; statu: 1 | 2; page: number }, Coupons>(
    '/api/Coupon/GetMyAwardHistoryByStatu',
  ),
  CouponGetUserCouponInfoById: get<{ couponInId: number | string }, ContentReply<MerchantCoupon | null>>(
    '/api/Coupon/getUserCouponInfoById',
  ),

  /** the GCJ-02 position of an address */
  UsedCarGetgeocoderLatitude: post<{ address: string }, ContentReply<{ lat: number; lng: number }>>(
    '/api/UsedCar/GetgeocoderLatitude',
  ),
})
