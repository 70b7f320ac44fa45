/*
 * Answers the calls about charging: finding stations, piles and locks, starting and stopping a
 * charge, and listing orders. Starting puts a row into charges and stopping writes a time on it;
 * the state, meter and price in later replies are worked out from that row and the clock. A pile
 * is busy because a running charge names it, so station counts, locks and the check before a start
 * follow from the same rows. The two networks share this code and are told apart by a source of 2
 * or 4.
 */
import { byThemselves } from '../asker.ts'
import type { ChargingStation, StationDetail } from '$ajax/electricPile'
import { getDistance, isOnEarth } from '../../../src/utils/geo.ts'
import { picture } from '../../pictures/paths.ts'
import { code } from '../../replies.ts'
import { content } from '../../routes.ts'
import { timeText } from '../../time.ts'
import { collection, type World } from '../../world.ts'
import { balanceOf } from '../rewards/ledger.ts'
import { charges, live, newCharge, placeOf, standing, stateOf, type Charge } from './charges.ts'
import { codeOf, periodAt, periodsOf, piles, stations, type Station } from './stations.ts'

/** km around the user */
const NEAR = 100
const NO_TIME = '0001-01-01T00:00:00'

/** What operators say to calls that our backend hands on. */
export const partner = {
  ok: <T>(decryptData: T) => code.ok({ ret: 0, msg: '', decryptData }),
  // A refusal, too, goes out as an outer success, so the client has to read ret to notice it.
  refuse: (msg: string) => code.ok({ ret: 1, msg, decryptData: null }),
}

/** Floor locks that have been lowered. */
const lowered = collection<{ lock: string }>('lock')

const pilesOf = ({ rows }: World, { stationId }: Station) => rows(piles).filter(pile => pile.stationId === stationId)

function counts(world: World, station: Station) {
  // stateOf goes through the charges, so a pile is asked once here and the four counts reuse the
  // result.
  const all = pilesOf(world, station).map(pile => ({ ...pile, isFree: [1, 2].includes(stateOf(world, pile)) }))
  const count = (isFast: boolean, freeOnly = false) =>
    all.filter(pile => pile.isFast === isFast && (pile.isFree || !freeOnly)).length
  return {
    fastCount: count(true),
    fastIdleCount: count(true, true),
    slowCount: count(false),
    slowIdleCount: count(false, true),
  }
}

/**
 * The distance comes in km and leaves in whole metres: 1.234 becomes 1234.
 */
function row(world: World, station: Station, distance: number): ChargingStation {
  const { stationId, stationName, address, latitude, longitude } = station
  return {
    id: stationId,
    stationName,
    address,
    stationLat: latitude,
    stationLng: longitude,
    distance: Math.round(distance * 1000),
    periodInfo: periodAt(station),
    statusInfo: counts(world, station),
  }
}

function detail(world: World, station: Station): StationDetail {
  const { stationId, stationName, address, latitude, longitude, busineHours, parkFee, hasParkingLock } = station
  const photos = [picture.scene('charge', stationId), '', picture.scene('depot', stationId)]
  return {
    ...{ stationId, stationName, address, busineHours, parkFee, hasParkingLock },
    stationLat: String(latitude),
    stationLng: String(longitude),
    pictures: JSON.stringify(photos),
    statusInfo: counts(world, station),
    fee: periodsOf(station),
  }
}

/**
 * Locks have no rows of their own. They are numbered by the order of the station's first nine
 * piles, so a changed order would move a lowered lock to another pile.
 */
function locksOf(world: World, station: Station) {
  return pilesOf(world, station)
    .slice(0, 9)
    .map((pile, index) => {
      const lockNum = `${station.stationId}-${index + 1}`
      const isFree = [1, 2].includes(stateOf(world, pile)) && !world.find(lowered, lockNum)
      // The letter repeats after three and the number runs on: A1, B2, C3, A4.
      return {
        lockNum,
        lockStatus: isFree ? 1 : 2,
        workplaceName: `${String.fromCharCode(65 + (index % 3))}${index + 1}`,
      }
    })
}

/**
 * Someone else's charge looks just like one that doesn't exist, so callers need no check of the
 * owner.
 */
export function orderOf({ find }: World, seq: string, userId: number): Charge | undefined {
  const charge = find(charges, seq)
  return charge?.userId === userId ? charge : undefined
}
const noOrder = code.refuse('订单不存在')
/** whose stations and orders are listed: the own network's or 小桔's */
const isSource = (sourceType: unknown) => [2, 4].includes(Number(sourceType))
const noSource = code.refuse('电站来源不存在')

/** 小桔 has stations and codes of its own. */
function start(world: World, userId: number, source: 2 | 4, scanned: string, carNumber: string) {
  const pile = world.rows(piles).find(each => codeOf(each) === scanned)
  // A pile of the other network counts as not found. The lookup relies on every pile naming an
  // existing station.
  if (!pile || world.find(stations, pile.stationId)!.source !== source)
    return code.refuse(`没有找到这个充电桩，请扫描${source === 4 ? '小桔' : '万马'}充电桩上的二维码`)
  const state = stateOf(world, pile)
  if (state === 3) return code.refuse('充电桩正在使用中，请换一个')
  if (state === 0 || state === 4) return code.refuse(`充电桩${state ? '故障' : '已离线'}，请换一个`)
  // Any positive balance will do, as the cost isn't known yet; 小桔's credit doesn't count here.
  if (balanceOf(world, userId, 'money') <= 0) return code.refuse('账户余额不足，请先充值')
  // The last two characters of connectorID must be digits, or soc turns NaN and the end time with
  // it. An ending of 13 gives 13 % 5 = 3, so 8 + 18 = 26 per cent; the range is 8 to 32.
  const charge = newCharge({
    userId,
    connectorID: pile.connectorID,
    carNumber,
    created: Date.now(),
    soc: 8 + (Number(pile.connectorID.slice(-2)) % 5) * 6,
  })
  // It goes in front because the seeded rows are newest first and the order list pages them
  // unsorted. From now on stateOf finds the pile busy.
  world.rows(charges).unshift(charge)
  return code.ok({ startChargeSeq: charge.startChargeSeq })
}

/**
 * Before payment totalMoney is the metered total, afterwards what came from the wallet. A 20 yuan
 * bill settled with 5 yuan and 5 of credit then shows 5, and 5 in dkamonut.
 */
function order(world: World, charge: Charge) {
  const { state, isClosed, end, meter, total } = standing(world, charge)
  return {
    startChargeSeq: charge.startChargeSeq,
    connectorID: charge.connectorID,
    stationName: placeOf(world, charge).station.stationName,
    createTime: timeText(new Date(charge.created)),
    startTime: timeText(new Date(charge.created)),
    endTime: isClosed ? timeText(new Date(end)) : NO_TIME,
    paymentStatus: charge.paid ? 1 : 0,
    startChargeSeqStat: state,
    totalPower: meter.power,
    totalElecMoney: meter.electricity,
    totalSeviceMoney: meter.service,
    totalMoney: charge.paid?.amount ?? total,
    dkamonut: charge.paid?.credit ?? 0,
    carNumber: charge.carNumber,
  }
}

export default content(({ get, post, ...verbs }) => {
  const signedIn = byThemselves(verbs.signedIn)
  const inTheirName = byThemselves(verbs.signedIn, { named: true })
  /* ── stations ── */
  post<{ currLat: string; currLng: string; keyword?: string; sourceType: number }>(
    '/api/ElectricPile/ChargeList',
    world => {
      const { currLat, currLng, keyword = '', sourceType } = world.body
      if (!isSource(sourceType)) return noSource
      const [latitude, longitude] = [Number(currLat), Number(currLng)]
      // Text that is no number becomes NaN and is refused, and so is a coordinate of exactly 0.
      if (!latitude || !longitude || !isOnEarth(latitude, longitude)) return code.refuse('位置不正确')
      const near = world
        .rows(stations)
        .filter(({ source }) => source === Number(sourceType))
        .filter(({ stationName, address }) => (stationName + address).includes(keyword.trim()))
        .map(station => ({ station, km: Number(getDistance(currLat, currLng, station.latitude, station.longitude)) }))
        .filter(({ km }) => km <= NEAR)
        .sort((one, other) => one.km - other.km)
      // Paging comes before row, which has to count the piles of each station it gets.
      return code.ok(world.page(near).map(({ station, km }) => row(world, station, km)))
    },
  )
  // Routes about one station share this lookup, so tell runs with a station that exists.
  const onStation = (path: string, tell: (world: World, station: Station) => unknown) =>
    get(path, world => {
      const station = world.find(stations, world.query.stationId)
      return station ? code.ok(tell(world, station)) : code.refuse('电站不存在')
    })
  onStation('/api/ElectricPile/GetStationDetails', detail)
  onStation('/api/ElectricPile/GetPeriodByStationId', (_, station) => periodAt(station))
  onStation('/api/ElectricPile/GetChargeTerminalList', (world, station) =>
    pilesOf(world, station).map(pile => ({
      connectorName: pile.connectorName,
      connectorID: pile.connectorID,
      equipmentTypeName: pile.isFast ? '直流' : '交流',
      eqPower: pile.power,
      status: stateOf(world, pile),
    })),
  )

  signedIn.post<{ stationIDs: number[] }>('/api/ElectricPile/IslockAuth', world => {
    const station = world.find(stations, world.body.stationIDs?.[0])
    if (!station?.hasParkingLock) return partner.refuse('该电站没有地锁')
    return partner.ok([{ auth: true, locksinfo: locksOf(world, station) }])
  })
  signedIn.post<{ stationID: number; lockNum: string }>('/api/ElectricPile/DropLock', world => {
    const station = world.find(stations, world.body.stationID)
    // The locks are worked out anew, so one whose pile got busy since the list was fetched is
    // refused, as is an unknown number.
    const lock = station && locksOf(world, station).find(({ lockNum }) => lockNum === world.body.lockNum)
    if (lock?.lockStatus !== 1) return partner.refuse('地锁已被占用，请换一个')
    world.rows(lowered).push({ lock: lock.lockNum })
    return partner.ok(null)
  })

  /* ── a charge ── */
  /** The only one that reads a form, and no JSON. */
  inTheirName.post<{ QrCode: string }>('/api/ElectricPile/StartChargeByQrCode', world => {
    // The QrCode of a JSON body is dropped even when it is there, which leaves start without a
    // code to look up.
    const isForm = world.request.headers.get('Content-Type')?.includes('form-urlencoded')
    return start(world, world.user.id, 2, isForm ? world.body.QrCode : '', '')
  })
  inTheirName.post<{ qrCode: string; plateNum: string }>('/api/ElectricPile/XjStartChargeByQrCode', world => {
    const { qrCode, plateNum } = world.body
    return plateNum ? start(world, world.user.id, 4, qrCode, plateNum) : code.refuse('请输入车牌号')
  })
  signedIn.get('/api/ElectricPile/GetConnectiorNameByStartChargeSeq', world => {
    const charge = orderOf(world, world.query.startChargeSeq!, world.user.id)
    return charge ? code.ok(placeOf(world, charge).pile.connectorName) : noOrder
  })
  signedIn.get('/api/ElectricPile/LongChargeInfo', world => {
    const charge = orderOf(world, world.query.startChargeSeq!, world.user.id)
    return charge ? code.ok(live(world, charge)) : noOrder
  })
  signedIn.post('/api/ElectricPile/StopCharge', world => {
    const charge = orderOf(world, world.query.startChargeSeq!, world.user.id)
    if (!charge) return noOrder
    // In states 3 and 4 the current is off already, so neither a full battery nor an earlier stop
    // gets a new time.
    if (standing(world, charge).state > 2) return code.refuse('充电已结束')
    // standing derives the rest from this time: stopping for 2 seconds, then ended, with the bill
    // closed after 6.
    charge.stopped = Date.now()
    return code.ok(true)
  })

  /* ── orders ── */
  inTheirName.get('/api/ElectricPile/GetMyChargeOrderList', world => {
    // Without this check an unknown source would give an empty list instead of a refusal.
    if (!isSource(world.query.sourceType)) return noSource
    const own = world
      .rows(charges)
      .filter(({ userId }) => userId === world.user.id)
      .filter(charge => placeOf(world, charge).station.source === Number(world.query.sourceType))
    return code.ok(world.page(own).map(charge => order(world, charge)))
  })
  signedIn.get('/api/ElectricPile/GetMyChargeOrderDetail', world => {
    const charge = orderOf(world, world.query.startChargeSeq!, world.user.id)
    return charge ? code.ok([order(world, charge)]) : noOrder
  })
})
