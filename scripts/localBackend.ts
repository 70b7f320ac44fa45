/*
 * Answers the backend's paths inside Vite's own server, in development and in preview. Each of the
 * two hooks first sets `load`, its way to import the backend, and then puts `handle` in front of
 * Vite's own handlers. Requests and the greeting at the start share one running backend, which
 * begins when either first needs it.
 */
import { getRequestListener } from '@hono/node-server'
import type { IncomingMessage, ServerResponse } from 'node:http'
import { runnerImport, type Plugin, type PreviewServer, type ViteDevServer } from 'vite'

type BackendModule = typeof import('../backend/index.ts')
type Running = Pick<BackendModule, 'demoAccounts'> & { fetch: (request: Request) => Promise<Response> }

const OURS = /^\/(api|fleet|workshop|lease|pay|map|main_image|images|partner|uploads|static)\//

/** The backends write times as the phone's own clock shows them, and this machine may stand in another time zone. */
const tellZone = 'document.cookie = `zone=${Intl.DateTimeFormat().resolvedOptions().timeZone}`'
function followClock({ headers }: IncomingMessage) {
  // With `zone=Asia/Tokyo` in the cookie, `zone` is "Asia/Tokyo"; without a cookie it is
  // undefined, and the clock stays as it was. The setting holds for the whole process, so the
  // latest request decides.
  const [, zone] = /\bzone=([\w/+-]+)/.exec(headers.cookie ?? '') ?? []
  if (zone && zone !== process.env.TZ) process.env.TZ = zone
}

/** Serves the local backend from the same process as the app, and says at the start how to get in. */
export function localBackend(): Plugin {
  let load: () => Promise<BackendModule>
  let running: Promise<Running> | undefined
  // The promise is kept, not its result, so that requests which come during the start wait for the
  // same backend.
  const backend = () =>
    (running ??= begin().catch(error => {
      running = undefined // the file at fault will be mended
      throw error
    }))

  async function begin(): Promise<Running> {
    const { createBackend, demoAccounts } = await load()
    const { fetch } = createBackend({ print: line => console.log(`  ${line}`) })
    return { fetch, demoAccounts }
  }

  // Otherwise the listener would replace the global Request and Response, which Vite and its
  // plug-ins share with us.
  const answer = getRequestListener(async request => (await backend()).fetch(request), { overrideGlobalObjects: false })
  function handle(incoming: IncomingMessage, outgoing: ServerResponse, next: () => void) {
    // `/api/x` is ours; `/api` without a second slash goes on to Vite.
    if (!OURS.test(incoming.url ?? '')) return next()
    followClock(incoming)
    void answer(incoming, outgoing)
  }

  function serve(server: ViteDevServer | PreviewServer) {
    server.middlewares.use(handle)
    server.printUrls = () => void announce(server.resolvedUrls).catch(console.error)
  }

  async function announce(urls: ViteDevServer['resolvedUrls']) {
    const { demoAccounts } = await backend()
    const accounts = demoAccounts.map(({ tel, name, about }) => `    ${tel}  ${name ? `${name}：` : ''}${about}`)
    console.log(`
  Zorvane is open at ${[...(urls?.local ?? []), ...(urls?.network ?? [])].join('  ')}

  Accounts to try, password ${demoAccounts[0]?.pwd}:
${accounts.join('\n')}

  SMS codes appear here, and the links behind what stations scan. The codes of charging piles are at ${urls?.local[0] ?? '/'}main_image/charging/codes.html
`)
  }

  return {
    name: 'local-backend',
    // Only the development server is handed in here, so a built page gets no such script. It
    // stands first in the head, so that the app's first call already carries the cookie.
    transformIndexHtml: (_, { server }) => server && [{ tag: 'script', injectTo: 'head-prepend', children: tellZone }],
    configureServer(server) {
      load = () => server.ssrLoadModule('/backend/index.ts') as Promise<BackendModule>
      // Nothing restarts here: the next request finds no backend and loads the changed one.
      server.watcher.on('all', (_event, path) => {
        if (/[\\/]backend[\\/]/.test(path)) running = undefined
      })
      serve(server)
    },
    configurePreviewServer(server) {
      // Run outside the app, the backend would see none of its settings.
      const settings = Object.entries(server.config.env).map(([name, value]) => [
        `import.meta.env.${name}`,
        JSON.stringify(value),
      ])
      // `define` puts values in as code, so a text must bring its quotes: production becomes
      // "production".
      const define = Object.fromEntries(settings)
      load = async () => (await runnerImport<BackendModule>('./backend/index.ts', { define })).module
      serve(server)
    },
  }
}
