/*
 * Drives the page stack through its own calls and through a history in memory, and compares the
 * open routes with where the trail stands. The pages made here write what happens to them into the
 * shared `events`, `records` and `tools`. Before each test the stack starts at `a/home`, and
 * `events` and `records` are emptied once the first page has shown. A step on the trail gives no
 * promise for the move it sets off, so `settled` leaves the stack time to follow.
 */
import { createApp, defineComponent, h, ref, type App } from 'vue'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { ask } from './feedback'
import { MemoryTrail } from './history'
import { onBackPress, onHide, onPicked, onShow, usePage, usePageQuery, usePageRecord, type PageTools } from './hooks'
import { allPages, pageStack, topPage } from './livePages'
import Phone from './parts/Phone.vue'
import { pageMap } from './pageMap'
import * as nav from './stack'

const events: string[] = []
const hold = ref(false)
const records: unknown[] = []
let tools: PageTools

/** A page that tells what happens to it. */
const page = (name: string) =>
  defineComponent({
    setup() {
      const query = usePageQuery()
      const said = `${name}${query.id ?? ''}`
      // Each page that is set up overwrites this, so a test takes out an earlier page's tools
      // before it opens the next one.
      tools = usePage()
      records.push(usePageRecord())
      onShow(() => events.push(`${said} shows`))
      onHide(() => events.push(`${said} hides`))
      onPicked<string>('car', car => events.push(`${said} takes ${car}`))
      onBackPress(() => hold.value)
      return () => h('p', said)
    },
  })

const pages = { 'a/home': page('home'), 'a/other': page('other'), 'b/list': page('list'), 'b/edit/edit': page('edit') }
const tab = (route: string) => ({ route, text: route, icon: '', activeIcon: '' })
const routes = () => pageStack.value.map(one => one.route)
const settled = () => new Promise(resolve => setTimeout(resolve, 5))

/** A page that comes when the returned function is called. */
function slow(route: string) {
  // The executor below runs at once, so the real resolver is in place when it is returned. Until
  // it is called, a move to this route waits in `bring` and holds up the queue behind it.
  let arrive = () => {}
  const arrival = new Promise<void>(resolve => (arrive = resolve))
  pageMap.set(route, () => arrival.then(() => ({ default: page(route) })))
  return arrive
}

let app: App
let trail: MemoryTrail
async function begin(address: string) {
  trail = new MemoryTrail(address)
  await nav.startPages({ tabs: () => [tab('a/home'), tab('a/other')], pages, trail })
}
beforeEach(async () => {
  document.body.innerHTML = '<div id="app"></div>'
  await begin('a/home')
  app = createApp(Phone)
  app.mount('#app')
  await settled()
  events.length = records.length = 0
  hold.value = false
})
afterEach(() => app.unmount())

test('pages below stay alive, and a pick reaches the page that asked for it, once', async () => {
  await nav.navigateTo('b/list', { id: 7 })
  await nav.navigateTo('../b/edit/edit?id=1&name=a%26b')
  expect(routes()).toEqual(['a/home', 'b/list', 'b/edit/edit'])
  expect(topPage.value?.query).toEqual({ id: '1', name: 'a&b' })
  events.length = 0
  await nav.setPrePage('van', 'car')
  expect(events).toEqual(['list7 shows', 'list7 takes van'])
  await nav.navigateTo('b/edit/edit')
  events.length = 0
  await nav.navigateBack()
  expect(events).toEqual(['list7 shows'])
})

test('the record arrives as the same object, and as a copy after a reload', async () => {
  const car = { id: 5 }
  await nav.navigateTo('b/edit/edit', {}, car)
  expect(records.at(-1)).toBe(car)
  expect(trail.entry()?.record).toEqual(car)
})

test('two taps on one link open one page', async () => {
  // Both calls come to the same key, `push` and the address, so the second gets the promise of the
  // first and queues nothing.
  await Promise.all([nav.navigateTo('b/list', { id: 1 }), nav.navigateTo('b/list', { id: 1 })])
  expect(routes()).toEqual(['a/home', 'b/list'])
})

test('of two quick taps on different links the first one counts', async () => {
  const taps = [nav.navigateTo('b/list'), nav.navigateTo('b/edit/edit')]
  // The second tap came from `a/home`, which `b/list` covers by the time its turn comes. It is
  // refused and rejects, so `Promise.all` would fail here.
  await Promise.allSettled(taps)
  expect(routes()).toEqual(['a/home', 'b/list'])
  // This move came from `b/list`, which has left the stack when it begins. That doesn't count as
  // covered, and the page opens above `a/home`.
  await Promise.all([nav.navigateBack(), nav.navigateTo('b/edit/edit')]) // no tap: one step follows the other
  expect(routes()).toEqual(['a/home', 'b/edit/edit'])
})

test('tabs keep their page until a relaunch, and close what lies above them', async () => {
  const home = topPage.value
  await nav.switchTab('a/other')
  await nav.navigateTo('b/list')
  await nav.switchTab('/a/home')
  expect(topPage.value).toBe(home)
  expect(trail.entry()?.depth).toBe(0)
  await nav.navigateTo('b/list')
  await nav.reLaunch('b/edit/edit')
  expect(allPages.value.map(one => one.route)).toEqual(['b/edit/edit'])
  // The relaunched page has depth 0, so there is no entry to go back to. The home tab opens in its
  // place, as a new page, because the relaunch has dropped the kept tabs.
  await nav.navigateBack()
  expect(routes()).toEqual(['a/home'])
  expect(topPage.value).not.toBe(home)
})

test('what cannot open says so and changes nothing', async () => {
  await expect(nav.reLaunch('no/such/page')).rejects.toThrow('页面不存在')
  await expect(nav.navigateTo('a/other')).rejects.toThrow()
  expect(routes()).toEqual(['a/home'])
})

test("the browser's own back and forward move the stack", async () => {
  await nav.navigateTo('b/list', { id: 1 })
  await nav.navigateTo('b/edit/edit')
  trail.go(-1)
  await settled()
  expect(routes()).toEqual(['a/home', 'b/list'])
  trail.go(1)
  await settled()
  expect(routes()).toEqual(['a/home', 'b/list', 'b/edit/edit'])
  hold.value = true
  // This lands at depth 0 while the page in front has depth 2. The page keeps the step for itself,
  // so the trail goes 2 - 0 = 2 entries forward again.
  trail.go(-2)
  await settled()
  expect(routes()).toEqual(['a/home', 'b/list', 'b/edit/edit'])
})

test('after a reload on a deep page, back opens the page that lay below', async () => {
  await nav.navigateTo('b/list', { id: 3 })
  await nav.navigateTo('b/edit/edit')
  // Forgets the live pages but keeps the trail, as a reload does. Only the page in front is made;
  // `b/list` is built from its address when the pick goes back to it.
  await nav.startPages({ tabs: () => [tab('a/home'), tab('a/other')], pages, trail })
  expect(routes()).toEqual(['b/edit/edit'])
  await nav.setPrePage('truck', 'car')
  expect(events.slice(-2)).toEqual(['list3 shows', 'list3 takes truck'])
  await nav.switchTab('a/other')
  expect(routes()).toEqual(['a/other'])
})

test('a late "go back" never closes another page', async () => {
  await nav.navigateTo('b/list')
  const list = tools
  await nav.navigateTo('b/edit/edit')
  const { leave } = tools
  await nav.navigateBack()
  await leave()
  expect(routes()).toEqual(['a/home', 'b/list'])
  const arrive = slow('b/slow')
  const opening = nav.navigateTo('b/slow')
  // Called while `b/list` is still in front, but queued behind the opening. When its turn comes,
  // `b/slow` is there and must stay.
  const leaving = list.leave()
  arrive()
  await Promise.all([opening, leaving])
  expect(routes()).toEqual(['a/home', 'b/list', 'b/slow'])
})

test('leaving goes back at once, hands its result down, and its text stays to be read', async () => {
  await nav.navigateTo('b/list')
  await nav.navigateTo('b/edit/edit')
  await tools.leave('保存成功', { car: 'van' })
  expect(events).toContain('list takes van')
  expect(document.body.textContent).toContain('保存成功')
  expect(routes()).toEqual(['a/home', 'b/list'])
})

test('whoever is faster than the reply still learns that it worked, and the page below what has changed', async () => {
  await nav.navigateTo('b/list')
  await nav.navigateTo('b/edit/edit')
  const { leave } = tools
  trail.go(-1)
  await settled()
  events.length = 0
  await leave('保存成功', { car: 'van' })
  expect(events).toEqual(['list takes van'])
  expect(document.body.textContent).toContain('保存成功')
  expect(routes()).toEqual(['a/home', 'b/list'])
})

test.each([false, true])('leaving may lead past the page of a record that is gone (user faster: %s)', async faster => {
  await nav.navigateTo('b/list')
  await nav.navigateTo('b/list', { id: 5 })
  await nav.navigateTo('b/edit/edit')
  const { leave } = tools
  if (faster) {
    trail.go(-1)
    await settled()
  }
  events.length = 0
  // Two steps down from the edit page lead to the first list. The faster user has already gone one
  // of them; two more from there would end at `a/home`.
  await leave('', { car: 'none' }, 2)
  expect(routes()).toEqual(['a/home', 'b/list'])
  expect(events).toContain('list takes none')
})

test('a step back on the first page closes what is open there, and only then leaves the app', async () => {
  trail = new MemoryTrail('elsewhere')
  // An entry without a state counts as not ours: the start marks it as the outside and pushes the
  // same address again above it. So the first step back lands on the outside entry and is undone,
  // as it only closes the question.
  trail.push(undefined as never, 'b/list')
  await nav.startPages({ tabs: () => [tab('a/home'), tab('a/other')], pages, trail })
  const answer = ask('真的吗')
  await settled()
  trail.go(-1)
  expect(await answer).toBe(false)
  await settled()
  expect([routes(), trail.address()]).toEqual([['b/list'], '#/b/list'])
  trail.go(-1)
  await settled()
  expect(trail.address()).toBe('#/elsewhere')
})

test('whoever goes elsewhere before the first page is there begins there', async () => {
  const arrive = slow('b/first')
  const starting = begin('b/first')
  await settled()
  trail.push(undefined as never, 'b/list')
  // This arrival gives up the fetch of `b/first`. The start then waits for the queued move and
  // doesn't fail, because that move has brought a page.
  trail.go(0)
  await starting
  expect(routes()).toEqual(['b/list'])
  arrive()
  await settled()
  expect(routes()).toEqual(['b/list'])
})

test('who can’t leave the app by a step back goes on as before', async () => {
  // Nothing lies below the outside entry, so the trail stays on it while `a/home` is still shown.
  // The next move first pushes an entry for `a/home` again, or the later step back would miss it.
  trail.go(-1)
  await settled()
  await nav.navigateTo('b/list')
  trail.go(-1)
  await settled()
  expect([routes(), trail.entry()?.depth]).toEqual([['a/home'], 0])
})

test('a question stays with the page that asked it, and ends with it', async () => {
  await nav.navigateTo('b/list')
  const answer = ask('请完善资料')
  await nav.navigateTo('b/edit/edit')
  await settled()
  expect(document.body.textContent).not.toContain('请完善资料')
  await nav.navigateBack()
  await vi.waitFor(() => expect(document.body.textContent).toContain('请完善资料'))
  await nav.switchTab('a/other')
  expect(await answer).toBe(false)
})

test("the user's own steps give up what is still on its way", async () => {
  await nav.navigateTo('b/list')
  const arrive = slow('b/wanted')
  const opening = nav.navigateTo('b/wanted')
  // The trail gets its entry only after the page has been fetched, so it still stands at `b/list`,
  // and one step back is `a/home`.
  trail.go(-1)
  await expect(opening).rejects.toThrow()
  arrive()
  await settled()
  expect(routes()).toEqual(['a/home'])
})

test('two quick steps back after a reload end where the browser stands', async () => {
  trail.push({ key: 'below', depth: 1 }, 'b/below')
  await nav.navigateTo('b/list')
  // `navigateTo` has counted from `a/home` and given depth 1, so this makes it 2, above `b/below`.
  // The second step back must give up the fetch of `b/below`: finished late, it would write its
  // address over the entry of `a/home`.
  trail.replace({ key: 'top', depth: 2 }, 'b/list')
  const arrive = slow('b/below')
  await nav.startPages({ tabs: () => [tab('a/home'), tab('a/other')], pages, trail })
  trail.go(-1)
  await settled()
  trail.go(-1)
  await settled()
  arrive()
  await settled()
  expect([routes(), trail.address()]).toEqual([['a/home'], '#/a/home'])
})
