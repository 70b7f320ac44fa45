import type { LevelSeries } from '@/components/car/levels'
import { fromJson } from '@/utils/json'

/** The brand's series that came with an address, as pages that hold some write them; undefined when none did. */
export function parseLevels(text: string | undefined): LevelSeries[] | undefined {
  const levels = fromJson(text) // an "&" in a name cuts it short
  if (!Array.isArray(levels)) return undefined
  return levels.map((level?: Partial<LevelSeries>) => ({ name: level?.name ?? '', data: level?.data ?? [] }))
}

/** An introduction in pages of a card: four lines under the title, then six at a time. */
export function pagesOf(text: string | null | undefined): string[] {
  const letters = [...(text ?? '')]
  const pages = []
  for (let at = 0, size = 88; at < letters.length; at += size, size = 132)
    pages.push(letters.slice(at, at + size).join(''))
  return pages
}
