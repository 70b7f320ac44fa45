import { watch } from 'vue'
import type { CircleDynamic } from '$ajax/circle'
import { useStore } from '@/store'
import { usePaging, type Paging, type PagingOptions } from '../list/usePaging'
import { keepPosts } from './posts'

/** A paged list of posts. Who signs in over it finds their own likes and follows on it, and their place in it. */
export function usePosts(
  load: (page: number) => Promise<CircleDynamic[] | null | undefined>,
  pageSize = 10,
  options?: PagingOptions,
): Paging<CircleDynamic> {
  const ask = async (page: number) => keepPosts(await load(page))
  const list = usePaging(ask, pageSize, options)
  const store = useStore()
  watch(
    () => store.user_info.id,
    async () => {
      // What comes again is the same record, so each page only has to arrive.
      for (let page = 1, renewed = 0; renewed < list.rows.length; page++) {
        const { length } = await ask(page)
        if (!length) return
        renewed += length
      }
    },
  )
  return list
}
