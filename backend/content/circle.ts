/*
 * Registers the community's routes: drawn pictures and clips, posts, comments and topics. Most
 * list handlers filter or sort the stored rows, cut out a page and only then build answer rows, so
 * names, likes and counts are worked out per request and not stored. What depends on the reader
 * comes from `user` in the world passed along, which several handlers first put through `asNamed`.
 * Posting, commenting and adding a topic check the input step by step, refuse at the first failure
 * and leave the insertion to `whenApproved`.
 */
import { readFileSync } from 'node:fs'
import { follows, users, type User } from '../catalogue/users.ts'
import { serve } from '../files.ts'
import { scene, sceneNames, type SceneName } from '../pictures/scenes.ts'
import { banner } from '../pictures/signs.ts'
import { icon, sendDrawing } from '../pictures/svg.ts'
import { ok, refuse } from '../replies.ts'
import { content } from '../routes.ts'
import { now } from '../time.ts'
import type { World } from '../world.ts'
import { asNamed, byThemselves } from './asker.ts'
import { hotActivities, postComments, posts, topics, type Post, type PostComment, type Topic } from './circleRows.ts'
import { isNamed } from './my.ts'
import { favourites, votesFor } from './social.ts'

/* Addresses of members' pictures are whole in these answers, not paths. */
const origin = (request: Request) => new URL(request.url).origin
/**
 * A path with a leading slash gets the origin of the current request in front. Anything else goes
 * out as it stands, and a missing picture becomes an empty string. The type is partial so that
 * callers can pass `{}` when no member was found.
 */
const face = ({ wxavatarUrl }: Partial<User>, request: Request) =>
  wxavatarUrl?.startsWith('/') ? origin(request) + wxavatarUrl : (wxavatarUrl ?? '')

/**
 * `user` is optional because posts can be read without one. `request` is carried along only to
 * make picture paths whole.
 */
interface Reader extends World {
  user?: User
  request: Request
}

/** A post as this reader gets it. */
export function postRow(world: Reader, { likers, likes, ...post }: Post) {
  // `likers` and `likes` are taken off in the parameter list, so the spread below doesn't send
  // them. Without a user, the like check looks for -1 and the follow check for undefined, so both
  // flags stay 0 as long as member ids are positive.
  const { user, request, find, rows } = world
  const author = find(users, post.createUserId)
  // Votes on posts are kind '3' and votes on comments kind '4'. The kind has to fit, since a post
  // and a comment can have the same id.
  const voters = votesFor(world, '3', post.dynamicId).map(vote => vote.userId)
  // A member can be among both the voters and the stored likers, and the Set counts them once.
  // Voters 7 and 9 with likers 9 and 12 give [7, 9, 12]; with `likes` at 20, `pointsInt` is 23.
  // `likes` has no members behind it, so it raises the number but adds nobody to `userDto`.
  const all = [...new Set([...voters, ...likers])]
  return {
    ...post,
    contentDetails: '',
    wxnickName: author?.wxnickName ?? '',
    wxavatarUrl: face(author ?? {}, request),
    topicName: find(topics, post.topicId)?.topicName ?? '',
    isAttention: Number(rows(follows).some(each => each.userId === user?.id && each.toUserId === post.createUserId)),
    isLog: Number(all.includes(user?.id ?? -1)),
    pointsInt: all.length + likes,
    commentcount: rows(postComments).filter(each => each.dynamicId === post.dynamicId).length,
    userDto: all.map((userId, at) => ({
      bbsId: post.dynamicId,
      logId: at + 1,
      userId,
      wxAvatarUrl: face(find(users, userId) ?? {}, request),
    })),
  }
}

/**
 * If the author or the member addressed isn't found, the names and the picture are empty strings
 * and not missing fields. Likes are just the votes here, as a comment stores no earlier ones to
 * add.
 */
function commentRow(world: Reader, comment: PostComment) {
  const author = world.find(users, comment.userId)
  return {
    ...comment,
    userName: author?.wxnickName ?? '',
    userAvatar: face(author ?? {}, world.request),
    toUserName: world.find(users, comment.toUserId)?.wxnickName ?? '',
    pointsInt: votesFor(world, '4', comment.commentId).length,
  }
}

/**
 * `allcount` is the number of different authors, not of posts: three posts by members 5, 5 and 8
 * give 2. Each call goes through all posts, so cut the page before mapping topics with it.
 */
const topicRow = ({ rows }: World, topic: Topic) => ({
  ...topic,
  allcount: new Set(
    rows(posts)
      .filter(post => post.topicId === topic.topicId)
      .map(post => post.createUserId),
  ).size,
})

/**
 * The duration alone makes a post a video; null and 0 both mean it isn't one.
 */
const onlyVideos = (post: Post) => !!post.duration
/**
 * A keyword of nothing but blanks trims away and matches each post. Capitals matter in the
 * comparison.
 */
const holds = (keyword: string) => (post: Post) => post.content.includes(keyword.trim())

/**
 * Ids may come as numbers or as text, which is why the handler puts them through `Number` before
 * comparing or storing them. `toUserId` is compared as it comes.
 */
interface CommentBody {
  parentId: number | string
  details: string
  userName: string
  toUserId: number
  dynamicId: number | string
}

/** beside the titles of the community's tabs */
const tabIcons = [
  'M24 7l5.3 11 12 1.6-8.8 8.3 2.2 12L24 34l-10.7 5.9 2.2-12L6.7 19.6l12-1.6z',
  'M7 9h34v24H22l-9 8v-8H7zM15 18h18M15 25h11',
  'M6 11h36v26H6zM20 18l10 6-10 6z',
  'M18 7l-4 34M34 7l-4 34M8 18h33M7 31h33',
  'M24 13q-7-6-17-4v27q10-2 17 4 7-6 17-4V9q-10-2-17 4v27',
  'M7 20v9h7l17 9V11L14 20zM37 19q4 5 0 11M14 29l3 10h5',
]

export default content(({ get, ...verbs }) => {
  // Handlers registered through this read `user.id` without asking whether there is a user, so a
  // route that needs one belongs here and not on the plain `get`.
  const signedIn = byThemselves(verbs.signedIn)
  for (const [index, drawing] of tabIcons.entries()) {
    // The place in `tabIcons` is part of the address: the first drawing is served as `1.png` and,
    // in the second set of colours, as `1-a.png`. A drawing put in between would shift the numbers
    // after it.
    const path = `/main_image/static/Revision/circle/${index + 1}`
    get(`${path}.png`, () => sendDrawing(icon(drawing, '#5f6672')))
    get(`${path}-a.png`, () => sendDrawing(icon(drawing, '#3679fe', '#dfeaff')))
  }
  for (const [name, title, text] of [
    ['guide', '拉货攻略', '老司机的经验都在这里'],
    ['complaint', '投诉曝光', '遇到糟心事，我们帮你说'],
  ] as const)
    get(`/main_image/circle/banner-${name}.jpg`, () => sendDrawing(banner(title, text, name, 396)))

  get('/main_image/circle/clips/:name{\\w+\\.(mp4|jpg)}', ({ request }) => {
    const name = new URL(request.url).pathname.split('/').at(-1)!
    // The path is resolved against this module, not the working directory, and the whole clip is
    // read again for each request.
    const bytes = new Uint8Array(readFileSync(new URL(`./clips/${name}`, import.meta.url)))
    return serve(request, bytes, name.endsWith('mp4') ? 'video/mp4' : 'image/jpeg')
  })

  get('/main_image/circle/:name', ({ request }) => {
    // Strips everything up to the last slash and the file ending, then splits at the tilde:
    // `road~7.jpg` gives the scene `road` and the id `7`. Without a tilde the id is empty. `tall`
    // in circleRows.ts builds paths of this form.
    const [name = '', id = ''] = decodeURI(new URL(request.url).pathname)
      .replace(/^.*\/|\.\w+$/g, '')
      .split('~')
    // The cast only satisfies the type of `includes`; it's this test that makes the casts below
    // true.
    if (!sceneNames.includes(name as SceneName)) return new Response('', { status: 404 })
    // Shows an upright window of the scene, from x 150 to 420 and 420 high. The pattern needs
    // width, height and viewBox next to each other in this order; if `scene` wrote them otherwise,
    // the drawing would go out uncut.
    const drawn = scene(name as SceneName, id).replace(
      /width="\d+" height="\d+" viewBox="[^"]+"/,
      'width="270" height="420" viewBox="150 0 270 420"',
    )
    return sendDrawing(drawn)
  })

  /* ── posts ── */
  get('/api/Circle/GeRecommendCircleList', world => {
    const { keyword = '', areaName } = world.query
    // No area, or '全国' for the whole country, lets each post through. Any other name must equal
    // the post's area exactly.
    const isThere = (post: Post) => !areaName || areaName === '全国' || post.areaName === areaName
    const found = world.rows(posts).filter(post => isThere(post) && holds(keyword)(post))
    return ok(world.page(found).map(post => postRow(asNamed(world), post)))
  })
  get('/api/Circle/GeHotCircleList', world => {
    const liked = (post: Post) => post.likers.length + post.likes + votesFor(world, '3', post.dynamicId).length
    // `toSorted` makes a new array, so the stored order that the other lists show is left alone.
    // Posts with equally many likes keep that order among themselves.
    const hot = world.rows(posts).toSorted((a, b) => liked(b) - liked(a))
    return ok(world.page(hot).map(post => postRow(asNamed(world), post)))
  })
  get('/api/Circle/getCircleIndexPage2', world =>
    ok({ Dynamiclist: world.page(world.rows(posts).filter(onlyVideos)).map(post => postRow(world, post)) }),
  )
  get('/api/Circle/getCircleListBySearch', world => {
    // `type` '1' asks for videos. Any other value, or none, asks for the posts that aren't videos,
    // so the two searches never share a post.
    const found = world
      .rows(posts)
      .filter(post => onlyVideos(post) === (world.query.type === '1') && holds(world.query.keyword ?? '')(post))
    return ok({ Dynamiclist: world.page(found).map(post => postRow(asNamed(world), post)) })
  })
  get('/api/Circle/GetCircleListTopN', world => {
    // If the id is found, the answer is a list of that one post, video or not. Otherwise it's a
    // page of videos, so the caller gets an array either way.
    const asked = world.find(posts, world.query.dynamicid)
    const found = asked ? [asked] : world.page(world.rows(posts).filter(onlyVideos), 1)
    return ok(found.map(post => postRow(asNamed(world), post)))
  })
  get('/api/Circle/getDynamicDetail', call => {
    // This has to come first, as both `postRow` and the favourites check below read `world.user`.
    const world = asNamed(call)
    const post = world.find(posts, world.query.dynamicID)
    if (!post) return refuse('动态不存在或已删除')
    // Favourites of all kinds keep their id in `circleId`, and those of posts have no `type`.
    // Without that test, a kept article 12 would mark post 12 as kept.
    const isCollection = world
      .rows(favourites)
      .some(each => each.userId === world.user?.id && !each.type && each.circleId === post.dynamicId)
    // The order counts: `postRow` blanks `contentDetails` for the lists, and the field after the
    // spread puts the full text back.
    return ok({ ...postRow(world, post), contentDetails: post.contentDetails, isCollection })
  })
  get('/api/Circle/GetCenterDynamic', world => {
    // A missing `UserId` becomes NaN, which equals nothing, so the list comes out empty.
    const written = world.rows(posts).filter(post => post.createUserId === Number(world.query.UserId))
    return ok({ list: world.page(written).map(post => postRow(world, post)) })
  })
  get('/api/Circle/GetUserVideoList', world => {
    const written = world
      .rows(posts)
      .filter(each => onlyVideos(each) && each.createUserId === Number(world.query.userid))
    return ok(
      world.page(written).map(post => {
        // This answer spells the id `dynamicID`. Taking the old name out of `row` keeps both from
        // being sent.
        const { dynamicId: dynamicID, ...row } = postRow(world, post)
        return { ...row, dynamicID }
      }),
    )
  })
  signedIn.get('/api/Circle/GetMyCollectionList', world => {
    const kept = world.rows(favourites).filter(each => each.userId === Number(world.query.UserId) && !each.type)
    // A favourite whose post can't be found is dropped before paging, so it leaves no gap on a
    // page.
    const found = kept.map(each => world.find(posts, each.circleId)).filter(post => !!post)
    return ok(world.page(found).map(post => postRow(world, post)))
  })
  signedIn.post<Partial<Post> & { AreaName: string; wxnickName: string }>('/api/Circle/AddDynamic', world => {
    const { content = '', topicId, imgUrl = '', poster = '', videoUrl = '', duration, AreaName } = world.body
    if (!isNamed(world.body.wxnickName)) return refuse('用户信息不正确')
    // One of text, pictures or video is enough.
    if (!content && !imgUrl && !videoUrl) return refuse('说点什么吧')
    // Topic 0, or none, means a post without a topic and skips the lookup; any other number must
    // be a topic that exists.
    if (Number(topicId) && !world.find(topics, topicId)) return refuse('话题不存在')
    const createUserId = world.user.id
    // The id and `createTime` are made inside the callback, so a post is dated by when it's
    // approved, and the reply below can't carry its id.
    world.whenApproved(() =>
      world.add(posts, dynamicId => ({
        dynamicId,
        createUserId,
        createTime: now(),
        topicId: Number(topicId) || 0,
        abstract: '',
        content,
        imgUrl,
        poster,
        videoUrl,
        duration: duration || null,
        lengthType: 0,
        contentDetails: '',
        areaName: AreaName ?? '',
        likers: [],
        likes: 0,
      })),
    )
    return ok(1, '发布成功')
  })

  /* ── comments ── */
  get('/api/Circle/GetDynamicComment', world => {
    // Holds answers as well as comments. Only those without a parent are listed; `getRepalyList`
    // gives the answers to one of them.
    const onPost = world.rows(postComments).filter(each => each.dynamicId === Number(world.query.dynamicID))
    return ok({
      list: world
        .page(
          onPost.filter(each => !each.parentId),
          20,
        )
        .map(each => commentRow(world, each)),
    })
  })
  get('/api/Circle/getRepalyList', world => {
    const comment = world.find(postComments, world.query.commentID)
    if (!comment) return refuse('评论不存在或已删除')
    const answers = world.rows(postComments).filter(each => each.parentId === comment.commentId)
    return ok({ comment: commentRow(world, comment), replay: answers.map(each => commentRow(world, each)) })
  })
  // One handler serves both paths. The ending `Replay` decides below whether a parent comment is
  // required or ruled out.
  for (const path of ['/api/Circle/AddComment', '/api/Circle/AddCommentReplay'])
    signedIn.post<CommentBody>(path, ({ body, user, ...world }) => {
      const { rows, find, add, whenApproved } = world
      if (user.handle === 1) return refuse('您已被禁言')
      if (!body.details?.trim()) return refuse('评论内容不能为空')
      if (/加微信|兼职日结/.test(body.details)) return refuse('内容含有违规信息，请修改后再发布')
      const { details, toUserId, userName } = body
      if (!isNamed(userName)) return refuse('用户信息不正确')
      const answered = find(postComments, body.parentId)
      // An answer needs a parent on the same post: a parent on post 12 sent with `dynamicId` 15 is
      // refused, and so is a parent that isn't found. A plain comment must name no parent, and its
      // post must exist.
      const isThere = path.endsWith('Replay')
        ? answered?.dynamicId === Number(body.dynamicId)
        : !Number(body.parentId) && find(posts, body.dynamicId)
      if (!isThere) return refuse('动态或评论已删除')
      // A thread is the parent comment and the answers directly under it. If no parent was found,
      // nothing matches, so a plain comment that addresses a member is refused.
      const isInThread = ({ commentId, parentId }: PostComment) =>
        commentId === answered?.commentId || parentId === answered?.commentId
      if (toUserId && !rows(postComments).some(each => each.userId === toUserId && isInThread(each)))
        return refuse('动态或评论已删除')
      whenApproved(() =>
        add(postComments, commentId => ({
          commentId,
          dynamicId: Number(body.dynamicId),
          parentId: Number(body.parentId),
          userId: user.id,
          details,
          toUserId,
          createTime: now(),
        })),
      )
      return ok(1)
    })
  signedIn.post<{ id: number }>('/api/Circle/DelComment', ({ body, user, remove }) => {
    const removed = remove(postComments, each => each.commentId === Number(body.id) && each.userId === user.id)
    if (!removed) return refuse('只能删除自己的评论')
    // Must stay behind the check above: it removes answers by other members too, without asking
    // who wrote them. Left in place, they would still count in the post's `commentcount`.
    remove(postComments, each => each.parentId === Number(body.id))
    return ok(1)
  })

  /* ── topics ── */
  const named = (world: World, keyword = '') =>
    world.rows(topics).filter(each => each.topicName.includes(keyword.trim()))
  get('/api/Circle/GetCircleTopicPage', world => ok(world.page(named(world)).map(each => topicRow(world, each))))
  get('/api/Circle/GetTopicListBySearch', world =>
    ok(world.page(named(world, world.query.keyword)).map(each => topicRow(world, each))),
  )
  get('/api/Circle/getTopicDetail', world => {
    // An unknown topic gives an empty list and not a refusal.
    const topic = world.find(topics, world.query.topicId)
    return ok({ topiclist: topic ? [topicRow(world, topic)] : [] })
  })
  get('/api/Circle/GetTopicDynamicBySearch', world => {
    const written = world.rows(posts).filter(post => post.topicId === Number(world.query.TopicID))
    return ok({ list: world.page(written).map(post => postRow(asNamed(world), post)) })
  })
  get('/api/Circle/addTopicHits', ({ query, find }) => {
    // `hits` is what `GetHotTopicTopN` sorts by. An unknown topic is passed over and still
    // answered with ok.
    const topic = find(topics, query.topicId)
    if (topic) topic.hits++
    return ok(1)
  })
  signedIn.post<Partial<Topic>>('/api/Circle/AddTopic', ({ body, user, rows, add, whenApproved }) => {
    const { topicName = '', topicContent = '', topicLogo = '', areaName = '' } = body
    if (!topicName) return refuse('请输入话题名称')
    if (rows(topics).some(each => each.topicName === topicName)) return refuse('话题已存在')
    whenApproved(() =>
      add(topics, topicId => ({
        topicId,
        topicName,
        topicContent,
        topicLogo,
        areaName,
        hits: 0,
        createTime: now(),
        createUserID: user.id,
      })),
    )
    return ok(1, '提交成功,等待审核')
  })
  get('/api/Index/GetHotTopicTopN', world => {
    const hot = world.rows(topics).toSorted((a, b) => b.hits - a.hits)
    // A `num` that is missing, 0 or not a number falls back to 3.
    return ok(hot.slice(0, Number(world.query.num) || 3).map(each => topicRow(world, each)))
  })
  get('/api/Index/GetCircleTopicList', ({ rows, page }) => ok(page(rows(hotActivities))))
})
