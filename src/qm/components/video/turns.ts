const nothing = () => {}
/** the latest action of each device */
const latest = new Map<string, Promise<unknown>>()

/**
 * Runs a device's actions one after the other, whichever page asks for them. A camera takes one order at a time: what was
 * started late must have been stopped before it is started again, or the stop would hit the new stream.
 */
export const turns =
  (imei: string) =>
  <Result>(action: () => Promise<Result>): Promise<Result> => {
    const run = (latest.get(imei) ?? Promise.resolve()).then(action)
    latest.set(imei, run.then(nothing, nothing))
    return run
  }
