/*
 * Taps through the pages that tie a driver to a car, and checks the screen, the requests sent and
 * the rows the test backend holds. The first test is one chain of adding, changing and deleting,
 * where each step works on the row the one before left. The others check that a user without the
 * right stays on the list, and that the search hands its pick to the page that opened it.
 */
import { h } from 'vue'
import { expect, test } from 'vitest'
import { openPage } from '#tests/openPage'
import { openWith } from '#tests/openWith'
import { driverCars } from '#backend/fleet/freight/rows'
import { navigateTo, onPicked } from '@/runtime'

const LIST = 'freight/pages/driverCar/driverCar'

test('a driver gets a car, takes another one, and gives it back', async () => {
  const app = await openPage(LIST, { as: 'freight' })
  await app.tap('新增')
  await app.tap('提交')
  expect(app.text()).toContain('司机不能为空')
  await app.wait(3000)
  await app.tap('客户名称')
  await app.tap('.picker-page__row', 5)
  await app.tap('提交')
  expect(app.text()).toContain('车牌号不能为空')
  await app.wait(3000)
  // Both refusals, first for the driver and then for the car, have to come before anything is
  // sent.
  expect(app.sent('BindDriverCarInfo')).toEqual([])
  await app.tap('车牌')
  await app.tap('.picker-page__row', 0)
  await app.tap('提交')
  const [added] = app.backend.rows(driverCars)
  expect(app.sent('BindDriverCarInfo')[0]!.body).toMatchObject({ id: 0, driverId: added!.driverId })

  await app.tap('.record-card')
  await app.tap('车牌')
  await app.tap('.picker-page__row', 3)
  await app.tap('提交')
  // Another car has to change the driver's row; a second row beside it would fail here.
  expect(app.backend.rows(driverCars).filter(({ driverId }) => driverId === added!.driverId)).toHaveLength(1)

  await app.tap('.record-card')
  await app.tap('删除')
  await app.tap('删除')
  expect(app.route()).toBe(LIST)
  expect(app.sent('AppDriverCar/Delete')).toHaveLength(1)
})

test('who may not bind drivers reads the list, and no more', async () => {
  const app = await openPage(LIST, { as: 'freight 财务' })
  expect(app.find('[aria-label="新增"]')).toBeNull()
  await app.tap('黄建军')
  expect(app.text()).toContain('无权限访问')
  expect(app.route()).toBe(LIST)
})

test('the driver of a recorded order is found by name', async () => {
  const handed: unknown[] = []
  const app = await openWith(
    () => {
      onPicked('carSjSearchData', picked => handed.push(picked))
      return () => h('button', { onClick: () => navigateTo('freight/pages/search/searchCarSj') }, '选择')
    },
    { as: 'freight' },
  )
  await app.tap('选择')
  await app.type('请输入司机名称', '黄')
  await app.wait(500)
  expect(app.all('.picker-page__row')).toHaveLength(1)
  await app.tap('黄建军')
  expect(handed).toMatchObject([{ driverId: 1, fullName: '黄建军', carNumber: expect.stringContaining('粤') }])
})
