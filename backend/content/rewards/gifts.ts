/*
 * Lets members exchange points for gifts and look back at what they took. An exchange passes all
 * its checks before anything changes; then the stock, the ledger, the list of exchanges and the
 * coupons follow one another.
 */
import { byThemselves } from '../asker.ts'
import type { ExchangedGift, GiftExchange } from '$ajax/promoteCenter'
import { isPhone } from '../../../src/utils/text.ts'
import { ok, refuse } from '../../replies.ts'
import { content } from '../../routes.ts'
import { now } from '../../time.ts'
import { giveVoucher } from '../coupons.ts'
import { balanceOf, book } from './ledger.ts'
import { exchanged, exchanges, gifts, stateOf } from './rows.ts'

export default content(({ get, ...verbs }) => {
  const signedIn = byThemselves(verbs.signedIn)
  const named = byThemselves(verbs.signedIn, { named: true })
  get('/api/PromoteCenter/GetGiftPointsList', ({ rows, page }) => ok(page(rows(gifts))))
  signedIn.get('/api/PromoteCenter/GetGiftExchangeList', ({ rows, page, user }) =>
    ok(
      page(rows(exchanges).filter(({ userId }) => userId === user.id)).map((each): ExchangedGift => {
        const { giftImg, giftName, gpoints, gtype } = each
        return { giftImg, giftName, gpoints, gtype, gstate: stateOf(each) }
      }),
    ),
  )
  named.post<GiftExchange>('/api/PromoteCenter/AddGiftExchange', world => {
    const { gpid, gname, grname = '', gphone = '', gadress = '' } = world.body
    const { id: userId } = world.user
    const gift = world.find(gifts, gpid)
    // Id and name must agree, so a page that shows an outdated gift can't order a different one.
    if (!gift || gift.gname !== gname) return refuse('礼品不存在或已下架')
    if (gift.surplusNum < 1) return refuse('礼品已兑完')
    // Only type 1 needs an address; for others the fields may stay ''.
    if (gift.type === 1 && !(grname && isPhone(gphone) && gadress)) return refuse('请填写完整的收货信息')
    // `book` would throw on too low a balance, but by then the stock would be one short. So the
    // balance is asked for first.
    if (balanceOf(world, userId, 'points') < gift.gpoints) return refuse('积分不足')
    gift.surplusNum--
    book(world, userId, { of: 'points', amount: -gift.gpoints, remarks: `兑换${gift.gname}` })
    const to = { name: grname, phone: gphone, address: gadress }
    world.add(exchanges, id => exchanged(gift, { id, userId, createTime: now(), ...to }))
    giveVoucher(world, userId, gift.gname)
    return ok(1, '兑换成功')
  })
})
