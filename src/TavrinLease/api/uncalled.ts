import { calls, get, post } from '@/runtime'
import { leaseForCustomers, lease } from '@/store/backends'

/* What the backend offers besides. No page asks for it yet. */

export const uncalledByCustomers = calls(leaseForCustomers, {
  AppQueryUsag: post('/api/App/QueryUsag'),

  AppCompanyCode: post('/api/AppCompany/SendCode'),

  CommonGetAreaInfoParenXl: post('/api/Common/GetAreaInfoParenXl'),

  AppOrderSignInfoDetail: get('/api/App/OrderSignInfoDetail'),
})

export const uncalledByMerchants = calls(lease, {
  AppStoreVehicleVehicleDelete: post('/api/AppStoreVehicle/VehicleDelete'),

  AppStoreOrderGetStoreDetail: get('/api/AppStoreOrder/GetStoreDetail'),
  AppStoreOrderDelete: post('/api/AppStoreOrder/Delete'),
})
