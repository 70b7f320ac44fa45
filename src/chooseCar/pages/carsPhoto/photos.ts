import { previewImage } from '@/runtime'
import { mediaAddress } from '@/components/address'
import type { CarPhoto } from '$ajax/vehicle'

export const ALL = 0
export const VR = 8

/** The photo categories by their `photoTypeID`, in the order of the tabs. */
const categories = [
  [1, '外观'],
  [2, '驾驶室'],
  [VR, 'VR图片'],
  [3, '底盘'],
  [4, '上装'],
  [5, '空间'],
  [7, '跟拍图片'],
  [6, '其它'],
] as const

export interface Category {
  id: number
  label: string
}

/** "全部" and the categories that these photos have. */
export function categoriesOf(photos: readonly CarPhoto[]): Category[] {
  const present = new Set(photos.map(photo => Number(photo.photoTypeID)))
  return [
    { id: ALL, label: '全部' },
    ...categories.filter(([id]) => present.has(id)).map(([id, label]) => ({ id, label })),
  ]
}

export const within = (photos: readonly CarPhoto[], category: number): CarPhoto[] =>
  photos.filter(photo => category === ALL || Number(photo.photoTypeID) === category)

/** Opens the photos full-screen at the tapped one. */
export const preview = (photos: readonly CarPhoto[], tapped: CarPhoto): Promise<void> =>
  previewImage(
    photos.map(photo => mediaAddress(photo.path)),
    mediaAddress(tapped.path),
  )
