/*
 * Records likes, favourites and follows, and answers the calls that read or change them. Each is a
 * row tying a user to a target, and a row is added only after a search for the same pair, so a
 * repeated call leaves one row. Changes of favourites and follows go through signedIn, while the
 * two reads use asNamed and cope with having no user. Cancelling reports success without asking
 * whether there was a row.
 */
import { series } from '../catalogue/cars.ts'
import { articles } from '../catalogue/news.ts'
import { follows, users } from '../catalogue/users.ts'
import { ok, refuse } from '../replies.ts'
import { content } from '../routes.ts'
import { daysAgo, now } from '../time.ts'
import { collection, type World } from '../world.ts'
import { asNamed, byThemselves } from './asker.ts'
import { posts } from './circleRows.ts'
import { forSale } from './trucks/trucks.ts'

/** A like. What `bbsId` names depends on `addType`: 1 an owner's review, 3 a post, 4 its comment, 8 a complaint, 9 its
 *  comment, 10 an article, 11 its comment. */
export interface Vote {
  logId: number
  addType: string
  bbsId: number
  userId: number
  createTime: string
}
export const votes = collection<Vote>('logId')

/**
 * Both fields must match, since ids of different kinds may coincide. The comparison is strict:
 * pass addType as a string and bbsId as a number.
 */
export const votesFor = ({ rows }: World, addType: string, bbsId: number): Vote[] =>
  rows(votes).filter(vote => vote.addType === addType && vote.bbsId === bbsId)

/** A favourite: type 1 an article, 2 a series, 3 a video, 0 a post, 6 a used truck. */
export interface Favourite {
  collectionId: number
  circleId: number
  userId: number
  type: number
  createTime: string
}
/**
 * Starting rows for user 1001: the first six series, articles at 3 to 23 and trucks at 8 to 19, as
 * slice leaves out its end. Ids rise while dates go back, so id 1 is the newest.
 */
export const favourites = collection<Favourite>('collectionId', world => {
  const { rows } = world
  const liked = [
    ...rows(series)
      .slice(0, 6)
      .map(each => ({ type: 2, circleId: each.seriesID })),
    ...rows(articles)
      .slice(3, 24)
      .map(each => ({ type: each.type ? 3 : 1, circleId: each.newsId })),
    ...forSale(world)
      .slice(8, 20)
      .map(truck => ({ type: 6, circleId: truck.id })),
  ]
  return liked.map((each, index) => ({ ...each, collectionId: index + 1, userId: 1001, createTime: daysAgo(index) }))
})

/**
 * Numbers may arrive as strings, so they are converted before they are compared or stored. A
 * missing type counts as 0.
 */
interface FavouriteBody {
  circleId: number | string
  type?: number | string
}

/** Liking twice is one like. */
export function vote(world: World, userId: number, bbsId: number, addType: string): void {
  if (votesFor(world, addType, bbsId).some(each => each.userId === userId)) return
  world.add(votes, logId => ({ logId, addType, bbsId, userId, createTime: now() }))
}

/** What can be kept, by its type. A used truck has calls of its own. */
const keepable: Record<string, ({ find }: World, id: unknown) => unknown> = {
  // Types 1 and 3 share the articles, so the article's own type must agree: a video's id sent with
  // type 1 is refused. A type without an entry, such as 6, counts as not there.
  0: ({ find }, id) => find(posts, id),
  1: ({ find }, id) => find(articles, id)?.type === 0,
  2: ({ find }, id) => find(series, id),
  3: ({ find }, id) => find(articles, id)?.type === 1,
}

export default content(({ get, post, ...verbs }) => {
  const signedIn = byThemselves(verbs.signedIn, { named: true })
  get('/api/WOM/GetVoteByUser', call => {
    const { rows, user } = asNamed(call)
    return ok(rows(votes).filter(each => each.userId === user?.id))
  })

  const isThere = (world: World, { type = 0, circleId }: FavouriteBody) => keepable[type]?.(world, circleId)
  // Checking, adding and cancelling share this test, so they agree on what the same favourite is;
  // circleId '12' and 12 are one.
  const isMine = (userId: number, body: FavouriteBody) => (each: Favourite) =>
    each.userId === userId && each.circleId === Number(body.circleId) && each.type === Number(body.type ?? 0)

  post<FavouriteBody>('/api/Circle/GetIsSc', call => {
    const { rows, user, body } = asNamed(call)
    return ok(user && rows(favourites).some(isMine(user.id, body)) ? 1 : 0)
  })

  signedIn.post<FavouriteBody>('/api/Circle/AddDynamicCollection', ({ user, body, ...world }) => {
    const { rows, add } = world
    if (!isThere(world, body)) return refuse('内容不存在或已删除')
    if (!rows(favourites).some(isMine(user.id, body)))
      add(favourites, collectionId => ({
        collectionId,
        circleId: Number(body.circleId),
        userId: user.id,
        type: Number(body.type ?? 0),
        createTime: now(),
      }))
    return ok(1, '收藏成功')
  })

  signedIn.post<FavouriteBody>('/api/Circle/CancelCollection', ({ user, body, ...world }) => {
    if (!isThere(world, body)) return refuse('内容不存在或已删除')
    world.remove(favourites, isMine(user.id, body))
    return ok(1, '已取消收藏')
  })

  signedIn.post<{ toUserId: number }>('/api/Circle/AddUserAttention', ({ rows, find, user, body, add }) => {
    const other = find(users, body.toUserId)
    if (!other) return refuse('用户不存在')
    if (other.id === user.id) return refuse('不能关注自己')
    if (!rows(follows).some(each => each.userId === user.id && each.toUserId === other.id))
      add(follows, followId => ({ followId, userId: user.id, toUserId: other.id, createTime: now() }))
    return ok(1, '关注成功')
  })

  signedIn.post<{ toUserId: number }>('/api/Circle/CancelUserAttention', ({ find, user, body, remove }) => {
    if (!find(users, body.toUserId)) return refuse('用户不存在')
    // Without the conversion, an id sent as a string would match no row.
    remove(follows, each => each.userId === user.id && each.toUserId === Number(body.toUserId))
    return ok(1, '已取消关注')
  })
})
