import { ref } from 'vue'
import { report } from '@/runtime'
import { decimal } from '@/utils/money'
import { getDrivingRoute, MapKeyError } from '@/utils/maps'
import type { RoutePoint } from '../../../api/cargo'
import { estimate } from '../../../api/sums'
import { usePatience } from '../../../components/places'
import type { CargoForm } from './cargoForm'

const isChosen = ({ address }: RoutePoint) => !!address
const isLocated = ({ latitude, longitude }: RoutePoint) => !!latitude && !!longitude
const positionOf = ({ latitude, longitude }: RoutePoint) => `${longitude},${latitude}`

/** How far a cargo's route leads, and what that should cost. */
export function useWay(form: () => CargoForm) {
  /** yuan; 0 when there is nothing to offer, or no more */
  const offer = ref(0)
  const busy = ref(false)
  const patiently = usePatience()
  let measuring = Promise.resolve()
  /** of several questions the last one's answer counts */
  let last: symbol | undefined

  function forget() {
    last = undefined
    busy.value = false
  }
  async function measure() {
    const { way } = form()
    const [origin, ...further] = way.cargoRoute.map(positionOf)
    const destination = further.pop()!
    const mine = (last = Symbol('route'))
    busy.value = true
    const question = { origin: origin!, destination, strategy: 1, waypoints: further }
    const found = await getDrivingRoute(question).catch(error => void (error instanceof MapKeyError && report(error)))
    if (last !== mine) return
    busy.value = false
    const metres = found?.paths[0]?.distance
    if (metres === undefined) return
    way.distance = decimal(metres).dividedBy(1000).toDecimalPlaces(2).toNumber()
    offer.value = estimate(way.distance)
  }

  return {
    offer,
    busy,
    /** Nobody is sent out without a distance that is on its way. */
    ready: () => patiently(measuring),
    /** A cargo that is there already keeps its distance. */
    begin() {
      const { id, way } = form()
      const { distance, cargoRoute } = way
      forget()
      offer.value = distance ? estimate(distance) : 0
      if (!id && !distance && cargoRoute.every(isLocated)) measuring = measure()
    },
    /** Takes a changed route. */
    change(route: RoutePoint[]) {
      const cargo = form()
      const wasWhole = cargo.way.cargoRoute.every(isChosen)
      cargo.way = { cargoRoute: route, distance: 0 }
      forget()
      // A stop on the way is still to be chosen: the price stays on offer until then.
      if (wasWhole && !route.every(isChosen)) return
      offer.value = 0
      if (route.every(isLocated)) measuring = measure()
    },
  }
}
