/*
 * Opens small apps and checks what they leave in the document: how an icon is drawn, and how
 * messages, questions and the loading mask share the screen.
 */
import { h } from 'vue'
import { expect, test } from 'vitest'
import { openWith } from '#tests/openWith'
import { navigateTo, showModal, toast, withLoading } from '.'
import Icon from './parts/Icon'

test('an icon is one of the font, or a picture', async () => {
  const names = ['plus', 'https://m.example/lock.png']
  const app = await openWith(
    () => () =>
      h(
        'main',
        {},
        names.map(name => h(Icon, { name, size: '20' })),
      ),
  )
  // `plus` has no slash, so it becomes a class of the font, and size `20` gets its `px`. The
  // address has slashes: it keeps the bare class and goes into an `img`.
  const [drawn, picture] = app.all('main > .van-icon')
  expect([drawn!.className, drawn!.style.fontSize]).toEqual(['van-icon van-icon-plus', '20px'])
  expect([picture!.className, picture!.querySelector('img')?.getAttribute('src')]).toEqual([
    'van-icon',
    'https://m.example/lock.png',
  ])
})

test('a message that comes while a question is open stands clear of it', async () => {
  const app = await openWith(() => () => [
    h('button', { onClick: () => void showModal({ content: '您有正在充电的订单' }) }, '问'),
  ])
  toast('未获取到位置')
  expect(document.querySelector('.overlay-note--clear')).toBeNull()
  await app.tap('问')
  toast('未获取到位置')
  await app.wait(0)
  expect(document.querySelector('.overlay-note--clear')?.textContent).toContain('未获取到位置')
})

test('whoever steps back from what takes long can use the page below', async () => {
  const app = await openWith(() => () => h('p', '公告'))
  await navigateTo('pages/update/update')
  await app.wait(1)
  // This work never ends, so only the step back can take the mask away; awaiting it here would
  // hang the test.
  void withLoading(new Promise(() => {}), { mask: true })
  await app.wait(1)
  expect(document.querySelector('.overlay-mask')).not.toBeNull()
  await app.back()
  expect(document.querySelector('.overlay-mask, .overlay-note--loading')).toBeNull()
})
