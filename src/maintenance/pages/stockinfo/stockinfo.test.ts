/*
 * Checks the stock list's filters by the last request sent and its cards by the text shown. The
 * second test fills the backend with more categories to see the filter panel fold them.
 */
import { expect, test } from 'vitest'
import { partCategories } from '#backend/workshop/stock/parts'
import { openPage } from '#tests/openPage'

test('parts are found by kind and state, and tell where they lie', async () => {
  const app = await openPage('maintenance/pages/stockinfo/stockinfo', { as: 'workshop' })
  const asked = () => app.sent('QueryStockinfoList').at(-1)!.body
  const page = { WorkOrderId: null, pageIndex: 1, pageSize: 10 }
  expect(asked()).toEqual({ ...page, keyword: '', partcategoryId: null, partStatus: null })
  expect(app.text()).toMatch(/电机控制器 上架 0 台 分类：电驱配件 编码：PJ110003 仓库： ?-/)
  // "刹车片", "上架"
  for (const choice of ['筛选', '刹车片', '.filter-panel section:last-child button', '确定']) await app.tap(choice)
  // 上架 is sent as 0 and no choice as null, so the two must not be mixed up by a test for falsy
  // values.
  expect(asked()).toMatchObject({ partcategoryId: 21, partStatus: 0 })

  await app.type('配件名称', '前刹车片(微面)')
  await app.wait(600)
  await app.tap('.record-card')
  expect(app.find('.sheet')!.textContent).toMatch(/前刹车片\(微面\).*主仓库\d+ 副.*轮胎油品库\d+ 副/)
})

test('many kinds of parts are folded', async () => {
  const app = await openPage('maintenance/pages/stockinfo/stockinfo', {
    as: 'workshop',
    prepare({ add }) {
      // Twenty more kinds at the top level make the list long enough to get a button with
      // `aria-expanded`.
      for (let more = 0; more < 20; more++)
        add(partCategories, id => ({ id, parentId: 0, partCategoryName: `类${id}` }))
    },
  })
  await app.tap('筛选')
  expect(app.find('.filter-panel [aria-expanded]')!.textContent).toContain('配件分类')
})
