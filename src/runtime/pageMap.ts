import type { Component } from 'vue'

/** Every `.vue` file of a package outside a `components/` folder is a page; its route is its path. */
const files = import.meta.glob<{ default: Component }>([
  '../*/**/*.vue',
  '!../**/components/**',
  '!../components/**',
  '!../runtime/**',
])

export const pageMap = new Map(Object.entries(files).map(([path, load]) => [path.slice(3, -4), load]))
