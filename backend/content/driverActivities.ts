/*
 * Makes up a set of events for drivers and serves their list, their details and the sign-up. The
 * place of a name in `names` gives an event its id, and `EVENTS` says which ids are open, have a
 * film or tell next to nothing. Lists and sign-ups both compare `endTime` with the present, so an
 * event moves to the past and closes without a change to its row. Sign-ups are kept in
 * `driverSignUps`, where a phone number is looked up before another is added.
 */
import type { DriverActivity, DriverActivityRow, DriverSignInfo } from '$ajax/driverActivities'
import { isPhone } from '../../src/utils/text.ts'
import { cities } from '../catalogue/cities.ts'
import { articles } from '../catalogue/news.ts'
import { picture } from '../pictures/paths.ts'
import { scene } from '../pictures/scenes.ts'
import { plain, sendDrawing } from '../pictures/svg.ts'
import { ok, refuse } from '../replies.ts'
import { content } from '../routes.ts'
import { daysAgo, now } from '../time.ts'
import { collection } from '../world.ts'

type Event = Required<DriverActivity & DriverActivityRow>

/** What the app must cope with among past events: a film at an address of another form, and next to nothing told. */
export const EVENTS = { open: [1, 2], withFilm: 3, strangeFilm: 4, bare: 5 }

/**
 * The lines must stay without indentation, since spaces would become part of a name. A name
 * inserted before the sixth shifts the ids that `EVENTS` refers to.
 */
const names = `货运司机交流会：路线、油电账和避坑经验
冬季续航挑战赛，跑得远的开走充电卡
城配司机健康日，免费体检和颈椎理疗
新能源货车维修公开课
老司机带新人，装卸与捆扎实操
司机家属开放日
绿色通道政策宣讲会
冷链司机技能大赛
夜间配送安全讲座
充电站团建：羽毛球与烧烤
以旧换新看车会
司机春节返乡拼车会
节能驾驶训练营`.split('\n')

/** The first two can be joined. */
export const driverActivities = collection<Event>('activityId', ({ rows }) =>
  names.map((activityName, index) => {
    const activityId = index + 1
    // Event 1 starts in 6 days and ends in 7, event 2 in 12 and 13. The others began 14 days times
    // their index ago: event 3 began 28 days ago and ended a day later.
    const isOpen = EVENTS.open.includes(activityId)
    const isBare = activityId === EVENTS.bare
    // Uses the first five cities in turn; each needs at least one district.
    const city = rows(cities)[index % 5]!
    // Four pictures, named after the event. Events with an odd id take three for the banner and
    // those with an even one take one, joined by commas. The event with a film lists them twice,
    // to have eight.
    const scenes = (['expo', 'depot', 'shop', 'charge'] as const).map(name => picture.scene(name, `event${activityId}`))
    const article = rows(articles)[index]!
    return {
      activityId,
      activityName,
      activityBanner: scenes.slice(0, activityId % 2 ? 3 : 1).join(),
      starTime: daysAgo(isOpen ? -6 * activityId : 14 * index),
      endTime: daysAgo(isOpen ? -6 * activityId - 1 : 14 * index - 1),
      city: city.cityName,
      areas: city.districts[0]!,
      address: `${city.cityName}${city.districts[0]}物流大道${10 + index}号 司机之家`,
      activityRemarks: isBare
        ? ''
        : '面向城配、快递和冷链司机，现场有老司机分享，也有厂家工程师答疑。\n不收费用，带好驾驶证即可入场。',
      activityPrize: isBare ? '' : '一等奖：500元充电卡1名\n二等奖：车载冰箱3名\n到场即送：反光背心和保温杯',
      activityFlow: isBare ? '' : '13:30 签到\n14:00 分享与答疑\n16:00 抽奖\n16:30 合影',
      activityImg:
        isOpen || isBare ? '' : [...scenes, ...scenes].slice(0, activityId === EVENTS.withFilm ? 8 : 4).join(),
      activityVideo:
        { [EVENTS.withFilm]: 'https://video.example/x/page/depot.html', [EVENTS.strangeFilm]: 'film' }[activityId] ??
        '',
      activityNews: isOpen || isBare ? '' : `https://www.zorvane.example/news/detail-${article.newsId}.html`,
    }
  }),
)

export const driverSignUps = collection<DriverSignInfo & { signId: number; createTime: string }>('signId')

export default content(({ get, post }) => {
  get('/api/DriverRecruitment/GetDriverActivityList', ({ query, rows, page }) => {
    if (!['1', '2'].includes(query.type!)) return refuse('活动类型不存在')
    // `>` binds tighter than `===`, so this asks whether "not ended yet" agrees with "type 1 was
    // asked for". Type 2 thus gets those that are over.
    const wanted = rows(driverActivities).filter(({ endTime }) => endTime! > now() === (query.type === '1'))
    // The long texts, pictures and film stay out of the list and come with the details.
    return ok(
      page(wanted).map(({ activityId, activityName, activityBanner, starTime, endTime, city, areas }) => ({
        ...{ activityId, activityName, activityBanner, starTime, endTime, city, areas },
      })),
    )
  })

  get('/api/DriverRecruitment/GetDriverActivityDetail', ({ query, find }) => {
    const activity = find(driverActivities, query.activityId)
    return activity ? ok(activity) : refuse('活动不存在或已下架')
  })

  /* A refusal has its text in `data`. */
  post<DriverSignInfo>('/api/DriverRecruitment/AddDriverSignInfo', ({ body, rows, find, add }) => {
    const no = (data: string) => ({ res: false, msg: '', data })
    // `Type` holds the id of the event, not a kind of event.
    const activity = find(driverActivities, body.Type)
    if (!activity || activity.endTime! < now()) return no('活动报名已截止')
    if (!body.Name || !isPhone(body.Phone)) return no('请填写姓名和正确的手机号')
    // 0 is a valid gender, so it is looked up in a list and not tested for being filled in.
    if (![0, 1].includes(Number(body.Gender)) || !body.CarBrand || !body.Platform) return no('请把报名信息填写完整')
    // The number is compared within one event; the same phone may join another.
    if (rows(driverSignUps).some(({ Type, Phone }) => Type === body.Type && Phone === body.Phone))
      return no('该手机号已报名，无需重复提交')
    // `signId` and the time follow the spread, so posted values can't replace them.
    add(driverSignUps, signId => ({ ...body, signId, createTime: now() }))
    return ok(1)
  })

  get('/main_image/activity/freight_driver_exchangeing/freight_driver_exchangeing_share.png', () =>
    sendDrawing(scene('expo', 'drivers')),
  )

  /** the video service's player */
  get(
    '/main_image/iframe/player.html',
    ({ query }) =>
      new Response(
        `<!doctype html><title>视频</title><style>body{margin:0;background:#000}video{display:block;width:100vw;height:100vh}</style>` +
          `<video src="/uploads/clip/${plain(query.vid ?? '')}.mp4" controls playsinline></video>`,
        { headers: { 'Content-Type': 'text/html; charset=utf-8' } },
      ),
  )
})
