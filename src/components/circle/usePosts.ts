import { watch } from 'vue'
import type { CircleDynamic } from '$ajax/circle'
import { useStore } from '@/store'
import { usePaging, type Paging } from '../list/usePaging'
import { readPosts } from './posts'

/** A paged list of posts. Who signs in over it finds their own likes and follows on it, and their place in it. */
export function usePosts(
  load: (page: number) => Promise<CircleDynamic[] | null | undefined>,
  pageSize = 10,
  options?: { untilEmpty: boolean },
): Paging<CircleDynamic> {
  const list = usePaging(page => readPosts(() => load(page)), pageSize, { ...options, key: 'dynamicId' })
  const store = useStore()
  watch(
    () => store.user_info.id,
    () => list.update(),
  )
  return list
}
