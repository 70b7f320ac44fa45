/*
 * Covers two pieces of work on rental contracts: handing over a car while the network fails, and
 * changing a contract's term, car and customer. The first compares the form with the delivery that
 * is stored. The second is one chain in which each change builds on the last, and the detail pages
 * of both cars and customers are checked at the end.
 */
import { expect } from 'vitest'
import { contracts } from '../../backend/fleet/contracts/contracts.ts'
import { customers } from '../../backend/fleet/contracts/customers.ts'
import { deliveries } from '../../backend/fleet/contracts/handover.ts'
import { cars } from '../../backend/fleet/vehicles/cars.ts'
import { journey } from '../journey.ts'

journey(
  'beside the truck: a car is handed over with photos and what was noted, though the network goes in between',
  { as: '车管', at: 'qm/pages/home/home' },
  async phone => {
    const contract = phone.backend.find(contracts, 31)!
    const { carNumber } = phone.backend.find(cars, contract.carId)!
    await phone.tap('新增交车')
    await phone.tap('车牌')
    await phone.tap(carNumber)
    await phone.type('起始里程', '120.5')
    await phone.pick('添加图片', 'car.jpg')
    await phone.sees('1/12')

    await phone.tap('添加事项')
    for (const choice of ['新能源', '充电枪', '缺失']) await phone.tap(choice)
    // The next photo is picked without a network, so it can't be uploaded. The item may not be
    // submitted until it is.
    await phone.loseNetwork()
    await phone.pick('添加图片', 'car.jpg')
    await phone.sees('点击重试')
    await phone.tap('提交')
    await phone.sees('有文件没有上传成功，请点击重试')
    await phone.regainNetwork() // the photo goes up by itself
    // Once the retry hint has gone, the same button is tapped again and this time adds the item to
    // the form.
    await phone.lacks('点击重试')
    await phone.tap('提交')
    await phone.sees('新能源/充电枪')

    await phone.reload() // the phone has put the app to sleep
    await phone.sees('新能源/充电枪')
    // This "提交" sends the whole handover; the one before only closed the noted item.
    await phone.tap('提交')
    await phone.isAt('qm/pages/home/home')
    const { deliveryImg, item, startKm } = phone.backend.find(deliveries, 31)!
    expect(startKm).toBe(120.5)
    // Both photos must have arrived: the one taken with a network and the one that had to wait for
    // it.
    expect([deliveryImg, item[0]!.img].every(path => path.endsWith('.jpg'))).toBe(true)

    await phone.open(`qm/pages/carinfo/detail?id=${contract.carId}`)
    await phone.tap('交车记录')
    await phone.tap(contract.contractNo)
    await phone.sees('新能源/充电枪')
    await phone.shot('handover')
  },
)

journey(
  'a contract is renewed, moves to another car and passes to another customer; cars and customers tell of it',
  { as: 'fleet', at: 'qm/pages/contractInfo/renewal' },
  async phone => {
    // The ids 3 and 60 serve for cars and customers alike: the contract goes from car 3 to car 60,
    // then from customer 3 to customer 60.
    const [old, next] = [3, 60].map(id => phone.backend.find(cars, id)!.carNumber) as [string, string]
    const [before, after] = [3, 60].map(id => phone.backend.find(customers, id)!.fullName) as [string, string]
    // Types into a search field and taps the result, which must read the same as what was typed.
    const search = async (field: string, text: string) => {
      await phone.type(field, text)
      await phone.tap(text)
    }
    await phone.tap('车牌')
    await search('请输入车牌号', old)
    // Counted from the current year, so the end date doesn't fall into the past as time goes by.
    await phone.choose('结束日期', String(new Date().getFullYear() + 2))
    await phone.tap('添加收款项')
    await phone.choose('款项类型', '租金')
    await phone.choose('付款方式', '季付')
    await phone.type('金额', '7200')
    // The first "提交" adds the payment item, the second sends the renewal.
    await phone.tap('提交')
    await phone.sees('7200')
    await phone.tap('提交')
    await phone.lacks('新增续约合同')

    await phone.open('qm/pages/contractInfo/AddChangecar')
    await phone.tap('原车牌号')
    await search('请输入车牌号', old)
    await phone.tap('新车牌号')
    await search('请输入车牌号', next)
    await phone.type('换车原因', '电池检修')
    await phone.tap('提交')
    await phone.sees('换车成功')

    await phone.open('qm/pages/contractInfo/replaceSj')
    await phone.tap('需要换司机的合同')
    // The contract is looked up by its new plate, so this works only after the change of car. It
    // must still name the old customer.
    await phone.type('请输入车牌号/合同号', next)
    await phone.tap(next)
    await phone.sees(before)
    await phone.tap('新司机')
    await search('请输入姓名', after)
    await phone.tap('提交')
    await phone.sees('换司机成功')

    // Car 3 must be free again and car 60 must lead to the new customer, while the old customer no
    // longer shows its plate.
    await phone.open('qm/pages/carinfo/detail?id=3')
    await phone.sees('未租')
    await phone.open('qm/pages/carinfo/detail?id=60')
    await phone.sees(after)
    await phone.tap(after)
    await phone.isAt('qm/pages/sjDriver/detail')
    await phone.sees(next)
    await phone.open('qm/pages/sjDriver/detail?id=3')
    await phone.sees(before)
    await phone.lacks(next)
  },
)
