/*
 * Fills in the form for the user's truck and checks what it asks for, what it stores under
 * myCarInfo and what is left after deletion. The first test goes through the form step by step, so
 * its order matters: each tap on 完成 shows the next thing that is missing or contradictory.
 */
import { expect, test } from 'vitest'
import { getStorage } from '@/runtime'
import { openPage } from '#tests/openPage'

const PAGE = 'car/pages/regulationsCarInfo/regulationsCarInfo'

test('a truck is described: what is missing is asked for, what is odd only warned about', async () => {
  const app = await openPage(PAGE)
  await app.tap('完成')
  // The lookahead rules out 请输入车牌号, which would otherwise match as well.
  expect(app.text()).toMatch(/请输入车牌(?!号)/)
  await app.type('输入车牌', 'd1234-')
  expect(app.text()).toContain('车牌号码仅由数字和大写字母组成')
  await app.type('输入车牌', 'd12345')
  await app.tap('粤A')
  await app.tap('B')
  await app.tap('完成')
  expect(app.text()).toContain('请选择车辆类型')
  await app.choose('货车类型', '中型货车')
  await app.type('总质量', '9')
  await app.type('核定载质量', '10')
  await app.type('车长', '1.2.3')
  expect(app.text()).toContain('车长不应超过25米')
  await app.type('车宽', '2.3')
  await app.type('车高', '3')
  await app.tap('完成')
  expect(app.text()).toContain('请输入轴数')
  await app.choose('轴数', '2轴')
  await app.tap('完成')
  // A load of 10 t within a total of 9 t brings this message; equal weights, 9 and 9, are stored.
  expect(app.text()).toContain('核定载重应小于总重量')
  await app.type('核定载质量', '9')
  await app.tap('完成')
  // The small d was raised to D, while the odd length "1.2.3" is kept just as it was typed.
  expect(getStorage('myCarInfo')).toEqual({
    cityAdminCode: '440300',
    plate: { region: '粤', prefix: 'B', carid: 'D12345' },
    type: '中型货车',
    parameter: {
      total_weight: '9',
      ratified_weight: '9',
      car_lenght: '1.2.3',
      car_width: '2.3',
      car_height: '3',
      axis: '2轴',
    },
  })
  expect(app.route()).not.toBe(PAGE)
})

test('a truck that is given up is gone from the phone, and the form is empty', async () => {
  const plate = { region: '湘', prefix: 'A', carid: '12345' }
  const sizes = { total_weight: '9', ratified_weight: '5', car_lenght: '6', car_width: '2', car_height: '3' }
  const myCarInfo = { cityAdminCode: '430100', plate, type: '中型货车', parameter: { ...sizes, axis: '2轴' } }
  const app = await openPage(PAGE, { storage: { myCarInfo } })
  await app.tap('删除')
  await app.tap('确定')
  expect(getStorage('myCarInfo')).toBeUndefined()
  // The stored plate began with 湘, so 粤 shows that the form went back to its default.
  expect(app.find('.plate-field__head')!.textContent).toBe('粤')
  expect(app.text()).not.toContain('删除')
})
