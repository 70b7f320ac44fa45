import type { TestApp } from './openPage'

/** From now on the calls whose path holds this text are answered as another backend might: with what `tell` makes of ours. */
export function tellOtherwise<Reply>({ backend }: TestApp, path: string, tell: (reply: Reply) => unknown): void {
  const { fetch } = backend
  backend.fetch = async request => {
    const response = await fetch(request)
    return request.url.includes(path) ? Response.json(tell((await response.json()) as Reply)) : response
  }
}
