import { expect, test } from 'vitest'
import { readPolygon, useFence, writePolygon } from './fence'

const at = (longitude: number, latitude: number) => ({ longitude, latitude })
const square = '[[113.9,22.5],[113.95,22.5],[113.95,22.55],[113.9,22.55]]'

test('a new fence begins in the middle of the map, after "编辑", and must be saved', () => {
  const fence = useFence(readPolygon())
  expect(fence.tap(at(1, 1), at(0, 0))).toBe('请点击编辑按钮进行绘制')
  expect(fence.problem()).toBe('还未绘制多边形')
  fence.edit()
  fence.tap(at(1, 1), at(0, 0))
  fence.tap(at(2, 0), at(9, 9))
  expect(fence.problem()).toBe('请先保存多边形')
  fence.points = fence.points.with(1, at(1, 5)) // a corner is dragged
  fence.tap(at(2, -3))
  fence.save()
  expect(writePolygon(fence.saved)).toBe('[[0,0],[1,5],[2,0],[2,-3]]')
})

test('one that was handed in comes back as it was, and grows without "编辑"', () => {
  const fence = useFence(readPolygon(square))
  fence.save()
  expect(writePolygon(fence.saved)).toBe(square)
  fence.tap(at(113, 22))
  expect(writePolygon(fence.saved)).toBe(square)
  fence.save()
  expect(fence.saved).toHaveLength(5)
  fence.clear()
  expect(fence.problem()).toBe('还未绘制多边形')
  expect(fence.tap(at(1, 1))).toBe('请点击编辑按钮进行绘制')
})

test.each(['', '{', '5', '[[1]]', '[["a",2]]', '[[1,2,3]]', '[[1,2],[1e300,5]]'])('%j is no polygon', text => {
  expect(readPolygon(text)).toEqual([])
})
