/*
 * Serves articles and videos with their comments, and seeds those comments. Articles and videos
 * share one table, told apart by type, and classOf turns that into the class under which their
 * comments are filed. Threads are flat: an answer at whatever depth carries the id of the comment
 * that began the thread, and both the reply list and deletion rest on that. The detail page joins
 * the article with votes, fitting cars and the opening comments.
 */
import type { NewsComment } from '$ajax/article'
import { series } from '../catalogue/cars.ts'
import { articles, type Article } from '../catalogue/news.ts'
import { users } from '../catalogue/users.ts'
import { badge } from '../pictures/signs.ts'
import { sendDrawing } from '../pictures/svg.ts'
import { random } from '../random.ts'
import { ok, refuse } from '../replies.ts'
import { content } from '../routes.ts'
import { minutesAgo } from '../time.ts'
import { collection, type World } from '../world.ts'
import { newsRow } from './news.ts'
import { votesFor } from './social.ts'

/** A comment, or an answer to one. */
export type Comment = Required<NewsComment> & {
  /** what it is on: 7 an article, 11 a video, 20 a part's quote, 23 a complaint */
  classId: number
  /** the comment that the thread began with; 0 for itself */
  threadId: number
}

const words = `说得很实在，收藏了。
上个月刚提的车，跟文章里讲的基本一致，续航打个八五折就是真实数。
数据是哪个季度的？我们这边的感觉还要更猛一点。
干了八年城配，换电车之后每个月油钱省下三千多，真香。
冬天呢？去年零下十度，我的车直接少跑六十公里，大家心里有个数。
充电桩再多一点就好了，晚上排队排到怀疑人生。
有没有跑冷链的兄弟说说，开着机组能跑多少？
支持！路权放开比什么补贴都管用。
价格还能再谈谈，我去店里问的比这个低五千。
写得好，希望多出一些这样的实测，少一点通稿。
请问这个政策外地牌照能享受吗？
我们车队十二台车，算下来两年半回本，跟文中差不多。
图拍得不错，就是货厢尺寸没写清楚，能不能补一下？
老司机路过，提醒新手：先把单子稳定了再买车，别一上头就贷款。
换电是真方便，一杯水的工夫就走了。就怕以后站少。
质保写八年，到时候找谁还真不一定，合同一定要留好。
终于有人替我们司机说话了👍
已经转到车友群里，大家都在问。`.split('\n')
const answers = `同感，我这边也是。
你那是哪一款？电池多大的？
打八五折已经算不错了。
可以的，我上周刚办下来，带上营业执照就行。
加一，晚上九点以后去人少一些。
谢谢提醒，正准备看车呢。
看路况，走高速掉得快。
店里报价都有水分，多跑两家。
哈哈，说到心坎里了。`.split('\n')

const classOf = (article: Article) => (article.type === 1 ? 11 : 7)

export const comments = collection<Comment>('id', ({ rows }) => {
  const chance = random('comments')
  // Muted members and those without a nickname don't get to speak.
  const people = rows(users).filter(user => user.wxnickName && !user.handle)
  const all: Comment[] = []
  // An answer to comment 5, say number 6, gets threadId 5; an answer to 6 gets threadId 5 as well,
  // plus the nickname of 6's author in replayNickName. An answer straight to the opening comment
  // leaves that name blank. Ids follow the length of the list, so a comment has to be pushed
  // before the next is made.
  const say = (article: Article, content: string, age: number, before?: Comment): Comment => {
    const author = chance.pick(people)
    const comment = {
      id: all.length + 1,
      classId: classOf(article),
      newsId: article.newsId,
      threadId: before ? before.threadId || before.id : 0,
      userId: author.id,
      nickName: author.wxnickName,
      userIcon: author.wxavatarUrl,
      content,
      createTime: minutesAgo(age),
      replayNickName: before?.threadId ? before.nickName : '',
    }
    all.push(comment)
    return comment
  }
  rows(articles).forEach((article, index) => {
    // the newest haven't been talked about yet
    for (const text of index ? chance.some(words, chance.whole(1, 9)) : []) {
      // In minutes. The article at index 4 has 4 * 50 = 200 to work with, so its comments are 60
      // to 180 minutes old.
      let age = index * 50 * (0.3 + chance.share() * 0.6)
      let last = say(article, text, age)
      // The range begins below zero so that a good part of the comments get no answer.
      for (const answer of chance.some(answers, Math.max(0, chance.whole(-3, 4)))) {
        // Shrinks the age to between 0.4 and 0.9 of the last one, so an answer is newer than what
        // it follows: 100 minutes become 40 to 90.
        const next = say(article, answer, (age *= 0.4 + chance.share() * 0.5), last)
        // About half the time the next answer is addressed to this one instead of to the earlier
        // speaker.
        if (chance.share() < 0.5) last = next
      }
    }
  })
  return all
})

/**
 * Compares the times as text, which needs a format whose alphabetical order is also the order in
 * time.
 */
const oldestFirst = (one: Comment, other: Comment) => one.createTime.localeCompare(other.createTime)

/** The series of the maker that the title names, or some that fit the day. */
function carsFor({ rows }: World, article: Article) {
  const onSale = rows(series).filter(each => !each.stopProduction)
  // The first two characters of the series name are enough for a match.
  const named = onSale.filter(each => article.title.includes(each.seriesName.slice(0, 2)))
  // Without a match, a newsId divisible by 3 still gets two series: 9 does, 10 gets none. The draw
  // is keyed by the newsId.
  if (!named.length && article.newsId % 3) return []
  return (named.length ? named : random(`cars${article.newsId}`).some(onSale, 2)).slice(0, 3).map(each => ({
    carID: each.seriesID,
    carName: each.seriesName,
    carPhoto: each.picPath,
    price: each.minCompanyPrice,
    maxPrice: each.maxCompanyPrice,
    chargingTime: `${each.minXuHang}-${each.maxXuHang}km`,
  }))
}

function detail(world: World, id: string, type: 0 | 1, request: Request) {
  // The kind must fit too, so a video's id on the article page is refused, and the other way
  // round.
  const article = world.rows(articles).find(each => each.newsId === Number(id) && (each.type === 1) === (type === 1))
  if (!article) return refuse('内容不存在或已下架')
  // The class is needed beside the id, because comments on parts and complaints have classes of
  // their own.
  const found = world.rows(comments).filter(each => each.newsId === article.newsId && each.classId === classOf(article))
  // Seeded likes and members' votes are added up in the reply, not in the stored row. commentCount
  // includes the answers, while commentList holds just the opening comments, newest first.
  return ok({
    newlist: {
      ...article,
      dzNum: article.dzNum + votesFor(world, '10', article.newsId).length,
      videoUrl: article.videoUrl && new URL(article.videoUrl, request.url).href,
    },
    carList: carsFor(world, article),
    commentList: found
      .filter(each => !each.threadId)
      .toSorted(oldestFirst)
      .reverse(),
    commentCount: found.length,
  })
}

export default content(({ get, signedIn }) => {
  get('/api/News/GetNewsDetial', world => {
    const { newsID = '', VideoID } = world.query // both are the article
    return newsID === VideoID ? detail(world, newsID, 0, world.request) : refuse('内容不存在或已下架')
  })
  get('/api/News/GetVideoDetial', world => detail(world, world.query.VideoID ?? '', 1, world.request))

  get('/api/News/GetReplayDetialById', ({ query, find, rows }) => {
    const comment = find(comments, query.commentid)
    if (!comment) return refuse('评论已删除')
    return ok({
      commentist: comment,
      replayList: rows(comments)
        .filter(each => each.threadId === comment.id)
        .toSorted(oldestFirst),
    })
  })

  signedIn.get('/api/News/DelCommenById', ({ query, user, find, remove }) => {
    const comment = find(comments, query.commentid)
    // Covers a comment that doesn't exist as well: its userId is undefined and equals no member's
    // id.
    if (comment?.userId !== user.id) return refuse('只能删除自己的评论')
    // Deleting an opening comment takes its thread along. Deleting an answer removes that one
    // alone, since no threadId points at an answer.
    remove(comments, each => each.id === comment.id || each.threadId === comment.id)
    return ok(1)
  })

  /* the older lists, by categories of their own */
  const older: Record<string, number[]> = {
    2: [257],
    128: [228],
    26: [258],
    6: [205, 236, 11],
    28: [229, 227],
    184: [230, 12],
  }
  get('/api/PassengerIndex/GetNewsList', ({ query, rows, page }) => {
    // Type 1 asks for videos of whatever category. Otherwise the category is looked up in older,
    // and an unknown one matches nothing and gives an empty list.
    const found = rows(articles).filter(each =>
      query.type === '1' ? each.type === 1 : older[query.categoryid ?? '']?.includes(each.categoryId),
    )
    return ok(page(found).map(each => ({ ...newsRow(each), layoutPath: each.layoutPath.split(',').filter(Boolean) })))
  })
  get('/api/PassengerIndex/GetCarAdList', ({ request }) =>
    request.headers.get('auth') ? ok([]) : new Response('', { status: 403 }),
  )

  /** for an author without a picture */
  get('/main_image/images/home_logo_attention.png', () => sendDrawing(badge('ZV', '2')))
})
