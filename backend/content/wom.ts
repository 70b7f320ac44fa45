/*
 * Seeds owners' reviews with their follow-ups and comments, then serves them and takes in new
 * ones. Reviews are generated series by series from the catalogue, and comments are generated from
 * the finished reviews, so reviews must exist first. Follow-ups live in the same collection and
 * are told apart by `parentId`. The handlers that write check the input, hand the insertion to
 * `whenApproved` and answer at once.
 */
import { models, series, type Model } from '../catalogue/cars.ts'
import { cities } from '../catalogue/cities.ts'
import { users } from '../catalogue/users.ts'
import type { View } from '../pictures/cars.ts'
import { clips, picture } from '../pictures/paths.ts'
import { random } from '../random.ts'
import { ok, refuse } from '../replies.ts'
import { content, type Call } from '../routes.ts'
import { daysAgo, isDay, minutesAgo, now } from '../time.ts'
import { collection, type World } from '../world.ts'
import { byThemselves } from './asker.ts'
import { isNamed } from './my.ts'
import { vote, votesFor } from './social.ts'
import { answers, followUps, openings, plain, remarks } from './womTexts.ts'

/** An owner's review, or what its author adds to it later. */
export interface Review {
  id: number
  /** 0, or the review that a follow-up follows */
  parentId: number
  /**
   * Must be the series of `vehicleID`; new reviews are checked for it.
   */
  seriesId: number
  vehicleID: number
  vehicleName: string
  userId: number
  /**
   * Name and picture are copied when the review is written, whereas a comment's are looked up from
   * the user each time.
   */
  wxnickName: string
  wxavatarUrl: string
  createTime: string
  buyTime: string
  /**
   * In 10,000 yuan, as text; empty if the seeded owner does not tell.
   */
  buyPrice: string
  buyCity: string
  detail: string
  /**
   * Tags joined by commas, so a tag must not contain one.
   */
  tips: string
  /**
   * Picture paths joined by commas, empty if there are none or there is a video instead.
   */
  imgUrl: string
  videoUrl: string
  poster: string
  /** likes from before the world began */
  likes: number
}

export interface ReviewComment {
  id: number
  /**
   * The id of the review commented on.
   */
  wid: number
  userId: number
  details: string
  createTime: string
}

type Chance = ReturnType<typeof random>

/**
 * Their order gives the tags their ids in `GetTips`, so a tag inserted in the middle renumbers
 * those after it.
 */
export const tags = Object.keys(remarks)

/** `months`: how long the author had the vehicle when they wrote */
const fill = (text: string, model: Model, price: string, months: number, chance: Chance): string => {
  // Ranges are rounded to steps of 5: a `cltc` of 300 gives 250 for `real` (from 252) and 205 for
  // `winter` (from 204). The three draws happen for every text, whether it uses them or not.
  const values: Record<string, string | number> = {
    cltc: model.avgMileage,
    real: Math.round((model.avgMileage * 0.84) / 5) * 5,
    winter: Math.round((model.avgMileage * 0.68) / 5) * 5,
    volume: model.volume,
    load: model.loadWeight,
    kwh: model.capacity,
    kw: model.powerrating,
    hours: model.chargingTime,
    model: model.carName.split(' ')[0]!,
    price,
    tons: (model.loadWeight / 1000).toFixed(1),
    month: months,
    wan: Number((months * (0.25 + chance.share() * 0.2)).toFixed(1)),
    money: chance.whole(6, 24) * 100,
    trip: chance.whole(9, 18) * 10,
  }
  // A placeholder without an entry above would appear as the word undefined.
  return text.replace(/\{(\w+)\}/g, (_, name: string) => String(values[name]))
}

function wording(chance: Chance): { tips: string[]; text: string } {
  // A draw of 0 leads to a plain text without tags; 4 or 6 tags also get an opening line.
  const tips = chance.some(tags, chance.pick([0, 1, 2, 2, 3, 3, 4, 6]))
  if (!tips.length) return { tips, text: chance.pick(plain) }
  const lines = tips.map(tag => `#${tag} ${chance.pick(remarks[tag]!)}`)
  return { tips, text: [...(tips.length > 3 ? [chance.pick(openings)] : []), ...lines].join('\n') }
}

const views: View[] = ['side', 'front', 'cargo', 'cabin', 'rear', 'charging']
/** Most people take a few photos of their vehicle, some a video. */
function media(model: Model, id: number, chance: Chance): Pick<Review, 'imgUrl' | 'videoUrl' | 'poster'> {
  if (chance.share() < 0.08) {
    // The id in the query gives each review its own address for a clip that several of them share.
    const videoUrl = `${chance.pick(Object.values(clips))}?v=${id}`
    return { imgUrl: '', videoUrl, poster: picture.scene('road', `wom${id}`) }
  }
  // Only a draw of 6, which takes all the views, passes 5 and adds the three scenes, making nine
  // pictures.
  const own = chance.some(views, chance.pick([0, 0, 1, 1, 2, 3, 3, 4, 6]))
  const around = own.length > 5 ? (['charge', 'depot', 'city'] as const) : []
  return {
    imgUrl: [
      ...own.map(view => picture.car(model.kind, id, view)),
      ...around.map(name => picture.scene(name, `wom${id}`)),
    ].join(),
    videoUrl: '',
    poster: '',
  }
}

/** The best-known series are talked about most; of some nobody has written yet. */
const countFor = (index: number, chance: Chance): number =>
  index < 3 ? [42, 27, 23][index]! : index < 20 ? chance.whole(5, 13) : chance.pick([0, 0, 0, 1, 1, 2, 2])

export const reviews = collection<Review>('id', ({ rows }) => {
  const members = rows(users).filter(user => user.wxnickName)
  const written: Review[] = []
  for (const [index, { seriesID }] of rows(series).entries()) {
    // One generator per series, so a change to the draws for one leaves the reviews of the others
    // as they are.
    const chance = random(`wom${seriesID}`)
    const own = rows(models).filter(model => model.seriesID === seriesID)
    for (let turn = countFor(index, chance); turn > 0; turn--) {
      // Taken before anything is pushed. A follow-up gets `id + 1`, and since both are in the list
      // by then, the next review goes on at `id + 2`.
      const id = written.length + 1
      const model = chance.pick(own)
      const author = chance.pick(members)
      const age = chance.whole(60, 900)
      // The review is at most 80% as old as the purchase, so it comes after it. Bought 400 days
      // ago and written 100 days ago makes 10 months of use.
      const since = age * chance.share() * 0.8
      const months = Math.max(1, Math.floor((age - since) / 30))
      // Falls back on the maker's price when there is no shop price. A price of 10 becomes 9.60 to
      // 10.10.
      const buyPrice =
        chance.share() < 0.06
          ? ''
          : ((model.minShopPrice || model.minCompanyPrice) * (0.96 + chance.share() * 0.05)).toFixed(2)
      const { tips, text } = wording(chance)
      const review: Review = {
        id,
        parentId: 0,
        seriesId: seriesID,
        vehicleID: model.carID,
        vehicleName: model.carName,
        userId: author.id,
        wxnickName: author.wxnickName,
        wxavatarUrl: author.wxavatarUrl,
        createTime: daysAgo(since),
        buyTime: daysAgo(age).slice(0, 10),
        buyPrice,
        buyCity: chance.share() < 0.05 ? '' : chance.pick(chance.pick(rows(cities)).districts),
        detail: fill(text, model, buyPrice || '不到二十', months, chance),
        tips: tips.join(),
        ...media(model, id, chance),
        likes: chance.share() < 0.3 ? chance.whole(12, 380) : chance.whole(0, 9),
      }
      written.push(review)
      if (chance.share() > 0.16) continue
      // The copy keeps author and vehicle; what follows the spread replaces the rest. It is
      // written halfway between the review and now: with `since` at 100 that is 50 days later,
      // counted as 2 more months.
      written.push({
        ...review,
        ...media(model, id, chance),
        id: id + 1,
        parentId: id,
        createTime: daysAgo(since * 0.5),
        buyTime: daysAgo(since * 0.5).slice(0, 10), // a follow-up bears its own date there
        detail: fill(chance.pick(followUps), model, buyPrice, months + Math.ceil(since / 60), chance),
        likes: chance.whole(0, 20),
      })
    }
  }
  // Newest first. Ids were given out before, so they do not follow this order.
  return written.sort((one, other) => other.createTime.localeCompare(one.createTime))
})

/**
 * A comment's age is a share of its review's age, so it falls between the review and now. Ids are
 * assigned after sorting, so the newest seeded comment has id 1.
 */
export const reviewComments = collection<ReviewComment>('id', world => {
  const chance = random('womComments')
  const members = world.rows(users).filter(user => user.wxnickName)
  return world
    .rows(reviews)
    .flatMap(({ id: wid, createTime }) =>
      chance.some(answers, chance.pick([0, 0, 1, 2, 3, 5])).map(details => ({
        wid,
        userId: chance.pick(members).id,
        details,
        createTime: minutesAgo(((Date.now() - Date.parse(createTime)) / 60_000) * chance.share()),
      })),
    )
    .sort((one, other) => other.createTime.localeCompare(one.createTime))
    .map((comment, index) => ({ id: index + 1, ...comment }))
})

/** Members' pictures are whole addresses in these answers. */
const face = (path: string, { request }: Call) => (path.startsWith('/') ? new URL(request.url).origin + path : path)

/**
 * `likes` is taken out of the row and reaches the page only as part of `support`, added to the
 * votes cast since.
 */
function reviewRow(call: Call, { likes, ...review }: Review) {
  return {
    ...review,
    wxavatarUrl: face(review.wxavatarUrl, call),
    picPath: call.find(models, review.vehicleID)?.carPhoto ?? '',
    support: likes + votesFor(call, '1', review.id).length,
    commentCount: call.rows(reviewComments).filter(comment => comment.wid === review.id).length,
  }
}

const ofSeries = ({ rows }: World, id: string) => rows(reviews).filter(review => review.seriesId === Number(id))

export default content(({ get, ...verbs }) => {
  const signedIn = byThemselves(verbs.signedIn, { named: true })
  get('/api/WOM/GetListBySeriesId', call => {
    const own = ofSeries(call, call.query.seriesId ?? '')
    // Only reviews themselves are paged, so follow-ups take up no places. Those of the reviews
    // shown are sent separately, in reverse of the row order.
    const shown = call.page(own.filter(review => !review.parentId))
    const later = own.filter(review => shown.some(({ id }) => id === review.parentId)).toReversed()
    return ok({ list: shown.map(each => reviewRow(call, each)), list2: later.map(each => reviewRow(call, each)) })
  })

  get('/api/WOM/GetTipsBySeriesId', call => {
    const own = ofSeries(call, call.query.seriesId ?? '').filter(review => !review.parentId)
    // Splitting first makes whole tags match, not a tag that is part of a longer one.
    const count = (tag: string) => own.filter(review => review.tips.split(',').includes(tag)).length
    return ok(tags.map(tips => ({ tips, count: count(tips) })).filter(row => row.count))
  })

  get('/api/WOM/GetDetailById', call => {
    const review = call.find(reviews, call.query.wid)
    return review ? ok(reviewRow(call, review)) : refuse('口碑不存在或已删除')
  })

  get('/api/WOM/GetCommentList', call =>
    ok(
      call
        .rows(reviewComments)
        .filter(comment => comment.wid === Number(call.query.wid))
        .map(comment => {
          const author = call.find(users, comment.userId)
          return { ...comment, userName: author?.wxnickName ?? '', userAvatar: face(author?.wxavatarUrl ?? '', call) }
        }),
    ),
  )

  signedIn.post<{ bbsId: number | string; addType: number | string }>('/api/WOM/AddVote', call => {
    // Both values may come as text or numbers. The vote is stored under the kind '1', which is
    // what `reviewRow` counts.
    if (Number(call.body.addType) !== 1 || !call.find(reviews, call.body.bbsId)) return refuse('口碑不存在或已删除')
    vote(call, call.user.id, Number(call.body.bbsId), '1')
    return ok(1)
  })

  interface CommentBody {
    wid: number | string
    details: string
    userName: string
  }
  signedIn.post<CommentBody>('/api/WOM/AddComment', ({ body, user, ...world }) => {
    if (user.handle === 1) return refuse('您已被禁言')
    if (!isNamed(body.userName)) return refuse('用户信息不正确')
    if (!world.find(reviews, body.wid)) return refuse('口碑不存在或已删除')
    if (!body.details?.trim() || /加微信|兼职日结/.test(body.details)) return refuse('内容违规')
    // The answer below is the same whether or not the comment is there yet. Its time is taken when
    // it is added, not when it was sent.
    world.whenApproved(() =>
      world.add(reviewComments, id => ({
        id,
        wid: Number(body.wid),
        userId: user.id,
        details: body.details,
        createTime: now(),
      })),
    )
    return ok(1)
  })

  get('/api/WOM/GetTips', () => ok(tags.map((name, index) => ({ id: index + 1, name }))))

  signedIn.post<Partial<Review>>('/api/WOM/AddWOM', ({ body, user, ...world }) => {
    const model = world.find(models, body.vehicleID)
    if (!model || !body.detail) return refuse('请把口碑填写完整')
    if (model.seriesID !== Number(body.seriesId)) return refuse('车型不属于该车系')
    // Makes text of a field that may be missing or a number, so the checks below can treat '' as
    // not filled in.
    const text = (field: 'buyTime' | 'buyPrice' | 'buyCity' | 'tips' | 'imgUrl' | 'videoUrl' | 'poster') =>
      String(body[field] ?? '')
    const { detail, wxnickName, wxavatarUrl = '' } = body
    if (model.carName !== body.vehicleName) return refuse('车型名称不符')
    if (!isNamed(wxnickName)) return refuse('用户信息不正确')
    if (!isDay(text('buyTime')) || !text('buyPrice') || !text('buyCity')) return refuse('请把口碑填写完整')
    // Without the filter, a review with no tags would fail, since splitting '' gives one empty
    // tag.
    if (
      !text('tips')
        .split(',')
        .filter(Boolean)
        .every(tag => tags.includes(tag))
    )
      return refuse('口碑标签不存在')
    // A video needs a cover and excludes pictures. A review with neither is accepted.
    if (text('videoUrl') && (!text('poster') || text('imgUrl'))) return refuse('请上传图片，或一段带封面的视频')
    world.rows(reviewComments) // fills them before this review is there, which begins without any
    // Series, vehicle and author are taken from the rows found, not from the body. `likes` starts
    // at 0, so `support` counts real votes alone.
    world.whenApproved(() =>
      world.add(reviews, id => ({
        id,
        parentId: 0,
        seriesId: model.seriesID,
        vehicleID: model.carID,
        vehicleName: model.carName,
        userId: user.id,
        wxnickName,
        wxavatarUrl,
        createTime: now(),
        buyTime: text('buyTime'),
        buyPrice: text('buyPrice'),
        buyCity: text('buyCity'),
        detail,
        tips: text('tips'),
        imgUrl: text('imgUrl'),
        videoUrl: text('videoUrl'),
        poster: text('poster'),
        likes: 0,
      })),
    )
    return ok(1)
  })
})
