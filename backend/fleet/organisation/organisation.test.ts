/*
 * Plays three scenarios through the backend's fetch, with no listening server, and gives each a
 * backend of its own. They pin down that fleet rights follow the account a member has bound, that
 * a demonstration account carries its job's rights only, and that sight is limited to the
 * companies in dataAuthority.
 */
import { expect, test } from 'vitest'
import { createBackend, type Backend } from '../../index.ts'
import { demonstrationAccounts, staff } from './staff.ts'

/** Speaks to the fleet backend as a member of the app. */
function member(backend: Backend, userId: number) {
  // Signs in once; the returned function reuses the token for its calls.
  const { access_token } = backend.signIn(userId)
  const headers = { Authorization: `Bearer ${access_token}`, 'Content-Type': 'application/json' }
  return async (path: string, body?: object) => {
    // The body alone decides the method, so a POST without fields still has to pass {}.
    const method = body ? 'POST' : 'GET'
    const request = new Request(`http://localhost${path}`, { method, headers, body: body && JSON.stringify(body) })
    return (await backend.fetch(request)).json()
  }
}
const [NEWCOMER, MANAGER] = [1005, 1002]
const rightsOf = async (call: ReturnType<typeof member>) =>
  (await call('/fleet/api/AppJobrelation/GetButton')).data.map(
    (right: { controllerName: string; actionName: string }) => `${right.controllerName}/${right.actionName}`,
  )

test('an account is bound only by who has just given its password', async () => {
  const backend = createBackend({ print: () => {} })
  const call = member(backend, NEWCOMER)
  const bind = (accountBinding: string, bindQmId: number) =>
    call('/api/app/User/BindUserAccountInfo', { accountBinding, bindQmId })

  // No password has been given yet, so binding fails. The app's own routes report through `code`,
  // where 0 is success, the fleet's through `status`, where 200 is.
  expect(await bind('linxf', 1)).toMatchObject({ code: 1 })
  expect(await call('/fleet/api/AppAuth/AccessToken', { id: 1, accountBinding: 'linxf' })).not.toHaveProperty(
    'status',
    200,
  )
  expect(await call('/fleet/api/AppAuth/BindUserChk', { phone: 'linxf', pwd: 'wrong' })).toMatchObject({ status: 500 })
  expect(await call('/fleet/api/AppAuth/BindUserChk', { phone: 'linxf', pwd: 'zv123456' })).toMatchObject({
    status: 200,
  })
  // The proof holds for one staff id: linxf is id 1, so the same name with id 2 is still turned
  // down.
  expect(await bind('linxf', 2)).toMatchObject({ code: 1 })
  expect(await bind('linxf', 1)).toMatchObject({ code: 0 })
  expect(await rightsOf(call)).toContain('AppUser/Add')

  // Undoes the binding, after which the rights are gone and the staff list answers 403.
  await bind('', 0)
  expect(await rightsOf(call)).toEqual([])
  expect(await call('/fleet/api/AppUser/QueryPageList', {})).toMatchObject({ status: 403 })
})

test('a demonstration role has the rights of its job, and no more', async () => {
  const call = member(createBackend({ print: () => {} }), NEWCOMER)
  // Index 2 is the finance account. Below, linxf is refused the same way in, as it isn't among the
  // demonstration accounts.
  await call('/fleet/api/AppAuth/AccessToken', { id: 0, accountBinding: demonstrationAccounts[2] })
  const rights = await rightsOf(call)
  expect(rights).toContain('APPContractAccounts/List')
  expect(rights).not.toContain('AppCarinfo/Add')
  expect(await call('/fleet/api/AppUser/Del', { id: 5 })).toMatchObject({ status: 403, message: '无权限访问' })
  expect(await call('/fleet/api/AppAuth/AccessToken', { id: 0, accountBinding: 'linxf' })).toMatchObject({
    status: 500,
  })
})

test('staff of one branch neither see nor change those of another', async () => {
  const backend = createBackend({ print: () => {} })
  const call = member(backend, MANAGER)
  const branch = { companyId: 1, dataAuthority: '2', dataAuthorityName: '鹏程绿运深圳分公司' }
  const sent = { password: 'abc123', jobId: '21', phone: '13912345678', fullName: '新同事', ...branch }
  expect(await call('/fleet/api/AppUser/Add', sent)).toMatchObject({ status: 200 })
  const colleague = member(backend, NEWCOMER)
  await colleague('/fleet/api/AppAuth/BindUserChk', { phone: '13912345678', pwd: 'abc123' })
  // The seed holds 25 people, so the colleague just added is id 26.
  await colleague('/api/app/User/BindUserAccountInfo', { accountBinding: '13912345678', bindQmId: 26 })
  const { data } = await colleague('/fleet/api/AppCompany/GetCompanysInfo', { pageIndex: 1, type: 2 })
  // The colleague belongs to company 1 but has dataAuthority '2', and sees only the two fleets of
  // company 2.
  expect(data.data.map((row: { parent_id: number }) => row.parent_id)).toEqual([2, 2])
  expect(backend.rows(staff)).toHaveLength(26)
})
