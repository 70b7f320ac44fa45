import type { Component } from 'vue'
import { parseAddress } from './address'
import { isLostPart } from './errors'
import { Failure } from './failure'

/** An address that can't be opened. */
export class NavigationError extends Failure {
  constructor(
    message: string,
    readonly route: string,
  ) {
    super(message)
    this.name = 'NavigationError'
  }
}

/** Pages of the first screen come with the app itself; all others are fetched by their route. */
const loaded = new Map<string, Component>()

export function knowPages(pages: Record<string, Component> = {}): void {
  loaded.clear()
  for (const [route, component] of Object.entries(pages)) loaded.set(route, component)
}

export const loadedComponent = (route: string): Component | undefined => loaded.get(route)
export const noSuchPage = (route: string): NavigationError => new NavigationError('页面不存在', route)

/** Many engines never ask again for a file that has failed, not before the app starts anew. */
const lost = new Set<string>()
export const isLost = (route: string): boolean => lost.has(route)

const loadPageMap = async () => (await import('./pageMap')).pageMap

async function fetchPage(route: string) {
  const load = (await loadPageMap()).get(route)
  if (!load) throw noSuchPage(route)
  return load()
}

export async function loadComponent(route: string): Promise<Component> {
  const known = loaded.get(route)
  if (known) return known
  const { default: component } = await fetchPage(route).catch(error => {
    if (isLostPart(error)) lost.add(route)
    throw error
  })
  const { setup } = component as { setup?: object }
  if (setup?.constructor.name === 'AsyncFunction') throw new Error(`${route} awaits at the top of its script`)
  loaded.set(route, component)
  return component
}

/** Fetches a page that will probably be opened next. Nobody has asked for it: what doesn't come now comes when it is needed. */
export const preload = (address: string): void => void loadComponent(parseAddress(address).route).catch(() => {})

export async function isRoute(route: string): Promise<boolean> {
  return loaded.has(route) || (await loadPageMap()).has(route)
}
