import type { PricePeriod } from '$ajax/electricPile'
import { cities } from '../../catalogue/cities.ts'
import { random } from '../../random.ts'
import { collection } from '../../world.ts'

/** A station of the own network (2) or of 小桔 (4). */
export interface Station {
  stationId: number
  source: 2 | 4
  stationName: string
  address: string
  latitude: number
  longitude: number
  busineHours: string
  parkFee: string
  hasParkingLock: boolean
  /** yuan a kWh, on top of the electricity */
  service: number
  /** dearer than elsewhere by so many yuan a kWh */
  dearer: number
}
export interface Pile {
  connectorID: string
  stationId: number
  connectorName: string
  isFast: boolean
  /** kW */
  power: number
  /** what it says while nobody charges: 0 offline, 1 free, 2 free with a cable plugged in, 4 out of order */
  state: 0 | 1 | 2 | 4
}

/** The price of electricity from hour to hour: cheap at night, dear when everybody charges. */
const day = [
  [0, 8, 0.29],
  [8, 10, 0.71],
  [10, 12, 1.19],
  [12, 14, 0.71],
  [14, 19, 1.19],
  [19, 24, 0.71],
] as const

const cents = (amount: number) => Math.round(amount * 100) / 100
const clock = (hour: number) => `${String(hour).padStart(2, '0')}:00`

export const periodsOf = ({ service, dearer }: Station): PricePeriod[] =>
  day.map(([from, to, electricity]) => ({
    time: `${clock(from)}-${clock(to)}`,
    cost: cents(electricity + dearer),
    serviceCost: service,
  }))

export function periodAt(station: Station, time = new Date()): PricePeriod & { totalCost: number } {
  const period = periodsOf(station)[day.findIndex(([, to]) => time.getHours() < to)]!
  return { ...period, totalCost: cents(period.cost + period.serviceCost) }
}

const places = ['物流园', '客运站', '会展中心', '批发市场', '高铁站', '冷链基地', '科技园']
const streets = ['福海大道', '迎宾大道', '工业北路', '创业路', '物流大道']

export const stations = collection<Station>('stationId', ({ rows }) => {
  const chance = random('stations')
  return rows(cities).flatMap(({ cityName, districts, latitude, longitude }, turn) =>
    ([2, 4] as const).flatMap(source =>
      Array.from({ length: turn ? 4 : places.length * 2 }, (_, index) => {
        const district = districts[index % 2]!
        const name = `${district}${places[Math.floor(index / 2)]}`
        const away = () => (chance.share() - 0.5) * (index ? 0.24 : 0.02)
        return {
          stationId: source * 1000 + turn * 20 + index + 1,
          source,
          stationName: source === 2 ? `万马${name}超充站` : `小桔充电·${name}充电站`,
          address: `${cityName}${district}${chance.pick(streets)}${chance.whole(1, 300)}号`,
          latitude: Number((latitude + away()).toFixed(6)),
          longitude: Number((longitude + away()).toFixed(6)),
          busineHours: chance.pick(['00:00-24:00', '00:00-24:00', '06:00-23:00']),
          parkFee: chance.pick(['充电车辆免费停车2小时', '免费停车', '5元/小时，充电减免1小时']),
          hasParkingLock: index % 3 === 0,
          service: chance.whole(28, 55) / 100,
          dearer: chance.whole(0, 8) / 100,
        }
      }),
    ),
  )
})

/** The first pile of each city's first station fills a truck in a minute. */
const MEGAWATT = 4200

export const piles = collection<Pile>('connectorID', ({ rows }) => {
  const chance = random('piles')
  return rows(stations).flatMap(({ stationId, source }) => {
    const isFirst = stationId % 20 === 1
    const fast = stationId % 7 === 0 ? 0 : chance.whole(isFirst ? 6 : 2, 14)
    const slow = fast && stationId % 3 === 0 ? 0 : chance.whole(2, 8)
    const power = chance.pick([60, 120, 180])
    return Array.from({ length: fast + slow }, (_, index): Pile => {
      const number = String(index + 1).padStart(2, '0')
      const isFast = index < fast
      const isMegawatt = isFirst && index === 0
      return {
        connectorID: `${source}4403${stationId}${number}`,
        stationId,
        connectorName: `${number}号${isMegawatt ? '兆瓦超充' : isFast ? '快充' : '慢充'}枪`,
        isFast,
        power: isMegawatt ? MEGAWATT : isFast ? power : 7,
        // the second is free, too, the third is out of order
        state: index < 2 ? 1 : index === 2 ? 4 : chance.pick([1, 1, 1, 1, 2, 0]),
      }
    })
  })
})

/** What the code on a pile says. */
export const codeOf = ({ connectorID }: Pile): string => `hlht://${connectorID}.ZORVANE/`
