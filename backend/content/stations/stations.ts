/*
 * Answers the reading calls about stations, services and claim records, and serves their pictures.
 * Handlers take rows from the collections, filter and order them, cut a page and let the helpers
 * from tell.ts shape the reply; none of them changes a row. The station lists and the lists of
 * where an item is offered leave closed stations out, while a lookup of one by id still gets a
 * bare answer.
 */
import type { ClaimableItem, MyServiceItems, StationGift } from '$ajax/HPostHouse'
import { isOnEarth } from '../../../src/utils/geo.ts'
import { scene } from '../../pictures/scenes.ts'
import { banner } from '../../pictures/signs.ts'
import { sendDrawing } from '../../pictures/svg.ts'
import { code, ok, refuse } from '../../replies.ts'
import { content } from '../../routes.ts'
import type { World } from '../../world.ts'
import * as books from './rows.ts'
import type { Station } from './rows.ts'
import { servicePictures, services } from './services.ts'
import {
  claimedToday,
  claimRow,
  claimsOf,
  commentRow,
  face,
  list,
  mean,
  ofItem,
  serviceOf,
  stationOf,
  stationRow,
} from './tell.ts'

/** Phones that don't know where they are leave their position out. */
const isPlace = (latitude: unknown, longitude: unknown) => isOnEarth(Number(latitude || 0), Number(longitude || 0))
const nowhere = refuse('位置不正确')

const openStations = ({ rows }: World) => rows(books.stations).filter(({ closed }) => !closed)

export default content(({ get, post }) => {
  // The keys are the coverImg paths of the services, so a new service gets its route without a
  // change here.
  for (const [path, drawn] of Object.entries(servicePictures)) get(path, () => sendDrawing(drawn))
  get('/main_image/driverStation/share-img.png', () => sendDrawing(banner('Brisel驿站', '免费服务，司机专享', '31')))
  get('/main_image/driverStation/joinIn/joinInBanner3.png', () => sendDrawing(scene('shop', 'join')))

  /* ── stations ── */
  get('/api/HPostHouse/GetHPostHouseList', world => {
    const { Name, Longitude, Latitude } = world.query
    if (!isPlace(Latitude, Longitude)) return nowhere
    const found = openStations(world).filter(({ name }) => name.includes(Name!.trim()))
    // Sorting comes before paging, so the first page holds the nearest stations; only those on the
    // page are then made into rows.
    return list(world.page(nearest(found, Number(Latitude), Number(Longitude))).map(each => stationRow(world, each)))
  })
  post<{ longitude?: number; latitude?: number; reNum?: string; score?: string }>(
    '/api/HPostHouse/GetHPostHouseList2',
    world => {
      const { latitude, longitude, reNum, score } = world.body
      if (!isPlace(latitude, longitude)) return nowhere
      // Here all stations become rows before paging, because the sorts below read reNum and score,
      // which are on the row and not on the station.
      const all = nearest(openStations(world), Number(latitude), Number(longitude)).map(each => stationRow(world, each))
      // Sorting is stable, so the later sort weighs more: with both switches on, score leads,
      // reNum settles ties and distance settles the rest. The switches are the text 'true', not a
      // boolean.
      if (reNum === 'true') all.sort((a, b) => b.reNum! - a.reNum!)
      // A score of null counts as 0, which puts stations without comments behind those with a
      // positive score.
      if (score === 'true') all.sort((a, b) => Number(b.score) - Number(a.score))
      const offered = (id: number) => world.rows(books.offerings).filter(({ postHouseId }) => postHouseId === id)
      return list(world.page(all).map(each => ({ ...each, serviceItem: offered(each.id).map(serviceOf).map(face) })))
    },
  )
  get('/api/HPostHouse/GetHPostHouseByIdAsyn', world => {
    const station = world.find(books.stations, world.query.Id)
    if (!station) return refuse('驿站不存在')
    // what is left of one that has closed
    if (station.closed) return ok({ detail: { id: station.id, name: '' }, hMyService: null, hEvaluatlist: null })
    // Fits offerings and comments alike, as both carry postHouseId.
    const here = ({ postHouseId }: { postHouseId: number }) => postHouseId === station.id
    return ok({
      detail: stationRow(world, station),
      hMyService: world
        .rows(books.offerings)
        .filter(here)
        .map((each): StationGift => ({
          ...face(serviceOf(each)),
          serviceItemsId: each.serviceItemsId,
          frameTime: each.frameTime,
        })),
      hEvaluatlist: world
        .rows(books.comments)
        .filter(here)
        .map(each => commentRow(world, each)),
    })
  })
  get('/api/HPostHouse/ServiceItemsLoad', world => {
    const station = world.find(books.stations, world.query.PostHouseId)
    if (!station) return code.refuse('驿站不存在')
    return code.ok(
      world
        .rows(books.offerings)
        .filter(({ postHouseId }) => postHouseId === station.id)
        .map((each): ClaimableItem => {
          // The surplus uses the same count that a claim is checked against, so what shows 0 is
          // also refused: number 4 with four claims leaves 0.
          const { id, number, validityType, validityStartTime, validityEndTime } = each
          return {
            myServiceItemsId: id,
            serviceItemsName: serviceOf(each).name,
            surplus: number - claimsOf(world, each).length,
            receiveCount: claimedToday(world, each, world.user),
            validityType,
            validityStartTime,
            validityEndTime,
          }
        }),
    )
  })

  /* ── items ── */
  const offeredAt = (world: World, id: string | undefined) =>
    world.rows(books.offerings).filter(each => ofItem(id)(each) && !stationOf(world, each).closed)

  get('/api/HPostHouse/GetServiceItemsList', () => ok(services.map(({ id, ...item }) => ({ id, ...face(item) }))))
  get('/api/HPostHouse/GetHServiceItemsByIdAsyn', world => {
    const { Id } = world.query
    // The id arrives as text. A missing one becomes NaN, which equals no id, and ends in the
    // refusal below.
    const item = services.find(({ id }) => id === Number(Id))
    if (!item) return refuse('服务项目不存在')
    // Kept whole because the mean is taken over all of an item's comments, while the reply lists
    // only the first 100.
    const said = world.rows(books.comments).filter(ofItem(Id))
    return ok({
      detail: { ...face(item), score: mean(said) },
      hMyService: offeredAt(world, Id).map(each => stationRow(world, stationOf(world, each))),
      hEvaluatlist: said.slice(0, 100).map(each => commentRow(world, each)),
    })
  })
  get('/api/HPostHouse/GetXZPostHouseList', world =>
    list(
      world.page(offeredAt(world, world.query.ServiceItemsId)).map((each): MyServiceItems => {
        const { name, address } = stationOf(world, each)
        // Each row is an offering, not a station: `id` is what a claim has to name, and
        // postHouseId is the station.
        const { id, postHouseId, number } = each
        return { id, postHouseId, number, lqNumber: claimsOf(world, each).length, name, address1: address, type: 1 }
      }),
    ),
  )
  /** by the item, whatever the parameter says */
  get('/api/HPostHouse/GetHReceivingRecordList', world =>
    list(
      world
        .page(world.rows(books.claims).filter(ofItem(world.query.MyServiceItemsId)))
        .map(each => claimRow(world, each)),
    ),
  )
})

/** Stations by how far they are from a place; as they come without one. */
function nearest(all: Station[], latitude: number, longitude: number): Station[] {
  // A coordinate of 0 counts as no position. Both ways out give a new array, so a caller may sort
  // the result without touching the one it passed in.
  if (!latitude || !longitude) return [...all]
  const far = (station: Station) => {
    // A first value of 0 gives way to the second pair. A station with neither ranks at Infinity,
    // behind all that have a place.
    const north = Number(station.latitude) || Number(station.latitude2)
    const east = Number(station.longitude) || Number(station.longitude2)
    // Squares rank as the distances do, so no root is taken. Degrees east are weighted by 0.9,
    // being shorter than degrees north away from the equator: 0.1 north counts 0.01, 0.1 east
    // 0.0081.
    return north ? (north - latitude) ** 2 + ((east - longitude) * 0.9) ** 2 : Infinity
  }
  // Infinity less Infinity is NaN; the 0 in its stead makes two unplaced stations equal, and they
  // keep their order.
  return all.toSorted((a, b) => far(a) - far(b) || 0)
}
