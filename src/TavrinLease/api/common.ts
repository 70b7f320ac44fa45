import { get, post } from '@/runtime'
import type { StatusReply } from '@/store/backends'
import type { DictionaryRow } from '@/store/dictionaries'
import { forBothSides, type Page, type Paging } from './sides'

export interface Area {
  areaID: number
  areaName: string
}

/** What the way down the catalogue has led to so far. */
export interface CatalogueSearch {
  BrandID: number
  brandName: string
  SeriesID: number
  seriesName: string
  vehicleName: string
}
export interface CatalogueBrand {
  brandID: number
  brandName: string
}
export interface CatalogueSeries {
  seriesID: number
  seriesName: string
}
export interface CatalogueModel {
  vehicleID: number
  vehicleName: string
}

/** Regions, models and words: `common(isUser).CommonGetAreaInfoXl({ parentID })`. */
export const common = forBothSides({
  /** the areas of an area; with 0 the provinces */
  CommonGetAreaInfoXl: post<{ parentID: number }, StatusReply<Area[]>>('/api/Common/GetAreaInfoXl'),
  CommonGetVehicleBrandXl: get<CatalogueSearch, StatusReply<CatalogueBrand[]>>('/api/Common/GetVehicleBrandXl'),
  CommonGetVehicleSeries: get<CatalogueSearch, StatusReply<CatalogueSeries[]>>('/api/Common/GetVehicleSeries'),
  CommonGetVehicleInfoXl: get<CatalogueSearch, StatusReply<CatalogueModel[]>>('/api/Common/GetVehicleInfoXl'),
  /** the words of a dictionary, such as "IncomePayType" */
  QueryCategoryDetailList: post<Paging & { categoryCode: string }, Page<DictionaryRow>>(
    '/api/Common/QueryCategoryDetailList',
  ),
})
