import { spotOf } from '../../api/deviceCodes'

/** Addresses that were looked up, by `placeKey`. */
export const knownPlaces = new Map<string, string>()

/** A WGS-84 position to about ten metres; undefined when there is none. */
export function placeKey(device: Parameters<typeof spotOf>[0]): string | undefined {
  const spot = spotOf(device)
  return spot && `${spot.x.toFixed(4)},${spot.y.toFixed(4)}`
}
