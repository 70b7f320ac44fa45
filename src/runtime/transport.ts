/** The one way out to any network. The phone build swaps the carrier for native HTTP, the tests for the local backend. */
export interface Outgoing {
  url: string
  method?: 'GET' | 'POST'
  headers?: Record<string, string>
  /** GET parameters; empty values (undefined, null) are left out */
  query?: object
  /** JSON body, or a form */
  body?: unknown
  /** ms without a sign of life, 60,000 when left out */
  timeout?: number
  /** the answer's body is a file, and comes as a Blob */
  binary?: boolean
  signal?: AbortSignal
  /** share of the upload that is through, 0 to 1 */
  onProgress?: (share: number) => void
}

export interface Answer {
  status: number
  /** parsed JSON, or the text when it isn't JSON; a Blob when that was asked for */
  body: unknown
}

export type FailureKind = 'aborted' | 'timeout' | 'offline' | 'failed'

export class TransportError extends Error {
  constructor(
    readonly kind: FailureKind,
    message = kind as string,
  ) {
    super(message)
    this.name = 'TransportError'
  }
}

export type Carrier = (request: Request, outgoing: Outgoing) => Promise<Response>

let carrier: Carrier = (request, outgoing) =>
  outgoing.onProgress && outgoing.body instanceof FormData ? upload(outgoing) : fetch(request)

export const setCarrier = (next: Carrier): Carrier => {
  const before = carrier
  carrier = next
  return before
}

/** Empty values (undefined, null) are left out. */
export function formOf(data: object = {}): URLSearchParams {
  const pairs = Object.entries(data).filter(([, value]) => value !== undefined && value !== null)
  return new URLSearchParams(pairs.map(([key, value]) => [key, String(value)]))
}

export function addQuery(url: string, query?: object): string {
  const text = formOf(query).toString()
  return text ? url + (url.includes('?') ? '&' : '?') + text : url
}

export async function send(outgoing: Outgoing): Promise<Answer> {
  const { method = 'GET', headers, query, body, signal, timeout = 60_000 } = outgoing
  const stop = new AbortController()
  const abort = () => stop.abort()
  signal?.addEventListener('abort', abort)
  if (signal?.aborted) abort()
  let late = false
  let timer: ReturnType<typeof setTimeout> | undefined
  const wait = () => {
    clearTimeout(timer)
    timer = setTimeout(() => {
      late = true
      abort()
    }, timeout)
  }
  wait()
  // A video may take minutes to go out; that is no silence.
  const onProgress =
    outgoing.onProgress &&
    ((share: number) => {
      wait()
      outgoing.onProgress!(share)
    })
  try {
    const request = new Request(new URL(addQuery(outgoing.url, query), location.href), {
      method,
      headers,
      body: isForm(body) ? body : JSON.stringify(body),
      signal: stop.signal,
    })
    const response = await carrier(request, { ...outgoing, signal: stop.signal, onProgress })
    const content = outgoing.binary ? await response.blob() : parse(await response.text())
    if (stop.signal.aborted) throw new TransportError('aborted')
    return { status: response.status, body: content }
  } catch (error) {
    if (late) throw new TransportError('timeout')
    if (stop.signal.aborted) throw new TransportError('aborted')
    if (error instanceof TransportError) throw error
    const online = typeof navigator === 'undefined' || navigator.onLine !== false
    throw new TransportError(online ? 'failed' : 'offline', error instanceof Error ? error.message : String(error))
  } finally {
    clearTimeout(timer)
    signal?.removeEventListener('abort', abort)
  }
}

const isForm = (body: unknown) => body instanceof FormData || body instanceof URLSearchParams

function parse(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return text
  }
}

/** fetch can't tell how much of a body has gone out. */
function upload({ url, query, headers = {}, body, signal, onProgress }: Outgoing): Promise<Response> {
  return new Promise((resolve, reject) => {
    const call = new XMLHttpRequest()
    call.open('POST', addQuery(url, query))
    for (const [name, value] of Object.entries(headers)) call.setRequestHeader(name, value)
    call.upload.onprogress = event => event.lengthComputable && onProgress?.(event.loaded / event.total)
    call.onload = () => resolve(new Response(call.responseText || null, { status: call.status }))
    call.onerror = () => reject(new Error('upload failed'))
    call.onabort = () => reject(new TransportError('aborted'))
    signal?.addEventListener('abort', () => call.abort())
    call.send(body as FormData)
  })
}
