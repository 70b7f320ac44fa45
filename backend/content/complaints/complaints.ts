/*
 * Lists complaints about businesses, shows one in full and takes in new ones. The number of steps
 * is a complaint's status and also decides who sees it: with a single step, only its author does.
 * `tell` builds the short form, and `tellAll` wraps it with pictures, progress and comments. A new
 * complaint passes `problemOf`, is stored with one step, and becomes public when `whenApproved`
 * adds the second.
 */
import type { Appeal, AppealInFull, SentAppeal } from '$ajax/appeal'
import { models, series } from '../../catalogue/cars.ts'
import { users, type User } from '../../catalogue/users.ts'
import { picture } from '../../pictures/paths.ts'
import { banner } from '../../pictures/signs.ts'
import { sendDrawing } from '../../pictures/svg.ts'
import { ok, refuse, state } from '../../replies.ts'
import { content } from '../../routes.ts'
import { isDay, now, today } from '../../time.ts'
import type { World } from '../../world.ts'
import { comments } from '../article.ts'
import { asNamed, byThemselves } from '../asker.ts'
import { votesFor } from '../social.ts'
import { COMMENT_LIKE, COMPLAINT_LIKE, complaints, ON_COMPLAINT, type Complaint } from './rows.ts'

/** What staff haven't approved yet is its author's alone. */
const maySee = (user: User | undefined) => (complaint: Complaint) =>
  complaint.steps.length > 1 || complaint.userId === user?.id

/**
 * Comments on other things are in the same collection, so both tests are needed: `newsId` 5 alone
 * could also be a comment on article 5.
 */
const saidOf = ({ rows }: World, { cid }: Complaint) =>
  rows(comments).filter(({ classId, newsId }) => classId === ON_COMPLAINT && newsId === cid)

/**
 * `mhits` adds the votes to the likes stored with the complaint: 37 stored and 2 votes give 39.
 * Without a reader, `isDz` is 0.
 */
function tell(world: World, complaint: Complaint, reader?: User): Appeal {
  const author = world.find(users, complaint.userId)
  const likes = votesFor(world, COMPLAINT_LIKE, complaint.cid)
  return {
    cid: complaint.cid,
    userID: complaint.userId,
    wXnickName: author?.wxnickName,
    wxAvatarUrl: author?.wxavatarUrl,
    appealTitle: complaint.title,
    appealResult: complaint.text,
    appealName: complaint.merchant,
    carName: world.find(models, complaint.carId)?.carName ?? '',
    appealStatus: complaint.steps.length,
    appealUrl: complaint.logo,
    createTime: complaint.createTime,
    mhits: complaint.likes + likes.length,
    isDz: Number(likes.some(({ userId }) => userId === reader?.id)),
    plNum: saidOf(world, complaint).length,
  }
}

function tellAll(world: World, complaint: Complaint, reader?: User): AppealInFull {
  const isAuthor = complaint.userId === reader?.id
  // A video takes the place of the photos; the list never holds both.
  const { video } = complaint
  return {
    appealDetail: tell(world, complaint, reader),
    imglist: video
      ? [{ url: video.path, isImg: 0, isVideo: 1, poster: video.cover }]
      : complaint.photos.map(url => ({ url, isImg: 1, isVideo: 0, poster: '' })),
    appealJD: [5, 4, 3, 2, 1].map(appealStatus => {
      // Statuses count from 1 and steps from 0, latest first. All five entries are sent: with
      // three steps, 5 and 4 come out empty and 3 takes `steps[2]`.
      const step = complaint.steps[appealStatus - 1]
      // the business answers the complainant, not everybody
      const resule = appealStatus < 4 || isAuthor ? step?.text : ''
      // The time is sent even where the text is held back, so other readers still see that the
      // step was reached.
      return { appealStatus, createTime: step?.time ?? '', resule: resule ?? '' }
    }),
    commentInfo: saidOf(world, complaint).map(({ id, userIcon: nickNameUrl, nickName, content: text }) => {
      const likes = votesFor(world, COMMENT_LIKE, id)
      const isDZ = Number(likes.some(({ userId }) => userId === reader?.id))
      return { id, nickNameUrl, nickName, content: text, dZnum: likes.length, isDZ }
    }),
  }
}

/**
 * Returns the message for the first rule that is broken, or an empty string if none is, which the
 * caller tests as false.
 */
function problemOf({ find }: World, sent: SentAppeal): string {
  const { appealName, appealTitle, appealType, appealResult, gcTime, wtTime, imgUrl, videoUrl } = sent
  // Only null counts as a date not given; anything else has to pass `isDay` below.
  const days = [gcTime, wtTime].filter(day => day !== null)
  if (!appealName || !appealTitle || !appealResult) return '请填写完整的投诉信息'
  if (![1, 2, 3, 10].includes(appealType)) return '投诉类型不存在'
  const { appealBrandId: brand, appealSereasId: line, appealCarId: model } = sent
  // A series of 0 skips this test. A model is held against the series sent, so a model can't come
  // without its own series.
  if (line && find(series, line)?.brandID !== brand) return '车系不属于该品牌'
  if (model && find(models, model)?.seriesID !== line) return '车型不属于该车系'
  // `isDay` goes first, so that only a proper day is compared with today. Today itself is allowed.
  if (!days.every(day => isDay(day) && day <= today())) return '日期不正确'
  if (gcTime && wtTime && gcTime > wtTime) return '首次出现问题日期早于购车日期'
  // Splitting an empty `imgUrl` gives one empty piece, so no pictures passes. Nine pass too, ten
  // don't.
  if (imgUrl.split(',').length > 9 || (imgUrl && videoUrl)) return '最多九张图片，或一段视频'
  return ''
}

export default content(({ get, ...verbs }) => {
  const signedIn = byThemselves(verbs.signedIn)
  get('/main_image/complaint/banner.jpg', () =>
    sendDrawing(banner('投诉曝光', '遇到糟心事，我们帮你说', 'complaint', 300, '')),
  )

  get('/api/Appeal/GetAppealPagedAsync', call => {
    const world = asNamed(call)
    // A missing type becomes NaN, which counts as false below just like 0, so complaints of all
    // types are listed.
    const type = Number(world.query.AppealType)
    // Visibility is settled before paging, so hidden complaints leave no gaps on a page.
    const found = world
      .rows(complaints)
      .filter(maySee(world.user))
      .filter(complaint => !type || complaint.type === type)
      .toSorted((one, other) => other.createTime.localeCompare(one.createTime))
    return state.ok({ list: world.page(found).map(each => tell(world, each, world.user)) })
  })

  get('/api/Appeal/GetAppealByIdAsyn', call => {
    const world = asNamed(call)
    const complaint = world.find(complaints, world.query.CID)
    // A complaint that doesn't exist and one still waiting get the same refusal, so the answer
    // doesn't tell them apart.
    return complaint && maySee(world.user)(complaint)
      ? ok(tellAll(world, complaint, world.user))
      : refuse('投诉不存在或正在审核')
  })

  signedIn.post<SentAppeal>('/api/Appeal/InsertAppeal', ({ body, user, ...world }) => {
    const problem = problemOf(world, body)
    // This route reports a problem in `msg` with `state` 0, and success with `state` 1, instead of
    // using `refuse` and `ok`.
    if (problem) return { msg: problem, data: { state: 0 } }
    const { videoUrl, poster } = body
    const complaint = world.add(complaints, cid => ({
      cid,
      userId: user.id,
      type: body.appealType,
      title: body.appealTitle,
      text: body.appealResult,
      merchant: body.appealName,
      logo: picture.badge(body.appealName.slice(0, 2), cid),
      carId: body.appealCarId,
      photos: body.imgUrl.split(',').filter(Boolean),
      ...(videoUrl && { video: { path: videoUrl, cover: poster } }),
      createTime: now(),
      likes: 0,
      steps: [{ time: now(), text: '提交了投诉，等待平台核实。' }],
    }))
    // Takes the steps from one to two, which is the very thing `maySee` tests. `void` drops the
    // number that `push` returns.
    world.whenApproved(() => void complaint.steps.push({ time: now(), text: '投诉内容属实，已对外公开。' }))
    return { msg: '', data: { state: 1 } }
  })
})
