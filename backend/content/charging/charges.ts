import { users } from '../../catalogue/users.ts'
import { DAY, timeText } from '../../time.ts'
import { collection, type World } from '../../world.ts'
import { periodAt, piles, stations, type Pile, type Station } from './stations.ts'

/** A charge at a station of the own network or of 小桔. Everything else about it follows from the clock. */
export interface Charge {
  startChargeSeq: string
  userId: number
  connectorID: string
  carNumber: string
  /** ms, as all times here */
  created: number
  /** what the battery held, per cent */
  soc: number
  stopped?: number
  /** what the meter said, where it isn't counted anew */
  meter?: Meter
  /** what was paid from the wallet and from 小桔's credit, yuan */
  paid?: { amount: number; credit: number }
}
/** kWh and yuan */
export interface Meter {
  power: number
  electricity: number
  service: number
}

/** kWh that a truck takes */
const BATTERY = 80
const HOUR = 3_600_000
/** how long a pile takes to start and to stop, and how long the bill is on its way then */
const STARTS = 3000
const STOPS = 2000
const BILL = 6000

export const cents = (amount: number): number => Math.round(amount * 100 + 1e-6) / 100

export function placeOf({ find }: World, { connectorID }: Charge): { pile: Pile; station: Station } {
  const pile = find(piles, connectorID)!
  return { pile, station: find(stations, pile.stationId)! }
}

/** When the current ended or will end: the user stops it, or the battery is full. */
function endOf(world: World, charge: Charge): number {
  const { power } = placeOf(world, charge).pile
  const full = charge.created + STARTS + ((BATTERY * (100 - charge.soc)) / 100 / power) * HOUR
  return Math.min(full, charge.stopped ?? Infinity)
}

/** Counts hour by hour: the price changes with the hour. */
function count({ power }: Pile, station: Station, from: number, to: number): Meter {
  const meter = { power: 0, electricity: 0, service: 0 }
  for (let time = from; time < to;) {
    const next = Math.min(to, new Date(time).setMinutes(60, 0, 0))
    const { cost, serviceCost } = periodAt(station, new Date(time))
    const taken = (power * (next - time)) / HOUR
    meter.power += taken
    meter.electricity += taken * cost
    meter.service += taken * serviceCost
    time = next
  }
  return { power: cents(meter.power), electricity: cents(meter.electricity), service: cents(meter.service) }
}

export interface Standing {
  /** 1 starting, 2 charging, 3 stopping, 4 ended */
  state: number
  /** the bill can be paid */
  isClosed: boolean
  end: number
  meter: Meter
  /** yuan */
  total: number
}

export function standing(world: World, charge: Charge, now = Date.now()): Standing {
  const { pile, station } = placeOf(world, charge)
  const end = endOf(world, charge)
  const begun = charge.created + STARTS
  const isStopping = charge.stopped === end && now < end + STOPS
  const meter = charge.meter ?? count(pile, station, begun, Math.min(now, end))
  return {
    state: now >= end ? (isStopping ? 3 : 4) : now < begun ? 1 : 2,
    isClosed: now >= end + BILL,
    end,
    meter,
    total: cents(meter.electricity + meter.service),
  }
}

/** What a running charge shows. */
export function live(world: World, charge: Charge) {
  const { state, end, meter, total } = standing(world, charge)
  const { power } = placeOf(world, charge).pile
  const runs = state === 2
  const soc = Math.min(100, Math.floor(charge.soc + (meter.power / BATTERY) * 100))
  const voltageA = 560 + soc
  return {
    startChargeSeqStat: state,
    totalPower: meter.power,
    duration: Math.max(0, Math.floor((Math.min(Date.now(), end) - charge.created) / 60_000)),
    totalMoney: total,
    soc,
    currentA: runs ? Math.round((power * 10_000) / voltageA) / 10 : 0,
    voltageA: runs ? voltageA : 0,
  }
}

/** 0 offline, 1 and 2 free, 3 busy, 4 out of order */
export function stateOf(world: World, pile: Pile): number {
  const runs = world
    .rows(charges)
    .some(charge => charge.connectorID === pile.connectorID && standing(world, charge).state < 4)
  return runs ? 3 : pile.state
}

let started = 0
export function newCharge(charge: Omit<Charge, 'startChargeSeq'>): Charge {
  const time = timeText(new Date(charge.created)).replace(/\D/g, '')
  return { ...charge, startChargeSeq: `ZV${time}${String(++started % 10_000).padStart(4, '0')}` }
}

/**
 * The first demo user's van charges now; a bill of theirs at 小桔's waits: 20 yuan, half of them service. There and
 * everywhere else many are paid.
 */
export const charges = collection<Charge>('startChargeSeq', world => {
  const { rows } = world
  const atSource = (source: number) =>
    rows(piles).filter(
      pile => pile.isFast && pile.state === 1 && world.find(stations, pile.stationId)!.source === source,
    )
  const [own, theirs] = [atSource(2), atSource(4)]
  const now = Date.now()
  const carNumber = '粤BD12345'
  const old = (userId: number, index: number, from: Pile[]): Charge => {
    const created = now - (index * 2.3 + 1.2) * DAY
    const charge = newCharge({
      userId,
      connectorID: from[(index * 3 + 1) % 40]!.connectorID,
      carNumber,
      created,
      soc: 15 + ((index * 7) % 40),
      stopped: created + (12 + ((index * 11) % 75)) * 60_000,
    })
    return { ...charge, paid: { amount: standing(world, charge).total, credit: 0 } }
  }
  const { connectorID } = own.find(({ power }) => power === 60)!
  const running = { userId: 1001, connectorID, carNumber, created: now - 6 * 60_000, soc: 8 }
  const unpaid = {
    userId: 1001,
    connectorID: theirs[1]!.connectorID,
    carNumber,
    created: now - 0.8 * DAY,
    soc: 40,
    stopped: now - 0.8 * DAY + 9 * 60_000,
    meter: { power: 16.5, electricity: 10, service: 10 },
  }
  return [
    newCharge(running),
    newCharge(unpaid),
    ...Array.from({ length: 12 }, (_, index) => old(1001, index, own)),
    ...Array.from({ length: 4 }, (_, index) => old(1001, index, theirs)),
    ...rows(users)
      .slice(6, 14)
      .map(({ id }, index) => old(id, index, own)),
  ].sort((one, other) => other.created - one.created)
})
