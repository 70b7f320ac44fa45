import { readFileSync } from 'node:fs'
import { serve } from '../../files.ts'
import type { Server } from '../../routes.ts'

/** How a device is fitted, for the installation page. */
export default (server: Server): void => {
  server.get('/static/device-explain.pdf', context => {
    const file = readFileSync(new URL('./data/device-explain.pdf', import.meta.url))
    return serve(context.req.raw, new Uint8Array(file), 'application/pdf')
  })
}
