import { openedPages, type PageSketch } from '@/runtime'
import { useStore } from '.'

export const UPDATE_PAGE = 'pages/update/update'
const isUpdate = ({ route }: PageSketch) => route === UPDATE_PAGE
/** The call to update the app is for everybody: whatever ends, it comes back. */
export const openUpdate = (): PageSketch[] => openedPages().filter(isUpdate)

/** What somebody had open when their session ended by itself. Nobody else gets to see it. */
let left: { user?: number; pages: PageSketch[] } | undefined

/** Remembers it, and answers what comes back at once. */
export function leaveOff(): PageSketch[] {
  left = { user: useStore().user_info.id, pages: openedPages().filter(page => !isUpdate(page)) }
  return openUpdate()
}

/** For whoever has just signed in: what they had open then, once. */
export function takeUp(): PageSketch[] {
  const { user, pages = [] } = left ?? {}
  left = undefined
  return user === useStore().user_info.id ? pages : []
}
