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
    if (!knowsDriver(world, body)) return refuse('验证码错误或已过期')
    add(freightSignUps, id => ({ ...body, id }))
    return ok(1, '提交成功，顾问会尽快联系您')
  })
  post<DeliverySignUp>('/api/crm/Company/AddKL', ({ body, add }) => {
    add(deliverySignUps, id => ({ ...body, id }))
    return ok(1)
  })
})
