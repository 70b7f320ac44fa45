import { calls, post } from '@/runtime'
import { workshop } from '@/store/backends'

/** Customers and their cars. */
export const cars = calls(workshop, {
  apiAppShopCustomersCarAddByPost: post('/api/AppShopCustomersCar/Add'),
  apiAppShopCustomersCarBindCarByPost: post('/api/AppShopCustomersCar/BindCar'),
  apiAppShopCustomersCarEditByPost: post('/api/AppShopCustomersCar/Edit'),
  apiAppShopCustomersCarEditCarGradeByPost: post('/api/AppShopCustomersCar/EditCarGrade'),
  apiAppShopCustomersCarGetDetailByPost: post('/api/AppShopCustomersCar/GetDetail'),
  apiAppShopCustomersCarQueryMeetCarinfoListByPost: post('/api/AppShopCustomersCar/QueryMeetCarinfoList'),
})
