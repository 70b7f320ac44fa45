import { expect, test, vi } from 'vitest'
import { contracts, holdsCar } from '#backend/fleet/contracts/contracts'
import { customers } from '#backend/fleet/contracts/customers'
import { whereabouts } from '#backend/fleet/devices/drives'
import { devices } from '#backend/fleet/devices/register'
import { receivables } from '#backend/fleet/money/receivables'
import { cars } from '#backend/fleet/vehicles/cars'
import { openPage } from '#tests/openPage'

const LIST = 'qm/pages/contractInfo/yqList'

test('a late payer’s vehicle is stopped after a question, and the list says so', async () => {
  const app = await openPage(LIST, { as: 'fleet' })
  await app.type('请输入车牌号', app.find('.record-card h3')!.textContent!.split('-')[0]!.toLowerCase())
  await app.wait(600)
  expect(app.all('.record-card')).toHaveLength(1)
  await app.tap('锁车')
  await app.tap('断油电')
  expect(app.text()).toContain('确定进行断油电操作')
  expect(app.sent('SetCommand')).toEqual([])
  await app.tap('.van-dialog__confirm')
  expect(app.sent('SetCommand')[0]!.body).toMatchObject({ msgId: 33029, imei: expect.any(String), param: { cmd: 100 } })
  await app.wait(1500)
  expect(app.text()).toContain('锁车状态 已锁车')
})

test('whoever cuts the power of a vehicle on the road reads how fast it goes', async () => {
  const app = await openPage(LIST, { as: 'fleet' })
  const plate = app.find('.record-card h3')!.textContent!.split('-')[0]!
  const { id } = app.backend.rows(cars).find(({ carNumber }) => carNumber === plate)!
  const device = app.backend.rows(devices).find(({ carId }) => carId === id)!
  device.heardUntil = undefined
  const minutes = Array.from({ length: 1440 }, (_, minute) => new Date().setHours(0, minute, 0, 0))
  vi.setSystemTime(minutes.find(minute => whereabouts(device, minute).speed > 0)!)
  await app.tap('锁车')
  await app.tap('断油电')
  expect(app.text()).toMatch(/正在行驶 \d+km\/h/)
  await app.tap('取消')
  await app.tap('锁车')
  await app.tap('通油电')
  expect(app.text()).not.toContain('正在行驶')
})

test('a lock whose answer got lost is looked up, and warns before it goes out again', async () => {
  const app = await openPage(LIST, { as: 'fleet' })
  const lock = async () => {
    await app.tap('锁车')
    await app.tap('断油电')
  }
  await lock()
  app.fail('SetCommand', 'unanswered')
  await app.tap('.van-dialog__confirm')
  expect(app.text()).toContain('可能已经成功')
  await app.wait(4000)
  expect(app.text()).toContain('锁车状态 已锁车')
  await lock()
  expect(app.text()).toContain('指令可能已经送达')
})

test.each(['has paid', 'has given it back'])(
  'a truck stays in the list while it is locked, though its customer %s',
  async how => {
    const app = await openPage(LIST, { as: 'fleet' })
    const [card] = app.all('.record-card h3')
    const [plate, name] = card!.textContent!.split('-')
    await app.tap('锁车')
    await app.tap('断油电')
    await app.tap('.van-dialog__confirm')
    await app.wait(1500)
    const car = app.backend.rows(cars).find(({ carNumber }) => carNumber === plate)!
    const contract = app.backend.rows(contracts).find(each => each.carId === car.id && holdsCar(each))!
    if (how === 'has paid') app.backend.remove(receivables, row => row.contractId === contract.id)
    else Object.assign(contract, { signStatus: 2, returnTime: '2026-12-25T09:00:00' })
    await app.type('请输入车牌号', plate!)
    await app.wait(600)
    expect(app.text()).toMatch(
      new RegExp(`${how === 'has paid' ? `${plate}-${name}` : plate} 锁车 逾期金额 ￥0 逾期天数 0天 .*锁车状态 已锁车`),
    )
    await app.tap('锁车')
    await app.tap('通油电')
    await app.tap('.van-dialog__confirm')
    await app.wait(1500)
    expect(app.text()).not.toContain('锁车状态')
  },
)

test('finance reads the list without phones, and stops nobody', async () => {
  const app = await openPage(LIST, { as: '财务' })
  expect(app.text()).toMatch(/手机号 1\d\d\*{4}\d{4}/)
  expect(app.backend.rows(customers).filter(({ phone }) => app.text().includes(phone))).toEqual([])
  expect(app.find('.record-card button')).toBeNull()
})

test('a debtor who has brought the vehicle back can no longer have it stopped', async () => {
  const app = await openPage(LIST, { as: 'fleet' })
  const plate = app.find('.record-card h3')!.textContent!.split('-')[0]!
  const car = app.backend.rows(cars).find(({ carNumber }) => carNumber === plate)!
  app.backend.rows(contracts).find(each => each.carId === car.id && holdsCar(each))!.returnTime = '2026-01-02 09:00:00'
  await app.leaveAndReturn()
  expect(app.text()).not.toContain(plate)
})
