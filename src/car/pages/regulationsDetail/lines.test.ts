/*
 * Checks how linesOf turns the stored text of a polyline into coloured lines, with coordinates
 * given as numbers or texts.
 */
import { expect, test } from 'vitest'
import { linesOf } from './lines'

/**
 * A string goes in untouched, so that broken JSON can be tried too. Without a dataId the roads
 * count as BD-09.
 */
const lines = (polyline: unknown, dataId = '') =>
  linesOf({
    restrictedTime: '',
    restrictedObject: '',
    restrictedDescriptions: '',
    dataId,
    restrictedPolyline: typeof polyline === 'string' ? polyline : JSON.stringify(polyline),
  })
const [a, b] = [
  { lng: 114.0659, lat: 22.5486 },
  { lng: '114.07', lat: '22.55' },
]

test('roads that lie in BD-09 are moved to where the map has them', () => {
  const [road] = lines([[a, b]])
  expect(road).toMatchObject({ color: '#0000FFDD' })
  expect(road!.points[0]!.longitude).toBeCloseTo(114.0593479, 6)
  expect(road!.points[0]!.latitude).toBeCloseTo(22.5429451, 6)
  expect(lines([[a]], 'g1')[0]!.points).toEqual([{ longitude: 114.0659, latitude: 22.5486 }])
})

test('single points at the end are a road of their own; others only have to be in sight', () => {
  // The first point is closed off by the road [b] and stays invisible; the last two have no road
  // after them and become the red line.
  expect(lines([a, [b], a, b], '').map(({ color, points }) => [color, points.length])).toEqual([
    ['transparent', 1],
    ['#0000FFDD', 1],
    ['#ce3544', 2],
  ])
})

test.each(['', 'null', '{}', '[null, [null, {}], {"lng": 0, "lat": 0}]', '[{"lng": 1e9, "lat": 2}]', 'nothing'])(
  'no road in %s',
  polyline => expect(lines(polyline)).toEqual([]),
)
