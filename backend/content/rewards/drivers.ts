/*
 * Takes the sign-ups of drivers for two partners and keeps them in a collection for each. A
 * handler refuses at the first check that fails; otherwise it stores the whole body under a new
 * id.
 */
import type { DeliverySignUp, FreightSignUp } from '$ajax/crm'
import { isPhone } from '../../../src/utils/text.ts'
import { knowsDriver } from '../../partners/freight.ts'
import { ok, refuse } from '../../replies.ts'
import { content } from '../../routes.ts'
import { collection } from '../../world.ts'

/** Drivers who have signed up with partners. */
export const freightSignUps = collection<FreightSignUp & { id: number }>('id')
export const deliverySignUps = collection<DeliverySignUp & { id: number }>('id')

export default content(({ post }) => {
  post<FreightSignUp>('/api/crm/Company/AddDiverParty', world => {
    const { body, add } = world
    if (!isPhone(body.contactMobile) || !body.username) return refuse('请填写姓名和手机号')
    if (!body.contactCityId || !body.contactCityName || !body.userCityId || !body.userCityName)
      return refuse('请选择城市')
    if (!['租车', '购车'].includes(body.obtainType) || body.channel !== '快狗打车') return refuse('报名信息不正确')
    // The code is looked at last, so a form with gaps is told about those first.
    if (!knowsDriver(world, body)) return refuse('验证码错误或已过期')
    // `id` follows the spread so that an `id` sent in the body can't replace the new one.
    add(freightSignUps, id => ({ ...body, id }))
    return ok(1, '提交成功，顾问会尽快联系您')
  })
  post<DeliverySignUp>('/api/crm/Company/AddKL', ({ body, add }) => {
    if (!body.name || !isPhone(body.driverPhone) || !body.smsCode) return refuse('请填写完整的报名信息')
    add(deliverySignUps, id => ({ ...body, id }))
    return ok(1)
  })
})
