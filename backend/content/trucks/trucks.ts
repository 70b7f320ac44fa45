/*
 * Seeds a market of 150 used trucks from the catalogue and the approved sellers, and gives other
 * modules the means to filter, price, sort and shorten them. What must vary evenly, such as
 * seller, kind of sale and state, follows from a truck's index; the rest is drawn from a generator
 * named after its id. Dates count back from today. A row starts as a copy of `emptyTruck`, so
 * fields of the kind of sale that does not apply keep their empty values.
 */
import type { ListedTruck, SalesType, TruckPhoto, TruckRow } from '$ajax/usedCar'
import { brands } from '../../catalogue/brands.ts'
import { levels, models, series } from '../../catalogue/cars.ts'
import type { View } from '../../pictures/cars.ts'
import { cities } from '../../catalogue/cities.ts'
import { picture } from '../../pictures/paths.ts'
import { random } from '../../random.ts'
import { dayFromNow, daysAgo } from '../../time.ts'
import { collection, type World } from '../../world.ts'
import { sellers } from './sellers.ts'

/** A used truck on the market, or on its way there. */
export interface Truck extends Required<ListedTruck> {
  /**
   * The first one serves as the cover in lists.
   */
  photos: TruckPhoto[]
  /** 0 under review */
  audit: number
  /** 1 off the shelf */
  isShelves: number
  /**
   * Compared as text by `inOrder`, so all rows need the same sortable format.
   */
  createTime: string
  shelvesTime: string
  /** when its seller has last put it before the others */
  topTime: string
}

/**
 * The order matters: a truck shows the first few of these, so each has a side view as its cover.
 */
const views: View[] = ['side', 'front', 'rear', 'cargo', 'cabin', 'right', 'chassis', 'charging']
const reasons = [
  '换了大车，这台闲置',
  '线路停了，低价转让',
  '回老家发展，诚心转让',
  '车队更新，批量处理',
  '一手车，一直自己开',
]
const states = [
  '全程4S店保养，三电正常',
  '车况精品，无事故无水泡',
  '轮胎刚换，货厢无锈',
  '电池健康度九成以上',
  '有轻微划痕，不影响使用',
]
const titles = ['一手车 手续齐全', '公户车 随时看车', '带货源转让', '个人用车 车况好']

/** What is left of the price after so many years and 10,000 km. */
const worth = (price: number, years: number, driven: number) =>
  Number((price * 0.84 ** years * (1 - Math.min(0.3, driven / 60))).toFixed(2))

/**
 * `emptyTruck` is declared further down, so this callback must not run before the module has
 * finished loading.
 */
export const trucks = collection<Truck>('id', ({ rows }) => {
  // At least two approved sellers are needed: the first takes every tenth truck, and the others
  // share the rest by a remainder of `approved.length - 1`.
  const approved = rows(sellers).filter(({ audit }) => audit)
  return Array.from({ length: 150 }, (_, index) => {
    // Ids count down while age goes up, so the highest id is the newest truck.
    const id = 150 - index
    const chance = random(`truck${id}`)
    const own = index % 10 === 0
    // Adding `index / 10` shifts the round by one every ten trucks. With ten other sellers, slot 0
    // would otherwise fall to the indexes that are already taken by the first seller; now index 19
    // gives 19 + 1 = 20, which is slot 0.
    const seller = own ? approved[0]! : approved[1 + ((index + Math.floor(index / 10)) % (approved.length - 1))]!
    const one = chance.pick(rows(series))
    // Every series needs at least one model here.
    const model = rows(models).find(each => each.seriesID === one.seriesID)!
    // most stand where their seller does
    const home = rows(cities).find(({ cityName }) => seller.sellerAddr.includes(cityName))!
    // Every fifth truck stands elsewhere. `index % 20` is then 4, 9, 14 or 19, so the city list
    // must have at least 20 entries.
    const city = index % 5 === 4 ? rows(cities)[index % 20]! : home
    const district = chance.pick(city.districts)
    const salesType: SalesType = index % 3 === 1 ? 1 : 0

    const age = chance.whole(250, 2100)
    // In 10,000 km, at 1.2 to 3.6 a year: 730 days at a share of 0.5 make 2 × 2.4 = 4.8.
    const workMileage = Number(((age / 365) * (1.2 + chance.share() * 2.4)).toFixed(1))
    // A price of 10 after 2 years and 6 (10,000 km) gives 10 × 0.7056 × 0.9 = 6.35. The deduction
    // for distance stops at 30%, reached at 18.
    const fullPayment = worth(model.minCompanyPrice, age / 365, workMileage)
    const isInstalments = chance.share() < 0.4
    const months = chance.pick([24, 36, 48])
    // A lease cannot have begun before the truck was registered, hence the limit by `age`.
    const begun = chance.whole(60, Math.min(age, 600))
    // Rounded to steps of 50 yuan: a price of 12.34 gives 62 × 50 + 500 = 3600.
    const monthlyRent = Math.round(model.minCompanyPrice * 5) * 50 + 500
    const sale = {
      fullPayment,
      isInstalments,
      downPayment: isInstalments ? Number((fullPayment * 0.3).toFixed(2)) : 0,
      dimensionsLength: Math.round(model.dimensionsLength / 10),
      dimensionsWidth: Math.round(model.dimensionsWidth / 10),
      dimensionsHeight: Math.round(model.dimensionsHeight / 10),
      isTransfer: Number(chance.share() < 0.7),
      isDavid: Number(chance.share() < 0.5),
    }
    // Built for trucks on sale as well, so the draws that follow do not depend on `salesType`. The
    // lease ends in the future, as a negative number of days ago: begun 100 days ago for 24 months
    // gives 100 − 729.6 = −629.6.
    const sublease = {
      monthlyRent,
      deposit: monthlyRent * chance.whole(1, 3),
      periods: months,
      rentBusinessName: `${city.cityName.slice(0, 2)}绿动汽车租赁有限公司`,
      startRentTime: daysAgo(begun),
      endRentTime: daysAgo(begun - months * 30.4),
      contractPath: picture.paper('租赁合同', id),
    }
    const shown = views.map(view => picture.car(one.kind, one.seriesID, view))
    // Eight views and four scenes make twelve pictures, of which a truck gets 1 to 12 by `index %
    // 12`.
    const around = (['depot', 'road', 'shop', 'charge'] as const).map(name => picture.scene(name, id))
    return {
      ...emptyTruck,
      id,
      sellerId: seller.sellerId,
      salesType,
      carName: `${one.seriesName} ${one.hxType} ${workMileage < 2 ? '准新车' : chance.pick(titles)}`,
      brandId: one.brandID,
      seriesId: one.seriesID,
      carTypeId: one.levelId,
      ...(salesType ? sublease : sale),
      totalWeight: Math.round(model.loadWeight * 2.1),
      ratedLoad: model.loadWeight,
      mileage: model.avgMileage,
      volume: model.volume,
      workMileage,
      drivingPermitDate: `${dayFromNow(-age)}T00:00:00`,
      // one in six has ended
      expirationDate: `${dayFromNow(index % 6 === 2 ? -chance.whole(1, 90) : chance.whole(0, 340))}T00:00:00`,
      message: `${chance.pick(reasons)}。${chance.pick(states)}，跑了${workMileage}万公里，随时可以看车试驾。`,
      areaCrumb: `${city.province}/${city.cityName}/${district}`,
      areaName: district,
      carAdders: `${chance.pick(['物流大道', '工业北路', '创业路'])}${chance.whole(1, 288)}号停车场`,
      drivingPath: picture.paper('行驶证', id),
      photos: [...shown, ...around].slice(0, 1 + (index % 12)).map(photoUrl => ({ photoUrl, accountType: 0 })),
      audit: Number(own ? index % 50 !== 0 : index % 23 !== 5),
      isShelves: Number(own ? index % 50 === 10 : index % 19 === 7),
      createTime: daysAgo(index * 0.8 + 0.1),
      shelvesTime: daysAgo(index * 0.8),
    }
  })
})

/** All that a seller may write, as what it is. */
export const emptyTruck: Truck = {
  id: 0,
  sellerId: 0,
  salesType: 0,
  carName: '',
  brandId: 0,
  seriesId: 0,
  carTypeId: 0,
  fullPayment: 0,
  downPayment: 0,
  isInstalments: false,
  dimensionsLength: 0,
  dimensionsWidth: 0,
  dimensionsHeight: 0,
  monthlyRent: 0,
  deposit: 0,
  periods: 0,
  rentBusinessName: '',
  startRentTime: '',
  endRentTime: '',
  totalWeight: 0,
  ratedLoad: 0,
  mileage: 0,
  volume: 0,
  workMileage: 0,
  drivingPermitDate: '',
  expirationDate: '',
  isTransfer: 0,
  isDavid: 0,
  message: '',
  areaCrumb: '',
  areaName: '',
  carAdders: '',
  drivingPath: '',
  contractPath: '',
  photos: [],
  audit: 0,
  isShelves: 0,
  createTime: '',
  shelvesTime: '',
  topTime: '',
}

/**
 * A truck needs both approval and a place on the shelf; either state alone hides it.
 */
export const isForSale = ({ audit, isShelves }: Truck): boolean => !!audit && !isShelves
export const forSale = ({ rows }: World): Truck[] => rows(trucks).filter(isForSale)
/** in 万, or in yuan a month: only trucks of one kind can be compared */
export const priceOf = ({ salesType, fullPayment, monthlyRent }: Truck): number =>
  salesType ? monthlyRent : fullPayment
/** Those that their sellers have put before the others, then the newest. */
export const inOrder = (some: Truck[]): Truck[] =>
  some.toSorted((a, b) => b.topTime.localeCompare(a.topTime) || b.createTime.localeCompare(a.createTime))

/**
 * An id that is not found gives an empty name, so a truck with ids still at 0 does not break a
 * list.
 */
export const namesOf = ({ find }: World, { brandId, seriesId, carTypeId }: Truck) => ({
  brandName: find(brands, brandId)?.brandName ?? '',
  seriesName: find(series, seriesId)?.seriesName ?? '',
  carTypeName: levels.find(level => level.id === carTypeId)?.name ?? '',
})

/**
 * Fields are named one by one, which keeps `drivingPath` and `contractPath` out of lists.
 */
export const rowOf = (world: World, truck: Truck): Required<TruckRow> => ({
  id: truck.id,
  carName: truck.carName,
  carImg: truck.photos[0]?.photoUrl ?? '',
  createTime: truck.createTime,
  carTypeName: namesOf(world, truck).carTypeName,
  workMileage: truck.workMileage,
  salesType: truck.salesType,
  fullPayment: truck.fullPayment,
  monthlyRent: truck.monthlyRent,
  isTransfer: truck.isTransfer,
  isDavid: truck.isDavid,
  isInstalments: truck.isInstalments,
  expirationDate: truck.expirationDate,
})
