/*
 * Checks two kinds of favourites on one page, used trucks with type=3 and repair shops without a
 * type. Each test first cuts the backend's rows down to two, so that the texts and the empty list
 * at the end can be foretold.
 */
import { expect, test } from 'vitest'
import { keptShops, shopNews } from '#backend/content/repair/rows'
import { favourites } from '#backend/content/social'
import { trucks } from '#backend/content/trucks/trucks'
import { openPage } from '#tests/openPage'

test('used trucks are taken out of the favourites one by one', async () => {
  const app = await openPage('my/pages/collect/collect?type=3', {
    user: 1001,
    prepare({ rows, find }) {
      const kept = rows(favourites).filter(({ type }) => type === 6)
      // Replaces the rows in place; with just two left, two successful removals must lead to 暂无数据.
      rows(favourites).splice(0, Infinity, ...kept.slice(0, 2))
      const [sold, rented] = kept.map(({ circleId }) => find(trucks, circleId))
      Object.assign(sold!, { carName: '青骓小卡', createTime: '2021-06-30T00:00:00', salesType: 0, fullPayment: 6.8 })
      Object.assign(rented!, { carName: '凌驮冷藏', salesType: 1, monthlyRent: 4200 })
    },
  })
  expect(app.sent('Maintainer')).toEqual([])
  expect(app.text()).toMatch(/青骓小卡 2021年06月.*6.8万 .*凌驮冷藏.*4200元\/月/s)
  // The first removal fails, so the truck has to stay until the second tap.
  app.fail('CancelCollection')
  await app.tap('取消收藏')
  expect(app.text()).toContain('青骓小卡')
  await app.tap('取消收藏')
  expect(app.text()).not.toContain('青骓小卡')
  await app.tap('取消收藏')
  expect(app.text()).toContain('暂无数据')
})

test('repair shops say what is new with them, if anything is', async () => {
  const app = await openPage('my/pages/collect/collect', {
    user: 1001,
    prepare({ rows }) {
      // splice answers the rows it took out, whose first is also the first put back; so one of the
      // two shops has news and the other none.
      const [loud] = rows(keptShops).splice(0, Infinity, ...rows(keptShops).slice(0, 2))
      const [news] = rows(shopNews)
      rows(shopNews).splice(0, Infinity, { ...news!, maintainerId: loud!.maintainerId })
    },
  })
  expect(app.text().match(/最新发布 \d/g)).toEqual(['最新发布 1'])
})
