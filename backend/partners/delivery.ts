/*
 * Plays the partner's side of a driver's sign-up: one route sends a six-digit code to a phone, one
 * lists a city's districts, and secondPage trades the code for a row in deliveryDrivers. The code
 * has to be sent first, because secondPage looks for one stored under the same NAME and phone.
 */
import type { DeliverySignUp } from '$ajax/crm'
import { cities } from '../catalogue/cities.ts'
import { banner } from '../pictures/signs.ts'
import { sendDrawing } from '../pictures/svg.ts'
import { content } from '../routes.ts'
import { collection } from '../world.ts'
import { guardToken, sendPartnerCode, usePartnerCode } from './codes.ts'

const NAME = '生鲜配送'
/** whom the partner has accepted */
export const deliveryDrivers = collection<DeliverySignUp & { id: number }>('id')

const ok = (data: unknown = null, message = '成功') => ({ code: 200, message, data })
const refuse = (message: string) => ({ code: 500, message, data: null })

/** The partner who hires drivers to supply restaurants. */
export default content(({ get, post }) => {
  const root = '/partner/delivery'
  const path = `${root}/transportapp/open/activity`
  get(`${root}/banner.png`, () =>
    sendDrawing(banner('高薪招聘生鲜配送司机', '自带车优先，按趟结算', '22', 320, '马上报名')),
  )

  get(`${path}/r/authorize`, world => {
    guardToken(world)
    return sendPartnerCode(world, NAME, world.query.driverPhone ?? '', 6)
      ? ok(null, '验证码已发送')
      : refuse('手机号格式不正确')
  })
  get(`${path}/r/countyListByCityId`, ({ query, find }) => {
    const { districts = [] } = find(cities, query.cityId) ?? {}
    // A district's id is the city's id plus its place counted from 1, so city 100 gives 101, 102
    // and on. An unknown city gives an empty list, not a refusal.
    return ok({
      countyList: districts.map((countyName, index) => ({ countyId: Number(query.cityId) + index + 1, countyName })),
    })
  })
  post<DeliverySignUp>(`${path}/w/secondPage`, world => {
    guardToken(world)
    const { body, rows, add, request } = world
    if (!request.headers.get('uuid')) return refuse('非法请求')
    if (rows(deliveryDrivers).some(({ driverPhone }) => driverPhone === body.driverPhone))
      return refuse('该手机号已报名，请勿重复提交')
    // A match uses the code up, so the checks that don't need it come first.
    if (!usePartnerCode(world, NAME, body.driverPhone, body.smsCode)) return refuse('验证码错误')
    add(deliveryDrivers, id => ({ ...body, id }))
    return ok()
  })
})
