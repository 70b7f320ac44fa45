/*
 * Lets drivers claim free services and later show those claims at a station's counter. A claim
 * must pass the checks on the form and then refusal before a row is added. GetHxDetail bundles
 * claims under a random code in writeOffs and prints a link, and opening that link through GetHx
 * marks them used. The claims collection is the state that both halves share; here `used` goes
 * from false to true and is not set back.
 */
import { isPhone } from '../../../src/utils/text.ts'
import { byThemselves } from '../asker.ts'
import type { User } from '../../catalogue/users.ts'
import { sendCode } from '../../pictures/code.ts'
import { plain } from '../../pictures/svg.ts'
import { code } from '../../replies.ts'
import { content } from '../../routes.ts'
import { now } from '../../time.ts'
import { collection, type World } from '../../world.ts'
import * as books from './rows.ts'
import { isToday, operators, spaced, type Claim, type Offering } from './rows.ts'
import { claimedToday, claimRow, claimsOf, face, list, ownClaims, serviceOf, stateOf, stationOf } from './tell.ts'

/** Claims that a driver shows at the counter together. Whoever has the code is the station. */
export const writeOffs = collection<{ code: string; claimIds: number[] }>('code')

type Claimant = Pick<Claim, 'userName' | 'phome'>
/**
 * Gives the first fault of name or phone, or a falsy text, so callers can chain it with || or
 * find(Boolean).
 */
const problemOf = ({ userName, phome }: Claimant) =>
  !userName ? '请输入姓名' : isPhone(phome) ? '' : '请输入正确的手机号'
/** The plate comes whole, and its first two characters once more by themselves. */
const isPlate = (cph: string, start: string) => /^.{7,8}$/.test(cph) && cph.slice(0, 2) === start

/** Why this user can't have one now. */
function refusal(world: World, offering: Offering | undefined, user: User): string {
  // Must come first, as the later checks read the offering. The order also decides which reason is
  // heard: a driver who took the last one today hears of that, not that none are left.
  if (!offering || stationOf(world, offering).closed) return '该服务项目已下架'
  if (claimedToday(world, offering, user)) return '今日已领取'
  // With number 4 and four claims counted, 4 >= 4 refuses the next.
  if (claimsOf(world, offering).length >= offering.number) return '剩余数量不足'
  const { validityType, validityStartTime, validityEndTime } = offering
  // Times are compared as text, which works while both sides are in the spaced form with the
  // largest unit first. Both ends of the period count as inside.
  const time = spaced(now())
  const isOpen = validityType !== 2 || (time >= validityStartTime && time <= validityEndTime)
  return isOpen ? '' : '不在领取时间范围内'
}

/**
 * Checks nothing itself, so refusal has to be asked first. Station and service ids are copied off
 * the offering, which lets a claim be listed without looking the offering up.
 */
const claim = ({ add }: World, user: User, offering: Offering, by: Pick<Claim, 'userName' | 'phome' | 'cph'>) =>
  add(books.claims, id => ({
    id,
    userId: user.id,
    ...by,
    offeringId: offering.id,
    postHouseId: offering.postHouseId,
    serviceItemsId: offering.serviceItemsId,
    createTime: spaced(now()),
    used: false,
  }))

export default content(({ get, ...verbs }) => {
  const signedIn = byThemselves(verbs.signedIn)
  const inTheirName = byThemselves(verbs.signedIn, { named: true })
  inTheirName.get('/api/HPostHouse/GetReceivingRecordByIdAsyn', world => {
    const offering = world.find(books.offerings, world.query.MyServiceItemsId)
    // Any other answer reads as a claim; who claims what is gone hears so then.
    return { msg: offering && claimedToday(world, offering, world.user) ? '已领取' : '未领取' }
  })
  inTheirName.post<Claimant & Record<'cph' | 'region' | 'prefix' | 'myServiceItemsId', string>>(
    '/api/HPostHouse/InsertHEvaluateRecord',
    world => {
      const { userName, phome, cph, region, prefix, myServiceItemsId } = world.body
      const offering = world.find(books.offerings, myServiceItemsId)
      // Faults in the form win over refusal. Region and prefix joined must be the plate's first
      // two characters: '粤' and 'B' fit '粤BD12345', which has eight.
      const problem =
        problemOf(world.body) ||
        (isPlate(cph, region + prefix) ? refusal(world, offering, world.user) : '请输入正确的车牌号')
      // The offering exists here, because refusal names a problem for an undefined one.
      if (!problem) claim(world, world.user, offering!, { userName, phome, cph })
      return stateOf(problem, '领取成功')
    },
  )
  inTheirName.post<Claimant & { myServiceItemsId: string }>('/api/HPostHouse/InsertHEvaluateRecord2', world => {
    const { userName, phome, myServiceItemsId } = world.body
    // The Set drops repeated ids. All checks run before the first row is added, so '101,101' would
    // otherwise pass twice and make two claims.
    const asked = [...new Set(String(myServiceItemsId).split(','))].map(id => world.find(books.offerings, id))
    const again = asked.filter(each => each && claimedToday(world, each, world.user))
    if (again.length) return { code: 1, msg: '重复领取', data: again.map(each => face(serviceOf(each!))) }
    // Every offering is checked before one is claimed, so a single refusal leaves no half-done
    // set.
    const problem = [problemOf(world.body), ...asked.map(each => refusal(world, each, world.user))].find(Boolean)
    if (problem) return { code: 1, msg: problem, data: [] }
    for (const each of asked) claim(world, world.user, each!, { userName, phome, cph: '' })
    return code.ok(1, '领取成功')
  })
  for (const name of ['GetUserHReceivingRecordList', 'GetUserHReceivingRecordList2'])
    signedIn.get(`/api/HPostHouse/${name}`, world =>
      list(world.page(ownClaims(world, world.user)).map(each => claimRow(world, each))),
    )

  /* ── the write-off ── */
  signedIn.get('/api/HPostHouse/GetHxDetail', world => {
    const ids = world.query.RecordIds!.split(',')
    const asked = ownClaims(world, world.user).filter(({ id }) => ids.includes(String(id)))
    // An unknown id or another driver's is missing from the user's own claims, and then the whole
    // request is refused. Ids must be distinct, as the counts are compared.
    if (!asked.length || asked.length < ids.length) return code.refuse('领取记录不存在')
    if (asked.some(each => claimRow(world, each).status !== 0)) return code.refuse('领取记录已核销或已过期')
    const station = stationOf(world, asked[0]!)
    // Operators are compared, not stations: claims at two stations of one operator pass, and the
    // reply describes the first claim's station.
    if (asked.some(each => stationOf(world, each).operatorId !== station.operatorId))
      return code.refuse('只能选择同一驿站进行核销')
    const secret = crypto.randomUUID()
    // Only ids are kept, so GetHx judges the claims as they stand when the link is opened.
    world.rows(writeOffs).push({ code: secret, claimIds: asked.map(({ id }) => id) })
    world.print(`核销 ${stationOf(world, asked[0]!).name}：${linkOf(secret, world.request)}`)
    const day = asked[0]!.createTime.slice(0, 10)
    return code.ok({
      qrcodeUrl: `/uploads/writeoff/${secret}.png`,
      startTime: `${day} 00:00:00`,
      endTime: `${day} 23:59:59`,
      serviceItemsName: asked.map(each => serviceOf(each).name).join(),
      operatorName: operators.find(({ id }) => id === station.operatorId)!.name,
      operatorID: station.operatorId,
      postHouseName: station.name,
      address1: station.address,
      latitude: Number(station.latitude) || Number(station.latitude2),
      longitude: Number(station.longitude) || Number(station.longitude2),
    })
  })
  // Resolved against the request's own URL, so the link keeps the host that the caller reached.
  const linkOf = (secret: string, { url }: Request) => new URL(`/api/HPostHouse/GetHx?code=${secret}`, url).href
  /** Pictures are fetched without a token, so the name of this one is the secret. */
  get('/uploads/writeoff/:name', ({ request, find }) => {
    const secret = new URL(request.url).pathname.split('/').at(-1)!.replace('.png', '')
    return find(writeOffs, secret) ? sendCode(linkOf(secret, request)) : new Response('', { status: 404 })
  })
  /** Whoever scans the code with a second phone, or opens its link, is the station. */
  get('/api/HPostHouse/GetHx', world => {
    // An unknown code gives an empty list, which ends in the last of the three titles below.
    const found = world.find(writeOffs, world.query.code)?.claimIds.map(id => world.find(books.claims, id)!) ?? []
    const open = found.filter(each => !each.used && isToday(each))
    for (const each of open) each.used = true
    // `open` was filtered before the flags were set, so it still holds what this visit wrote off.
    // On a second visit it is empty, and the used claims in `found` choose the title.
    const title = open.length ? '核销成功' : found.some(({ used }) => used) ? '已经核销过了' : '核销码无效或已过期'
    const items = open.map(each => `<li>${plain(serviceOf(each).name)}</li>`).join('')
    return new Response(
      `<!doctype html><meta name="viewport" content="width=device-width"><title>${title}</title>
      <body style="font:18px/1.8 sans-serif;padding:15vh 10vw"><h1>${title}</h1><ul>${items}</ul>`,
      { headers: { 'Content-Type': 'text/html; charset=utf-8' } },
    )
  })
})
