/*
 * Runs a whole working day through one order, with a phone for each job and one backend beneath
 * them. The owner's figures and the stock of one part are read before and after, and everything in
 * between has to explain the difference. Each colleague picks up what the one before has finished,
 * so no step can move ahead of another.
 */
import { expect } from 'vitest'
import { journey } from '../journey.ts'
import type { Phone } from '../phone.ts'

const HOME = 'maintenance/pages/home/home'
const ORDER = 'maintenance/pages/workOrder/add'
const PLATE = '粤BDH5894'

/** What the shop has made and taken in today. */
async function figures(owner: Phone): Promise<number[]> {
  await owner.open('maintenance/pages/index/index')
  // Waits for a figure that does not begin with 0, so that the numbers are not read before they
  // have loaded.
  await owner.sees(/总产值\(元\)\s*[1-9]/)
  return (await owner.page.locator('.page dd').allInnerTexts()).map(Number)
}
/**
 * Searches for the part and reads its stock from the card: the first number followed by a space
 * and a unit, so "12 个" gives 12. The name must lead to exactly one part, and a card without such
 * a number makes this throw.
 */
async function left(owner: Phone, part: string): Promise<number> {
  await owner.open('maintenance/pages/stockinfo/stockinfo')
  await owner.type('配件名称/编号/品牌/零件号', part)
  await owner.sees('找到1条内容')
  return parseFloat(
    await owner.page
      .locator('.record-card', { hasText: part })
      .innerText()
      .then(text => text.match(/(\d+) \S/)![1]!),
  )
}

journey('six colleagues, one car, from its booking to what its owner still owes', { as: 'workshop' }, async owner => {
  const colleague = (job: string, user: number) => owner.colleague({ as: `workshop ${job}`, user, at: HOME })
  // The shop is not empty at the start, so these serve as the base for the comparison at the end.
  const [made = 0, cars = 0] = await figures(owner)
  const filters = await left(owner, '空调滤芯')

  const reception = await colleague('接车员', 1001)
  await reception.tap('预约记录')
  await reception.tap(PLATE)
  await reception.tap('开单')
  await reception.tap('综合单')
  await reception.isAt(ORDER)
  // The sum to remember: finance finds the order by its 521 later on.
  await reception.sees(/待收：\s*￥521/)
  await reception.tap('保存')
  await reception.sees('已开单')
  await reception.open(HOME)
  await reception.tap('派工任务')
  await reception.tap('批量派工')
  await reception.tap('郭志军')
  await reception.tap('确定(1)')
  await reception.lacks(PLATE)

  const builder = await colleague('施工员', 1002)
  await builder.tap('施工任务')
  await builder.tap(PLATE)
  await builder.tap('批量开工')
  await builder.sees('待完工')
  await builder.tap('批量完工')
  await builder.sees('待质检')

  const inspector = await colleague('质检员', 1003)
  await inspector.tap('质检任务')
  await inspector.tap('3项待质检')
  await inspector.sees(PLATE)
  await inspector.tap('批量通过')
  await inspector.lacks('待质检')

  const store = await colleague('仓管', 1005)
  await store.tap('配料管理')
  await store.tap(/减速器油/)
  await store.tap('空调滤芯')
  await store.tap('减速器油')
  // Two parts were ticked, the filter and the oil, hence the 2.
  await store.tap('去领料(2)')
  await store.tap('领料出库')
  await store.sees('已领完')

  await reception.open(HOME)
  await reception.tap('工单记录')
  await reception.tap(PLATE)
  await reception.tap('更多')
  await reception.tap('完工')
  await reception.sees('去收款')

  const finance = await colleague('财务', 1006)
  await finance.tap('服务收款')
  await finance.tap('￥521')
  await finance.tap('整单优惠')
  // 521 less a discount of 21 leaves 500, paid as 300 in cash and 200 on credit. Of the credit 50
  // are repaid, so 150 stay open.
  await finance.page.locator('.sheet input').fill('21')
  await finance.tap('.sheet__foot button')
  await finance.sees(/待收：\s*￥500/)
  await finance.tap('结单收款')
  await finance.type('收款金额', '300')
  await finance.tap('现金')
  await finance.tap('挂账')
  await finance.sees('剩余挂账额度')
  await finance.type('收款金额', '200')
  await finance.tap('确定')
  await finance.tap('确认收款')
  await finance.tap('返回首页')
  await finance.tap('挂账明细')
  await finance.tap('￥200')
  await finance.type('本次核销', '50')
  await finance.type('收款金额', '50')
  await finance.tap('微信')
  await finance.tap('确认收款')
  await finance.tap('￥200')
  await finance.sees(/待核销金额\s*150元/)

  // The day's takings grow by the full 500, with the credit included, and the cars by one. The
  // other two figures need only be numbers.
  expect(await figures(owner)).toEqual([made + 500, cars + 1, expect.any(Number), expect.any(Number)])
  // One filter has left the stock, so it was booked out once.
  expect(await left(owner, '空调滤芯')).toBe(filters - 1)
  await owner.open('maintenance/pages/workOrder/workOrder')
  await owner.sees('￥500')
  await owner.shot('a day in the workshop')
})
