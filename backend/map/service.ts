/*
 * Answers three web calls of a map service from the backend's own cities and dealers: the address
 * at a position, the length of a drive, and suggestions for typed words. Addresses and routes are
 * computed from the coordinates alone, so the same question gets the same answer. Positions travel
 * as "longitude,latitude" text and are read by pointIn, whose undefined leads to a refusal or, for
 * a stop on the way, to leaving it out.
 */
import { cities, type City } from '../catalogue/cities.ts'
import { dealers } from '../catalogue/dealers.ts'
import type { Server } from '../routes.ts'
import type { World } from '../world.ts'

type Point = [longitude: number, latitude: number]

const pointIn = (text = ''): Point | undefined => {
  // An absent value becomes one empty part, which gives 0 as longitude and no latitude, so the
  // result is undefined.
  const [longitude, latitude] = text.split(',').map(Number)
  return Number.isFinite(longitude) && Number.isFinite(latitude) ? [longitude!, latitude!] : undefined
}

/** metres as the crow flies; exact enough between two places of one country */
function metres([fromX, fromY]: Point, [toX, toY]: Point): number {
  // A degree of longitude shrinks towards the poles: at latitude 60 it counts half. The latitude
  // midway stands for both ends.
  const x = (toX - fromX) * Math.cos(((fromY + toY) / 2) * (Math.PI / 180))
  return Math.round(Math.hypot(x, toY - fromY) * 111_195)
}

const nearest = ({ rows }: World, point: Point): City =>
  rows(cities).reduce((best, city) =>
    metres(point, [city.longitude, city.latitude]) < metres(point, [best.longitude, best.latitude]) ? city : best,
  )

function placeAt(world: World, point: Point) {
  const { province, cityName, districts } = nearest(world, point)
  // Hundredths of a degree pick the district: with six of them, 114.06 gives 11406 % 6 = 0, the
  // first, and 114.07 the second.
  const district = districts[Math.abs(Math.round(point[0] * 100)) % districts.length]!
  // a city that is a province of its own has an empty list here, as the service answers it
  const isOwnProvince = province === cityName
  // House numbers run from 1 to 200: latitude 22.547 gives 22547 % 200 + 1 = 148.
  const street = `物流大道${1 + (Math.abs(Math.round(point[1] * 1000)) % 200)}号`
  return {
    formatted_address: `${isOwnProvince ? '' : province}${cityName}${district}${street}`,
    addressComponent: { country: '中国', province, city: isOwnProvince ? [] : cityName, district },
  }
}
/** What a position is called. */
export const addressAt = (world: World, point: Point): string => placeAt(world, point).formatted_address

/** Wherever a street is, this city has it. */
function houses({ longitude, latitude, province, cityName, districts }: City, words: string) {
  // Needs a road word and later a number before "号"; other words leave street undefined and find
  // nothing.
  const [, street, number] = /^(.*[路街道].*?)(\d+)号/.exec(words) ?? []
  if (!street) return []
  const away = Number(number) % 100
  // Number 288 lies 0.088 degrees east of the city's position, and a street text of three
  // characters 0.03 north, so different addresses mostly get different places.
  const location = `${(longitude + away / 1000).toFixed(6)},${(latitude + street.length / 100).toFixed(6)}`
  return [{ name: words, district: `${province}${cityName}${districts[away % districts.length]}`, location }]
}

/** The web calls of the map service: where a position is, how far a drive is, what places are called. */
export default (server: Server): void => {
  const refusal = { status: '0', info: 'INVALID_PARAMS', infocode: '20000' }
  const fine = { status: '1', info: 'OK', infocode: '10000' }

  server.get('/map/v3/geocode/regeo', context => {
    const point = pointIn(context.req.query('location'))
    if (!point) return context.json(refusal)
    return context.json({ ...fine, regeocode: placeAt(context.env, point) })
  })

  server.get('/map/v3/direction/driving', context => {
    const from = pointIn(context.req.query('origin'))
    const to = pointIn(context.req.query('destination'))
    if (!from || !to) return context.json(refusal)
    // Without waypoints the split gives one empty text, which is dropped. Stops that can't be read
    // are dropped on the next line, though a bad start or end is refused.
    const stops = (context.req.query('waypoints') ?? '').split(';').filter(Boolean).map(pointIn)
    const way = [from, ...stops.filter(stop => !!stop), to]
    // As slice(1) shifts the list, way[leg] is the point before next. 10000 metres straight count
    // as 13000 by road, which gives a duration of 1182.
    const distance = Math.round(way.slice(1).reduce((all, next, leg) => all + metres(way[leg]!, next), 0) * 1.3)
    // Before each later point comes a corner with the old longitude and the new latitude: 114,22
    // to 115,23 goes by way of 114,23. Joining turns each pair into "longitude,latitude".
    const polyline = way.flatMap((point, at) => (at ? [[way[at - 1]![0], point[1]], point] : [point])).join(';')
    const path = { distance: String(distance), duration: String(Math.round(distance / 11)), steps: [{ polyline }] }
    return context.json({ ...fine, route: { paths: [path] } })
  })

  server.get('/map/v3/assistant/inputtips', context => {
    const { rows } = context.env
    const { keywords, city: nearTo, citylimit } = context.req.query()
    const words = keywords?.trim()
    if (!words) return context.json({ ...fine, tips: [] })
    // The districts' offsets of 0.05 and 0.04 are also where tiles.ts writes their names, so both
    // have to change together.
    const places = [
      ...rows(cities).flatMap(city =>
        city.districts.map((name, index) => ({
          name: `${name}物流园`,
          district: `${city.province}${city.cityName}${name}`,
          location: `${(city.longitude + 0.05 * (index + 1)).toFixed(6)},${(city.latitude + 0.04 * (index + 1)).toFixed(6)}`,
        })),
      ),
      ...rows(dealers).map(dealer => ({
        name: dealer.dealerName,
        district: dealer.cityName,
        location: `${(dealer.longitude - 0.0065).toFixed(6)},${(dealer.latitude - 0.006).toFixed(6)}`,
      })),
    ]
    // An unknown city name leaves this undefined, and citylimit then limits nothing.
    const city = rows(cities).find(({ cityName }) => cityName === nearTo)
    const found = places.filter(
      ({ district, name }) =>
        `${district}${name}`.includes(words) && (!citylimit || !city || district.includes(city.cityName)),
    )
    // A street is made up only when no known place matches and the city is known.
    const tips = found.length || !city ? found : houses(city, words)
    return context.json({ ...fine, tips: tips.slice(0, 10) })
  })
}
