import { reactive } from 'vue'
import type { Position } from '@/components/map/positions'
import { isOnEarth } from '@/utils/geo'
import { fromJson } from '@/utils/json'

/** "[[113.9,22.5],…]", longitude first; anything else is no polygon. */
export function readPolygon(text = ''): Position[] {
  const told = fromJson(text)
  const isPoint = (point: unknown): point is [number, number] =>
    Array.isArray(point) && point.length === 2 && point.every(Number.isFinite) && isOnEarth(point[1], point[0])
  if (!Array.isArray(told) || !told.every(isPoint)) return []
  return told.map(([longitude, latitude]) => ({ latitude, longitude }))
}
export const writePolygon = (points: readonly Position[]): string =>
  JSON.stringify(points.map(({ latitude, longitude }) => [longitude, latitude]))

/** A polygon that grows with taps on the map, and whose corners can be dragged until it is saved. */
export function useFence(given: readonly Position[]) {
  const fence = reactive({
    points: [...given],
    saved: [] as Position[],
    /** One that was handed in always takes further points. */
    isGiven: given.length > 0,
    isEditing: given.length > 0,
    /** its corners can be dragged */
    isOpen: given.length > 0,
    get canTap(): boolean {
      return fence.isGiven || fence.isEditing
    },
    /** Answers what to tell the user when nothing is drawn. A new drawing begins in the middle of the map. */
    tap(position: Position, middle?: Position): string | undefined {
      if (!fence.canTap) return '请点击编辑按钮进行绘制'
      const before = fence.points.length || !middle ? fence.points : [middle]
      fence.points = [...before, position]
      fence.isOpen = true
      return undefined
    },
    edit() {
      fence.isEditing = fence.isOpen = true
    },
    save() {
      fence.isEditing = fence.isOpen = false
      if (fence.points.length !== 1) fence.saved = fence.points
    },
    clear() {
      Object.assign(fence, { isGiven: false, points: [], saved: [], isOpen: false })
    },
    problem(): string | undefined {
      if (fence.saved.length) return undefined
      return fence.points.length ? '请先保存多边形' : '还未绘制多边形'
    },
  })
  return fence
}
