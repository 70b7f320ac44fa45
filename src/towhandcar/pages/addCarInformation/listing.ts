import { SALES, type SalesType, type SubmittedTruck, type TruckDetail, type TruckPhoto } from '$ajax/usedCar'
import { getTowCatTime2 } from '@/utils/dates'

/** A truck as its seller types it, over two pages. What belongs to the other way of selling waits there, and isn't sent. */
export interface Listing {
  /** 0 for a new one */
  id: number
  salesType: SalesType
  carName: string
  brandId: number | null
  brandName: string
  seriesId: number | null
  seriesName: string
  carTypeId: number | null
  carTypeName: string
  /* of a sale: 万, and cm */
  isInstalments: boolean
  fullPayment: number | null
  downPayment: number | null
  dimensionsLength: number | null
  dimensionsWidth: number | null
  dimensionsHeight: number | null
  /* of a sublease: yuan, and months */
  monthlyRent: number | null
  deposit: number | null
  periods: number | null
  totalWeight: number | null
  ratedLoad: number | null
  mileage: number | null
  volume: number | null

  /* second page; dates are "2024-05-07" */
  drivingPermitDate: string
  expirationDate: string
  /** 1 or 0, of a sale */
  isDavid: number
  isTransfer: number
  /** 10,000 km */
  workMileage: number | null
  /** province, city and district */
  region: string[]
  carAdders: string
  message: string
  rentBusinessName: string
  startRentTime: string
  endRentTime: string
  /** stored paths */
  drivingPath: string
  contractPath: string
  photos: string[]
  /** the photos as the backend keeps them */
  storedPhotos: TruckPhoto[]
}

export const blankListing = (salesType: SalesType): Listing => ({
  id: 0,
  salesType,
  carName: '',
  brandId: null,
  brandName: '',
  seriesId: null,
  seriesName: '',
  carTypeId: null,
  carTypeName: '',
  isInstalments: false,
  fullPayment: null,
  downPayment: null,
  dimensionsLength: null,
  dimensionsWidth: null,
  dimensionsHeight: null,
  monthlyRent: null,
  deposit: null,
  periods: null,
  totalWeight: null,
  ratedLoad: null,
  mileage: null,
  volume: null,
  drivingPermitDate: '',
  expirationDate: '',
  isDavid: 1,
  isTransfer: 1,
  workMileage: null,
  region: [],
  carAdders: '',
  message: '',
  rentBusinessName: '',
  startRentTime: '',
  endRentTime: '',
  drivingPath: '',
  contractPath: '',
  photos: [],
  storedPhotos: [],
})

/** The stored truck, to be edited. What only the other way of selling has is a 0 there, and empty here. */
export function listingOf({ carinfo, carphoto }: TruckDetail): Listing {
  const blank = blankListing(Number(carinfo.salesType) === SALES.sublease ? SALES.sublease : SALES.sale)
  const isSale = blank.salesType === SALES.sale
  const kept = Object.fromEntries(
    Object.keys(blank).map(name => [name, carinfo[name as keyof typeof carinfo] ?? blank[name as keyof Listing]]),
  ) as unknown as Listing
  const storedPhotos = carphoto ?? []
  return {
    ...kept,
    salesType: blank.salesType,
    ...(isSale
      ? { monthlyRent: null, deposit: null, periods: null, downPayment: kept.downPayment || null }
      : {
          fullPayment: null,
          downPayment: null,
          dimensionsLength: null,
          dimensionsWidth: null,
          dimensionsHeight: null,
        }),
    isInstalments: !!carinfo.isInstalments,
    isDavid: isSale ? Number(carinfo.isDavid) : 1,
    isTransfer: isSale ? Number(carinfo.isTransfer) : 1,
    drivingPermitDate: getTowCatTime2(carinfo.drivingPermitDate),
    expirationDate: getTowCatTime2(carinfo.expirationDate),
    startRentTime: getTowCatTime2(carinfo.startRentTime),
    endRentTime: getTowCatTime2(carinfo.endRentTime),
    region: carinfo.areaCrumb ? carinfo.areaCrumb.split('/') : [],
    photos: storedPhotos.map(({ photoUrl }) => photoUrl),
    storedPhotos,
  }
}

/** What is sent once all that it needs is there. Photos that were kept go back as they came. */
export function submissionOf(listing: Listing, sellerId: number): SubmittedTruck {
  const { brandName: _brand, seriesName: _series, carTypeName: _type, region, photos, storedPhotos, ...told } = listing
  const isSale = listing.salesType === SALES.sale
  const ofSale = <T, None>(value: T, none: None) => (isSale ? value : none)
  const ofLease = <T, None>(value: T, none: None) => (isSale ? none : value)
  return {
    ...(told as { [K in keyof typeof told]: NonNullable<(typeof told)[K]> }),
    sellerId,
    salesType: `${listing.salesType}`,
    isInstalments: ofSale(listing.isInstalments, ''),
    fullPayment: ofSale(listing.fullPayment!, 0),
    downPayment: ofSale(listing.downPayment ?? (listing.id ? 0 : undefined), 0), // an edit takes the old one away
    dimensionsLength: ofSale(listing.dimensionsLength!, 0),
    dimensionsWidth: ofSale(listing.dimensionsWidth!, 0),
    dimensionsHeight: ofSale(listing.dimensionsHeight!, 0),
    monthlyRent: ofLease(Math.trunc(listing.monthlyRent!), 0),
    deposit: ofLease(Math.trunc(listing.deposit!), 0),
    periods: ofLease(Math.trunc(listing.periods!), 0),
    isDavid: ofSale(listing.isDavid, 1),
    isTransfer: ofSale(listing.isTransfer, 1),
    rentBusinessName: ofLease(listing.rentBusinessName, ''),
    startRentTime: ofLease(listing.startRentTime, ''),
    endRentTime: ofLease(listing.endRentTime, ''),
    contractPath: ofLease(listing.contractPath, ''),
    areaCrumb: region.join('/'),
    areaName: region[2] ?? '',
    idInfo: photos.map(
      path => storedPhotos.find(({ photoUrl }) => photoUrl === path) ?? { photoUrl: path, accountType: 0 },
    ),
  }
}
