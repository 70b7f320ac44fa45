/** A recording, from and until when, in ms. */
export interface Clip {
  from: number
  until: number
}

const LAST_MINUTE = 1439
const minuteOf = (time: number) => new Date(time).getHours() * 60 + new Date(time).getMinutes()
const nextDay = (day: number) => new Date(day).setDate(new Date(day).getDate() + 1)

/** Which minutes of a day a recording touches, both included; undefined when it lies on others. `day` is its midnight. */
export function minutesOn(day: number, { from, until }: Clip): readonly [number, number] | undefined {
  const next = nextDay(day)
  if (until <= day || from >= next) return undefined
  return [from < day ? 0 : minuteOf(from), until >= next ? LAST_MINUTE : minuteOf(until)]
}

/**
 * The recording to play at a time of the day, in s. A finger is no finer than a minute, so one that begins in the next
 * minute is meant as well.
 */
export function clipAt<One extends Clip>(clips: readonly One[], day: number, second: number): One | undefined {
  const minute = Math.min(LAST_MINUTE, Math.floor(second / 60))
  const time = new Date(day).setHours(0, 0, second)
  const touching = (wanted: number) =>
    clips.find(clip => {
      const [first, last] = minutesOn(day, clip) ?? []
      return first! <= wanted && wanted <= last!
    })
  return clips.find(({ from, until }) => from <= time && time < until) ?? touching(minute) ?? touching(minute + 1)
}
