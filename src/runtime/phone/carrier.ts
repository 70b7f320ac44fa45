import type { CapacitorHttp } from '@capacitor/core'
import { base64 } from '../dataUrl'
import { TransportError, type Carrier } from '../transport'

/** Larger files go out from the disk: as a text they would fill the phone's memory, and tell nothing on their way. */
const LARGE = 2_000_000

type Http = Pick<typeof CapacitorHttp, 'request'>

/** The phone's own HTTP: the backends lie on other origins than the app, and a browser would ask them for leave. */
export const carrierBy =
  (http: Http): Carrier =>
  async (request, { url, body, headers, binary, signal, onProgress }) => {
    // Only the web view finds the app's own files, which an Android phone keeps at https://localhost.
    if (!/^https?:\/\/(?!localhost\/)/.test(request.url)) return fetch(request)
    const form = body instanceof FormData ? body : undefined
    const [name, file] = [...(form ?? [])].find(([, value]) => value instanceof Blob && value.size > LARGE) ?? []
    const work = file
      ? import('./upload').then(({ uploadFromDisk }) =>
          uploadFromDisk({ url: request.url, headers, name: name!, file: file as File, signal, onProgress }),
        )
      : exchange(http, request, form, binary)
    // A call on its way can't be stopped there; nobody waits for it any longer.
    return Promise.race([work, aborted(signal, url)])
  }

const aborted = (signal: AbortSignal | undefined, url: string) =>
  new Promise<never>((_, reject) => {
    const stop = () => reject(new TransportError('aborted', url))
    if (signal?.aborted) stop()
    signal?.addEventListener('abort', stop)
  })

async function exchange(http: Http, request: Request, form?: FormData, binary = false): Promise<Response> {
  const headers: Record<string, string> = {}
  request.headers.forEach((value, name) => (headers[name] = value))
  let data: string | undefined
  if (form) {
    const written = multipart(form)
    headers['content-type'] = written.type
    data = await base64(written)
  } else if (request.method !== 'GET') data = await request.text()
  const answer = await http.request({
    url: request.url,
    method: request.method,
    headers,
    data,
    dataType: form && 'file', // as the bytes that they are
    responseType: binary ? 'blob' : 'text',
  })
  return new Response(bodyOf(answer, binary), { status: answer.status })
}

/** JSON comes parsed, whatever was asked for; files come as text. */
function bodyOf({ data, status, headers }: { data: unknown; status: number; headers: object }, binary: boolean) {
  if (status === 204 || data === null || data === undefined) return null
  if (typeof data !== 'string') return JSON.stringify(data)
  if (!binary || status >= 400) return data
  const [, type] = Object.entries(headers).find(([name]) => name.toLowerCase() === 'content-type') ?? []
  return new Blob([Uint8Array.from(atob(data), letter => letter.charCodeAt(0))], { type })
}

/** Written here: the phone would garble Chinese file names. */
function multipart(form: FormData): Blob {
  const boundary = `zorvane-${Date.now()}-${Math.random().toString(36).slice(2)}`
  const quoted = (text: string) => text.replace(/["\r\n]/g, encodeURIComponent)
  const parts: BlobPart[] = []
  form.forEach((value, name) => {
    parts.push(`--${boundary}\r\nContent-Disposition: form-data; name="${quoted(name)}"`)
    if (typeof value === 'string') parts.push(`\r\n\r\n${value}\r\n`)
    else {
      const type = value.type || 'application/octet-stream'
      parts.push(`; filename="${quoted(value.name)}"\r\nContent-Type: ${type}\r\n\r\n`, value, '\r\n')
    }
  })
  return new Blob([...parts, `--${boundary}--\r\n`], { type: `multipart/form-data; boundary=${boundary}` })
}
