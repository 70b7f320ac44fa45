import { useStore } from '.'

/**
 * May the fleet staff who are signed in do this? For scripts and templates: `v-if="can('AppCarinfo', 'Add')"`. The
 * backend writes the names now in small letters, now in capitals.
 */
export function can(controller: string, action: string): boolean {
  const [wantedController, wantedAction] = [controller.toLowerCase(), action.toLowerCase()]
  return useStore().qm_auth_button.some(
    ({ controllerName, actionName }) =>
      controllerName?.toLowerCase() === wantedController && actionName?.toLowerCase() === wantedAction,
  )
}
