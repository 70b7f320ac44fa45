/*
 * Checks the test harness itself: that it reports calls without a handler, opens pages under the
 * right session and leaves no call hanging. The tests open small pages that draw nothing, or a
 * real one, and then read the store or close the page to see what comes out.
 */
import { expect, test } from 'vitest'
import { closePage, openPage } from '#tests/openPage'
import { openWith } from '#tests/openWith'
import { calls, get, send } from '@/runtime'
import { useStore } from '@/store'
import { fleet } from '@/store/backends'
import { can } from '@/store/rights'

test('a call that the local backend lacks fails the test that made it', async () => {
  const { ask } = calls(fleet, { ask: get('/api/Nowhere/GetList') })
  await openWith(() => {
    // The page swallows the error, as real code might, so only `closePage` can still report it.
    void ask().catch(() => {})
    return () => ''
  })
  // The expected path starts with /fleet, which comes from `fleet` and not from the path given to
  // `get`.
  await expect(closePage()).rejects.toThrow('has no GET /fleet/api/Nowhere/GetList')
})

// The second row is the one without rights: it proves that `can` also says no.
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
  // Type 1 here and type 2 for the freight desk below: both write to `hy_user_info`, so a session
  // left over from the driver would show.
  expect([useStore().qm_sj_user_info.fullName, useStore().hy_user_info.type]).toEqual(['黄建军', 1])
  await openWith(() => () => '', { as: 'freight' })
  expect(useStore().hy_user_info).toEqual({ id: 1, type: 2, companyId: 1 })
  await openWith(() => () => '', { as: 'workshop' })
  expect(useStore().wx_user_info.fullName).toBe('周国强')
  expect(useStore().wx_auth_button).toContainEqual({ controllerName: 'WorkOrder', actionName: 'CancelOrderInfo' })
})

test('a call that is still held ends with its page', async () => {
  const app = await openPage('pages/my/my_center')
  app.hold('/never')
  // Not awaited here, since a held call gets no answer; closing the page has to reject it.
  const call = send({ url: 'http://localhost/never' })
  await closePage()
  await expect(call).rejects.toThrow()
})
