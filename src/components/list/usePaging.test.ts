import { ref } from 'vue'
import { expect, test } from 'vitest'
import { Failure } from '@/runtime'
import { openWith } from '#tests/openWith'
import { usePaging, type Paging } from './usePaging'

test('whoever comes back finds all the rows that were there, as they are now', async () => {
  const word = ref('a')
  let list!: Paging<string>
  await openWith(() => {
    list = usePaging(async page => [`${word.value}${page}`], 1)
    return () => null
  })
  await list.start()
  await list.more()
  word.value = 'b'
  await list.update()
  expect(list.rows).toEqual(['b1', 'b2'])
  await list.more()
  expect(list.rows).toEqual(['b1', 'b2', 'b3'])
})

test('after a refresh that failed, the first page is asked for again, not the one after the last', async () => {
  const word = ref('a')
  let offline = false
  let list!: Paging<string>
  await openWith(() => {
    list = usePaging(async page => {
      if (offline) throw new Failure('没有网络')
      return page > 2 ? [] : [`${word.value}${page}`]
    }, 1)
    return () => null
  })
  await list.start()
  await list.more()
  await list.more()
  expect(list.rows).toEqual(['a1', 'a2'])
  word.value = 'b'
  offline = true
  await list.refresh()
  offline = false
  await list.more()
  expect(list.rows).toEqual(['b1'])
  await list.more()
  expect(list.rows).toEqual(['b1', 'b2'])
})
