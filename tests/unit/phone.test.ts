/*
 * Checks the native side of the packages without building one. The manifest and the property list
 * under `phone/` are read as plain text, from a path relative to the working directory, and
 * matched with regular expressions. The other tests hand small invented inputs to the helpers of
 * `scripts/`. Those that edit a project's text must change nothing on a second run; those that
 * report must name exactly what is wrong or different, and stay silent about the rest.
 */
import { mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { dirname, join } from 'node:path'
import { expect, test } from 'vitest'
import { withEntry, withKey, withWeChat } from '../../scripts/phone.ts'
import { differences, faultsOf, madeUp } from '../../scripts/phoneChecks.ts'

const read = (file: string) => readFileSync(`phone/${file}`, 'utf8')
/**
 * Gives the first group of each match in order of appearance, so a pattern needs one group and the
 * `g` flag, without which `matchAll` throws.
 */
const found = (text: string, pattern: RegExp) => [...text.matchAll(pattern)].map(([, name]) => name!)

test('a package asks for what its phone layer uses, and for no more', () => {
  const android = found(
    read('android/AndroidManifest.xml'),
    /uses-permission\s+android:name="android\.permission\.(\w+)"/g,
  )
  expect(android.toSorted()).toEqual([
    'ACCESS_COARSE_LOCATION',
    'ACCESS_FINE_LOCATION',
    'ACCESS_NETWORK_STATE',
    'CAMERA',
    'INTERNET',
    'MODIFY_AUDIO_SETTINGS',
    'POST_NOTIFICATIONS',
    'READ_EXTERNAL_STORAGE',
    'RECORD_AUDIO',
    'WRITE_EXTERNAL_STORAGE',
  ])
  const iPhone = read('ios/Info.plist')
  // A reason shorter than six characters does not match, so its key would be absent from this
  // list.
  expect(found(iPhone, /<key>NS(\w+)UsageDescription<\/key>\s*<string>[^<]{6,}</g).toSorted()).toEqual([
    'Camera',
    'LocationAlwaysAndWhenInUse',
    'LocationWhenInUse',
    'Microphone',
    'PhotoLibrary',
    'PhotoLibraryAdd',
  ])
  // The reasons are those that the app itself gives.
  const reasons = readFileSync('src/runtime/device/permissions.ts', 'utf8')
  // The comparison is literal: rewording a camera or location reason in one place means rewording
  // it in the other.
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

test('no library of the package can stop its build by saying otherwise than its manifest', () => {
  const manifest = read('android/AndroidManifest.xml')
  const tags = [
    manifest.match(/<application\s[^>]*>/)![0],
    ...(manifest.match(/<uses-permission\s[^>]*maxSdk[^>]*>/g) ?? []),
  ]
  // The application tag and two permissions with a `maxSdk` limit. The fixed count keeps the loop
  // from passing on tags that are no longer found.
  expect(tags).toHaveLength(3)
  for (const tag of tags) {
    // A tag with `android:name` and `android:maxSdkVersion` must carry
    // `tools:replace="android:maxSdkVersion"`. Several names are joined by commas without spaces,
    // in the order in which the tag has them.
    const ours = found(tag, /(android:\w+)="/g).filter(name => name !== 'android:name')
    expect(tag).toContain(`tools:replace="${ours.join()}"`)
  }
})

const plist = (inside: string) => `<plist version="1.0">\n${inside}\n</plist>\n`
const domains = 'com.apple.developer.associated-domains'

test.each([
  ['ours', plist('<dict>\n</dict>')],
  ['emptied in Xcode', plist('<dict/>')],
  ['with an emptied list', plist(`<dict>\n\t<key>${domains}</key>\n\t<array/>\n</dict>`)],
  [
    "its team's",
    plist(`<dict>
	<key>com.apple.developer.applesignin</key>
	<array>
		<string>Default</string>
	</array>
	<key>${domains}</key>
	<array>
		<string>applinks:own.example.com</string>
	</array>
</dict>`),
  ],
])('a property list that is %s gets what a setting needs, once, and keeps the rest', (_, before) => {
  const bring = (text: string) =>
    withKey('aps-environment', '<string>development</string>')(withEntry(domains, 'applinks:m.example.com')(text))
  const after = bring(before)
  // Our link has to come first in its list; whatever the team had there may follow.
  expect(after).toMatch(
    new RegExp(
      `<key>${domains}</key>\\s*<array>\\s*<string>applinks:m.example.com</string>[^]*</array>[^]*</dict>\\s*</plist>`,
    ),
  )
  expect(after).toMatch(/<key>aps-environment<\/key>\s*<string>development<\/string>\s*<\/dict>\s*<\/plist>/)
  for (const own of found(before, /<string>(.*)<\/string>/g)) expect(after).toContain(own)
  // A second run finds its own entries and adds none.
  expect(bring(after)).toBe(after)
})

test('an iPhone project links all of WeChat, in both configurations, and keeps flags of its own', () => {
  const project = '\t\t\t\tCODE_SIGN_STYLE = Automatic;\n\t\t\t\tPRODUCT_NAME = App;\n'.repeat(2)
  const linked = withWeChat(project)
  // The two copies of the settings stand for the two configurations, and each gets a flag line of
  // its own.
  expect(found(linked, /^\t+(OTHER_LDFLAGS = "\$\(inherited\) -ObjC";)$/gm)).toHaveLength(2)
  expect(withWeChat(linked)).toBe(linked)
  // One `OTHER_LDFLAGS` of the team's, anywhere, leaves the whole text as it was.
  const own = `${project}OTHER_LDFLAGS = "-lz";`
  expect(withWeChat(own)).toBe(own)
})

test('a project’s team hears which files have changed since it was made', () => {
  const folder = mkdtempSync(join(tmpdir(), 'phone-'))
  const lay = (files: Record<string, string>) => {
    for (const [name, text] of Object.entries(files)) {
      mkdirSync(dirname(join(folder, name)), { recursive: true })
      writeFileSync(join(folder, name), text)
    }
  }
  lay({ 'then/same': 'a', 'then/gone': 'a', 'then/wxapi/changed': 'a' })
  lay({ 'now/same': 'a', 'now/new': 'a', 'now/wxapi/changed': 'b', 'now/.DS_Store': 'a' })
  // Reported are files missing on either side or differing in content, sorted, with subfolders in
  // the path; `same` and `.DS_Store` are not.
  expect(differences(`${folder}/then`, `${folder}/now`)).toEqual(['gone', 'new', join('wxapi', 'changed')])
  rmSync(folder, { recursive: true })
})

test('a team hears which made-up settings its packages would show', () => {
  const local = { VITE_HOTLINE: '400', VITE_COMPANY: 'Zorvane', VITE_ALIPAY_APP_ID: '', VITE_ICP_URL: 'https://a.cn' }
  // The hotline still equals the local value, so it is named. The company was changed and the
  // Alipay id is empty; the address is equal too, yet is not reported.
  expect(madeUp({ ...local, VITE_COMPANY: 'Ours' }, local)).toEqual(['VITE_HOTLINE'])
})

const fine = { VITE_APP_ID: 'com.example.app' }
test.each([
  [{ VITE_API_URL: 'https://api.example.com' }, 'VITE_APP_ID'],
  [{ VITE_APP_ID: 'com.my_company.app' }, 'VITE_APP_ID'],
  [{ ...fine, VITE_API_URL: 'http://api.example.com' }, 'VITE_API_URL'],
  [{ ...fine, VITE_API_URL: '' }, 'VITE_API_URL'],
  [{ ...fine, VITE_API_URL: 'https://api.zorvane.example/v1' }, 'VITE_API_URL'],
  [{ ...fine, VITE_API_URL: 'https://api.example.com/a.example' }, undefined],
  [{ ...fine, VITE_INTERCOM_URL: '' }, undefined],
  [{ ...fine, VITE_WECHAT_UNIVERSAL_LINK: 'https://m.example.com/app' }, 'VITE_WECHAT_UNIVERSAL_LINK'],
  [{ ...fine, VITE_WECHAT_UNIVERSAL_LINK: 'https://m.example.com/app/' }, undefined],
  [{ ...fine, VITE_PUSH: '1' }, 'google-services.json'],
])('%o is refused for %s', (settings, name) => {
  // Exactly one fault or none. A host ending in `.example` is refused, while `/a.example` in a
  // path passes; an empty API address is a fault, a missing one is not.
  expect(faultsOf(settings, [])).toEqual(name ? [expect.stringContaining(name)] : [])
})
