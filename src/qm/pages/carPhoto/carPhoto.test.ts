/*
 * Takes one certificate of vehicle 60 through its life: refused without a type, then stored,
 * opened, changed and deleted. The steps build on each other, as the edit and the deletion work on
 * the row that the first accepted submit stored.
 */
import { expect, test } from 'vitest'
import { certificates } from '#backend/fleet/vehicles/records'
import { openPage } from '#tests/openPage'

test('a certificate is added to the vehicle of its list, read, changed and deleted', async () => {
  const app = await openPage('qm/pages/carinfo/detail?id=60', { as: 'fleet' })
  await app.tap('车辆证照')
  await app.tap('新增')
  await app.tap('提交')
  expect(app.text()).toContain('证照类型不能为空')
  await app.wait(2000)
  await app.tap('证照类型')
  await app.tap('确认')
  await app.type('证照编码', '4403001')
  await app.tap('证照结束日期')
  await app.tap('确认')
  await app.tap('提交')
  await app.wait(1500)
  const [row] = app.backend.rows(certificates)
  expect(row).toMatchObject({ carId: 60, photoType: 1, photoCode: '4403001' })
  expect(app.sent('AppCarPhoto/Add')[0]!.body).toMatchObject({ carId: 60, companyId: 1, startTime: null })

  // Written straight into the stored row, not typed into the form, so the check after the edit
  // proves that saving keeps a value the user never touched.
  row!.appendix = 'uploads/files/a.pdf'
  await app.tap('行驶证')
  await app.tap('.van-icon-edit')
  await app.type('证照编码', '4403002')
  await app.tap('修改')
  await app.wait(1500)
  expect(app.text()).toContain('4403002')
  expect(row!.appendix).toBe('uploads/files/a.pdf')

  await app.tap('.van-icon-edit')
  await app.tap('删除')
  await app.tap('.van-dialog__confirm')
  await app.wait(1500)
  expect(app.route()).toBe('qm/pages/carPhoto/carPhoto')
  expect(app.text()).not.toContain('4403002')
})
