import { h } from 'vue'
import { expect, test } from 'vitest'
import { openWith } from '#tests/openWith'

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
