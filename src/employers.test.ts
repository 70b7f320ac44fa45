/*
 * Checks to whom a page belongs and that a bound member gets the session for it. Pages are judged
 * by the options in their own component, loaded through `pageAt`, so a change to a page's `for`
 * shows up here. The second table signs a member in, takes the sessions away again and lets the
 * gate open the one needed.
 */
import { expect, test } from 'vitest'
import { openPage } from '#tests/openPage'
import { parseAddress, type PageOptions } from '@/runtime'
import { loadComponent } from '@/runtime/pageComponents'
import { useStore, type HyUserInfo, type UserInfo } from '@/store'
import { lacksSession, openSession } from '@/store/gate'
import { employerOf, type EmployerName, type Page } from './employers'

/** A page as its own file tells of it. */
async function pageAt(address: string): Promise<Page> {
  const { route, query } = parseAddress(address)
  const { page: options = {} } = (await loadComponent(route)) as { page?: PageOptions }
  return { route, query, options }
}

const staff: UserInfo = { accountBinding: 'linxf' }
const driver: UserInfo = { bindQmDriverId: '7' }
// Pages for `crew` go by the type the member acts as: 1 is the driver, 2 freight. Without a type
// the bound accounts decide, and staff wins when both are bound; an account of "0" counts as none,
// which leaves the driver.
test.each<[string, UserInfo, HyUserInfo, EmployerName | undefined]>([
  ['pages/my/my_center', staff, {}, undefined],
  ['freight/pages/issue-order/issue-order', driver, { type: 1 }, 'freight'],
  ['freight/pages/index/index', staff, { type: 2 }, 'driver'],
  ['freight/pages/index/detail', { ...staff, ...driver }, { type: 1 }, 'driver'],
  ['freight/pages/order-confirm/order-confirm', staff, { type: 2 }, 'freight'],
  ['freight/pages/index/detail', { ...staff, ...driver }, { type: 2 }, 'freight'],
  ['freight/pages/order-detail/order-detail', driver, {}, 'driver'],
  ['freight/pages/order-detail/order-detail', { ...staff, accountBinding: '0', ...driver }, {}, 'driver'],
  ['freight/pages/order-detail/order-detail', { ...staff, ...driver }, {}, 'freight'],
  ['TavrinLease/pages/storeDetail/storeDetail', {}, {}, undefined],
  ['TavrinLease/pages/storeOrder/orderDetail', {}, {}, 'merchant'],
  ['TavrinLease/pages/storeOrder/orderDetail?isUser=1', {}, {}, undefined],
  ['TavrinLease/pages/repaymentYs/repaymentYs', {}, {}, 'merchant'],
])('%s, to a member with %o who acts as %o, is a page of %s', async (address, user_info, hy_user_info, name) => {
  expect(employerOf(await pageAt(address), { user_info, hy_user_info })).toBe(name)
})

test.each<[string, string, object]>([
  ['freight', 'freight/pages/my/my', { hy_user_info: { type: 2, id: 1, companyId: 1 }, qm_user_info: { id: 1 } }],
  ['merchant', 'TavrinLease/pages/storeIndex/storeIndex', { zl_user_info: { companyName: '湾区绿能租车' } }],
  ['workshop', 'maintenance/pages/home/home', { wx_user_info: { fullName: '周国强' } }],
])('a member bound to %s gets the session that %s needs, without a question', async (as, address, session) => {
  await openPage('pages/home/home', { as })
  const { user_info } = useStore()
  useStore().logOut()
  // Puts back the member alone: the bindings are in `user_info`, while the work sessions stay gone
  // after logging out.
  useStore().UpdataUserInfo(user_info)
  const page = await pageAt(address)
  // Fails if a session survived the log-out, since the next step would then prove nothing.
  expect(lacksSession(page)).toBe(true)
  expect(await openSession(page)).toBe(true)
  expect(lacksSession(page)).toBe(false)
  expect(useStore()).toMatchObject(session)
})
