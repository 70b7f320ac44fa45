/*
 * Tests the arithmetic that moves and scales a photo under a square frame, without a page or
 * canvas. drag and pinch feed made-up finger positions to follow, which lets the photo go a little
 * too far; rest then brings it back.
 */
import { expect, test } from 'vitest'
import { fit, follow, FRAME, rest, type View } from './crop'

/**
 * The photo may be off centre by half of what it has beyond the frame: at 500 px wide, by 125.
 */
const covers = ({ width, height, x, y, scale }: View) =>
  Math.abs(x) <= (width * scale - FRAME) / 2 && Math.abs(y) <= (height * scale - FRAME) / 2

test.each([
  [1000, 500, 500, 250],
  [500, 1000, 250, 500],
  [80, 80, 250, 250],
])('a photo of %i × %i fills the frame with its short side', (width, height, ...size) => {
  const view = fit(width, height)
  expect([view.width, view.height]).toEqual(size)
  expect(covers(view)).toBe(true)
})

const point = (x: number, y: number) => ({ x, y })
const drag = (view: View, x: number, y: number) => follow(view, [point(0, 0)], [point(x, y)])
/** two fingers around the frame's centre, from so far apart to so far */
const pinch = (view: View, from: number, to: number) =>
  follow(view, [point(-from / 2, 0), point(from / 2, 0)], [point(-to / 2, 0), point(to / 2, 0)])

test('what lies under the fingers stays there', () => {
  expect(drag(fit(1000, 500), 30, 20)).toMatchObject({ x: 30, y: 20 })
  const [nose, ear] = [point(-40, 10), point(20, 10)]
  const [left, right] = [point(-60, 30), point(30, 30)]
  const { x, y, scale } = follow(fit(1000, 500), [nose, ear], [left, right])
  // The fingers were 60 px apart and are now 90.
  expect(scale).toBe(1.5)
  expect([x + nose.x * scale, y + nose.y * scale]).toEqual([left.x, left.y])
  expect([x + ear.x * scale, y + ear.y * scale]).toEqual([right.x, right.y])
})

test('however it was moved and pinched, the photo covers the frame when it is let go', () => {
  // 400 is held at 175, the 125 allowed plus 50 of slack; rest takes it back to 125.
  const far = drag(fit(1000, 500), 400, -400)
  expect(covers(far)).toBe(false)
  expect(covers(rest(far))).toBe(true)

  const small = pinch(drag(fit(1000, 500), 60, 0), 100, 70)
  expect(covers(small)).toBe(false)
  expect(rest(small).scale).toBe(1)
  expect(covers(rest(small))).toBe(true)

  // At scale 1.8 the photo rests 100 px off centre. Pinching by 0.6 gives scale 1.08 and 60 px,
  // where only 10 are allowed, so rest has to correct the place although the scale is fine.
  const shrunkAtTheEdge = pinch(rest(drag(pinch(fit(500, 500), 100, 180), 500, 500)), 100, 60)
  expect(covers(rest(shrunkAtTheEdge))).toBe(true)
})

// From 50 to 300 px would be six times.
test('it grows to twice its size at most', () => expect(pinch(fit(100, 100), 50, 300).scale).toBe(2))
