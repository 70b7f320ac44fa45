import { h, ref, type Ref } from 'vue'
import { expect, test } from 'vitest'
import { Failure, navigateTo, onPicked, usePageRecord } from '@/runtime'
import { pageMap } from '@/runtime/pageMap'
import { openWith } from '#tests/openWith'
import PickerPage from './PickerPage.vue'

interface Driver {
  id: number
  name: string | null
}

let pickers = 0
/** A page that has a driver chosen, or several. */
async function choosing(
  props: object = {},
  record?: { assign(drivers: Driver[]): unknown },
  drivers: Driver[] = [
    { id: 1, name: 'Ann Li' },
    { id: 2, name: '王强' },
    { id: 3, name: 'ANNA Wu' },
  ],
) {
  const picked: Ref<unknown> = ref()
  const route = `components/drivers${++pickers}`
  pageMap.set(route, async () => ({
    default: {
      setup() {
        const action = record && (usePageRecord<typeof record>()?.assign ?? null)
        const load = async () => [...drivers]
        const all = {
          field: 'driver',
          load,
          match: 'name',
          name: 'name',
          placeholder: '姓名',
          action,
          ...props,
        } as const
        return () => h(PickerPage<Driver>, all)
      },
    },
  }))
  const app = await openWith(() => {
    onPicked('driver', value => (picked.value = value))
    return () => h('button', { onClick: () => navigateTo(route, {}, record) }, '选择')
  })
  await app.tap('选择')
  return { app, drivers, picked, names: () => app.all('strong').map(one => one.textContent) }
}

test('a record is found whatever the case and the blanks around the word, and handed back whole', async () => {
  const { app, picked, names } = await choosing()
  await app.type('姓名', ' ann ')
  expect(names()).toEqual(['Ann Li', 'ANNA Wu'])
  await app.type('姓名', ' ')
  expect(names()).toHaveLength(3)
  await app.tap('王强')
  expect(picked.value).toEqual({ id: 2, name: '王强' })
})

test('what was chosen stays chosen over another search and a step out of the app', async () => {
  const { app, drivers, picked } = await choosing({ multiple: true })
  await app.type('姓名', 'ANNA')
  await app.tap('ANNA Wu')
  await app.type('姓名', 'li')
  await app.tap('Ann Li')
  drivers.unshift({ id: 4, name: 'Neu' })
  await app.leaveAndReturn()
  await app.tap('确定(2)')
  expect(picked.value).toEqual([
    { id: 1, name: 'Ann Li' },
    { id: 3, name: 'ANNA Wu' },
  ])
})

test('a second quick tap chooses nothing more, and leaves no page but the picker', async () => {
  const { app, picked } = await choosing()
  const row = app.find('.picker-page__row')!
  row.click()
  row.click()
  await app.wait(500)
  expect([picked.value, app.text()]).toEqual([{ id: 1, name: 'Ann Li' }, '选择'])
})

test('where the backend searches, page by page, ticks outlast its answers, and those from the start join in as they come', async () => {
  const all = Array.from({ length: 5 }, (_, at) => ({ id: at + 1, name: at === 2 ? null : `司机${at + 1}` }))
  const asked: string[] = []
  const { app, picked, names } = await choosing({
    multiple: true,
    ticked: '12, 2,5',
    match: undefined,
    pageSize: 2,
    async load({ word, pageIndex }: { word: string; pageIndex: number }) {
      asked.push(word + pageIndex)
      return all.filter(({ name }) => name?.includes(word) ?? !word).slice(pageIndex * 2 - 2, pageIndex * 2)
    },
  })
  expect(names()).toEqual(['司机1', '司机2'])
  await app.type('姓名', '司机5')
  await app.wait(500)
  expect(names()).toEqual(['司机5'])
  await app.tap('清空')
  await app.tap('司机1')
  await app.tap('司机2')
  await app.tap('确定(2)')
  expect([picked.value, asked]).toEqual([
    [all[0], all[4]],
    ['1', '司机51', '1'],
  ])
})

test('an opener’s action runs once; when it fails, what was ticked is still there', async () => {
  const sent: Driver[][] = []
  let answer = () => {}
  const { app, picked } = await choosing(
    { multiple: true, required: '请选择施工人' },
    {
      async assign(drivers) {
        sent.push(drivers)
        if (sent.length === 1) throw new Failure('没有网络')
        await new Promise<void>(resolve => (answer = resolve))
      },
    },
    [{ id: 8, name: null }],
  )
  await app.tap('确定')
  expect([app.text(), sent]).toEqual([expect.stringContaining('请选择施工人'), []])
  await app.tap('编号8')
  await app.tap('确定(1)')
  expect(app.text()).toContain('没有网络')
  await app.tap('确定(1)')
  await app.tap('.picker-page footer button')
  answer()
  await app.wait(500)
  expect([sent.length, app.find('.picker-page'), picked.value]).toEqual([2, null, undefined])
})

test('after a reload the opener’s action is gone: the picker closes', async () => {
  const { app } = await choosing({ action: null })
  expect(app.text()).toBe('选择')
})
