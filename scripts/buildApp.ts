import { execFile } from 'node:child_process'
import { rmSync } from 'node:fs'
import { mkdtemp, readFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { parseEnv, promisify } from 'node:util'

/** Builds the app as it ships into a folder of its own, which goes with this process: nobody's `dist` changes. */
export async function buildApp(): Promise<string> {
  const folder = await mkdtemp(join(tmpdir(), 'zorvane-'))
  process.once('exit', () => rmSync(folder, { recursive: true, force: true }))
  const words = [
    'node_modules/vite/bin/vite.js',
    'build',
    '--bypass-lock',
    '--logLevel',
    'warn',
    '--emptyOutDir',
    '--outDir',
    folder,
  ]
  try {
    // An operator's own .env.local must not lead a test to real backends.
    const local = parseEnv(await readFile('.env', 'utf8'))
    // Journeys in a package find WeChat there.
    const env = { ...process.env, ...local, VITE_WECHAT_APP_ID: 'wx-local', NODE_ENV: 'production', VITEST: '' }
    const { stdout, stderr } = await promisify(execFile)(process.execPath, words, { env })
    if (stdout || stderr) console.log(stdout + stderr)
    return folder
  } catch (error) {
    const { stdout, stderr } = error as { stdout: string; stderr: string }
    throw new Error(`The app can't be built.\n${stdout}${stderr}`, { cause: error })
  }
}
