/*
 * Answers for the car partner: its cities, the one nearest to a position, car types, a table of
 * incomes, codes by SMS and two drawn pictures. No route here takes a sign-up; knowsDriver is
 * exported for that, and it finds the code stored by the send route because both pass the same
 * NAME.
 */
import type { FreightSignUp } from '$ajax/crm'
import { cities } from '../catalogue/cities.ts'
import { label, rect, sendDrawing, svg } from '../pictures/svg.ts'
import { random } from '../random.ts'
import { content } from '../routes.ts'
import type { World } from '../world.ts'
import { guardToken, sendPartnerCode, usePartnerCode } from './codes.ts'

const NAME = '快狗打车'

/** Its cities by their letters; the number is the place in this list, and 4 is where it began. */
const served =
  `S上海 G广州 S深圳 B北京 C成都 C重庆 C长沙 D东莞 F佛山 F福州 H杭州 H合肥 J济南 K昆明 N南京 N宁波 N南昌 Q青岛
  S苏州 S沈阳 T天津 T太原 W武汉 W无锡 X西安 X厦门 Z郑州 Z珠海 Z中山`
    .split(/\s+/)
    .map((text, index) => ({ cityId: index + 1, cityName: text.slice(1), cityInitials: text[0]! }))
const carTypes = ['微面', '小型面包', '中型面包', '依维柯', '3米以下货车', '4.2米厢货', '新能源面包'].map(
  (carType, index) => ({ value: index + 1, label: carType }),
)
const surnames = ['张三丰', '李伟', '王建国', '刘洋', '陈志强', '杨帆', '赵铁柱', '黄海', '周大勇', '吴刚', '欧阳海']

const ok = (data: unknown, message = '') => ({ code: 0, message, data })
const refuse = (message: string) => ({ code: 1, message, data: null })

/**
 * Measures in degrees on a flat map, which is good enough to rank cities by. It needs at least one
 * row in cities, as the first result is taken without a check.
 */
const nearest = ({ rows }: World, lat: number, lng: number) =>
  rows(cities)
    .map(({ cityName, latitude, longitude }) => ({ cityName, away: Math.hypot(latitude - lat, longitude - lng) }))
    .sort((one, other) => one.away - other.away)[0]!

/** The partner takes its own code back, with the driver whom we send. */
export const knowsDriver = (world: World, { contactMobile, code }: FreightSignUp): boolean =>
  usePartnerCode(world, NAME, contactMobile, code)

/** The partner who rents and sells cars to freight drivers. */
export default content(({ get }) => {
  const [cars, join, pictures] = ['cars', 'join', 'static'].map(part => `/partner/freight/${part}`)

  get(`${join}/api/basic/getCitys`, world => {
    guardToken(world)
    // The first six of the list, 上海 to 重庆, so reordering the list changes both these and the ids.
    return ok({ listing: served, recommends: served.slice(0, 6) })
  })
  get(`${join}/api/driverjoin/getCityInfoByLocation`, world => {
    const { cityName, away } = nearest(world, Number(world.query.lat), Number(world.query.lng))
    // One degree of latitude is about 111 km; a place further than that from a known city gets a
    // success without a city. The prefix test lets a longer name match, as 上海市 would match 上海.
    return ok(away < 1 ? served.find(each => cityName.startsWith(each.cityName)) : undefined)
  })

  get(`${cars}/car/requirement/config`, () => ok({ obtainCarType: carTypes }))
  get(`${cars}/car/requirement/rank`, ({ query }) => {
    const city = served.find(({ cityId }) => cityId === Number(query.cityId))
    if (!city) return refuse('城市未开通')
    // Seeding by city keeps its table the same from one request to the next.
    const chance = random(`incomes${city.cityId}`)
    // Drawn in hundredths, so 900000 becomes 9000.00. There are eleven sums for ten drivers, so
    // each place has one, and the falling order puts the best paid first.
    const salaries = surnames.map(() => chance.whole(900_000, 2_400_000) / 100).sort((one, other) => other - one)
    const drivers = chance.some(surnames, 10)
    return ok(drivers.map((driverName, place) => ({ driverName, driverSalary: salaries[place]!.toFixed(2) })))
  })
  get(`${cars}/mobile/code/send`, world => {
    guardToken(world)
    return sendPartnerCode(world, NAME, world.query.mobile ?? '', 4)
      ? ok(null, '验证码已发送')
      : refuse('手机号格式不正确')
  })

  // Four tiles, 152 wide, start 174 apart from x 38: the last runs from 560 to 712 and leaves the
  // same 38 at the right edge of 750.
  for (const [file, title, lines] of [
    ['flow.cdc07afa', '加入流程', ['提交信息', '顾问联系', '看车签约', '接单赚钱']],
    ['good.13eb7314', '选择我们', ['车型齐全', '手续简单', '就近提车', '专人服务']],
  ] as const)
    get(`${pictures}/fe/static/fe-sy-up/drivers-join/online/img/${file}.png`, () =>
      sendDrawing(
        svg(
          750,
          300,
          rect(0, 0, 750, 300, '#fff') +
            label(375, 70, 36, title, 'fill="#1a1c20" font-weight="700"') +
            lines
              .map(
                (text, at) =>
                  rect(38 + at * 174, 120, 152, 120, '#fff3e8', 'rx="16"') +
                  label(114 + at * 174, 190, 28, text, 'fill="#c65a10"'),
              )
              .join(''),
        ),
      ),
    )
})
