import { useStore } from '@/store'

/** A comment as its row shows it, whatever it is on. */
export interface Comment {
  id: number
  userId?: number
  name: string
  /** whole address, or a path on the content backend's picture host */
  avatar?: string
  text: string
  /** as the user reads it: "3小时前" */
  time: string
  /** whom an answer answers */
  answers?: string
  /** how many like it, and whether the user does, where its record tells */
  likes?: number
  liked?: boolean
}

export const isMine = ({ userId }: Comment): boolean => !!userId && userId === useStore().user_info.id

/** Shows a like of a comment that counts them, or takes it back. */
export function countLike(comment: Comment, liked: boolean): void {
  if (comment.likes !== undefined) Object.assign(comment, { liked, likes: comment.likes + (liked ? 1 : -1) })
}

/** The page below takes this name to load its comments anew. */
export const COMMENTS_CHANGED = 'commentsChanged'
