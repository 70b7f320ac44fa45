/** How long a journey waits for what it looks for, in ms: a busy computer is no failure. */
export const PATIENCE = 60_000

/** Sets the clock on by so many ms, in this process or, as a script, in a browser. Answers how to set it back. */
export function shiftClock(ms: number): () => void {
  const RealDate = Date
  globalThis.Date = new Proxy(RealDate, {
    construct: (target, values, caller) =>
      Reflect.construct(target, values.length ? values : [RealDate.now() + ms], caller) as Date,
    get: (target, name) => (name === 'now' ? () => RealDate.now() + ms : (Reflect.get(target, name) as unknown)),
  })
  return () => void (globalThis.Date = RealDate)
}
