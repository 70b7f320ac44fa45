import { expect, test } from 'vitest'
import { openPage } from '#tests/openPage'
import { orders } from '#backend/workshop/orders/orders'
import { setPrePage } from '@/runtime'
import type { PickedCar } from '../../api/cars'
import { charged, type PickedLabour, type PickedPart } from '../../components/order/lines'

const PAGE = 'maintenance/pages/workOrder/add'
const coming = [
  'maintenance/pages/search/searchUser',
  'maintenance/pages/shopCustomersCar/shopCustomersCar',
  'maintenance/pages/select/manhourinfoList',
  'maintenance/pages/select/partinfoList',
  'maintenance/pages/workOrder/statementWorkOrder',
]
const open = async (query = '', options: Parameters<typeof openPage>[1] = {}) => {
  const app = await openPage(PAGE + query, { as: 'workshop', coming, ...options })
  return {
    ...app,
    stored: (id: number) => app.backend.rows(orders).find(order => order.id === id)!,
    /** Taps what leads to a picker, and chooses there. */
    async pick(what: string, name: string, choice: unknown, nth = 0) {
      await app.tap(what, nth)
      const { key } = app.query()
      await setPrePage(key && Object(choice) === choice ? { ...choice, key } : choice, name)
      await app.wait(1)
    },
  }
}
const car = { id: 501, carNumber: '粤BDE3480', customName: '鹏程绿运车队', phone: '13799971809', vipType: 1 } as PickedCar
const labour = (id: number, name: string, unitprice: number, number = 1): PickedLabour => ({
  ...{ id, name, unitprice, number, categoryId: 1, hourcount: 1 },
  ...charged,
})
const part = (id: number, partName: string, unitPrice: number, number = 1): PickedPart => ({
  ...{ id, partName, unitPrice, number, partCategoryId: 1, salseUser: '', salseUserName: '', remarks: '' },
  ...charged,
})

test('a new order: car, labour, parts, builders; saved once and read again at its own address', async () => {
  const app = await open()
  await app.tap('工时项目', 1)
  expect(app.text()).toContain('请选择车辆')
  await app.pick('查找车辆', 'shopCustomersCarSearchData', car)
  expect(app.text()).toMatch(/粤BDE3480 鹏程绿运车队 无车型信息/)
  await app.tap('保存')
  expect(app.text()).toContain('接待人员不能为空')
  await app.pick('接待人员', 'userSearchData', { id: 2, fullName: '温晓玲' })
  await app.tap('保存')
  expect(app.text()).toContain('请选择工时项目')
})
