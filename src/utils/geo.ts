/**
 * Measures distances and converts positions between the coordinate systems of different maps.
 * Positions may arrive as text, so the functions turn them into numbers first. Distance and the
 * BD-09 conversion take 0 for an unknown coordinate and answer with 0 or nulls; the WGS-84
 * conversion hands a position outside its area back unmoved.
 */
type Degrees = number | string | null | undefined

const radians = (degrees: number) => (degrees * Math.PI) / 180

/** A map that is led off the earth hangs, and so does a line that leads there. */
export const isOnEarth = (latitude: number, longitude: number): boolean =>
  Math.abs(latitude) <= 90 && Math.abs(longitude) <= 180

/** Kilometres with two decimals, on the ellipsoid (Andoyer–Lambert); 0 when a position is unknown. */
export function getDistance(lat1: Degrees, lng1: Degrees, lat2: Degrees, lng2: Degrees): string | 0 {
  // Null and an empty text become 0, undefined and other texts NaN; the check after this catches
  // both as falsy.
  const [y1, x1, y2, x2] = [lat1, lng1, lat2, lng2].map(degrees => radians(Number(degrees))) as [
    number,
    number,
    number,
    number,
  ]
  if (!y1 || !x1 || !y2 || !x2) return 0
  const squares = (angle: number) => [Math.sin(angle) ** 2, Math.cos(angle) ** 2] as const
  const [sinF, cosF] = squares((y1 + y2) / 2)
  const [sinG, cosG] = squares((y1 - y2) / 2)
  const [sinL, cosL] = squares((x1 - x2) / 2)
  const s = sinG * cosL + cosF * sinL
  const c = cosG * cosL + sinF * sinL
  // The same point twice makes w zero, and r would then be 0 / 0, which is NaN.
  if (!s) return '0.00'
  // Half the angle between the points as seen from the centre, hence the factor 2 in the result.
  const w = Math.atan(Math.sqrt(s / c))
  const r = Math.sqrt(s * c) / w
  // Corrects the distance on a sphere for the flattening of the earth, 1 / 298.257.
  const flattening = (((3 * r - 1) / (2 * c)) * sinF * cosG - ((3 * r + 1) / (2 * s)) * cosF * sinG) / 298.257
  return ((2 * w * 6_378_137 * (1 + flattening)) / 1000).toFixed(2)
}

/** BD-09 to GCJ-02 */
export function bMapTransQQMap(
  longitude: Degrees,
  latitude: Degrees,
): { lng: number; lat: number } | { lng: null; lat: null } {
  if (!Number(longitude) || !Number(latitude)) return { lng: null, lat: null }
  // The usual constant of this conversion, π · 3000 / 180, which sets the wavelength of the small
  // corrections below.
  const k = radians(3000)
  const x = Number(longitude) - 0.0065
  const y = Number(latitude) - 0.006
  // Takes back the shift in polar form: first the fixed offset, then a ripple in the radius and
  // one in the angle.
  const z = Math.hypot(x, y) - 0.00002 * Math.sin(y * k)
  const angle = Math.atan2(y, x) - 0.000003 * Math.cos(x * k)
  return { lng: z * Math.cos(angle), lat: z * Math.sin(angle) }
}

/** WGS-84 to GCJ-02, which differ inside China only */
export function transformFromWGSToGCJ(
  latitude: number | string,
  longitude: number | string,
): { latitude: number; longitude: number } {
  const lat = Number(latitude)
  const lng = Number(longitude)
  // Written as a negation so that NaN, which fails every comparison, leaves here too.
  if (!(lng > 72.004 && lng < 137.8347 && lat > 0.8293 && lat < 55.8271)) return { latitude: lat, longitude: lng }

  // The polynomials below are centred on 105° east and 35° north.
  const x = lng - 105
  const y = lat - 35
  // Adds up sine waves: each pair gives two thirds of its size times the sine of value · turns ·
  // π.
  const wave = (value: number, ...sizes: [number, number][]) =>
    sizes.reduce((total, [size, turns]) => total + (size * Math.sin(value * turns * Math.PI) * 2) / 3, 0)
  // Depends on the longitude alone, yet enters both the northward and the eastward shift.
  const ripple = wave(x, [20, 6], [20, 2])
  const north =
    -100 +
    2 * x +
    3 * y +
    0.2 * y * y +
    0.1 * x * y +
    0.2 * Math.sqrt(Math.abs(x)) +
    ripple +
    wave(y, [20, 1], [40, 1 / 3], [160, 1 / 12], [320, 1 / 30])
  const east =
    300 +
    x +
    2 * y +
    0.1 * x * x +
    0.1 * x * y +
    0.1 * Math.sqrt(Math.abs(x)) +
    ripple +
    wave(x, [20, 1], [40, 1 / 3], [150, 1 / 12], [300, 1 / 30])

  const axis = 6_378_245
  const eccentricity = 0.006693421622965943
  const curve = 1 - eccentricity * Math.sin(radians(lat)) ** 2
  // Metres in one degree at this latitude, needed to turn the shifts from metres into degrees. A
  // degree to the east shrinks with the cosine: at 30° north it has about 96.5 kilometres.
  const metresNorth = radians((axis * (1 - eccentricity)) / curve ** 1.5)
  const metresEast = radians((axis / Math.sqrt(curve)) * Math.cos(radians(lat)))
  return { latitude: lat + north / metresNorth, longitude: lng + east / metresEast }
}
