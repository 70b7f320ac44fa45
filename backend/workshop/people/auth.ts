/*
 * Lets a signed-in member bind a workshop account, get a session for it, and move between the
 * shops of a company. Binding takes two steps: the workshop side checks the password and notes a
 * proof, then the content side accepts the binding only if it matches that proof. After that the
 * member's own record holds the binding, and a session can be had from it without the password.
 * `proofs` is the state that the two sides share.
 */
import { code, must, status } from '../../replies.ts'
import { content, workshop, type Install } from '../../routes.ts'
import { newToken } from '../../sessions.ts'
import { collection, type World } from '../../world.ts'
import { workshopAccounts, workshopCompanies, workshopPasswords, type WorkshopAccount } from './accounts.ts'
import { desk, rightsOf } from '../desk.ts'

/** Accounts whose password a member has just given, and may now bind. */
const proofs = collection<{ userId: number; accountId: number; account: string }>('userId')

/**
 * Passwords live in a collection of their own, so spreading the account doesn't bring one along.
 */
const sessionFor = (account: WorkshopAccount) => ({ ...account, token: newToken('workshop', account.id) })

const entry = workshop(({ signedIn }) => {
  signedIn.post<{ phone: string; pwd: string }>('/api/Auth/BindUserChk', ({ body, user, rows, remove, find }) => {
    const found = rows(workshopAccounts).find(({ account }) => account === body.phone)
    // An unknown account and a wrong password get the same answer.
    must(found && find(workshopPasswords, found.id)?.password === body.pwd, '账号或密码错误')
    // A member has one proof at most, so a newer check replaces the older.
    remove(proofs, proof => proof.userId === user.id)
    rows(proofs).push({ userId: user.id, accountId: found.id, account: found.account })
    return status.ok(sessionFor(found))
  })

  signedIn.post<{ id: number; accountBinding: string }>('/api/Auth/AccessToken2', ({ body, user, find }) => {
    const bound = find(workshopAccounts, user.bindWXId)
    // Both the id and the account name must agree with the member's record, so a changed or
    // dissolved binding no longer gives a session.
    const isTheirs = bound && bound.id === body.id && user.wxAccountBinding === body.accountBinding
    must(isTheirs, '维修系统账号绑定已失效，请重新绑定')
    return status.ok(sessionFor(bound))
  })
})

/** A company with its shops, from wherever in it one looks. */
const shopsOf = ({ rows, find }: World, { companyId }: WorkshopAccount) => {
  // A `parentId` of 0 means the company is itself the top. Shop 2 leads to 1 and so to companies
  // 1, 2 and 3, while company 4 finds itself alone.
  const top = find(workshopCompanies, companyId)!.parentId || companyId
  return rows(workshopCompanies).filter(({ id, parentId }) => id === top || parentId === top)
}

const accounts = desk(({ get, post }) => {
  get('/api/AppJobrelation/GetButton', ({ me }) => status.ok(rightsOf(me)))

  post('/api/CommonApp/GetCompanyLevelS', call =>
    status.ok(shopsOf(call, call.me).map(({ id, name }) => ({ id, name }))),
  )

  get('/api/User/changeAccount', call => {
    const { me, query, rows } = call
    // Query values arrive as text, hence `Number`.
    must(me.accountType === 1 && Number(query.userid) === me.id, '只有主账号可以切换门店')
    const shop = shopsOf(call, me).find(({ id }) => id === Number(query.stopId))
    must(shop, '没有这个门店')
    // The session goes to the first owner or manager of the chosen shop, not to the caller's own
    // account.
    const head = rows(workshopAccounts).find(each => each.companyId === shop.id && /老板|店长/.test(each.jobName))
    must(head, '该门店还没有账号')
    const { id: uid, token: access_token, ...told } = sessionFor(head)
    return status.ok({ ...told, uid, access_token })
  })
})

/** The content backend keeps the binding, and takes only what the workshop backend has confirmed for this member. */
const binding = content(({ signedIn }) => {
  signedIn.post<{ wxAccountBinding: string; bindWXId: number | string }>(
    '/api/app/User/AddWXAccountBinding',
    ({ body, user, find, remove }) => {
      // 0, and whatever isn't a number, means unbinding, which needs no proof.
      const bindWXId = Number(body.bindWXId) || 0
      const proof = find(proofs, user.id)
      const isProved = proof?.accountId === bindWXId && proof.account === body.wxAccountBinding
      if (bindWXId && !isProved) return code.refuse('请先验证维修系统的账号和密码')
      // A proof serves once; binding again takes a new check of the password.
      remove(proofs, each => each === proof)
      Object.assign(user, { bindWXId, wxAccountBinding: bindWXId ? body.wxAccountBinding : '' })
      return code.ok(1, bindWXId ? '绑定成功' : '解绑成功')
    },
  )
})

const install: Install = server => {
  entry(server)
  accounts(server)
  binding(server)
}
export default install
