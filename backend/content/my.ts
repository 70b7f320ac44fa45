/*
 * Serves the member's own corner: profile, personal centre, car-owner verification, suggestions,
 * and the posters and banners around them. A profile is put together from the user's record and
 * counts over the tables of other modules, with private fields added only for the member in
 * person. The routes that write check everything before they change the first field, so a refusal
 * leaves the data as it was. A verification starts under review and is approved later through
 * `whenApproved`.
 */
import type { EditedProfile } from '$ajax/my'
import { asNamed, byThemselves } from './asker.ts'
import { brands } from '../catalogue/brands.ts'
import { series } from '../catalogue/cars.ts'
import { follows, users, type User } from '../catalogue/users.ts'
import { picture } from '../pictures/paths.ts'
import { code, ok, refuse } from '../replies.ts'
import { content } from '../routes.ts'
import { isDay, now } from '../time.ts'
import { collection, type World } from '../world.ts'
import { postComments, posts } from './circleRows.ts'
import { unreadLetters } from './letters.ts'
import { favourites, votes } from './social.ts'

/** The vehicle that a member has proved to be theirs. */
export interface CarOwner {
  id: number
  userId: number
  brandId: number
  seriesID: number
  /**
   * Seven or eight characters; a number that another member has already filed is refused.
   */
  licenseNumber: string
  /**
   * The demo row holds a driving licence here, a vehicle licence in `registrationPath` and a
   * picture of the car in `cardPath`.
   */
  licenseplatePath: string
  registrationPath: string
  cardPath: string
  /** 0 under review, 1 approved, -1 refused */
  audit: number
}
export const carOwners = collection<CarOwner>('id', ({ rows }) => {
  // Brand and series are taken from the same row so that they belong together, as the filing route
  // demands. The catalogue must hold at least one series.
  const { seriesID, brandID, kind } = rows(series)[0]!
  return [
    {
      id: 1,
      userId: 1001,
      brandId: brandID,
      seriesID,
      licenseNumber: '粤BD12345',
      licenseplatePath: picture.paper('驾驶证', 1),
      registrationPath: picture.paper('行驶证', 1),
      cardPath: picture.car(kind, seriesID),
      audit: 1,
    },
  ]
})

/** Members who act for a dealer, and what is shown of them then. */
export const salesPeople = collection<{ userId: number; salseName: string; salsepath: string; salseTel: string }>(
  'userId',
)

/** Who acts for a dealer goes by the dealer's number, too. */
export const isPhoneOf = ({ find }: World, { id, tel }: User, told: string): boolean =>
  [tel, find(salesPeople, id)?.salseTel].includes(told)

/** Calls tell the member's name, too. It may be empty, or an old one: it was changed on another phone. */
export const isNamed = (name: unknown): name is string => typeof name === 'string'

export const suggestions = collection<{ id: number; userId: number; suggestedContent: string; createTime: string }>(
  'id',
)

/**
 * The position is the id: `jobId` 1 is the first entry, 8 the last, 0 none. New jobs belong at the
 * end, since reordering would change the job of members who have already chosen.
 */
const jobs = ['城配司机', '长途货运司机', '快递员', '车队管理', '个体商户', '物流公司职员', '维修技师', '其他']

/** A member as others see them, and to themselves also what is bound to the account. */
function detailOf({ rows, find }: World, member: User, viewer?: User) {
  // A guest has no id, so this is false and only the public part is sent.
  const mine = viewer?.id === member.id
  const seller = find(salesPeople, member.id)
  // Fits tables that name the member in `userId`. Posts use `createUserId` and fans are found by
  // `toUserId`, so those two are counted separately.
  const count = <Row extends { userId: number }>(all: Row[]) => all.filter(row => row.userId === member.id).length
  return {
    userName: member.wxnickName,
    userAvatar: member.wxavatarUrl,
    description: member.wxprofiles,
    wxGender: member.wxgender,
    cityID: member.cityId,
    fansCount: rows(follows).filter(each => each.toUserId === member.id).length,
    concernCount: count(rows(follows)),
    dynamiccount: rows(posts).filter(post => post.createUserId === member.id).length,
    isattention: rows(follows).some(each => each.userId === viewer?.id && each.toUserId === member.id),
    ...(mine && {
      birthday: member.wxbirthday,
      fullName: member.fullName,
      scNum: count(rows(favourites)),
      plNum: count(rows(postComments)),
      dzNum: count(rows(votes)),
      isRealName: member.isRealName,
      accountBinding: member.accountBinding,
      bindQmId: member.bindQmId,
      bindQmDriverId: member.bindQmDriverId,
      wxAccountBinding: member.wxAccountBinding,
      bindWXId: member.bindWXId,
      bindzlid: member.bindzlid,
      isSalse: seller ? 1 : 0,
      ...seller,
      audit: member.audit,
    }),
  }
}

const carOf = ({ rows, find }: World, userId: number) => {
  // A member has at most one row, because the filing route updates an existing one instead of
  // adding a second.
  const car = rows(carOwners).find(each => each.userId === userId)
  if (!car) return null
  const { brandName } = find(brands, car.brandId) ?? {}
  return { ...car, brandName, seriesName: find(series, car.seriesID)?.seriesName }
}

const rewards = '/perplePromotion/pages'

export default content(({ get, ...verbs }) => {
  const signedIn = byThemselves(verbs.signedIn)
  const named = byThemselves(verbs.signedIn, { named: true })
  /* ── profile ── */
  get('/api/Circle/GetUserDrtialInfo', world => {
    const member = world.find(users, world.query.toUserId)
    // The single profile is wrapped in an array.
    return member ? ok([detailOf(world, member, asNamed(world).user)]) : refuse('用户不存在')
  })
  named.post<Partial<EditedProfile>>('/api/Circle/editUserInfo', world => {
    const { body, user, find } = world
    const { userName, userAvatar = '', tel, jobId, birthday } = body
    // An empty name passes only while the account has no nickname yet.
    if (!userName?.trim() && user.wxnickName) return refuse('请输入昵称')
    // The number is only compared with the account; it is not stored by this call.
    if (tel && !isPhoneOf(world, user, tel)) return refuse('手机号与账号不符')
    // Ids count from 1: 8 finds the last job, 9 finds nothing and is refused, and 0 or no id skips
    // the check.
    if (jobId && !jobs[jobId - 1]) return refuse('职业不存在')
    if (![0, 1, 2].includes(Number(body.wxGender ?? 0))) return refuse('性别不正确')
    if (birthday && !isDay(birthday)) return refuse('生日不正确')
    const isSeller = Number(body.isSalse) === 1
    const seller = find(salesPeople, user.id)
    if (isSeller && !seller) return refuse('您不是经销商的销售人员')
    // A member editing as a seller changes the name and picture on the seller's record, and their
    // nickname and avatar as a member stay untouched.
    if (isSeller) Object.assign(seller!, { salseName: userName, salsepath: userAvatar })
    else Object.assign(user, { wxnickName: userName, wxavatarUrl: userAvatar })
    // These fields are saved on the user in both cases, and all are overwritten: one that the call
    // leaves out is cleared, so the caller has to send the whole profile.
    Object.assign(user, {
      fullName: body.fullName ?? '',
      wxprofiles: body.description ?? '',
      wxgender: Number(body.wxGender) || 0,
      wxbirthday: body.birthday ?? '',
      provinceId: body.provinceID ?? '',
      cityId: body.cityID ?? '',
      jobId: Number(body.jobId) || 0,
    })
    return ok(1, '保存成功')
  })
  get('/api/app/User/GetJob', () => code.ok(Object.fromEntries(jobs.map((name, index) => [index + 1, name]))))

  /* ── my centre ── */
  named.get('/api/PromoteCenter/GetUserSharePage', world =>
    ok({
      carinfo: carOf(world, world.user.id),
      notReadnum: unreadLetters(world, world.user.id),
      invitationNum: 0,
      sharePage: 0,
      voteNum: 0,
    }),
  )

  /* ── car-owner verification ── */
  named.get('/api/CarOwner/GetCarOwnersByUId', world => {
    const car = carOf(world, world.user.id)
    return car ? ok(car) : refuse('暂无认证信息')
  })
  named.post<Omit<CarOwner, 'userId' | 'audit'>>('/api/CarOwner/AddCarOwnerInfo', world => {
    const { body, user, rows, add, whenApproved } = world
    const before = rows(carOwners).find(each => each.userId === user.id)
    // The id tells a new filing from a correction. A member whose row has id 1 must send 1 to
    // replace it; sending none is refused as a second filing.
    if (before && before.id !== Number(body.id)) return refuse('您已提交过车主认证')
    // The reverse case: an id was sent, but this member has no row to correct.
    if (!before && Number(body.id)) return refuse('认证信息不存在')
    // An unknown series has no brand and so fails here as well.
    if (world.find(series, body.seriesID)?.brandID !== Number(body.brandId)) return refuse('车系不属于该品牌')
    // The demo plate 粤BD12345 has 8 characters. A missing plate has no length and is refused too.
    if (![7, 8].includes(body.licenseNumber?.length)) return refuse('车牌号码不完整')
    if (!body.licenseplatePath || !body.registrationPath || !body.cardPath) return refuse('请上传完整的照片')
    // Leaves out the member's own row, so that a correction may keep its plate. Rows still under
    // review count as taken.
    const taken = rows(carOwners).some(each => each.userId !== user.id && each.licenseNumber === body.licenseNumber)
    if (taken) return refuse('该车牌已被其他用户认证')
    // `userId` and `audit` stand after the spread so that values sent in the body cannot replace
    // them. A corrected filing thereby goes back under review.
    const filed = { ...body, userId: user.id, audit: 0 }
    // The id is set last, so the row keeps its own and not the one from the body, which may be
    // text.
    const car = before ? Object.assign(before, filed, { id: before.id }) : add(carOwners, id => ({ ...filed, id }))
    // Runs later and changes `car` in place, so `car` has to be the stored row and not a copy.
    whenApproved(() => (car.audit = 1))
    return ok(1, '提交成功，请等待审核')
  })
  // Both conditions are needed: the id picks the filing, and the user id stops a member from
  // cancelling somebody else's.
  signedIn.get('/api/CarOwner/CancellationCarOwnersById', ({ query, user, remove }) =>
    remove(carOwners, each => each.userId === user.id && each.id === Number(query.ownersId))
      ? ok(1, '注销成功')
      : refuse('认证信息不存在'),
  )

  /* ── settings ── */
  named.post<{ suggestedContent: string }>('/api/app/User/Getadvice', ({ body, user, add }) => {
    if (!body.suggestedContent?.trim()) return code.refuse('请输入问题或建议')
    add(suggestions, id => ({
      id,
      userId: user.id,
      suggestedContent: body.suggestedContent,
      createTime: now(),
    }))
    return code.ok(1)
  })

  /* ── sharing ── */
  get('/api/PromoteCenter/GetPosterInfoTopN', () =>
    ok(['charge', 'expo', 'road', 'night'].map(scene => ({ posterImg: `/main_image/circle/${scene}~poster.jpg` }))),
  )
  get('/api/Circle/GetBanner', () =>
    ok([
      {
        photoPath: picture.banner('签到领现金', '每天一次', 21),
        linkUrl: `${rewards}/luckyDraw/luckyDraw`,
      },
      { photoPath: picture.banner('晒晒爱车', '赢洗车券', 22), linkUrl: '/circle/pages/circle/circle' },
      {
        photoPath: picture.banner('生鲜配送招司机', '按趟结算', 23),
        linkUrl: '/activity/pages/duvoviv_driver/duvoviv_driver',
      },
      {
        photoPath: picture.banner('租车跑货运', '看看月入多少', 24),
        linkUrl: '/activity/pages/vizuvad_driver_registration/vizuvad_driver_registration',
      },
      { photoPath: picture.banner('任务中心', '做任务赚奖励金', 25), linkUrl: `${rewards}/taskCenter/taskCenter` },
      {
        photoPath: picture.banner('签到排行榜', '前三名有积分', 26),
        linkUrl: `${rewards}/checkInRanking/checkInRanking`,
      },
      {
        photoPath: picture.banner('限时等级奖励', '越活跃，积分越多', 27),
        linkUrl: `${rewards}/gradeReward/gradeReward`,
      },
    ]),
  )
})
