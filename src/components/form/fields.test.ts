import { h, reactive, type Component } from 'vue'
import { expect, test, vi } from 'vitest'
import { Failure, navigateTo, setPrePage } from '@/runtime'
import { pageMap } from '@/runtime/pageMap'
import { openPage } from '#tests/openPage'
import { openWith } from '#tests/openWith'
import { areaTree } from './areas'
import { check } from './check'
import DateField from './DateField.vue'
import { fileStore } from './files'
import FormPage from './FormPage.vue'
import MoneyField from './MoneyField.vue'
import NumberField from './NumberField.vue'
import PickedField from './PickedField.vue'
import PickerField from './PickerField.vue'
import RegionField from './RegionField.vue'
import RowsField from './RowsField.vue'
import TextField from './TextField.vue'
import { useForm } from './useForm'
import { useRowForm } from './useRowForm'

/** A page with one field, bound to `form.value`. */
const openField = (field: Component, form: { value: unknown }, props: object = {}) =>
  openWith(
    () => () =>
      h(field, {
        label: '数值',
        modelValue: form.value,
        'onUpdate:modelValue': (now: unknown) => (form.value = now),
        ...props,
      }),
  )

test('further columns follow from what is chosen; a late reply for another choice doesn’t count', async () => {
  const models: Record<string, string[]> = { 1: ['E5', 'E7'], 2: ['L9'] }
  const replies: (() => void)[] = []
  const change = vi.fn()
  const form = reactive({ value: 2 as unknown })
  const app = await openField(PickerField, form, {
    options: { 1: '青骓', 2: '远舵' },
    next: (chosen: string[]) =>
      chosen.length === 1 ? new Promise(resolve => replies.push(() => resolve(models[chosen[0]!]!))) : undefined,
    onChange: change,
  })
  expect(app.text()).toContain('远舵')
  await app.tap('数值')
  await app.tap('青骓')
  replies[1]!()
  replies[0]!()
  await app.wait(1)
  await app.tap('E7')
  await app.tap('确认')
  expect(change).toHaveBeenCalledExactlyOnceWith('1', 'E7')
  expect(form.value).toBe('1')
})

test.each([
  [
    'a code that came as a text goes out as the number that it is',
    PickerField,
    '2',
    { modelModifiers: { number: true }, options: { 2: '远舵' } },
    2,
  ],
  ['a stored text that is no number goes back as it came', MoneyField, '1,234.50', {}, '1,234.50'],
])('%s', async (_, field, value, props, sent) => {
  const form = reactive({ value: value as unknown })
  await openField(field, form, props)
  expect(check(form, [])).toBe('')
  expect(form.value).toBe(sent)
})

const noMoney = '请输入正确的金额'
const noNumber = '数值请输入正确的整数'
test.each([
  [MoneyField, '12.34', 12.34, ''],
  [MoneyField, '￥1,200。5', 1200.5, ''],
  [MoneyField, '.5', 0.5, ''],
  [MoneyField, '12.345', null, noMoney],
  [MoneyField, '1e3', null, noMoney],
  [MoneyField, '-5', null, noMoney],
  [NumberField, '20.8', 20, ''],
  [NumberField, '.8', null, ''],
  [NumberField, '２０', null, noNumber],
])('%o with "%s" typed holds %s', async (field, typed, held, problem) => {
  const form = reactive({ value: 7 as unknown })
  const app = await openField(field, form)
  await app.type('数值', typed)
  expect([form.value, check(form, [])]).toEqual([held, problem])
})

test('a number above its bound becomes the bound at once; what is stored may be odd, and goes back as a number', async () => {
  const form = reactive({ value: '-12.345' as unknown })
  const app = await openField(NumberField, form, { max: 100, decimals: 1, zero: true })
  expect([check(form, []), form.value]).toEqual(['', -12.345])
  const input = app.find('input') as HTMLInputElement
  for (const typed of ['150', '1000']) {
    await app.type('数值', typed)
    expect([form.value, input.value]).toEqual([100, '100'])
  }
  await app.type('数值', '')
  expect([form.value, check(form, []), form.value, input.value]).toEqual([null, '', 0, ''])
})

test('a phone number is pasted as people keep it', async () => {
  const form = reactive({ value: '' as unknown })
  const app = await openField(TextField, form, { type: 'digit', maxlength: 11 })
  for (const pasted of ['+86 199 0000 0003', '199-0000-0003', '199000000034'])
    expect([await app.type('数值', pasted), form.value]).toEqual([undefined, '19900000003'])
  expect((app.find('input') as HTMLInputElement).maxLength).not.toBe(11) // the browser would cut it first
})

test('a day goes out as a day, whatever the backend had written', async () => {
  const form = reactive({ value: '2024-05-07T00:00:00' as unknown })
  await openField(DateField, form)
  check(form, [])
  expect(form.value).toBe('2024-05-07')
})

interface Item {
  id?: number
  name: string
}
/** A form with rows, each edited on a page of its own. */
async function openRows(load: () => Item[]) {
  pageMap.set('components/testRow', async () => ({
    default: {
      setup() {
        const item = useRowForm<Item>({
          titles: ['新增', '修改'],
          blank: () => ({ name: '' }),
          rules: [['name', '名称不能为空']],
        })
        const input = ({ form }: { form: Item }) =>
          h('input', {
            'aria-label': '名称',
            onInput: (event: Event) => (form.name = (event.target as HTMLInputElement).value),
          })
        return () => h(FormPage<Item>, { of: item }, { default: input })
      },
    },
  }))
  const app = await openWith(() => {
    const list = useForm({ load: () => ({ items: load() }), send: async () => undefined })
    const rows = ({ form }: { form: { items: Item[] } }) =>
      h(RowsField<Item>, {
        title: '事项',
        columns: [['名称', ({ name }) => name]],
        page: 'components/testRow',
        modelValue: form.items,
        'onUpdate:modelValue': (items: Item[]) => (form.items = items),
      })
    return () => h(FormPage<{ items: Item[] }>, { of: list }, { default: rows })
  })
  return { ...app, names: () => app.all('.rows-field td:first-child').map(cell => cell.textContent) }
}

test('a row is edited as a copy on its own page; new ones go on top, edited ones keep their place', async () => {
  const { names, ...app } = await openRows(() => [{ name: '甲' }, { name: '乙' }])
  await app.tap('乙')
  await app.type('名称', '改了不存')
  await app.back()
  await app.tap('返回')
  expect(names()).toEqual(['甲', '乙'])
  await app.tap('乙')
  await app.type('名称', '丙')
  await app.tap('.footed .van-button')
  expect(names()).toEqual(['甲', '丙'])
  await app.tap('添加')
  await app.tap('提交')
  expect(app.text()).toContain('名称不能为空')
  await app.type('名称', '丁')
  await app.tap('提交')
  await app.tap('删除', 1)
  expect(names()).toEqual(['丁', '丙'])
  await navigateTo('components/testRow')
  await app.wait(1)
  expect(app.text()).toContain('请从表单中打开')
})

test('a row that was open when the phone ended the app takes no other’s place, though a colleague has taken one out', async () => {
  let stored = [1, 2, 3].map(id => ({ id, name: `事项${id}` }))
  const app = await openRows(() => stored)
  await app.tap('事项2')
  await app.restart()
  stored = stored.slice(1)
  await app.type('名称', '改了')
  await app.tap('.footed .van-button')
  expect(app.names()).toEqual(['改了', '事项3'])
})

test('areas: towns and strays are left out, and a city without a row bears its province’s name', () => {
  const row = (province: string, city: string, area: string, name: string, town = '0') => ({
    province,
    city,
    area,
    town,
    name,
  })
  const tree = areaTree([
    row('44', '4403', '0', '早到的市'),
    row('44', '0', '0', '广东'),
    row('11', '0', '0', '北京'),
    row('11', '1101', '110105', '朝阳'),
    row('44', '4403', '440305', '南山'),
    row('44', '4403', '0', '深圳'),
    row('44', '4403', '440305', '粤海街道', '101'),
  ])
  const names = tree.map(({ name, children }) => [
    name,
    children.map(city => [city.name, city.children.map(one => one.name)]),
  ])
  expect(names).toEqual([
    ['北京', [['北京', ['朝阳']]]],
    ['广东', [['深圳', ['南山']]]],
  ])
})

test('a stored path leads to its own backend, whatever it holds', () => {
  const backend = { base: () => 'https://fleet.example' } as Parameters<typeof fileStore>[0]
  const { address } = fileStore(backend, '', {})
  for (const path of [
    '@other.host/x',
    '/uploads/a.jpg',
    '//other.host/x',
    '\\\\other.host/x',
    'https://other.host/x',
    '.other.host/x',
  ])
    expect(new URL(address(path)).host).toBe('fleet.example')
  expect(address('uploads/第1张#2.jpg')).toBe('https://fleet.example/uploads/第1张%232.jpg')
})

test('a picker whose choices didn’t come asks for them again when it is opened', async () => {
  const form = reactive({ value: null as unknown })
  const load = vi.fn(async () => [{ text: '深圳交管账号', value: 7 }])
  load.mockRejectedValueOnce(new Failure('没有网络'))
  const app = await openField(PickerField, form, { load })
  await app.tap('数值')
  await app.tap('确认')
  expect([form.value, load.mock.calls.length]).toEqual(['7', 2])

  const page = await openPage('qm/pages/carHand/add', {
    as: 'fleet',
    storage: { qm_category_obj: {} },
    prepare: backend => {
      const { fetch } = backend
      let failures = 2
      backend.fetch = async request =>
        request.url.includes('QueryCategoryDetailList') && failures-- > 0
          ? new Response('', { status: 502 })
          : fetch(request)
    },
  })
  await page.tap('处置方式')
  expect(page.text()).not.toContain('确认')
  await page.tap('处置方式')
  await page.tap('确认')
  expect(page.text()).not.toMatch(/处置方式 请选择/)
})

test('of two fields that wait for the same answer, the one that was tapped takes it', async () => {
  pageMap.set('components/testChoice', async () => ({
    default: { setup: () => () => h('button', { onClick: () => setPrePage('张三', 'chosenOne') }, '选他') },
  }))
  const people = reactive({ first: '', second: '' })
  const app = await openWith(
    () => () =>
      (['first', 'second'] as const).map(name =>
        h(PickedField, {
          label: name,
          text: people[name],
          page: 'components/testChoice',
          name: 'chosenOne',
          onPicked: (one: string) => void (people[name] = one),
        }),
      ),
  )
  await app.tap('second')
  await app.tap('选他')
  expect(people).toEqual({ first: '', second: '张三' })
})

test('places of one name are told apart', async () => {
  const row = (province: string, city: string, area: string, name: string) => ({
    province,
    city,
    area,
    town: '0',
    name,
  })
  const rows = [
    row('50', '0', '0', '重庆市'),
    row('50', '5001', '0', '重庆市'),
    row('50', '5001', '500103', '渝中区'),
    row('50', '5002', '0', '重庆市'),
    row('50', '5002', '500229', '城口县'),
    row('42', '0', '0', '湖北省'),
    row('42', '4201', '0', '武汉市'),
    row('42', '4201', '420102', '江岸区'),
    row('42', '4290', '0', '省直辖县'),
    row('42', '4290', '429004', '仙桃市'),
  ]
  const form = reactive({ value: ['重庆市', '重庆市', '城口县'] as unknown })
  const change = vi.fn()
  const app = await openField(RegionField, form, { load: async () => rows, onChange: change })
  await app.tap('数值')
  await app.tap('确认')
  expect(change.mock.calls[0]![0]).toMatchObject([{ province: '50' }, { city: '5002' }, { area: '500229' }])
  await app.tap('数值')
  await app.tap('.van-picker-column:nth-child(2) .van-picker-column__item')
  await app.tap('确认')
  expect(form.value).toEqual(['重庆市', '重庆市', '渝中区'])

  // a county without a city, as people know it
  form.value = ['湖北省', '仙桃市', '仙桃市']
  await app.tap('数值')
  await app.tap('确认')
  expect(change.mock.lastCall![0]).toMatchObject([{ province: '42' }, { city: '4290' }, { area: '429004' }])
  expect(form.value).toEqual(['湖北省', '仙桃市', '仙桃市'])
})
