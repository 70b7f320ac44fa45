// Checks types in three groups side by side: one run over everything takes four times the memory, and each further group
// spends most of its time on what they all share.
import { execFile } from 'node:child_process'
import { createHash } from 'node:crypto'
import { mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { totalmem } from 'node:os'
import { dirname, resolve } from 'node:path'

const { version } = JSON.parse(readFileSync('node_modules/vue-tsc/package.json', 'utf8'))
// What was right under other settings is checked again.
const settings = createHash('sha1').update(readFileSync('tsconfig.json')).digest('hex').slice(0, 8)
const cache = resolve(`node_modules/.cache/zorvane/types-${version}-${settings}`)

/** The examples of ARCHITECTURE.md, checked as if they lay where their first lines say. */
const examples = `${cache}/examples`
rmSync(examples, { recursive: true, force: true })
mkdirSync(examples, { recursive: true })
const blocks = readFileSync('ARCHITECTURE.md', 'utf8').matchAll(
  /^```\w+\n(?:\/\/|<!--) ([\w/]+\.(?:test\.)?(?:ts|vue))\b[^]*?^```$/gm,
)
for (const [block, path] of blocks) {
  mkdirSync(dirname(`${examples}/${path}`), { recursive: true })
  writeFileSync(`${examples}/${path}`, block.replace(/^```.*$/gm, ''))
}
const rootDirs = [resolve('.'), examples]
const { paths } = JSON.parse(readFileSync('tsconfig.json', 'utf8')).compilerOptions
const withExamples = {
  rootDirs,
  paths: Object.fromEntries(
    Object.entries(paths).map(([alias, [path]]) => [alias, rootDirs.map(root => resolve(root, path))]),
  ),
}

const FLEET = ['src/qm', 'src/qmDriver']
const TESTS = 'src/**/*.test.ts'
const declarations = 'src/**/*.d.ts'
/** What ships must run in engines older than Node; `src/floor.ts` declares what is added to them. */
const shipped = { lib: ['ES2021', 'DOM', 'DOM.Iterable'], types: ['vite/client'] }
const waiting = [
  { name: 'app', include: ['src'], exclude: [...FLEET, TESTS], options: shipped },
  { name: 'fleet', include: [...FLEET, 'src/floor.ts', declarations], exclude: [TESTS], options: shipped },
  {
    name: 'backend',
    include: ['backend', 'tests', 'scripts', '*.config.ts', TESTS, declarations, examples],
    options: withExamples,
  },
]

const GIGABYTE = 2 ** 30
const workers = Math.max(1, Math.min(waiting.length, Math.floor(totalmem() / GIGABYTE / 2)))

/** Each message once: groups meet the same shared files. */
const messages = new Set()

function check({ name, include, exclude = [], options }) {
  const config = `${cache}/${name}.json`
  const project = {
    extends: resolve('tsconfig.json'),
    include: include.map(path => resolve(path)),
    exclude: exclude.map(path => resolve(path)),
    compilerOptions: { ...options, incremental: true, tsBuildInfoFile: `${cache}/${name}.tsbuildinfo` },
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
