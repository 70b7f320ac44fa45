import { onBeforeUnmount } from 'vue'
import { toast } from '@/runtime'
import { useStore } from '@/store'
import { findPosition, ownPosition } from '@/store/location'
import { getDistance } from '@/utils/geo'

interface Position {
  latitude: number
  longitude: number
}
const SHENZHEN = { latitude: 22.565352, longitude: 114.101175 }

/** Where stations are looked for: around the user, and in Shenzhen until the phone has told where that is. */
export const whereabouts = (): Position => ownPosition() ?? SHENZHEN

/** The same for a list, which comes anew by `found` once the position is there, and says so when there is none. */
export function useNearby(found: () => unknown): { place(page: number): Position & { isOwn: boolean } } {
  const store = useStore()
  const before = ownPosition()
  let isAsked = false
  let isGone = false
  onBeforeUnmount(() => void (isGone = true))
  const excuse = () => toast(`${store.location.errMsg || '未授权位置信息'},已为你推荐深圳市数据`)

  void findPosition().then(now => {
    isAsked = true
    if (isGone) return
    if (!now) excuse()
    // A kilometre on, other stations are the nearest.
    else if (!before || Number(getDistance(before.latitude, before.longitude, now.latitude, now.longitude)) > 1) found()
  })
  const here = () => ({ ...whereabouts(), isOwn: !!ownPosition() })
  let centre = here()
  return {
    /**
     * For a page of the list: all of them are around the place of the first, or stations would be missing or come twice. How
     * far it is from a place that isn't the user's own tells them nothing.
     */
    place(page) {
      if (page > 1) return centre
      if (isAsked && !ownPosition()) excuse()
      return (centre = here())
    },
  }
}
