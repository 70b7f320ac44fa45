import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import type { Server } from '../../routes.ts'
import { collection, type World } from '../../world.ts'
import { repeat } from './flv.ts'

interface Camera {
  id: string
  imei: string
  channel: number
}
/** A camera that sends, live or from its recordings. Whoever opened it has to close it. */
export interface Stream extends Camera {
  /** which part of its recordings; left out: live */
  clip?: { from: number; until: number }
  /** when the app last said that it still watches, in ms; without it, it sends until it is closed */
  heard?: number
}
export const streams = collection<Stream>('id')
/** Where live video can be fetched. The camera sends only while somebody does. */
const addresses = collection<Camera>('id')

const made = (camera: Omit<Camera, 'id'>) => {
  const id = crypto.randomUUID()
  return { camera: { ...camera, id }, id, url: `/fleet/video/${id}.flv` }
}
export function address({ rows }: World, wanted: Omit<Camera, 'id'>): string {
  const { camera, url } = made(wanted)
  rows(addresses).push(camera)
  return url
}
/** Lets a camera send, and answers the address where it plays. */
export function open({ rows }: World, stream: Omit<Stream, 'id'>): { id: string; url: string } {
  const { camera, id, url } = made(stream)
  rows(streams).push(camera)
  return { id, url }
}
export const close = ({ remove }: World, which: (stream: Stream) => boolean): number => remove(streams, which)

/** A device stops when it hears nothing for so long. */
const PATIENCE = 60_000
const views = ['front', 'cabin', 'cargo']

export default (server: Server): void => {
  server.get('/fleet/video/:name{[-\\w]+\\.flv}', context => {
    const world = context.env
    const id = context.req.param('name').slice(0, -4)
    const live = world.find(addresses, id)
    if (live && !world.find(streams, id)) world.rows(streams).push({ ...live })
    const stream = world.find(streams, id)
    if (!stream) return context.text('', 404)
    const { channel, clip } = stream
    const file = readFileSync(join(import.meta.dirname, 'data', `${views[(channel - 1) % views.length]}.flv`))
    const stop = () => void close(world, one => one.id === id)
    const video = repeat(file, {
      only: context.req.query('only') as 'audio' | 'video' | undefined,
      lasts: clip && clip.until - clip.from,
      goes() {
        if (stream.heard && Date.now() - stream.heard > PATIENCE) stop()
        return !!world.find(streams, id)
      },
      left: () => live && stop(),
    })
    return new Response(video, { headers: { 'Content-Type': 'video/x-flv', 'Cache-Control': 'no-store' } })
  })
}
