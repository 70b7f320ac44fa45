/*
 * Follows the money of two orders from the bill to the backend's record. The first journey splits
 * one bill over three ways of paying and repays part of the credit, with the customer's credit
 * limit as a running check. The second has two phones act on the same order, where the one that
 * comes late must be refused without changing what was paid.
 */
import { orders } from '../../backend/workshop/orders/orders.ts'
import { journey } from '../journey.ts'

const BILL = 'maintenance/pages/workOrder/statementWorkOrder'

journey(
  'a bill of 300.30: in cash, by transfer and on credit; 40 are repaid, 60 stay open',
  { as: 'workshop', at: `${BILL}?id=5` },
  async phone => {
    await phone.sees('可挂账：19122元')
    await phone.tap('去收款')
    await phone.type('收款金额', '100')
    await phone.tap('现金')
    await phone.tap('添加账号/方式')
    // There are two payment rows by now, and the new one is the last. 300.30 less 100 in cash and
    // 100.30 by transfer leaves 100 for credit.
    await phone.page.getByLabel('收款金额').last().fill('100.3')
    await phone.page.getByText('银行转账').last().tap()
    await phone.sees('剩余待收100元')
    await phone.tap('挂账')
    await phone.sees('鹏程绿运车队')
    await phone.type('收款金额', '100')
    await phone.tap('确定')
    await phone.sees('挂账金额')
    await phone.reload() // the phone has ended the app meanwhile
    await phone.sees('确认收款')
    await phone.shot('split')
    await phone.tap('确认收款')
    await phone.sees('3秒后自动回到首页')
    await phone.back()
    await phone.isAt(BILL)
    await phone.sees('撤销收款')
    await phone.lacks('去收款')
    // The credit of 100 lowers the limit from 19122 to 19022, and the 40 repaid later raise it to
    // 19062.
    await phone.sees('可挂账：19022元')

    await phone.open('maintenance/pages/financialowe/financialowe')
    await phone.tap('￥100')
    await phone.type('本次核销', '40')
    await phone.type('收款金额', '40')
    await phone.tap('微信')
    await phone.tap('确认收款')
    await phone.isAt('maintenance/pages/financialowe/financialowe')
    await phone.tap('￥100')
    await phone.sees(/已核销金额\s*40元\s*待核销金额\s*60元/)
    await phone.open(`${BILL}?id=5`)
    await phone.sees('可挂账：19062元')
  },
)

journey('two colleagues settle and pay one order', { as: 'workshop', at: `${BILL}?id=4` }, async phone => {
  const other = await phone.colleague({ as: 'workshop 财务', at: `${BILL}?id=4` })
  await other.sees('结单收款')
  await phone.tap('整单优惠')
  await phone.page.locator('.sheet input').fill('3')
  await phone.tap('.sheet__foot button')
  await phone.sees(/待收：\s*￥990/)
  await phone.tap('结单收款')
  await phone.sees('￥990')

  await other.tap('结单收款')
  await other.sees('这条记录已不能修改')
  await other.tap('去收款')
  // Both choose their way of paying before either confirms, so the second confirms a bill that has
  // been paid meanwhile.
  for (const one of [phone, other]) await one.tap('现金')
  await phone.tap('确认收款')
  await phone.sees('收款成功')
  await other.tap('确认收款')
  await other.sees('工单已收款')
  await other.lacks('确认收款')
  // The screens could look right over a double payment, so the record itself must hold a single
  // entry and the settled 990.
  const { payInfo, jdinfo } = phone.backend.find(orders, 4)!
  if (payInfo?.skUserId !== 1 || payInfo.info?.length !== 1 || jdinfo?.ssPrice !== 990)
    throw new Error(`paid as ${JSON.stringify(payInfo)}`)
})
