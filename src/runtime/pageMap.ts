import type { Component } from 'vue'

/** Every `.vue` file of a package outside a `components/` folder is a page; its route is its path. */
const files = import.meta.glob<{ default: Component }>([
  '../*/**/*.vue',
  '!../**/components/**',
  '!../components/**',
  '!../runtime/**',
])

/** The one page that lies among the shared pieces: so its route has it. */
const shared = import.meta.glob<{ default: Component }>('../components/list-index/list-index-template.vue')

export const pageMap = new Map(Object.entries({ ...files, ...shared }).map(([path, load]) => [path.slice(3, -4), load]))
