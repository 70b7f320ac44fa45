import { h, reactive } from 'vue'
import { expect, test, vi } from 'vitest'
import { openWith } from '#tests/openWith'
import PickerField from './PickerField.vue'

test('further columns follow from what is chosen; a late reply for another choice doesn’t count', async () => {
  const models: Record<string, string[]> = { 1: ['E5', 'E7'], 2: ['L9'] }
  const replies: (() => void)[] = []
  const change = vi.fn()
  const form = reactive({ brand: 2 as string | number | null | undefined })
  const app = await openWith(() => () =>
    h(PickerField, {
      label: '品牌',
      options: { 1: '青骓', 2: '远舵' },
      next: chosen =>
        chosen.length === 1
          ? new Promise(resolve => replies.push(() => resolve(models[chosen[0]!]!)))
          : Promise.resolve(undefined),
      modelValue: form.brand,
      'onUpdate:modelValue': value => (form.brand = value),
      onChange: change,
    }),
  )
  expect(app.text()).toContain('远舵')
  await app.tap('品牌')
  await app.tap('青骓')
  replies[1]!()
  replies[0]!()
  await app.wait(1)
  await app.tap('E7')
  await app.tap('确认')
  expect(change).toHaveBeenCalledExactlyOnceWith('1', 'E7')
  expect(form.brand).toBe('1')
})
