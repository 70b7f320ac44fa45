import { ref, watch } from 'vue'
import { circle, type CircleDynamic } from '$ajax/circle'
import { keepPosts, readPosts, viewer } from '@/components/circle/posts'
import { hush, isOnline, textOf } from '@/runtime'

/** so many videos wait below the current one */
const AHEAD = 3
/** so many that are there already are passed over at a time */
const REPEATS = 10

/** The videos of the pager: the one that was tapped (or that a shared link names by its id), then the backend's, one a request. */
export function useVideoFeed(
  opening?: Pick<CircleDynamic, 'dynamicId'> & Partial<CircleDynamic>,
  /** who asks; a visitor is -1, or nobody */
  asker: () => number | undefined = viewer,
) {
  const videos = ref<CircleDynamic[]>([])
  const current = ref(0)
  const ended = ref(false)
  const problem = ref('')
  let page = 1
  let loading = false

  async function ask(dynamicid?: number): Promise<CircleDynamic | undefined> {
    const [post] = await readPosts(
      async () => (await circle.GetCircleListTopN({ type: 1, userId: asker(), page, dynamicid }, { quiet: true })).data,
    )
    page++
    return post
  }

  async function open({ dynamicId, videoUrl, commentcount }: NonNullable<typeof opening>) {
    if (videoUrl) videos.value = keepPosts([opening as CircleDynamic])
    // Posts without comments may come from lists that leave half of their fields out.
    const whole = commentcount ? undefined : await ask(dynamicId)
    if (whole) videos.value = [whole]
    page = 2
  }

  /** Puts the video of the next page below the others; false when it brought none. */
  async function next(): Promise<boolean> {
    for (let repeats = 0; repeats <= REPEATS; repeats++) {
      const row = await ask()
      if (!row) {
        ended.value = true
        return false
      }
      if (videos.value.some(({ videoUrl }) => videoUrl === row.videoUrl)) continue
      videos.value.push(row)
      return true
    }
    ended.value = true // it has begun anew
    return false
  }

  async function fill() {
    if (loading) return
    loading = true
    problem.value = ''
    try {
      if (opening && page === 1) await open(opening)
      while (!ended.value && videos.value.length - current.value <= AHEAD && (await next()));
    } catch (error) {
      problem.value = textOf(hush(error as Error))
    } finally {
      loading = false
    }
  }
  watch([current, isOnline], fill, { immediate: true })

  return { videos, current, ended, problem, fill }
}
