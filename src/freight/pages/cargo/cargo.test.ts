import { expect, test } from 'vitest'
import { cargos } from '#backend/fleet/freight/rows'
import { openPage } from '#tests/openPage'

const LIST = 'freight/pages/cargo/cargo'

test('cargo is narrowed by state, kind and word', async () => {
  const app = await openPage(`${LIST}?status=0`, { as: 'freight' })
  const asked = () => app.sent('AppCargo/QueryPageList').at(-1)!.body
  expect(app.all('.trip-card .tag').map(tag => tag.textContent)).toEqual(['待发布'])
  expect(asked()).not.toHaveProperty('isSetOrder')
  for (const [kind, isSetOrder] of [
    ['录单货源', 1],
    ['接单货源', 0],
  ] as const) {
    await app.tap('筛选')
    await app.tap('重置')
    await app.tap('[aria-pressed]', isSetOrder ? 6 : 5)
    await app.tap('确定')
    expect(asked()).toMatchObject({ companyId: 0, status: '', isSetOrder, startUseCarTime: '', sourceNo: '' })
    expect(app.all('.trip-card').every(card => card.textContent!.includes(kind))).toBe(true)
  }
})

test('a card adds up all that a cargo costs, and says how it stands; its number is copied without opening it', async () => {
  const app = await openPage(LIST, {
    as: 'freight',
    prepare({ remove, find }) {
      Object.assign(find(cargos, 1)!, { allPrice: 100, messageMoney: 10, depositMoney: 5, servicePrice: 20 })
      remove(cargos, ({ id }) => ![1, 13].includes(id))
    },
  })
  expect(app.text()).toMatch(/已发布 用车时间：.* 135 元 .* 接单货源 整车 4.2米 纯电动,可进市区 厢式,冷藏/)
  expect(app.find('.tag[data-tone="grey"]')!.textContent).toBe('取消订单')
  await app.tap('.source-no')
  expect([app.route(), app.text()]).toEqual([LIST, expect.stringContaining('复制成功')])
})
