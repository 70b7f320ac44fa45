/*
 * Takes the application of a repair shop and adds it to the catalogue unapproved, with no brands,
 * services or photos. The checks run from missing fields to the phone number and the facilities,
 * and the first that fails gives the reply. Approval later flips `approved` on the row added here.
 */
import type { ShopSignUp } from '$ajax/maintain'
import { isPhone } from '../../../src/utils/text.ts'
import { cities } from '../../catalogue/cities.ts'
import { facilities, repairShops } from '../../catalogue/repairShops.ts'
import { ok, refuse } from '../../replies.ts'
import { content } from '../../routes.ts'

export default content(({ post }) => {
  /** Whoever signs up needs no account of the app. The password is for the shops' own site, which isn't here. */
  post<ShopSignUp>('/api/Maintainer/AddShopInfo', ({ rows, add, whenApproved, body }) => {
    const { logo, name, openTime, account, password, contacts, tel, profiles, address } = body
    // `account` is missing from this check because `isPhone` judges it next. The password must be
    // there but isn't put into the row.
    if (![logo, name, openTime, password, contacts, tel, profiles, address].every(Boolean))
      return refuse('请完善门店信息')
    if (!isPhone(account)) return refuse('手机号有误')
    if (rows(repairShops).some(shop => shop.account === account)) return refuse('该手机号已注册')
    // Codes count from 1: "1,3" means `facilities[0]` and `facilities[2]`. Without any, the split
    // gives [''], which leads to index -1 and a refusal.
    const codes = (body.facilities ?? '').split(',')
    if (!codes.every(each => facilities[Number(each) - 1])) return refuse('请选择店铺设施')
    const city = rows(cities).find(({ cityName }) => address.includes(cityName.replace('市', '')))
    const shop = add(repairShops, maintainerId => ({
      ...{ maintainerId, logo, name, openTime, account, contacts, tel, profiles, address },
      facilities: codes.map(each => facilities[Number(each) - 1]).join(),
      // BD-09 lies so far beside the city's own position
      latitude: city ? city.latitude + 0.006 : 0,
      longitude: city ? city.longitude + 0.0065 : 0,
      isMember: 0,
      brandIds: [],
      services: [],
      photos: [],
      hits: 0,
      approved: false,
    }))
    whenApproved(() => (shop.approved = true))
    return ok(1, '提交成功')
  })
})
