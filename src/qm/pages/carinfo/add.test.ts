/*
 * Covers the vehicle form: filling it from a licence photo, making a fleet, brand and model on the
 * way, editing, deleting and adding photos. The tests compare what is sent with what came from the
 * backend, since an edit has to return fields that the user never saw or touched. They also check
 * which fields are required and what a user without the right to edit gets to see.
 */
import { expect, test } from 'vitest'
import { cars } from '#backend/fleet/vehicles/cars'
import { vehicleCounts } from '#backend/fleet/vehicles/lists'
import { openPage, type TestApp } from '#tests/openPage'
import { device, navigateTo } from '@/runtime'

const PAGE = 'qm/pages/carinfo/add'
/**
 * Sets the photo that the next pick returns. The file's name matters: the tests expect 粤B12345.jpg
 * to be read as that plate, while IMG_2031.jpg can't be read at all.
 */
const licence = (name: string) => (device.pickFiles = async () => [new File(['photo'], name, { type: 'image/jpeg' })])
/**
 * The wait lets the form close after saving, so that the caller goes on from the page before it.
 */
async function save(app: TestApp) {
  await app.tap('提交')
  await app.wait(1500)
}

test('a vehicle whose fleet, brand and model are made on the way', async () => {
  const app = await openPage('qm/pages/carinfo/carinfo?tab=1', { as: 'fleet' })
  // Counts from the backend's present rows at each call. Boolean serves as the filter and lets
  // every vehicle object through, so no vehicle is left out.
  const counts = () => vehicleCounts({ ...app.backend, sees: Boolean })
  const before = counts()
  await app.tap('新增')
  licence('粤B12345.jpg')
  await app.tap('上传行驶证自动填入信息')

  await app.tap('车队')
  await app.tap('新增')
  await app.type('车队名称', '坪山新队')
  await app.type('联系人', '周队长')
  await app.type('联系电话', '13800000000')
  await save(app)
  // The new fleet has to be in the list already when the form returns to it, without a reload by
  // the user.
  await app.tap('坪山新队')

  await app.tap('车型')
  await app.tap('新增')
  await app.tap('品牌')
  await app.tap('新增')
  await app.type('品牌名称', '山川汽车')
  await save(app)
  await app.tap('山川汽车')
  await app.type('车型', 'S9')
  await save(app)
  await app.tap('山川汽车-S9')

  await app.tap('车辆种类')
  await app.tap('确认')
  await save(app)
  expect(app.text()).toContain('粤B12345(S9)')
  // Exactly two counts grow by one, the total and the one for vehicles that stand empty; any other
  // change would fail the comparison.
  expect(counts()).toEqual({ ...before, allCarCount: before.allCarCount + 1, wzCarCount: before.wzCarCount + 1 })
  expect(app.sent('AppCarinfo/Add')[0]!.body).toMatchObject({
    carNumber: '粤B12345',
    companyId: 1,
    engineNumber: 'TZ12345',
    mileagekm: 0,
    rentingStatus: 0,
    isZyba: null,
  })
})

test('a licence that can’t be read changes nothing, one that can replaces all three', async () => {
  const app = await openPage(`${PAGE}?id=40`, { as: 'fleet' })
  const { carNumber } = app.backend.find(cars, 40)!
  licence('IMG_2031.jpg')
  await app.tap('上传行驶证自动填入信息')
  expect(app.text()).toContain('识别失败')
  // The old plate must survive the failed reading, or a bad photo would wipe a correct file.
  expect(app.text()).toContain(carNumber)
  licence('粤B54321.jpg')
  await app.tap('上传行驶证自动填入信息')
  expect(app.text()).toMatch(/粤B54321.*TZ54321/)
})

test('an edit sends back all that came, and a status that follows from a contract can’t be set', async () => {
  const app = await openPage(`${PAGE}?id=1`, { as: 'fleet' })
  await app.tap('在租状态')
  // No picker opens, as the status of a rented vehicle isn't the user's to choose.
  expect(app.text()).not.toContain('确认')
  await app.type('颜色', '绿色')
  await app.tap('修改')
  // The default makes a missing request fail in the comparison below, with a readable message, and
  // not while the array is taken apart.
  const [{ body: loaded } = { body: {} }] = app.sent('AppCarinfo/Edit')
  // Only the colour was typed. The renter and the maintenance distance have to come along
  // unchanged, or saving would lose them.
  expect(loaded).toMatchObject({
    id: 1,
    colour: '绿色',
    rentingStatus: 1,
    leaseDriverId: 1,
    maintainKm: expect.any(Number),
  })
  expect(app.backend.find(cars, 1)!.colour).toBe('绿色')
})

test('a vehicle that stands idle can be set aside, but not rented out by hand', async () => {
  const app = await openPage('qm/pages/carinfo/detail?id=43', { as: 'fleet' })
  expect(app.text()).toContain('在租状态 停运')
  await app.tap('.van-icon-edit')
  await app.tap('在租状态')
  // The status for a rented vehicle is absent from the choices, because it follows from a
  // contract.
  expect(app.all('.van-picker-column__item').map(choice => choice.textContent)).toEqual([
    '未租',
    '停运',
    '预订',
    '备用',
    '预售',
  ])
  await app.tap('备用')
  await app.tap('确认')
  await app.tap('修改')
  await app.wait(1500)
  expect(app.text()).toContain('在租状态 备用')
})

test('who may not edit reads the file, without the way to fill it in', async () => {
  const app = await openPage(`${PAGE}?id=1`, { as: '销售' })
  expect(app.text()).toContain('粤BD90917')
  expect(app.text()).not.toMatch(/上传行驶证|修改 |提交|删除/)
})

test('a deleted vehicle leads back past its own page', async () => {
  const app = await openPage('qm/pages/carinfo/search', { as: 'fleet' })
  await app.tap('.vehicle')
  await app.tap('.van-icon-edit')
  await app.tap('删除')
  expect(app.text()).toContain('确定要删除该车辆信息吗')
  await app.tap('.van-dialog__confirm')
  await app.wait(1500)
  // The id travels in a list even for a single vehicle.
  expect(app.sent('AppCarinfo/Delete')[0]!.body).toEqual({ id: [60] })
  // The form and the vehicle's own page are both skipped, since the latter would show a vehicle
  // that no longer exists.
  expect(app.route()).toBe('qm/pages/carinfo/search')
})

test('what must be there is asked for in its order, and nothing is sent', async () => {
  const app = await openPage(PAGE, { as: 'fleet' })
  await app.tap('提交')
  expect(app.text()).toContain('车牌号不能为空')
  await app.type('车牌号', '粤B00001')
  await app.tap('提交')
  expect(app.text()).toContain('车队不能为空')
  // Two refused attempts, first for the plate and then for the fleet, must leave no request
  // behind.
  expect(app.sent('AppCarinfo/Add')).toEqual([])
})

test('a file that came without a model or a fleet isn’t saved with number 0', async () => {
  const app = await openPage('qm/pages/home/home', { as: 'fleet' })
  // Taken out before the replacement below, which calls it; looking it up on the backend later
  // would make the function call itself.
  const { fetch } = app.backend
  app.backend.fetch = async request => {
    const response = await fetch(request)
    if (!request.url.endsWith('AppCarinfo/GetDetail')) return response
    const reply = (await response.json()) as { data: object }
    // Only the vehicle's detail answer is altered: its fleet is null and its model is empty, while
    // the other fields stay as they came.
    return Response.json({
      ...reply,
      data: { ...reply.data, fleetCompanyId: null, cdName: '', model: '', modelName: '' },
    })
  }
  await navigateTo(PAGE, { id: 40 })
  await app.wait(1)
  await app.tap('修改')
  expect(app.text()).toContain('车队不能为空')
  await app.tap('车队')
  await app.tap('宝安城配一队')
  await app.tap('修改')
  // Filling in the fleet moves the complaint on to the model, and still nothing is sent.
  expect([app.text(), app.sent('AppCarinfo/Edit')]).toEqual([expect.stringContaining('车型不能为空'), []])
})

test.each([1, 60])('photos that two add to vehicle %i at the same time are all there', async id => {
  const app = await openPage(`${PAGE}?id=${id}`, { as: 'fleet' })
  const car = app.backend.find(cars, id)!
  // An empty text splits into one empty part, so the filter is needed for a vehicle without
  // photos.
  const before = car.carImg.split(',').filter(Boolean)
  const theirs = 'uploads/car/theirs.jpg'
  licence('a.jpg')
  await app.tap('添加图片')
  // Somebody else's photo is stored after this form was loaded but before it is saved.
  car.carImg = [...before, theirs].join()
  await app.tap('修改')
  // The photo added here follows the old ones and the other person's comes last; sending back just
  // the loaded list would have dropped it.
  expect(car.carImg.split(',')).toEqual([...before, expect.stringContaining('.jpg'), theirs])
})
