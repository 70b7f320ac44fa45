import { home } from '$ajax/home'

/* The first rows are asked for before anything is drawn: they are on their way while the screen is built. */

let early: ReturnType<typeof home.getIndexNewList> | undefined

export function askForNews(): void {
  early = home.getIndexNewList({ page: 1 })
  early.catch(() => {}) // whoever takes them hears of it
}

/** A page of the recommended news; the early answer serves once. */
export function getNews(page: number): ReturnType<typeof home.getIndexNewList> {
  const first = page === 1 ? early : undefined
  early = undefined
  return first ?? home.getIndexNewList({ page })
}
