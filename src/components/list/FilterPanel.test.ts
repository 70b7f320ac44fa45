import { h, ref } from 'vue'
import { expect, test, vi } from 'vitest'
import { openWith } from '#tests/openWith'
import FilterPanel from './FilterPanel.vue'
import { noRange, rangeTexts, tagText, type SearchMoreItem, type Selection } from './filters'

/** The filters of a list of cargo, in a page that keeps what is confirmed. */
async function cargo() {
  vi.setSystemTime(new Date('2024-03-05T08:07'))
  const tags = { type: 'tags', value: [], defaultValue: [], valueType: 'tagsObj' } as const
  const items = ref<SearchMoreItem[]>([
    { ...tags, label: '订单状态', value: ['2'], data: { 1: '待接单', 2: '运输中', 3: '已签收' }, multiple: true },
    { ...tags, label: '货源类型', data: { 1: '指派', 2: '抢单' } },
    { label: '用车时间', type: 'dateTimeRange', value: noRange(), defaultValue: noRange() },
  ])
  const active = ref(true)
  const confirmed: Selection[] = []
  const take = (selection: Selection, chosen: boolean) => {
    confirmed.push(selection)
    selection.forEach((value, at) => (items.value[at]!.value = value as never))
    active.value = chosen
  }
  const app = await openWith(
    () => () => h(FilterPanel, { searchMoreData: items.value, isActive: active.value, onConfirm: take }),
  )
  const chosen = () => app.all('[aria-pressed="true"]').map(tag => tag.textContent.trim())
  return { app, active, chosen, confirmed }
}

test('tags and times become what the list asks for', async () => {
  const { app, active, chosen, confirmed } = await cargo()
  await app.tap('筛选')
  await app.tap('已签收')
  await app.tap('指派')
  await app.tap('抢单')
  expect(chosen()).toEqual(['运输中', '已签收', '抢单'])
  await app.tap('抢单')
  await app.tap('请选择结束时间')
  await app.tap('确认')
  await app.tap('确定')
  const [status, source, time] = confirmed[0]!
  expect([tagText(status), tagText(source), rangeTexts(time)]).toEqual(['2,3', '', ['', '2024-03-05 08:07:59']])
  expect(active.value).toBe(true)
})

test('nothing counts until it is confirmed', async () => {
  const { app, active, chosen, confirmed } = await cargo()
  await app.tap('筛选')
  await app.tap('重置')
  expect(chosen()).toEqual([])
  await app.back()
  await app.tap('筛选')
  expect([chosen(), confirmed]).toEqual([['运输中'], []])
  await app.tap('重置')
  await app.tap('确定')
  expect(active.value).toBe(false)
})
