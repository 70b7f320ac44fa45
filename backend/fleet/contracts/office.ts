import { isMoney as isTypedMoney } from '../../../src/utils/money.ts'
import { status } from '../../replies.ts'
import { desk } from '../organisation/desk.ts'

type Verbs = Parameters<Parameters<typeof desk>[0]>[0]

class Refusal extends Error {}
/** Ends an operation that can't be. All checks come before the first change, so nothing has happened then. */
export function refuse(text: string): never {
  throw new Refusal(text)
}
export function must(holds: unknown, text: string): asserts holds {
  if (!holds) refuse(text)
}

/** The answer of an operation that may refuse wherever it notices. */
export async function answered<Reply>(operation: () => Reply | Promise<Reply>) {
  try {
    return await operation()
  } catch (error) {
    if (error instanceof Refusal) return status.refuse(error.message)
    throw error
  }
}

/** The desk's calls, for such operations. */
export const office = (define: (verbs: Verbs) => void) =>
  desk(({ get, post }) => {
    const listening =
      (verb: Verbs['post']): Verbs['post'] =>
      (path, handler, needs) =>
        verb(path, call => answered(() => handler(call as never)), needs)
    define({ get: listening(get), post: listening(post) })
  })

/** Money goes over the wire as a number, of which no part is smaller than a fen. */
export const isMoney = (amount: unknown): amount is number => typeof amount === 'number' && isTypedMoney(amount)
