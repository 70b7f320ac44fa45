import { expect, test } from 'vitest'
import type { CircleDynamic } from '$ajax/circle'
import { picturesOf } from './posts'

const many = (count: number) => Array.from({ length: count }, (_, at) => `${at}.jpg`)

test.each([
  ['in the order of their names, not in the order given', 'b.jpg,a.jpg', ['a.jpg', 'b.jpg']],
  ['up to nine', many(9).join(), many(9)],
  ['none of ten', many(10).join(), []],
  ['none of an empty text', '', []],
  ['none where the field is missing', undefined, []],
])('pictures are shown %s', (_, imgUrl, shown) => expect(picturesOf({ imgUrl } as CircleDynamic)).toEqual(shown))
