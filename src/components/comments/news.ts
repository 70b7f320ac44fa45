import { article, type NewsComment } from '$ajax/article'
import { settings } from '@/settings'
import { useStore } from '@/store'
import { getDiffTime } from '@/utils/dates'
import { memberName } from '@/utils/text'
import { mediaAddress } from '../address'
import type { Comment } from './comments'

/** What a comment is on, as the backend counts it. */
export const COMMENT_ON = { article: 7, video: 11, quote: 20, complaint: 23 } as const

export const fromNews = (comment: NewsComment): Comment => ({
  id: comment.id,
  userId: comment.userId,
  name: memberName(comment.nickName),
  avatar: mediaAddress(comment.userIcon, settings.forumUrl),
  text: comment.content,
  time: getDiffTime(comment.createTime, true),
  answers: comment.replayNickName,
})

/** `replayId`: the comment that this one answers */
export function sendNewsComment(
  content: string,
  on: { classId: number | string; newsId: number | string; replayId?: number },
): Promise<unknown> {
  const { id, wxnickName = '' } = useStore().user_info
  // Without a name the comment stays nameless: the account would be the member's phone number.
  return article.AddNewsComment({
    replayId: 0,
    ...on,
    userId: id!,
    nickName: wxnickName,
    content,
    userType: 1,
    ip: 'App',
  })
}
