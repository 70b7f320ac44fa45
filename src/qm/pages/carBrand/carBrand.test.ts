import { expect, test } from 'vitest'
import { cars, fleetBrands, fleetModels } from '#backend/fleet/vehicles/cars'
import { openPage, type TestApp } from '#tests/openPage'

async function save(app: TestApp) {
  await app.tap('确认修改')
  await app.wait(1500)
}
async function remove(app: TestApp) {
  await app.tap('删除')
  await app.tap('.van-dialog__confirm')
}

test('a brand is found while its name is typed, renamed, and kept while models bear it', async () => {
  const app = await openPage('qm/pages/carBrand/carBrand', { as: 'fleet' })
  await app.type('请输入品牌名称', '青')
  await app.type('请输入品牌名称', '青骓')
  await app.wait(500)
  expect(app.sent('GetCarBrandList').map(({ body }) => body)).toMatchObject([
    { name: '' },
    { name: '青骓', pageSize: 20 },
  ])

  await app.tap('青骓汽车')
  await app.type('品牌名称', ' ')
  await app.tap('确认修改')
  expect(app.text()).toContain('请输入品牌名称')
  await app.type('品牌名称', '青骓商用车')
  await save(app)
  expect(app.sent('AppCarBrand/Edit')[0]!.body).toMatchObject({ id: 1, name: '青骓商用车', codeNo: expect.any(String) })

  await app.tap('青骓商用车')
  await remove(app)
  expect(app.text()).toContain('正在使用，不能删除')
  expect(app.route()).toBe('qm/pages/carBrand/add')
  expect(app.backend.find(fleetModels, 1)).toMatchObject({ brandName: '青骓商用车' })
})

test('a model changes its brand, and goes', async () => {
  const app = await openPage('qm/pages/carModel/carModel', {
    as: 'fleet',
    prepare(backend) {
      backend.rows(cars)
      backend.add(fleetModels, id => ({ ...backend.find(fleetModels, 1)!, id, name: 'S9' }))
    },
  })
  await app.tap('S9')
  await app.tap('品牌')
  await app.tap('云辕汽车')
  await save(app)
  const { codeNo } = app.backend.rows(fleetBrands).find(({ name }) => name === '云辕汽车')!
  const stored = () => app.backend.rows(fleetModels).find(({ name }) => name === 'S9')
  expect(stored()).toMatchObject({ brandName: '云辕汽车', codeNo })

  await app.tap('S9')
  await remove(app)
  await app.wait(1500)
  expect(app.route()).toBe('qm/pages/carModel/carModel')
  expect(stored()).toBeUndefined()
})
