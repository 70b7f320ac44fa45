import { expect, test } from 'vitest'
import { appVersion } from '#backend/content/app'
import { openPage } from '#tests/openPage'
import { checkVersion } from '../api/update'

const withRelease = (versionCode: number, isForce = 0) =>
  openPage('pages/home/home', {
    prepare: ({ find }) => Object.assign(find(appVersion, 100)!, { versionCode, versionName: '2.0.0', isForce }),
  })

test('a newer version is offered once; who puts it off hears of the next one only', async () => {
  const app = await withRelease(200)
  await checkVersion()
  expect(app.text()).toContain('发现新版本 2.0.0')
  await app.tap('以后再说')
  expect(app.route()).toBe('pages/home/home')
  await checkVersion()
  expect(app.route()).toBe('pages/home/home')
  app.backend.rows(appVersion)[0]!.versionCode = 201
  await checkVersion()
  expect(app.route()).toBe('pages/update/update')
})

test('nobody gets past a version that is required', async () => {
  const app = await withRelease(200, 1)
  await checkVersion()
  expect(app.text()).not.toContain('以后再说')
  await app.back()
  expect(app.route()).toBe('pages/update/update')
})

test('the current version, and a backend that is away, disturb nobody', async () => {
  const app = await withRelease(100, 1)
  await checkVersion()
  app.fail('GetIsAppUpdate')
  await checkVersion()
  expect(app.route()).toBe('pages/home/home')
  expect(app.text()).not.toContain('网络')
})
