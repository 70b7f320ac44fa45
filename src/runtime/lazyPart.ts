import { defineAsyncComponent, type Component } from 'vue'
import { report } from './errors'
import { nextChance } from './network'

/** Style sheets that didn't come are asked for again; nobody else would. */
function mendStyles() {
  for (const link of document.querySelectorAll<HTMLLinkElement>('link[rel=stylesheet]')) {
    if (!link.sheet) link.replaceWith(link.cloneNode())
  }
}

/** A part of the screen that is fetched when it is needed. One that didn't come is on the screen as soon as it can be had. */
export function lazyPart(loader: () => Promise<Component>): Component {
  let file: string | undefined
  return defineAsyncComponent({
    // Many engines never ask again for a file that has failed; under another name they do.
    loader: () => (file ? import(/* @vite-ignore */ `${file}?${Date.now()}`) : loader()),
    async onError(error, retry, _fail, tries) {
      const known = file
      file ??= /https?:\S+?\.js/.exec(String(error))?.[0]
      if (tries > 1 && file !== known) return retry()
      report(error)
      await nextChance()
      mendStyles()
      retry()
    },
  })
}
