// Checks types package by package, side by side: one run over everything takes more than twice as long and four times
// the memory. What hasn't changed since the last run isn't checked again.
import { execFile } from 'node:child_process'
import { mkdirSync, readdirSync, readFileSync, writeFileSync } from 'node:fs'
import { availableParallelism, totalmem } from 'node:os'
import { resolve } from 'node:path'

const SHARED = ['components', 'runtime', 'store', 'utils']
const GIGABYTE = 2 ** 30

const folders = readdirSync('src', { withFileTypes: true }).flatMap(entry => (entry.isDirectory() ? entry.name : []))
const waiting = [
  ['shared', ['src/*', ...SHARED.map(name => `src/${name}`)]],
  ['backend', ['backend', 'tests', 'scripts', '*.config.ts', 'src/**/*.d.ts']],
  ...folders.filter(name => !SHARED.includes(name)).map(name => [name, [`src/${name}`, 'src/**/*.d.ts']]),
]

const { version } = JSON.parse(readFileSync('node_modules/vue-tsc/package.json', 'utf8'))
const cache = resolve(`node_modules/.cache/zorvane/types-${version}`)
mkdirSync(cache, { recursive: true })

/** Each message once: packages meet the same shared files. */
const messages = new Set()

function check([name, include]) {
  const config = `${cache}/${name}.json`
  const settings = {
    extends: resolve('tsconfig.json'),
    include: include.map(path => resolve(path)),
    compilerOptions: { incremental: true, tsBuildInfoFile: `${cache}/${name}.tsbuildinfo` },
  }
  writeFileSync(config, JSON.stringify(settings))
  const words = ['node_modules/vue-tsc/bin/vue-tsc.js', '--pretty', 'false', '-p', config]
  return new Promise(done => {
    execFile(process.execPath, words, { maxBuffer: GIGABYTE }, (error, stdout, stderr) => {
      for (const message of (stdout + stderr).split(/\n(?!\s)/)) if (message.trim()) messages.add(message.trimEnd())
      if (error && !stdout && !stderr) messages.add(`${name}: ${error.message}`)
      done()
    })
  })
}

async function work() {
  for (let next = waiting.shift(); next; next = waiting.shift()) await check(next)
}
const workers = Math.max(1, Math.min(availableParallelism(), Math.floor(totalmem() / GIGABYTE / 2)))
await Promise.all(Array.from({ length: workers }, work))

console.log([...messages].join('\n'))
process.exitCode = messages.size ? 1 : 0
