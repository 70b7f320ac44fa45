/*
 * Connects the comments of circle posts to the shared comment list: `fromPost` turns a backend row
 * into the list's shape, and `sendPostComment` sends a new comment under the name of the signed-in
 * user.
 */
import { circle, type CircleComment } from '$ajax/circle'
import { useStore } from '@/store'
import { getDiffTime } from '@/utils/dates'
import { memberName } from '@/utils/text'
import type { Comment } from '../comments/comments'

export const fromPost = (comment: CircleComment): Comment => ({
  id: comment.commentId,
  userId: comment.userId,
  name: memberName(comment.userName),
  avatar: comment.userAvatar,
  text: comment.details,
  time: getDiffTime(comment.createTime),
  answers: comment.toUserName,
})

/** Comments on a post, or answers the comment `to`, filed under the comment `parentId`. */
export async function sendPostComment(
  details: string,
  dynamicId: number | string,
  parentId: number | string = 0,
  to?: Comment,
): Promise<void> {
  // The user must be signed in before this is called: `id` is taken as present without a check.
  const { id, wxnickName = '' } = useStore().user_info
  const comment = {
    parentId,
    details,
    userId: id!,
    userName: wxnickName,
    toUserId: to?.userId ?? 0,
    toUserName: to?.name ?? '',
    dynamicId,
  }
  // With the default `parentId` of 0 it is a comment on the post itself; otherwise it goes out as
  // an answer.
  await (parentId ? circle.addCommentReplay(comment) : circle.addComment(comment))
}
