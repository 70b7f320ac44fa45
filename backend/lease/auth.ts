import { code, must, status } from '../replies.ts'
import { content, lease, type Install } from '../routes.ts'
import { newToken } from '../sessions.ts'
import { collection } from '../world.ts'
import { merchantPasswords, merchants, type Merchant } from './merchants.ts'

/** Merchants whose password a member has just given, and may now bind. */
const proofs = collection<{ userId: number; merchantId: number }>('userId')

const sessionFor = (merchant: Merchant) => ({ ...merchant, access_token: newToken('lease', merchant.id) })

const entry = lease(({ signedIn }) => {
  signedIn.post<{ phone: string; pwd: string }>('/api/UserCenter/BindUserChk', ({ body, user, rows, remove, find }) => {
    const found = rows(merchants).find(({ phone }) => phone === body.phone)
    must(found && find(merchantPasswords, found.id)?.password === body.pwd, '账号或密码错误')
    remove(proofs, proof => proof.userId === user.id)
    rows(proofs).push({ userId: user.id, merchantId: found.id })
    return status.ok(sessionFor(found))
  })
  signedIn.post<{ id: number }>('/api/UserCenter/AccessToken', ({ body, user, find }) => {
    const bound = find(merchants, user.bindzlid)
    must(bound && bound.id === Number(body.id), '商家账号绑定已失效，请重新绑定')
    return status.ok(sessionFor(bound))
  })
})

/** The content backend keeps the binding, and takes only whom the lease store has confirmed for this member. */
const binding = content(({ signedIn }) => {
  signedIn.post<{ bindzlid: number }>('/api/app/User/BindZlId', ({ body, user, find, remove }) => {
    const bindzlid = Number(body.bindzlid) || 0
    const proof = find(proofs, user.id)
    if (bindzlid && proof?.merchantId !== bindzlid) return code.refuse('请先验证商家账号和密码')
    remove(proofs, each => each === proof)
    user.bindzlid = bindzlid
    return code.ok(1, bindzlid ? '绑定成功' : '解绑成功')
  })
})

const install: Install = server => {
  entry(server)
  binding(server)
}
export default install
