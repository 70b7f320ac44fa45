import { computed, type ComputedRef } from 'vue'
import { user } from '$ajax/user'
import { useStore, type AppDisplay } from '.'

export async function loadAppDisplay(): Promise<void> {
  const { data } = await user.GetIsAppDisplay()
  if (data) useStore().setAppDisplay(data)
}

/** What the content backend switches on and off. The home tab fetches it; whoever has come by a link does it here. */
export function useAppDisplay(): ComputedRef<AppDisplay> {
  const store = useStore()
  if (!Object.keys(store.appDisplay).length) void loadAppDisplay()
  return computed(() => store.appDisplay)
}
