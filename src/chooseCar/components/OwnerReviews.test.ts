/*
 * Checks how a series' reviews are loaded, joined, folded and filtered. `only` replaces the
 * backend's reviews before the app opens, and `openList` runs `useReviews` inside a bare component
 * that renders nothing but ids, so paging is tested without the real list. Ids follow the order of
 * writing from 1 on, which the expected lists rely on. `joinFollowUps` and `ownedFor` are called
 * directly.
 */
import { h } from 'vue'
import { expect, test, vi } from 'vitest'
import { reviews, type Review } from '#backend/content/wom'
import type { Backend } from '#backend/index'
import { openWith } from '#tests/openWith'
import type { Paging } from '@/components/list/usePaging'
import OwnerReviews from './OwnerReviews.vue'
import { joinFollowUps, ownedFor, useReviews, type ShownReview } from './ownerReviews'

const SERIES = 1
/** Makes these the only reviews, the newest first. */
const only =
  (...written: Partial<Review>[]) =>
  ({ rows }: Backend) => {
    // The first review lends the fields that a test doesn't care about, so it has to be read
    // before the rows are emptied.
    const [pattern] = rows(reviews)
    const made = written.map((one, index) => ({
      ...pattern!,
      id: index + 1,
      parentId: 0,
      seriesId: SERIES,
      tips: '',
      imgUrl: '',
      videoUrl: '',
      ...one,
    }))
    // Changes the backend's array in place; a new array would leave the old reviews there.
    rows(reviews).splice(0, Infinity, ...made)
  }
/**
 * Index 24 becomes id 25, the only one with 续航, and stands on the third page of ten.
 */
const thirty = Array.from({ length: 30 }, (_, index): Partial<Review> => ({
  tips: index === 24 ? '空间,续航' : '充电',
}))

async function openList(tag: string | undefined, written: Partial<Review>[]) {
  let list!: Paging<ShownReview>
  const app = await openWith(
    () => {
      list = useReviews(SERIES, () => tag)
      return () => list.rows.map(({ id }) => h('p', id))
    },
    { prepare: only(...written) },
  )
  return { ...app, list, ids: () => list.rows.map(({ id }) => id) }
}

test('a tag is looked for on all pages, and the list ends only where there are no more reviews', async () => {
  const { list, ids, sent } = await openList('续航', thirty)
  await list.start()
  // Pages 1 and 2 have no match, so a single start reads on to page 3. One row is less than a
  // page, but only an empty page ends the list, which is why page 4 is asked for too.
  expect(ids()).toEqual([25])
  expect(list.ended).toBe(false)
  await list.more()
  expect(list.ended).toBe(true)
  expect(sent('GetListBySeriesId').map(({ query }) => query.page)).toEqual(['1', '2', '3', '4'])
})

test('a review that a newer one has pushed onto the next page is shown once', async () => {
  const { list, ids, backend } = await openList(undefined, thirty.slice(0, 12))
  await list.start()
  // The new review goes to the front, so page 2 now begins with 10, which page 1 has already
  // shown. Its id is in `seen` and is dropped.
  backend.add(reviews, id => ({ ...backend.rows(reviews)[0]!, id }))
  await list.more()
  expect(ids()).toEqual([1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12])
})

test('a page that failed is asked for again', async () => {
  const { list, ids, fail } = await openList(undefined, thirty.slice(0, 12))
  await list.start()
  fail('GetListBySeriesId')
  await list.more()
  expect(list.state).toBe('failed')
  // The page number grows only after an answer, so this asks for page 2 again and skips nothing.
  await list.more()
  expect(ids()).toHaveLength(12)
})

test('follow-ups stand under their reviews, others by themselves', () => {
  const all = joinFollowUps(
    [{ id: 1 }, { id: 2 }],
    [
      { id: 3, parentId: 2 },
      { id: 4, parentId: 77 },
      { id: 5, parentId: 2 },
    ],
  )
  // Review 77 isn't among them, so follow-up 4 is added at the end, while 3 and 5 keep their order
  // under 2.
  expect(all.map(({ id, children }) => [id, ...children.map(child => child.id)])).toEqual([[1], [2, 3, 5], [4]])
})

// The first text has exactly 200 characters and stays whole; the second has 201. The emoji is its
// 200th and takes two UTF-16 units, so a cut by string length would split it.
test('only a long text is folded', async () => {
  const app = await openWith(() => () => h(OwnerReviews, { seriesId: SERIES }), {
    prepare: only({ detail: '好'.repeat(200) }, { detail: `${'车'.repeat(199)}👍末` }),
  })
  const unfold = app.all('button').filter(button => button.textContent?.trim() === '全文')
  expect(unfold).toHaveLength(1)
  expect(app.text()).toContain('车👍…')
  await app.tap('全文')
  expect(app.text()).toContain('👍末')
  await app.tap('收起')
  expect(app.text()).not.toContain('末')
})

test('choosing a tag leaves its reviews; one opens', async () => {
  const app = await openWith(() => () => h(OwnerReviews, { seriesId: SERIES }), {
    prepare: only(
      { detail: '天天充电', tips: '充电', buyPrice: '' },
      { detail: '能装', tips: '空间', imgUrl: '/a.jpg', videoUrl: '/b.mp4' },
    ),
  })
  expect(app.text()).toContain('--')
  await app.tap('空间(1)')
  expect(app.text()).not.toContain('天天充电')
  // The review has both a picture and a video, but only the video is shown.
  expect([app.all('video').length, app.all('[aria-label=查看图片1]').length]).toEqual([1, 0])
  await app.tap('能装')
  expect([app.route(), app.query().id]).toEqual(['chooseCar/pages/wom_detail/wom_detail', '2'])
})

// A month counts once its day is reached: from 15 April to 5 May is 1 - 1 = 0 months, from 6 May
// 2025 it is 12 - 1 = 11. A day in the future gives no age.
test.each([
  ['2025-03-05', '1年2个月'],
  ['2026-04-15', '0年0个月'],
  ['2025-05-06', '0年11个月'],
  ['2026-06-01', '--'],
  [undefined, '--'],
])('bought on %s, today is 2026-05-05: %s', (day, text) => {
  // Months count from 0, so 4 is May.
  vi.useFakeTimers({ now: new Date(2026, 4, 5), toFake: ['Date'] })
  expect(ownedFor(day)).toBe(text)
})
