import { Readable } from 'node:stream'
import type { IncomingMessage, ServerResponse } from 'node:http'
import { runnerImport, type Plugin, type ViteDevServer } from 'vite'

type Fetch = (request: Request) => Response | Promise<Response>
type BackendModule = typeof import('../backend/index.ts')

const OURS = /^\/(api|fleet|workshop|lease|map|main_image|uploads)\//

/** Serves the local backend from the same process as the app. */
export function localBackend(): Plugin {
  let load: () => Promise<BackendModule>
  let fetcher: Promise<Fetch> | undefined

  async function begin(): Promise<Fetch> {
    const { createBackend } = await load()
    const backend = createBackend({ holdBack: process.env.HOLD_BACK === '1', print: line => console.log(`  ${line}`) })
    return request => backend.fetch(request)
  }

  async function answer(incoming: IncomingMessage, outgoing: ServerResponse, next: () => void) {
    if (!OURS.test(incoming.url ?? '')) return next()
    const fetch = await (fetcher ??= begin())
    const hasBody = incoming.method !== 'GET' && incoming.method !== 'HEAD'
    const request = new Request(`http://${incoming.headers.host}${incoming.url}`, {
      method: incoming.method,
      headers: incoming.headers as Record<string, string>,
      ...(hasBody && { body: Readable.toWeb(incoming) as ReadableStream, duplex: 'half' }),
    })
    const response = await fetch(request)
    outgoing.writeHead(response.status, Object.fromEntries(response.headers))
    outgoing.end(Buffer.from(await response.arrayBuffer()))
  }

  const handle = (incoming: IncomingMessage, outgoing: ServerResponse, next: () => void) => {
    answer(incoming, outgoing, next).catch(error => {
      console.error(error)
      outgoing.writeHead(500).end()
    })
  }

  return {
    name: 'local-backend',
    configureServer(server: ViteDevServer) {
      load = () => server.ssrLoadModule('/backend/index.ts') as Promise<BackendModule>
      server.watcher.on('change', path => path.includes('/backend/') && (fetcher = undefined))
      server.middlewares.use(handle)
    },
    configurePreviewServer(server) {
      load = async () => (await runnerImport<BackendModule>('./backend/index.ts')).module
      server.middlewares.use(handle)
    },
  }
}
