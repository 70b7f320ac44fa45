/*
 * Opens the driver's home page with some of its calls failing, and tries the button that calls the
 * company.
 */
import { expect, test, vi } from 'vitest'
import { openPage } from '#tests/openPage'
import { fleets } from '#backend/fleet/organisation/companies'
import { device } from '@/runtime'

const HOME = 'qmDriver/pages/home/home'

test('what isn’t known is no 0, and what is known shows without it', async () => {
  const app = await openPage('pages/home/home', { as: 'driver' })
  // Set while another page is open, so that the failures meet the first calls of the home page.
  app.fail('GetCarNum')
  app.fail('QueryCategoryDetailList')
  const { navigateTo } = await import('@/runtime')
  await navigateTo(HOME)
  await app.wait(2000)
  expect(app.text()).toMatch(/应付金额 -- .*重新加载/)
  // The total is unknown, but the amount of the instalment comes by another call and stays
  // visible.
  expect(app.text()).toContain('￥180')
  await app.tap('重新加载')
  expect(app.text()).toMatch(/应付金额 ￥ 180 .*还剩4天/)
})

test('one tap calls the company, if it has told its number', async () => {
  const app = await openPage(HOME, { as: 'driver' })
  device.open = vi.fn()
  await app.tap('联系公司')
  expect(device.open).toHaveBeenCalledWith('tel:13800010001')
  app.backend.find(fleets, 1)!.liaisonPhone = ''
  await app.leaveAndReturn()
  await app.tap('联系公司')
  expect(app.text()).toContain('该公司未填写联系方式')
  // Still the one call from before: an empty number is never dialled.
  expect(device.open).toHaveBeenCalledTimes(1)
})

test('who calls the company before its number has come is put through all the same', async () => {
  const app = await openPage('pages/home/home', { as: 'driver' })
  device.open = vi.fn()
  // Without the number from the first load, the tap has to ask for it again.
  app.fail('GetCarNum')
  const { navigateTo } = await import('@/runtime')
  await navigateTo(HOME)
  await app.wait(2000)
  await app.tap('联系公司')
  expect(device.open).toHaveBeenCalledWith('tel:13800010001')
})
