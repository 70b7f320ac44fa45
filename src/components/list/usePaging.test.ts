/*
 * Drives `usePaging` in a mounted component against an in-memory backend of two rows a page. The
 * tests change that backend between calls, by its ids, its word or its connection, and compare the
 * rows shown and the pages asked for. The word is put before the id, so "b5" is row 5 as fetched
 * after the word changed.
 */
import { expect, test } from 'vitest'
import { Failure } from '@/runtime'
import { openWith } from '#tests/openWith'
import { usePaging, type Paging } from './usePaging'

interface Row {
  id: number
  word: string
}

/** A list of rows by twos, from a backend whose rows change. */
async function twos(...ids: number[]) {
  const world = { ids, word: 'a', offline: false, asked: [] as number[] }
  let list!: Paging<Row>
  const app = await openWith(() => {
    list = usePaging(async page => {
      world.asked.push(page)
      if (world.offline) throw new Failure('没有网络')
      // Pages count from 1: page 2 is `slice(2, 4)`.
      return world.ids.slice(page * 2 - 2, page * 2).map(id => ({ id, word: world.word }))
    }, 2)
    return () => null
  })
  await list.start()
  const shown = () => list.rows.map(({ id, word }) => `${word}${id}`).join(' ')
  return { app, list, world, shown }
}

test('records that arrive on top push none into the list twice, and one that is removed opens no gap', async () => {
  const { list, world, shown } = await twos(1, 2, 3, 4, 5, 6, 7)
  world.ids.unshift(0)
  // With 0 on top, page 2 is now 2 and 3; 2 is there already, so 3 alone is added.
  await list.more()
  expect(shown()).toBe('a1 a2 a3')
  world.ids.splice(world.ids.indexOf(1), 1)
  list.remove(1)
  world.ids.splice(world.ids.indexOf(2), 1)
  list.remove(2)
  // The backend now holds 0 3 4 5 6 7. Asking for page 3 alone would bring 6 and 7 and miss 4 and
  // 5, so the gap makes `more` ask for page 2 again as well; 3, which has moved to page 1, is kept
  // from the old reply.
  await list.more()
  expect(shown()).toBe('a3 a4 a5 a6 a7')
})

test('one reply may name a record twice', async () => {
  const { list, shown } = await twos(1, 1, 2)
  await list.more()
  expect(shown()).toBe('a1 a1 a2')
  // The second 1 is drawn under "#1", its position, since keys must differ.
  expect(new Set(list.keys).size).toBe(3)
})

test('a refresh that fails leaves all rows, and the next page is the next page', async () => {
  const { app, list, world, shown } = await twos(1, 2, 3, 4, 5)
  await list.more()
  world.offline = true
  await list.refresh()
  expect(app.text()).toContain('没有网络')
  expect([shown(), list.state]).toEqual(['a1 a2 a3 a4', 'ready'])
  await list.more()
  expect([shown(), list.state]).toEqual(['a1 a2 a3 a4', 'failed'])
  world.offline = false
  await list.more()
  expect(shown()).toBe('a1 a2 a3 a4 a5')
})

test('rows found for other words never stand among the old ones', async () => {
  const { list, world, shown } = await twos(1, 2, 3)
  world.offline = true
  await list.search()
  expect([shown(), list.state]).toEqual(['', 'failed'])
  world.offline = false
  world.word = 'b'
  // The failed search emptied the list, so the next page is page 1 again.
  await list.more()
  expect(shown()).toBe('b1 b2')
})

test('whoever comes back finds fresh rows: at once where they are, elsewhere when they get there', async () => {
  const { list, world, shown } = await twos(1, 2, 3, 4, 5, 6, 7)
  for (let page = 2; page < 5; page++) await list.more()
  // Position 5 lies in page 3, whose rows begin at 4, so the update renews that page and leaves
  // the others marked old.
  list.look(5, 5)
  world.word = 'b'
  world.asked = []
  await list.update()
  expect([shown(), world.asked]).toEqual(['a1 a2 a3 a4 b5 b6 a7', [3]])
  list.look(0, 1)
  await list.start()
  expect(world.asked).toEqual([3, 1])
  list.look(0, 99)
  // The list has ended, so this asks for nothing new and waits for the renewal that `look` began.
  await list.more()
  expect(shown()).toBe('b1 b2 b3 b4 b5 b6 b7')
})

test('what is added to a list that ended with a full page pushes no row out of it', async () => {
  const { list, world, shown } = await twos(1, 2)
  // Page 2 comes back empty, which ends the list but isn't kept as a reply.
  await list.more()
  expect(list.ended).toBe(true)
  world.ids.unshift(0)
  await list.update()
  expect(list.ended).toBe(false)
  await list.more()
  expect(shown()).toBe('a0 a1 a2')
})

test('an edited row takes its old place', async () => {
  const { list, world, shown } = await twos(1, 2, 3)
  await list.more()
  world.asked = []
  list.replace({ id: 2, word: 'new' })
  expect([shown(), world.asked]).toEqual(['a1 new2 a3', []])
})

test('a backend that repeats itself is not asked for ever', async () => {
  let calls = 0
  let list!: Paging<Row>
  await openWith(() => {
    list = usePaging(async () => (calls++, [{ id: 1, word: 'a' }]), 1)
    return () => null
  })
  await list.start()
  for (let scrolls = 0; scrolls < 9; scrolls++) await list.more()
  // One call from `start` and three barren ones from `more` make 4; the other six scrolls find the
  // list ended.
  expect([list.ended, list.rows.length, calls]).toEqual([true, 1, 4])
})
