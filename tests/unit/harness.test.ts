import { expect, test } from 'vitest'
import { h, ref } from 'vue'
import { closePage, openPage } from '#tests/openPage'
import { openWith } from '#tests/openWith'
import { calls, get, navigateTo, onPicked, send, setPrePage } from '@/runtime'
import { useStore } from '@/store'
import { fleet } from '@/store/backends'
import { can } from '@/store/rights'

test('a call that the local backend lacks fails the test that made it', async () => {
  const { ask } = calls(fleet, { ask: get('/api/Nowhere/GetList') })
  await openWith(() => {
    void ask().catch(() => {})
    return () => ''
  })
  await expect(closePage()).rejects.toThrow('has no GET /fleet/api/Nowhere/GetList')
})

test.each([
  ['fleet', { qm_user_info: '林晓峰', add: true, delete: true }],
  ['财务', { qm_user_info: '陈美玲', add: false, delete: false }],
  ['吴海波', { qm_user_info: '吴海波', add: true, delete: true }],
])('a page opens for %s with their session and rights', async (as, { qm_user_info, ...rights }) => {
  await openWith(() => () => '', { as })
  expect(useStore().qm_user_info.fullName).toBe(qm_user_info)
  expect({ add: can('AppCarinfo', 'Add'), delete: can('AppCarinfo', 'Delete') }).toEqual(rights)
})

test('drivers, workshops and the freight desk have sessions of their own', async () => {
  await openWith(() => () => '', { as: 'driver' })
  expect([useStore().qm_sj_user_info.fullName, useStore().hy_user_info.type]).toEqual(['黄建军', 1])
  await openWith(() => () => '', { as: 'freight' })
  expect(useStore().hy_user_info).toEqual({ id: 1, type: 2, companyId: 1 })
  await openWith(() => () => '', { as: 'workshop' })
  expect(useStore().wx_user_info.fullName).toBe('周国强')
  expect(useStore().wx_auth_button).toContainEqual({ controllerName: 'WorkOrder', actionName: 'CancelOrderInfo' })
})

test('a tap to a page that is still to be built leads there, and what it will hand back arrives', async () => {
  const leadsOn = () => {
    const part = ref('配件')
    onPicked<string>('part', name => (part.value = name))
    return () => h('a', { onClick: () => navigateTo('maintenance/pages/none/picker', { id: 7 }) }, part.value)
  }
  const app = await openWith(leadsOn, { as: 'workshop' })
  await app.tap('配件')
  expect([app.route(), app.query()]).toEqual(['maintenance/pages/none/picker', { id: '7' }])
  await setPrePage('机油滤芯', 'part')
  await app.wait(0)
  expect(app.text()).toContain('机油滤芯')

  const next = await openWith(leadsOn, { as: 'workshop' })
  await next.tap('配件')
  expect(next.route()).not.toContain('picker')
})

test('a call that is still held ends with its page', async () => {
  const app = await openPage('pages/my/my_center')
  app.hold('/never')
  const call = send({ url: 'http://localhost/never' })
  await closePage()
  await expect(call).rejects.toThrow()
})
