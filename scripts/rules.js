// What holds across files, and the linter can't see: which way imports point, and how HTML reaches the screen.
import { readdirSync, readFileSync } from 'node:fs'
import { join, posix } from 'node:path'

const SHARED = ['components', 'store', 'utils']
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

/** Page packages → components, store, utils → runtime. What lies in src/ itself (settings, tabs) is open to all. */
function judge(file, target) {
  const [, from, inFolder] = file.split('/')
  const [root, to, folder, inApi] = target.split('/')
  if (root === 'backend' || root === 'tests') return 'the local backend and the test harness never ship'
  const toShared = SHARED.includes(to)
  if (root !== 'src' || !inFolder || from === to || to === 'runtime' || (!folder && !toShared)) return
  if (from === 'runtime') return 'the runtime knows nothing above it'
  if (toShared) return
  if (SHARED.includes(from)) return 'what is shared knows no page package'
  if (folder !== 'api' || !inApi) return "open another package's pages by route; only its api/ folder is for others"
}

const problems = readdirSync('src', { recursive: true })
  .map(path => join('src', path).replaceAll('\\', '/'))
  .filter(file => /\.(ts|vue)$/.test(file) && !file.endsWith('.test.ts'))
  .flatMap(file =>
    readFileSync(file, 'utf8')
      .split('\n')
      .flatMap((line, index) => {
        const found = [...line.matchAll(/\b(?:from|import)\b\s*\(?\s*'([^']+)'/g)].map(([, name]) => {
          const target = locate(file, name)
          return target && judge(file, target)
        })
        if (/\bv-html\b|\.innerHTML\b/.test(line) && !file.endsWith('/RichText.vue')) found.push('HTML: use RichText')
        return found.filter(Boolean).map(problem => `${file}:${index + 1} ${problem}`)
      }),
  )
if (problems.length) console.error(problems.join('\n'))
process.exitCode = problems.length ? 1 : 0
