import { reactive, watch } from 'vue'
import { lookFirst } from '@/components/form/lostReply'
import { Refused, toast } from '@/runtime'
import { social } from '$ajax/social'
import { useStore } from '.'
import { pageOnLoad } from './gate'

/** What can be kept, by the `type` that the backend knows it under. */
export const FAVOURITE = { article: 1, series: 2, video: 3 } as const

export interface Favourite {
  /** the signed-in user keeps it; a page may set it from a record that says so */
  on: boolean
  toggle(): Promise<void>
}

/** One thing that members may keep, and the calls about it. */
interface Keepable {
  /** left out where the page's own record tells */
  isKept?(userId: number): Promise<unknown>
  keep(userId: number): Promise<unknown>
  drop(userId: number): Promise<unknown>
}

/** Whether the user keeps this item as a favourite, asked at once and again when somebody else signs in. */
export function useKept({ isKept, keep, drop }: Keepable): Favourite {
  const store = useStore()
  let changes = 0
  let busy = false

  async function ask(userId: number) {
    const before = changes
    try {
      const kept = await isKept?.(userId)
      if (before === changes && kept) favourite.on = true
    } catch (error) {
      toast((error instanceof Refused && (error.reply as { msg?: string })?.msg) || '获取收藏信息失败')
    }
  }

  const send = (on: boolean, userId: number) => (on ? keep : drop)(userId)
  const set = isKept ? lookFirst(send, async (on, userId) => !!(await isKept(userId)) === on) : send

  const favourite = reactive<Favourite>({
    on: false,
    async toggle() {
      await pageOnLoad()
      if (busy) return
      busy = true
      changes++
      try {
        const was = favourite.on
        const userId = store.user_info.id!
        await set(!was, userId)
        if (store.user_info.id === userId) favourite.on = !was
      } finally {
        busy = false
      }
    },
  })
  watch(
    () => store.user_info.id,
    (userId, before) => {
      changes++
      if (before) favourite.on = false
      if (userId) void ask(userId)
    },
    { immediate: true },
  )
  return favourite
}

/** The same for what the community's calls keep. */
export function useFavourite(type: (typeof FAVOURITE)[keyof typeof FAVOURITE], id: number | string): Favourite {
  const item = (userId: number) => ({ circleId: Number(id), userId, type })
  return useKept({
    isKept: async userId => (await social.CircleGetIsSc(item(userId), { quiet: true })).data,
    keep: userId => social.CircleAddDynamicCollection(item(userId)),
    drop: userId => social.CircleCancelCollection(item(userId)),
  })
}
