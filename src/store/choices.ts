/** A like or a follow as the user has just left it. */
interface Choice {
  on: boolean
  /** when the backend had it; `Infinity` while it is on its way */
  since: number
}
const choices = new Map<string, Choice>()
let moment = 0

export const likeOf = (kind: number | string, id: number | string): string => `like/${kind}/${id}`
export const followOf = (member: number | string): string => `follow/${member}`

/** Notes what the user has chosen. A choice that is `underWay` is noted again once its call has come back. */
export function noteChoice(what: string, on: boolean, underWay = false): void {
  choices.set(what, { on, since: underWay ? Infinity : ++moment })
}

/**
 * Called before records are asked for. The function that it returns tells what the user has chosen since: a reply may be
 * too old to know it. It answers nothing where the reply is right.
 */
export function choicesSince(): (what: string) => boolean | undefined {
  const asked = moment
  return what => {
    const choice = choices.get(what)
    return choice && choice.since > asked ? choice.on : undefined
  }
}

/** Whoever signs in next has chosen nothing yet. */
export const forgetChoices = (): void => choices.clear()
