/*
 * Changes a picture's address and then lets the replaced image element report an error, which must
 * not touch the new picture.
 */
import { h, ref } from 'vue'
import { expect, test } from 'vitest'
import { openWith } from '#tests/openWith'
import Picture from './Picture.vue'

test('an old picture that fails late leaves the new one in its place', async () => {
  const src = ref('/old.jpg')
  const app = await openWith(() => () => h(Picture, { src: src.value }))
  // Held from before the change, so that the late error comes from the old element.
  const old = app.find('.picture img')!
  src.value = '/new.jpg'
  await app.wait(0)
  old.dispatchEvent(new Event('error'))
  await app.wait(0)
  expect(app.find('.picture img')?.getAttribute('src')).toContain('/new.jpg')
})
