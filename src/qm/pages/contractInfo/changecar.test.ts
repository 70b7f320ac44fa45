/*
 * Plays through the forms that give a contract another car or another customer, and judges them by
 * the page's text, the requests sent and the rows left in the backend. A choice is made by tapping
 * a field and then the row with the wanted plate, number or name. Between choosing and sending,
 * the cases put a colleague's change, ids told as texts, a refused look at the contract or a crowd
 * of similar contract numbers. One test reads a handover by way of its car instead.
 */
import { expect, test } from 'vitest'
import { contracts } from '#backend/fleet/contracts/contracts'
import { customers } from '#backend/fleet/contracts/customers'
import { cars } from '#backend/fleet/vehicles/cars'
import { navigateTo } from '@/runtime'
import { openPage, type TestApp } from '#tests/openPage'

test('a contract moves to another car; both cars tell of it, and days that nobody named stay empty', async () => {
  const app = await openPage('qm/pages/contractInfo/AddChangecar', { as: 'fleet' })
  const plate = (id: number) => app.backend.find(cars, id)!.carNumber
  await app.tap('新车牌号')
  await app.tap(plate(60))
  await app.tap('原车牌号')
  await app.tap(plate(5))
  // Tapping the field again replaces the old car 5 by 3; the new car, picked before either of
  // them, has to survive both choices.
  await app.tap('原车牌号') // the wrong one: the new car stays
  await app.tap(plate(3))
  expect(app.text()).toContain(`原车牌号 ${plate(3)} 司机姓名 王磊 新车牌号 ${plate(60)}`)
  await app.tap('新车牌号')
  // Car 7 is on hire, so picking it brings a message and must leave the earlier choice, car 60, in
  // the field.
  await app.tap(plate(7))
  expect(app.text()).toContain(`${plate(7)}已出租`)
  expect(app.text()).toContain(`新车牌号 ${plate(60)}`)
  await app.type('换车原因', '电池检修')
  await app.tap('提交')
  expect(app.text()).toContain('换车成功')
  // Contract and driver were never typed: both follow from the old car's plate. The last four
  // values belong to fields that the test left alone, and they go out as false or empty text
  // instead of a made-up day.
  expect(app.sent('AddChangecar')[0]!.body).toMatchObject({
    contractId: 3,
    fullName: '王磊',
    oldCarNumber: plate(3),
    carNumber: plate(60),
    fleetId: 5,
    isChkCark: false,
    chkCarTime: '',
    deliveryTime: '',
    changeImg: '',
  })
  expect(app.backend.find(contracts, 3)!.carId).toBe(60)

  // The contract now has car 60, yet its change must be listed under the old plate as well as the
  // new one. The pattern ends with $, so nothing may follow the reason, and the dash is how the
  // unnamed handover day is shown.
  for (const id of [3, 60]) {
    await navigateTo('qm/pages/contractInfo/changecar', { carNumber: plate(id) })
    await app.wait(1)
    await app.tap(plate(60))
    expect(app.text()).toMatch(/是否验车 否 换车时间 \d{4}-\d\d-\d\d 交车时间 - 换车原因 电池检修$/)
  }
})

test('neither car nor customer is taken from what a colleague has agreed on meanwhile', async () => {
  const app = await openPage('qm/pages/contractInfo/AddChangecar', { as: 'fleet' })
  // This is the backend's own row, not a copy: assigning to it below is the colleague's change,
  // and reading it afterwards shows what the submission did.
  const contract = app.backend.find(contracts, 3)!
  const plate = (id: number) => app.backend.find(cars, id)!.carNumber
  await app.tap('新车牌号')
  await app.tap(plate(60))
  await app.tap('原车牌号')
  await app.tap(plate(3))
  await app.type('换车原因', '电池检修')
  // The form was filled while car 3 was still the contract's. Were the old car not compared again
  // on sending, 60 would overwrite the colleague's 59.
  contract.carId = 59
  await app.tap('提交')
  expect([contract.carId, app.text()]).toEqual([59, expect.stringContaining(`${plate(3)}已换车或退车`)])

  await navigateTo('qm/pages/contractInfo/replaceSj')
  await app.wait(1)
  await app.tap('需要换司机的合同')
  await app.tap(contract.contractNo)
  await app.tap('新司机')
  await app.tap(app.backend.find(customers, 60)!.fullName)
  // The same race for the customer: the form holds the earlier one, so 61 must stay and the chosen
  // 60 must not be written.
  contract.customerId = 61
  await app.tap('提交')
  expect([contract.customerId, app.text()]).toEqual([61, expect.stringContaining('该合同的司机已变更')])
})

/** In a fleet of this size many contracts hold what one is called, and this backend tells ids as texts. */
const elsewhere: Record<string, (app: TestApp) => unknown> = {
  'a large fleet and a short contract number': ({ backend }) => {
    backend.find(contracts, 3)!.contractNo = '1'
    // The sixty copies are numbered 1000 to 10059, so each number contains the "1" that contract 3
    // now bears. Put first and dated 2027, they crowd it out of the front of a list.
    const others = Array.from({ length: 60 }, (_, at) => ({ ...backend.find(contracts, 4)!, id: 900 + at }))
    backend
      .rows(contracts)
      .unshift(...others.map((one, at) => ({ ...one, contractNo: `100${at}`, createTime: '2027' })))
  },
  'pickers that tell ids as texts'({ backend }) {
    // The previous fetch is kept and called from the new one. When the preparation runs a second
    // time the wrappers nest, which does no harm: a number already in quotes no longer fits the
    // pattern.
    const { fetch } = backend
    backend.fetch = async request => {
      const response = await fetch(request)
      if (!request.url.includes('/AppCommon/')) return response
      // "carId":60 becomes "carId":"60" in these replies alone, while others keep numbers, so a
      // strict comparison between a picked id and one from elsewhere would fail.
      const text = (await response.text()).replace(/"(id|\w+Id)":(\d+)/g, '"$1":"$2"')
      return new Response(text, { status: response.status, headers: response.headers })
    }
  },
  'a look that is refused': app => app.fail('GetContractDetail', 403),
}
test.each(Object.entries(elsewhere))(
  'a contract changes its car and its customer in spite of %s',
  async (_, prepare) => {
    const app = await openPage('qm/pages/contractInfo/AddChangecar', { as: 'fleet' })
    const contract = app.backend.find(contracts, 3)!
    prepare(app)
    const plate = (id: number) => app.backend.find(cars, id)!.carNumber
    await app.tap('新车牌号')
    await app.tap(plate(60))
    await app.tap('原车牌号')
    await app.tap(plate(3))
    await app.type('换车原因', '电池检修')
    await app.tap('提交')
    expect([contract.carId, app.text()]).toEqual([60, expect.stringContaining('换车成功')])

    // The second form gets the same obstacle as the first, set up before the page opens.
    prepare(app)
    await navigateTo('qm/pages/contractInfo/replaceSj')
    await app.wait(1)
    await app.tap('需要换司机的合同')
    // The contract is searched by the plate it has just received. Its number would not do in the
    // large fleet, where "1" is part of all the copies' numbers.
    await app.type('请输入车牌号/合同号', plate(60))
    await app.wait(600)
    await app.tap(contract.contractNo)
    await app.tap('新司机')
    await app.tap(app.backend.find(customers, 60)!.fullName)
    await app.tap('提交')
    expect([contract.customerId, app.text()]).toEqual([60, expect.stringContaining('换司机成功')])
  },
)

test('a handover stays with the car that was handed over, though the contract has moved on', async () => {
  const app = await openPage('qm/pages/carinfo/detail?id=44', { as: 'fleet' })
  await app.tap('交车记录')
  await app.tap(app.backend.find(contracts, 1)!.contractNo)
  // The plate expected is that of car 44, from whose page the record was opened, and not one
  // looked up through contract 1.
  expect(app.text()).toContain(`车牌号 ${app.backend.find(cars, 44)!.carNumber}`)
})

test('a contract passes to another customer', async () => {
  const app = await openPage('qm/pages/contractInfo/replaceSj', { as: 'fleet' })
  const { contractNo } = app.backend.find(contracts, 3)!
  // No former driver may show before a contract is chosen, so the name seen further down can only
  // come from the pick.
  expect(app.text()).not.toContain('旧司机')
  await app.tap('需要换司机的合同')
  await app.type('请输入车牌号/合同号', contractNo)
  await app.wait(600)
  await app.tap(contractNo)
  expect(app.text()).toContain('旧司机 王磊')
  await app.tap('新司机')
  const next = app.backend.find(customers, 60)!
  await app.tap(next.fullName)
  await app.tap('提交')
  expect(app.text()).toContain('换司机成功')
  expect(app.backend.find(contracts, 3)!.customerId).toBe(next.id)
})
