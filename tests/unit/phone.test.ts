import { readFileSync } from 'node:fs'
import { expect, test } from 'vitest'
import { faultsOf, fill } from '../../scripts/phone.ts'

const read = (file: string) => readFileSync(`phone/${file}`, 'utf8')
const found = (text: string, pattern: RegExp) => [...text.matchAll(pattern)].map(([, name]) => name!)

test('a package asks for what its phone layer uses, and for no more', () => {
  const android = found(
    read('android/AndroidManifest.xml'),
    /uses-permission android:name="android\.permission\.(\w+)"/g,
  )
  expect(android.toSorted()).toEqual([
    'ACCESS_COARSE_LOCATION',
    'ACCESS_FINE_LOCATION',
    'CAMERA',
    'INTERNET',
    'MODIFY_AUDIO_SETTINGS',
    'POST_NOTIFICATIONS',
    'READ_EXTERNAL_STORAGE',
    'RECORD_AUDIO',
    'WRITE_EXTERNAL_STORAGE',
  ])
  const iPhone = read('ios/Info.plist')
  expect(found(iPhone, /<key>NS(\w+)UsageDescription<\/key>\s*<string>[^<]{6,}</g).toSorted()).toEqual([
    'Camera',
    'LocationWhenInUse',
    'Microphone',
    'PhotoLibrary',
    'PhotoLibraryAdd',
  ])
  // The reasons are those that the app itself gives.
  const reasons = readFileSync('src/runtime/device/permissions.ts', 'utf8')
  for (const text of found(iPhone, /<key>NS(?:Camera|Location\w+)UsageDescription<\/key>\s*<string>([^<]+)</g)) {
    expect(reasons).toContain(text)
  }
})

test('launch links reach a package, and nothing goes out unprotected', () => {
  const [android, iPhone] = [read('android/AndroidManifest.xml'), read('ios/Info.plist')]
  expect(android).toContain('<data android:scheme="zorvane" />')
  expect(iPhone).toContain('<string>zorvane</string>')
  expect(android).toContain('usesCleartextTraffic="false"')
  expect(iPhone).not.toContain('NSAllowsArbitraryLoads')
})

test('what belongs to a service stands only in the packages that have it', () => {
  const rights = read('ios/App.entitlements')
  expect(fill(rights, { push: '', wechat: '' })).not.toMatch(/aps|applinks|with|end/)
  expect(fill(rights, { push: '1', wechat: 'yes', wechatHost: 'm.example.com' })).toMatch(
    /aps[^]*applinks:m\.example\.com/,
  )
})

test.each([
  [{ VITE_API_URL: 'https://api.example.com' }, 'VITE_APP_ID'],
  [{ VITE_APP_ID: 'com.example.app', VITE_API_URL: 'http://api.example.com' }, 'VITE_API_URL'],
  [{ VITE_APP_ID: 'com.example.app', VITE_API_URL: '' }, 'VITE_API_URL'],
  [{ VITE_APP_ID: 'com.example.app', VITE_INTERCOM_URL: '' }, undefined],
])('%o is refused for %s', (settings, name) => {
  expect(faultsOf(settings)).toEqual(name ? [expect.stringContaining(name)] : [])
})
