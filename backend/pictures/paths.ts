import type { View } from './cars.ts'
import type { SceneName } from './scenes.ts'
import type { VehicleKind } from './vehicles.ts'

/** Paths of drawn pictures, relative to the image host, as rows keep them. The path itself says what is drawn. */
export const picture = {
  car: (kind: VehicleKind, id: number, view: View = 'side') => `/uploads/car/${kind}~${id}~${view}.jpg`,
  scene: (name: SceneName, id: number | string) => `/uploads/scene/${name}~${id}.jpg`,
  person: (id: number, woman = false) => `/uploads/person/${id}${woman ? '~w' : ''}.jpg`,
  /** one to three letters */
  badge: (letters: string, id: number) => `/uploads/badge/${letters}~${id}.png`,
  banner: (title: string, text = '', id = 1) => `/uploads/banner/${title}~${text}~${id}.jpg`,
  /** a licence, certificate or other paper with this title */
  paper: (title: string, id: number) => `/uploads/paper/${title}~${id}.jpg`,
  /** somebody's name, written by hand */
  signature: (name: string) => `/uploads/signature/${name}.png`,
}

/** short clips, a few seconds each; `road` lies, the others stand */
export const clips = {
  road: '/uploads/clip/road.mp4',
  city: '/uploads/clip/city.mp4',
  depot: '/uploads/clip/depot.mp4',
}
export const clipSeconds = 5
