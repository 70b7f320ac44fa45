import { hush, Refused } from './errors'
import { withLoading } from './feedback'
import { formOf, send, TransportError, type Outgoing } from './transport'

/** One call of a backend: a line in its table. */
export interface Line<Q, R> {
  method: 'GET' | 'POST'
  path: Path<Q>
  options: LineOptions<R>
  /** carries the types; never there */
  types?: [Q, R]
}

/** A path made of what is sent: `({ id }) => '/api/Station/' + id`. All of it stands there, and nothing else goes out. */
type Path<Q> = string | ((data: Q) => string)

export interface LineOptions<R = unknown> {
  /** a failure shows no text; the caller decides */
  quiet?: boolean
  /** Whether the reply is a success, where this call has a rule of its own; `usual` is what the backend's rule says. */
  accept?: (reply: R, usual: boolean) => boolean
  /** the text of a refusal that stands neither in `msg` nor in `message` */
  says?: (reply: R) => string | undefined
  /** sent with every call of this line */
  headers?: Record<string, string>
  /** a POST whose fields also stand in its address */
  inAddress?: boolean
  /** a POST whose fields go out as a form, not as JSON */
  asForm?: boolean
}

export interface CallOptions {
  /** an indicator while it runs; `mask` also blocks touches */
  loading?: boolean | 'mask'
  quiet?: boolean
  /** replaces the backend's own headers of the same name */
  headers?: Record<string, string>
}

// oxlint-disable-next-line typescript/no-explicit-any -- the table's lines differ in their types
type AnyLine = Line<any, any>
type Call<L> =
  L extends Line<infer Q, infer R>
    ? [Q] extends [void]
      ? (data?: undefined, options?: CallOptions) => Promise<R>
      : (data: Q, options?: CallOptions) => Promise<R>
    : never

export const get = <Q = void, R = unknown>(path: Path<Q>, options: LineOptions<R> = {}): Line<Q, R> => ({
  method: 'GET',
  path,
  options,
})
export const post = <Q = void, R = unknown>(path: Path<Q>, options: LineOptions<R> = {}): Line<Q, R> => ({
  method: 'POST',
  path,
  options,
})

export interface Backend {
  base: () => string
  headers: () => Record<string, string>
  /** what the reply says; its body tells more than its HTTP status */
  judge: (body: unknown, status: number) => 'ok' | 'refused' | 'expired'
  /** the session that sent these headers is over; the user may have another one by now */
  expired: (headers: Record<string, string>) => void
}

export function calls<T extends Record<string, AnyLine>>(backend: Backend, table: T): { [K in keyof T]: Call<T[K]> } {
  const made = Object.entries(table).map(([name, line]) => [
    name,
    (data: object | undefined, options: CallOptions = {}) => {
      const work = request(backend, line, data, options)
      return options.loading ? withLoading(work, { mask: options.loading === 'mask' }) : work
    },
  ])
  return Object.fromEntries(made) as { [K in keyof T]: Call<T[K]> }
}

/* Lists and record loads abort their reads when they load anew or close; everything else runs to its end. */
let readSignal: AbortSignal | undefined
/** Calls that `run` starts before it first waits are reads that `signal` may abort. */
export function reading<T>(signal: AbortSignal, run: () => T): T {
  const before = readSignal
  readSignal = signal
  try {
    return run()
  } finally {
    readSignal = before
  }
}

async function request(backend: Backend, line: AnyLine, data: object | undefined, options: CallOptions) {
  const { path, method } = line
  const { inAddress, asForm, headers, quiet } = line.options
  const isInPath = typeof path === 'function'
  return exchange(
    backend,
    {
      url: backend.base() + (isInPath ? path(data) : path),
      method,
      headers: {
        'Content-Type': asForm ? 'application/x-www-form-urlencoded' : 'application/json;charset=UTF-8',
        ...backend.headers(),
        ...headers,
        ...options.headers,
      },
      query: !isInPath && (method === 'GET' || inAddress) ? data : undefined,
      body: isInPath || method === 'GET' ? undefined : asForm ? formOf(data) : (data ?? {}),
      signal: readSignal,
    },
    { ...line.options, quiet: options.quiet ?? quiet, own: !options.headers?.Authorization },
  )
}

/** Sends one file as a form; its name in the form, its headers and its host differ by call. */
export function uploadFile<R>(
  backend: Backend,
  url: string,
  file: File,
  options: {
    name?: string
    query?: object
    headers?: Record<string, string>
    onProgress?: Outgoing['onProgress']
    signal?: AbortSignal
  } = {},
): Promise<R> {
  const form = new FormData()
  form.append(options.name ?? 'file', file, file.name)
  const { query, onProgress, signal, headers = backend.headers() } = options
  return exchange(
    backend,
    { url, method: 'POST', headers, query, body: form, onProgress, signal },
    { own: !options.headers },
  ) as Promise<R>
}

interface Exchange extends LineOptions {
  /** sent with the backend's own session */
  own: boolean
}

async function exchange(
  backend: Backend,
  outgoing: Outgoing,
  { accept, says, quiet, own }: Exchange,
): Promise<unknown> {
  try {
    const { status, body } = await send(outgoing)
    const verdict = backend.judge(body, status)
    const usual = verdict === 'ok'
    const reply = typeof body === 'object' && body ? body : undefined
    const isGood = accept && reply && status === 200 ? accept(reply, usual) : usual
    if (isGood && verdict !== 'expired') return body
    if (verdict === 'expired') {
      const error = new Refused(body, '登录失效')
      if (!own) throw error
      backend.expired(outgoing.headers ?? {})
      throw hush(error) // told once for all that the session has asked
    }
    const { msg, message } = (reply ?? {}) as { msg?: unknown; message?: unknown }
    const told = [reply && says?.(reply), msg, message].find(text => typeof text === 'string' && text) as
      string | undefined
    throw new Refused(body, told ?? (status === 200 ? '请求失败' : '请求出错'), status)
  } catch (error) {
    const aborted = error instanceof TransportError && error.kind === 'aborted'
    throw (quiet || aborted) && error instanceof Error ? hush(error) : error
  }
}
