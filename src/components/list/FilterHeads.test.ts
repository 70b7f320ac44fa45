import { h, ref } from 'vue'
import { expect, test } from 'vitest'
import { openWith } from '#tests/openWith'
import { navigateTo } from '@/runtime'
import ChipFilter from './ChipFilter.vue'
import FilterHeads from './FilterHeads.vue'

test('a step back closes the open filter, the next one leaves the page', async () => {
  const options = [{ name: '不限' }, { name: '厢式' }]
  const piece = () => {
    const chosen = ref(options[0])
    return () => h(FilterHeads, { city: '' }, () => h(ChipFilter, { title: '车型', options, modelValue: chosen.value }))
  }
  const list = await openWith(piece)
  const route = list.route()
  await navigateTo('pages/report/report')
  await navigateTo(route)
  await list.tap('不限')
  expect(list.text()).toContain('厢式')
  await list.back()
  await list.wait(500)
  expect([list.route(), list.text()]).toEqual([route, expect.not.stringContaining('厢式')])
  await list.back()
  expect(list.route()).toBe('pages/report/report')
})
