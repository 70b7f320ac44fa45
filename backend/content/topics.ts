/*
 * Serves the member search, the driver groups, the activity rankings and a list of well-known
 * drivers. Groups are built from the list of cities and a few fixed kinds, then searched by
 * keyword and city. Rankings are not stored: each request counts deeds per user id from posts,
 * likes, votes and post comments. Members without a nickname are left out of the search, the
 * rankings and the list of drivers.
 */
import type { DriverGroup } from '$ajax/topics'
import { cities } from '../catalogue/cities.ts'
import { follows, users, type User } from '../catalogue/users.ts'
import { picture } from '../pictures/paths.ts'
import { banner } from '../pictures/signs.ts'
import { sendDrawing } from '../pictures/svg.ts'
import { random } from '../random.ts'
import { ok, refuse } from '../replies.ts'
import { content } from '../routes.ts'
import { collection, type World } from '../world.ts'
import { postComments, posts } from './circleRows.ts'
import { votes } from './social.ts'

/**
 * Each entry holds a name, the scene of its picture and the group's text. The order counts, as a
 * city takes kinds from the front: the first city gets one group, the next ones 4, 3 and 2, and
 * then it starts over with one.
 */
const kinds = [
  ['同城货运交流群', 'city', '本群只聊同城货运：路线、货源、运费、停车。新人进群先改名片，格式“车型+常跑区域”。'],
  ['新能源轻卡车友会', 'charge', '开电动轻卡的都来：充电、续航、保养、保险，互相省钱。每月第二个周六线下聚会。'],
  ['冷链配送互助群', 'night', '夜里跑冷链的兄弟，车坏了、货晚了，群里喊一声，附近的搭把手。'],
  ['搬家拉货接单群', 'depot', '有单发单，没单聊天。发单写清楼层、电梯、路程和价钱，不许压价。'],
] as const

/** Chat groups of drivers, each of a city. */
export const driverGroups = collection<DriverGroup>('communityId', ({ rows }) =>
  rows(cities)
    .flatMap(({ cityName }, at) => kinds.slice(0, 1 + ((at * 3) % 4)).map(kind => ({ cityName, kind })))
    .map(({ cityName, kind: [name, scene, text] }, index) => {
      // The group's name and cityName both carry the city without its suffix, and
      // GetCommunityBySearch strips the sent area name the same way so that they can match.
      const city = cityName.replace('市', '')
      return {
        communityId: index + 1,
        communityName: city + name,
        communityLogo: picture.scene(scene, `group${index}`),
        cityName: city,
        profiles:
          `<p>${text}</p><p><img src="${picture.scene(scene, `group${index}a`)}"></p>` +
          '_ueditor_page_break_tag_<h3>群规</h3><p>不发广告，不吵架，不发他人隐私。</p>' +
          '<p>想进群的师傅，请联系客服并说明常跑的城市。</p>',
      }
    }),
)

/**
 * A path on this server becomes a full address with the origin of the request; other addresses go
 * out as they are.
 */
const face = ({ wxavatarUrl }: User, request: Request) =>
  wxavatarUrl.startsWith('/') ? new URL(request.url).origin + wxavatarUrl : wxavatarUrl

const named = ({ rows }: World) => rows(users).filter(user => user.wxnickName)

export default content(({ get }) => {
  get('/api/Circle/GetUserInfoList', world => {
    // An empty search key is part of every nickname, so it finds all named members.
    const found = named(world).filter(user => user.wxnickName.includes((world.query.searchkey ?? '').trim()))
    return ok(
      world
        .page(found, 15)
        .map(user => ({ id: user.id, wxnickName: user.wxnickName, wxavatarUrl: face(user, world.request) })),
    )
  })

  /* ── driver groups ── */
  get('/images/Maintainer/huati.png', () => sendDrawing(banner('司机社群', '大家都在聊什么', 'huati')))
  get('/api/Circle/GetCommunityAreaBySearch', ({ rows }) =>
    ok(rows(cities).map(({ cityId, cityName }) => ({ cityId, cityName }))),
  )
  get('/api/Circle/GetCommunityBySearch', ({ rows, query, page }) => {
    const city = (query.areaName ?? '').replace('市', '')
    const found = rows(driverGroups).filter(
      group => group.communityName.includes((query.keyword ?? '').trim()) && group.cityName.includes(city),
    )
    // The long profile text is blanked in the list; GetCommunityDetial returns it for a single
    // group.
    return ok(page(found, 100).map(group => ({ ...group, profiles: undefined })))
  })
  get('/api/Circle/GetCommunityDetial', ({ find, query }) => {
    const group = find(driverGroups, query.id)
    return group ? ok(group) : refuse('群组不存在')
  })

  /* ── rankings ── */
  const boards: Record<string, (world: World) => number[]> = {
    // Each board gives one user id per deed, repeats included, since the count below depends on
    // the repeats.
    Ft: ({ rows }) => rows(posts).map(post => post.createUserId),
    // Likes on posts and votes weigh the same: two liked posts and one vote make 3.
    Dz: world => [...world.rows(posts).flatMap(post => post.likers), ...world.rows(votes).map(vote => vote.userId)],
    Pl: ({ rows }) => rows(postComments).map(comment => comment.userId),
  }
  for (const [name, actors] of Object.entries(boards))
    get(`/api/Index/GetTranking${name}List`, world => {
      const counts = new Map<number, number>()
      for (const id of actors(world)) counts.set(id, (counts.get(id) ?? 0) + 1)
      // Members with no deed on this board drop out, which makes the lookups in the sort certain
      // to find a number. The sort is stable, so equal counts keep the order of the user rows.
      const ranked = named(world)
        .filter(user => counts.has(user.id))
        .toSorted((a, b) => counts.get(b.id)! - counts.get(a.id)!)
      return ok(
        world.page(ranked, 20).map(user => ({
          userId: user.id,
          wxAvatarUrl: face(user, world.request),
          wXnickName: user.wxnickName,
          fsNum: world.rows(follows).filter(each => each.toUserId === user.id).length,
          gzNum: world.rows(follows).filter(each => each.userId === user.id).length,
          num: counts.get(user.id),
        })),
      )
    })

  get('/api/Index/GetDriverCelebrityList', world => {
    // The first five named members are never drawn.
    const famous = random('celebrities').some(named(world).slice(5), 25)
    return ok(
      world.page(famous).map(({ id, wxnickName, wxavatarUrl }) => ({
        driverId: id,
        driverName: wxnickName,
        driverImg: wxavatarUrl,
      })),
    )
  })
})
