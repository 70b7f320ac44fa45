/*
 * Opens the car wash order's form for a new order and for an existing one, and compares what is
 * sent with what the backend stores. `open` adds `order` to the app, which looks the row up afresh
 * at each call.
 */
import { expect, test } from 'vitest'
import { labour } from '#backend/workshop/orders/catalogue'
import { orders } from '#backend/workshop/orders/orders'
import { openPage } from '#tests/openPage'
import { setPrePage } from '@/runtime'
import { charged } from '../../components/order/lines'

const open = async (query: string, as = 'workshop') => {
  const app = await openPage(`maintenance/pages/washCarOrder/add?${query}`, { as })
  return { ...app, order: (id: number) => app.backend.rows(orders).find(order => order.id === id)! }
}

test('a wash is opened from the car that was taken in, by its own call', async () => {
  const app = await open('meetcarId=3001')
  await app.tap('保存')
  expect(app.text()).toContain('请选择工时项目')
  await app.tap('工时项目')
  const item = app.backend.rows(labour).find(({ name }) => name === '精洗')!
  await setPrePage([{ ...item, ...charged, discount: 90, number: 2 }], 'selectManhourinfoList')
  await app.wait(1)
  // The two washes cost 176 together, and a discount of 90 means that 90% is paid: 176 × 0.9 =
  // 158.4. The line itself is sent with the 176.
  expect(app.text()).toMatch(/待收： ￥158.4/)
  await app.tap('保存')
  const [{ body } = {}] = app.sent('WashCarOrder/Add')
  expect(body).toMatchObject({ meetcarId: 3001, inPlantMileage: 0, visitType: 0, itemlist: [{ ySprice: 176 }] })
  expect(body).not.toHaveProperty('serviceType')
  expect(app.order(Number(app.query().id))).toMatchObject({ workType: 6, receiveUser: 2 })
})

test('it may be paid at any time, and takes no steps; only who may cancels it', async () => {
  const app = await open('id=17')
  // Written after the page has read the order: saving a remark must not put the old mileage back.
  app.order(17).inPlantMileage = 4321
  expect(app.text()).toMatch(/待收： ￥\d+ 修改 去收款$/)
  expect(app.find('[aria-label=更多操作]')).not.toBeNull()
  await app.tap('修改')
  await app.type('请输入备注', '车内有货')
  await app.tap('保存')
  expect(app.order(17)).toMatchObject({ remarks: '车内有货', inPlantMileage: 4321 })
  await app.tap('去收款')
  expect(app.query()).toEqual({ id: '17' })

  // The same order seen by a builder, who gets no menu to cancel it from.
  const builder = await open('id=17', 'workshop 施工员')
  expect(builder.find('[aria-label=更多操作]')).toBeNull()
})
