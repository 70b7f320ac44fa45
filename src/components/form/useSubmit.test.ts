import { h } from 'vue'
import { expect, test } from 'vitest'
import { navigateTo, TransportError } from '@/runtime'
import { openWith } from '#tests/openWith'
import { useKeptText } from './drafts'
import { useOnce, useSubmit } from './useSubmit'

test('whoever steps back and taps again while it is on its way hears so, and pays once', async () => {
  let sent = 0
  let arrive = () => {}
  const app = await openWith(
    () => {
      const pay = useOnce(
        async () => {
          sent++
          await new Promise<void>(resolve => (arrive = resolve))
        },
        { of: () => 'bill 7', before: () => new Promise(resolve => setTimeout(resolve, 1000)) },
      )
      return () => h('button', { onClick: () => pay() }, '付款')
    },
    { user: 1001 },
  )
  await app.tap('付款')
  await navigateTo(app.route(), { again: 1 })
  await app.wait(1)
  await app.tap('付款')
  expect(app.text()).toContain('还在处理')
  await app.wait(1000)
  await app.tap('付款')
  expect([sent, app.text()]).toEqual([1, expect.stringContaining('还在处理')])
  arrive()
  await app.wait(1)
  await app.tap('付款')
  await app.wait(1000)
  expect(sent).toBe(2)
})

test('a comment that was on its way when the phone ended the app is asked about before it goes out again', async () => {
  let sent = 0
  const app = await openWith(
    () => {
      const { text, answers } = useKeptText()
      text.value ||= '一路顺风'
      const send = useSubmit(() => new Promise(() => sent++), answers)
      return () => h('button', { onClick: () => send() }, '发送')
    },
    { user: 1001 },
  )
  await app.tap('发送')
  await app.restart()
  await app.tap('发送')
  expect([sent, app.text()]).toEqual([1, expect.stringContaining('再次提交')])
})

test('a gift is paid for once, also when the phone ends the app; another one isn’t asked about', async () => {
  const world = { points: 900, sent: 0, lost: false, isDark: false }
  const app = await openWith(
    () => {
      const exchange = useOnce(
        async (_gift: number) => {
          world.sent++
          world.points -= 300
          if (world.lost) throw new TransportError('offline')
        },
        {
          of: gift => `gift ${gift}`,
          before: () => world.points,
          arrived(before) {
            if (world.isDark) throw new TransportError('offline')
            return world.points === before - 300
          },
        },
      )
      return () => [7, 8].map(gift => h('button', { onClick: () => exchange(gift) }, `换${gift}`))
    },
    { user: 1001 },
  )
  world.lost = true
  await app.tap('换7')
  expect(app.text()).toContain('提交成功')

  Object.assign(world, { points: 900, sent: 0, isDark: true })
  await app.tap('换7')
  expect(app.text()).toContain('可能已经成功')
  await navigateTo(app.route(), { points: 600 })
  await app.wait(1)
  Object.assign(world, { lost: false, isDark: false })
  await app.tap('换7')
  expect(app.text()).toContain('上次提交已经成功')
  expect(world).toMatchObject({ points: 600, sent: 1 })
  await app.tap('换8')
  await app.tap('换7')
  expect(world).toMatchObject({ points: 0, sent: 3 })
})
