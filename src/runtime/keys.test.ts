import { h } from 'vue'
import { expect, test } from 'vitest'
import { openWith } from '#tests/openWith'
import { ask } from '.'

test('Enter and Space tap what a finger would, and leave typing alone', async () => {
  const heard: string[] = []
  const tapped = (name: string) => ({ id: name, onClick: () => heard.push(name) })
  const page = await openWith(() => () => [
    h('form', { onKeydown: () => heard.push('form') }, [
      h('div', { tabindex: 0, ...tapped('row') }),
      h('input', tapped('text')),
      h('button', { type: 'button', tabindex: 0, ...tapped('button') }), // the browser presses it
    ]),
  ])
  for (const name of ['row', 'text', 'button'])
    for (const key of ['Enter', ' ', 'a'])
      page.find(`#${name}`)!.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true, cancelable: true }))
  const typed = Array(3).fill('form')
  expect(heard).toEqual(['row', 'row', 'form', ...typed, ...typed])
})

test('a question that comes while somebody writes takes none of their keys, and Enter agrees to no loss', async () => {
  const page = await openWith(() => () => [h('textarea'), h('button', { type: 'button' }, '删除')])
  const press = (key: string) => {
    const event = new KeyboardEvent('keydown', { key, bubbles: true, cancelable: true })
    document.activeElement!.dispatchEvent(event)
    return event.defaultPrevented
  }
  const focused = () => document.activeElement!.textContent
  page.find('textarea')!.focus()
  const asked = ask('确定要删除吗', { danger: true })
  await page.wait(0)
  expect([' ', 'Enter'].map(press)).toEqual([false, false])
  expect(document.activeElement).toBe(page.find('textarea'))

  page.find('textarea + button')!.focus()
  expect([press('Enter'), focused()]).toEqual([true, '取消'])
  press('Escape')
  expect(await asked).toBe(false)
  await page.wait(0)
  press('Tab')
  expect(focused()).toBe('删除')
})
