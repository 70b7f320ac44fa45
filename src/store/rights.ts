import { rightOf, useStore } from '.'

/* What the colleague who is signed in may do, for scripts and templates: `v-if="can('AppCarinfo', 'Add')"`. */

/** fleet and freight */
export const can = (controller: string, action: string): boolean =>
  useStore().fleetRights.has(rightOf(controller, action))

/** workshop */
export const authCheckWx = (controller: string, action: string): boolean =>
  useStore().workshopRights.has(rightOf(controller, action))
