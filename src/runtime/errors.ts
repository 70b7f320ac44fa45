import { Failure } from './failure'
import { toast } from './feedback'
import { TransportError } from './transport'

/** A backend's "no": the whole reply, and the text for the user as the message. */
export class Refused extends Failure {
  constructor(
    readonly reply: unknown,
    text: string,
    /** the answer's HTTP status */
    readonly status = 200,
  ) {
    super(text)
    this.name = 'Refused'
  }
}

/** what a gateway answers in place of a backend that is down, or still at work */
const GATEWAY = [502, 503, 504]
/** It has answered, with a "no": the same would end so again. A gateway says nothing of the kind, as a page or in JSON. */
export const isRefusal = (error: unknown): error is Refused =>
  error instanceof Refused && typeof error.reply === 'object' && !GATEWAY.includes(error.status)

const TRANSPORT_TEXTS = { timeout: '系统繁忙', offline: '网络连接错误', failed: '请检查网络连接', aborted: '' }

/** A part of the app that couldn't be fetched: a matter of the network, not a fault of the app. */
export const isLostPart = (error: unknown): boolean => /dynamically imported|module script|preload/i.test(String(error))

/** What to tell the user of a failure; empty when there is nothing to tell. */
export function textOf(error: unknown): string {
  if (error instanceof TransportError) return TRANSPORT_TEXTS[error.kind]
  if (error instanceof Failure) return error.message
  if (isLostPart(error)) return TRANSPORT_TEXTS[navigator.onLine ? 'failed' : 'offline']
  return '出了点问题，请重试'
}

const told = new WeakSet<object>()
/** Marks a failure as told, or as one that nobody wants to hear of. */
export function hush<E extends object>(error: E): E {
  told.add(error)
  return error
}

/** in ms; a refusal that nobody could read helps nobody */
const timeToRead = (text: string) => Math.max(3000, 1000 + text.length * 150)

/** What no page caught ends here and is told once. */
export function report(error: unknown): void {
  if (typeof error === 'object' && error) {
    if (told.has(error)) return
    told.add(error)
  }
  const expected = error instanceof TransportError || error instanceof Failure || isLostPart(error)
  // oxlint-disable-next-line no-console
  if (!expected) console.error(error)
  const text = textOf(error)
  toast(text, timeToRead(text))
}
