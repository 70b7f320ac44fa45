/*
 * Drives repair orders from the vehicle's file, from the list of vehicles in repair and from the
 * order form. Each test opens its own page on a backend, acts by the visible labels, and then
 * compares the screen, the requests sent and the stored rows. Several tests make a request fail or
 * lose its answer, to show that the screen and the stored orders still agree afterwards.
 */
import { expect, test } from 'vitest'
import { cars } from '#backend/fleet/vehicles/cars'
import { repairs } from '#backend/fleet/vehicles/records'
import { jobs } from '#backend/fleet/organisation/jobs'
import type { World } from '#backend/world'
import { openPage, type TestApp } from '#tests/openPage'
import type { RepairItem, RepairOrder } from '@/qm/api/vehicleRecords'
import { device } from '@/runtime'

/**
 * Fills the item form, taking whatever type the picker offers first. The quantity is fixed at 1,
 * so the order's total is simply the sum of the amounts passed in.
 */
async function addItem(app: TestApp, name: string, amount: string) {
  await app.tap('增加维修项目')
  await app.tap('类型')
  await app.tap('确认')
  await app.type('项目名称', name)
  await app.type('数量', '1')
  await app.type('总金额', amount)
  await app.tap('提交')
}
/**
 * Reads the card headings in screen order, which lets a test compare whole lists before and after
 * an order ends.
 */
const plates = (app: TestApp) => app.all('.record-card h3').map(card => card.textContent)

test('a repair with two items and a photo; one item is changed, and the order ends', async () => {
  const app = await openPage('qm/pages/carinfo/detail?id=60', { as: 'fleet' })
  const { carNumber } = app.backend.find(cars, 60)!
  await app.tap('维保记录')
  await app.tap('新增')
  await app.type('维修厂', '周记新能源维修')
  await app.type('本次保养里程', '120')
  await addItem(app, '制动片', '320.1')
  await addItem(app, '轮胎', '860.2')
  // Replaces the device's file picker, so that the tap on the photo button below gets one JPEG at
  // once. It has to be set before that tap.
  device.pickFiles = async () => [new File(['photo'], 'a.jpg', { type: 'image/jpeg' })]
  await app.tap('添加图片')
  // The answer gets lost on the way: there is one order all the same.
  app.fail('AppCarUphold/Add', 'unanswered')
  await app.tap('提交')
  await app.wait(1500)
  expect(app.backend.rows(repairs).filter(({ carId }) => carId === 60)).toHaveLength(1)
  // The total adds both items: 320.1 + 860.2 = 1180.3.
  expect(app.text()).toContain('￥1180.3')
  const [order] = app.backend.rows(repairs)
  // The item added last comes first, so the brake pads entered before the tyres are at index 1,
  // which the checks below rely on.
  expect(order).toMatchObject({ carId: 60, status: '1', itemList: [{ itemName: '轮胎' }, { itemName: '制动片' }] })
  expect(order!.remarkImg).toMatch(/jpg$/)

  await app.tap(carNumber)
  await app.tap('制动片')
  await app.type('总金额', '300')
  await app.tap('修改')
  expect(app.text()).toContain('300')
  // The first tap on the button only takes the item back into the order's form. The stored price
  // stays 320.1 until the second tap sends the whole order.
  expect(order!.itemList[1]!.paidPrice).toBe(320.1)
  await app.tap('修改')
  await app.wait(1500)
  expect(order!.itemList.map(({ paidPrice }) => paidPrice)).toEqual([860.2, 300])
})

test('items that nobody touched go back with their type’s name, and with numbers', async () => {
  // The cast is needed because the numbers are stored here as text and the type's name is empty,
  // which the type RepairItem doesn't allow.
  const stored = { itemTypeName: '', workHours: '2', paidPrice: '860.50' } as unknown as RepairItem
  const app = await openPage('qm/pages/carUphold/add?id=1', {
    as: 'fleet',
    prepare: backend => void Object.assign(backend.find(repairs, 1)!.itemList[0]!, stored),
  })
  await app.tap('修改')
  const { itemList } = app.sent('AppCarUphold/Edit')[0]!.body as RepairOrder
  expect(itemList[0]).toMatchObject({ itemTypeName: '轮胎', workHours: 2, paidPrice: 860.5 })
})

test('an order that is ended leaves the vehicles in repair', async () => {
  const app = await openPage('qm/pages/repaymentYs/carUphold', { as: 'fleet' })
  // Kept as the yardstick: a failed attempt must leave this list whole, and each order that ends
  // takes the first plate off it.
  const before = plates(app)
  app.fail('Accomplish')
  await app.tap('维修中')
  await app.tap('.van-dialog__confirm')
  expect(plates(app)).toEqual(before)
  // The question is still open after the failure, so the next confirm tries again without another
  // tap on the card.
  expect(app.text()).toContain('确定要完成该维保订单吗')
  await app.tap('.van-dialog__confirm')
  expect(plates(app)).toEqual(before.slice(1))
  // This time the order does end and only the answer is lost, so the second vehicle must go as
  // well.
  app.fail('Accomplish', 'unanswered')
  await app.tap('维修中')
  await app.tap('.van-dialog__confirm')
  expect(plates(app)).toEqual(before.slice(2))
  expect(app.route()).toBe('qm/pages/repaymentYs/carUphold')
})

test('who may not end an order hears so and sees it; who may not see it either stays', async () => {
  // Builds the options for a page whose staff lack the named actions. They are taken out of every
  // job's rights, so it doesn't matter which job the user holds.
  const without = (...actions: string[]) => ({
    as: 'fleet' as const,
    prepare: ({ rows }: World) =>
      rows(jobs).forEach(job => (job.rights = job.rights.filter(({ actionName }) => !actions.includes(actionName)))),
  })
  const app = await openPage('qm/pages/repaymentYs/carUphold', without('Accomplish'))
  await app.tap('维修中')
  expect(app.text()).toContain('无权限访问')
  expect(app.text()).not.toContain('完成订单')
  expect(app.route()).toBe('qm/pages/carUphold/add')

  // Without GetDetail there is no order page to fall back on, so the user stays on the list;
  // without Add the button for a new order is missing too.
  const other = await openPage('qm/pages/carUphold/carUphold', without('Accomplish', 'GetDetail', 'Add'))
  await other.tap('完成')
  expect(other.text()).toContain('无权限访问')
  expect(other.route()).toBe('qm/pages/carUphold/carUphold')
  expect(other.find('[aria-label=新增]')).toBeNull()
})

test('another vehicle that is picked takes the order with it', async () => {
  const app = await openPage('qm/pages/carinfo/detail?id=1', { as: 'fleet' })
  const other = app.backend.find(cars, 38)!
  await app.tap('维保记录')
  await app.tap('新增')
  await app.tap('车牌')
  await app.tap(other.carNumber)
  await app.type('维修厂', '宝安东风服务站')
  await app.type('本次保养里程', '1')
  await app.tap('提交')
  // The form was opened for vehicle 1, so its id, plate and fleet must all be replaced together;
  // one left behind would tie the order to two vehicles.
  expect(app.sent('AppCarUphold/Add')[0]!.body).toMatchObject({
    carId: 38,
    carNumber: other.carNumber,
    fleetId: other.fleetCompanyId,
  })
  expect(app.backend.rows(repairs)[0]!.carId).toBe(38)
})

test('who rents the vehicle today isn’t taken for the driver of that day', async () => {
  const app = await openPage('qm/pages/carUphold/add', { as: 'fleet' })
  await app.tap('车牌')
  await app.tap(app.backend.find(cars, 1)!.carNumber)
  // The driver's field must still show its prompt, although vehicle 1 has a renter who could have
  // been filled in.
  expect(app.text()).toMatch(/司机 请选择/)
})

test('a customer’s new order stays theirs whatever the vehicle', async () => {
  const app = await openPage('qm/pages/carUphold/carUphold?driverId=9&fullName=甲', { as: 'fleet' })
  await app.tap('新增')
  await app.tap('车牌')
  await app.tap(app.backend.find(cars, 1)!.carNumber)
  // The name came with the list's address and not from the vehicle, so picking vehicle 1 mustn't
  // replace it.
  expect(app.text()).toContain('甲')
})
