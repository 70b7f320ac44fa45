/*
 * Follows one sold-out part through ordering, two deliveries, a repair and a return, and compares
 * the numbers on the pages along the way. Each step needs the stock the one before has left: 4 + 6
 * come in, 5 are used and 2 go back, which leaves 3. The repair is booked straight in the backend,
 * the rest is done on the phone.
 */
import { batchesOf, takeOut } from '../../backend/workshop/stock/stock.ts'
import { journey } from '../journey.ts'

const ORDER = 'maintenance/pages/Procure/add'
const CONFIRM = 'maintenance/pages/stockentry/confrimEntry'
const STOCK_INS = 'maintenance/pages/stockentry/stockentry'
const PART = '电机控制器' // sold out

journey(
  'ten are bought; four come in, then six; five are used, two go back: three are left, wherever one looks',
  { as: 'workshop', at: ORDER },
  async phone => {
    // Taps one after the other, each waiting for the one before. Without a row it takes the first
    // article that names the part.
    const plus = (times: number, row = phone.page.locator('article', { hasText: PART }).first()) =>
      Array.from({ length: times }).reduce<Promise<void>>(
        before => before.then(() => row.locator('.van-stepper__plus').tap()),
        Promise.resolve(),
      )
    // Starts on the confirmation page, however that was reached, and ends on the list of stock
    // entries. Both deliveries go through it.
    const takeIn = async () => {
      await phone.isAt(CONFIRM)
      await phone.tap('入库人')
      await phone.tap('戴月明')
      await phone.isAt(CONFIRM)
      await phone.tap('仓库')
      await phone.tap('主仓库')
      await phone.isAt(CONFIRM)
      await phone.tap('保存')
      await phone.isAt(STOCK_INS)
    }

    await phone.tap('供应商')
    await phone.tap('联泰线束')
    await phone.isAt(ORDER)
    await phone.tap('采购人')
    await phone.tap('戴月明')
    await phone.isAt(ORDER)
    await phone.choose('采购类型', '紧急采购')
    await phone.tap('添加配件')
    await phone.type('请输入配件名称/编码/规格/型号/品牌', PART)
    await phone.sees('库存数：0')
    await plus(1)
    await phone.tap('确定')
    await phone.isAt(ORDER)
    await phone.tap(PART)
    await phone.type('数量', '10')
    await phone.tap('.sheet__foot button')
    // The sheet must have closed before the reload, so that the quantity of 10 is in the order.
    await phone.lacks('项目详情')
    await phone.reload() // nothing typed is lost
    await phone.sees('￥21500')
    await phone.tap('保存')
    await phone.sees('未入库')
    const order = await phone.page.evaluate(() => location.hash)

    await phone.open(STOCK_INS)
    await phone.sees('待入库：10台')
    await plus(4, phone.page.locator('article', { hasText: '待入库：10台' }))
    await phone.tap('确定(1)')
    await takeIn()

    // The hash starts with "#/", which phone.open doesn't take, so two characters are cut off.
    await phone.open(order.slice(2))
    await phone.sees('部分入库')
    await phone.tap('入库')
    await phone.sees('数量 6')
    await takeIn()
    await phone.back()
    await phone.sees('已入库')

    // five for a repair, of both deliveries
    const batches = batchesOf(phone.backend, 1).filter(({ batch, left }) => left && batch.partId === 1003)
    // Takes 3 from the first batch and 2 from the second: 4 - 3 = 1 and 6 - 2 = 4 are left, which
    // are the returnable numbers seen next.
    takeOut(phone.backend, {
      ...{ companyId: 1, exporttype: 8, exporttime: '2026-12-25 12:00:00', exportuserId: 6, receiveUserId: 3 },
      ...{ aepotId: 1, workOrderId: 13, returnId: 0, isDone: true, remarks: '' },
      lines: [3, 2].map((number, at) => ({ batchId: batches[at]!.batch.id, number, lineId: 0 })),
    })

    await phone.tap('退货')
    await phone.sees('可退数量：1')
    await plus(2, phone.page.locator('article', { hasText: '可退数量：4' }))
    await phone.tap('确定(1)')
    await phone.tap('出库人')
    await phone.tap('戴月明')
    await phone.isAt('maintenance/pages/Procure/addReturnOrder')
    await phone.tap('滞销')
    await phone.tap('确认退货')
    await phone.isAt(ORDER)

    // The two came from the batch of four, so the batches now hold 1 and 2, and both stock pages
    // must say 3.
    await phone.tap('退货')
    await phone.sees('可退数量：1')
    await phone.sees('可退数量：2')
    await phone.open('maintenance/pages/select/partinfoList')
    await phone.type('请输入配件名称/编码/规格/型号/品牌', PART)
    await phone.sees('库存数：3')
    await phone.open('maintenance/pages/stockinfo/stockinfo')
    await phone.type('配件名称/编号/品牌/零件号', PART)
    await phone.sees('3 台')
  },
)
