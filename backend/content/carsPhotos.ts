import type { Model } from '../catalogue/cars.ts'
import type { View } from '../pictures/cars.ts'
import { picture } from '../pictures/paths.ts'

/** the categories of the photo pages */
const views: [View, number][] = [
  ['side', 1],
  ['right', 1],
  ['front', 1],
  ['rear', 1],
  ['cabin', 2],
  ['side', 8],
  ['chassis', 3],
  ['cargo', 4],
  ['cargo', 5],
  ['charging', 7],
  ['right', 6],
]

/** Some models were never photographed, and only a few can be walked around. */
export function photosOf({ carID, kind }: Model): { path: string; photoTypeID: number }[] {
  if (carID % 30 === 1) return []
  const isVan = kind.includes('van')
  return views
    .filter(([, type]) => (type === 8 ? carID % 20 === 10 : type === 4 ? !isVan : type === 5 ? isVan : true))
    .filter(([, type]) => type !== 6 || carID % 3 === 0)
    .map(([view, photoTypeID]) => ({ path: picture.car(kind, carID, view), photoTypeID }))
}
