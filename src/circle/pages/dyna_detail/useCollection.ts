/*
 * Turns a post's favourite mark on or off, depending on its present flag. The flag changes after
 * the backend has answered, so a failed call leaves the mark as it was.
 */
import type { CircleDynamic } from '$ajax/circle'
import { social } from '$ajax/social'
import { useAction } from '@/components/form/useSubmit'
import { useStore } from '@/store'
import { pageOnLoad } from '@/store/gate'

/** Keeps the post among the user's favourites, or takes it out. */
export const useCollection = (shown: () => CircleDynamic) =>
  useAction(async () => {
    await pageOnLoad()
    // Read after the wait for sign-in, so that the post is the one shown by then.
    const post = shown()
    const kept = !!post.isCollection
    const pair = { circleId: post.dynamicId, userId: useStore().user_info.id! }
    await (kept ? social.CircleCancelCollection(pair) : social.CircleAddDynamicCollection(pair))
    post.isCollection = !kept
  })
