import { defineStore } from 'pinia'
import { markRaw, reactive, watch } from 'vue'
import { circle, type CircleDynamic } from '$ajax/circle'
import { social } from '$ajax/social'
import { navigateTo } from '@/runtime'
import { settings } from '@/settings'
import { useStore } from '@/store'
import { choicesSince, followOf, forgetChoices, likeOf, noteChoice } from '@/store/choices'
import { pageOnLoad } from '@/store/gate'
import { LIKE } from '@/store/social'
import { fromJson } from '@/utils/json'
import type { ShareInfo } from '../SharePopup.vue'
import { mediaAddress } from '../address'

export type { CircleDynamic } from '$ajax/circle'

/** Posts that the app has met, as long as something shows them. Whoever reads them next finds no marks of the last reader. */
const useMet = defineStore('posts', () => {
  const posts = markRaw(new Map<number, WeakRef<CircleDynamic>>())
  const unmark = () => {
    for (const kept of posts.values()) Object.assign(kept.deref() ?? {}, { isLog: false, isAttention: false })
  }
  watch(
    viewer,
    () => {
      forgetChoices()
      unmark()
    },
    { flush: 'sync' },
  )
  return { posts }
})

type Posts = CircleDynamic[] | null | undefined

/**
 * Lists and pages pass the posts that they receive through here. A post is one record wherever it stands, so a like, a
 * follow or a new comment shows in every list that holds it.
 */
export function keepPosts(rows: Posts, chosen: ReturnType<typeof choicesSince> = () => undefined): CircleDynamic[] {
  const met = useMet().posts
  return (rows ?? []).map(row => {
    const known = met.get(row.dynamicId)?.deref()
    // Lists bring long articles without their text, which may stand open on a page below.
    const post = known
      ? Object.assign(known, row, { contentDetails: row.contentDetails || known.contentDetails })
      : reactive(row)
    if (!known) met.set(row.dynamicId, new WeakRef(post))
    showLike(post, chosen(likeOf(LIKE.post, post.dynamicId)) ?? !!post.isLog)
    post.isAttention = chosen(followOf(post.createUserId)) ?? post.isAttention
    return post
  })
}

/** Asks for posts. What the user likes or follows before they arrive stays liked and followed. */
export async function readPosts(load: () => Promise<Posts>): Promise<CircleDynamic[]> {
  const chosen = choicesSince()
  return keepPosts(await load(), chosen)
}

/** Asks for a post anew; the answer shows wherever the post stands. */
export async function renewPost(dynamicID: number | string): Promise<CircleDynamic> {
  const [post] = await readPosts(async () => [(await circle.getDynamicDetail({ dynamicID, userId: viewer() })).data])
  return post!
}

/** The post that came with a route as JSON text. Links from outside may bring anything, so what the app knows wins. */
export function openingPost(text?: string): CircleDynamic | undefined {
  const post = fromJson(text) as (CircleDynamic & { userId?: number }) | undefined
  if (!post || !Number(post.dynamicId)) return undefined
  return useMet().posts.get(post.dynamicId)?.deref() ?? { ...post, createUserId: post.createUserId || post.userId! }
}

/** Who asks for posts: the signed-in user, or -1. */
export const viewer = (): number => useStore().user_info.id ?? -1

export const isVideo = (post: CircleDynamic): boolean => !!post.duration

/** Stored paths in the order of their names. The backend allows nine; more than that are shown by nobody. */
export function picturesOf({ imgUrl }: CircleDynamic): string[] {
  const paths = imgUrl?.split(',').filter(Boolean).sort() ?? []
  return paths.length < 10 ? paths : []
}

export const coverOf = ({ poster }: CircleDynamic): string => poster?.split(',').find(Boolean) ?? ''

/** Shows a like, or takes it back, with the likers that go with it. */
export function showLike(post: CircleDynamic, liked: boolean): void {
  if (!!post.isLog === liked) return
  const { id: userId, wxavatarUrl: wxAvatarUrl = '' } = useStore().user_info
  const others = post.userDto?.filter(liker => liker.userId !== userId) ?? []
  post.isLog = liked
  post.pointsInt = Math.max(0, (post.pointsInt ?? 0) + (liked ? 1 : -1))
  post.userDto = liked ? [{ bbsId: post.dynamicId, logId: '', userId: userId!, wxAvatarUrl }, ...others] : others
}

/** Follows a member, or stops it, and marks all their posts. */
export async function follow(memberId: number, on = true): Promise<void> {
  await pageOnLoad()
  const pair = { userId: useStore().user_info.id!, toUserId: memberId }
  await (on ? social.addUserAttention(pair) : social.cancelUserAttention(pair))
  if (viewer() !== pair.userId) return
  noteChoice(followOf(memberId), on)
  for (const kept of useMet().posts.values()) {
    const post = kept.deref()
    if (post?.createUserId === memberId) post.isAttention = on
  }
}

export async function openMember(id: number): Promise<void> {
  await pageOnLoad()
  await navigateTo('my/pages/user_data/user_data', { id })
}

export const openTopic = (id: number): Promise<void> => navigateTo('circle/pages/topic_detail/topic_detail', { id })

/** A video opens in the pager, with the videos that follow it; any other post on its own page. */
export const openPost = (post: CircleDynamic): Promise<void> =>
  isVideo(post)
    ? navigateTo('circle/pages/vidioDetail/index', { videoData: JSON.stringify(post) })
    : navigateTo('circle/pages/dyna_detail/dyna_detail', { id: post.dynamicId })

/** From a list, a post's first picture or the app's own stands for it: what the share pop-up would draw is the list. */
export const shareOf = (post: CircleDynamic, listed = false): ShareInfo => ({
  imageUrl: mediaAddress(coverOf(post) || (listed && (picturesOf(post)[0] || settings.shareImageUrl)) || ''),
  title: post.content,
  path: `circle/pages/dyna_detail/dyna_detail?type=1&id=${post.dynamicId}&index=0`,
  href: `${settings.mobileSiteUrl}/Operator/home/CarcircleTJdetail?id=${post.dynamicId}`,
})
