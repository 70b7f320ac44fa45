/*
 * Answers the lookups behind forms and filters, and takes in uploaded images. Choices narrow step
 * by step: a brand's id leads to its series, and a series' id to its models. The lookups are
 * registered on the plain routes, the upload on the signed-in ones.
 */
import type { CatalogueSearch } from '../../src/TavrinLease/api/common.ts'
import { brands } from '../catalogue/brands.ts'
import { models, series } from '../catalogue/cars.ts'
import { upload } from '../files.ts'
import { dictionary } from '../fleet/organisation/dictionary.ts'
import { paged, status } from '../replies.ts'
import { lease } from '../routes.ts'
import { areasIn } from './areas.ts'

/** What customers and merchants alike look up. */
export default lease(({ get, post, signedIn }) => {
  // A missing or unreadable parent becomes 0, which `areasIn` answers with the provinces.
  post<{ parentID: number }>('/api/Common/GetAreaInfoXl', ({ body }) => status.ok(areasIn(Number(body.parentID) || 0)))

  type Asked = Record<keyof CatalogueSearch, string>
  get('/api/Common/GetVehicleBrandXl', ({ rows }) =>
    status.ok(rows(brands).map(({ brandId, brandName }) => ({ brandID: brandId, brandName }))),
  )
  get('/api/Common/GetVehicleSeries', ({ rows, query }) => {
    const { BrandID } = query as Asked
    // Query values are text, hence the conversion; a missing id becomes NaN, which equals nothing,
    // and the list is empty.
    const found = rows(series).filter(({ brandID }) => brandID === Number(BrandID))
    return status.ok(found.map(({ seriesID, seriesName }) => ({ seriesID, seriesName })))
  })
  get('/api/Common/GetVehicleInfoXl', ({ rows, query }) => {
    const { SeriesID } = query as Asked
    const found = rows(models).filter(({ seriesID }) => seriesID === Number(SeriesID))
    // The `carID` of the catalogue goes out as `vehicleID`, the number by which the lease store's
    // vehicles name their model.
    return status.ok(found.map(({ carID, carName }) => ({ vehicleID: carID, vehicleName: carName })))
  })

  post<{ categoryCode: string }>('/api/Common/QueryCategoryDetailList', call =>
    paged(
      call,
      call.rows(dictionary).filter(({ categoryCode }) => categoryCode === call.body.categoryCode),
    ),
  )

  signedIn.post<FormData>('/api/AppFileUpload/AppUploadImages', async call =>
    status.ok([{ filePath: await upload(call) }]),
  )
})
