/*
 * Draws amounts and checks that the groups of three digits are separate elements whose texts still
 * join into one unbroken number.
 */
import { h } from 'vue'
import { expect, test } from 'vitest'
import { openWith } from '#tests/openWith'
import Amount from './Amount.vue'

// Sign and currency stay with the first group, and 355554.42000000004 loses its floating-point
// tail.
test.each([
  ['￥41502204.09', '￥41502204.09', ['￥41', '502', '204.09']],
  [355554.42000000004, '355554.42', ['355', '554.42']],
  [-1022586.6, '-1022586.6', ['-1', '022', '586.6']],
  ['￥3799', '￥3799', ['￥3799']],
  [0, '0', ['0']],
  ['–', '–', ['–']],
  [undefined, '-', ['-']],
])('%s is read as one text, in groups of three digits', async (amount, text, groups) => {
  const app = await openWith(() => () => h(Amount, { of: amount }))
  const drawn = app.find('.amount')!
  expect([drawn.textContent, [...drawn.children].map(node => node.textContent)]).toEqual([text, groups])
  expect(app.text()).toContain(text)
})
