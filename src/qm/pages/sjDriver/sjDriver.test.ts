/*
 * Walks through the customer pages: the renters' list, the detail page with its tiles, the search,
 * and the form that adds, changes and deletes. Photos are simulated by replacing the device's file
 * picker, and results are checked both on the page and in the backend's rows. Many cases turn on
 * rights, since jobs differ in whether they may read phones or change customers. Others make a
 * reply fail, to see that nothing is saved twice or reported wrongly.
 */
import { expect, test } from 'vitest'
import { customers } from '#backend/fleet/contracts/customers'
import { followUps } from '#backend/fleet/contracts/followUps'
import { jobs } from '#backend/fleet/organisation/jobs'
import { cars } from '#backend/fleet/vehicles/cars'
import { accidents, repairs } from '#backend/fleet/vehicles/records'
import type { Collection } from '#backend/world'
import { openPage } from '#tests/openPage'
import { device } from '@/runtime'

/**
 * Must run before the tap that asks for a picture. The content is the same single letter for all
 * photos, so they differ by name alone.
 */
const photo = (name: string) => (device.pickFiles = async () => [new File(['x'], name, { type: 'image/jpeg' })])

test('a renter’s card hides the rent until it is asked for, and opens the customer', async () => {
  const app = await openPage('qm/pages/sjDriver/sjDriver', { as: 'fleet' })
  expect(app.text()).toContain('月租金 ****')
  // The rent lies within a card that opens the customer when tapped, so the route is checked too:
  // showing the rent must not leave the list.
  await app.tap('月租金')
  expect([app.route(), app.text()]).toEqual(['qm/pages/sjDriver/sjDriver', expect.stringMatching(/月租金 \d{4}/)])
  await app.tap('.record-card')
  expect(app.route()).toBe('qm/pages/sjDriver/detail')
})

test.each<[door: string, of: Collection<never>]>([
  ['保养记录', repairs],
  ['事故记录', accidents],
  ['客户跟进', followUps],
] as never)('behind %s is this customer’s, and nobody else’s', async (door, of) => {
  const app = await openPage('qm/pages/sjDriver/detail?id=1', { as: 'fleet' })
  await app.tap(door)
  // The expected number comes from the backend's own rows, so the test goes on working when the
  // sample data grows.
  const own = app.backend.rows<{ driverId: number }>(of as never).filter(({ driverId }) => driverId === 1)
  expect(app.all('.record-card')).toHaveLength(own.length)
})

test('contracts and money are asked for by the customer’s name', async () => {
  const app = await openPage('qm/pages/sjDriver/detail?id=1', { as: 'fleet' })
  // The contract list takes the name as fullName, the other three as driverName. Sending the wrong
  // field could leave a list unfiltered.
  for (const [door, call, field] of [
    ['租车记录', 'GetZcRecorder', 'driverName'],
    ['交租记录', 'GetSkjl', 'driverName'],
    ['退押金记录', 'GetRefundjlDto', 'driverName'],
    ['签约记录', 'AppContractInfo/QueryList', 'fullName'],
  ] as const) {
    await app.tap(door)
    expect([door, app.sent(call)[0]?.body]).toEqual([door, expect.objectContaining({ [field]: '黄建军' })])
    await app.back()
  }
})

test('a customer is added from a photo of their ID card, changed, and deleted', async () => {
  const app = await openPage('qm/pages/sjDriver/sjDriver?tab=1', { as: 'fleet' })
  await app.tap('新增')
  photo('test.jpg')
  await app.tap('上传身份证自动填入信息')
  // Sent too early on purpose: the card fills in the person but no fleet, so the form must refuse.
  await app.tap('提交')
  expect(app.text()).toContain('车队不能为空')
  await app.wait(2000)
  await app.tap('车队')
  await app.tap('宝安城配一队')
  await app.type('手机号', '13800001234')
  await app.tap('提交')
  await app.wait(1500)
  const added = app.backend.rows(customers).find(({ fullName }) => fullName === '钟家豪')!
  const cardNo = '440301199003077654'
  // Sex is 1 because the reader turns 男 into 1 and any other text into 0. The licence date stays
  // empty, as no licence was photographed.
  expect(added).toMatchObject({ fullName: '钟家豪', cardNo, sex: 1, companyId: 1, driverType: 1, jzlzTime: '' })

  await app.tap('钟家豪-宝安城配一队')
  await app.tap('修改')
  await app.type('手机号', '13800005678')
  await app.tap('.form-page footer button')
  await app.wait(1500)
  expect(app.text()).toContain('13800005678')
  // The edit changed the phone alone, so the card number must come back in its plain form and not
  // as the form received it.
  expect(added.cardNo).toBe(cardNo) // it comes enciphered

  await app.tap('修改')
  await app.tap('删除')
  expect(app.text()).toContain('注：删除司机，此司机证照信息也会对应删除')
  // The reply is lost, yet the page must return to the list without the deleted customer.
  app.fail('AppSjDriver/Delete', 'unanswered')
  await app.tap('.van-dialog__confirm')
  await app.wait(1500)
  expect([app.route(), app.text()]).toEqual(['qm/pages/sjDriver/sjDriver', expect.not.stringContaining('钟家豪')])
})

test('a photo fills in what was read and empties nothing', async () => {
  const app = await openPage('qm/pages/sjDriver/add', { as: 'fleet' })
  await app.type('客户姓名', '周家明')
  await app.type('居住地址', '厚街镇')
  photo('test blurred.jpg')
  await app.tap('上传身份证自动填入信息')
  await app.tap('上传驾驶证自动填入信息')
  const values = app.all('input, textarea').map(field => (field as HTMLInputElement).value)
  // The typed name and address survive because the readers return just the fields they found,
  // while the card number is added to them.
  expect(values).toEqual(expect.arrayContaining(['周家明', '厚街镇', '440301199003077654']))
  expect(app.text()).toContain('驾照类别 B2')
  photo('a wall.jpg')
  await app.tap('上传驾驶证自动填入信息')
  expect(app.text()).toContain('识别失败')
})

test('a company is asked for no ID card', async () => {
  const app = await openPage('qm/pages/sjDriver/add', { as: 'fleet' })
  await app.tap('客户类型')
  await app.tap('公司')
  await app.tap('确认')
  expect(app.text()).not.toContain('身份证')
  await app.tap('车队')
  await app.tap('宝安城配一队')
  // The &, %, space and # have a meaning in URLs and form bodies, so the name shows whether it is
  // encoded properly on its way.
  await app.type('公司名称', 'A&B 50% 物流#1')
  await app.type('手机号', '13800001234')
  app.fail('AddCompany', 'unanswered')
  await app.tap('提交')
  expect(app.text()).toContain('提交成功')
  const added = app.backend.rows(customers).filter(({ fullName }) => fullName === 'A&B 50% 物流#1')
  // The list holds one entry, so the lost answer must not lead to a second company.
  expect(added).toMatchObject([{ driverType: 2, cardNo: '' }])
})

test('an older customer who is called the same and has the same phone isn’t the new one', async () => {
  const app = await openPage('qm/pages/sjDriver/add', { as: 'fleet' })
  const known = app.backend.rows(customers).length
  const { fullName, phone } = app.backend.find(customers, 2)!
  await app.tap('车队')
  await app.tap('宝安城配一队')
  await app.type('客户姓名', fullName)
  await app.type('手机号', phone)
  // The card number is what sets this customer apart from customer 2, whose name and phone are the
  // same.
  await app.type('身份证', '440301199001011234')
  app.fail('AppSjDriver/Add')
  await app.tap('提交')
  await app.wait(9000)
  await app.tap('再次提交')
  // One row more than before: the older namesake wasn't mistaken for the new customer, and
  // submitting again added exactly one.
  expect([app.text(), app.backend.rows(customers).length]).toEqual([expect.stringContaining('新增成功'), known + 1])
})

test('whoever may not read phones sees stars, and neither calls the number nor hands it on', async () => {
  const app = await openPage('qm/pages/sjDriver/search', { as: '车管' })
  await app.type('请输入客户姓名', '马俊')
  expect(app.all('.van-cell')).toHaveLength(1)
  const { phone } = app.backend.find(customers, 2)!
  // Keeps the first three and last four digits: 13800001234 becomes 138****1234.
  const stars = `${phone.slice(0, 3)}****${phone.slice(7)}`
  expect(app.text()).toContain(stars)
  await app.tap('马俊杰')
  expect(app.text()).toContain(stars)
  expect(app.text()).not.toContain(phone)
  expect(app.text()).not.toContain('拨打')
  await app.tap('客户跟进')
  // The whole query is compared, so a phone handed on, even as stars, would fail here.
  expect(app.query()).toEqual({ driverId: '2', fullName: '马俊杰' })
})

test('whoever may change customers but not read their numbers types over the stars, and saves none', async () => {
  const app = await openPage('qm/pages/sjDriver/add?id=2', {
    as: '销售',
    prepare: ({ rows }) => {
      for (const job of rows(jobs)) job.rights = job.rights.filter(right => right.actionName !== 'viewSensitiveData')
    },
  })
  // Both values are taken before anything is saved, to be compared with the row afterwards.
  const { phone, cardNo } = { ...app.backend.find(customers, 2)! }
  async function save(number: string) {
    // Six stars in a row mark the card number; the phone has four and isn't matched. The first
    // value saved still holds six, so the second call finds the field again.
    const field = app.all('input').find(input => (input as HTMLInputElement).value.includes('******'))!
    ;(field as HTMLInputElement).value = number
    // Setting value by script fires no event, and Vue's bindings learn of the new text through
    // input.
    field.dispatchEvent(new Event('input', { bubbles: true }))
    await app.tap('.form-page footer button')
  }
  expect(app.text()).toContain(`手机号 ${phone.slice(0, 3)}****${phone.slice(7)}`)
  expect(app.text()).not.toContain(cardNo)
  // A number that is still partly stars must be refused, or it would overwrite the real one.
  await save('440301******76')
  expect(app.text()).toContain('请输入正确的身份证')
  await save('440301199003077654')
  // The phone was left as stars in the form, and the real one must still be in the row.
  expect(app.backend.find(customers, 2)).toMatchObject({ phone, cardNo: '440301199003077654' })
})

test('the vehicle desk adds customers by a right of its own, and changes none', async () => {
  const app = await openPage('qm/pages/sjDriver/detail?id=1', { as: '车管' })
  // The page opens for reading but offers no button to change; adding is tried on a page of its
  // own below.
  expect(app.find('[aria-label="修改"]')).toBeNull()
  const desk = await openPage('qm/pages/sjDriver/add', { as: '车管' })
  photo('test.jpg')
  await desk.tap('上传身份证自动填入信息')
  await desk.tap('车队')
  await desk.tap('.picker-page__row')
  await desk.type('手机号', '13800001234')
  await desk.tap('提交')
  expect(desk.text()).toContain('新增成功')
})

test('who rents two vehicles stands among the renters with each of them', async () => {
  const app = await openPage('qm/pages/sjDriver/sjDriver', {
    as: 'fleet',
    // The customer is looked up before splice empties the rows, because arguments are evaluated
    // first. What remains is customer 13 alone.
    prepare: ({ rows, find }) => void rows(customers).splice(0, 999, find(customers, 13)!),
  })
  const plates = [13, 58].map(id => app.backend.find(cars, id)!.carNumber)
  // A card that shows neither plate gives undefined, so a stray card fails the comparison, as does
  // the same plate twice.
  const cards = app.all('.record-card').map(card => plates.find(plate => card.textContent.includes(plate)))
  expect(cards.sort()).toEqual(plates.sort())
})
