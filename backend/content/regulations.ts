/*
 * Answers where trucks may not drive and which fines a vehicle has. Restrictions are seeded for
 * eight cities by laying lines along main streets around each city's centre; one call lists them
 * by city code and another gives times and lines by id. A fine query checks the plate and the ends
 * of the frame and engine numbers, gathers fines from two collections into one shape and stores
 * them as the user's lookups. The violation list then reads those stored lookups, so it shows
 * nothing for a plate that the user has not queried.
 */
import type { RestrictionDetail, RestrictionRecord, RestrictionTarget, TrafficViolation } from '$ajax/regulations'
import { bMapTransQQMap } from '../../src/utils/geo.ts'
import { cities } from '../catalogue/cities.ts'
import { cars } from '../fleet/vehicles/cars.ts'
import { violations } from '../fleet/vehicles/records.ts'
import { crossingNear, eastward, MAIN, northward, place, type Position } from '../map/streets.ts'
import { ok, refuse } from '../replies.ts'
import { content } from '../routes.ts'
import { daysAgo } from '../time.ts'
import { collection } from '../world.ts'
import { byThemselves } from './asker.ts'

/* ── where trucks may not drive ── */

/** The restrictions have codes of their own for some cities. */
const towns = {
  深圳市: '440300',
  广州市: '440100',
  东莞市: '441999',
  上海市: '310099',
  北京市: '110099',
  成都市: '510100',
  杭州市: '330100',
  武汉市: '420100',
}

interface Point {
  lng: number
  lat: number
}
/**
 * Turns the [lng, lat] pair into named fields and cuts both to six decimals, which is about a
 * tenth of a metre.
 */
const point = ([lng, lat]: Position): Point => ({ lng: Number(lng.toFixed(6)), lat: Number(lat.toFixed(6)) })
/** The position of which `bMapTransQQMap` makes this one. */
function toBD09({ lng, lat }: Point): Point {
  // The conversion has no inverse at hand, so the answer is approached from the wanted point by
  // adding the error that is left. If 114 comes out as 113.99, x moves to 114.01. That would be
  // exact if the shift were the same everywhere; the second turn takes up most of what its slow
  // change from place to place leaves over.
  let [x, y] = [lng, lat]
  for (let turn = 0; turn < 2; turn++) {
    const shown = bMapTransQQMap(x, y)
    x += lng - shown.lng!
    y += lat - shown.lat!
  }
  return point([x, y])
}

/** The main streets near a crossing, counted from it: a piece of one, as long as that many blocks. */
const streetsNear = ([east, north]: Position) => {
  const main = (line: number, away: number) => (Math.round(line / MAIN) + away) * MAIN
  // Eight steps to a block, with the middle of the piece at 0: 14 blocks give 113 points for `way`
  // from -7 to 7.
  const along = (blocks: number, at: (way: number) => Position) =>
    Array.from({ length: blocks * 8 + 1 }, (_, step) => point(at(step / 8 - blocks / 2)))
  return {
    // Keeps the north line fixed and walks east; `up` does the reverse.
    across: (away: number, blocks = 14) => ({
      name: eastward(main(north, away)),
      points: along(blocks, way => place(main(east, 0) + way, main(north, away))),
    }),
    up: (away: number, blocks = 14) => ({
      name: northward(main(east, away)),
      points: along(blocks, way => place(main(east, away), main(north, 0) + way)),
    }),
  }
}

interface Restriction extends RestrictionRecord, Required<RestrictionDetail> {
  id: number
  cityCode: string
}
/**
 * Six restrictions per city make 48, with ids that run on from one city to the next.
 */
export const restrictions = collection<Restriction>('id', ({ rows }) => {
  const made: Restriction[] = []
  for (const [cityName, cityCode] of Object.entries(towns)) {
    // Each name in `towns` must be spelled as in the city table, or the destructuring throws while
    // seeding.
    const { longitude, latitude, plate } = rows(cities).find(city => city.cityName === cityName)!
    const { across, up } = streetsNear(crossingNear([longitude, latitude]))
    // The id comes from the length of `made`, so rows must be pushed here and nowhere else, and
    // adding one in the middle shifts the ids after it. The description shown in lists is built
    // from the same object and range texts, which keeps the two in step.
    const add = (
      title: string,
      [restrictedTime, restrictedObject, restrictedDescriptions]: [string, string, string],
      target: RestrictionTarget | undefined,
      lines: (Point | Point[])[],
      dataId = '',
    ) =>
      made.push({
        ...{ id: made.length + 1, cityCode, title, target, platePrefix: plate[0]!, dataId },
        ...{ restrictedTime, restrictedObject, restrictedDescriptions },
        descriptionsJson: JSON.stringify([
          { desc: `限行对象:${restrictedObject}\n限行范围:${restrictedDescriptions}\n` },
        ]),
        restrictedPolyline: lines.length ? JSON.stringify(lines) : '',
      })

    // Four streets, one main street away from the centre on each side. Those of `centre` lie two
    // away and are 16 blocks long, so they cross at the corners and enclose the area.
    const [first, second, third, fourth] = [across(1), up(-1), across(-1), up(1)]
    const centre = [across(-2, 16), up(2, 16), across(2, 16), up(-2, 16)]
    // This line is stored converted by `toBD09`, so that `bMapTransQQMap` brings it back onto the
    // street. The other lines are stored as `streetsNear` gives them.
    add(
      `${first.name}重型货车禁行`,
      ['每天7:00至22:00', '重型货车', `${first.name}（${second.name}至${fourth.name}），双向`],
      { truckType: 8 },
      [first.points.map(toBD09)],
    )
    add(
      `${second.name}外地号牌货车高峰限行`,
      ['工作日7:30至9:30、17:30至19:30', `非${plate}号牌的货车`, `${second.name}全线，含辅道`],
      { outPlateTypeBitmap: 3 },
      [second.points],
      `${cityCode}-2`,
    )
    // The points go in as one flat list, while the other streets are lists of lines. Readers of
    // `restrictedPolyline` have to accept both shapes.
    add(
      `${third.name}总质量4.5吨以上货车限行`,
      ['每天6:00至24:00', '总质量超过4.5吨的货车', `${third.name}双向，桥梁限重`],
      { mLoad: 4500 },
      third.points,
    )
    add(
      `${fourth.name}车长6米以上货车禁行`,
      ['全天', '车长超过6米的货车', `${fourth.name}立交匝道及两侧道路`],
      { length: 6 },
      [fourth.points],
      `${cityCode}-4`,
    )
    add(
      '中心城区货车高峰限行',
      [
        '工作日7:00至10:00、16:00至20:00；节假日不限行',
        '所有货车，持有效通行证的新能源货车除外',
        `${centre.map(({ name }) => name).join('、')}合围区域内的所有道路，不含边界道路`,
      ],
      undefined,
      centre.map(({ points }) => points),
      `${cityCode}-5`,
    )
    // A rule for the whole city has no line to draw, so its `restrictedPolyline` is an empty text
    // and not "[]".
    add('全市国三及以下柴油货车禁行', ['全天', '国三及以下排放标准的柴油货车', '全市所有道路'], undefined, [])
  }
  return made
})

/* ── fines ── */

type Fine = Omit<TrafficViolation, 'money' | 'degree'> & { id: number; money: number; degree: number }
/** Those of vehicles that no fleet keeps. */
const fines = collection<Fine>('id', () => [
  {
    ...{ id: 1, carNumber: '粤BD12345', time: daysAgo(6.3), money: 200, degree: 3 },
    ...{ address: '北环大道与科技路交叉口', reason: '货车在限行时段驶入限行路段' },
  },
  {
    ...{ id: 2, carNumber: '粤BD12345', time: daysAgo(19.1), money: 150, degree: 0 },
    ...{ address: '华强北路128号门前', reason: '违反禁令标志停放车辆' },
  },
  {
    ...{ id: 3, carNumber: '粤BD12345', time: daysAgo(40.8), money: 200, degree: 6 },
    ...{ address: '滨海大道沙河西立交', reason: '驾驶机动车违反道路交通信号灯通行' },
  },
])
/** What members have looked up, the newest first. */
const lookups = collection<{ id: number; userId: number; fine: TrafficViolation }>('id')

/** Fleets may leave these numbers out, and type them as they like. */
const isEndOf = (number: string, code: string) => !number || number.toUpperCase().endsWith(code.toUpperCase())

export default content(({ get, signedIn }) => {
  const lastPart = ({ url }: Request) => decodeURIComponent(new URL(url).pathname.split('/').at(-1)!)

  get('/api/Regulations/GetRegulationsByCityCode/:code/1/', ({ rows, request, query }) => {
    // The path ends in a slash, so splitting ".../440300/1/" gives "440300", "1" and an empty last
    // piece: the code is third from the end.
    const code = new URL(request.url).pathname.split('/').at(-3)
    const found = rows(restrictions)
      .filter(({ cityCode }) => cityCode === code)
      .filter(({ title, descriptionsJson }) => `${title}${descriptionsJson}`.includes(query.keywords!.trim()))
    return ok(
      found.map(({ id, title, descriptionsJson, platePrefix, target }) => ({
        ...{ id, title, descriptionsJson, platePrefix, target },
      })),
    )
  })
  get('/api/Regulations/GetGetRegulationsById/:id', ({ find, request }) => {
    const found = find(restrictions, lastPart(request))
    if (!found) return refuse('该限行信息不存在')
    // These five fields are the ones that the list by city leaves out.
    const { restrictedTime, restrictedObject, restrictedDescriptions, restrictedPolyline, dataId } = found
    return ok({ restrictedTime, restrictedObject, restrictedDescriptions, restrictedPolyline, dataId })
  })

  signedIn.post<Record<string, string>>('/api/Regulations/QueryViolation', ({ body, rows, add, remove, user }) => {
    const { carNumber = '', carCode = '', carEngineCode = '' } = body
    // Letters may be typed small. The pattern wants a Chinese character, a letter and five or six
    // letters or digits, so 粤BD12345 passes with its six.
    const plate = carNumber.toUpperCase()
    if (!/^\p{Script=Han}[A-Z][A-Z\d]{5,6}$/u.test(plate)) return refuse('车牌号不正确')
    if (carCode.length !== 6 || carEngineCode.length !== 6) return refuse('车架号或发动机号不正确')
    // A plate that no fleet keeps is not refused: it can still have rows in `fines`, and then
    // there are no frame or engine numbers to compare with.
    const car = rows(cars).find(each => each.carNumber === plate)
    // A number that the fleet left blank is not held against the caller, so six characters of
    // whatever kind pass for it.
    if (car && !(isEndOf(car.frameNumber, carCode) && isEndOf(car.engineNumber, carEngineCode)))
      return refuse('车架号或发动机号与车辆不符')
    // Fleet records marked as dealt with (`isCL` "1") are left out, and `violationTime` is renamed
    // so that both sources fit the same final mapping. That mapping also drops the ids and puts a
    // space in place of the "T" in the time.
    const found: TrafficViolation[] = [
      ...rows(fines).filter(fine => fine.carNumber === plate),
      ...rows(violations)
        .filter(({ carId, isCL }) => carId === car?.id && isCL !== '1')
        .map(({ violationTime, ...fine }) => ({ ...fine, time: violationTime })),
    ].map(({ money, degree, address, reason, time }) => ({
      ...{ carNumber: plate, money, degree, address, reason, time: time.replace('T', ' ') },
    }))
    // Asking again about the same plate replaces the former answer, so the list does not fill with
    // repeats. Lookups of other plates and other users stay.
    remove(lookups, old => old.userId === user.id && old.fine.carNumber === plate)
    // Rows are added from last to first, which makes the first fine the latest one added.
    // `toReversed` works on a copy and leaves the order of the reply alone.
    for (const fine of found.toReversed()) add(lookups, id => ({ id, userId: user.id, fine }))
    return ok(found)
  })
  byThemselves(signedIn, { named: true }).get('/api/Regulations/GetViolationList', ({ rows, page, user }) =>
    ok(page(rows(lookups).filter(({ userId }) => userId === user.id)).map(({ fine }) => fine)),
  )
})
