import { h } from 'vue'
import { expect, test, vi } from 'vitest'
import { emitGlobal, navigateBack, usePageQuery } from '@/runtime'
import { pageMap } from '@/runtime/pageMap'
import { openWith } from '#tests/openWith'
import RecordList from './RecordList.vue'
import { useRecords } from './useRecords'

pageMap.set('components/people', async () => ({
  default: () => {
    const { key, defaultSelect } = usePageQuery()
    const answer = { id: 7, fullName: '王强', key }
    return h(
      'button',
      { onClick: () => (emitGlobal('userSearchData', answer), navigateBack()) },
      `已选${defaultSelect}`,
    )
  },
}))

/** A list of orders that notes what it was asked for. */
async function orders(query = '') {
  vi.setSystemTime(new Date('2024-03-05T08:07'))
  const asked: Record<string, unknown>[] = []
  const app = await openWith(
    () => {
      const records = useRecords({
        filter: { status: '2' },
        filters: {
          status: {
            label: '订单状态',
            type: 'tags',
            options: { 1: '待接单', 2: '运输中', 3: '已签收' },
            multiple: true,
            defaultValue: '1',
          },
          source: {
            label: '货源类型',
            type: 'tags',
            options: [
              { id: 5, name: '指派' },
              { id: 6, name: '抢单' },
            ],
            keyName: 'name',
            keyValue: 'id',
            folded: true,
          },
          time: { label: '用车时间', type: 'dateTimeRange', fields: ['from', 'to'] },
          no: { label: '单号', type: 'input', placeholder: '请输入单号' },
          receiver: { label: '接车人员', type: 'selectUser', page: 'components/people' },
        },
        load: async ({ ...rest }) => {
          for (const field of ['pageIndex', 'pageSize']) Reflect.deleteProperty(rest, field)
          asked.push(rest)
          return { data: { data: [{ id: 1 }], totalcount: 21, data2: { price: 8 } } }
        },
      })
      return () =>
        h(
          RecordList<{ id: number }, object>,
          { of: records, counted: true },
          {
            default: () => '一单',
            sum: () => `（合计${records.beside.data2?.price}元）`,
          },
        )
    },
    undefined,
    query,
  )
  const chosen = () => app.all('[aria-pressed="true"]').map(tag => tag.textContent.trim())
  return { app, asked, chosen }
}

test('what is chosen in the panel is asked for by name, and stands in the address', async () => {
  const { app, asked, chosen } = await orders()
  expect(asked).toEqual([{ status: '2' }])
  expect(app.text()).toMatch(/找到21条内容 ?（合计8元）/)
  await app.tap('筛选')
  for (const what of ['已签收', '指派', '抢单', '请选择结束时间', '确认']) await app.tap(what)
  expect(chosen()).toEqual(['运输中', '已签收', '抢单'])
  await app.type('单号', 'WX 8 ')
  await app.tap('点击选择')
  await app.tap('已选')
  expect(chosen()).toContain('王强')
  await app.tap('确定')
  const texts = { status: '2,3', source: '6', from: '', to: '2024-03-05 08:07:59', receiver: '7' }
  expect(asked.at(-1)).toEqual({ ...texts, no: 'WX 8' })
  expect(app.query()).toEqual({ ...texts, no: 'WX 8 ' })
})

test('nothing counts until it is confirmed, and the address says what is in force at first', async () => {
  const { app, asked, chosen } = await orders('?status=3,1&receiver=9')
  await app.tap('筛选')
  expect(chosen()).toEqual(['待接单', '已签收', '编号9'])
  await app.tap('重置')
  expect(chosen()).toEqual(['待接单'])
  await app.back()
  await app.tap('筛选')
  expect([chosen().length, asked.length]).toEqual([3, 1])
  await app.tap('重置')
  await app.tap('待接单')
  await app.tap('确定')
  expect([asked[1], app.find('.filter-panel__open')!.className]).toEqual([
    { status: '', source: '', from: '', to: '', no: '', receiver: '' },
    'filter-panel__open',
  ])
})
