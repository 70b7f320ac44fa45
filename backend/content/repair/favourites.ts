/*
 * Lets a signed-in user keep repair shops and list them. A kept row holds just the two ids, so the
 * list reads the shop afresh through `told` and adds how much news it has had lately.
 */
import { repairShops } from '../../catalogue/repairShops.ts'
import { ok, refuse } from '../../replies.ts'
import { content } from '../../routes.ts'
import { daysAgo } from '../../time.ts'
import { byThemselves } from '../asker.ts'
import { keptShops, shopNews } from './rows.ts'
import { told } from './shops.ts'

/**
 * In days.
 */
const LATELY = 30

export default content(({ ...verbs }) => {
  const signedIn = byThemselves(verbs.signedIn, { named: true })
  signedIn.get('/api/Maintainer/GetMyCollectionList', world => {
    const { rows, find, user, page } = world
    // Compared as text with `createTime`, which works as long as both have the same sortable form.
    const fresh = daysAgo(LATELY)
    return ok(
      page(rows(keptShops).filter(each => each.userId === user.id)).map(({ maintainerId }) => {
        const row = told(world, find(repairShops, maintainerId)!)
        const isFresh = (news: { maintainerId: number; createTime: string }) =>
          news.maintainerId === maintainerId && news.createTime > fresh
        // Splitting an empty text gives one empty name, which `filter(Boolean)` takes out so that
        // a shop without brands gets an empty list.
        return {
          ...row,
          shopBrand: row.shopBrand.split(',').filter(Boolean),
          salseCount: rows(shopNews).filter(isFresh).length,
        }
      }),
    )
  })

  // Shared by keeping and cancelling, so both mean the same row. The id is converted because the
  // body may carry it as a string.
  const isMine = (userId: number, maintainerId: unknown) => (kept: { maintainerId: number; userId: number }) =>
    kept.userId === userId && kept.maintainerId === Number(maintainerId)

  signedIn.post<{ maintainerId: number }>('/api/Maintainer/AddDynamicCollection', ({ rows, find, add, user, body }) => {
    const shop = find(repairShops, body.maintainerId)
    if (!shop?.approved) return refuse('维修站不存在')
    const { maintainerId } = shop
    // Keeping a shop twice adds no second row and still answers 1.
    if (!rows(keptShops).some(isMine(user.id, maintainerId)))
      add(keptShops, id => ({ id, maintainerId, userId: user.id }))
    return ok(1)
  })
  signedIn.post<{ maintainerId: number }>('/api/Maintainer/CancelCollection', ({ remove, user, body }) => {
    remove(keptShops, isMine(user.id, body.maintainerId))
    return ok(1)
  })
})
