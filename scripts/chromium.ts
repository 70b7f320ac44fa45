import { spawnSync } from 'node:child_process'
import { existsSync } from 'node:fs'
import { homedir } from 'node:os'
import { delimiter, join } from 'node:path'
import { chromium, type BrowserServer } from 'playwright-core'

const NAMES = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'chrome', 'microsoft-edge']

/** Where each system's installers put a browser that isn't on the PATH. */
const PLACES = {
  darwin: ['/Applications', join(homedir(), 'Applications')].flatMap(folder =>
    ['Google Chrome', 'Chromium', 'Microsoft Edge'].map(name => join(folder, `${name}.app/Contents/MacOS/${name}`)),
  ),
  win32: ['ProgramFiles', 'ProgramFiles(x86)', 'LocalAppData'].flatMap(name =>
    ['Google/Chrome/Application/chrome.exe', 'Chromium/Application/chrome.exe', 'Microsoft/Edge/Application/msedge.exe']
      .filter(() => process.env[name])
      .map(path => join(process.env[name]!, path)),
  ),
  linux: ['/snap/bin/chromium', '/opt/google/chrome/chrome'],
} as Record<string, string[]>

function* installed(): Generator<string> {
  const folders = (process.env.PATH ?? '').split(delimiter)
  for (const name of NAMES) for (const folder of folders) yield join(folder, name)
  yield* PLACES[process.platform] ?? []
  yield chromium.executablePath()
}

const run = (command: string, ...words: string[]) => spawnSync(command, words, { stdio: 'ignore' }).status === 0

/** Ways to get one; each is worth a try where the one before has failed. */
const INSTALLERS = [
  () =>
    process.getuid?.() === 0 &&
    run('apt-get', 'update') &&
    run('apt-get', 'install', '-y', 'chromium', 'fonts-noto-cjk'),
  () => run(process.execPath, 'node_modules/playwright-core/cli.js', 'install', 'chromium'),
]

const args = [
  '--use-fake-device-for-media-stream', // it hears something even where there is no microphone
  '--process-per-site', // pages that come one after the other needn't start anew
]

async function start(path: string): Promise<BrowserServer | undefined> {
  // A name on the PATH may be a stub that only tells how to install the browser: starting it is the one sure test.
  return existsSync(path) ? chromium.launchServer({ executablePath: path, args }).catch(() => undefined) : undefined
}

/** Starts the Chromium, Chrome or Edge of this computer, and installs one where there is none. */
export async function startChromium(): Promise<BrowserServer> {
  const chosen = process.env.CHROME_PATH
  if (chosen) return chromium.launchServer({ executablePath: chosen, args })
  for (const install of [undefined, ...INSTALLERS]) {
    if (install === INSTALLERS[0]) console.log('Installing Chromium for the journeys…')
    if (install && !install()) continue
    for (const path of installed()) {
      const browser = await start(path)
      if (browser) return browser
    }
  }
  throw new Error(
    'No browser was found and none could be installed. Install Chrome or Chromium, or set CHROME_PATH to the program, and run this again.',
  )
}
