import { calls, get, post } from '@/runtime'
import { content } from '@/store/backends'

/* What the backend offers besides. No page asks for it yet. */

export const uncalled = calls(content, {
  GetNewsPlanting: get('/api/News/GetNewsPlanting'),
  GetPolicyTypeList: get('/api/News/GetPolicyTypeList'),

  getDynamicCityInfo: get('/api/Circle/GetDynamicCityInfo'),

  RegulationsGetRegulationsByCityCode: get('/api/Regulations/GetRegulationsByCityCode'),
  RegulationsGetGetRegulationsById: get('/api/Regulations/GetGetRegulationsById'),

  HPostHouseGetHx: get('/api/HPostHouse/GetHx'),
  GetServiceItemsList: get('/api/HPostHouse/GetServiceItemsList'),
  GetUserHReceivingRecordList: get('/api/HPostHouse/GetUserHReceivingRecordList'),

  GetInquiryList: get('/api/InquiryManager/GetInquiryList'),

  CouponSelectUsertCount: get('/api/Coupon/SelectUsertCount'),
  CouponGetCarCouponListByDealerID: get('/api/Coupon/GetCarCouponListByDealerID'),
  CouponCheckCouponSupportyId: get('/api/Coupon/CheckCouponSupportyId'),
  CouponGetUserAwardInfoById: get('/api/Coupon/getUserAwardInfoById'),

  RaffleUpdateUserAwardInfo: post('/api/Raffle/UpdateUserAwardInfo'),

  ElectricPileUserRecharge: post('/api/ElectricPile/UserRecharge'),

  WxPayJsApiPayFrom: get('/api/WxPay/JsApiPayFrom'),

  ElectricPileGetActivityId: get('/api/ElectricPile/GetActivityId'),
  ElectricPileCztest: post('/api/ElectricPile/Cztest'),
  GetUserCouponInfo: post('/api/ElectricPile/GetUserCouponInfo'),
  UserConfirmCoupon: post('/api/ElectricPile/UserConfirmCoupon'),
  GetQueryStationStatus: post('/api/app/XjChargeInfo/GetQueryStationStatus'),

  getMaintainerIndex: get('/api/Maintainer/GetMaintainerIndex'),
  getDynamicPage: get('/api/Maintainer/GetDynamicPage'),
  addShopInfo: get('/api/Maintainer/AddShopInfo'),
})
