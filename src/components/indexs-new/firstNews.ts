import { home } from '$ajax/home'

/* The first rows are asked for before anything is drawn: they are on their way while the screen is built. */

let early: ReturnType<typeof home.getIndexNewList> | undefined
let shown = () => {}
let showing: Promise<void> = Promise.resolve()

export function askForNews(): void {
  showing = new Promise(resolve => (shown = resolve))
  early = home.getIndexNewList({ page: 1 })
  early.catch(() => {}) // whoever takes them hears of it
}

/** A page of the recommended news; the early answer serves once. */
export function getNews(page: number): ReturnType<typeof home.getIndexNewList> {
  const first = page === 1 ? early : undefined
  early = undefined
  return first ?? home.getIndexNewList({ page })
}

/** What the first screen doesn't show waits until its rows are painted, or have failed to come. */
export const afterNews = (): Promise<void> => showing
/** They are painted, or failed. */
export const newsShown = (): void => shown()
