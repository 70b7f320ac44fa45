/*
 * Opens the home page against the test backend and checks what it draws, where its icons and
 * adverts lead and which calls it sends. Rows are put in place before the page opens, because the
 * page asks for them at its start. Where only the calls of a later step matter, the number sent so
 * far is remembered and the list is cut there. The network is switched by window events, and the
 * tests share that state.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { adverts, icons, type Advert, type HomeIcon } from '#backend/content/home'
import { series } from '#backend/catalogue/cars'
import { openPage } from '#tests/openPage'
import { device } from '@/runtime'

const HOME = 'pages/home/home'
/**
 * These go out with the news at the start, and go out again without the news when the network
 * returns.
 */
const around = ['GetCarAdList', 'GetCarInquiryList', 'GetIconInfoList']
const network = (there: boolean) => window.dispatchEvent(new Event(there ? 'online' : 'offline'))
// Some tests go offline; without this the next one could begin without a network.
afterEach(() => network(true))

test('the start asks for the first channel alone, and draws news with series between them', async () => {
  const app = await openPage(HOME, {
    user: 1001,
    // the light trucks' list is left with two series: too few for a strip
    prepare: ({ rows }) => {
      const trucks = rows(series).filter(one => one.levelId === 48 && !one.stopProduction)
      for (const truck of trucks.slice(2)) truck.stopProduction = 1
    },
  })
  await app.wait(200)
  // Only the last part of each path is compared, and sorted, since the order in which parallel
  // calls leave doesn't matter here.
  const first = app.sent().map(call => call.path.split('/').at(-1))
  expect(first.sort()).toEqual([...around, 'GetIndexNewList', 'GetIsAppDisplay', 'appConfig.json'].sort())
  const pages = app.all('.icons__page').map(page => page.querySelectorAll('button').length)
  expect(pages.slice(0, 3)).toEqual([5, 5, 5])
  expect(app.text()).toMatch(/找充电站.*服务说明/s) // the last icon of the reply stands first

  const rows = app.all('.news-item, .cover-story, .car-strip').map(row => row.classList[0])
  const [news, strip, cover] = ['news-item', 'car-strip', 'cover-story']
  // Leaving the strip aside, each fifth story is a cover: four news and a cover, twice over. The
  // strip follows the first story, and the trucks' list, cut to two series, adds no second strip.
  expect(rows).toEqual([news, strip, news, news, news, cover, news, news, news, news, cover])

  await app.tap('询底价')
  expect(app.route()).toBe('chooseCar/pages/enquiry/enquiry')
  expect(app.query()).toMatchObject({ consultType: '1' })
})

/**
 * A complete icon by default, so that each case names just the fields that decide where it leads.
 */
const icon = (more: Partial<HomeIcon>): HomeIcon => ({
  iconId: 1,
  iconName: '入口',
  iconImgUrl: '',
  type: 3,
  appId: '',
  isLogin: false,
  iconUrl: '',
  ...more,
})
// no frame opens for about: addresses, so nothing leaves the test
test.each([
  ['a page', { iconUrl: '/home/dealers/dealersList?x=1' }, 'home/dealers/dealersList', { x: '1' }],
  ['a tab', { iconUrl: '/pages/chooseCarIndex/chooseCarIndex' }, 'pages/chooseCarIndex/chooseCarIndex', {}],
  ['a page for members', { isLogin: true, iconUrl: '/home/dealers/dealersList' }, 'pages/user/login_page', {}],
  [
    'a web page with all that its address holds',
    { type: 2, iconUrl: 'about:guide?showNav=1&b=2&query=id|5,k|6' },
    'pages/webview/webview-nav',
    { url: 'about:guide?showNav=1&b=2', query: 'id|5,k|6' },
  ],
  ['a bare web page', { type: 2, iconUrl: 'about:guide' }, 'pages/webview/webview', { url: 'about:guide' }],
])('an icon opens %s', async (_, more, route, query) => {
  // The splice replaces all icons with the one of the case, so the tap on 入口 can't meet another.
  const prepare = ({ rows }: { rows: (of: typeof icons) => HomeIcon[] }) =>
    void rows(icons).splice(0, Infinity, icon(more))
  const app = await openPage(HOME, { prepare: prepare as never })
  await app.tap('入口')
  // For the long web address, showNav and b stay in url, while id|5,k|6 is taken out into a query
  // of its own; the bare address gives a url alone and goes to the other web view page.
  expect([app.route(), app.query()]).toEqual([route, query])
})

test('an advert starts its mini program, or says that WeChat is missing', async () => {
  // The part of xuHang behind the bar, wx-77, becomes the program to open, and linkUrl becomes the
  // path within it.
  const advert: Advert = { advertId: 1, photoPath: '/a.jpg', linkUrl: 'pages/order?id=3', xuHang: 'mini|wx-77' }
  const app = await openPage(HOME, { prepare: ({ rows }) => void rows(adverts).splice(0, Infinity, advert) })
  await app.tap('.adverts__picture')
  expect(app.text()).toContain('未安装微信App')
  const openMiniProgram = vi.fn(async () => {})
  // Set only after the first tap, so that the same advert is tried both without WeChat and with
  // it.
  device.wechat = { openMiniProgram } as never
  await app.tap('.adverts__picture')
  expect(openMiniProgram).toHaveBeenCalledExactlyOnceWith('wx-77', 'pages/order?id=3')
})

test('the cards change the news; a tap on the chosen one sends nothing', async () => {
  const app = await openPage(HOME)
  const before = app.sent().length
  await app.tap('推荐', 1)
  expect(app.sent()).toHaveLength(before)
  await app.tap('选车攻略')
  expect(
    app
      .sent()
      .slice(before)
      .map(call => call.query),
  ).toEqual([{ categoryID: '228', page: '1' }])
  expect(app.all('.news-card').length).toBeGreaterThan(3)
  expect(app.all('.news-item')).toHaveLength(0)
})

test('a channel loads when it is first shown, and again only if it failed', async () => {
  const app = await openPage(HOME)
  const asked = () => app.sent('GetNewsPageds').map(call => call.query.categoryID)
  // The failure is armed before the tap, because showing the channel sends its call.
  app.fail('GetNewsPageds')
  await app.tap('重卡')
  expect(app.text()).toContain('重新加载')
  await app.tap('资讯')
  await app.tap('重卡')
  await app.tap('资讯')
  await app.tap('重卡')
  // 重卡 fails and is asked for again on the second visit; the third visit to it and the second to
  // 资讯 add nothing, which leaves three calls out of five taps.
  expect(asked()).toEqual(['232|276', '81', '232|276'])
  expect(app.text()).toContain('重卡')
})

test('after a lost network the first channel is there, with everything fresh but the news it has', async () => {
  const app = await openPage(HOME)
  await app.tap('无人车')
  const before = app.sent().length
  network(false)
  await app.wait(0)
  expect(app.find('.title-list__item.active')).toBeNull()
  expect(app.sent()).toHaveLength(before)
  network(true)
  await app.wait(0)
  expect(app.find('.title-list__item.active')!.textContent).toBe('推荐')
  const again = app
    .sent()
    .slice(before)
    .map(call => call.path.split('/').at(-1))
  // GetIndexNewList is absent: the first channel kept the news it got at the start.
  expect(again.sort()).toEqual([...around, 'GetIsAppDisplay', 'appConfig.json'].sort())
})

test('news that never came are asked for when the network is back', async () => {
  network(false)
  const app = await openPage(HOME)
  for (const call of ['GetIndexNewList', ...around]) app.fail(call)
  expect(app.text()).toContain('网络连接已断开')
  network(true)
  await app.wait(0)
  await app.wait(0)
  expect(app.all('.news-item').length).toBeGreaterThan(0)
})
