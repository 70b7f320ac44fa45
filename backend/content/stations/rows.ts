/*
 * Builds the rows that stations begin with. Each collection grows out of earlier ones: offerings
 * from stations, claims from offerings, comments from claims, complaints from offerings, and ids
 * tie them together. The stations named in ODD are treated apart along the way, so a change to one
 * builder can undo a special case in the next. Claims, comments and complaints are laid out newest
 * first, with the highest id in front.
 */
import type { User } from '../../catalogue/users.ts'
import { cities, type City } from '../../catalogue/cities.ts'
import { users } from '../../catalogue/users.ts'
import { clips, picture } from '../../pictures/paths.ts'
import { random } from '../../random.ts'
import { daysAgo, minutesAgo, today } from '../../time.ts'
import { collection } from '../../world.ts'
import { carOwners, type CarOwner } from '../my.ts'
import { services } from './services.ts'

/** Whom stations belong to. */
export const operators = ['绿途驿站', '驿充能源', '卡友之家', '快修侠', '万里司机服务', '城配驿家'].map(
  (name, index) => ({
    id: index + 1,
    name: `${name}（${['深圳', '广州', '上海', '成都', '武汉', '西安'][index]}）有限公司`,
  }),
)

export interface Station {
  id: number
  operatorId: number
  name: string
  coverImg: string
  address: string
  /** GCJ-02; some stations have their position in the second pair */
  latitude: number | string
  longitude: number | string
  latitude2: number | string
  longitude2: number | string
  closed: boolean
}

/** Seen from the first city, where nine of them are: what the app must cope with. */
export const ODD = { fresh: 6, onlyComplaints: 7, closed: 8, nowhere: 9 }

const spots = ['物流园', '公路港', '批发市场', '货运站', '冷链园', '充电广场']
const roads = ['物流大道', '创业路', '工业北路', '迎宾大道', '兴业街']

export const stations = collection<Station>('id', ({ rows }) => {
  const chance = random('stations')
  const places = rows(cities)
  // Indexes 0 to 8 lie in the first city; from 9 on the remainder goes round all cities.
  const placeOf = (index: number): City => places[index < 9 ? 0 : index % places.length]!
  const longest = '深圳宝安国际农产品批发市场东门司机驿站（24小时自助）'
  // Filled by nameFor, which therefore has to run once for each station; a second run for the same
  // index would give another name.
  const taken = new Set<string>()
  function nameFor(index: number, { cityName }: City, district: string): string {
    if (index === 4) return longest
    // '深圳市' and '宝安区' become '深圳宝安'.
    const start = cityName.replace('市', '') + district.replace(/[区县镇]$/, '')
    // The list begins at the station's own kind of place and then runs through all six, so a taken
    // name gives way to the next. Index 8 begins at '批发市场', as 8 % 6 is 2. The lookup below holds
    // while no more than six stations share a city and district.
    const names = [...spots.slice(index % spots.length), ...spots].map(spot => `${start}${spot}驿站`)
    const name = names.find(each => !taken.has(each))!
    taken.add(name)
    return name
  }
  return Array.from({ length: 40 }, (_, index) => {
    const id = index + 1
    const city = placeOf(index)
    const district = city.districts[index % city.districts.length]!
    const latitude = Number((city.latitude + (chance.share() - 0.5) * 0.2).toFixed(6))
    const longitude = Number((city.longitude + (chance.share() - 0.5) * 0.26).toFixed(6))
    // True for indexes 3, 10, 17, 24, 31 and 38, whose position goes into the second pair only.
    const isSecond = index % 7 === 3
    // Station 9 gets zeros here and nothing in the second pair, so neither pair places it.
    const first = id === ODD.nowhere ? { latitude: 0, longitude: 0 } : { latitude, longitude }
    // The operator's id stays within 1 to 6: index 5 gives 1 + ((10 + 1) % 6) = 6.
    return {
      id,
      operatorId: 1 + ((index * 2 + Math.floor(index / 3)) % operators.length),
      name: nameFor(index, city, district),
      coverImg: picture.scene(chance.pick(['shop', 'depot', 'charge']), `station${id}`),
      address: `${city.cityName}${district}${chance.pick(roads)}${chance.whole(8, 288)}号`,
      ...(isSecond ? { latitude: '', longitude: '' } : first),
      latitude2: isSecond ? String(latitude) : '',
      longitude2: isSecond ? String(longitude) : '',
      closed: id === ODD.closed,
    }
  })
})

/** What a station offers of a service. */
export interface Offering {
  id: number
  postHouseId: number
  serviceItemsId: number
  /** how many it gives away */
  number: number
  frameTime: string
  /** 2: only between the two times */
  validityType: 1 | 2
  /**
   * Both times are in the spaced form, so they compare as text with the present time; they count
   * only for validityType 2.
   */
  validityStartTime: string
  validityEndTime: string
}

/**
 * Serves as an offering's number and as the sign for the claims builder to make just as many.
 * Other offerings draw from 30 upwards, so they aren't mistaken for it.
 */
const NONE_LEFT = 4

export const offerings = collection<Offering>('id', ({ rows }) => {
  const chance = random('offerings')
  const all: Offering[] = []
  for (const { id: postHouseId } of rows(stations)) {
    // the first has all eight, and shows whatever may keep a driver from claiming one
    const offered = postHouseId === 1 ? services : chance.some(services, chance.whole(2, 7))
    for (const [at, { id: serviceItemsId }] of offered.entries()) {
      // At station 1 the offerings at 6 and 7 are timed; elsewhere chance decides.
      const isTimed = postHouseId === 1 ? at > 5 : chance.share() < 0.1
      // A negative count of days lies ahead: the one at 7 begins in three days, the others began
      // 20 days ago. The end is begins - 60, so 20 gives 40 days ahead and -3 gives 63.
      const begins = postHouseId === 1 && at === 7 ? -3 : 20
      // Ids start at 101 and follow the order of pushing.
      all.push({
        id: 100 + all.length + 1,
        postHouseId,
        serviceItemsId,
        number: (postHouseId === 1 ? at === 5 : chance.share() < 0.08) ? NONE_LEFT : chance.whole(30, 120),
        frameTime: chance.pick(['', '', '每日10点起', '限工作日', '夜间可用', '每日限量']),
        validityType: isTimed ? 2 : 1,
        validityStartTime: isTimed ? spaced(daysAgo(begins)) : '',
        validityEndTime: isTimed ? spaced(daysAgo(begins - 60)) : '',
      })
    }
  }
  return all
})

/** These calls write a day and its time with a blank between them. */
export const spaced = (time: string): string => time.replace('T', ' ')

/**
 * Name, phone and plate are stored in the claim itself, while driver, offering, station and
 * service are held by id.
 */
export interface Claim {
  id: number
  userId: number
  userName: string
  phome: string
  cph: string
  offeringId: number
  postHouseId: number
  serviceItemsId: number
  createTime: string
  used: boolean
}

/**
 * A car's own licence number wins. Otherwise the plate is made from the city's prefix, a letter
 * and five digits, and is the same each time: id 1001 gives D and 10000 + 7007, so D17007.
 */
const plateOf = ({ id, cityId }: User, places: City[], cars: CarOwner[]) =>
  cars.find(({ userId }) => userId === id)?.licenseNumber ??
  `${places.find(({ cityName }) => cityName === cityId)?.plate ?? '粤B'}${id % 3 ? 'D' : 'F'}${10000 + ((id * 7919) % 89999)}`

/** Whoever looks at their own claims first finds some of each kind: service, at which station, from when, how it stands. */
const own = [
  [1, 1, 0, false],
  [1, 2, 0, false],
  [2, 0, 0, false],
  [1, 3, 3, true],
  [2, 1, 5, true],
  [8, 0, 40, true],
  [3, 0, 9, false],
] as const

export const claims = collection<Claim>('id', ({ rows }) => {
  const chance = random('claims')
  const places = rows(cities)
  // The first driver gets the rows of `own` and is left out of the random claims, which keeps that
  // list as it is written.
  const drivers = rows(users).filter(({ fullName }) => fullName)
  const claimOf = (driver: User, offering: Offering, createTime: string, used: boolean): Omit<Claim, 'id'> => ({
    userId: driver.id,
    userName: driver.fullName,
    phome: driver.tel,
    cph: plateOf(driver, places, rows(carOwners)),
    offeringId: offering.id,
    postHouseId: offering.postHouseId,
    serviceItemsId: offering.serviceItemsId,
    createTime: spaced(createTime),
    used,
  })
  const others = rows(offerings).flatMap(offering => {
    if (offering.postHouseId === ODD.fresh) return []
    // Four claims on a number of 4 leave nothing over. Others get at most 12 against at least 30,
    // so some remain.
    const count = offering.number === NONE_LEFT ? NONE_LEFT : chance.whole(1, 12)
    return chance
      .some(drivers.slice(1), count)
      .map(driver => claimOf(driver, offering, daysAgo(chance.whole(1, 120) + chance.share()), chance.share() < 0.85))
  })
  // Shortly after midnight, forty minutes ago is still yesterday. The claims of 0 days are then
  // moved up to midnight so that they count as today's: at 00:10, 23:30 becomes 00:00.
  const midnight = `${today()}T00:00:00`
  const mine = own.map(([station, at, days, used]) => {
    // Chosen by position, so each station in `own` must have that many offerings: station 1 has
    // all eight, and position 1 at station 2 needs two.
    const offering = rows(offerings).filter(({ postHouseId }) => postHouseId === station)[at]!
    const time = days ? daysAgo(days) : minutesAgo(40)
    return claimOf(drivers[0]!, offering, !days && time < midnight ? midnight : time, used)
  })
  // Ids are given while the oldest is first and the order is turned afterwards, so the newest
  // claim has the highest id and stands in front.
  return [...others, ...mine]
    .sort((a, b) => a.createTime.localeCompare(b.createTime))
    .map((claim, index) => ({ id: index + 1, ...claim }))
    .reverse()
})

export interface Comment {
  id: number
  claimId: number
  postHouseId: number
  serviceItemsId: number
  userId: number
  score: number
  content: string
  url: string
  urlType: 1 | 2
  createTime: string
}

export const comments = collection<Comment>('id', ({ rows }) => {
  const chance = random('station comments')
  // User 1001 has commented only at the closed station, which leaves that driver's other claims
  // without a comment. Of the others only used claims count, and the onlyComplaints station gets
  // none.
  const written = rows(claims).filter(({ userId, postHouseId, used }) =>
    userId === 1001 ? postHouseId === ODD.closed : used && postHouseId !== ODD.onlyComplaints && chance.share() < 0.5,
  )
  return written.map(({ id: claimId, postHouseId, serviceItemsId, userId, createTime }, index) => {
    const { praise: ofService } = services.find(({ id }) => id === serviceItemsId)!
    // Fives make up half the choices and nothing is below 3. A 3 takes its words from `lukewarm`,
    // so text and score agree.
    const score = chance.pick([5, 5, 5, 4, 4, 3])
    const isPictured = chance.share() < 0.25
    return {
      id: written.length - index,
      claimId,
      postHouseId,
      serviceItemsId,
      userId,
      score,
      content: chance.pick(score === 3 ? lukewarm : [...ofService, ...praise]),
      url: isPictured ? picture.scene('shop', `said${claimId}`) : '',
      urlType: isPictured ? 1 : 2,
      createTime,
    }
  })
})

/**
 * The comments builder above reads this list and the next, so it must not run before these lines
 * have.
 */
const praise = [
  '离高速口近，停车方便，下次跑这条线还来。',
  '师傅很热情，没有推销别的东西，说免费就是免费。',
  '环境干净，还能坐下来喝口水歇一会儿。',
  '到店扫码就行，前后不到二十分钟。',
]
const lukewarm = ['东西是免费的，就是中午排队的人有点多。', '地方不太好找，导航到后门去了，打电话才找到。']

export interface Complaint {
  id: number
  userId: number
  postHouseId: number
  serviceItemsId: number
  type: number
  content: string
  url: string
  createTime: string
}
/**
 * The complaints below count these from 1: a demand to buy a card first has type 2, '要求额外付费'.
 */
export const complaintTypes = ['服务态度差', '要求额外付费', '拒绝核销', '服务项目与描述不符', '站点信息有误', '其他']

export const complaints = collection<Complaint>('id', ({ rows }) => {
  const told = [
    [1, 2, '说好免费检测，到了又说要先办会员卡才给做，希望平台管一管。', picture.scene('shop', 'told1')],
    [1, 3, '下午四点到的，说师傅下班了不给核销，白跑一趟。', `${clips.depot}?v=told`],
    [ODD.onlyComplaints, 1, '问两句就不耐烦，让我自己看墙上的说明。', ''],
    [ODD.onlyComplaints, 5, '地图上的位置不对，实际在马路对面的院子里。', picture.scene('city', 'told3')],
    [12, 4, '写的是精洗，实际就拿水枪冲了一下。', picture.scene('depot', 'told4')],
    [23, 6, '休息室空调坏了，里面像蒸笼。', ''],
  ] as const
  // Ids fall from 6 to 1 while the dates go back 2, 8, 14 and so on to 32 days. The service is the
  // station's first offering, so each station named above needs at least one.
  return told.map(([postHouseId, type, content, url], index) => ({
    id: told.length - index,
    userId: 1008 + index * 3,
    postHouseId,
    serviceItemsId: rows(offerings).find(each => each.postHouseId === postHouseId)!.serviceItemsId,
    type,
    content,
    url,
    createTime: spaced(daysAgo(2 + index * 6)),
  }))
})

/** A claim is good for its day. */
export const isToday = ({ createTime }: { createTime: string }): boolean => createTime.startsWith(today())
