/*
 * Checks how `picturesOf` orders and limits a post's pictures, and that kept posts lose one
 * reader's marks when another signs in.
 */
import { expect, test } from 'vitest'
import type { CircleDynamic } from '$ajax/circle'
import { openPage } from '#tests/openPage'
import { useStore } from '@/store'
import { keepPosts, picturesOf } from './posts'

/**
 * Up to ten names have one digit each, so sorting them as text leaves them in this order.
 */
const many = (count: number) => Array.from({ length: count }, (_, at) => `${at}.jpg`)

test.each([
  ['in the order of their names, not in the order given', 'b.jpg,a.jpg', ['a.jpg', 'b.jpg']],
  ['up to nine', many(9).join(), many(9)],
  ['none of ten', many(10).join(), []],
  ['none of an empty text', '', []],
  ['none where the field is missing', undefined, []],
])('pictures are shown %s', (_, imgUrl, shown) => expect(picturesOf({ imgUrl } as CircleDynamic)).toEqual(shown))

// The post must be kept before the sign-in, so that the watcher finds it; that runs with `flush:
// 'sync'`, so nothing is awaited before the check.
test('whoever signs in next finds no likes and follows of the last reader', async () => {
  const app = await openPage('pages/home/home', { user: 1001 })
  const [post] = keepPosts([{ dynamicId: 1, isLog: true, isAttention: true } as CircleDynamic])
  useStore().UpdataUserInfo(app.backend.signIn(1002))
  expect(post).toMatchObject({ isLog: false, isAttention: false })
})
