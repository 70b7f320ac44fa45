// Checks types in groups of packages, side by side: one run over everything takes more than twice as long and four
// times the memory, and one for each package spends most of its time on the libraries' types.
import { execFile } from 'node:child_process'
import { createHash } from 'node:crypto'
import { mkdirSync, readdirSync, readFileSync, statSync, writeFileSync } from 'node:fs'
import { availableParallelism, totalmem } from 'node:os'
import { resolve } from 'node:path'

const SHARED = ['components', 'runtime', 'store', 'utils']
const GIGABYTE = 2 ** 30

const workers = Math.max(1, Math.min(availableParallelism(), Math.floor(totalmem() / GIGABYTE / 2)))

const size = folder =>
  readdirSync(folder, { withFileTypes: true, recursive: true }).reduce(
    (sum, entry) => (entry.isFile() ? sum + statSync(resolve(entry.parentPath ?? entry.path, entry.name)).size : sum),
    0,
  )
const packages = readdirSync('src', { withFileTypes: true })
  .filter(entry => entry.isDirectory() && !SHARED.includes(entry.name))
  .map(({ name }) => ({ path: `src/${name}`, size: size(`src/${name}`) }))
  .toSorted((a, b) => b.size - a.size)

/** The largest packages first, each to the group that has the least so far. */
const groups = Array.from({ length: Math.max(1, workers - 2) }, () => ({ size: 0, include: ['src/**/*.d.ts'] }))
for (const { path, size } of packages) {
  const least = groups.reduce((found, group) => (group.size < found.size ? group : found))
  least.size += size
  least.include.push(path)
}
const waiting = [
  ['shared', ['src/*', ...SHARED.map(name => `src/${name}`)]],
  ['backend', ['backend', 'tests', 'scripts', '*.config.ts', 'src/**/*.d.ts']],
  ...groups.map(({ include }, index) => [`pages-${index}`, include]),
]

const { version } = JSON.parse(readFileSync('node_modules/vue-tsc/package.json', 'utf8'))
// What was right under other settings is checked again.
const settings = createHash('sha1').update(readFileSync('tsconfig.json')).digest('hex').slice(0, 8)
const cache = resolve(`node_modules/.cache/zorvane/types-${version}-${settings}`)
mkdirSync(cache, { recursive: true })

/** Each message once: packages meet the same shared files. */
const messages = new Set()

function check([name, include]) {
  const config = `${cache}/${name}.json`
  const project = {
    extends: resolve('tsconfig.json'),
    include: include.map(path => resolve(path)),
    compilerOptions: { incremental: true, tsBuildInfoFile: `${cache}/${name}.tsbuildinfo` },
  }
  writeFileSync(config, JSON.stringify(project))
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
await Promise.all(Array.from({ length: workers }, work))

console.log([...messages].join('\n'))
process.exitCode = messages.size ? 1 : 0
