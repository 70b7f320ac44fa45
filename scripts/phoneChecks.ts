import { existsSync, readdirSync, readFileSync, statSync } from 'node:fs'
import { basename, join } from 'node:path'
import { parseEnv } from 'node:util'

export type Settings = Record<string, string>

/** Addresses that an operator may leave out. */
const OPTIONAL = /^VITE_(GROUP_TEXT|WX_IMG|INTERCOM|SIGN_BOARD|CHARGE_\w+|LEASE_ENTRY|VR_PAGE)_URL$/
/** The keys of Google's message service, which come from its console. */
export const PUSH_KEYS = 'google-services.json'
/** Where Capacitor reads how to make the projects. What a team writes there, such as the settings of a plug-in, counts too. */
export const CONFIG = 'capacitor.config.json'
export const XCODE_PROJECT = 'ios/App/App.xcodeproj/project.pbxproj'
/** Where a project keeps what it was made from, as phone/ held it then. */
export const ORIGIN = 'made-from'

/** Hosts at ".example" exist nowhere: the local backend's settings name them. */
const isReal = (address: string) =>
  /^https:\/\/\w/.test(address) && !/^https:\/\/[^/?#:]+\.example([/?#:]|$)/i.test(address)

/** What keeps these settings from making a package. The local backend's addresses reach nobody's phone. */
export function faultsOf(settings: Settings, files: string[] = readdirSync('.')): string[] {
  const faults = Object.entries(settings)
    .filter(([name, value]) => name.endsWith('_URL') && !(value ? isReal(value) : OPTIONAL.test(name)))
    .map(([name, value]) => `${name} must be a real address that begins with https://${value && `, not "${value}"`}`)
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
  const unread = files.find(name => /^capacitor\.config\.[jt]s$/.test(name))
  if (unread) faults.push(`${unread} must become ${CONFIG}: Capacitor would read nothing else`)
  return faults
}

/** What else is still as it was made up for the local backend: hotlines, the company, its keys. */
export const madeUp = (settings: Settings, local: Settings): string[] =>
  Object.keys(local).filter(name => !name.endsWith('_URL') && local[name] && settings[name] === local[name])

const textOf = (path: string) => (existsSync(path) ? readFileSync(path, 'utf8') : undefined)

const filesIn = (folder: string) =>
  existsSync(folder)
    ? readdirSync(folder, { recursive: true, encoding: 'utf8' }).filter(
        name => !basename(name).startsWith('.') && statSync(join(folder, name)).isFile(),
      )
    : []

/** The files that one of two folders has otherwise than the other, or alone. */
export const differences = (one: string, other: string): string[] =>
  [...new Set([...filesIn(one), ...filesIn(other)])]
    .filter(name => textOf(join(one, name)) !== textOf(join(other, name)))
    .toSorted()

/** What is left to the team of two projects that stand. */
export function notesOn(settings: Settings): string[] {
  const notes: string[] = []
  for (const name of ['android', 'ios']) {
    const [origin, ours] = [`${name}/${ORIGIN}`, `phone/${name}`]
    const changed = differences(origin, ours)
    if (!changed.length) continue
    const news = existsSync(origin)
      ? `${ours}/ has changed since ${name}/ was made: ${changed.join(', ')}. "git diff --no-index ${origin} ${ours}" shows how.`
      : `${name}/ doesn't say what it was made from: compare it with ${ours}/.`
    notes.push(`${news} Bring over what you need; "npm run phone -- --seen" ends this note.`)
  }
  const { VITE_APP_ID: appId } = settings
  for (const [file, name] of [
    ['android/app/build.gradle', /applicationId[ =]+"(.*)"/],
    [XCODE_PROJECT, /PRODUCT_BUNDLE_IDENTIFIER = "?([^";]*)/],
  ] as const) {
    const made = textOf(file)?.match(name)?.[1]
    if (made && made !== appId) {
      notes.push(`${file} makes ${made}, not ${appId}: a project keeps the name it was made with.`)
    }
  }
  if (textOf(XCODE_PROJECT)?.includes('-ObjC') === false) {
    notes.push(`${XCODE_PROJECT} needs -ObjC among its OTHER_LDFLAGS, or the first tap on WeChat ends the app.`)
  }
  const left = madeUp(settings, parseEnv(readFileSync('.env', 'utf8')) as Settings)
  if (left.length) notes.push(`These settings are still the made-up ones of .env: ${left.join(', ')}.`)
  return notes
}
