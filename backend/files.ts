import { must } from './replies.ts'
import type { Call } from './routes.ts'
import { collection, type World } from './world.ts'

/** An uploaded file, kept byte for byte under the path that was handed back. */
interface StoredFile {
  path: string
  /** as it was called on the phone */
  name: string
  type: string
  bytes: Uint8Array<ArrayBuffer>
}
export const files = collection<StoredFile>('path')

/** What browsers may run when they open it is kept as plain bytes. */
const harmless = /^(image\/(?!svg)|video\/|audio\/|application\/pdf$)/

/** Keeps an uploaded file and answers its path under the backend's own host. */
export async function store({ rows }: World, file: File): Promise<string> {
  const ending = /\.\w{1,5}$/.exec(file.name)?.[0] ?? ''
  const path = `/uploads/files/${crypto.randomUUID()}${ending}`
  const type = harmless.test(file.type) ? file.type : 'application/octet-stream'
  rows(files).push({ path, name: nameOf(file), type, bytes: new Uint8Array(await file.arrayBuffer()) })
  return path
}

/** Keeps the file of an upload to a business backend. */
export function upload({ body, query, ...world }: Call<FormData>): Promise<string> {
  const file = body instanceof FormData && body.get('file')
  must(file instanceof File, '请选择要上传的文件')
  must(query.folderName, '缺少文件夹')
  return store(world, file)
}

/** The tests' browser hands over the bytes of a Chinese name unread. */
const nameOf = ({ name }: File) => {
  const bytes = Buffer.from(name, 'latin1')
  return bytes.toString('latin1') === name ? bytes.toString('utf8') : name
}

/** Serves bytes whole or, as players ask for them, in part. */
export function serve(request: Request, bytes: Uint8Array<ArrayBuffer>, type: string): Response {
  const headers = {
    'Content-Type': type,
    'Accept-Ranges': 'bytes',
    'Cache-Control': 'max-age=3600',
    'X-Content-Type-Options': 'nosniff',
  }
  const [, from = '', to = ''] = /^bytes=(\d*)-(\d*)$/.exec(request.headers.get('Range') ?? '') ?? []
  if (!from && !to) return new Response(bytes, { headers })
  const last = bytes.length - 1
  const start = from ? Number(from) : Math.max(0, bytes.length - Number(to))
  const end = from && to ? Math.min(Number(to), last) : last
  if (start > end) return new Response(null, { status: 416, headers: { 'Content-Range': `bytes */${bytes.length}` } })
  return new Response(bytes.slice(start, end + 1), {
    status: 206,
    headers: { ...headers, 'Content-Range': `bytes ${start}-${end}/${bytes.length}` },
  })
}
