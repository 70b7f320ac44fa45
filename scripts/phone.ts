import { execFileSync } from 'node:child_process'
import { cpSync, mkdirSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { loadEnv } from 'vite'
import { appVersion } from '../src/store/version.ts'

type Settings = Record<string, string>

/** Addresses that an operator may leave out. */
const OPTIONAL = /^VITE_(GROUP_TEXT|WX_IMG|INTERCOM|SIGN_BOARD|CHARGE_\w+|LEASE_ENTRY|VR_PAGE)_URL$/

/** What keeps these settings from making a package. The local backend's addresses reach nobody's phone. */
export function faultsOf(settings: Settings): string[] {
  const faults = Object.entries(settings)
    .filter(([name, value]) => name.endsWith('_URL') && !(value ? /^https:\/\/\w/.test(value) : OPTIONAL.test(name)))
    .map(([name, value]) => `${name} must be an address that begins with https://${value && `, not "${value}"`}`)
  const { VITE_APP_ID: id = '' } = settings
  if (!/^[a-z]\w*(\.[a-z]\w*)+$/i.test(id)) {
    faults.unshift(`VITE_APP_ID must name the app in the stores, like com.company.app${id && `, not "${id}"`}`)
  }
  return faults
}

/** A file of `phone/` for this app: `{name}` is a value, and what stands between "with …" and "end" is for some apps only. */
export function fill(text: string, values: Settings): string {
  return text
    .replace(/[ \t]*<!-- with (\w+).*?-->\n(.*?)[ \t]*<!-- end -->\n/gs, (_, name, part) => (values[name] ? part : ''))
    .replace(/\{(\w+)\}/g, (whole, name) => values[name] ?? whole)
}

const run = (...words: string[]) => execFileSync('npx', ['-y', ...words], { stdio: ['ignore', 'ignore', 'inherit'] })
/** Capacitor's command line wants a newer Node than the app, and npm brings it. */
const capacitor = (...words: string[]) => run('-p', 'node@22', '-p', '@capacitor/cli@8.6.2', '--', 'cap', ...words)

function edit(path: string, ...changes: [string | RegExp, string][]) {
  let text = readFileSync(path, 'utf8')
  for (const [from, to] of changes) {
    const next = text.replace(from, to)
    if (next === text) throw new Error(`${path} has changed: no ${from} in it`)
    text = next
  }
  writeFileSync(path, text)
}

/** Phones cut the icon's ground to their own shape; the mark alone stands on the picture of the start. */
function drawingsOf(icon: string): Settings {
  const mark = icon.match(/<path.*?\/>/)![0]
  const colour = icon.match(/<rect.*?fill="(.*?)"/)![1]!
  const draw = (size: number, ...parts: string[]) => {
    const edge = (64 - size) / 2
    const ground = `<rect x="${edge}" y="${edge}" width="${size}" height="${size}" fill="${colour}" />`
    const inside = parts.map(part => (part === 'ground' ? ground : mark)).join('')
    return `<svg xmlns="http://www.w3.org/2000/svg" width="${PIXELS}" height="${PIXELS}" viewBox="${edge} ${edge} ${size} ${size}">${inside}</svg>`
  }
  const splash = draw(400, 'ground', 'mark')
  return {
    'icon-only': draw(72, 'ground', 'mark'),
    'icon-foreground': draw(100, 'mark'),
    'icon-background': draw(100, 'ground'),
    splash,
    'splash-dark': splash,
  }
}
const PIXELS = 2732

export async function makePhoneProjects(): Promise<void> {
  const settings = loadEnv('production', process.cwd(), 'VITE_')
  const faults = faultsOf(settings)
  if (faults.length) throw new Error(`Nothing was made. Set in .env.local or the environment:\n${faults.join('\n')}`)
  const appId = settings.VITE_APP_ID!
  const wechatLink = settings.VITE_WECHAT_UNIVERSAL_LINK
  const values: Settings = {
    appId,
    push: settings.VITE_PUSH ?? '',
    wechat: settings.VITE_WECHAT_APP_ID && wechatLink ? 'yes' : '',
    wechatAppId: settings.VITE_WECHAT_APP_ID ?? '',
    wechatHost: wechatLink ? new URL(wechatLink).host : '',
  }

  console.log('Building the app …')
  run('vite', 'build', '--bypass-lock', '--logLevel', 'warn')
  cpSync('phone/outdated.html', 'dist/outdated.html')
  // What backends still name by http: is fetched by https; a package shows nothing else.
  edit('dist/index.html', [/default-src/, 'upgrade-insecure-requests; default-src'])

  console.log('Making android/ and ios/ …')
  for (const folder of ['android', 'ios']) rmSync(folder, { recursive: true, force: true })
  const config = {
    appId,
    appName: 'Zorvane',
    webDir: 'dist',
    loggingBehavior: 'debug',
    server: { errorPath: 'outdated.html' },
    android: { minWebViewVersion: 88 },
  }
  writeFileSync('capacitor.config.json', JSON.stringify(config))
  try {
    capacitor('add', 'android')
    capacitor('add', 'ios')
  } finally {
    rmSync('capacitor.config.json')
  }

  const lay = (from: string, to: string) => writeFileSync(to, fill(readFileSync(`phone/${from}`, 'utf8'), values))
  lay('android/AndroidManifest.xml', 'android/app/src/main/AndroidManifest.xml')
  const classes = `android/app/src/main/java/${appId.replaceAll('.', '/')}/wxapi`
  mkdirSync(classes, { recursive: true })
  for (const name of readdirSync('phone/android/wxapi')) lay(`android/wxapi/${name}`, `${classes}/${name}`)
  for (const name of readdirSync('phone/ios')) lay(`ios/${name}`, `ios/App/App/${name}`)

  const { name, code } = appVersion
  edit('android/variables.gradle', ['minSdkVersion = 24', 'minSdkVersion = 26'])
  edit('android/app/build.gradle', ['versionCode 1', `versionCode ${code}`], ['"1.0"', `"${name}"`])
  edit(
    'ios/App/App.xcodeproj/project.pbxproj',
    [/CURRENT_PROJECT_VERSION = 1;/g, `CURRENT_PROJECT_VERSION = ${code};`],
    [/MARKETING_VERSION = 1\.0;/g, `MARKETING_VERSION = ${name};`],
    [/TARGETED_DEVICE_FAMILY = "1,2";/g, 'TARGETED_DEVICE_FAMILY = 1;'],
    [
      /CODE_SIGN_STYLE = Automatic;/g,
      'CODE_SIGN_ENTITLEMENTS = App/App.entitlements;\n\t\t\t\tCODE_SIGN_STYLE = Automatic;',
    ],
  )

  console.log('Drawing icons …')
  const drawings = '.cache/icons' // it looks in the project alone
  rmSync(drawings, { recursive: true, force: true })
  mkdirSync(drawings, { recursive: true })
  for (const [name, drawing] of Object.entries(drawingsOf(readFileSync('public/icon.svg', 'utf8')))) {
    writeFileSync(`${drawings}/${name}.svg`, drawing)
  }
  run('@capacitor/assets@4', 'generate', '--android', '--ios', '--assetPath', drawings)
  console.log('Open android/ in Android Studio and ios/App/App.xcodeproj in Xcode; they make the packages.')
}
