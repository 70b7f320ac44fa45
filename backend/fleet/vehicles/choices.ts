/*
 * Pickers in the app get their vehicles, brands and models here, and staff keep the brand and
 * model lists. The vehicle pickers start from the same active vehicles and differ in what they ask
 * of lease or device. Brands and models share one set of list, detail, add, edit and delete calls
 * built by book, which gets the checks and the in-use rule of each kind as functions. Both kinds
 * are limited to the caller's group through ownOf, and models are tied to their brand by codeNo.
 */
import type { FleetBrand, FleetModel, PickedVehicle, ReadLicence } from '../../../src/qm/api/vehicles.ts'
import { files } from '../../files.ts'
import { must, mustTell, paged, status } from '../../replies.ts'
import type { Collection } from '../../world.ts'
import { desk, type StaffCall } from '../organisation/desk.ts'
import { brandCode, type Car, cars, companyOf, fleetBrands, fleetModels, groupOf, modelOf } from './cars.ts'
import { deviceOf } from '../devices/register.ts'
import { isActive } from './file.ts'
import { leaseOf, type Lease } from '../contracts/leases.ts'
import { seenCars } from './lists.ts'

/**
 * Company and model names are looked up at each call, so a renamed model shows at once.
 */
function choice(call: StaffCall<unknown>, car: Car): PickedVehicle {
  const { id, carNumber, fleetCompanyId } = car
  return { id, carNumber, fleetCompanyId, companyId: companyOf(call, car), ...modelOf(call, car) }
}
/** A vehicle that has come back is its customer's no more, though its contract is still being settled. */
function rented(call: StaffCall<unknown>, car: Car, isWanted: (lease: Lease) => boolean): PickedVehicle[] {
  // The answer is a list of one or none, so flatMap in the callers both filters and converts.
  const lease = leaseOf(call, car.id)
  if (!lease || lease.isReturned || !isWanted(lease)) return []
  const { contractId, driverId, fullName, type } = lease
  return [{ ...choice(call, car), contractId, leaseDriverId: driverId, fullName, type }]
}

/**
 * The fields that brands and models share; ownOf, told and book rely on no others.
 */
type Named = { id: number; name: string; companyId: number }
/** Brands and models are the group's own. */
function ownOf<Row extends Named>(call: StaffCall<unknown>, of: Collection<Row>): Row[] {
  call.rows(cars) // the first ones are made of the first models: before any of those is renamed or gone
  // Staff of a branch get the rows of the company above it, since groupOf climbs one level. The
  // filter makes a new array, so sorting newest first leaves the stored order alone.
  return call
    .rows(of)
    .filter(({ companyId }) => companyId === groupOf(call, call.me.companyId))
    .sort((a, b) => b.id - a.id)
}
/** what the backend keeps for itself is left out */
const told = (row: Named) => ({ ...row, companyId: undefined, photo: undefined })

export default desk(({ post }) => {
  const inUse = (call: StaffCall<unknown>) => seenCars(call).filter(car => isActive(call, car))

  for (const action of ['GetCarInfoXl', 'GetCarInfoXlC'])
    post(`/api/AppCommon/${action}`, call => status.ok(inUse(call).map(car => choice(call, car))))
  // The first two take every lease whose vehicle is not yet returned; the third only those not
  // delivered.
  for (const [action, isWanted] of [
    ['GetCarInfoAppHC', () => true],
    ['GetCarInfoAppYZ', () => true],
    ['GetCarInfoAppJC', lease => !lease.isDelivery], // still to be handed over
  ] satisfies [string, (lease: Lease) => boolean][])
    post(`/api/AppCommon/${action}`, call => status.ok(inUse(call).flatMap(car => rented(call, car, isWanted))))
  post('/api/AppCommon/GetCarNoBindDevices', call =>
    status.ok(
      inUse(call)
        .filter(({ id }) => !deviceOf(call, id))
        .map(car => choice(call, car)),
    ),
  )
  // A contract can only be signed for a vehicle that nobody rents.
  post('/api/AppCommon/GetCarBrandPhotoXl', call =>
    status.ok(
      inUse(call)
        .filter(({ id }) => !leaseOf(call, id))
        .map(car => choice(call, car)),
    ),
  )
  post('/api/AppCommon/GetCarBrandList', call => status.ok(ownOf(call, fleetBrands).map(told)))
  post('/api/AppCommon/GetCarModelList', call => status.ok(ownOf(call, fleetModels).map(told)))

  post('/api/AppCommon/GetCarJginfoXl', () =>
    status.ok([
      { id: 1, titleName: '深圳交管账号' },
      { id: 2, titleName: '广州交管账号' },
    ]),
  )

  // Reads what the photo's file is called: "粤B12345.jpg".
  post<{ image: string }>('/api/AppCommon/IdentificationImgBaiduXSZ', ({ body, find }) => {
    // One leading slash is taken off and one put on, so the path matches with or without it. An
    // unknown file gives an empty name and so the message below.
    const name = find(files, `/${String(body.image).replace(/^\//, '')}`)?.name ?? ''
    const [plate] = /[一-龥][A-Z][A-Z\d]{5,6}/.exec(name) ?? []
    // The numbers are made from the plate: 粤B12345 gives TZ12345, and LZVB1A2C3 followed by
    // 00012345, which is 17 characters.
    const read: ReadLicence = plate
      ? { hmhp: plate, fdjhm: `TZ${plate.slice(2)}`, clsbdh: `LZVB1A2C3${plate.slice(2).padStart(8, '0')}` }
      : { message: '未识别到行驶证信息' }
    return status.ok(read)
  })

  /** Brands and models alike: what a body may change, and what must hold. */
  function book<Row extends Named>(
    controller: string,
    list: string,
    of: Collection<Row>,
    name: string,
    write: (body: Partial<Row>, call: StaffCall<unknown>, id: number) => Partial<Row>,
    isUsed: (row: Row, call: StaffCall<unknown>) => boolean,
  ) {
    // Searching only the group's own rows makes another group's id look the same as a deleted one.
    const found = (call: StaffCall<{ id?: unknown }>) => {
      const row = ownOf(call, of).find(({ id }) => id === Number(call.body.id))
      must(row, `该${name}不存在或已被删除`)
      return row
    }

    post<{ name?: string }>(`/api/${controller}/${list}`, call => {
      const rows = ownOf(call, of).filter(row => row.name.includes(call.body.name ?? ''))
      return paged(call, rows, told)
    })
    post<{ id: number }>(`/api/${controller}/GetDetail`, call => status.ok(told(found(call))))
    post<Partial<Row>>(`/api/${controller}/Add`, call => {
      // The highest id is taken over all groups, so ids stay unique in the collection; the 0 makes
      // the first id 1 when it is empty. The id is needed before saving because write derives a
      // brand's code from it.
      const id = Math.max(0, ...call.rows(of).map(row => row.id)) + 1
      const fields = write(call.body, call, id)
      const companyId = groupOf(call, call.me.companyId)
      // The id and companyId come after the fields, so write cannot replace them.
      return status.ok(call.add(of, () => ({ ...fields, id, companyId }) as Row).id, '新增成功')
    })
    post<Partial<Row>>(`/api/${controller}/Edit`, call => {
      const row = found(call)
      // All checks in write run before anything is assigned, and the row's own id lets it keep its
      // name without counting as its own duplicate.
      Object.assign(row, write(call.body, call, row.id))
      return status.ok(row.id, '修改成功')
    })
    post<{ id: number }>(`/api/${controller}/Delete`, call => {
      const row = found(call)
      must(!isUsed(row, call), `该${name}正在使用，不能删除`)
      call.remove(of, each => each === row)
      return status.ok(1, '删除成功')
    })
  }

  book<FleetBrand & Named>(
    'AppCarBrand',
    'GetCarBrandList',
    fleetBrands,
    '品牌',
    (body, call, id) => {
      const name = body.name?.trim()
      must(name, '请输入品牌名称')
      must(!ownOf(call, fleetBrands).some(row => row.name === name && row.id !== id), '该品牌已存在')
      // A brand keeps its code for life, since its models point to it. A new one gets it from its
      // id: 17 gives P017.
      const codeNo = call.find(fleetBrands, id)?.codeNo ?? brandCode(id)
      // Models hold a copy of the brand's name, so a rename has to be carried over to them.
      for (const model of ownOf(call, fleetModels)) if (model.codeNo === codeNo) model.brandName = name
      return { name, codeNo }
    },
    ({ codeNo }, call) => ownOf(call, fleetModels).some(model => model.codeNo === codeNo),
  )
  // Vehicles refer to a model by id, so one can be renamed freely but not deleted while a vehicle
  // has it.
  book<FleetModel & Named & { photo: string }>(
    'AppCarModel',
    'GetCarModelList',
    fleetModels,
    '车型',
    (body, call, id) => {
      const name = body.name?.trim()
      // Only codeNo picks the brand; the brand name in the form is merely compared with it.
      const brand = ownOf(call, fleetBrands).find(({ codeNo }) => codeNo === body.codeNo)
      must(brand, '请选择品牌')
      mustTell(body, { brandName: brand.name }, '品牌信息已变更，请重新选择品牌')
      must(name, '请输入车型')
      // Two brands may each have a model of the same name; only a twin under one brand is refused.
      const twins = ownOf(call, fleetModels).filter(row => row.codeNo === brand.codeNo && row.name === name)
      must(!twins.some(row => row.id !== id), '该车型已存在')
      return { name, brandName: brand.name, codeNo: brand.codeNo }
    },
    ({ id }, call) => call.rows(cars).some(({ model }) => model === id),
  )
})
