import { expect, test } from 'vitest'
import { openPage } from '#tests/openPage'

test('what the shop paid itself is found by its number, and shown with the parts of its labour', async () => {
  const app = await openPage('maintenance/pages/expenseOrder/expenseOrder', { as: 'workshop' })
  expect(app.text()).toMatch(/找到7条内容 粤BDA1433 .* ￥288 开单时间：\S+ \S+ .* 项目\(1\)：前刹车片更换/)
  await app.tap('筛选')
  await app.type('请输入报销单号/工单号', '0956')
  await app.tap('确定')
  expect(app.sent('ExpenseOrder/QueryPageList').at(-1)!.body).toMatchObject({ expenseNo: '0956', workOrderId: null })
  await app.tap('.record-card')
  expect(app.text()).toMatch(/单号：BX\w+0956 .* 减速器油更换 .* 减速器油 单价 ￥\S+ 数量 2 .*其他信息/s)
  await app.tap('其他信息')
  expect(app.text()).toMatch(/出车报告 一切正常 备注 老客户答谢/)
})

test('an expense order that isn’t there', async () => {
  const app = await openPage('maintenance/pages/expenseOrder/Detail?id=1', { as: 'workshop' })
  expect(app.text()).toContain('工单不存在')
})
