import { openedPages, type PageSketch } from '@/runtime'
import { useStore } from '.'

export const UPDATE_PAGE = 'pages/update/update'
const isUpdate = ({ route }: PageSketch) => route === UPDATE_PAGE

/** What somebody had open when their session ended by itself. Nobody else gets to see it. */
let left: { user?: number; pages: PageSketch[] } | undefined

/** Remembers it, but for the call to update the app, which is for everybody: that comes back. */
export function leaveOff(): PageSketch[] {
  const pages = openedPages()
  left = { user: useStore().user_info.id, pages: pages.filter(page => !isUpdate(page)) }
  return pages.filter(isUpdate)
}

/** For whoever has just signed in: what they had open then, once. */
export function takeUp(): PageSketch[] {
  const { user, pages = [] } = left ?? {}
  left = undefined
  return user === useStore().user_info.id ? pages : []
}
