/*
 * Checks how `getLocation` comes by a position and a city, and what it leaves in the store when a
 * step fails. The phone's permission and position are replaced on `device`; the map service is
 * simulated by the opened page's backend.
 */
import { expect, it, vi } from 'vitest'
import { openPage } from '#tests/openPage'
import { device, getStorage } from '@/runtime'
import { useStore } from '.'
import { getLocation } from './location'

const changsha = { latitude: 28.2, longitude: 112.93 }

async function open() {
  const app = await openPage('pages/user/login_page')
  device.permission = async () => true
  device.position = vi.fn(async () => changsha)
  return app
}

it('finds the city once, for all who ask', async () => {
  const app = await open()
  // Both ask before any answer is there and share one run; the third call below is served from the
  // store.
  const [first, second] = await Promise.all([getLocation(), getLocation()])
  expect(first).toMatchObject({ city: '长沙市', address: { city: '长沙市' } })
  expect(second).toEqual(first)
  expect(await getLocation()).toEqual(first)
  expect(device.position).toHaveBeenCalledOnce()
  expect(app.sent('/geocode/regeo')).toHaveLength(1)
})

it('keeps the city that the user has picked and adds the position', async () => {
  const app = await open()
  // A city without coordinates isn't enough for `known`, so the phone is asked, but the map
  // service is not.
  useStore().location.city = '株洲市'
  const found = await getLocation()
  expect(found).toMatchObject({ city: '株洲市', address: { city: '株洲市' } })
  // The stored position is converted to GCJ-02 and differs slightly from the phone's, so it is
  // compared to within 0.05.
  expect(useStore().location.latitude).toBeCloseTo(28.2, 1)
  expect(app.sent('/geocode/regeo')).toHaveLength(0)
})

it('answers false where there is no position, no right or no map service', async () => {
  const app = await open()
  device.permission = async () => false
  expect(await getLocation()).toBe(false)
  expect(device.position).not.toHaveBeenCalled()

  device.permission = async () => true
  device.position = () => Promise.reject(new Error('no signal'))
  expect(await getLocation()).toBe(false)
  expect(getStorage('getLocationRefuse')).toBe(true)

  device.position = async () => changsha
  app.fail('/geocode/regeo')
  expect(await getLocation()).toBe(false)
  // The position found is dropped along with the city, so the next call starts afresh with the
  // phone.
  expect(useStore().location).toEqual({ city: '', errMsg: '模糊定位失败' })
  expect(await getLocation()).toMatchObject({ city: '长沙市' })
})

it('says that the map service has no key', async () => {
  const app = await open()
  // Without a key in the store the configuration is fetched again, and a status other than 200
  // yields an empty one.
  useStore().appConfig = {}
  app.fail('/appConfig.json', 500)
  expect(await getLocation()).toBe(false)
  await app.wait(0)
  expect(app.text()).toContain('获取配置文件失败')
})
