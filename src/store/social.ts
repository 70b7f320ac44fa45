import { hush, showModal } from '@/runtime'
import { social, type Vote } from '$ajax/social'
import { useStore } from '.'
import { pageOnLoad } from './gate'

/** What can be liked, by the `addType` that the backend knows it under. */
export const LIKE = { review: 1, post: 3, postComment: 4, complaint: 8, article: 10, newsComment: 11 } as const
export type LikeKind = (typeof LIKE)[keyof typeof LIKE]

const isVote = (kind: LikeKind, id: number | string) => (vote: Vote) =>
  Number(vote.addType) === kind && String(vote.bbsId) === String(id)

/** Ids come as texts from routes and as numbers from replies; both are the same item. */
export const isLiked = (kind: LikeKind, id: number | string): boolean =>
  useStore().user_comment.some(isVote(kind, id) as (vote: object) => boolean)

const underWay = new Set<string>()

interface LikeOptions {
  /** what the page shows now, where the reply's own flag counts */
  liked?: boolean
  /** called with the new state: after the backend has agreed, or at once and again if it refuses (`early`) */
  show?: (liked: boolean) => void
  early?: boolean
  /** a like here can't be taken back */
  keep?: boolean
  /** more that the call sends */
  sent?: Partial<Vote>
  /** files the like, where it isn't the community's call that does */
  add?: (vote: Vote) => Promise<unknown>
}

/** Likes, or takes the like back, one request at a time for each item. */
export async function toggleLike(kind: LikeKind, id: number | string, options: LikeOptions = {}): Promise<void> {
  await pageOnLoad()
  const { show, early, keep, sent, add = social.addVoteDZ } = options
  const key = `${kind}/${id}`
  const was = options.liked ?? isLiked(kind, id)
  if (underWay.has(key) || (was && keep)) return
  underWay.add(key)
  if (early) show?.(!was)
  try {
    const store = useStore()
    const userId = store.user_info.id!
    const vote = { bbsId: id, userId, addType: String(kind), ...sent }
    await (was ? social.cancelVote(vote) : add(vote))
    if (store.user_info.id !== userId) return
    const others = store.user_comment.filter(one => !isVote(kind, id)(one as Vote))
    store.setUserComment(was ? others : [...others, { addType: kind, bbsId: id, userId }])
    if (!early) show?.(!was)
  } catch (error) {
    if (early) show?.(was)
    throw error
  } finally {
    underWay.delete(key)
  }
}

/** Muted members may read, not write. */
export async function mayComment(): Promise<void> {
  await pageOnLoad()
  if (Number(useStore().user_info.handle) !== 1) return
  await showModal({
    title: '由于当前用户发表过不当言论，现已被禁言',
    content: '若有疑问请联系客服',
    showCancel: false,
  })
  throw hush(new Error('muted'))
}
