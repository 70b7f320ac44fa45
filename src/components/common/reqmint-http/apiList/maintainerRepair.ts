import { calls, get } from '@/runtime'
import { content } from '@/store/backends'
import type { RepairShopRow } from './maintain'
import type { NewsComment } from './article'
import type { ContentReply } from './replies'

/** What a part costs, with the work. */
export interface PartsQuote {
  id: number
  partsName: string
  /** a few words on it, joined with "," */
  tips?: string | null
  /** yuan */
  laborPrice?: number | string | null
  partsPrice?: number | string | null
}
export interface PartsDetail {
  Parts: {
    id: number
    partsName: string
    /** HTML */
    editorContent?: string | null
    /** the materials as JSON: `explain`, `count`, and `price`, which is that of the whole line */
    basicDetails?: string | null
    laborPrice?: number | string | null
  }
  photo?: { photoUrl: string }[] | null
  VehicleSeries?: { seriesId: number; seriesName: string; picPath: string }[] | null
  Maintainers?: RepairShopRow[] | null
  Comment?: { commentCount?: number; commentList?: NewsComment[] | null } | null
}
/** An entry of the repair encyclopedia. */
export interface BaikeRow {
  baiKeId: number
  title: string
  photoUrl?: string | null
  createTime: string
}

export interface PartsBrand {
  brandId: number
  brandName: string
  brandPhoto: string
}

type List<Row> = ContentReply<Row[] | null>

/** What repairs cost, and how they are done. */
export const maintainerRepair = calls(content, {
  getPartsBrandList: get<void, List<PartsBrand>>('/api/MaintainerRepair/GetPartsBrandList'),
  /** `brandId` '' is all brands */
  getPartsListBySearch: get<{ brandId: number | ''; keyword: string; page: number }, List<PartsQuote>>(
    '/api/MaintainerRepair/GetPartsListBySearch',
  ),
  getPartsDetialById: get<{ partsId: string; userID?: number }, ContentReply<PartsDetail | null>>(
    '/api/MaintainerRepair/GetPartsDetialById',
  ),
  /** shops that offer the part */
  getPartsMaintainersById: get<{ partsId: string }, List<{ name: string; address: string; tel: string }>>(
    '/api/MaintainerRepair/GetPartsMaintainersById',
  ),

  gettBaiKeCategory: get<void, List<{ categoryId: number; categoryName: string }>>(
    '/api/MaintainerRepair/GettBaiKeCategory',
  ),
  /** `typeId` 0 is all categories */
  getPartsBaiKeBySearch: get<{ typeId: number; page: number }, List<BaikeRow>>(
    '/api/MaintainerRepair/GetPartsBaiKeBySearch',
  ),
})
