/*
 * Answers the app's calls about partner stations: a token for the member, the station list and
 * details, and links to the partner's own pages. A member first gets a token, then trades it for a
 * link to charge or to see orders. Each link stores a visit whose seq is what the page later knows
 * the member by. No charge starts here; that happens on the page.
 */
import type { PartnerPageLink, PartnerStation as ShownStation, PartnerStationDetail } from '$ajax/chargeInfo'
import { getDistance, isOnEarth } from '../../../../src/utils/geo.ts'
import { code } from '../../../replies.ts'
import { content } from '../../../routes.ts'
import { collection, type World } from '../../../world.ts'
import { partnerPiles, partnerStations, periodNow, priceNow, tags, type PartnerStation } from './stations.ts'
import { secret, visits, type Visit } from './visits.ts'

/** Who a member is at 快电. */
const tokens = collection<{ token: string; userId: number }>('token')

/** "longitude,latitude" */
function isPlace(location = ''): boolean {
  // A missing location becomes one empty part and fails on the absent latitude. Zero and NaN are
  // both falsy, so a coordinate of exactly 0 is refused as well.
  const [lng, lat] = location.split(',').map(Number)
  return !!lat && !!lng && isOnEarth(lat, lng)
}
const nowhere = code.refuse('位置不正确')

/**
 * The location has longitude first while getDistance takes latitude first, hence the swap. Callers
 * check the text with isPlace beforehand.
 */
function distance({ latitude, longitude }: PartnerStation, location: string): number {
  const [lng, lat] = location.split(',')
  return Number(getDistance(lat, lng, latitude, longitude))
}

function shown(world: World, station: PartnerStation, location: string): ShownStation {
  const piles = world.rows(partnerPiles).filter(({ stationId }) => stationId === station.stationId)
  const fast = piles.filter(({ isFast }) => isFast)
  const slow = piles.filter(({ isFast }) => !isFast)
  // A station has one price for fast and slow piles; a kind that it lacks shows '--' instead.
  const price = priceNow(station).toFixed(2)
  return {
    stationId: station.stationId,
    stationName: station.stationName,
    address: station.address,
    distance: distance(station, location),
    stationLat: station.latitude,
    stationLng: station.longitude,
    directFeeRemark: fast.length ? price : '--',
    directCount: fast.length,
    directFreeCount: fast.filter(({ state }) => state === 'free').length,
    alternateFeeRemark: slow.length ? price : '--',
    alternateCount: slow.length,
    alternateFreeCount: slow.filter(({ state }) => state === 'free').length,
  }
}

/**
 * Adds to the list's row what only the detail view shows. The day's periods are sent only if there
 * are several: a station with one price all day gets null.
 */
function detail(world: World, station: PartnerStation, location: string): PartnerStationDetail {
  const { startTime, endTime, sevicePrice } = periodNow(station)
  return {
    ...shown(world, station, location),
    openTime: station.openTime,
    currentTime: `${startTime}-${endTime}`,
    alternatePolicies: station.periods.length > 1 ? station.periods : null,
    originalDirectServicePriceRemark: String(sevicePrice),
    alternateServicePriceRemark: String(sevicePrice),
  }
}

export default content(({ post, signedIn }) => {
  signedIn.post<{ phone?: string }>('/api/app/ChargeInfo/getUserToken', ({ body, user, add }) => {
    // The number must be the account or the telephone of whoever is signed in, so nobody gets a
    // token for another member's number.
    if (![user.account, user.tel].includes(body.phone ?? '')) return code.refuse('手机号与登录用户不符')
    // Every call adds a token and leaves the earlier ones in place, so those keep working.
    return code.ok({ token: add(tokens, () => ({ token: secret(), userId: user.id })).token })
  })

  post('/api/app/ChargeInfo/getChargeTags', () => code.ok(tags))

  post<{
    location: string
    pageNo: number
    pageSize: number
    distance: number
    chargeType: number | ''
    tagId: number | ''
  }>('/api/app/ChargeInfo/getStationInfo', world => {
    const { location, pageNo, pageSize } = world.body
    // The app sends '' for no choice, which becomes 0 and switches the filter off; tag ids start
    // at 1, so 0 is free for this.
    const [speed, tagId] = [Number(world.body.chargeType || 0), Number(world.body.tagId || 0)]
    if (!isPlace(location)) return nowhere
    if (![0, 1, 2].includes(speed)) return code.refuse('充电类型不存在')
    // Filters on the station's own fields run before shown, which goes through the piles; the
    // charging type needs its counts and so comes last.
    const found = world
      .rows(partnerStations)
      .filter(station => distance(station, location) <= world.body.distance)
      .filter(({ tagIds }) => !tagId || tagIds.includes(tagId))
      .map(station => shown(world, station, location))
      .filter(row => !speed || (speed === 1 ? row.directCount : row.alternateCount))
    // Falls back to the slow price where there are no fast piles, because '--' would turn into NaN
    // and upset the sort.
    const price = ({ directFeeRemark, alternateFeeRemark }: ShownStation) =>
      Number(directFeeRemark === '--' ? alternateFeeRemark : directFeeRemark)
    // Cheapest first, and the nearer one among equal prices.
    found.sort((a, b) => price(a) - price(b) || Number(a.distance) - Number(b.distance))
    // Pages count from 1: page 2 of 10 takes rows 10 to 19, and a page past the end is an empty
    // list.
    return code.ok({ stationInfos: found.slice((pageNo - 1) * pageSize, pageNo * pageSize) })
  })

  post<{ stationId: string; location: string }>('/api/app/ChargeInfo/getStationDetailInfo', world => {
    const { stationId, location } = world.body
    const station = world.find(partnerStations, stationId)
    if (!station) return code.refuse('电站不存在')
    return isPlace(location) ? code.ok(detail(world, station, location)) : nowhere
  })

  /** A browser can't tell the platform's pages another user agent: the address carries `seq`, too. */
  function link(world: World & { request: Request }, page: string, visit: Omit<Visit, 'seq'>): PartnerPageLink {
    // The visit is stored before the address goes out, so the page can find it. The path is
    // resolved against the request's URL, which keeps the host that the app already uses.
    const { seq } = world.add(visits, () => ({ seq: secret(), ...visit }))
    return { url: new URL(`/partner/${page}?seq=${seq}`, world.request.url).href, seq }
  }
  // An unknown token yields undefined, which equals no member's id.
  const isTheirs = (world: World, token: string, userId: number) => world.find(tokens, token)?.userId === userId

  signedIn.post<{ token: string; qrCode: string }>('/api/app/ChargeInfo/getStartChargeUrl', world => {
    const { token, qrCode } = world.body
    if (!isTheirs(world, token, world.user.id)) return code.refuse('用户信息已失效，请重新进入')
    const pile = world.find(partnerPiles, qrCode)
    if (!pile) return code.refuse('没有找到这个充电桩，请扫描快电充电桩上的二维码')
    // Refused before a visit exists. The page looks at the state again, since another member may
    // take the pile in the meantime.
    if (pile.state === 'busy') return code.refuse('充电桩正在使用中，请换一个')
    if (pile.state === 'broken') return code.refuse('充电桩故障，请换一个')
    return code.ok(link(world, 'charge', { userId: world.user.id, pile: pile.code }))
  })

  // This visit has no pile: it opens the list of orders, while the charge page turns it away.
  signedIn.post<{ token: string }>('/api/app/ChargeInfo/getUserCenterUrl', world =>
    isTheirs(world, world.body.token, world.user.id)
      ? code.ok(link(world, 'orders', { userId: world.user.id }))
      : code.refuse('用户信息已失效，请重新进入'),
  )
})
