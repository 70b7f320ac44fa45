import { expect } from 'vitest'
import type { Backend } from '#backend/index'
import { sum } from '@/utils/money'

// oxlint-disable-next-line typescript/no-explicit-any -- replies of any call
export type Any = any

/** Calls to one of the backends, for tests that need no page. Who asks is looked up at each call. */
export function asking(name: 'fleet' | 'workshop' | 'lease', who: () => { backend: Backend; token: string }) {
  /** "User/GetUserByName/GET" asks with the body in the address. */
  async function call(path: string, body: object = {}): Promise<Any> {
    const { backend, token } = who()
    const [controller, action, asks] = path.split('/')
    const query = asks === 'GET' ? `?${new URLSearchParams(body as Record<string, string>)}` : ''
    const request = new Request(`http://local/${name}/api/${controller}/${action}${query}`, {
      method: query ? 'GET' : 'POST',
      headers: { Authorization: `Bearer ${token}` },
      body: query ? undefined : JSON.stringify(body),
    })
    return (await backend.fetch(request)).json()
  }
  /** what an accepted call answers */
  async function ask(path: string, body?: object): Promise<Any> {
    const { status, message, data } = await call(path, body)
    expect([path, status, status === 200 ? '' : message]).toEqual([path, 200, ''])
    return data
  }
  return {
    call,
    ask,
    /** why it is refused, or "accepted" */
    async refusal(path: string, body: object): Promise<string> {
      const { status, message } = await call(path, body)
      return status === 200 ? 'accepted' : message
    },
    /** all rows of a list */
    async all(path: string, body: object = {}): Promise<Any[]> {
      const data = await ask(path, { ...body, pageIndex: 1, pageSize: 100_000 })
      return data.data ?? data
    },
  }
}

export const total = (rows: Any[], field: string): number => sum(rows.map(row => row[field])).toNumber()
