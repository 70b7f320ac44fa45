import { h, reactive, ref } from 'vue'
import { expect, test } from 'vitest'
import { openWith } from '#tests/openWith'
import type { Part } from '../../api/catalogue'
import { addLine, charged, labourLine, partLine, type AddLine, type Line, type PickedPart } from './lines'
import LineSheet from './LineSheet.vue'
import PriceBar from './PriceBar.vue'

const brakes = { id: 109, name: '前刹车片更换', categoryId: 3, unitprice: 120, hourcount: 1 }
const pads = { id: 1001, partName: '减速器油', partCategoryId: 1, ckprice: 260, partNo: 'PJ110001' } as Part

/** A page with three lines of an order, and the sheet for them. */
async function open(readonly = false) {
  const labour = labourLine({ ...brakes, ...charged, number: 1 })
  const priced = { unitPrice: 260, number: 2, salseUser: '', salseUserName: '', remarks: '轻放' }
  const part = partLine({ ...pads, ...charged, ...priced }, labour)
  const item = addLine({ id: 1, addProjectName: '拖车费', addProjectNo: 'FJ001', salsePrice: 300 })
  const lines: Record<string, Line | AddLine> = reactive({ labour, part, item })
  const picked = ref<PickedPart>()
  const sheet = ref<InstanceType<typeof LineSheet>>()
  const app = await openWith(
    () => () => [
      ...Object.entries(lines).map(([name, line]) =>
        h('button', { onClick: async () => Object.assign(line, await sheet.value!.edit(line)) }, name),
      ),
      h('button', { onClick: async () => (picked.value = await sheet.value!.add(pads)) }, 'new'),
      h(LineSheet, { ref: sheet, readonly }),
    ],
    { as: 'workshop' },
  )
  return { ...app, lines, picked }
}

test('a line keeps what the sheet doesn’t ask for, and nothing of the line before it', async () => {
  const app = await open()
  await app.tap('part')
  expect(app.text()).toMatch(/减速器油 编号 PJ110001/)
  await app.type('单价', '')
  await app.tap('确定')
  expect(app.lines.part).toMatchObject({ unitPrice: 0, number: 2, remarks: '轻放', belongManHourId: 109 })

  await app.tap('labour')
  expect(app.text()).toContain('未派工')
  await app.type('数量', '0')
  await app.tap('确定')
  expect(app.text()).toContain('数量必须大于0')
  await app.type('数量', '2')
  await app.tap('确定')
  expect(app.lines.labour).toMatchObject({ number: 2, remarks: '', type: 1, children: [] })

  await app.tap('item')
  expect(app.text()).not.toContain('收费类型')
  await app.type('备注', '夜间')
  await app.tap('确定')
  expect(app.lines.item).toMatchObject({ remarks: '夜间', unitPrice: 300 })
  expect(app.lines.item).not.toHaveProperty('feeType')
})

test('colleagues are chosen on their page, below which the sheet stays open', async () => {
  const app = await open()
  await app.tap('labour')
  await app.tap('施工人')
  expect(app.query()).toEqual({ multiple: 'true', key: 'selectManhourinfoRef-builderUser' })
  for (const what of ['郭志军', '程亚洲', '确定']) await app.tap(what)
  expect(app.text()).toContain('郭志军,程亚洲')
  await app.tap('确定')
  expect(app.lines.labour).toMatchObject({ builderUser: '3,4', builderUserName: '郭志军,程亚洲', salseUser: '' })
})

test('a part that is picked starts at its price; one that nobody knows opens nothing', async () => {
  const app = await open()
  await app.tap('new')
  await app.type('数量', '3')
  await app.tap('确定')
  expect(app.picked.value).toMatchObject({ id: 1001, partName: '减速器油', unitPrice: 260, number: 3, feeType: 12 })
  Object.assign(app.lines.part!, { projectId: 99_999 })
  await app.tap('part')
  expect(app.text()).toContain('查询失败')
  expect(app.text()).not.toContain('项目详情')
})

test('the bar tells what is to be paid, how it comes about, and what was paid', async () => {
  const order = reactive({
    itemlist: [labourLine({ ...brakes, ...charged, number: 1, discount: 90 })],
    jdinfo: { managePrice: 10, taxation: 0, allDiscounts: 20, ssPrice: 98 },
    workStatus: 4,
  })
  const app = await openWith(() => () => h(PriceBar, { of: order }), { as: 'workshop' })
  expect(app.text()).toMatch(/待收：\s*￥98/)
  order.itemlist[0]!.number = 3
  await app.tap('待收')
  expect(app.text()).toMatch(/应收工时费\s*￥324\s*管理费\s*￥10\s*整单优惠\s*-￥20\s*总计:\s*￥314/)
  expect(app.text()).not.toContain('税费')
  await app.tap('关闭')
  Object.assign(order, { workStatus: 7, itemlist: [] })
  await app.wait(500)
  await app.tap('实收')
  expect(app.text()).toMatch(/请选择工时项目\s*实收： ￥98/)
})
