/*
 * Tests the fields whose value is mainly tapped: an option sheet, a quantity stepper and a number
 * plate. `open` binds one of them to `form.value`, where each test reads what has got through to
 * the form; the plate has three bindings and is mounted by itself. Much of it is about when a tap
 * counts, since some choices wait for a confirming button and others hold at once.
 */
import { h, reactive, type Component } from 'vue'
import { expect, test, vi } from 'vitest'
import { openWith } from '#tests/openWith'
import ChoicesField from './ChoicesField.vue'
import PlateField from './PlateField.vue'
import QuantityStepper from './QuantityStepper.vue'

/** A page with one piece, bound to `form.value`. */
const open = (piece: Component, form: { value: unknown }, props: object = {}) =>
  openWith(
    () => () =>
      h(piece, { modelValue: form.value, 'onUpdate:modelValue': (now: unknown) => (form.value = now), ...props }),
  )

test('what is tapped on an option sheet counts from "确定" on, in the order offered', async () => {
  const form = reactive({ value: ['周三'] as unknown })
  const app = await open(ChoicesField, form, { label: '空闲时间段', options: ['周一', '周二', '周三', '周四'] })
  // Opens the sheet and taps the texts in turn. A text may stand on the field behind the sheet as
  // well, so the number of link fields that show just this text is handed to `tap`, for the option
  // to be hit and not the field.
  const choose = async (...texts: string[]) => {
    await app.tap('空闲时间段')
    for (const text of texts)
      await app.tap(text, app.all('.link-field').filter(({ textContent }) => textContent === text).length)
  }
  await choose('周四', '取消')
  await choose('周一')
  // Stepping back drops the choice just as the cancel button does: 周一 was tapped but never
  // confirmed.
  await app.back()
  expect(form.value).toEqual(['周三'])
  // 周三 was chosen already, so its tap takes it off again. The other two were tapped as 周四, 周一 and
  // come out in the order of `options`.
  await choose('周四', '周一', '周三', '确定')
  expect(form.value).toEqual(['周一', '周四'])
  expect(app.text()).toContain('周一、周四')
})

test('where "取消" takes the choice back, the field is empty after it', async () => {
  const form = reactive({ value: 2 as unknown })
  const options = [
    { text: '轻卡', value: 1 },
    { text: '重卡', value: 2 },
  ]
  // `clears` changes what the cancel button means: it sets the value to null, where the sheet in
  // the test above keeps the earlier choice.
  const app = await open(ChoicesField, form, { label: '车型', options, clears: true })
  await app.tap('车型')
  await app.tap('轻卡')
  await app.tap('确定')
  expect(form.value).toBe(1)
  await app.tap('车型')
  await app.tap('取消')
  expect(form.value).toBeNull()
})

test('a quantity stays within its bound, and 0 is asked about', async () => {
  const form = reactive({ value: 4 as unknown })
  const remove = vi.fn()
  const app = await open(QuantityStepper, form, { title: '机油', max: 5, note: '库存不足', onRemove: remove })
  const [minus, number, plus] = ['.van-stepper__minus', '.van-stepper__input', '.van-stepper__plus']
  // The first tap reaches the bound, 4 + 1 = 5. The second one changes nothing and shows `note`.
  await app.tap(plus)
  await app.tap(plus)
  expect(app.text()).toContain('库存不足')
  expect(form.value).toBe(5)

  await app.tap(number)
  // 6 is over the bound: the note is shown and the dialog stays open, so 1.5 can be typed into it
  // next.
  await app.type('数量', '6')
  await app.tap('.van-dialog__confirm')
  expect(app.text()).toContain('库存不足')
  await app.type('数量', '1.5')
  await app.tap('.van-dialog__confirm')
  expect(form.value).toBe(1.5)

  await app.tap(minus)
  expect(form.value).toBe(0.5)
  // A further step from 0.5 would end at -0.5 and is taken as 0, which asks first. Cancelling
  // keeps 0.5; confirming sets 0 and calls `onRemove` once.
  await app.tap(minus)
  await app.tap('.van-dialog__cancel')
  expect(form.value).toBe(0.5)
  await app.tap(minus)
  await app.tap('.van-dialog__confirm')
  expect([form.value, remove.mock.calls.length]).toEqual([0, 1])
})

test('a lone plus leaves the first one to its page', async () => {
  const form = reactive({ value: 0 as unknown })
  const first = vi.fn()
  // With `lone` there is no minus at 0, and the plus calls `onFirst` while the value stays 0, so
  // it is up to the page to add the first one.
  const app = await open(QuantityStepper, form, { lone: true, onFirst: first })
  expect(app.find('.van-stepper__minus')).toBeNull()
  await app.tap('.van-stepper__plus')
  expect([form.value, first.mock.calls.length]).toEqual([0, 1])
})

test('of a plate, province and letter are chosen: the letter closes the sheet', async () => {
  const plate = reactive({ region: '粤', prefix: 'B', number: '' })
  const app = await openWith(
    () => () =>
      h(PlateField, {
        label: '车牌号',
        region: plate.region,
        'onUpdate:region': (now: string) => (plate.region = now),
        prefix: plate.prefix,
        'onUpdate:prefix': (now: string) => (plate.prefix = now),
        modelValue: plate.number,
        'onUpdate:modelValue': (now: string) => (plate.number = now),
      }),
  )
  await app.tap('选择省份和城市')
  await app.tap('湘')
  await app.tap('C')
  // Gives the sheet time to leave the page, as the last check looks for its text.
  await app.wait(500)
  await app.type('车牌号', '12345')
  expect(plate).toEqual({ region: '湘', prefix: 'C', number: '12345' })
  expect(app.text()).not.toContain('选择省份')
})
