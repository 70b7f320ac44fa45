import { execFileSync } from 'node:child_process'
import {
  copyFileSync,
  existsSync,
  mkdirSync,
  readdirSync,
  readFileSync,
  renameSync,
  rmSync,
  writeFileSync,
} from 'node:fs'
import { dirname } from 'node:path'
import { loadEnv } from 'vite'
import { appVersion } from '../src/store/version.ts'
import { drawIcons } from './phoneIcons.ts'

type Settings = Record<string, string>

/** Addresses that an operator may leave out. */
const OPTIONAL = /^VITE_(GROUP_TEXT|WX_IMG|INTERCOM|SIGN_BOARD|CHARGE_\w+|LEASE_ENTRY|VR_PAGE)_URL$/
/** The keys of Google's message service, which come from its console. */
const PUSH_KEYS = 'google-services.json'
/** Where Capacitor reads how to make the projects. What a team writes there, such as the settings of a plug-in, counts too. */
const CONFIG = 'capacitor.config.json'

/** What keeps these settings from making a package. The local backend's addresses reach nobody's phone. */
export function faultsOf(settings: Settings, files: string[] = readdirSync('.')): string[] {
  const faults = Object.entries(settings)
    .filter(([name, value]) => name.endsWith('_URL') && !(value ? /^https:\/\/\w/.test(value) : OPTIONAL.test(name)))
    .map(([name, value]) => `${name} must be an address that begins with https://${value && `, not "${value}"`}`)
  const { VITE_APP_ID: id = '', VITE_WECHAT_UNIVERSAL_LINK: link, VITE_PUSH: push } = settings
  if (!/^[a-z][a-z\d]*(\.[a-z][a-z\d]*)+$/i.test(id)) {
    faults.unshift(`VITE_APP_ID must name the app in the stores, like com.company.app${id && `, not "${id}"`}`)
  }
  if (link && !/^https:\/\/\w.*\/$/.test(link)) {
    faults.push(`VITE_WECHAT_UNIVERSAL_LINK must begin with https:// and end in "/", as WeChat knows it, not "${link}"`)
  }
  if (push && !files.includes(PUSH_KEYS)) {
    faults.push(`VITE_PUSH needs ${PUSH_KEYS} beside package.json: without it a package ends at its start`)
  }
  return faults
}

const run = (...words: string[]) =>
  execFileSync('npx', ['-y', ...words], {
    stdio: ['ignore', 'ignore', 'inherit'],
    shell: process.platform === 'win32', // npx is a script there
  })
/** Capacitor's command line wants a newer Node than the app, and npm brings it. */
const capacitor = (...words: string[]) => run('-p', 'node@22', '-p', '@capacitor/cli@8.6.2', '--', 'cap', ...words)

type Change = [from: string | RegExp, to: string]

/** Changes a file that a tool has just made, and fails when it looks otherwise than it used to. */
function edit(path: string, ...changes: Change[]) {
  let text = readFileSync(path, 'utf8')
  for (const [from, to] of changes) {
    const next = text.replace(from, to)
    if (next === text) throw new Error(`${path} has changed: no ${from} in it`)
    text = next
  }
  writeFileSync(path, text)
}

/** Changes a file that belongs to its team by now: what they have written in another way stays. */
function update(path: string, ...changes: ((text: string) => string)[]) {
  if (!existsSync(path)) return
  const before = readFileSync(path, 'utf8')
  const after = changes.reduce((text, change) => change(text), before)
  if (after !== before) writeFileSync(path, after)
}

/** Puts a key into a property list that Xcode may have written anew since, unless it is there. */
export const withKey =
  (key: string, value: string) =>
  (plist: string): string =>
    plist.includes(`<key>${key}</key>`)
      ? plist
      : plist
          .replace(/<dict\/>(?=\s*<\/plist>)/, '<dict>\n</dict>')
          .replace(/<\/dict>\s*<\/plist>/, `\t<key>${key}</key>\n\t${value}\n$&`)

/** Puts an entry into an array of such a list, unless its `name` is there. */
export const withEntry =
  (key: string, name: string, entry = `<string>${name}</string>`) =>
  (plist: string): string => {
    if (plist.includes(`<string>${name}</string>`)) return plist
    return withKey(
      key,
      '<array/>',
    )(plist)
      .replace(new RegExp(`(<key>${key}</key>\\s*)<array/>`), '$1<array>\n\t</array>')
      .replace(new RegExp(`<key>${key}</key>\\s*<array>`), `$&\n\t\t${entry}`)
  }

/** Where new projects are made: one that was given up halfway is none. */
const WORKSHOP = '.cache/phone'

/** Lays one of our files into a new project. */
function lay(from: string, to: string) {
  mkdirSync(dirname(to), { recursive: true })
  copyFileSync(`phone/${from}`, to)
}

function makeAndroid(appId: string) {
  const project = `${WORKSHOP}/android`
  capacitor('add', 'android')
  const main = `${project}/app/src/main`
  lay('android/AndroidManifest.xml', `${main}/AndroidManifest.xml`)
  lay('android/data_extraction_rules.xml', `${main}/res/xml/data_extraction_rules.xml`)
  // WeChat looks for its classes under the app's own name.
  for (const name of ['MainActivity', 'wxapi/WXEntryActivity', 'wxapi/WXPayEntryActivity']) {
    const path = `${main}/java/${appId.replaceAll('.', '/')}/${name}.java`
    lay(`android/${name}.java`, path)
    edit(path, ['{appId}', appId])
  }
  // The app has no dark look, and nor has the ground behind it.
  edit(`${main}/res/values/styles.xml`, ['Theme.AppCompat.DayNight.NoActionBar', 'Theme.AppCompat.Light.NoActionBar'])
  // They stand on classes of WeChat's own, which the plug-in keeps to itself.
  const plugin = readFileSync('node_modules/@capgo/capacitor-wechat/android/build.gradle', 'utf8')
  const library = plugin.match(/^ *implementation "com\.tencent\.mm\.opensdk:.*$/m)![0]
  edit(`${project}/variables.gradle`, ['minSdkVersion = 24', 'minSdkVersion = 26'])
  edit(`${project}/app/build.gradle`, ["    implementation project(':capacitor-android')", `$&\n${library}`])
}

/** As Xcode writes it, with numbers that are its own choice. */
const PRIVACY = { build: '7A6F72000000000000000001', file: '7A6F72000000000000000002', name: 'PrivacyInfo.xcprivacy' }

function makeIPhone() {
  const project = `${WORKSHOP}/ios`
  capacitor('add', 'ios')
  for (const name of readdirSync('phone/ios')) lay(`ios/${name}`, `${project}/App/App/${name}`)
  const { build, file, name } = PRIVACY
  edit(
    `${project}/App/App.xcodeproj/project.pbxproj`,
    [/TARGETED_DEVICE_FAMILY = "1,2";/g, 'TARGETED_DEVICE_FAMILY = 1;'],
    [
      /CODE_SIGN_STYLE = Automatic;/g,
      'CODE_SIGN_ENTITLEMENTS = App/App.entitlements;\n\t\t\t\tCODE_SIGN_STYLE = Automatic;',
    ],
    [
      '/* End PBXBuildFile section */',
      `\t\t${build} /* ${name} in Resources */ = {isa = PBXBuildFile; fileRef = ${file} /* ${name} */; };\n$&`,
    ],
    [
      '/* End PBXFileReference section */',
      `\t\t${file} /* ${name} */ = {isa = PBXFileReference; lastKnownFileType = text.xml; path = ${name}; sourceTree = "<group>"; };\n$&`,
    ],
    [/\t*\w+ \/\* Info\.plist \*\/,\n/, `$&\t\t\t\t${file} /* ${name} */,\n`],
    [/\t*\w+ \/\* config\.xml in Resources \*\/,\n/, `$&\t\t\t\t${build} /* ${name} in Resources */,\n`],
  )
}

/** The version and the settings of services, in a project that may be years old. */
function bringSettings(settings: Settings) {
  const { name, code } = appVersion
  update(
    'android/app/build.gradle',
    text => text.replace(/(?<=versionCode[ =]+)\d+/, code),
    text => text.replace(/(?<=versionName[ =]+)"[^"]*"/, `"${name}"`),
  )
  update(
    'ios/App/App.xcodeproj/project.pbxproj',
    text => text.replace(/CURRENT_PROJECT_VERSION = [^;]*;/g, `CURRENT_PROJECT_VERSION = ${code};`),
    text => text.replace(/MARKETING_VERSION = [^;]*;/g, `MARKETING_VERSION = ${name};`),
  )
  const rights = 'ios/App/App/App.entitlements'
  if (settings.VITE_PUSH) {
    copyFileSync(PUSH_KEYS, `android/app/${PUSH_KEYS}`)
    // What goes to the store gets "production" by itself.
    update(rights, withKey('aps-environment', '<string>development</string>'))
  }
  const { VITE_WECHAT_APP_ID: wechat, VITE_WECHAT_UNIVERSAL_LINK: link } = settings
  if (!wechat || !link) return
  // WeChat's two ways back into the app.
  update(rights, withEntry('com.apple.developer.associated-domains', `applinks:${new URL(link).host}`))
  update('ios/App/App/Info.plist', withEntry('CFBundleURLTypes', wechat, wayBack(wechat)))
}
const wayBack = (scheme: string) => `<dict>
			<key>CFBundleTypeRole</key>
			<string>Editor</string>
			<key>CFBundleURLName</key>
			<string>weixin</string>
			<key>CFBundleURLSchemes</key>
			<array>
				<string>${scheme}</string>
			</array>
		</dict>`

const dependencies = () => Object.keys(JSON.parse(readFileSync('package.json', 'utf8')).dependencies)

/** Xcode refuses a plug-in that names a folder of tests which it doesn't bring along. */
function completePlugins() {
  for (const name of dependencies()) {
    const plugin = `node_modules/${name}`
    if (!existsSync(`${plugin}/Package.swift`)) continue
    for (const [, folder] of readFileSync(`${plugin}/Package.swift`, 'utf8').matchAll(/path: "(ios\/Tests[^"]*)"/g)) {
      mkdirSync(`${plugin}/${folder}`, { recursive: true })
    }
  }
}

/** Makes both projects where they are missing. One that stands is its team's: it gets what has changed in the app. */
export async function makePhoneProjects(): Promise<void> {
  const settings = loadEnv('production', process.cwd(), 'VITE_')
  const faults = faultsOf(settings)
  if (faults.length) throw new Error(`Nothing was made. Set in .env.local or the environment:\n${faults.join('\n')}`)
  const appId = settings.VITE_APP_ID!
  // Capacitor leaves out in silence what it doesn't find.
  const absent = dependencies().filter(name => !existsSync(`node_modules/${name}`))
  if (absent.length) throw new Error(`Nothing was made. Run npm ci first: ${absent.join(', ')} is not installed.`)

  console.log('Building the app …')
  run('vite', 'build', '--bypass-lock', '--logLevel', 'warn')
  copyFileSync('phone/failed.html', 'dist/failed.html')
  // What backends still name by http: is fetched by https; a package shows nothing else.
  edit('dist/index.html', [/default-src/, 'upgrade-insecure-requests; default-src'])

  const missing = ['android', 'ios'].filter(name => !existsSync(name))
  const theirs = existsSync(CONFIG) ? readFileSync(CONFIG, 'utf8') : undefined
  const configure = (android: string, ios: string) => {
    const own = JSON.parse(theirs ?? '{}')
    const config = {
      ...own,
      appId,
      appName: 'Zorvane',
      webDir: 'dist',
      loggingBehavior: 'debug',
      server: { errorPath: 'failed.html', ...own.server },
      android: { minWebViewVersion: 88, ...own.android, path: android },
      ios: { ...own.ios, path: ios },
      plugins: {
        SystemBars: { style: 'LIGHT' },
        // Else a message that comes while the app is in front is lost.
        PushNotifications: { presentationOptions: ['banner', 'list', 'sound'] },
        ...own.plugins,
      },
    }
    writeFileSync(CONFIG, JSON.stringify(config))
  }
  rmSync(WORKSHOP, { recursive: true, force: true })
  try {
    if (missing.length) {
      console.log(`Making ${missing.map(name => `${name}/`).join(' and ')} …`)
      configure(`${WORKSHOP}/android`, `${WORKSHOP}/ios`)
      if (missing.includes('android')) makeAndroid(appId)
      if (missing.includes('ios')) makeIPhone()
      const places = ['--androidProject', `${WORKSHOP}/android`, '--iosProject', `${WORKSHOP}/ios/App`]
      run('@capacitor/assets@4', 'generate', ...missing.map(name => `--${name}`), '--assetPath', drawIcons(), ...places)
      for (const name of missing) renameSync(`${WORKSHOP}/${name}`, name)
    }
    console.log('Bringing in the build, the plug-ins and the settings …')
    configure('android', 'ios')
    capacitor('sync')
  } finally {
    if (theirs === undefined) rmSync(CONFIG, { force: true })
    else writeFileSync(CONFIG, theirs)
  }
  completePlugins()
  bringSettings(settings)
  for (const [file, name] of [
    ['android/app/build.gradle', /applicationId[ =]+"(.*)"/],
    ['ios/App/App.xcodeproj/project.pbxproj', /PRODUCT_BUNDLE_IDENTIFIER = "?([^";]*)/],
  ] as const) {
    const made = readFileSync(file, 'utf8').match(name)?.[1]
    if (made && made !== appId)
      console.log(`${file} makes ${made}, not ${appId}: a project keeps the name it was made with.`)
  }
  console.log('Open android/ in Android Studio and ios/App/App.xcodeproj in Xcode; they make the packages.')
}
