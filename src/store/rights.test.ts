/*
 * Draws two labels behind `can` and grants one right in other letter cases: its label must appear
 * on the open page, and the other stay away.
 */
import { expect, test } from 'vitest'
import { openWith } from '#tests/openWith'
import { useStore } from '.'
import { can } from './rights'

test('a right counts in any letter case, and what is drawn follows the rights', async () => {
  const app = await openWith(() => () => [can('AppCarinfo', 'Add') && '新增', can('AppCarinfo', 'Edit') && '修改'])
  expect(app.text()).not.toMatch(/新增|修改/)
  useStore().setQmAuthButton([{ controllerName: 'appcarinfo', actionName: 'ADD' }])
  await app.wait(0)
  expect(app.text()).toContain('新增')
  expect(app.text()).not.toContain('修改')
})
