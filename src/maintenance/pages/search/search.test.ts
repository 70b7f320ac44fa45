/*
 * Opens the search pages from a small form and checks what comes back to it. The form listens for
 * a direct answer and for a global one, and notes them apart as picked and told, so each test sees
 * which way was taken. The key given by the opener has to return with the choice, which is how a
 * form with several fields knows where it belongs.
 */
import { h } from 'vue'
import { expect, test } from 'vitest'
import { cars } from '#backend/workshop/cars/cars'
import { warehouses } from '#backend/workshop/stock/places'
import { openWith } from '#tests/openWith'
import { Failure, navigateTo, onGlobal, onPicked, type QueryValues } from '@/runtime'

/**
 * The name under which each page answers. It can't be derived from the page's name:
 * searchSupplierInfo answers as searchSupplierData, searchCustomers as shopCustomersCarSearchData.
 */
const answersAs = {
  searchUser: 'userSearchData',
  searchAepotinfo: 'aepotinfoSearchData',
  searchAepotholdings: 'aepotholdingsSearchData',
  searchPartcategory: 'partcategorySearchData',
  searchSupplierInfo: 'searchSupplierData',
  searchCustomers: 'shopCustomersCarSearchData',
}

/** A form that has something chosen, and notes what it hears. */
async function choosing(picker: keyof typeof answersAs, query: QueryValues = {}, record?: object) {
  // Stays empty when nothing reaches the form, which the test with a handler relies on.
  const heard: Record<string, unknown>[] = []
  const name = answersAs[picker]
  const app = await openWith(
    () => {
      onPicked<object>(name, picked => heard.push({ picked }))
      onGlobal<object>(name, told => heard.push({ told }))
      // The record travels beside the query because it can hold functions, which an address can't.
      return () =>
        h('button', { onClick: () => navigateTo(`maintenance/pages/search/${picker}`, query, record) }, '选择')
    },
    { as: 'workshop' },
  )
  await app.tap('选择')
  return { app, heard, names: () => app.all('strong').map(({ textContent }) => textContent) }
}

test('staff ticked in two searches come back together, under the opener’s key', async () => {
  // The ids are given as text, here with a space after the comma, and both must still be ticked.
  const { app, heard } = await choosing('searchUser', { multiple: true, defaultSelect: '3, 7', key: 'itemlist-0' })
  await app.type('请输入员工名称', '程亚')
  await app.wait(600)
  expect(app.sent('GetUserByName').at(-1)!.query).toEqual({ UserName: '程亚' })
  await app.tap('程亚洲')
  await app.type('请输入员工名称', '郭')
  await app.wait(600)
  // Three are counted, 3 and 7 from the start and 4 from the first search, though the list now
  // shows only what matches 郭.
  await app.tap('确定(3)')
  // 4 was ticked last but comes between 3 and 7, so the order of ticking doesn't decide.
  expect(heard).toEqual([{ picked: { data: [3, 4, 7].map(id => expect.objectContaining({ id })), key: 'itemlist-0' } }])
})

test('a refused action leaves them ticked, and nobody else hears of it', async () => {
  const sent: unknown[] = []
  const { app, heard } = await choosing(
    'searchUser',
    { multiple: true, emit: true, emitPreHandler: true, requiredText: '请选择施工人' },
    {
      // The handler's name is the answer's name with Handler added. It throws on the first call
      // and accepts the second, so the same choice is sent twice.
      async userSearchDataHandler(choice: unknown) {
        sent.push(choice)
        if (sent.length === 1) throw new Failure('工单已取消')
      },
    },
  )
  await app.tap('确定')
  expect(app.text()).toContain('请选择施工人')
  await app.tap('郭志军')
  await app.tap('确定(1)')
  expect(app.text()).toContain('工单已取消')
  await app.tap('确定(1)')
  const choice = { data: [{ id: 3, fullName: '郭志军', jobName: '施工员' }], key: '' }
  // With a handler the choice goes to it alone: the form hears nothing even though emit is set.
  // The page closes only after the accepted call.
  expect([sent, heard, app.find('.picker-page')]).toEqual([[choice, choice], [], null])
})

test('one is chosen by a tap; with "emit" all pages hear of it', async () => {
  // The text yes doesn't count as multiple, so a single tap chooses and closes.
  const { app, heard } = await choosing('searchUser', { multiple: 'yes', emit: true, key: 'searchMore-2' })
  await app.tap('温晓玲')
  // A single choice carries the key inside the record itself; several come as data with the key
  // beside it.
  expect([heard, app.text()]).toEqual([
    [{ told: expect.objectContaining({ id: 2, fullName: '温晓玲', key: 'searchMore-2' }) }],
    '选择',
  ])
})

test('only warehouses in use are offered, and the present one is marked', async () => {
  const { app, heard, names } = await choosing('searchAepotinfo', { defaultSelect: 2, key: 0 })
  expect([names(), app.find('[aria-current]')?.textContent]).toEqual([['主仓库', '轮胎油品库'], '轮胎油品库'])
  await app.tap('主仓库')
  // The key 0 is not dropped as empty, but returns as the text '0'.
  expect(heard).toEqual([{ picked: { ...app.backend.rows(warehouses)[0], key: '0' } }])
})

test('a part may lie anywhere in its warehouse', async () => {
  const { app, heard, names } = await choosing('searchAepotholdings', { aepotId: 2, key: '0-1', defaultSelect: 0 })
  // Eight entries are seven places and 不选择仓位 at the top. A defaultSelect of 0 marks none of them.
  expect([names().length, names()[0], app.find('[aria-current]')]).toEqual([8, '不选择仓位', null])
  await app.tap('不选择仓位')
  // Choosing no place is still an answer: the id is undefined and the key comes along, so the form
  // can clear the field.
  expect(heard).toEqual([{ picked: { id: undefined, holdingsName: '', key: '0-1' } }])
})

test('part categories stand below their own, the last ones first; each can be chosen by itself', async () => {
  const { app, heard, names } = await choosing('searchPartcategory')
  expect(names().slice(-7)).toEqual(['制动系统', '制动配件', '刹车片', '三电系统', '充电配件', '电池配件', '电驱配件'])
  await app.tap('刹车片')
  expect(heard).toEqual([{ picked: expect.objectContaining({ id: 21, partCategoryName: '刹车片', key: '' }) }])
})

test('a supplier is found by name, with whom to call there', async () => {
  const { app, heard } = await choosing('searchSupplierInfo', { key: 'supplierId' })
  await app.type('请输入供应商称', '线束')
  await app.wait(600)
  // One request on opening with an empty word, one for the typed word. The supplier's name is sent
  // as UserName.
  expect(app.sent('GetSupplierDropList').map(({ body }) => body)).toEqual([{ UserName: '' }, { UserName: '线束' }])
  await app.tap('联泰线束')
  expect(heard).toEqual([
    { picked: { id: 5, supplierName: '联泰线束', contacts: '曹敏', mobile: expect.any(String), key: 'supplierId' } },
  ])
})

test('customers come page by page, several if need be', async () => {
  const { app, heard } = await choosing('searchCustomers', { multiple: true, defaultSelect: '512,5' })
  // The plate of car 512 serves as the search word, although the field asks for a name or phone
  // number.
  await app.type('请输入客户名称/手机号', app.backend.rows(cars).find(({ id }) => id === 512)!.carNumber)
  await app.wait(600)
  expect(app.sent('GetCustomersCarXl')[0]!.body).toEqual({ keyword: '', pageIndex: 1, pageSize: 20 })
  // Of the two ids given beforehand only 512 is counted and returned.
  await app.tap('确定(1)')
  expect(heard).toEqual([{ picked: { data: [expect.objectContaining({ id: 512 })], key: '' } }])
})
