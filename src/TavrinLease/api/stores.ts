import { calls, get, post } from '@/runtime'
import { lease, type StatusReply } from '@/store/backends'
import type { Page, Paging } from './sides'

/** A store of a merchant: the head store or a branch. */
export interface LeaseStore {
  id: number
  companyId: number
  isHead: boolean
  name: string
  logoPath: string
  linkMan: string
  /** Arrives enciphered (context "tv") and goes out in clear. */
  tel: string
  /** the district */
  areaID: number
  /** empty while a store has no region */
  provinceName: string
  cityName: string
  areaName: string
  address: string
  profile: string
  salesTel: string
  /** the first one is the header picture */
  pic: { type: number; img: string }[]
  /** GCJ-02; 0 where it isn't known */
  latitude: number
  longitude: number
}
/** What a form sends; 0 as the id of a new one. */
export type StoreDraft = Omit<LeaseStore, 'provinceName' | 'cityName' | 'areaName' | 'latitude' | 'longitude'>

/** What merchants do with their stores. */
export const stores = calls(lease, {
  AppStoreInfoStoreQueryPageList: post<Paging, Page<LeaseStore>>('/api/AppStoreInfo/StoreQueryPageList'),
  AppStoreInfoGetStoreDetail: get<{ Id: number }, StatusReply<LeaseStore>>('/api/AppStoreInfo/GetStoreDetail'),
  /** the merchant's head store, and how many of their orders wait */
  AppStoreInfoGetIndexStoreDetail: get<void, StatusReply<LeaseStore & { orderCount: number }>>(
    '/api/AppStoreInfo/GetIndexStoreDetail',
  ),
  AppStoreInfoAddStoreInfo: post<StoreDraft, StatusReply<number>>('/api/AppStoreInfo/AddStoreInfo'),
  AppStoreInfoUpdateStoreInfo: post<StoreDraft, StatusReply<number>>('/api/AppStoreInfo/UpdateStoreInfo'),
  AppStoreInfoDeleteStoreInfo: post<{ id: number }, StatusReply>('/api/AppStoreInfo/DeleteStoreInfo'),
})
