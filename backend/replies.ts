/** The forms in which the backends answer. Each call keeps to the form that its callers read. */

/** content: most calls */
export const ok = <T>(data: T, msg = '') => ({ res: true, msg, data })
export const refuse = (msg: string) => ({ res: false, msg, data: null })

/** content: accounts and charging */
export const code = {
  ok: <T>(data: T, msg = '') => ({ code: 0, msg, data }),
  refuse: (msg: string) => ({ code: 1, msg, data: null }),
}

/** content: WeChat sign-in and phone binding */
export const statuscode = {
  ok: <T>(data: T, message = '') => ({ statuscode: 200, message, data }),
  refuse: (message: string) => ({ statuscode: 500, message, data: null }),
}

/** content: enquiries, claims and uploads */
export const state = {
  ok: <T>(data: T, message = '') => ({ state: 'OK', message, data }),
  refuse: (message: string) => ({ state: 'ERROR', message, data: null }),
}

/** fleet, workshop and lease store: every call */
export const status = {
  ok: <T>(data: T, message = '') => ({ status: 200, message, data }),
  refuse: (message: string, status = 500) => ({ status, message, data: null }),
}

/** Ends a call with a refusal from wherever the reason is noticed. All checks come before the first change, so nothing
 *  has happened then. Fleet, workshop and lease store only: content's calls don't share a form. */
export function must(holds: unknown, text: string): asserts holds {
  if (!holds) throw new Refusal(text)
}
export class Refusal extends Error {}

/** What a body tells must be what the backend knows, too: otherwise its page has it wrong, or from long ago. A number may also
 *  be a text. */
export function mustTell<Sent extends object>(
  sent: Sent,
  known: Partial<Record<keyof Sent, unknown>>,
  text: string,
): void {
  for (const name in known) must(String(sent[name] ?? '') === String(known[name] ?? ''), text)
}

/** A page of a list, and how many rows there are in all: the workshop calls that `totalcount`, the others `count`. */
export const paged = <Row, Told = Row>(
  call: { page: <Each>(rows: Each[]) => Each[]; request: Request },
  rows: Row[],
  tell = (row: Row) => row as unknown as Told,
) => {
  const counter = new URL(call.request.url).pathname.startsWith('/workshop/') ? 'totalcount' : 'count'
  return status.ok({ data: call.page(rows).map(row => tell(row)), [counter]: rows.length })
}
