/*
 * Opens a `PlacePicker` at fixed coordinates, acts on it as a user would, and reads the place that
 * its `picked` event hands over. `choosing` gives back the app and that place, which stays
 * undefined until something is picked.
 */
import { h, onMounted, shallowRef, useTemplateRef } from 'vue'
import { expect, test } from 'vitest'
import { openWith } from '#tests/openWith'
import type { Place } from './PlaceMap.vue'
import PlacePicker from './PlacePicker.vue'

const GUANGZHOU = { latitude: 23.1, longitude: 113.3 }
async function choosing() {
  const picked = shallowRef<Place>()
  const app = await openWith(() => {
    const picker = useTemplateRef<{ show(at?: object): void }>('picker')
    // The template ref is empty until the component is mounted, so `show` can't be called during
    // setup.
    onMounted(() => picker.value!.show(GUANGZHOU))
    return () => h(PlacePicker, { ref: 'picker', onPicked: (place: Place) => (picked.value = place) })
  })
  return { app, picked }
}

test('the place under the pin is picked, with its name', async () => {
  const { app, picked } = await choosing()
  await app.tap('确定')
  expect(picked.value).toMatchObject({ name: expect.stringMatching(/^物流大道\d+号$/) })
  expect(picked.value!.address).toContain('广州市')
  // Three digits allow a difference below 0.0005 degrees.
  expect(picked.value!.latitude).toBeCloseTo(GUANGZHOU.latitude, 3)
  expect(app.text()).not.toContain('确定')
})

test('a place that was searched for keeps its name, whatever is told late of the one before', async () => {
  const { app, picked } = await choosing()
  const late = app.hold('regeo')
  await app.tap('我的位置')
  await app.type('搜索地点', '龙岗')
  await app.wait(500)
  await app.tap('龙岗区物流园')
  // The held answer about the earlier place is let go after the choice, so it mustn't overwrite
  // the chosen name.
  await late()
  await app.tap('确定')
  expect(picked.value).toMatchObject({ name: '龙岗区物流园', address: '广东省深圳市龙岗区' })
})
