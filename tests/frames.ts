import { afterAll, beforeAll } from 'vitest'

const { fetch: network } = (window as unknown as { happyDOM: { settings: { fetch: { interceptor: unknown } } } })
  .happyDOM.settings

/** For tests that open web pages in frames: none of them goes out to the network. */
export function keepFramesHere(): void {
  beforeAll(() => (network.interceptor = { beforeAsyncRequest: async () => new window.Response('<p>partner</p>') }))
  afterAll(() => (network.interceptor = null))
}
