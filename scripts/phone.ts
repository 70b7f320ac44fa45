import { spawn, type ChildProcess } from 'node:child_process'
import {
  copyFileSync,
  cpSync,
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
import { CONFIG, faultsOf, notesOn, ORIGIN, PUSH_KEYS, XCODE_PROJECT, type Settings } from './phoneChecks.ts'
import { drawIcons } from './phoneIcons.ts'

let tool: ChildProcess | undefined
let stopped = false

const run = (...words: string[]) =>
  new Promise<void>((resolve, reject) => {
    tool = spawn('npx', ['-y', ...words], {
      stdio: ['ignore', 'ignore', 'inherit'],
      env: { ...process.env, npm_config_loglevel: 'error' },
      shell: process.platform === 'win32', // npx is a script there
    })
    tool.on('error', reject).on('close', code => {
      if (stopped) reject(new Error('Stopped before all was done. Run it again.'))
      else if (code !== 0) reject(new Error(`npx ${words.join(' ')} has failed.`))
      else resolve()
    })
  })

/** Ctrl-C ends the tool that runs, and only then us: what was laid out for it is cleared away first. */
function endWithTool() {
  for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP'] as const) {
    process.on(signal, () => {
      stopped = true
      tool?.kill(signal)
    })
  }
}

/** Capacitor's command line wants a newer Node than the app, and npm brings it. */
const capacitor = (...words: string[]) => run('-p', 'node@22', '-p', '@capacitor/cli@8.6.2', '--', 'cap', ...words)

type Change = [from: string | RegExp, to: string]

/**
 * Changes a file that a tool has just made, and fails when it looks otherwise than it used to. This reaches new projects
 * only: what older ones can't do without belongs into `bringSettings`.
 */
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

/**
 * WeChat's library is a static one, and without this flag the linker leaves out what builds its requests: the first tap on
 * WeChat would end the app.
 */
export const withWeChat = (project: string): string =>
  /\bOTHER_LDFLAGS\b/.test(project)
    ? project
    : project.replace(/^(\t*)CODE_SIGN_STYLE = .*;$/gm, '$&\n$1OTHER_LDFLAGS = "$(inherited) -ObjC";')

/** Where new projects are made: one that was given up halfway is none. */
const WORKSHOP = '.cache/phone'

/** Lays one of our files into a new project. */
function lay(from: string, to: string) {
  mkdirSync(dirname(to), { recursive: true })
  copyFileSync(`phone/${from}`, to)
}

/** What a project is made from stays in it, so that later changes can be told. */
function keepOrigin(name: string, project: string) {
  rmSync(`${project}/${ORIGIN}`, { recursive: true, force: true })
  cpSync(`phone/${name}`, `${project}/${ORIGIN}`, { recursive: true })
}

async function makeAndroid(appId: string) {
  const project = `${WORKSHOP}/android`
  await capacitor('add', 'android')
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

async function makeIPhone() {
  const project = `${WORKSHOP}/ios`
  await capacitor('add', 'ios')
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

/** The version, the settings of services and what plug-ins need, in a project that may be years old. */
function bringSettings(settings: Settings) {
  const { name, code } = appVersion
  update(
    'android/app/build.gradle',
    text => text.replace(/(?<=versionCode[ =]+)\d+/, code),
    text => text.replace(/(?<=versionName[ =]+)"[^"]*"/, `"${name}"`),
  )
  update(
    XCODE_PROJECT,
    text => text.replace(/CURRENT_PROJECT_VERSION = [^;]*;/g, `CURRENT_PROJECT_VERSION = ${code};`),
    text => text.replace(/MARKETING_VERSION = [^;]*;/g, `MARKETING_VERSION = ${name};`),
    withWeChat,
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
export async function makePhoneProjects(isSeen: boolean): Promise<void> {
  const settings = loadEnv('production', process.cwd(), 'VITE_')
  const faults = faultsOf(settings)
  if (faults.length) {
    throw new Error(`Nothing was made. Settings go into .env.local or the environment:\n${faults.join('\n')}`)
  }
  const appId = settings.VITE_APP_ID!
  // Capacitor leaves out in silence what it doesn't find.
  const absent = dependencies().filter(name => !existsSync(`node_modules/${name}`))
  if (absent.length) throw new Error(`Nothing was made. Run npm ci first: ${absent.join(', ')} is not installed.`)

  endWithTool()
  console.log('Building the app …')
  await run('vite', 'build', '--bypass-lock', '--logLevel', 'warn')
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
      if (missing.includes('android')) await makeAndroid(appId)
      if (missing.includes('ios')) await makeIPhone()
      const places = ['--androidProject', `${WORKSHOP}/android`, '--iosProject', `${WORKSHOP}/ios/App`]
      const icons = ['--assetPath', drawIcons(), ...missing.map(name => `--${name}`)]
      await run('@capacitor/assets@4', 'generate', ...icons, ...places)
      for (const name of missing) {
        keepOrigin(name, `${WORKSHOP}/${name}`)
        renameSync(`${WORKSHOP}/${name}`, name)
      }
    }
    console.log('Bringing in the build, the plug-ins and the settings …')
    configure('android', 'ios')
    await capacitor('sync')
  } finally {
    if (theirs === undefined) rmSync(CONFIG, { force: true })
    else writeFileSync(CONFIG, theirs)
  }
  completePlugins()
  bringSettings(settings)
  console.log('Done. Open android/ in Android Studio and ios/App/App.xcodeproj in Xcode; they make the packages.')
  if (isSeen) for (const name of ['android', 'ios']) keepOrigin(name, name)
  const notes = notesOn(settings)
  if (notes.length) console.log(`\nBefore you do:\n${notes.map(note => `- ${note}`).join('\n')}`)
}
