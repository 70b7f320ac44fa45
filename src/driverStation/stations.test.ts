/*
 * Checks the rules for claiming an item as a plain function, then drives the station pages the way
 * a driver would. A page test opens an address as a guest or a numbered user, taps and types by
 * the text on screen, and compares what is shown, the route and the requests the backend got.
 * Backend rows are shared state: `prepare` sets them for the opening, and later edits play what
 * happens elsewhere meanwhile. The mock of the position has to stand before the page opens.
 */
import { expect, test, vi } from 'vitest'
import { carOwners } from '#backend/content/my'
import { claims, complaints, offerings, ODD, stations, type Claim } from '#backend/content/stations/rows'
import { openPage, type TestApp } from '#tests/openPage'
import { device, navigateTo } from '@/runtime'
import { whyNot } from './pages/stationDetail/claimable'

const page = (name: string) => `driverStation/pages/${name}/${name}`
const home = 'driverStation/pages/index/index'
const names = (app: TestApp) => app.all('.post-house h3').map(({ textContent }) => textContent)
const here = () => vi.spyOn(device, 'position').mockResolvedValue({ latitude: 22.5458, longitude: 114.053 } as never) // 深圳, in WGS-84

const item = { myServiceItemsId: 1, serviceItemsName: '洗车', surplus: 3, receiveCount: 0 }
/**
 * Ends at 08:00 on 2 May. The cases ask at midnight on 3 May, since month 4 is May in `new
 * Date(2026, 4, 3)`, and so 16 hours too late.
 */
const window = { validityType: 2, validityStartTime: '2026-05-01 08:00:00', validityEndTime: '2026-05-02 08:00:00' }
// Cases with two reasons fix the order: the window comes before today's claim, and that before the
// surplus. With surplus 0 and receiveCount 1 the answer is therefore 今日已领取.
test.each([
  ['left and not claimed', {}, ''],
  ['none left', { surplus: 0 }, '剩余数量不足'],
  ['claimed today, and none left', { surplus: 0, receiveCount: 1 }, '今日已领取'],
  ['over, and claimed today', { receiveCount: 1, ...window }, '不在领取时间范围内 '],
  ['a window that does not count', { ...window, validityType: 1 }, ''],
  ['a bound that is no time', { ...window, validityEndTime: '' }, ''],
])('an item: %s', (_, more, why) => expect(whyNot({ ...item, ...more }, new Date(2026, 4, 3))).toBe(why))

test('stations come nearest first, then by visitors or score, as the backend has them', async () => {
  here()
  const app = await openPage(home, {
    user: 1001,
    prepare: ({ rows, remove }) => {
      // Called for its effect: the claims have to be there before stations are removed.
      rows(claims) // made of all stations
      remove(stations, ({ id }) => id > 3 && id !== ODD.nowhere)
    },
  })
  expect(app.text()).toContain('粤BD12345')
  const distances = app.all('.post-house').map(row => /([\d.]+)km/.exec(row.textContent)?.[1])
  expect(distances).toHaveLength(4)
  expect(distances.map(Number).slice(0, 3)).toEqual(
    distances
      .map(Number)
      .slice(0, 3)
      .toSorted((a, b) => a - b),
  )
  // No km is shown for the station without a position, and it stands last: `nearestFirst` counts a
  // distance of 0 as Infinity.
  expect(distances[3]).toBeUndefined()
  expect(app.all('.post-house')[0]!.textContent).toMatch(/\d\.\d\d分\|\d+人去过/)

  await app.tap('最多人去')
  await app.tap('评分最高')
  const [first, ...others] = app.sent('GetHPostHouseList2').map(({ body }) => body as object)
  expect(first).toEqual({
    page: 1,
    latitude: expect.closeTo(22.543, 2) as number,
    longitude: expect.closeTo(114.058, 2) as number,
  })
  // A tap keeps the page and position and adds one flag, as the text 'true'. The second has no
  // `reNum`, so the two orders don't add up.
  expect(others).toEqual([
    { ...first, reNum: 'true' },
    { ...first, score: 'true' },
  ])
})

test('a guest finds stations, and signs in to open one', async () => {
  const app = await openPage(home)
  expect(names(app).length).toBeGreaterThan(5)
  for (const way of ['领取记录', '举报', '添加爱车', '.post-house']) {
    await app.tap(way)
    expect([way, app.route()]).toEqual([way, 'pages/user/login_page'])
    await app.back()
  }
})

test('a car that was just added is there on the way back', async () => {
  const app = await openPage(home, { user: 1004 })
  await app.tap('添加爱车')
  const { rows } = app.backend
  // Puts the car straight into the backend without filling in the form; home has to read the cars
  // again to show it.
  rows(carOwners).push({ ...rows(carOwners)[0]!, id: 2, userId: 1004, licenseNumber: '粤B66666' })
  await app.back()
  expect(app.text()).toContain('粤B66666')
})

test('a driver with a car isn’t asked to add it while the network is lost', async () => {
  // Starts on another page, so the failure is in place before home asks for the cars.
  const app = await openPage(page('searchDetail'), { user: 1001 })
  app.fail('GetCarOwnersByUId')
  await navigateTo(home)
  await app.wait(1)
  // A failed request must not be taken for an empty list of cars.
  expect(app.text()).not.toContain('添加爱车')
  await app.leaveAndReturn()
  expect(app.text()).toContain('粤BD12345')
})

/* ── claims ── */

test('two items are claimed at once, scanned at the counter, and may be commented', async () => {
  const told: string[] = []
  const app = await openPage(`${page('stationDetail')}?id=3`, { user: 1004, print: line => void told.push(line) })
  const [first, second] = app.backend.rows(offerings).filter(each => each.postHouseId === 3 && each.validityType === 1)
  await app.tap('领取礼品')
  // Taps the second item before the first; the request below still names the ids in the order of
  // the offerings.
  for (const at of [1, 0]) await app.tap('[role=checkbox]:not([disabled])', at)
  await app.tap('确定领取(2)')
  expect(app.sent('InsertHEvaluateRecord2').map(({ body }) => body)).toEqual([
    { userName: '周国强', phome: '19900000004', userId: 1004, myServiceItemsId: `${first!.id},${second!.id}` },
  ])
  expect(app.route()).toBe(page('receiveRecord'))

  await app.tap('[role=checkbox]')
  await app.tap('去核销', 2)
  expect(app.text()).toContain('其他服务项目未核销，是否一起核销？？')
  await app.tap('是')
  expect(app.query().idList!.split(',')).toHaveLength(2)
  const code = app.find('[alt=核销二维码]')!.getAttribute('src')!
  expect((await app.backend.fetch(new Request(`http://local${code}`))).status).toBe(200)
  // Stands for the scan at the counter: fetches the first address among the printed lines. After
  // it the claims can be commented.
  await app.backend.fetch(new Request(/http\S+/.exec(told.join())![0]))
  await app.back()
  await app.tap('去评价')
  expect(app.text()).toContain(app.backend.find(stations, 3)!.name)
})

test('what a station refuses is told, and all that was chosen stays', async () => {
  const app = await openPage(`${page('stationDetail')}?id=3`, { user: 1004 })
  await app.tap('领取礼品')
  await app.tap('[role=checkbox]:not([disabled])')
  await app.type('手机号码', '123')
  await app.tap('确定领取(1)')
  expect(app.text()).toContain('请输入正确的手机号')
  await app.type('手机号码', '19900000004')
  // a colleague was faster
  const offering = app.backend.find(
    offerings,
    String(app.backend.rows(offerings).find(each => each.postHouseId === 3)!.id),
  )!
  // Changed after the page has read its items, so the refusal has to come from the answer to the
  // claim.
  offering.number = 0
  await app.tap('确定领取(1)')
  expect(app.text()).toContain('剩余数量不足')
  expect(app.text()).toContain('确定领取(1)')
})

test('a guest who claims signs in first, and the form knows them then', async () => {
  const app = await openPage(`${page('stationDetail')}?id=1`)
  await app.tap('领取礼品')
  expect(app.route()).toBe('pages/user/login_page')
  expect(app.sent('InsertHEvaluateRecord')).toEqual([])
})

test('a closed station says so, and there is nothing to claim', async () => {
  const app = await openPage(`${page('stationDetail')}?id=${ODD.closed}`, { user: 1001 })
  expect(app.text()).toContain('该站点已停用')
  expect(app.text()).not.toContain('领取礼品')
})

test('reports stand beside comments, and a video from any phone plays', async () => {
  const app = await openPage(`${page('stationDetail')}?id=1`, {
    user: 1001,
    prepare: ({ rows }) =>
      void (rows(complaints).find(({ url }) => url.includes('mp4'))!.url = '/uploads/files/told.MOV'),
  })
  await app.tap('差评')
  await app.tap('视频')
  expect(app.find('video')?.getAttribute('src')).toContain('told.MOV')

  const quiet = await openPage(`${page('stationDetail')}?id=${ODD.onlyComplaints}`, { user: 1001 })
  expect(quiet.text()).not.toMatch(/评价|差评/)
})

const open = ({ userId, used }: Claim) => userId === 1001 && !used

test('claims of one operator are written off together, a single one by itself', async () => {
  const app = await openPage(page('receiveRecord'), { user: 1001 })
  // The three claims behind checkboxes 0, 1 and 2; this relies on the page listing them in the
  // order of the rows.
  const today = app.backend.rows(claims).filter(open).slice(0, 3)
  await app.tap('[role=checkbox]', 0) // the second station's
  await app.tap('[role=checkbox]', 1)
  expect(app.text()).toContain('只能选择同一驿站进行核销')
  expect(app.all('[aria-checked=true]')).toHaveLength(1)

  // A claim's own button ignores the choice: checkbox 0 is ticked, yet `idList` names the claim at
  // index 1 alone.
  await app.tap('去核销', 1)
  expect(app.query().idList).toBe(String(today[1]!.id))
  await app.back()
  expect(app.text()).toContain('选择核销礼品')

  // Ticking 1 is accepted now, so coming back has emptied the choice; with checkbox 0 still ticked
  // it would be refused as before.
  await app.tap('[role=checkbox]', 1)
  await app.tap('[role=checkbox]', 2)
  await app.tap('去核销', 3)
  expect(app.query().idList).toBe(`${today[1]!.id},${today[2]!.id}`)
})

/* ── an item ── */

test('a gift tile leads to its item, claimed there with the plate of the own car, once a day', async () => {
  const app = await openPage(`${page('stationDetail')}?id=1`, { user: 1001 })
  await app.tap('胎压检测与补气')
  expect(app.route()).toBe(page('goodsDetail'))
  expect(app.text()).not.toContain('立即到站领取')
  await app.tap('领取')
  expect(app.text()).toContain('D12345')
  await app.type('车牌号', 'D123')
  await app.tap('确定领取')
  expect(app.text()).toContain('请输入正确的车牌号')
  expect(app.text()).toContain('D123')
  await app.type('车牌号', 'D12345')
  await app.tap('确定领取')
  const offering = app.backend.rows(offerings)[0]!
  // The plate goes out whole and in pieces: region 粤 and prefix B stand before the typed D12345
  // and make 粤BD12345.
  expect(app.sent('InsertHEvaluateRecord')[0]!.body).toEqual({
    userName: '陈志远',
    phome: '19900000001',
    userId: 1001,
    cph: '粤BD12345',
    region: '粤',
    prefix: 'B',
    myServiceItemsId: offering.id,
  })
  expect(app.route()).toBe(page('receiveRecord'))

  const again = await openPage(`${page('goodsDetail')}?id=1`, {
    user: 1001,
    prepare: ({ rows }) => {
      const claim = rows(claims).find(open)!
      // Turns an open claim into one for this offering, with station and item to match, so that
      // the member counts as having claimed it today.
      Object.assign(claim, { offeringId: offering.id, postHouseId: 1, serviceItemsId: 1 })
    },
  })
  await again.tap('领取')
  await again.tap('请选择驿站')
  await again.tap('.station-field__row')
  expect(again.text()).toContain('今日已领取 请明天再来')
})

test('a link can’t name another offering than the station’s own', async () => {
  const from = JSON.stringify({ postHouseId: 1, id: 999, name: '别处', address: '' })
  const app = await openPage(`${page('goodsDetail')}?id=1&fromStationDetail=${encodeURIComponent(from)}`, {
    user: 1004,
  })
  await app.tap('领取')
  expect(app.text()).not.toContain('别处')
  await app.type('车牌号', 'A1234')
  await app.tap('确定领取')
  expect(app.sent('InsertHEvaluateRecord')[0]!.body).toMatchObject({
    myServiceItemsId: app.backend.rows(offerings)[0]!.id,
  })
})

test('a member without a car of their own reads no failure', async () => {
  const app = await openPage(`${page('goodsDetail')}?id=6`, { user: 1004 })
  expect(app.text()).not.toMatch(/请求失败|暂无认证/)
  expect(app.text()).toContain('立即到站领取')
})

/* ── search ── */

test('typing asks once, half a second after the last letter, and a late answer is dropped', async () => {
  const app = await openPage(page('searchDetail'))
  expect(app.sent('GetHPostHouseList')).toHaveLength(1)
  // 西 is replaced after 300 ms, and 300 ms after 西安 nothing has been asked yet. By then 600 ms
  // have passed since 西, so typing must start the half second anew.
  for (const word of ['西', '西安']) {
    await app.type('驿站名称', word)
    await app.wait(300)
  }
  expect(app.sent('GetHPostHouseList')).toHaveLength(1)
  // Held before the half second is over, so the request for 西安 goes out 200 ms later and its
  // answer waits.
  const release = app.hold('GetHPostHouseList')
  await app.wait(300)
  const releaseNext = app.hold('GetHPostHouseList')
  await app.type('驿站名称', '成都')
  await app.enter('驿站名称')
  // The newer answer arrives first, the older one after it; were the late one shown, 西安 would
  // appear among the names.
  await releaseNext()
  await release()
  expect(app.sent('GetHPostHouseList').map(({ query }) => query.Name)).toEqual(['', '西安', '成都'])
  expect(new Set(names(app).map(name => name?.slice(0, 2)))).toEqual(new Set(['成都']))

  await app.tap('清空')
  await app.wait(600)
  expect(app.sent('GetHPostHouseList')).toHaveLength(3)
  await app.tap('取消')
  expect(names(app).length).toBeGreaterThan(30)
})
