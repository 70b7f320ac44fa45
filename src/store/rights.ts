import { useStore } from '.'

/**
 * May the fleet staff who are signed in do this? For scripts and templates: `v-if="can('AppCarinfo', 'Add')"`. The
 * backend writes the names now in small letters, now in capitals.
 */
export const can = (controller: string, action: string): boolean =>
  useStore().fleetRights.has(`${controller} ${action}`.toLowerCase())
