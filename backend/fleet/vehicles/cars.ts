import type { FleetBrand, FleetModel, Vehicle } from '../../../src/qm/api/vehicles.ts'
import { makers } from '../../catalogue/brands.ts'
import { series } from '../../catalogue/cars.ts'
import { picture } from '../../pictures/paths.ts'
import { random } from '../../random.ts'
import { daysAgo } from '../../time.ts'
import { collection, type World } from '../../world.ts'
import { companies, fleets } from '../organisation/companies.ts'

/** A company and its branches keep one list of brands and one of models. */
export const groupOf = ({ find }: World, companyId: number): number => {
  const above = find(companies, companyId)?.parent_id
  return above || companyId
}

/** The classes that the demonstration fleet is made of, by the catalogue's first series of each. */
const bought = [1, 11, 21, 31, 2, 12, 22, 3, 13, 4, 14, 7, 8, 18, 10, 20]

export const fleetBrands = collection<FleetBrand & { companyId: number }>('id', ({ find }) =>
  [...new Set(bought.map(id => find(series, id)!.brandID))]
    .sort((a, b) => a - b)
    .map((brandID, index) => ({
      id: index + 1,
      name: `${makers[brandID - 1]}汽车`,
      codeNo: brandCode(index + 1),
      companyId: 1,
    })),
)
export const brandCode = (id: number): string => `P${String(id).padStart(3, '0')}`

export const fleetModels = collection<FleetModel & { companyId: number; photo: string }>('id', ({ rows, find }) =>
  bought.map((seriesId, index) => {
    const { seriesName, brandID, hxType, picPath } = find(series, seriesId)!
    const maker = makers[brandID - 1]!
    const brand = rows(fleetBrands).find(({ name }) => name === `${maker}汽车`)!
    return {
      id: index + 1,
      brandName: brand.name,
      codeNo: brand.codeNo,
      name: `${seriesName.replace(maker, '')} ${hxType}`,
      companyId: 1,
      photo: picPath,
    }
  }),
)

/** What a vehicle's file keeps itself. Its fleet's and model's names, its renter, its device and its dates come from
 *  their own rows: see `fileOf`. */
export interface Car extends Omit<
  Vehicle,
  | 'companyId'
  | 'cdName'
  | 'modelName'
  | 'fullName'
  | 'leaseDriverId'
  | 'endTime'
  | 'insureEndTime'
  | 'nextCheckTime'
  | 'deviceId'
  | 'deviceNum'
> {
  /** since when nobody has rented it */
  idleFrom: string
}

export const CARS = 60
/** The first 34 are rented. The last is new and has nothing yet. */
const ownStatus = (id: number) => ({ 43: 4, 44: 4, 45: 6, 46: 6, 47: 7, 48: 7, 49: 8 })[id] ?? 0
const cityOf = ['粤B', '粤B', '粤A', '粤A', '粤S']
const colours = ['白色', '银灰色', '蓝色', '白色', '红色']

export const cars = collection<Car>('id', ({ rows }) => {
  const chance = random('fleet cars')
  return Array.from({ length: CARS }, (_, index) => {
    const id = index + 1
    const isNew = id === CARS
    const fleetCompanyId = (index % 5) + 1
    const model = rows(fleetModels)[chance.whole(0, bought.length - 1)]!
    const heavy = /轻卡|重卡|换电|充电|厢式|平板|仓栅|冷藏|保温/.test(model.name)
    const digits = String(chance.whole(10_000, 99_999))
    const mileagekm = isNew ? 0 : chance.whole(6_000, 148_000)
    return {
      id,
      fleetCompanyId,
      carNumber: cityOf[index % 5]! + (heavy ? `${digits}D` : `D${digits}`),
      colour: chance.pick(colours),
      model: model.id,
      carType: heavy ? 2 : 1,
      frameNumber: `LZV${chance.whole(10_000_000, 99_999_999)}${String(100_000 + id * 37)}`,
      engineNumber: `TZ${chance.whole(100_000, 999_999)}`,
      carBelonging: index % 7 === 3 ? '挂靠车辆' : '自有车辆',
      maintainKm: isNew ? 0 : Math.floor(mileagekm / 10_000) * 10_000,
      nextMaintainKm: (Math.floor(mileagekm / 10_000) + 1) * 10_000,
      mileagekm,
      attachment: index % 7 === 3 ? '顺联物流有限公司' : '',
      rohs: 2,
      rentingStatus: ownStatus(id),
      isZyba: isNew ? null : (index % 2) + 1,
      remark: id === 1 ? '右后门有轻微划痕，客户已知晓。充电口盖更换过一次。' : '',
      carImg: isNew
        ? ''
        : [model.photo, ...(id === 1 ? [picture.scene('depot', 'car1'), picture.scene('charge', 'car1')] : [])]
            .map(stored)
            .join(','),
      createTime: daysAgo(isNew ? 0.05 : 60 + chance.whole(0, 900)),
      idleFrom: daysAgo(isNew ? 0.05 : chance.whole(2, 45)),
    }
  })
})

export const companyOf = ({ find }: World, { fleetCompanyId }: Pick<Car, 'fleetCompanyId'>): number =>
  find(fleets, fleetCompanyId)?.parent_id ?? 0

export function modelOf({ find }: World, { model }: Pick<Car, 'model'>) {
  const found = find(fleetModels, model)
  return { brandName: found?.brandName ?? '', modelName: found?.name ?? '' }
}

/** A path as records keep it: relative to the backend's address. */
export const stored = (path: string): string => path.replace(/^\//, '')
