import { createHmac, randomBytes, timingSafeEqual } from 'node:crypto'
import { mkdirSync, readFileSync, writeFileSync } from 'node:fs'
import { users, type User } from './catalogue/users.ts'
import { collection, type World } from './world.ts'

/** Whose sign-in a token stands for: a member of the app, or an account of the workshop or of the lease store. */
export type AccountKind = 'member' | 'workshop' | 'lease'

/** Nobody's when the token is forged or over. */
export interface Session {
  user?: User
  /** an account that isn't a member's, and whose it is */
  account?: { of: AccountKind; id: number }
}

/** The world starts afresh with the server, yet a page that is reloaded then should stay signed in. So a token holds
 *  what it says and is sealed with a key that this checkout keeps. */
export function newToken(kind: AccountKind, id: number, owner = ''): string {
  const claim = `${kind}.${id}.${randomBytes(9).toString('base64url')}`
  return `${claim}.${seal(claim, owner)}`
}

export const endedSessions = collection<{ token: string }>('token')

export const endSession = ({ rows }: World, token: string): void => void rows(endedSessions).push({ token })

export function sessionOf(world: World, token: string): Session {
  const [kind, id, nonce, mark = ''] = token.split('.') as [AccountKind, string?, string?, string?]
  const user = kind === 'member' ? world.find(users, id) : undefined
  const genuine = same(mark, seal(`${kind}.${id}.${nonce}`, user?.account))
  if (!genuine || world.find(endedSessions, token)) return {}
  return kind === 'member' ? { user } : { account: { of: kind, id: Number(id) } }
}

export const tokenIn = (request: Request): string =>
  (request.headers.get('Authorization') ?? '').replace(/^Bearer /, '')

const seal = (claim: string, owner = '') => createHmac('sha256', key()).update(`${claim}.${owner}`).digest('base64url')
const same = (a: string, b: string) => a.length === b.length && timingSafeEqual(Buffer.from(a), Buffer.from(b))

let kept: string | undefined
function key(): string {
  if (kept) return kept
  const folder = 'node_modules/.cache/zorvane'
  try {
    mkdirSync(folder, { recursive: true })
    writeFileSync(`${folder}/token-key`, randomBytes(32).toString('hex'), { flag: 'wx' })
  } catch {
    // it is there already
  }
  return (kept = readFileSync(`${folder}/token-key`, 'utf8'))
}
