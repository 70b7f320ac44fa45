// `npm test`: all checks, as package.json names them: side by side, but for the journeys, which then have the computer to
// themselves. Says little when all is well, and the whole trouble when it isn't.
import { spawn } from 'node:child_process'
import { readFileSync } from 'node:fs'
import { stripVTControlCharacters } from 'node:util'

const PARTS = ['test:types', 'test:lint', 'test:format', 'test:unit']
const LAST = 'test:journeys'
const { scripts } = JSON.parse(readFileSync('package.json', 'utf8'))
const onWindows = process.platform === 'win32'

/** @type {Set<import('node:child_process').ChildProcess>} */
const running = new Set()

/** Each part leads a group of processes, so that it ends with all that it has started. */
function stop(signal) {
  for (const { pid } of running) {
    try {
      process.kill(onWindows ? pid : -pid, signal)
    } catch {
      // it has just ended
    }
  }
}
let stopped = false
for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP']) {
  process.once(signal, () => {
    stopped = true
    stop('SIGTERM')
    setTimeout(() => stop('SIGKILL'), 5000).unref()
  })
}

const count = (output, what) => Number(output.match(new RegExp(`^ *Tests .*?(\\d+) ${what}`, 'm'))?.[1] ?? 0)

/** Starts a part. One that waits for `others` gets ready meanwhile. */
function run(name, others) {
  let began = performance.now()
  const command = scripts[name].replace('vitest run', 'vitest run --reporter=dot --silent=passed-only')
  const colour = process.stdout.isTTY ? { FORCE_COLOR: '1' } : { NO_COLOR: '1' }
  const env = { ...process.env, ...colour, ...(others && { WAIT_FOR_OTHERS: '1' }) }
  const part = spawn(command, { env, shell: true, detached: !onWindows, stdio: 'pipe' })
  part.stdin.on('error', () => {}) // it has ended before
  void Promise.resolve(others).then(() => {
    began = performance.now()
    part.stdin.end()
  })
  running.add(part)
  let output = ''
  for (const stream of [part.stdout, part.stderr]) stream.setEncoding('utf8').on('data', text => (output += text))
  return new Promise(done => {
    part.on('close', code => {
      running.delete(part)
      if (stopped && !running.size) process.exit(130)
      if (stopped) return
      const plain = stripVTControlCharacters(output)
      const [passed, failed] = [count(plain, 'passed'), count(plain, 'failed')]
      const seconds = ((performance.now() - began) / 1000).toFixed(1)
      if (code !== 0) console.log(`\n✗ ${name} failed after ${seconds} s\n\n${output.trim()}\n`)
      else console.log(`✓ ${name}  ${seconds} s${passed ? `, ${passed} tests` : ''}`)
      // Types, lint and format count as one check each.
      done(code !== 0 ? { passed, failed: failed || 1 } : { passed: passed || 1, failed })
    })
  })
}

const first = Promise.all(PARTS.map(name => run(name)))
const results = (await Promise.all([first, run(LAST, first)])).flat()
const sum = which => results.reduce((total, result) => total + result[which], 0)
console.log(`\n${sum('passed')} passed, ${sum('failed')} failed`)
if (sum('failed')) process.exitCode ||= 1
