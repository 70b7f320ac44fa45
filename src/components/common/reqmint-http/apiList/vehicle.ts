import type { Amount, SeriesRow } from '@/components/car/series'
import { calls, get } from '@/runtime'
import { content } from '@/store/backends'
import { orElse, withData, type ContentReply } from './replies'
import type { SeriesSales } from './sales'

export interface BrandSummary {
  brandId: number
  brandName: string
  brandPhoto?: string
}

/** Chips that staff have arranged for a level, in place of those that its series' types make. */
export interface LevelChipOverride {
  firstId: number
  listz?: { name: string; list?: { seriesID: number }[] }[]
}
interface Catalogue extends ContentReply<{ id: number; name: string; list?: SeriesRow[] }[]> {
  /** names of the levels whose chips are their series' types, joined by "," */
  carType?: string
  dataZ?: LevelChipOverride[]
}

/** The head of a series' own page. */
export interface SeriesInfo extends SeriesRow {
  usageName?: string
  /** kg */
  minLoadWeight?: Amount
  maxLoadWeight?: Amount
  /** kWh */
  minBattery?: Amount
  maxBattery?: Amount
}
/** One configuration of a series; prices are in 万. */
export interface SeriesModel {
  carID: number
  carName: string
  minShopPrice?: Amount
  maxShopPrice?: Amount
  minCompanyPrice?: Amount
  maxCompanyPrice?: Amount
  vipMinShopPrice?: Amount
  /** 0 on sale, 1 production stopped */
  stopProduction?: number | string
}
export interface SeriesNews {
  newsId: number
  title: string
  source?: string
  photo?: string
}
export interface SeriesDetail {
  cateforyinfo?: SeriesInfo[]
  carinfo?: SeriesModel[]
  seriesNewinfo?: SeriesNews[]
}

/** What a dealer asks for a series or a model, in 万. */
export interface DealerQuote {
  dealerId: number
  dealerName: string
  isCertified?: number | boolean
  /** see `operatorType` of '@/components/car/series' */
  operatorType?: number | string
  latitude?: Amount
  longitude?: Amount
  address?: string
  dealerTel?: string
  shopPrice?: Amount
  maxShopPrice?: Amount
}

export interface VehicleInfo {
  vehicleId: number
  vehicleName?: string
  picPath?: string
  minCompanyPrice?: Amount
  maxCompanyPrice?: Amount
  avgMileage?: Amount
  volume?: Amount
  loadWeight?: Amount
  /** with its unit */
  powerrating?: string | null
  dimensionsLength?: Amount
  dimensionsWidth?: Amount
  dimensionsHeight?: Amount
  capacity?: Amount
}
export interface VehicleDetail {
  /** missing when the model has expired */
  vehicleinfo?: VehicleInfo | null
  picCount?: number
}

export interface CarPhoto {
  path: string
  /** see the photo pages' categories */
  photoTypeID: number
}

export interface ParameterRow {
  vehicleName: string
  vehicleValue?: string | number | null
}

export interface BrandCarInfo {
  brandInfo?: { logoPath?: string; brandName?: string; jianJie?: string | null } | null
  newsInfo?: { newsId: number; title: string; source?: string; picUrl?: string; createTime?: string }[]
}
export interface BrandDealer {
  operatorID: number
  operatorName: string
  operatorType?: number | string
  isCertified?: number | boolean
  address?: string
  tel?: string
}
export interface BrandSeries extends SeriesRow {
  categoryName?: string
}

/** A model with all its parameters, as the comparison lays them side by side. */
export interface ModelParameters {
  carID: number
  carName: string
  carPhoto?: string
  minCompanyPrice?: Amount
  maxCompanyPrice?: Amount
  itemExtValue?: { groupID: number; itemName: string; itemValue?: string | number | null }[]
}
export interface ParameterGroup {
  attributeSetId: number
  attributeSetName: string
}

export interface SeriesRanking {
  year?: number
  month?: number
  /** micro vans, light trucks, micro trucks, heavy trucks */
  wmSeries?: SeriesSales[]
  qkSeries?: SeriesSales[]
  wkSeries?: SeriesSales[]
  zkSeries?: SeriesSales[]
}

type Reply<T> = ContentReply<T | null | undefined>

/** Brands, series and models of the catalogue, and who sells them. */
export const vehicle = calls(content, {
  /** the recommended brands; its list stands beside `data` */
  getVehicletBrand: get<void, Reply<null> & { vehicleBrand?: BrandSummary[] }>('/api/Vehicle/GetVehicletBrand'),
  getSelectCarBrand: get<void, Reply<{ wuliuBrand?: BrandSummary[] }>>('/api/DealerCar/GetSelectCarBrand'),
  getHotBrandlist: get<void, Reply<BrandSummary[]>>('/api/Vehicle/GetHotBrandlist'),
  getbBrandCarInfo: get<{ brandId: number | string }, Reply<BrandCarInfo>>('/api/Index/GetbBrandCarInfo'),
  /** a brand's dealers in a city, 0 the whole country */
  getOperatorList: get<{ Areaid: number; brandId: number | string; page: number; size: number }, Reply<BrandDealer[]>>(
    '/api/Index/getOperatorList',
  ),

  /** every series there is, by level */
  getVehicleSeriesListNew: get<void, Catalogue>('/api/Index/GetVehicleSeriesListNews'),
  /** a brand's series on sale and no longer on sale */
  getVehicleSeriesByBid: get<
    { Brandid: number | string; page: number },
    Reply<{ ZSlist?: BrandSeries[]; WSlist?: BrandSeries[] }>
  >('/api/Index/GetVehicleSeriesByBid'),
  GetTopicInfoSearch: get<{ SearchText: string; page: number }, Reply<{ vehicleSeriesList?: SeriesRow[] }>>(
    '/api/PassengerCar/GetTopicInfoSearch',
  ),
  GetLogisticsInfoList: get<void, Reply<SeriesRanking>>('/api/Index/GetLogisticsInfoList'),

  getCarByCategoryById: get<{ seriesid: number | string; OperatorId: number }, Reply<SeriesDetail>>(
    '/api/Vehicle/GetCarByCategoryById',
  ),
  getCarListBySeriesId: get<
    { SeriesId: number | string; OperatorId?: number },
    Reply<{ carID: number; carName: string; jiBie?: number; carPhoto?: string }[]>
  >('/api/Vehicle/GetCarListBySeriesId'),
  /** `AreaName` is a city without "市", empty for the whole country */
  getTVehicleOperatorBysId: get<{ sid: number | string; AreaName: string; OperatorId: number }, Reply<DealerQuote[]>>(
    '/api/Vehicle/GetTVehicleOperatorBysId',
    withData,
  ),

  /** A model that is gone has no `vehicleinfo`, whatever `res` says. */
  getTVehicleDetialById: get<{ id: number | string }, Reply<VehicleDetail>>('/api/Vehicle/GetTVehicleDetialById', {
    accept: () => true,
  }),
  getTVehicleOperatorByCId: get<
    { cid: number | string; AreaName: string; OperatorId: number | string },
    Reply<{ dealershopinfo?: DealerQuote[] }>
  >('/api/Vehicle/GetTVehicleOperatorByCId', withData),
  getVehiclephotoById: get<{ id: number | string }, Reply<{ carPhotoList?: CarPhoto[] }>>(
    '/api/Vehicle/GetVehiclephotoById',
    orElse('暂无该车系数据!'),
  ),
  getVehicleAttributeById: get<{ id: number | string }, Reply<Record<string, ParameterRow[] | null | undefined>>>(
    '/api/Vehicle/GetVehicleAttributeById',
    orElse('暂无该车型数据!'),
  ),
  /** `cid`: model ids joined by "," */
  getCarExtValueList: get<{ cid: string }, Reply<ModelParameters[]>>('/api/Vehicle/GetCarExtValueList'),
  carExtGroupList: get<void, Reply<ParameterGroup[]>>('/api/Vehicle/CarExtGroupList'),
})
