import { h, ref, type Ref } from 'vue'
import { expect, test } from 'vitest'
import { navigateTo, onPicked } from '@/runtime'
import { pageMap } from '@/runtime/pageMap'
import { openWith } from '#tests/openWith'
import PickerPage from './PickerPage.vue'

interface Driver {
  id: number
  name: string
}

/** A page that has a driver chosen, or several. */
async function choosing(multiple: boolean) {
  const drivers: Driver[] = [
    { id: 1, name: 'Ann Li' },
    { id: 2, name: '王强' },
    { id: 3, name: 'ANNA Wu' },
  ]
  const picked: Ref<unknown> = ref()
  const route = `components/drivers${multiple}`
  pageMap.set(route, async () => ({
    default: () =>
      h(
        PickerPage<Driver>,
        { field: 'driver', load: async () => [...drivers], match: 'name', placeholder: '姓名', multiple },
        { default: ({ row }: { row: Driver }) => h('strong', row.name) },
      ),
  }))
  const app = await openWith(() => {
    onPicked('driver', value => (picked.value = value))
    return () => h('button', { onClick: () => navigateTo(route) }, '选择')
  })
  await app.tap('选择')
  return { app, drivers, picked, names: () => app.all('strong').map(one => one.textContent) }
}

test('a record is found whatever the case and the blanks around the word, and handed back whole', async () => {
  const { app, picked, names } = await choosing(false)
  await app.type('姓名', ' ann ')
  expect(names()).toEqual(['Ann Li', 'ANNA Wu'])
  await app.type('姓名', ' ')
  expect(names()).toHaveLength(3)
  await app.tap('王强')
  expect(picked.value).toEqual({ id: 2, name: '王强' })
})

test('what was chosen stays chosen over another search and a step out of the app', async () => {
  const { app, drivers, picked } = await choosing(true)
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
  const { app, picked } = await choosing(false)
  const row = app.find('.picker-page__row')!
  row.click()
  row.click()
  await app.wait(500)
  expect([picked.value, app.text()]).toEqual([{ id: 1, name: 'Ann Li' }, '选择'])
})
