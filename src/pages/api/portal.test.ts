/*
 * Turns signed-in members into fleet, driver or workshop accounts and checks the stored sessions,
 * the requests and the page that opens. `openPage` has to come first, as it sets up the member,
 * the storage and the backend that the `portal` functions then work with. Some tests call those
 * functions directly, others tap the doors of my centre that lead to them. Ended accounts are made
 * by changing backend rows, so that the app's own idea of a binding is out of date.
 */
import { expect, test } from 'vitest'
import { users } from '#backend/catalogue/users'
import { ADMINISTRATOR, jobs } from '#backend/fleet/organisation/jobs'
import { staff } from '#backend/fleet/organisation/staff'
import { openPage } from '#tests/openPage'
import { getStorage } from '@/runtime'
import { useStore } from '@/store'
import { authCheckWx } from '@/store/rights'
import { checkHyAuth, loginCompany, loginDriver, loginWx } from './portal'

const [MANAGER, DRIVER, WORKSHOP] = [1002, 1003, 1004]
/** whatever isn't built yet says so; the session must be stored all the same */
const inside = (work: Promise<unknown>) => work.catch(error => expect(error.message).toContain('敬请期待'))

test('a bound company account becomes a fleet session with its rights', async () => {
  const app = await openPage('pages/my/my_center', {
    user: MANAGER,
    storage: { qm_category_obj: { startTime: Date.now(), codes: { old: {} } } },
  })
  await inside(loginCompany())
  expect(app.sent('AppAuth/AccessToken')[0]?.body).toEqual({ id: 1, accountBinding: 'linxf' })
  expect(getStorage('qm_user_info')).toMatchObject({ id: 1, companyName: '鹏程绿运车队' })
  expect(getStorage<[]>('qm_auth_button')!.length).toBeGreaterThan(50)
  // These dictionaries were stored with the current time, so it's the new session that removes
  // them, not their age.
  expect(getStorage('qm_category_obj')).toBeUndefined()
})

test('a tap on the way in while my centre still asks for the rights waits for the same session', async () => {
  const app = await openPage('pages/home/home', { user: MANAGER })
  // Holds the request that my centre makes for the rights, so the tap on the door comes while it
  // is still open; one request must then serve both.
  const answer = app.hold('AppAuth')
  await app.tap('我的')
  await app.tap('Qormi管车-企业端')
  await answer()
  expect(app.sent('AppAuth')).toHaveLength(1)
  expect(getStorage('qm_user_info')).toMatchObject({ id: 1 })
})

test('whose company account has ended keeps no right of it, and may bind another one', async () => {
  const app = await openPage('pages/my/my_center', {
    user: MANAGER,
    storage: { qm_auth_button: [{ controllerName: 'AppCargo', actionName: 'Del' }] },
    // Emptying the staff table ends the account while the member still counts as bound. The
    // refusal has to clear the stored rights and the binding, or the door would lead to a login
    // that can't succeed.
    prepare: ({ rows }) => rows(staff).splice(0),
  })
  expect(useStore().qm_auth_button).toEqual([])
  await app.tap('Qormi管车-企业端')
  expect(app.route()).toBe('qm/pages/company/binding')
})

test.each([
  [DRIVER, 'Qormi管车-司机端', 'qmDriver/pages/bind/bind'],
  [WORKSHOP, '维修系统', 'maintenance/pages/Auth/binding'],
])('member %i hears at %s that the account there has ended, and may bind another one', async (user, door, binding) => {
  const app = await openPage('pages/my/my_center', { user })
  // The bindings are cleared only after the page has loaded. So the first tap still tries to log
  // in and is refused, and the second finds the member unbound and opens the binding page.
  Object.assign(app.backend.find(users, user)!, { bindQmDriverId: 0, bindWXId: 0 })
  await app.tap(door)
  expect([app.route(), app.text()]).toEqual(['pages/my/my_center', expect.stringContaining('请重新绑定')])
  await app.tap(door)
  expect(app.route()).toBe(binding)
})

test.each([
  ['AppCargo', true],
  ['appcargo', false],
])('the way into freight shows with the right %s: %s', async (controllerName, shown) => {
  await openPage('pages/my/my_center', {
    user: MANAGER,
    // The administrator's rights are cut down to this single one. The name is compared exactly, so
    // `appcargo` doesn't open freight.
    prepare: ({ find }) => (find(jobs, ADMINISTRATOR)!.rights = [{ controllerName, actionName: 'Del' }]),
  })
  expect(await checkHyAuth()).toBe(shown)
})

test('without a company, or with one that refuses, freight stays hidden without a word', async () => {
  const app = await openPage('pages/my/my_center', { user: 1001 })
  expect(await checkHyAuth()).toBe(false)
  // A member without a binding is answered before any session is asked for.
  expect(app.sent('AppAuth')).toEqual([])

  const refused = await openPage('pages/my/my_center', { user: MANAGER, prepare: ({ rows }) => rows(staff).splice(0) })
  expect(await checkHyAuth()).toBe(false)
  // `checkHyAuth` turns the refusal into false; a message would puzzle a member who hasn't tapped
  // anything.
  expect(refused.text()).not.toContain('失效')
})

test('a driver’s session also says who acts in freight', async () => {
  await openPage('pages/my/my_center', { user: DRIVER })
  await inside(loginDriver())
  expect(getStorage('qm_sj_user_info')).toMatchObject({ driverId: 1, fullName: '黄建军' })
  expect(getStorage('hy_user_info')).toEqual({ id: 1, type: 1 })
})

test('a workshop session has its own token, and nothing of an earlier one stays', async () => {
  const app = await openPage('pages/my/my_center', {
    user: WORKSHOP,
    storage: { sourseWxUserinfo: { id: 9 }, wx_user_info: { id: 9, token: 'old' } },
  })
  await inside(loginWx())
  expect(getStorage('wx_user_info')).toMatchObject({ id: 1, token: expect.stringContaining('workshop') })
  expect(getStorage('sourseWxUserinfo')).toBeUndefined()
  expect(authCheckWx('workorder', 'cancelorderinfo')).toBe(true)
  expect(app.text()).not.toContain('登录失效')
})

test('a session that arrives after its member has signed out is dropped', async () => {
  const app = await openPage('pages/my/my_center', { user: MANAGER })
  const release = app.hold('AppAuth/AccessToken')
  const entering = loginCompany()
  // Takes the rejection early, as it may come during `release`, before the `expect` below is
  // attached, and would then count as unhandled.
  entering.catch(() => {})
  useStore().logOut()
  await release()
  await expect(entering).rejects.toThrow()
  // The token did arrive, but the member it was meant for has left, so nothing of it may be
  // stored.
  expect(getStorage('qm_user_info')).toBeUndefined()
})

test('the chooser takes a bound driver straight on with a driver’s link, others to the binding', async () => {
  await openPage('pages/selectQmType/selectQmType?loginType=1', { user: DRIVER })
  expect(getStorage('qm_sj_user_info')).toMatchObject({ driverId: 1 })

  const unbound = await openPage('pages/selectQmType/selectQmType', { user: 1001 })
  await unbound.tap('司机端')
  // An unbound member goes to the binding without a session being tried.
  expect(unbound.sent('AppAuth')).toEqual([])
})
