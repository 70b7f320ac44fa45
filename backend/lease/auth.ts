/*
 * Binds members to merchant accounts and lets companies become merchants. A password check leaves
 * a proof for the member, the content backend accepts a binding only against that proof, and from
 * then on a lease session can be had from the binding without the password. The proofs are the
 * only state that the two backends share here, so the check must come before the binding.
 */
import { decryptDES } from '../../src/utils/cipher.ts'
import { isPhone } from '../../src/utils/text.ts'
import { demoPassword } from '../catalogue/users.ts'
import { sendCode, useCode } from '../content/account.ts'
import { code, must, status } from '../replies.ts'
import { content, lease, type Install } from '../routes.ts'
import { newToken } from '../sessions.ts'
import { collection } from '../world.ts'
import { merchantPasswords, merchants, type Merchant } from './merchants.ts'
import { stores } from './stores.ts'

type Application = Record<'name' | 'liaisonMan' | 'liaisonPhone' | 'address' | 'img' | 'code', string>

/** Merchants whose password a member has just given, and may now bind. */
const proofs = collection<{ userId: number; merchantId: number }>('userId')

/**
 * Passwords live in a collection of their own, so spreading the merchant doesn't send one along.
 */
const sessionFor = (merchant: Merchant) => ({ ...merchant, access_token: newToken('lease', merchant.id) })

const entry = lease(({ signedIn }) => {
  signedIn.post<{ phone: string; pwd: string }>('/api/UserCenter/BindUserChk', ({ body, user, rows, remove, find }) => {
    const found = rows(merchants).find(({ phone }) => phone === body.phone)
    must(found && find(merchantPasswords, found.id)?.password === body.pwd, '账号或密码错误')
    // A member has at most one proof: checking a second merchant drops the first before the new
    // one is pushed.
    remove(proofs, proof => proof.userId === user.id)
    rows(proofs).push({ userId: user.id, merchantId: found.id })
    return status.ok(sessionFor(found))
  })
  signedIn.post<{ id: number }>('/api/UserCenter/AccessToken', ({ body, user, find }) => {
    const bound = find(merchants, user.bindzlid)
    // The id sent must be the merchant bound to this member, so naming another one opens no
    // session.
    must(bound && bound.id === Number(body.id), '商家账号绑定已失效，请重新绑定')
    return status.ok(sessionFor(bound))
  })
})

/** How a company becomes a merchant. */
const application = lease(({ signedIn }) => {
  signedIn.post<{ tel: string }>('/api/AppCompany/SendCodeNew', world => {
    const tel = decryptDES(world.body.tel, 'yzm')
    must(isPhone(tel), '请输入正确的手机号')
    sendCode(world, tel)
    return status.ok(1, '验证码已发送')
  })

  signedIn.post<Application>('/api/AppCompany/Register', world => {
    const { body, rows, add, whenApproved } = world
    const [companyName, fullName, address, phone] = [body.name, body.liaisonMan, body.address, body.liaisonPhone]
    must(companyName?.trim() && fullName?.trim() && address?.trim() && body.img, '请完善企业信息')
    must(!rows(merchants).some(merchant => merchant.companyName === companyName), '该企业已入驻')
    must(!rows(merchants).some(merchant => merchant.phone === phone), '该手机号已有商家账号，请直接绑定')
    must(useCode(world, phone, body.code), '验证码错误或已过期')
    let isMerchant = false
    // The flag is true only if this callback has already run when the reply is built. Then the
    // reply tells the starting password; otherwise it says that the application was submitted.
    whenApproved(() => {
      // The merchant comes first, because the password and the head store both hang on its new id.
      const { id } = add(merchants, next => ({ id: next, phone, fullName, companyName, type: 1 }))
      rows(merchantPasswords).push({ merchantId: id, password: demoPassword })
      add(stores, storeId => ({
        ...{ id: storeId, companyId: id, isHead: true, name: companyName, linkMan: fullName, tel: phone, address },
        ...{ areaID: 0, logoPath: '', profile: '', salesTel: '', pic: [], latitude: 0, longitude: 0, closed: false },
      }))
      isMerchant = true
    })
    return status.ok(1, isMerchant ? `入驻成功，请绑定商家账号，初始密码${demoPassword}` : '已提交审核')
  })
})

/** The content backend keeps the binding, and takes only whom the lease store has confirmed for this member. */
const binding = content(({ signedIn }) => {
  signedIn.post<{ bindzlid: number }>('/api/app/User/BindZlId', ({ body, user, find, remove }) => {
    const bindzlid = Number(body.bindzlid) || 0
    const proof = find(proofs, user.id)
    // Binding needs a proof for exactly this merchant. An id of 0, or none, unbinds and needs no
    // proof.
    if (bindzlid && proof?.merchantId !== bindzlid) return code.refuse('请先验证商家账号和密码')
    // A proof serves once; binding again after unbinding takes a new password check.
    remove(proofs, each => each === proof)
    user.bindzlid = bindzlid
    return code.ok(1, bindzlid ? '绑定成功' : '解绑成功')
  })
})

const install: Install = server => {
  entry(server)
  application(server)
  binding(server)
}
export default install
