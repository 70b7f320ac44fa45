/*
 * Covers repair parts from the list of quotes to a single quote with its prices, comments and
 * enquiries, and the knowledge articles by category. `quote` sets the prices and shops of part 1
 * before a page opens. Several tests hold replies back to act while a call is under way or to let
 * replies arrive in the wrong order. Enquiries and comments are also checked in the backend's
 * rows, where a wrong or double entry would show.
 */
import { expect, test } from 'vitest'
import { baike } from '#backend/content/baike'
import { comments } from '#backend/content/article'
import { inquiries } from '#backend/content/dealer'
import { repairParts } from '#backend/content/repair/parts'
import type { World } from '#backend/world'
import { openPage } from '#tests/openPage'
import { device, navigateTo } from '@/runtime'

/**
 * Returns a function for `prepare`, so the change is made before the page loads. Each material
 * gets a count of 2, which would give away any price multiplied by it.
 */
const quote = (materials: [explain: string, price: number][], laborPrice: number) => (world: World) =>
  void Object.assign(world.find(repairParts, 1)!, {
    materials: materials.map(([explain, price]) => ({ explain, price, count: 2 })),
    laborPrice,
    maintainerIds: [1, 2, 4],
  })

test('quotes are exact, and found by brand and name together', async () => {
  // 99.9 for materials and 120.5 for labour make 220.4, shown with two decimals as 220.40.
  const app = await openPage('maintain/pages/partsList/partsList', { prepare: quote([['前刹车片', 99.9]], 120.5) })
  expect(app.text()).toMatch(/全部报价.*青骓前刹车片更换 220.40元.*材料费:99.90元/s)
  await app.tap('凌驮汽车')
  await app.type('请输入配件名称', ' 轮胎 ')
  await app.enter('请输入配件名称')
  const asked = app.sent('GetPartsListBySearch').map(({ query }) => [query.brandId, query.keyword, query.page])
  // One request each for opening the page, choosing the brand and entering the name. The brand
  // stays when the name is added, the spaces around the name are gone, and each search starts at
  // page 1.
  expect(asked.slice(0, 3)).toEqual([
    ['', '', '1'],
    ['2', '', '1'],
    ['2', '轮胎', '1'],
  ])
  expect(app.all('.part-row h3').map(name => name.textContent)).toEqual(['凌驮轮胎'])
  await app.tap('热门品牌')
  expect(app.all('.part-row')).toHaveLength(4)
})

test('each figure of a quote is rounded by itself, a count multiplies nothing, and a chat gets a card of it', async () => {
  const app = await openPage('maintain/pages/partsDetail/partsDetail?id=1', {
    prepare: quote([['刹车片', 10.006]], 5.006),
  })
  // The material's own line keeps 10.006. Its sum is rounded to 10.01 and labour from 5.006 to
  // 5.01, but the total comes from the exact figures: 15.012 becomes 15.01, where adding the
  // rounded ones would give 15.02.
  expect(app.text()).toMatch(/刹车片 2份 10.006元.*10.01元.*5.01元.*15.01元/s)

  const shared: unknown[] = []
  // `push` returns the new length, so `share` records the message and reports success in one go.
  device.wechat = { share: async message => !!shared.push(message) } as typeof device.wechat
  await app.tap('分享')
  expect(shared).toMatchObject([
    {
      kind: 'applet',
      scene: 'session',
      title: '青骓前刹车片更换',
      miniProgramType: 0,
      path: 'maintain/pages/partsDetail/partsDetail?id=1',
      imageUrl: '/uploads/scene/spares~0-1.jpg',
    },
  ])
})

test('two quick taps delete two comments of mine, and no one else’s', async () => {
  // The day of `createTime` is made from the id, so ids must have a single digit, and a higher id
  // is a later comment.
  const said = (id: number, userId: number, content: string) => ({
    id,
    userId,
    content,
    classId: 20,
    newsId: 1,
    threadId: 0,
    nickName: '老陈',
    userIcon: '',
    createTime: `2026-05-0${id}T08:00:00`,
    replayNickName: '',
  })
  const app = await openPage('maintain/pages/partsDetail/partsDetail?id=1', {
    user: 1001,
    prepare: ({ rows }) => {
      // Replaces the contents of the existing array, newest comment first, so just these three are
      // there.
      rows(comments).splice(0, Infinity, said(3, 1001, '我的一'), said(2, 1001, '我的二'), said(1, 1002, '别人的'))
    },
  })
  await app.tap('评论')
  expect(app.text()).toMatch(/共3条评论.*我的一 2026-05-03/s)
  // Neither deletion is answered until both have been asked for. The second tap therefore goes to
  // position 1: the first comment is still listed, and the other one of mine is below it.
  const answer = app.hold('DelCommenById')
  for (const at of [0, 1]) {
    await app.tap('删除', at)
    await app.tap('确定')
  }
  await answer()
  expect(app.text()).toContain('共1条评论')
  expect(app.text()).toContain('别人的')
  // The page's count could be right by accident; the stored rows show that the other user's
  // comment is the one that was kept.
  expect(app.backend.rows(comments).map(({ content }) => content)).toEqual(['别人的'])
})

test('a comment on a quote stands below it', async () => {
  const app = await openPage('maintain/pages/partsDetail/partsDetail?id=1', { user: 1001 })
  await app.type('发表评论', '去店里装要多久？')
  await app.tap('发布')
  await app.tap('评论')
  await app.wait(500)
  expect(app.text()).toMatch(/老陈跑城配.*去店里装要多久？/s)
})

test('a guest asks each ticked shop; who is only called gets no lead', async () => {
  // Prices don't matter here; `quote` is used for the three shops it assigns.
  const app = await openPage('maintain/pages/partsDetail/partsDetail?id=1', { prepare: quote([], 0) })
  const dialled: string[] = []
  device.open = address => void dialled.push(address)
  await app.tap('附近门店')
  await app.tap('配件咨询')
  await app.type('您的姓名', '陈建国')
  await app.type('手机号码', '19900000009')
  // Name and number are filled in, so the missing shop is the only reason left to refuse.
  await app.tap('立即咨询')
  expect(app.text()).toContain('请选择要咨询的门店')
  await app.tap('周记新能源维修')
  await app.tap('绿盾三电检测中心')
  await app.tap('净车坊货车洗护中心')
  // A second tap takes the tick away again, which leaves the first and the third shop.
  await app.tap('绿盾三电检测中心')
  // Rings the second shop, whose tick is gone. The number is dialled without its dashes, and the
  // call must not put the shop among those asked.
  await app.tap('打电话', 1)
  await app.tap('立即咨询')
  expect(dialled).toEqual(['tel:4000002002'])
  const lead = { userId: 0, DealerId: 0, Mobile: '19900000009', Explain: '配件咨询：青骓前刹车片更换' }
  // New rows come first, so the shop ticked last is on top. Both leads come from a single request,
  // and a guest has the user id 0.
  expect(app.backend.rows(inquiries).slice(0, 2)).toMatchObject([
    { ...lead, DealTel: '400-000-2004' },
    { ...lead, DealTel: '400-000-2001' },
  ])
  expect(app.sent('MoreInsertDealerInquiry')).toHaveLength(1)
  expect(app.route()).toBe('maintain/pages/partsDetail/partsDetail')
})

test('shops that don’t come keep nobody from asking: our staff find one', async () => {
  const app = await openPage('maintain/pages/partsDetail/partsDetail?id=1', { user: 1001 })
  app.fail('GetPartsMaintainersById', 500)
  // The call is going to fail, but not before `arrive` is run. Until then the page can't know
  // whether there are shops, so asking is put off and nothing is sent.
  const arrive = app.hold('GetPartsMaintainersById')
  await navigateTo('maintain/pages/parts_enquiry/enquiry', { id: 1, name: '刹车片' })
  await app.wait(1)
  await app.tap('立即咨询')
  expect([app.text(), app.sent('MoreInsert')]).toEqual([expect.stringContaining('请稍候'), []])
  await arrive()
  await app.tap('立即咨询')
  expect(app.text()).toContain('工作人员会尽快联系您')
  // Without a shop the enquiry is stored with an empty `DealTel`.
  expect(app.backend.rows(inquiries)[0]).toMatchObject({ DealTel: '', Explain: '配件咨询：刹车片' })
})

test('a late reply of another category changes nothing', async () => {
  const app = await openPage('maintain/pages/baike_list/baike_list')
  const late = app.hold('GetPartsBaiKeBySearch')
  await app.tap('底盘与轮胎')
  // A second hold, so that the two replies can be let go separately: the later category first,
  // then the earlier one, which must not overwrite it.
  const next = app.hold('GetPartsBaiKeBySearch')
  await app.tap('日常保养')
  await next()
  await late()
  // Category 4 is the one chosen last, and its titles must stand in the backend's order.
  const titles = app.backend.rows(baike).filter(({ categoryId }) => categoryId === 4)
  expect(app.all('.news-item h3').map(title => title.textContent)).toEqual(titles.map(({ title }) => title))
})
