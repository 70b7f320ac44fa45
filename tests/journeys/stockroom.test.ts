/*
 * Guards the stock against being booked twice, once when an answer is lost and once when two
 * people act on the same record. Both journeys let the backend finish the first request while one
 * screen still shows the old state, then check what that screen makes of it.
 */
import { journey } from '../journey.ts'

const STOCK_INS = 'maintenance/pages/stockentry/stockentry'

journey(
  'the network is lost while goods come in: nothing typed is gone, and they come in once',
  {
    as: 'workshop 戴月明',
    at: STOCK_INS,
  },
  async phone => {
    await phone.type('请输入配件名称/供应商名称', '制动液')
    await phone.sees('找到1条内容')
    await phone.tap('.van-stepper__plus')
    await phone.tap('.van-stepper__plus')
    await phone.tap('确定(1)')
    await phone.tap('入库人')
    await phone.tap('戴月明')
    await phone.tap('仓库')
    await phone.tap('主仓库')
    await phone.tap('请选择仓位')
    await phone.tap('B1货架')
    await phone.type('运费', '12.5')

    phone.expectTrouble(/PlProcureStockentry|GetStockentryList|ERR_FAILED/)
    const [call, look] = ['**/PlProcureStockentry', '**/GetStockentryList']
    await phone.page.route(call, async route => {
      // The backend carries the request out, but the abort below keeps its answer from the phone.
      // The list is blocked in between, so that the phone cannot find out there either.
      await route.fetch()
      await phone.page.route(look, each => each.abort())
      await route.abort()
    })
    await phone.tap('保存')
    await phone.sees('可能已经成功')
    await phone.sees('重新确认')
    await phone.sees('B1货架')
    await phone.shot('a stock-in without an answer')
    // Only the list is let through again, so the reloaded app can look up what became of the save.
    await phone.page.unroute(look)
    await phone.reload() // the phone has ended the app meanwhile
    await phone.sees('上次提交已经成功')
    await phone.isAt(STOCK_INS)
    await phone.sees('制动液')
    await phone.tap('待入库')
    await phone.sees('待入库：22瓶')
    // The label ends without a count such as "(1)", so nothing is chosen any more.
    await phone.sees(/确定$/m)
  },
)

const removal = { as: 'workshop', at: 'maintenance/pages/stockexport/add?id=9005' } as const
journey(
  'two colleagues run one stock-out: the second hears of it, and nothing goes out twice',
  removal,
  async phone => {
    const other = await phone.colleague({ as: 'workshop 戴月明', user: 1005, at: removal.at })
    await other.sees('玻璃水 x99')
    await phone.sees('玻璃水 x99')
    await phone.page.locator('footer button').tap()
    await phone.sees('玻璃水 x3')
    // This page still shows 99 and was not reloaded, so the tap is a real second attempt.
    await other.page.locator('footer button').tap()
    await other.sees('不能重复出库')
    await other.sees('玻璃水 x3')
    await other.page.locator('footer button').waitFor({ state: 'detached' })
  },
)
