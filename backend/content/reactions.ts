/*
 * Keeps likes and comments for articles, posts, reviews, complaints, repair parts and comments
 * themselves. Two tables map the kind sent by the client to a lookup that tells whether the target
 * is there, and a request gets past its checks only when that lookup gives something truthy. Likes
 * are then written or removed at once, while a comment goes through further checks and is added
 * through `whenApproved`. Supporting a new kind means adding an entry to the right table.
 */
import { articles } from '../catalogue/news.ts'
import { ok, refuse } from '../replies.ts'
import { content } from '../routes.ts'
import { now } from '../time.ts'
import type { World } from '../world.ts'
import { comments } from './article.ts'
import { byThemselves } from './asker.ts'
import { postComments, posts } from './circleRows.ts'
import { COMMENT_LIKE, COMPLAINT_LIKE, complaints, ON_COMPLAINT } from './complaints/rows.ts'
import { isNamed } from './my.ts'
import { ON_PART, repairParts } from './repair/parts.ts'
import { vote, votes } from './social.ts'
import { reviews } from './wom.ts'

/* Likes and comments of all kinds come in one call, whatever room keeps what they are on. */

type Look = ({ find }: World, id: unknown) => unknown

/**
 * A Look is judged by truthiness alone, so an entry may give back a record or a boolean. An
 * `addType` such as 99, which has no entry, ends in the same refusal as a deleted target.
 */
const likeable: Record<string, Look> = {
  1: ({ find }, id) => find(reviews, id),
  3: ({ find }, id) => find(posts, id),
  4: ({ find }, id) => find(postComments, id),
  [COMPLAINT_LIKE]: ({ find }, id) => find(complaints, id),
  // Complaint comments share the `comments` collection with other kinds, so finding the id is not
  // enough: the comment's `classId` must match too.
  [COMMENT_LIKE]: ({ find }, id) => find(comments, id)?.classId === ON_COMPLAINT,
  10: ({ find }, id) => find(articles, id),
  11: ({ find }, id) => find(comments, id),
}
const discussed: Record<string, Look> = {
  // Both kinds point at articles, and the article's `type` decides which of them fits: the id of a
  // type 1 article sent with `classId` 7 is refused.
  7: ({ find }, id) => find(articles, id)?.type === 0,
  11: ({ find }, id) => find(articles, id)?.type === 1,
  [ON_PART]: ({ find }, id) => find(repairParts, id),
  [ON_COMPLAINT]: ({ find }, id) => find(complaints, id),
}

interface VoteBody {
  bbsId: number | string
  addType: number | string
}
interface CommentBody {
  classId: number | string
  newsId: number | string
  replayId?: number | string
  nickName: string
  content: string
}

export default content(({ ...verbs }) => {
  const signedIn = byThemselves(verbs.signedIn, { named: true })

  signedIn.post<VoteBody>('/api/Circle/AddVote', ({ body, user, ...world }) => {
    if (!likeable[body.addType]?.(world, body.bbsId)) return refuse('内容不存在或已删除')
    vote(world, user.id, Number(body.bbsId), String(body.addType))
    return ok(1)
  })

  signedIn.post<VoteBody>('/api/Circle/CancelVote', ({ body, user, ...world }) => {
    if (!likeable[body.addType]?.(world, body.bbsId)) return refuse('内容不存在或已删除')
    // Ids and kinds may come as numbers or strings, so they are converted just as AddVote converts
    // them before the strict comparison. Cancelling a like that was not given removes nothing and
    // still answers 1.
    world.remove(
      votes,
      each => each.userId === user.id && each.bbsId === Number(body.bbsId) && each.addType === String(body.addType),
    )
    return ok(1)
  })

  signedIn.post<CommentBody>('/api/Circle/AddcommentNews', ({ body, user, ...world }) => {
    const { classId, newsId, replayId, nickName } = body
    if (user.handle === 1) return refuse('您已被禁言')
    if (!body.content?.trim()) return refuse('请输入评论内容')
    if (/微信|加我|广告/.test(body.content)) return refuse('内容违规，请勿发布联系方式或广告')
    if (!isNamed(nickName)) return refuse('用户信息不正确')
    if (!discussed[classId]?.(world, newsId)) return refuse('内容不存在或已下架')
    // A `replayId` that is missing, 0 or not a number means a comment of its own. Otherwise the
    // answered comment must exist and lie under the same target, or a thread could spread over two
    // articles.
    const before = Number(replayId) ? world.find(comments, replayId) : undefined
    const isOnSame = before?.classId === Number(classId) && before.newsId === Number(newsId)
    if (Number(replayId) && !isOnSame) return refuse('评论已删除')
    // Taken before approval, so the comment bears the time it was sent.
    const createTime = now()
    // Threads are one level deep. Answering comment 12, whose `threadId` is 0, gives `threadId` 12
    // and no `replayNickName`; answering comment 15 inside that thread gives 12 again, and now the
    // name of 15's writer is kept to show who is meant.
    world.whenApproved(() =>
      world.add(comments, id => ({
        id,
        classId: Number(classId),
        newsId: Number(newsId),
        threadId: before ? before.threadId || before.id : 0,
        userId: user.id,
        nickName,
        userIcon: user.wxavatarUrl,
        content: body.content,
        createTime,
        replayNickName: before?.threadId ? before.nickName : '',
      })),
    )
    return ok(1)
  })
})
