import { expect, test } from 'vitest'
import { cargos } from '#backend/fleet/freight/rows'
import { take } from '#backend/fleet/freight/trips'
import { atWork } from '#tests/atWork'
import { openPage, type TestApp } from '#tests/openPage'
import { reLaunch } from '@/runtime'
import { useStore } from '@/store'
import { freightEdit, freightRepublish } from '../../components/issuing'

const FORM = 'freight/pages/issue-order/issue-order'
async function fill(app: TestApp) {
  for (const [at, name] of ['福永物流园', '松山湖冷库'].entries()) {
    await app.tap('地址簿', at)
    await app.tap(name)
  }
  await app.tap('整车')
  await app.choose('适用车型', '4.2米')
  await app.tap('不限制')
}

test.each(['650', '500'])('kept at 500 without an answer, published at %s: drivers find it so, once', async price => {
  const app = await openPage(FORM, { as: 'freight' })
  const before = app.backend.rows(cargos).length
  await fill(app)
  await app.type('运费', '500')
  app.fail('AddAppCargo', 'unanswered')
  await app.tap('暂存')
  await app.type('运费', price)
  await app.tap('发布')
  const all = app.backend.rows(cargos)
  expect(all).toHaveLength(before + 1)
  expect(all[0]).toMatchObject({ allPrice: Number(price), stage: 10 })
  expect(app.route()).toBe('freight/pages/cargo/cargo')
})

test('a cargo that is to go out again waits for whoever began it, not for a colleague on the same phone', async () => {
  const app = await openPage(FORM, { as: 'freight' })
  const { stage: _, companyId: __, createTime: ___, ...cargo } = structuredClone(app.backend.find(cargos, 14)!)
  const nobody = { cargoOrder: null, driverId: 0, fullName: '', carId: 0, carNumber: '' }
  await freightRepublish({ ...cargo, remark: '第14单', status: -1, ...nobody })
  await app.wait(500)

  const store = useStore()
  const { user_info, qm_user_info } = store
  const act = async (session: object) => {
    for (const [key, value] of Object.entries(session)) store.save(key as 'user_info', value)
    await reLaunch(FORM)
    await app.wait(0)
  }
  await act(await atWork(app.backend, 'freight 车管', 1005))
  expect(app.text()).not.toContain('第14单')
  await fill(app)
  await app.type('运费', '300')
  await app.tap('发布')
  expect(app.route()).toBe('freight/pages/cargo/cargo')

  await act({ user_info, qm_user_info })
  expect(app.text()).toContain('第14单')
})

test('a cargo for tomorrow is found, too; one that a driver took at 500 meanwhile stays at 500, and is shown', async () => {
  const app = await openPage(FORM, { as: 'freight' })
  const before = app.backend.rows(cargos).length
  await fill(app)
  await app.choose('用车时间')
  await app.type('运费', '500')
  app.fail('AddAppCargo', 'unanswered')
  await app.tap('发布')
  const [cargo] = app.backend.rows(cargos)
  take(app.backend, cargo!, 1)
  await app.type('运费', '650')
  await app.tap('发布')
  expect(app.text()).toContain('该货源已被接单，不能修改')
  expect([app.route(), app.query()]).toEqual(['freight/pages/index/detail', { id: String(cargo!.id) }])
  expect(app.backend.rows(cargos)).toHaveLength(before + 1)
  await app.back()
  expect(app.text()).toContain('请选择装货地址')
  expect(app.text()).not.toContain('接着上次')
})

test('a gateway’s own page refuses nothing: what was corrected since is still there, and goes out', async () => {
  const app = await openPage(FORM, { as: 'freight' })
  await fill(app)
  await app.type('运费', '500')
  app.fail('AddAppCargo', 'unanswered')
  await app.tap('发布')
  await app.type('运费', '650')
  app.fail('UpdateCargoInfo', 500)
  await app.tap('发布')
  expect(app.route()).toBe(FORM)
  await app.tap('发布')
  expect(app.backend.rows(cargos)[0]).toMatchObject({ allPrice: 650, stage: 10 })
})

test('whoever changes the way while a colleague does sends their own, as a whole', async () => {
  const app = await openPage(FORM, { as: 'freight' })
  await freightEdit({ id: 3 })
  await app.wait(0)
  const { cargoRoute } = app.backend.find(cargos, 3)!
  cargoRoute.splice(1, 0, { ...cargoRoute[0]!, addrType: 2, addrName: '经停点', address: '中途路1号' })
  await app.tap('地址簿', 1)
  await app.tap('松山湖冷库')
  await app.tap('地址簿', 0)
  await app.tap('平湖物流基地')
  await app.tap('保存')
  const names = app.backend.find(cargos, 3)!.cargoRoute.map(({ addrName }) => addrName)
  expect(names).toEqual(['平湖物流基地', '松山湖冷库'])
})
