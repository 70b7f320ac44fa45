/*
 * Checks distances and both coordinate conversions against known figures, and what comes back for
 * unknown positions and for places outside China.
 */
import { expect, test } from 'vitest'
import { bMapTransQQMap, getDistance, transformFromWGSToGCJ } from './geo'

test('distance on the ellipsoid', () => {
  // a degree of the equator, and of the meridian there
  expect(getDistance(1e-9, 100, 1e-9, 101)).toBe('111.32')
  // The latitudes lie around the equator but avoid 0, which would count as unknown.
  expect(Number(getDistance(0.5, 100, 1.5, 100))).toBeCloseTo(110.58, 1)
  expect(getDistance('39.9', '116.4', '31.2', '121.5')).toBe(getDistance(39.9, 116.4, 31.2, 121.5))
  // The same point twice gives the text "0.00", which differs from the number 0 for an unknown
  // position.
  expect(getDistance(39.9, 116.4, 39.9, 116.4)).toBe('0.00')
  expect([getDistance(0, 116.4, 31.2, 121.5), getDistance(39.9, 116.4, undefined, 121.5)]).toEqual([0, 0])
})

test('BD-09 to GCJ-02', () => {
  const { lng, lat } = bMapTransQQMap('116.404', 39.915)
  expect(lng).toBeCloseTo(116.39762729, 7)
  expect(lat).toBeCloseTo(39.90865674, 7)
  expect(bMapTransQQMap(116.404, 0)).toEqual({ lng: null, lat: null })
})

test.each([
  [31.1774276, 121.5272106, 31.17530398, 121.53154186],
  [22.543847, 113.912316, 22.54079613, 113.91717648],
  [39.911954, 116.377817, 39.91334546, 116.38404722],
  [48.8584, 2.2945, 48.8584, 2.2945],
])('WGS-84 %d, %d to GCJ-02', (lat, lng, latitude, longitude) => {
  // The row at longitude 2.2945 lies outside the converted area and must come back as it went in.
  const moved = transformFromWGSToGCJ(lat, lng)
  expect(moved.latitude).toBeCloseTo(latitude, 7)
  expect(moved.longitude).toBeCloseTo(longitude, 7)
})
