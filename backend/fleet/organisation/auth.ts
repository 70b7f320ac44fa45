/*
 * Ties a member of the app to a staff account and lets a session act as one. Binding takes two
 * calls in order: the first checks the password and leaves a proof, the second uses up that proof
 * and writes the binding onto the user. Opening an account afterwards only decides as whom the
 * session's token acts, through `actAs`. Both groups of routes share `proofs`, so they have to be
 * installed on the same world.
 */
import type { StaffMember } from '../../../src/qm/api/staff.ts'
import { code, status } from '../../replies.ts'
import { content, fleet, type Install } from '../../routes.ts'
import { collection, type World } from '../../world.ts'
import { actAs, rightsOf, staffOf } from './desk.ts'
import { dictionary } from './dictionary.ts'
import { demonstrationAccounts, staff, staffPasswords } from './staff.ts'

/** Accounts whose password a member has just given, and may now bind. */
const proofs = collection<{ userId: number; staffId: number; account: string }>('userId')

/**
 * Either the user name or the phone number will do. Staff with status 3 are passed over, so their
 * accounts can be neither proved nor tried.
 */
const named = ({ rows }: World, account: string): StaffMember | undefined =>
  rows(staff).find(each => each.status !== 3 && [each.userName, each.phone].includes(account))

/** Somebody's own session brings the password of the traffic platform along: no phone may keep that. */
const opened = ({ find }: World, me: StaffMember) => ({
  ...me,
  jgPassword: find(staffPasswords, me.id)?.jgPassword || undefined,
})

const calls = fleet(({ post, signedIn }) => {
  signedIn.post<{ phone: string; pwd: string }>('/api/AppAuth/BindUserChk', world => {
    const { body, user, rows, remove, find } = world
    const found = named(world, body.phone?.trim())
    if (!found || find(staffPasswords, found.id)?.password !== body.pwd) return status.refuse('账号或密码错误')
    // A member holds one proof at a time: checking a second account cancels the first, and the
    // lookup by `userId` stays unambiguous.
    remove(proofs, proof => proof.userId === user.id)
    rows(proofs).push({ userId: user.id, staffId: found.id, account: body.phone })
    return status.ok(opened(world, found))
  })

  // Opens the account that the member has really bound, or one of those that anybody may try.
  signedIn.post<{ id: number; accountBinding: string }>('/api/AppAuth/AccessToken', world => {
    const { id, accountBinding } = world.body
    // Only a request without an id gets here. The role is noted for this token alone, and the
    // member's own binding stays as it was.
    if (!id && demonstrationAccounts.includes(accountBinding)) {
      const role = named(world, accountBinding)!
      actAs(world, world.request, role.id)
      return status.ok(role)
    }
    // Id and account must both match what is stored on the user, so a binding changed since then
    // is refused.
    const isTheirs = world.user.bindQmId === id && world.user.accountBinding === accountBinding
    const bound = isTheirs ? world.find(staff, id) : undefined
    if (!bound || bound.status === 3) return status.refuse('企业账号绑定已失效，请重新绑定')
    // Without a staff id this only drops a role entered earlier, after which `staffOf` falls back
    // to the user's `bindQmId`.
    actAs(world, world.request)
    return status.ok(opened(world, bound))
  })

  // A member without a usable account gets an empty list instead of a refusal.
  signedIn.get('/api/AppJobrelation/GetButton', call => {
    const me = staffOf(call, call.user, call.request)
    return status.ok(me ? rightsOf(call, me) : [])
  })

  post('/api/AppCommon/QueryCategoryDetailList', ({ rows, page }) =>
    status.ok({ data: page(rows(dictionary)), count: rows(dictionary).length }),
  )
})

/** The content backend keeps the binding, and takes only what the fleet backend has confirmed for this member. */
const binding = content(({ signedIn }) => {
  signedIn.post<{ accountBinding: string; bindQmId: number | string }>(
    '/api/app/User/BindUserAccountInfo',
    ({ body, user, rows, remove, find, request, ...world }) => {
      const staffId = Number(body.bindQmId)
      const call = { ...world, rows, remove, find }
      // An id of 0 unbinds. The role goes too, or the token would keep acting as the account it
      // had entered.
      if (!staffId) {
        Object.assign(user, { accountBinding: '', bindQmId: 0, dAccount: '', dName: '' })
        actAs(call, request)
        return code.ok(1, '解绑成功')
      }
      const proof = rows(proofs).find(each => each.userId === user.id)
      // The account is compared exactly as it was typed for the password check, spaces included.
      if (proof?.staffId !== staffId || proof.account !== body.accountBinding)
        return code.refuse('请先验证企业账号和密码')
      // A proof serves for one binding; binding again takes the password again.
      remove(proofs, each => each === proof)
      const { companyName } = find(staff, staffId)!
      const { accountBinding } = body
      Object.assign(user, { accountBinding, bindQmId: staffId, dAccount: accountBinding, dName: companyName })
      actAs(call, request)
      return code.ok(1, '绑定成功')
    },
  )
})

const install: Install = server => {
  calls(server)
  binding(server)
}
export default install
