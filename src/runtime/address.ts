/** Routes and their queries as texts: written and read here, nowhere else. */
export type Query = Record<string, string>
export type QueryValues = Record<string, string | number | boolean | undefined | null>

export interface Address {
  route: string
  query: Query
}

export const formatAddress = (route: string, query: QueryValues = {}): string => {
  const pairs = Object.entries(query).filter(([, value]) => value !== undefined && value !== null)
  const text = pairs.map(([key, value]) => `${encodeURIComponent(key)}=${encodeURIComponent(String(value))}`).join('&')
  return text ? `${route}?${text}` : route
}

const decode = (text: string): string => {
  try {
    return decodeURIComponent(text)
  } catch {
    return text // a bare "%" in an address that somebody typed
  }
}

/** Reads any address: ours, and the backend's with its doubled "&", its second "?" and its unencoded values. */
export function parseAddress(text: string, base = ''): Address {
  const [path = '', ...rest] = text.trim().replace(/^#/, '').split('?')
  const query: Query = {}
  for (const pair of rest.join('?').split(/&+/)) {
    const at = pair.indexOf('=')
    if (at > 0) query[decode(pair.slice(0, at))] = decode(pair.slice(at + 1))
    else if (pair) query[decode(pair)] = ''
  }
  return { route: resolveRoute(path, base), query }
}

function resolveRoute(path: string, base: string): string {
  const relative = path.startsWith('.')
  const steps = relative ? base.split('/').slice(0, -1) : []
  for (const step of path.split('/')) {
    if (step === '..') steps.pop()
    else if (step && step !== '.') steps.push(step)
  }
  return steps.join('/')
}

export const isWebAddress = (text: string): boolean => /^https?:\/\//i.test(text.trim())
