/*
 * Numbers the category names of three kinds of content and serves one list by name; an unknown
 * name gets an empty list.
 */
import type { Category } from '$ajax/coupons'
import { ok } from '../replies.ts'
import { content } from '../routes.ts'

/**
 * Ids follow the order of the words, 501 to 505 in the first list, so inserting a name renumbers
 * those after it.
 */
const listed = (first: number, names: string): Category[] =>
  names.split(' ').map((categoryDname, index) => ({ categoryDid: first + index, categoryDname }))

/** by what they are of */
export const categories = {
  T_CouponInfo: listed(501, '保养维修 洗车美容 轮胎配件 充电补能 购车优惠'),
  T_OperatorActivities: listed(801, '购车优惠 金融方案 置换补贴 洗车优惠 保养维修'),
  T_DriverRecruitment: listed(
    701,
    '五险一金 包吃包住 月结准时 提供车辆 自带车优先 新手可带 月休四天 夜班补贴 长期稳定',
  ),
}

export default content(({ get }) => {
  get('/api/Circle/GetDynamicType', ({ query }) => ok(categories[query.categoryname as keyof typeof categories] ?? []))
})
