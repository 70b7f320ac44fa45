import { defineComponent, type VNodeChild } from 'vue'
import { openPage } from './openPage'
import { pageMap } from '@/runtime/pageMap'

let pages = 0
/** For tests of shared pieces: a page that draws what it is told. `setup` runs as the page's own script. */
export function openWith(setup: () => () => VNodeChild, options?: Parameters<typeof openPage>[1], query = '') {
  const route = `components/test${++pages}`
  pageMap.set(route, async () => ({ default: defineComponent({ setup }) }))
  return openPage(route + query, options)
}
