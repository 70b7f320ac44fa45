/*
 * Binds a signed-in member to the driver whose phone they can prove. A code is sent to the phone,
 * driverSeachBind checks it and stores a proof with the drivers found, AccessDiriverToken opens
 * one of them, and BindQmDriverId keeps the choice on the user. The proof is what the two backends
 * share: the fleet calls write it, and the binding uses it up.
 */
import type { DriverCompany } from '../../../src/qm/api/session.ts'
import { decryptDES } from '../../../src/utils/cipher.ts'
import { isPhone } from '../../../src/utils/text.ts'
import { knowsCode, sendCode, smsCodes } from '../../content/account.ts'
import { code, status } from '../../replies.ts'
import { content, fleet, type Install } from '../../routes.ts'
import type { World } from '../../world.ts'
import { customers, type CustomerRow } from '../contracts/customers.ts'
import { companies, fleets } from '../organisation/companies.ts'
import { proofs } from './members.ts'

/**
 * A customer's companyId names a fleet, and the company is that fleet's parent.
 */
const companyName = ({ find }: World, { companyId }: CustomerRow) =>
  find(companies, find(fleets, companyId)?.parent_id)?.name ?? ''

const calls = fleet(({ signedIn }) => {
  signedIn.post<{ tel: string }>('/api/AppAuth/SendCodeNew', world => {
    const tel = decryptDES(world.body.tel, 'yzm')
    if (!isPhone(tel)) return status.refuse('请输入正确的手机号')
    sendCode(world, tel)
    return status.ok(1, '验证码已发送')
  })

  // The code is sent again when the driver has chosen their company: it ends with the binding.
  signedIn.post<{ phone: string; code: string }>('/api/AppAuth/driverSeachBind', world => {
    const { body, user, rows, remove } = world
    const { phone } = body
    // The old proof goes before the code is checked, so a failed search also takes away what an
    // earlier one had proved.
    remove(proofs, proof => proof.userId === user.id)
    if (!knowsCode(world, phone, body.code)) return status.refuse('验证码错误或已过期')
    // One phone can belong to several drivers in different companies, and the proof covers them
    // all.
    const found = rows(customers).filter(row => row.driverType === 1 && row.phone === phone)
    if (!found.length) return status.refuse('没有找到该手机号的租车记录，请使用租车时登记的手机号')
    rows(proofs).push({ userId: user.id, phone, driverIds: found.map(({ id }) => id) })
    return status.ok(found.map((row): DriverCompany => ({ driverId: row.id, companyName: companyName(world, row) })))
  })

  signedIn.post<{ driverId: number }>('/api/AppAuth/AccessDiriverToken', world => {
    const { body, user, find } = world
    const driverId = Number(body.driverId)
    // 0 stands for no binding, so it must not match a user who is bound to nobody.
    const isBound = driverId > 0 && user.bindQmDriverId === driverId
    if (!isBound && !find(proofs, user.id)?.driverIds.includes(driverId))
      return status.refuse('司机身份未验证或绑定已失效，请重新绑定')
    const driver = find(customers, driverId)!
    const { id, fullName, phone } = driver
    return status.ok({ id, driverId: id, fullName, tel: phone, companyName: companyName(world, driver) })
  })
})

/** The content backend keeps the binding, and takes only whom the fleet backend has found for this member. */
const binding = content(({ signedIn }) => {
  signedIn.post<{ bindQmDriverId: number | string }>('/api/app/User/BindQmDriverId', ({ body, user, find, remove }) => {
    // 0, or anything that isn't a number, releases the member.
    const driverId = Number(body.bindQmDriverId) || 0
    const proof = find(proofs, user.id)
    // Releasing and binding the same driver again need no proof; any other driver does.
    if (driverId && driverId !== user.bindQmDriverId && !proof?.driverIds.includes(driverId))
      return code.refuse('请先用租车人手机号验证')
    user.bindQmDriverId = driverId
    // A proof serves one binding, and a release drops it too. The code goes only when a proof was
    // there to name its phone.
    remove(proofs, each => each === proof)
    if (driverId && proof) remove(smsCodes, each => each.tel === proof.phone)
    return code.ok(1, driverId ? '绑定成功' : '解绑成功')
  })
})

const install: Install = server => {
  calls(server)
  binding(server)
}
export default install
