import type { Plugin, Rolldown } from 'vite'

/**
 * Which file of the build holds a module that many pages share: its package's, if no other package needs it, else the
 * one for all. What a module imports is needed wherever the module is, so the files can't import each other in a circle.
 */
export function sharedFile(id: string, modules: { getModuleInfo(id: string): Rolldown.ModuleInfo | null }): string {
  const users = new Set([id])
  for (const user of users) for (const importer of modules.getModuleInfo(user)?.importers ?? []) users.add(importer)
  const pages = [...users].filter(user => modules.getModuleInfo(user)?.dynamicImporters.length)
  const packages = new Set(pages.map(page => page.match(/\/src\/([^/]+)\//)?.[1] ?? 'shared'))
  return packages.size === 1 ? [...packages][0]! : 'shared'
}

/** Files that import each other run before what they need is there: the app would break on some page, at some time. */
export const noCircles: Plugin = {
  name: 'no-circles',
  apply: 'build',
  generateBundle(_, bundle) {
    const done = new Set<string>()
    const follow = (file: string, way: string[]) => {
      if (way.includes(file)) {
        this.error(`Files of the build import each other: ${[...way.slice(way.indexOf(file)), file].join(' → ')}`)
      }
      const chunk = bundle[file]
      if (done.has(file) || chunk?.type !== 'chunk') return
      for (const next of chunk.imports) follow(next, [...way, file])
      done.add(file)
    }
    for (const file of Object.keys(bundle)) follow(file, [])
  },
}
