// What the linter can't see: which way imports point, how HTML reaches the screen, and what older phones lack.
import { existsSync, readdirSync, readFileSync } from 'node:fs'
import { join, posix } from 'node:path'

const SHARED = ['components', 'store', 'utils']
/** what a page package shows to others */
const DOORS = ['api', 'components']
const ALIASES = {
  '@/': 'src/',
  '$ajax/': 'src/components/common/reqmint-http/apiList/',
  '#backend/': 'backend/',
  '#tests/': 'tests/',
}

function locate(file, name) {
  if (name.startsWith('.')) return posix.join(posix.dirname(file), name)
  const alias = Object.keys(ALIASES).find(alias => name.startsWith(alias))
  return alias && ALIASES[alias] + name.slice(alias.length)
}

/** The first place where a page package takes from another. */
const taken = {}

/** Page packages → components, store, utils → runtime. What lies in src/ itself (settings, tabs) is open to all. */
function judge(file, target, place) {
  const [, from, inFolder] = file.split('/')
  const [root, to, folder, inDoor] = target.split('/')
  if (root === 'backend' || root === 'tests') return 'the local backend and the test harness never ship'
  const toShared = SHARED.includes(to)
  if (root !== 'src' || !inFolder || from === to || to === 'runtime' || (!folder && !toShared)) return
  if (from === 'runtime') return 'the runtime knows nothing above it'
  if (toShared) return
  if (SHARED.includes(from)) return 'what is shared knows no page package'
  if (!DOORS.includes(folder) || !inDoor)
    return "open another package's pages by route; only its api/ and components/ folders are for others"
  taken[`${from} ${to}`] ??= place
}

/**
 * What browsers can do that our oldest, Chromium 88 and Safari 15, can't: the first call would end the page there. Types refuse
 * a newer language, but not these. One journey takes them out of its browser.
 */
const newer = JSON.parse(readFileSync(new URL('newer.json', import.meta.url), 'utf8'))
const [owned, free] = [true, false].map(isOwned => newer.filter(name => name.includes('.') === isOwned))
const TOO_NEW = new RegExp(
  [
    `(?<![.\\w'])(?:window\\.|globalThis\\.)?(?:${free.join('|')})\\(`,
    ...owned.map(name => name.replace(/^\w+\.prototype(?=\.)/, '').replace(/\./g, '\\??\\.') + '\\b'),
  ].join('|'),
)

const filesIn = folder =>
  readdirSync(folder, { recursive: true })
    .map(path => join(folder, path).replaceAll('\\', '/'))
    .filter(file => /\.(ts|vue)$/.test(file) && !file.endsWith('.test.ts'))

/** What a file takes besides types, as files of ours. */
const valuesOf = file =>
  [...readFileSync(file, 'utf8').matchAll(/^(?:import|export)\b(?! type\b)[^'"]*?\bfrom '([^']+)'/gm)]
    .map(([, name]) => locate(file, name))
    .flatMap(
      path =>
        (path && [path, `${path}.ts`, `${path}/index.ts`].find(one => /\.\w+$/.test(one) && existsSync(one))) || [],
    )

/** The local backend runs without the app: a table of calls, say, would bring the whole runtime along. */
const needsApp = (file, seen = new Set()) =>
  file.startsWith('src/runtime/') ||
  (!seen.has(file) && !!seen.add(file) && valuesOf(file).some(next => needsApp(next, seen)))

const problems = filesIn('src').flatMap(file =>
  readFileSync(file, 'utf8')
    .split('\n')
    .flatMap((line, index) => {
      const place = `${file}:${index + 1}`
      const found = [...line.matchAll(/\b(?:from|import)\b\s*\(?\s*'([^']+)'/g)].map(([, name]) => {
        const target = locate(file, name)
        return target && judge(file, target, place)
      })
      const [tooNew] = TOO_NEW.exec(line) ?? []
      if (tooNew) found.push(`${tooNew}: older phones don't have it`)
      if (/\bv-html\b|\.innerHTML\b/.test(line) && !file.endsWith('/RichText.vue')) found.push('HTML: use RichText')
      return found.filter(Boolean).map(problem => `${place} ${problem}`)
    }),
)
for (const file of filesIn('backend')) {
  for (const taken of valuesOf(file).filter(one => one.startsWith('src/') && needsApp(one))) {
    problems.push(`${file}: ${taken} runs in the app only; take types by \`import type\`, values from a plain module`)
  }
}
/** From package to package, back to the first. */
function circle(way) {
  for (const pair of Object.keys(taken)) {
    const [from, to] = pair.split(' ')
    if (from !== way.at(-1)) continue
    if (to === way[0]) return way
    const found = !way.includes(to) && circle([...way, to])
    if (found) return found
  }
  return undefined
}
for (const start of new Set(Object.keys(taken).map(pair => pair.split(' ')[0]))) {
  const way = circle([start])
  if (!way || way.some(one => one < start)) continue
  const places = way.map((one, at) => taken[`${one} ${way[at + 1] ?? start}`])
  problems.push(`${places.join(', ')}: ${way.join(' → ')} → ${start} is a circle; move down what they share`)
}
if (problems.length) console.error(problems.join('\n'))
process.exitCode = problems.length ? 1 : 0
