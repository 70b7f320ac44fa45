import { expect, test } from 'vitest'
import { drag, fit, FRAME, pinch, rest, type View } from './crop'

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

test('however it was moved and pinched, the photo covers the frame when it is let go', () => {
  const far = drag(fit(1000, 500), 400, -400)
  expect(covers(far)).toBe(false)
  expect(covers(rest(far))).toBe(true)

  const small = pinch(drag(fit(1000, 500), 60, 0), -30)
  expect(small.scale).toBeCloseTo(0.7)
  expect(covers(small)).toBe(false)
  expect(rest(small).scale).toBe(1)
  expect(covers(rest(small))).toBe(true)

  const shrunkAtTheEdge = pinch(rest(drag(pinch(fit(500, 500), 80), 500, 500)), -60)
  expect(covers(rest(shrunkAtTheEdge))).toBe(true)
})

test('it grows to twice its size at most', () => {
  expect(pinch(pinch(fit(100, 100), 90), 20).scale).toBeCloseTo(1.9)
})
