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
}

export const isMine = ({ userId }: Comment): boolean => !!userId && userId === useStore().user_info.id

/** The page below takes this name to load its comments anew. */
export const COMMENTS_CHANGED = 'commentsChanged'
