import { computed, defineComponent, h, ref, watch } from 'vue'
import { expect, test, vi } from 'vitest'
import { openWith } from '#tests/openWith'
import { useTitleBar } from './hooks'

test('a page that can’t be drawn says so, and neither it nor the rest of the app is lost', async () => {
  const told = vi.spyOn(console, 'error').mockImplementation(() => {})
  const car = ref<{ name: string } | null>(null)
  const Part = () => h('p', car.value!.name)
  const app = await openWith(() => {
    useTitleBar(() => ({ title: car.value!.name }))
    return () => h(Part)
  })
  expect(app.text()).toContain('这个页面出了点问题')
  expect(told).toHaveBeenCalled()
  car.value = { name: '青骓E5' }
  await app.tap('重试')
  expect(app.find('h1')?.textContent).toBe('青骓E5')
  expect(app.find('p')?.textContent).toBe('青骓E5')
  car.value = null
  await app.wait(0)
  await app.tap('首页')
  expect(app.route()).toBe('pages/home/home')
  expect(app.text()).toContain('推荐')
  told.mockRestore()
})

test('an error in the middle of an update takes nothing else along', async () => {
  const told = vi.spyOn(console, 'error').mockImplementation(() => {})
  const name = ref<unknown>('青骓E5')
  const Part = defineComponent({
    props: { name: null },
    setup(props) {
      const text = computed(() => props.name.trim())
      watch(text, () => {})
      return () => h('i', props.name)
    },
  })
  const app = await openWith(
    () => () => h('p', [h(Part, { name: name.value }), h(Part, { name: '粤B' }), h('b', '后面')]),
  )
  name.value = 7
  await app.wait(0)
  expect(app.text()).toContain('这个页面出了点问题')
  await app.tap('首页')
  expect(app.text()).toContain('推荐')
  told.mockRestore()
})
