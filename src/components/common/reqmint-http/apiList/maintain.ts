import { calls, get, post } from '@/runtime'
import { content } from '@/store/backends'
import type { ContentReply } from './replies'

/** A repair shop as lists tell it. */
export interface RepairShopRow {
  maintainerId: number
  name: string
  /** a stored picture */
  logo?: string | null
  /** certified by the platform */
  isMember?: boolean | number | null
  /** the brands that it repairs, joined with ","; the favourites have them one by one */
  shopBrand?: string | string[] | null
  /** metres from where the list was asked for */
  distance?: number | string | null
  hits?: number | null
  /** favourites only: messages that it has published lately */
  salseCount?: number | string | null
}

export interface RepairShop {
  name: string
  logo?: string | null
  openTime?: string | null
  /** names, joined with "," */
  facilities?: string | null
  address?: string | null
  /** BD-09 */
  latitude?: number | string | null
  longitude?: number | string | null
  /** the shop about itself */
  profiles?: string | null
  tel?: string | null
}
export interface RepairShopPage {
  ShopInfo: RepairShop
  ShopService?: { serviceName: string; servicePath: string }[] | null
  ShopBrand?: { brandID: number; brandName: string; brandPhoto: string }[] | null
  ShopPhoto?: { photoUrl: string }[] | null
  /** 1: the member keeps it as a favourite */
  IsCollection?: number
}

/** What a shop has published, as its page shows it. */
export interface ShopNewsRow {
  title: string
  /** stored pictures, joined with "," */
  imgUrl?: string | null
  hits?: number
  commentCount?: number
  /** likes */
  pointsInt?: number
}
export interface ShopNews {
  title: string
  content: string
  createTime: string
  imgUrl?: string | null
}

/** A shop that wants to be listed. */
export interface ShopSignUp {
  logo: string
  name: string
  /** codes, joined with ",": 1 WIFI, 2 停车位, 3 支付宝支付, 4 微信支付 */
  facilities: string
  openTime: string
  /** a mobile number, with which it will sign in */
  account: string
  password: string
  contacts: string
  tel: string
  profiles: string
  address: string
  entryFee: 0
}

type List<Row> = ContentReply<Row[] | null>
interface Kept {
  maintainerId: number
  userId: number
}

/** Repair shops. Positions that are sent are GCJ-02. */
export const maintain = calls(content, {
  getHotBrands: get<void, List<{ brandName: string; brandPhoto: string }>>('/api/Maintainer/GetHotBrand'),
  getShopList: get<{ Longitude: number; Latitude: number; page: number }, List<RepairShopRow>>(
    '/api/Maintainer/GetShopList',
  ),
  /** `keyword` is a brand's name or a shop's; `sort` 3 the nearest first, 4 the most visited */
  getShopListBySearch: get<
    { Latitude: number; Longitude: number; keyword: string; page: number; sort: 3 | 4 },
    List<RepairShopRow>
  >('/api/Maintainer/GetShopListBySearch'),

  MaintainerGetMaintainerIndex: get<{ MaintainerID: string; userID: number }, ContentReply<RepairShopPage | null>>(
    '/api/Maintainer/GetMaintainerIndex',
  ),
  /** counts a visit */
  addMaintainerShopHits: get<{ Id: string }, ContentReply>('/api/Maintainer/addShopHits', { quiet: true }),
  /** the latest first */
  MaintainerGetDynamicPage: get<{ MaintainerID: string; page: number }, List<ShopNewsRow>>(
    '/api/Maintainer/GetDynamicPage',
  ),
  getsjDynamicDetail: get<{ dynamicID: string; userID?: number }, ContentReply<ShopNews | null>>(
    '/api/Maintainer/getDynamicDetail',
  ),

  GetMyMaintainerCollectionList: get<{ UserId: number; page: number }, List<RepairShopRow>>(
    '/api/Maintainer/GetMyCollectionList',
  ),
  MaintainerAddDynamicCollection: post<Kept, ContentReply>('/api/Maintainer/AddDynamicCollection'),
  MaintainerCancelCollection: post<Kept, ContentReply>('/api/Maintainer/CancelCollection'),

  MaintainerAddShopInfo: post<ShopSignUp, ContentReply<number>>('/api/Maintainer/AddShopInfo', {
    accept: ({ data }, usual) => usual && Number(data) === 1,
  }),
})
