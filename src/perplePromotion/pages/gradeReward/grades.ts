/** Up to how many points each level goes; the last has no end. */
export const bounds = [0, 800, 1500, 2200, 2900]
export const TOP = bounds.length

export interface Grade {
  level: number
  /** how full the bar of the level is, per cent */
  progress: number
  /** points to the next one */
  missing: number
}

export function gradeOf(points: number): Grade {
  if (!(points > 0)) return { level: 0, progress: 0, missing: 1 }
  const level = bounds.findIndex(bound => points < bound)
  if (level < 0) return { level: TOP, progress: 100, missing: 0 }
  return { level, progress: (points / bounds[level]!) * 100, missing: bounds[level]! - points }
}
