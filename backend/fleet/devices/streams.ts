import { collection, type World } from '../../world.ts'

/** A camera that sends, live or from its recordings. Whoever opened it has to close it. */
export interface Stream {
  id: string
  imei: string
  channel: number
  /** which part of its recordings; left out: live */
  clip?: { from: number; until: number }
  /** when the app last said that it still watches, in ms */
  heard: number
}
export const streams = collection<Stream>('id')

/** Opens a stream and answers the address where it plays. */
export function open({ rows }: World, stream: Omit<Stream, 'id' | 'heard'>): { id: string; url: string } {
  const id = `${stream.imei}-${stream.channel}-${Date.now().toString(36)}-${rows(streams).length}`
  rows(streams).push({ ...stream, id, heard: Date.now() })
  return { id, url: `/fleet/video/${id}.flv` }
}
export const close = ({ remove }: World, which: (stream: Stream) => boolean): number => remove(streams, which)
