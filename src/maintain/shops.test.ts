/*
 * Walks through the repair shops as their users and owners do: finding them with or without a
 * position, a shop's page with its favourite, news and coupons, and a new shop signing up. `here`
 * and `nowhere` decide what the phone says about its position and have to be called before the
 * page opens. Outcomes are checked on the page and, where something is stored, in the backend's
 * rows. Some tests change those rows behind an open page to see how it copes with old data.
 */
import { expect, test, vi } from 'vitest'
import { repairShops } from '#backend/catalogue/repairShops'
import { awards, couponRows } from '#backend/content/coupons'
import { keptShops, shopNews } from '#backend/content/repair/rows'
import { openPage, type TestApp } from '#tests/openPage'
import { device } from '@/runtime'

const home = 'maintain/pages/index/index'
const search = 'maintain/pages/shop_list/shop_list'
const detail = 'maintain/pages/shop_detail/shop_detail'
const enter = 'maintain/pages/enter/enter'

/**
 * Stands in for the phone's answer, so that distances don't depend on the machine that runs the
 * test.
 */
const here = () => vi.spyOn(device, 'position').mockResolvedValue({ latitude: 22.5458, longitude: 114.053 }) // 深圳, in WGS-84
const nowhere = () => vi.spyOn(device, 'position').mockRejectedValue(new Error('refused'))
/**
 * The whole heading is read, with any badge in front of the name, as in "V认证 周记新能源维修".
 */
const names = (app: TestApp) => app.all('.repair-shop h3').map(({ textContent }) => textContent?.trim())

test('the repair home finds shops nearby, the nearest first, and leads to those of a brand', async () => {
  here()
  const app = await openPage(home)
  // Reads the number in front of "Km". A row without a distance makes this throw, so it also
  // proves that each shop has one.
  const distances = app.all('.repair-shop').map(row => Number(/([\d.]+)Km/.exec(row.textContent!)![1]))
  expect(distances).toHaveLength(10)
  // `toSorted` sorts a copy, so the page's order is still there to compare with. The comparison by
  // number matters: as text, 10.2 would come before 9.5.
  expect(distances).toEqual(distances.toSorted((a, b) => a - b))
  await app.tap('骋牧汽车')
  expect(app.route()).toBe(search)
  // The brand arrives as the search word, so the user sees it in the box and can change it.
  expect(app.find('input')).toMatchObject({ value: '骋牧汽车' })
  expect(app.all('.repair-shop').every(row => row.textContent!.includes('骋牧'))).toBe(true)
})

test('without a position the home says so, and all else on it is there', async () => {
  nowhere()
  const app = await openPage(home)
  expect(app.text()).toContain('没有获取到您的位置')
  expect(app.text()).toContain('骋牧汽车')
  // Not even a request with zeros may go out before the user asks for all shops.
  expect(app.sent('GetShopList')).toEqual([])
  await app.tap('配件报价')
  expect(app.find('.part-row')!.textContent).toMatch(/479.90元.*材料费:359.90元/)
  await app.tap('附近的店')
  await app.tap('查看全部')
  expect(names(app)).toHaveLength(10)
  // The button has done its work and disappears, and no shop claims a distance that can't be
  // known.
  expect(app.text()).not.toMatch(/查看全部|Km/)
})

test('without a position a search still finds shops, and tells no distances', async () => {
  nowhere()
  const app = await openPage(search)
  expect(app.text()).toContain('没有获取到您的位置')
  expect(app.sent('GetShopListBySearch')).toEqual([])
  // Choosing an order counts as wanting shops in spite of the missing position. The first request
  // goes out only then, with 0 for both coordinates.
  await app.tap('人气排名')
  expect(app.sent('GetShopListBySearch')[0]!.query).toMatchObject({ Latitude: '0', Longitude: '0', sort: '4' })
  expect(names(app)).toHaveLength(10)
  expect(app.text()).not.toContain('Km')
})

test('the search waits until the user has typed, and a cleared box leaves what was found', async () => {
  here()
  const app = await openPage(search)
  // Two words in quick succession must cause one search, for the second. The empty keyword in the
  // list below is the request made on opening.
  for (const word of ['周', '周记']) await app.type('品牌/店铺名称', word)
  await app.wait(500)
  expect(app.sent('GetShopListBySearch').map(({ query }) => query.keyword)).toEqual(['', '周记'])
  await app.tap('清空')
  // Longer than the pause that was enough for a typed word, so a search set off by clearing would
  // have changed the list by now.
  await app.wait(1000)
  expect(names(app)).toEqual(['V认证 周记新能源维修'])
})

test('a guest signs in before anything of a shop is asked for', async () => {
  const app = await openPage(`${detail}?id=1`)
  expect(app.route()).toBe('pages/user/login_page')
  // Being led to the sign-in page isn't enough: the shop's data mustn't have been asked for on the
  // way.
  expect(app.sent('Maintainer')).toEqual([])
})

test('a visit is counted; the shop is kept as a favourite and let go', async () => {
  const app = await openPage(`${detail}?id=2`, {
    user: 1002,
    // A known start makes the visit visible: opening the page takes 7 to 8.
    prepare: ({ find }) => void (find(repairShops, 2)!.hits = 7),
  })
  expect(app.backend.find(repairShops, 2)!.hits).toBe(8)
  await app.tap('收藏')
  expect(app.backend.rows(keptShops)[0]).toMatchObject({ maintainerId: 2, userId: 1002 })
  // After a restart the pressed button can't be left over from the tap, so the favourite must have
  // been read back.
  await app.restart()
  expect(app.find('[aria-pressed="true"]')).not.toBeNull()
  await app.tap('收藏')
  expect(app.backend.rows(keptShops).some(({ userId }) => userId === 1002)).toBe(false)
})

test('what a shop has and lacks', async () => {
  const app = await openPage(`${detail}?id=1`, {
    user: 1001,
    prepare({ find, rows, remove }) {
      // 支付宝 is in the stored text, yet the items marked as there are expected to be the parking
      // space and WIFI alone. Zeros for the coordinates mean that the shop has no position.
      Object.assign(find(repairShops, 1)!, { facilities: '支付宝,停车位,WIFI', latitude: 0, longitude: 0, photos: [] })
      // The shop's own news goes first; then a row of another shop is made over to it, so exactly
      // one item is left to be shown.
      remove(shopNews, ({ maintainerId }) => maintainerId === 1)
      Object.assign(rows(shopNews)[0]!, {
        maintainerId: 1,
        title: '刹车片更换工时减半',
        imgUrl: '/uploads/scene/shop~1.jpg',
      })
    },
  })
  expect(app.all('li.there').map(({ textContent }) => textContent?.trim())).toEqual(['停车位', 'WIFI'])
  await app.tap('商家动态')
  expect(app.text()).toContain('刹车片更换工时减半')
  // Replaced just before the tap, to show that without a position the user gets a message and no
  // map is opened.
  device.open = vi.fn()
  await app.tap('去这里')
  expect(app.text()).toContain('暂无位置信息')
  expect(device.open).not.toHaveBeenCalled()
})

test('the brand page finds the series of a brand itself', async () => {
  const app = await openPage(`${detail}?id=1`, { user: 1001 })
  await app.tap('骋牧汽车')
  // The brand's id is the whole query: no series goes along with it.
  expect([app.route(), app.query()]).toEqual(['chooseCar/pages/brandDetails/brandDetails', { brandid: '5' }])
})

test('a coupon is claimed until none is left to the user, who then finds it among theirs', async () => {
  const app = await openPage(`${detail}?id=1`, {
    user: 1002,
    prepare({ rows, find }) {
      // Coupons claimed in the backend's sample data would count towards the limit, so the user
      // starts with none.
      rows(awards).splice(0, Infinity)
      // The arguments are worked out before `splice` empties the table, so coupon 1 can still be
      // found and copied here.
      rows(couponRows).splice(0, Infinity, {
        ...find(couponRows, 1)!,
        down: 20,
        reached: 200,
        amount: 9,
        countLimit: 2,
      })
    },
  })
  await app.tap('优惠券')
  expect(app.text()).toMatch(/¥ 20 满200元可用满减券/)
  // The claim is carried out but its answer is lost; the page must report success and one coupon
  // must be stored.
  app.fail('GetUsertCoupons', 'unanswered')
  await app.tap('立即领取')
  expect([app.text(), app.backend.rows(awards).length]).toEqual([expect.stringContaining('提交成功'), 1])
  app.backend.rows(couponRows)[0]!.countLimit = 1 // somebody has changed the offer
  // The page still offers another because it knows a limit of 2. The backend has 1 by now and one
  // is claimed already, so it refuses.
  await app.tap('继续领取')
  expect(app.text()).toContain('领取失败')
  await app.tap('已领取')
  expect(app.route()).toBe('coupons/pages/couponsHistory/couponsHistory')
})

test('a shop signs up: its facilities become names, and it is found once it has been approved', async () => {
  here()
  // Takes the place of the phone's file picker and returns a small picture at once.
  device.pickFiles = async () => [new File(['x'], 'logo.png', { type: 'image/png' })]
  // With `holdBack` a new shop stays out of the search results until `approve` is called at the
  // end.
  const app = await openPage(enter, { holdBack: true })
  // Ten digits, one short of a mobile number, so the first step refuses it.
  await app.type('注册账号', '1381234567')
  await app.tap('下一步')
  expect(app.text()).toContain('手机号有误')
  // This number is registered already, but the first step doesn't notice: the page learns of it
  // only when the whole form is submitted.
  await app.type('注册账号', '13810000001')
  await app.type('设置密码', 'abc123')
  await app.type('确认密码', 'abc124')
  await app.tap('下一步')
  expect(app.text()).toContain('确认密码不正确')
  await app.type('确认密码', 'abc123')
  await app.tap('下一步')
  expect(app.sent('AddShopInfo')).toEqual([])

  await app.tap('.media-field__add')
  const typed = { 门店名称: '路路通货车维修', 门店地址: '深圳市宝安区创业路1号', 营业时间: '8:00 - 20:00' }
  const people = { 联系人: '陆师傅', 联系电话: '13800000000', 门店介绍: '专修轻卡' }
  for (const [field, text] of Object.entries({ ...typed, ...people })) await app.type(field, text)
  await app.tap('支付宝支付')
  await app.tap('WIFI')
  await app.tap('入驻')
  expect(app.text()).toContain('请勾选平台服务协议')
  await app.tap('我已阅读并同意')
  await app.tap('入驻')
  expect(app.text()).toContain('该手机号已注册')
  // The refusal must not cost the user what they typed. The same is checked again after they went
  // back to change the number.
  expect(app.find('textarea')).toMatchObject({ value: '专修轻卡' })
  await app.back()
  await app.type('注册账号', '13810000099')
  await app.tap('下一步')
  expect(app.find('textarea')).toMatchObject({ value: '专修轻卡' })
  await app.tap('入驻')
  expect(app.text()).toContain('提交成功')
  // The request names facilities by number in the order in which they were ticked, 3 and then 1;
  // the backend stores their names in that order.
  expect(app.sent('AddShopInfo').at(-1)!.body).toMatchObject({ facilities: '3,1', entryFee: 0, account: '13810000099' })
  expect(app.backend.rows(repairShops)[0]).toMatchObject({ name: '路路通货车维修', facilities: '支付宝支付,WIFI' })

  // Asks the backend directly, since the page under test isn't a search. `Request` needs a full
  // address, so any host will do, and the Chinese keyword is encoded when the address is parsed.
  const found = async () => {
    const { backend } = app
    const asked = 'keyword=路路通&sort=3&Latitude=0&Longitude=0'
    const reply = await backend.fetch(new Request(`http://x/api/Maintainer/GetShopListBySearch?${asked}`))
    return ((await reply.json()) as { data: unknown[] }).data.length
  }
  expect(await found()).toBe(0)
  app.backend.approve()
  expect(await found()).toBe(1)
})
