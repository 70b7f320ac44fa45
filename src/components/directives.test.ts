/*
 * Mounts four buttons as a 财务 user to check that a forbidden one is removed and that two taps on a
 * timed one run it once.
 */
import { expect, test } from 'vitest'
import { h, resolveDirective, withDirectives, type VNode } from 'vue'
import { openWith } from '#tests/openWith'

test('what the job doesn’t allow is left out, and a burst of taps runs once', async () => {
  const runs: string[] = []
  // `resolveDirective` works only during setup or render, so call this inside the render function.
  const button = (name: string, text: string, value: unknown): VNode =>
    withDirectives(h('button', text), [[resolveDirective(name)!, value]])
  const app = await openWith(
    () => () => [
      button('qm-auth-all', '新增员工', ['appuser', 'Add']),
      button('qm-auth-all', '查看合同', ['AppContractInfo', 'List']),
      button('throttle', '先跑', () => runs.push('first')),
      button('debounce', '后跑', [() => runs.push('last'), 'click', 300]),
    ],
    { as: '财务' },
  )
  expect(app.text()).not.toContain('新增员工')
  expect(app.text()).toContain('查看合同')
  // The debounced button goes first, yet only 'first' is recorded: its run is still waiting.
  for (const text of ['后跑', '后跑', '先跑', '先跑']) await app.tap(text)
  expect(runs).toEqual(['first'])
  // Matches the 300 in the binding; the usual 500 would leave 'last' pending.
  await app.wait(300)
  expect(runs).toEqual(['first', 'last'])
})
