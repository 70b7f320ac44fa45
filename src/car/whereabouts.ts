import { usePage } from '@/runtime'
import { useStore } from '@/store'
import { findPlace } from '@/store/location'

type Place = Awaited<ReturnType<typeof findPlace>>

/** in ms: so long a driver waits for the phone to find itself */
const PATIENCE = 3000

/** Shows where the phone is now. While it takes its time to find itself, it is where it was last. */
export function useWhereabouts(show: (here: Place) => void): () => Promise<void> {
  const store = useStore()
  const { after } = usePage()
  return async () => {
    const stop = after(PATIENCE, () => {
      const { city, ...address } = store.location.address ?? {}
      if (city) show({ address: { ...address, city }, isOld: true })
    })
    const here = await findPlace()
    stop()
    show(here)
  }
}
