import { expect, test } from 'vitest'
import { openPage, type TestApp } from '#tests/openPage'
import { units } from '#backend/fleet/freight/partners'

const LIST = 'freight/pages/cooperationUnits/cooperationUnits'
const shares = (app: TestApp) =>
  app.all('.van-field input').flatMap((input, at) => ([1, 2].includes(at) ? [(input as HTMLInputElement).value] : []))

test('the two shares of a new unit always make a hundred', async () => {
  const app = await openPage(LIST, { as: 'freight' })
  await app.tap('新增')
  await app.type('合作单位', '海星物流')
  for (const [field, typed, becomes] of [
    ['公司分成', '60', ['60', '40']],
    ['司机分成', '30', ['70', '30']],
    ['公司分成', '130', ['100', '0']],
    ['公司分成', '', ['', '100']],
  ] as const) {
    await app.type(field, typed)
    expect(shares(app)).toEqual(becomes)
  }
  await app.tap('提交')
  expect(app.text()).toContain('公司分成不能为空')
  await app.type('公司分成', '33.3')
  expect(shares(app)).toEqual(['33.3', '66.7'])
  await app.type('联系人', '周敏')
  await app.type('联系方式', '0755-8888')
  await app.tap('提交')
  expect(app.route()).toBe(LIST)
  expect(app.backend.rows(units)[0]).toMatchObject({ name: '海星物流', proportion: '33.3/66.7' })
})

test('a unit is found by its name, edited and deleted', async () => {
  const app = await openPage(LIST, { as: 'freight' })
  await app.type('请输入合作单位', '东江')
  await app.wait(500)
  expect(app.all('.record-card')).toHaveLength(1)
  await app.tap('东江电子')
  expect(shares(app)).toEqual(['30', '70'])
  await app.type('联系人', '黎小姐')
  await app.tap('提交')
  expect(app.backend.find(units, 35)).toMatchObject({ proportion: '30/70', contacts: '黎小姐' })

  await app.tap('东江电子')
  await app.tap('删除')
  await app.tap('删除')
  expect(app.text()).not.toContain('东江电子')
  expect(app.backend.find(units, 35)).toBeUndefined()
})

test('what a colleague changes in a unit meanwhile stays', async () => {
  const app = await openPage(LIST, { as: 'freight' })
  await app.tap('东江电子')
  Object.assign(app.backend.find(units, 35)!, {
    name: '东江电子（惠州）',
    contactsTel: '0752-6666',
    proportion: '40/60',
  })
  await app.type('联系人', '黎小姐')
  await app.tap('提交')
  expect(app.backend.find(units, 35)).toMatchObject({
    name: '东江电子（惠州）',
    contactsTel: '0752-6666',
    proportion: '40/60',
    contacts: '黎小姐',
  })
})

test('who may not change units still reads them', async () => {
  const app = await openPage(LIST, { as: 'freight 财务' })
  expect(app.find('[aria-label="新增"]')).toBeNull()
  await app.tap('东江电子')
  expect(app.text()).toContain('寮步镇')
  expect([app.find('footer .van-button'), app.find('input:not([readonly])')]).toEqual([null, null])
})
