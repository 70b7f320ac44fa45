/*
 * Opens the video pager on a test backend and checks which posts it shows, what it asks for on the
 * way and how a like behaves. `videos` rewrites the backend's posts before the page loads,
 * `nextVideo` turns the pager with a wheel event, and `inFront` reads the section that isn't
 * inert. The turns share one clock, `time`, which runs on from test to test.
 */
import { expect, test } from 'vitest'
import { postComments, posts } from '#backend/content/circleRows'
import type { Backend } from '#backend/index'
import { openPage, type TestApp } from '#tests/openPage'

const pager = 'circle/pages/vidioDetail/index'

let time = 0
async function nextVideo(app: TestApp) {
  const turn = new Event('wheel')
  // Both properties are read-only on an event, so plain assignment wouldn't do. Each turn is
  // stamped a second after the last: 1000, 2000, 3000.
  Object.defineProperties(turn, { deltaY: { value: 100 }, timeStamp: { value: (time += 1000) } })
  app.find('.video-pager')!.dispatchEvent(turn)
  await app.wait(1)
}
const inFront = (app: TestApp) => app.find('.video-pager section:not([inert])')!.textContent!

/** The backend's videos have these addresses. */
const videos = (addresses: string[]) => (backend: Backend) =>
  backend
    .rows(posts)
    .filter(post => post.duration)
    .forEach((post, at) => {
      // Addresses go to the posts with a duration in their order. With one address the first post
      // becomes 第1条 and the others lose their duration, so they no longer count as videos.
      if (addresses[at]) Object.assign(post, { videoUrl: addresses[at], content: `第${at + 1}条` })
      else post.duration = null
    })

// The second and fourth posts repeat the address of the first, so one turn leads from 第1条 to 第3条
// and the next to the end.
test('videos that are there already are passed over', async () => {
  const app = await openPage(pager, { prepare: videos(['/a.mp4', '/a.mp4', '/b.mp4', '/a.mp4']) })
  expect(inFront(app)).toContain('第1条')
  await nextVideo(app)
  expect(inFront(app)).toContain('第3条')
  await nextVideo(app)
  expect(inFront(app)).toContain('没有更多视频了')
})

test('a backend that always has the same video is not asked for ever', async () => {
  const app = await openPage(pager, { prepare: videos(Array(40).fill('/a.mp4')) })
  expect(app.sent('GetCircleListTopN').length).toBeLessThan(15)
  await nextVideo(app)
  expect(inFront(app)).toContain('没有更多视频了')
})

test('a video that the network has kept back comes when it is asked for again', async () => {
  const app = await openPage(pager, {
    prepare: videos(['/a.mp4', '/b.mp4', '/c.mp4', '/d.mp4', '/e.mp4', '/f.mp4']),
  })
  // Set only after the page has opened, so that the failure meets a later request and not the
  // first one.
  app.fail('GetCircleListTopN')
  await nextVideo(app)
  for (const place of [3, 4, 5, 6]) {
    await nextVideo(app)
    expect(inFront(app)).toContain(`第${place}条`)
  }
})

test('a video without comments is asked for by its id, and shown from what came with the tap meanwhile', async () => {
  const post = { dynamicId: 353, createUserId: 1010, content: '开头', videoUrl: '/x.mp4', duration: 5, commentcount: 0 }
  const app = await openPage(`${pager}?videoData=${encodeURIComponent(JSON.stringify(post))}`, {
    prepare: ({ rows, find }) => {
      rows(postComments).splice(0)
      Object.assign(find(posts, 353)!, { content: '全文', videoUrl: '/x.mp4' })
    },
  })
  // Only the first request names the tapped post; the pages after it are asked for without an id.
  expect(app.sent('GetCircleListTopN').map(({ query }) => [query.page, query.dynamicid])).toEqual([
    ['1', '353'],
    ['2', undefined],
    ['3', undefined],
    ['4', undefined],
  ])
  // The tap brought 开头 and the backend holds 全文, so this text proves that the backend's post has
  // replaced the tapped one.
  expect(inFront(app)).toContain('全文')
})

test('a shared link opens at its video', async () => {
  const app = await openPage('circle/pages/vidioDetail/vidioDetail?dynamicId=353', {
    prepare: ({ find }) => void Object.assign(find(posts, 353)!, { videoUrl: '/shared.mp4' }),
  })
  expect(app.find('.video-pager section:not([inert]) video')!.getAttribute('src')).toContain('/shared.mp4')
})

// The second tap neither votes again nor takes the like back; it only brings a message.
test('a like stays', async () => {
  const app = await openPage(pager, { user: 1001, prepare: videos(['/a.mp4']) })
  await app.tap('点赞')
  await app.tap('点赞')
  expect(app.text()).toContain('你已经点赞过了')
  expect(app.sent('AddVote')).toHaveLength(1)
  expect(app.sent('CancelVote')).toEqual([])
})
