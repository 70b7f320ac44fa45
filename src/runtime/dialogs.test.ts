import { h, ref } from 'vue'
import { expect, test } from 'vitest'
import { openWith } from '#tests/openWith'
import { showMenu, showModal, useTitleBar, type MenuItem, type ModalOptions } from '.'

const asking = (options: ModalOptions) => {
  const answers: unknown[] = []
  const app = openWith(() => () => h('button', { onClick: async () => answers.push(await showModal(options)) }, '问'))
  return app.then(async page => (await page.tap('问'), { page, answers }))
}

test('a question tells anew what changes while it is open', async () => {
  const left = ref(3)
  const { page } = await asking({ title: '收款成功', content: () => `${left.value}秒后自动回到首页` })
  expect(page.text()).toContain('3秒后自动回到首页')
  left.value = 2
  await page.wait(0)
  expect(page.text()).toContain('2秒后自动回到首页')
})

test('a reason may have several lines, and ends at its limit', async () => {
  const { page, answers } = await asking({ title: '驳回', placeholder: '驳回原因', lines: true, limit: 6 })
  await page.type('驳回原因', '太贵\n请重新报价')
  await page.tap('确定')
  expect(answers).toEqual([{ confirm: true, value: '太贵\n请重新' }])
})

test('the menu of a button in the title bar', async () => {
  const done: string[] = []
  const items = ref<MenuItem[]>([{ text: '撤销结单', danger: true, tap: () => done.push('undone') }])
  const page = await openWith(() => {
    useTitleBar(() => ({ buttons: [{ text: '更多', tap: event => showMenu(event, items.value) }] }))
    return () => h('p')
  })
  await page.tap('更多')
  await page.tap('撤销结单')
  expect(done).toEqual(['undone'])
  expect(page.text()).not.toContain('撤销结单')

  items.value = []
  await page.tap('更多')
  await page.tap('无可操作')
  expect(page.text()).toContain('无可操作')
  await page.back()
  expect(page.text()).not.toContain('无可操作')
})
