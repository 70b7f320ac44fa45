/*
 * Picks labour and parts with the steppers of the two selection pages and checks what the opening
 * form receives. Numbers must survive a change of category or search, because the rows on screen
 * are replaced while the choice goes on. The helper opens the page from a form and returns
 * functions that read and press by the name of a row. Labour comes back as a plain list, parts as
 * data with a selectKey.
 */
import { h } from 'vue'
import { expect, test } from 'vitest'
import { openWith } from '#tests/openWith'
import { parts } from '#backend/workshop/stock/parts'
import { navigateTo, onPicked } from '@/runtime'

/** A form that has something picked. */
async function picking(address: string, name: string) {
  const heard: unknown[] = []
  const app = await openWith(
    () => {
      onPicked(name, picked => heard.push(picked))
      return () => h('button', { onClick: () => navigateTo(`maintenance/pages/select/${address}`) }, '选择')
    },
    { as: 'workshop' },
  )
  await app.tap('选择')
  // Looks the row up anew on each call, since searching or changing category replaces the rows. A
  // name that isn't listed makes the callers fail.
  const stepper = (of: string) => app.all('.cart-row').find(row => row.querySelector('h3')!.textContent === of)!
  return {
    app,
    heard,
    async step(of: string, times = 1, which = 'plus') {
      // Waits after each click so that the page has drawn the new number before the row is looked
      // up again.
      for (let at = 0; at < times; at++) {
        stepper(of).querySelector<HTMLElement>(`.van-stepper__${which}`)!.click()
        await app.wait(0)
      }
    },
    // A row without an input field has nothing picked and reads as '0'.
    shown: (of: string) => stepper(of).querySelector('input')?.value ?? '0',
    bar: () => app.find('.cart-bar')!.textContent!.replace(/\s/g, ''),
    async search(word: string) {
      await app.type('请输入配件名称/编码/规格/型号/品牌', word)
      await app.wait(600)
    },
  }
}

test('labour from several categories: what is picked stays, counts for its own category, and goes to the order', async () => {
  const { app, heard, step, shown, bar } = await picking('manhourinfoList?vip=true', 'selectManhourinfoList')
  expect(bar()).toBe('没有选择项目确定')
  await step('前刹车片更换', 2)
  await step('补胎')
  await app.tap('制动系统')
  // The row was first stepped in the opening list and is now shown under its category, with the
  // same 2.
  expect(shown('前刹车片更换')).toBe('2')
  await step('前刹车片更换')
  await step('驻车制动调整')
  // Back to zero takes the item off, so it is missing from the answer below.
  await step('驻车制动调整', 1, 'minus')
  // Four pieces: 3 times 120 for the brake pads and 1 times 40 for the tyre repair make 400.
  expect(bar()).toBe('4￥400确定')
  // Only categories that end in a number are kept; the others give no match and vanish in flatMap.
  expect(app.all('.van-sidebar-item').flatMap(({ textContent }) => textContent!.match(/\D+\d+$/) ?? [])).toEqual([
    '轮胎1',
    '制动系统3',
  ])
  // The page opens with the usual labour, isOften 1 and no category. A tapped category sends its
  // id and its place in the list, with isOften 0.
  expect(app.sent('QueryManhourinfoList').map(({ body }) => body)).toEqual([
    { pageIndex: 1, pageSize: 10, categoryId: 0, categoryIndex: 0, isOften: 1 },
    { pageIndex: 1, pageSize: 10, categoryId: 3, categoryIndex: 8, isOften: 0 },
  ])
  await app.tap('确定')
  const line = { feeType: 12, discount: 100, jMprice: 0 }
  expect(heard).toEqual([
    [
      expect.objectContaining({ ...line, name: '前刹车片更换', categoryId: 3, unitprice: 120, number: 3 }),
      expect.objectContaining({ ...line, name: '补胎', number: 1 }),
    ],
  ])
})

test('without its categories the shop’s usual labour is there all the same', async () => {
  const { app, step, bar } = await picking('manhourinfoList', 'selectManhourinfoList')
  // The page has to be opened a second time, because the failure must be set before it asks for
  // the categories.
  await app.back()
  app.fail('GetmanhourcategoryXlY')
  await app.tap('选择')
  await step('补胎')
  expect([bar(), app.all('.van-sidebar-item')]).toEqual(['1￥40确定', [expect.anything()]])
})

test('parts to be bought keep their numbers through searches', async () => {
  const { app, heard, step, shown, bar, search } = await picking('partinfoList', 'selectPartinfoData')
  await step('减速器油', 3)
  await search('刹车片')
  expect(app.text()).toContain('找到3条内容')
  await step('后刹车片')
  await step('前刹车片')
  await step('前刹车片', 1, 'minus')
  // This follows the last piece being taken off and doesn't close the page: the search goes on,
  // and the form hears one answer at the end.
  await app.tap('确定')
  await search('')
  // Three of the oil and one rear pad make 4, although the oil was out of sight during the search.
  expect([shown('减速器油'), bar()]).toEqual(['3', '4确定'])
  await step('减速器油')
  await app.tap('确定')
  const [oil, pads] = ['减速器油', '后刹车片'].map(name => app.backend.rows(parts).find(row => row.partName === name)!)
  expect(heard).toEqual([
    {
      data: [
        expect.objectContaining({ id: oil!.id, yjcgprice: 38, number: 4 }),
        expect.objectContaining({ id: pads!.id, number: 1 }),
      ],
      selectKey: '',
    },
  ])
})

test('a part that is sold is priced first; more of it cost the same, and picked anew it is one line', async () => {
  const { app, heard, step, shown, search } = await picking(
    'partinfoList?selectKey=2&pageType=workPart',
    'selectPartinfoData',
  )
  await step('减速器油')
  // Closing the price sheet picks nothing.
  await app.tap('关闭')
  expect(shown('减速器油')).toBe('0')
  // The first round is taken off again down to zero, the second stays, so only 65.5 may be left in
  // the answer.
  for (const price of ['70', '65.5']) {
    await step('减速器油')
    await app.type('单价', price)
    await app.type('数量', '3')
    await app.tap('.sheet__foot button')
    await app.wait(400)
    if (price === '70') {
      await step('减速器油', 3, 'minus')
      await app.tap('确定')
    }
  }
  await search('油')
  // No price is typed this time: the fourth piece joins the three at 65.5.
  await step('减速器油')
  await app.tap('确定')
  expect(heard).toEqual([
    { data: [expect.objectContaining({ id: 1001, unitPrice: 65.5, number: 4, feeType: 12 })], selectKey: '2' },
  ])
})
