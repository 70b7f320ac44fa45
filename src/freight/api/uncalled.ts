import { calls, get, post } from '@/runtime'
import { fleet } from '@/store/backends'

/** What the backend offers to shippers and to other apps. No page asks for it yet. */
export const uncalled = calls(fleet, {
  AppMeetGetMeetDetail: post('/api/AppMeet/GetMeetDetail'),
  AppReceiptGetReceiptDetail: post('/api/AppReceipt/GetReceiptDetail'),

  CommaddressDelete: post('/api/Commaddress/Delete'),
  CommaddressInsertCommaddressInfo: post('/api/Commaddress/InsertCommaddressInfo'),
  CommaddressUpdatedCommaddressInfo: post('/api/Commaddress/UpdatedCommaddressInfo'),

  ConsignorAddConsignorInfo: post('/api/Consignor/AddConsignorInfo'),
  ConsignorGetConsignorDetailByID: post('/api/Consignor/GetConsignorDetailByID'),
  ConsignorUpdatedConsignorInfo: post('/api/Consignor/UpdatedConsignorInfo'),
  ConsignorUserCargoList: post('/api/Consignor/UserCargoList'),
  ConsignorUpdateCargoInfo: post('/api/Consignor/UpdateCargoInfo'),
  ConsignorAddressQueryPageList: post('/api/Consignor/AddressQueryPageList'),
  ConsignorGetOrderSumsByID: post('/api/Consignor/GetOrderSumsByID'),
  ConsignorQueryPageList: post('/api/Consignor/GetPayorderList'),
  ConsignorGetReceiptDetailDto: post('/api/Consignor/GetReceiptDetailDto'),
  GetCargoOrderDetailByID: get('/api/Consignor/GetCargoOrderDetailByID'),

  DriverAdddriverInfo: post('/api/Driver/AdddriverInfo'),
  SendCode: post('/api/Driver/SendCode'),
  GetDriverDetailByID: post('/api/Driver/GetDriverDetailByID'),
  DriverUpdateddriverInfo: post('/api/Driver/UpdateddriverInfo'),

  OrderServerFeeAddServerFeeInfo: post('/api/OrderServerFee/AddServerFeeInfo'),
  OrderServerFeeUpdatedServerFeeInfo: post('/api/OrderServerFee/UpdatedServerFeeInfo'),
  OrderServerFeeUpdatedServerFeeByCId: post('/api/OrderServerFee/UpdatedServerFeeByCId'),

  WxUserAddVoteResult: post('/api/WxUser/AddVoteResult'),
  WxUserUpdateUserInfo: post('/api/WxUser/UpdateUserInfo'),
  WxUserGetUserInfo: post('/api/WxUser/GetUserInfo'),
  WxUserExit: get('/api/WxUser/Exit'),

  DriverCargoGetDriverReport: post('/api/DriverCargo/GetDriverReport'),
  AppCargoSetIsHot: post('/api/AppCargo/SetIsHot'),
  DriverCargoGetPubDetail: get('/api/DriverCargo/GetPubDetail'),
})
