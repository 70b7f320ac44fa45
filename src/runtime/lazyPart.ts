import { defineAsyncComponent, type Component } from 'vue'
import { report } from './errors'
import { nextChance } from './network'

/** A part of the screen that is fetched when it is needed. One that didn't come is on the screen as soon as it can be had. */
export const lazyPart = (loader: () => Promise<Component>): Component =>
  defineAsyncComponent({
    loader,
    onError(error, retry) {
      report(error)
      void nextChance().then(retry)
    },
  })
