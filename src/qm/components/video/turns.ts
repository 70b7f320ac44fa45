const nothing = () => {}

/**
 * Runs one action after the other. A camera takes one order at a time: what was started late must have been stopped before
 * it is started again, or the stop would hit the new stream.
 */
export function turns() {
  let last: Promise<unknown> = Promise.resolve()
  return <Result>(action: () => Promise<Result>): Promise<Result> => {
    const run = last.then(action)
    last = run.then(nothing, nothing)
    return run
  }
}
