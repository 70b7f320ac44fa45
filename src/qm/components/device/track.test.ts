import { expect, test } from 'vitest'
import { evenly, placeAt, trackOf } from './track'

const at = (longitude: number, latitude: number) => ({ longitude, latitude })

test('points without a position are left out, and each vehicle heads where it drives next, or last did', () => {
  const seen = trackOf([
    { x: 0, y: 22.5, time: 1 },
    { x: '114.0', y: '22.50', time: 2, speed: 0 },
    { x: '', y: '', time: 3 },
    { x: 1_139_429_910, y: 225_411_580, time: 3 }, // not on earth
    { x: 114.0, y: 22.5, time: 4 },
    { x: 114.0, y: 22.6, time: 5 },
    { x: 114.1, y: 22.6, time: 6 },
    { x: 114.1, y: 22.6, time: 7 },
  ])
  expect(seen.map(({ time, dir }) => [time, Math.round(dir / 10) * 10])).toEqual([
    [2, 0],
    [4, 0],
    [5, 90],
    [6, 90],
    [7, 90],
  ])
})

test('a line is divided into steps of the same length, around its corners', () => {
  const line = [at(114, 22), at(114, 22.001), at(114, 22.001), at(114, 22.0025)]
  const places = evenly(line, 50)
  const steps = places.slice(1).map((place, index) => (place.latitude - places[index]!.latitude) * 111_320)
  expect(places.at(0)).toMatchObject(line[0]!)
  expect(places.at(-1)).toMatchObject(line[3]!)
  expect(steps.slice(0, -1).every(step => Math.abs(step - 50) < 0.01)).toBe(true)
  expect(evenly([], 50)).toEqual([])
  expect(evenly([line[0]!], 50)).toHaveLength(1)
  expect(placeAt(places, 0.5).latitude).toBeCloseTo(22 + 25 / 111_320, 7)
})
