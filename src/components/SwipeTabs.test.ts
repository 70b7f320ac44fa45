/*
 * Drives three tabs through a parent that holds the current index, and reads the panes to see when
 * they are made and what they are told. Each pane draws its title, whether it is in front, and an
 * input whose text would be lost if the pane were made anew.
 */
import { h, ref, type Component } from 'vue'
import { expect, test } from 'vitest'
import { openWith } from '#tests/openWith'
import SwipeTabs from './SwipeTabs.vue'

test('panes are made when they are first shown, keep what they hold, and know when they are in front', async () => {
  const app = await openWith(() => {
    const current = ref(0)
    return () =>
      h(
        SwipeTabs as Component,
        {
          titles: ['车系', '资讯', '视频'],
          modelValue: current.value,
          'onUpdate:modelValue': (index: number) => (current.value = index),
        },
        {
          default: ({ title, active }: { title: string; active: boolean }) =>
            h('label', [`${title}${active ? '在前' : '在后'}`, h('input', { placeholder: `搜${title}` })]),
        },
      )
  })
  const panes = () => app.all('.swipe-tabs__pane').map(pane => pane.textContent)
  expect(panes()).toEqual(['车系在前', '', ''])
  await app.type('搜车系', '重卡')
  await app.tap('视频')
  // 资讯 was skipped on the way to 视频, so its pane is still empty.
  expect(panes()).toEqual(['车系在后', '', '视频在前'])
  await app.tap('车系')
  expect(panes()).toEqual(['车系在前', '', '视频在后'])
  // The typed text survived the pane's time in the background.
  expect((app.find('input') as HTMLInputElement).value).toBe('重卡')
})
