/*
 * Checks the arithmetic of bought goods and the list in which they are edited. `taxIn` is tested
 * on bare numbers; the other tests mount `GoodsLines` on a list held in a ref, so that they can
 * compare what the screen says with what the lines hold.
 */
import { h, ref } from 'vue'
import { expect, test } from 'vitest'
import { openWith } from '#tests/openWith'
import { setPrePage } from '@/runtime'
import type { PartsToBuy } from '../picker/choices'
import GoodsLines from './GoodsLines.vue'
import { lineToSend, type GoodsLine } from './lines'
import { sumOf, taxIn } from './prices'

// A price of 10 at 6 % gives 10 / 1.06 = 9.43 to the cent, and the tax is the remainder, 0.57. At
// 0.125 the third decimal is kept, or the rounded price would exceed the price itself.
test.each([
  [
    { entryprice: 113, taxRate: 13 },
    { noTaxAmount: 100, taxAmount: 13 },
  ],
  [
    { entryprice: 10, taxRate: 6 },
    { noTaxAmount: 9.43, taxAmount: 0.57 },
  ],
  [
    { entryprice: 12.5, taxRate: 0 },
    { noTaxAmount: 12.5, taxAmount: 0 },
  ],
  [
    { entryprice: 0.125, taxRate: 0 },
    { noTaxAmount: 0.125, taxAmount: 0 },
  ],
])('%o contains its tax: %o', (line, tax) => expect(taxIn(line)).toEqual(tax))

async function open() {
  const lines = ref<GoodsLine[]>([])
  const app = await openWith(() => () => h(GoodsLines, { of: lines.value }), { as: 'workshop' })
  const part = ([id, number, yjcgprice]: number[]) => ({ id, number, yjcgprice, ckprice: 20, partName: `配件${id}` })
  return {
    ...app,
    lines,
    /** from the page with the shop's parts: which, how many, at what price */
    async pick(...picked: number[][]) {
      await app.tap('添加配件')
      // Plays the part of the parts page, which hands its choice over under this name.
      await setPrePage({ data: picked.map(part), selectKey: '' } as unknown as PartsToBuy, 'selectPartinfoData')
      await app.wait(1)
    },
  }
}

test('picked parts come before those that are there; every cent counts', async () => {
  const app = await open()
  await app.pick([1003, 3, 0.1])
  await app.pick([1001, 3, 12.5], [1002, 1, 0.1])
  expect(app.lines.value.map(({ partId }) => partId)).toEqual([1001, 1002, 1003])
  expect(app.text()).toMatch(/配件1001 ￥37.5 进货单价：12.5元/)
  expect(app.text()).toMatch(/配件1003 ￥0.3 /)
  // 3 × 12.5 + 1 × 0.1 + 3 × 0.1 is exactly 37.9; plain floating point makes 0.30000000000000004
  // of the last product.
  expect(sumOf(app.lines.value)).toBe(37.9)
})

test('a line is edited in its sheet, which knows nothing of the line before; none is taken out without a question', async () => {
  const app = await open()
  await app.pick([1001, 1, 10], [1002, 1, 5])
  await app.tap('配件1001')
  await app.type('单价', '113')
  await app.type('数量', '2')
  await app.type('税率', '13')
  expect(app.text()).toMatch(/未税金额 每件 ￥100 税额 每件 ￥13 合计金额 ￥226/)
  await app.tap('确定')
  expect(lineToSend(app.lines.value[0]!)).toEqual({
    partId: 1001,
    entryprice: 113,
    number: 2,
    amount: 226,
    taxRate: 13,
    noTaxAmount: 100,
    taxAmount: 13,
    salsePrice: 20,
    carNumber: '',
    quality: 0,
    storageNumber: 0,
  })

  await app.wait(500)
  await app.tap('配件1002')
  expect(app.text()).toMatch(/未税金额 每件 ￥5 税额 每件 ￥0 合计金额 ￥5/)
  await app.type('单价', '0.125')
  expect(app.text()).toContain('合计金额 ￥0.125')
  await app.type('数量', '-3')
  await app.tap('确定')
  expect(app.text()).toContain('数量请输入正确的数字')
  await app.tap('关闭')
  await app.wait(500)

  // One piece is left on the second line, so one less means taking it out, and that needs a yes.
  await app.tap('.van-stepper__minus', 1)
  await app.tap('取消')
  expect(app.lines.value).toHaveLength(2)
  await app.tap('.van-stepper__minus', 1)
  await app.tap('确定')
  expect(app.lines.value.map(({ partId }) => partId)).toEqual([1001])
})
