/*
 * Checks the colours of states and with them the order of the patterns: 未到期 has to turn green
 * before the red pattern finds 到期 in it.
 */
import { expect, test } from 'vitest'
import { toneOf } from './states'

test.each([
  ['blue', '待完工 执行中 处理中 结算中 维修中 施工中 派送中 申请中 已派工 已施工 已接单 已发布 订单派送中 月租'],
  [
    'green',
    '已完成 完成 完工 己完工 已处理 已支付 已收款 收讫 已入库 质检通过 正常 未到期 已租 押金已退 派送完成 付款完成 收款完成 订单已送达',
  ],
  ['orange', '未执行 未完成 未处理 待处理 事故待确认 未支付 待质检 部分入库 未租 停运'],
  ['red', '已驳回 质检反驳 逾期 已到期 异常 中断 坏账'],
  ['grey', '已终止 已取消 取消订单 停用 已退车 已售 已处置 不需回访 粤BD90917 京A12345'],
])('%s: %s', (tone, states) => {
  expect(states.split(' ').filter(state => toneOf(state) !== tone)).toEqual([])
})
