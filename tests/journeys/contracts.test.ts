/*
 * Signs a rental contract from start to end, then follows a customer whose name is awkward in an
 * address. In the first walk a customer is made in the middle of the contract form, so the form
 * must survive the way there and back. The payment plan is read twice, as a preview and from the
 * stored contract, and both readings have to agree.
 */
import { expect } from 'vitest'
import { customers } from '../../backend/fleet/contracts/customers.ts'
import { cars } from '../../backend/fleet/vehicles/cars.ts'
import { journey } from '../journey.ts'

journey(
  'a salesperson gets from the ID card of a new customer to a signed contract',
  { as: '销售', at: 'qm/pages/home/home' },
  async phone => {
    const car = phone.backend.find(cars, 60)!
    await phone.tap('新增签约')
    await phone.choose('租车类型', '月租')
    await phone.tap('生成')
    await phone.tap('车牌号')
    await phone.tap(car.carNumber)
    await phone.tap('客户')

    // The customer stands beside the truck and isn't in the list yet.
    await phone.tap('新增')
    await phone.pick('上传身份证自动填入信息', 'test.jpg')
    // The name is filled in from the picture a while after it was chosen, so the form may not be
    // sent before it has arrived.
    await expect.poll(() => phone.page.getByLabel('客户姓名').inputValue()).toBe('钟家豪')
    await phone.tap('车队')
    await phone.tap('宝安城配一队')
    await phone.type('手机号', '13800001234')
    await phone.tap('提交')
    await phone.isAt('qm/pages/search/searchSjDriver')
    await phone.tap('钟家豪')
    await phone.isAt('qm/pages/contractInfo/add')

    await phone.choose('结束日期') // the wheels stand at a year’s end
    await phone.tap('添加收款项')
    await phone.choose('款项类型', '押金')
    await phone.choose('付款方式', '一次性')
    await phone.type('金额', '2000')
    await phone.tap('提交')
    await phone.tap('添加收款项')
    await phone.choose('款项类型', '租金')
    await phone.choose('付款方式', '月付（满月）')
    await phone.type('金额', '3000')
    await phone.tap('调整')
    await phone.tap('新增一行')
    // The adjusted rent runs for 2 periods at 3000 and then 10 at 2500.5. The second row therefore
    // covers periods 3 to 12, and the sum is 6000 + 25005 = 31005.
    await phone.page.getByPlaceholder('期数').nth(0).fill('2')
    // Other forms may hold an amount field too, so hidden ones are left out before the second is
    // taken.
    await phone.page.getByPlaceholder('金额').filter({ visible: true }).nth(1).fill('2500.5')
    await phone.page.getByPlaceholder('期数').nth(1).fill('10')
    await phone.tap('确认')
    await phone.sees('3~12期：2500.5元/期')
    await phone.tap('提交')
    await phone.tap('预览计划表')
    const table = phone.page.locator('.page:not(.covered) .paging-list')
    const planned = table.locator('.pay-line')
    const plan = async () => {
      await table.evaluate(element => element.scrollIntoView()) // what is far away isn't drawn
      // Waiting for the eighth line makes sure that all the lines compared are there; reading
      // earlier could give a shorter list.
      await planned.nth(7).waitFor()
      return (await planned.allInnerTexts()).slice(0, 8)
    }
    const preview = await plan()
    await phone.sees('租金共31005元;押金共2000元')
    await phone.shot('signing')
    await phone.tap('提交')
    await phone.isAt('qm/pages/home/home')

    // The customer was made during this walk, so the id has to be looked up by name.
    const { id } = phone.backend.rows(customers).find(({ fullName }) => fullName === '钟家豪')!
    await phone.open(`qm/pages/sjDriver/detail?id=${id}`)
    await phone.sees(car.carNumber)
    await phone.tap('签约记录')
    await phone.tap(car.carNumber)
    await phone.sees('付款计划')
    expect(await plan()).toEqual(preview)
  },
)

/**
 * Each sign can break a query that isn't encoded: & starts a new parameter, # cuts the rest off, +
 * can turn into a space, and a % without two hex digits can't be decoded.
 */
const firm = 'R&D 50%#2 + 物流?公司'
journey(
  'a name that means something in an address finds its own records',
  { as: 'fleet', at: 'qm/pages/sjDriver/sjDriver', prepare: world => (world.find(customers, 4)!.fullName = firm) },
  async phone => {
    const { carNumber } = phone.backend.find(cars, 4)!
    await phone.tap(/^R&D/)
    for (const [door, route, found] of [
      ['租车记录', 'contractInfo/zcRecorder', carNumber],
      ['签约记录', 'contractInfo/contractInfo', carNumber],
      ['客户跟进', 'driverFollow/driverFollow', firm],
    ] as const) {
      await phone.tap(door)
      await phone.isAt(`qm/pages/${route}`)
      await phone.sees(found)
      // The reload leaves the page with nothing but its address, so the name must have been
      // encoded there and be decoded just once.
      await phone.reload()
      await phone.sees(found)
      await phone.back()
      await phone.isAt('qm/pages/sjDriver/detail')
    }
  },
)
