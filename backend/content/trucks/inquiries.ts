/*
 * Handles price inquiries for used trucks, from the buyer's side and from the seller's. They live
 * in the shared inquiries collection and are told apart by their TypeID, so the routes here start
 * from that filter. Sample inquiries are filled in first; the routes then list what a member has
 * sent, list what a seller has received, show one inquiry and mark it as read. Who counts as the
 * seller follows from the signed-in user, by way of sellerOf.
 */
import type { SentInquiry, TruckInquiry } from '$ajax/InquiryManager'
import { users } from '../../catalogue/users.ts'
import { random } from '../../random.ts'
import { ok, refuse } from '../../replies.ts'
import { content } from '../../routes.ts'
import { daysAgo } from '../../time.ts'
import { fill, type World } from '../../world.ts'
import { byThemselves } from '../asker.ts'
import { inquiries, USED_TRUCK, type Inquiry } from '../dealer.ts'
import { sellerOf, sellers } from './sellers.ts'
import { forSale, trucks } from './trucks.ts'

/* Who asks for the price of a used truck sends a lead, as with every other dealer. */
const asked = ({ rows }: World) => rows(inquiries).filter(({ TypeID }) => Number(TypeID) === USED_TRUCK)

const answers = [
  '已给您留好底价，手续齐全，欢迎本周来看车。',
  '价格还能谈，看车当天定金优惠两千。',
  '可以分期，首付三成起，我让同事联系您。',
]

/** Some wait, some have been read, some answered: of the first demo user's own, and of what the first seller has got. */
fill(inquiries, world => {
  // Trucks of the first seller are reused in turn when there are fewer of them than inquiries.
  const theirs = forSale(world).filter(({ sellerId }) => sellerId === 1)
  const elsewhere = forSale(world).filter(({ sellerId }) => sellerId !== 1)
  const buyers = world.rows(users).filter(({ wxnickName }) => wxnickName)
  return Array.from({ length: 18 }, (_, index) => {
    const chance = random(`truck inquiry${index}`)
    // Every third inquiry comes from the first named user. Of these, 3, 9 and 15 go to trucks of
    // other sellers, picked by the same index, so at least 16 such trucks must be for sale.
    const isMine = index % 3 === 0
    const truck = isMine && index % 2 ? elsewhere[index]! : theirs[index % theirs.length]!
    // The index reaches 6 + 17 = 23, so at least 24 named users are needed.
    const buyer = isMine ? buyers[0]! : buyers[6 + index]!
    // In each run of four, the first is unread, the second read without a reply, and the last two
    // read and answered.
    const isRead = index % 4 > 0
    // Ids fall as the inquiries get older: number 18 is 0.2 days old, number 1 is 22.3 days old.
    return {
      inquiryId: 18 - index,
      userId: buyer.id,
      createTime: daysAgo(index * 1.3 + 0.2),
      DealerId: truck.sellerId,
      CarId: truck.id,
      AreaName: index === 7 ? '' : buyer.cityId,
      FullName: buyer.wxnickName,
      Mobile: buyer.tel,
      DealTel: '',
      TypeID: USED_TRUCK,
      isRead,
      reply: isRead && index % 4 > 1 ? chance.pick(answers) : '',
    }
  })
})

const stateOf = ({ inquiryId, AreaName, createTime, isRead, reply }: Inquiry) => ({
  inquiryId,
  areaName: AreaName,
  createTime: createTime.replace('T', ' '),
  isRead: !!isRead,
  isReply: !!reply,
})

/**
 * An inquiry can outlive its truck or seller, so each lookup has a fallback. The company name is
 * an empty string for sellers without a certified business, hence || and not ?? there.
 */
function received({ find }: World, inquiry: Inquiry): Required<TruckInquiry> {
  const truck = find(trucks, inquiry.CarId)
  const seller = find(sellers, inquiry.DealerId)
  return {
    ...stateOf(inquiry),
    vehicleName: truck?.carName ?? '车源已删除',
    picPath: truck?.photos[0]?.photoUrl ?? '',
    operatorName: seller?.companyName || seller?.sellerName || '',
    fullName: inquiry.FullName,
    mobile: inquiry.Mobile,
    explain: inquiry.reply ?? '',
  }
}

export default content(verbs => {
  const signedIn = byThemselves(verbs.signedIn)
  signedIn.get('/api/UsedCar/GetSellerInqueryList', world => {
    const own = asked(world).filter(({ userId }) => userId === world.user.id)
    return ok(
      world.page(own).map((inquiry): SentInquiry => {
        const { vehicleName, picPath } = received(world, inquiry)
        return { ...stateOf(inquiry), id: Number(inquiry.CarId), carName: vehicleName, carImg: picPath }
      }),
    )
  })

  const isToMe = (world: World, userId: number) => {
    // For a member who sells nothing this is undefined, which no converted DealerId can equal, so
    // no inquiry matches.
    const sellerId = sellerOf(world, userId)?.sellerId
    return ({ DealerId }: Inquiry) => Number(DealerId) === sellerId
  }
  // This one names the seller.
  verbs.signedIn.get('/api/UsedCar/GetUsedCarInquiryList', world => {
    // UserId carries a seller id here, in spite of its name. A member who is no seller is refused
    // too.
    if (sellerOf(world, world.user.id)?.sellerId !== Number(world.query.UserId)) return refuse('卖家与登录的账号不符')
    const own = asked(world).filter(isToMe(world, world.user.id))
    return ok({ rows: { wuliu: world.page(own).map(inquiry => received(world, inquiry)) } })
  })

  signedIn.get('/api/InquiryManager/GetInquiryInfoByInquiryID', world => {
    const { inquiryID, typeID } = world.query
    const inquiry = asked(world).find(each => each.inquiryId === Number(inquiryID))
    // Both the buyer and the seller may read it; anybody else gets the same answer as for an
    // unknown id.
    const mayRead = inquiry && (inquiry.userId === world.user.id || isToMe(world, world.user.id)(inquiry))
    if (!mayRead || Number(typeID) !== USED_TRUCK) return refuse('询价不存在')
    return ok([received(world, inquiry)])
  })
  /** What its buyer reads stays unread. */
  signedIn.get('/api/InquiryManager/SetIsReadByInquiryID', world => {
    const inquiry = asked(world)
      .filter(isToMe(world, world.user.id))
      .find(each => each.inquiryId === Number(world.query.inquiryID))
    if (!inquiry) return refuse('询价不存在')
    // This changes the stored row itself, so the next list shows it as read. Doing it twice
    // changes nothing more.
    inquiry.isRead = true
    return ok(1)
  })
})
