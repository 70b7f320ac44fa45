import { hush, Refused, showModal } from '@/runtime'
import { isTurnedDown } from '$ajax/replies'
import { social, type Vote } from '$ajax/social'
import { user } from '$ajax/user'
import { useStore, type UserInfo, type UserVote } from '.'
import { choicesSince, likeOf, noteChoice } from './choices'
import { pageOnLoad } from './gate'
import { makeRoomFor } from './traces'

/** What can be liked, by the `addType` that the backend knows it under. */
export const LIKE = {
  review: 1,
  post: 3,
  postComment: 4,
  complaint: 8,
  complaintComment: 9,
  article: 10,
  newsComment: 11,
} as const
export type LikeKind = (typeof LIKE)[keyof typeof LIKE]

/** Stores a user who has just signed in, or who has changed, and loads what they like. */
export function SetUserInfo(record: UserInfo): void {
  makeRoomFor(record.id)
  useStore().UpdataUserInfo(record)
  void getUserVote()
}

export async function getUserVote(): Promise<void> {
  const store = useStore()
  const { id } = store.user_info
  if (!id) return
  const chosen = choicesSince()
  const votes = await user.GetWOMVoteByUser({ userId: id }).catch(() => undefined)
  if (!votes || store.user_info.id !== id) return
  const isNewer = ({ addType, bbsId }: UserVote) => chosen(likeOf(addType, bbsId)) !== undefined
  store.setUserComment([...(votes.data ?? []).filter(vote => !isNewer(vote)), ...store.user_comment.filter(isNewer)])
}

const isVote = (kind: LikeKind, id: number | string) => (vote: Vote) =>
  Number(vote.addType) === kind && String(vote.bbsId) === String(id)

/** Ids come as texts from routes and as numbers from replies; both are the same item. */
export const isLiked = (kind: LikeKind, id: number | string): boolean =>
  useStore().user_comment.some(isVote(kind, id) as (vote: object) => boolean)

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
  /** what is told when the backend refuses, in place of its own words: of a like, and of one that is taken back */
  refusals?: readonly [string, string]
}

/** What the last tap on each item wants, and what its page shows, while a call for it is on its way. */
const wanted = new Map<string, Pick<LikeOptions, 'show'> & { on: boolean; shown: boolean }>()

/** Likes, or takes the like back: one request at a time for each item, and the last tap counts. */
export async function toggleLike(kind: LikeKind, id: number | string, options: LikeOptions = {}): Promise<void> {
  await pageOnLoad()
  const { show, early, keep, sent, add = social.addVoteDZ, refusals } = options
  const store = useStore()
  const userId = store.user_info.id!
  const item = likeOf(kind, id)
  const was = options.liked ?? isLiked(kind, id)
  if (was && keep) return
  const underWay = wanted.has(item)
  wanted.set(item, { on: !was, shown: early ? !was : was, show })
  if (early) {
    noteChoice(item, !was, true)
    show?.(!was)
  }
  if (underWay) return

  let liked = was
  const isSame = () => store.user_info.id === userId
  try {
    while (isSame() && wanted.get(item)!.on !== liked) {
      const vote = { bbsId: id, userId, addType: String(kind), ...sent }
      try {
        await (liked ? social.cancelVote(vote) : add(vote))
      } catch (error) {
        throw refusals && isTurnedDown(error) ? new Refused(error.reply, refusals[liked ? 1 : 0]) : error
      }
      liked = !liked
      if (!isSame()) break
      const others = store.user_comment.filter(one => !isVote(kind, id)(one as Vote))
      store.setUserComment(liked ? [...others, { addType: kind, bbsId: id, userId }] : others)
    }
  } finally {
    const last = wanted.get(item)!
    wanted.delete(item)
    if (isSame()) {
      noteChoice(item, liked)
      if (last.shown !== liked) last.show?.(liked)
    }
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
