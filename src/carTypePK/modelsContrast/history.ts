import { getStorage, setStorage } from '@/runtime'
import type { SeriesModel } from '$ajax/vehicle'

const KEY = 'duibiHistory'
const LONGEST = 20
const KEPT = 15

/** All picks, the oldest first; a model may be among them several times. */
function readPicks(): SeriesModel[] {
  const picks = getStorage<SeriesModel[]>(KEY)
  return Array.isArray(picks) ? picks : []
}

export function rememberPick(model: SeriesModel): void {
  const picks = [...readPicks(), model]
  setStorage(KEY, picks.length > LONGEST ? picks.slice(-KEPT) : picks)
}

/** The models picked before, each once, the latest first. */
export const pickedBefore = (): SeriesModel[] => [
  ...new Map(
    readPicks()
      .reverse()
      .map(model => [String(model.carID), model]),
  ).values(),
]
