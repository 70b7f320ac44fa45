/*
 * Generates the partner's stations and piles and works out the price that applies now. Stations
 * are built from the cities, and piles from the stations, so the ids link the two collections.
 * Prices are looked up by the hour of the day when asked for. Piles change later, as the partner's
 * pages mark them busy or free.
 */
import type { PartnerPeriod } from '$ajax/chargeInfo'
import { cities } from '../../../catalogue/cities.ts'
import { random } from '../../../random.ts'
import { collection, type World } from '../../../world.ts'

/** A station of the platform 快电, which charges on pages of its own. */
export interface PartnerStation {
  stationId: number
  stationName: string
  address: string
  longitude: number
  latitude: number
  openTime: string
  tagIds: number[]
  /** the day's prices; a station with one alone has the same price all day, service included */
  periods: PartnerPeriod[]
}
export interface PartnerPile {
  /** the text of the code on it */
  code: string
  stationId: number
  name: string
  isFast: boolean
  /** kW */
  power: number
  /**
   * Charges move a pile between free and busy; broken is given only when the piles are generated.
   */
  state: 'free' | 'busy' | 'broken'
}

export const tags = ['停车减免', '重卡车位', '24小时营业', '司机休息室', '有雨棚', '地面车位'].map((name, index) => ({
  id: index + 1,
  name,
}))

const places = ['物流园', '货运站', '批发市场', '冷链基地', '工业园', '会展中心', '公交总站', '高铁站', '港区', '快递分拨中心', '体育场', '科技园'] // prettier-ignore

/** hours of a price with its electricity, in yuan a kWh: cheap at night, dear when everybody charges */
const day = [
  ['00', '08', 0.32],
  ['08', '11', 0.98],
  ['11', '14', 0.66],
  ['14', '19', 0.98],
  ['19', '24', 0.66],
] as const
/**
 * Sums of decimals carry binary remainders, as 0.1 + 0.2 does, so prices are rounded to two
 * places.
 */
const cents = (amount: number) => Math.round(amount * 100) / 100

export const partnerStations = collection<PartnerStation>('stationId', ({ rows }) => {
  const chance = random('partner stations')
  return rows(cities).flatMap(({ cityName, districts, longitude, latitude }, turn) =>
    Array.from({ length: turn ? 11 : places.length * 2 }, (_, index) => {
      // Neighbouring indexes share a place but not a district, which keeps their names apart.
      const district = districts[index % 2]!
      // Up to 0.14 degrees either way from the city's coordinates, drawn anew at each call.
      const away = () => (chance.share() - 0.5) * 0.28
      const dearer = chance.whole(0, 12) / 100
      const service = chance.whole(30, 60) / 100
      // Every fourth station has one price all day. Service is already in its elecPrice, as 0.9 +
      // 0.05 + 0.40 = 1.35, and sevicePrice is 0 so that the sum in priceNow doesn't count it
      // twice.
      const isFlat = index % 4 === 3
      return {
        stationId: 5001 + turn * 100 + index,
        stationName: `快电${district}${places[Math.floor(index / 2)]}充电站`,
        address: `${cityName}${district}${chance.pick(['创业路', '迎宾大道', '物流大道', '工业北路'])}${chance.whole(1, 200)}号`,
        longitude: longitude + away(),
        latitude: latitude + away(),
        openTime: chance.pick(['00:00-24:00', '00:00-24:00', '06:00-23:00']),
        tagIds: chance.some(tags, chance.whole(1, 4)).map(({ id }) => id),
        periods: isFlat
          ? [{ startTime: '00:00', endTime: '24:00', elecPrice: cents(0.9 + dearer + service), sevicePrice: 0 }]
          : day.map(([from, to, electricity]) => ({
              startTime: `${from}:00`,
              endTime: `${to}:00`,
              elecPrice: cents(electricity + dearer),
              sevicePrice: service,
            })),
      }
    }),
  )
})

export const partnerPiles = collection<PartnerPile>('code', ({ rows }) => {
  const chance = random('partner piles')
  return rows(partnerStations).flatMap(({ stationId }) => {
    // Station 5004 divides by 6 and has slow piles only; 5005 divides by 5 and has fast ones only.
    // 5010 divides by both: with no fast piles it still gets slow ones, so no station is left
    // empty.
    const fast = stationId % 6 === 0 ? 0 : chance.whole(2, 12)
    const slow = fast && stationId % 5 === 0 ? 0 : chance.whole(2, 6)
    const power = chance.pick([60, 120, 180])
    return Array.from({ length: fast + slow }, (_, index): PartnerPile => {
      const number = String(index + 1).padStart(2, '0')
      const isFast = index < fast
      // Station 5001 starts with KD500101. The pile at index 0 is always generated free, so each
      // station has one to charge at.
      return {
        code: `KD${stationId}${number}`,
        stationId,
        name: `${number}号${isFast ? '快充' : '慢充'}桩`,
        isFast,
        power: isFast ? power : 7,
        state: index ? chance.pick(['free', 'free', 'free', 'busy', 'busy', 'broken']) : 'free',
      }
    })
  })
})

export function periodNow({ periods }: PartnerStation): PartnerPeriod {
  // Takes the first period that ends after the current hour, so the periods must be in order. At
  // 08:30 the end 08 no longer counts and 08 to 11 applies; the last end, 24, covers hour 23. The
  // hour is in the server's local time.
  const hour = new Date().getHours()
  return periods.find(({ endTime }) => Number(endTime.slice(0, 2)) > hour)!
}
/** yuan a kWh, service included */
export function priceNow(station: PartnerStation): number {
  const { elecPrice, sevicePrice } = periodNow(station)
  return cents(elecPrice + sevicePrice)
}

/** What stands on the piles of one station, to be shown to a camera. */
export const partnerCodes = (world: World): { station: string; pile: string; code: string }[] => {
  // Only the first station's piles are listed; the cast states that there is at least one.
  const [{ stationId, stationName }] = world.rows(partnerStations) as [PartnerStation]
  return world
    .rows(partnerPiles)
    .filter(pile => pile.stationId === stationId)
    .map(({ name, code }) => ({ station: stationName, pile: name, code }))
}
