/*
 * Sets up a Leaflet map in the given element and returns the commands with which a page steers it;
 * what the user does comes back through `events`. The closures share a little state: whether a
 * first view is set, how many px at the lower end are covered, and whether a move is the page's
 * own. `go` sets the first view and puts the two canvas layers on the map. Until then `follow`
 * does nothing and `cover` just notes its number, while `fit` and `see` call `go` themselves. They
 * do so through `this`, so the commands have to be called on the returned object.
 */
import L from 'leaflet'
import 'leaflet/dist/leaflet.css'
import { settings } from '@/settings'
import type { Position } from './positions'
import { Track } from './track'
import { Vehicles } from './vehicles'

/* All that needs the map library. It is fetched with the first map. */

const toLatLng = ({ latitude, longitude }: Position): L.LatLngTuple => [latitude, longitude]
const toPosition = ({ lat, lng }: L.LatLng): Position => ({ latitude: lat, longitude: lng })

interface Events {
  tap: (position: Position) => void
  markTap: (id: number | string) => void
  /** The user has moved the map. */
  moved: () => void
  /** The map has come to rest, with this place in the middle of what shows of it. */
  settled: (position: Position) => void
  /** The user has dragged a corner of the polygon. */
  corner: (index: number, position: Position) => void
}

/** Tiles are there a little before the map gets to them. */
const EARLY = 128
/**
 * Leaflet keeps this method out of its public types, hence the cast. It is taken from the
 * prototype so that the override can call it with its own `this`.
 */
const { _getTiledPixelBounds: shownBy } = L.GridLayer.prototype as unknown as {
  _getTiledPixelBounds(this: L.GridLayer, center: L.LatLng): L.Bounds
}
class Tiles extends L.TileLayer {
  protected _getTiledPixelBounds(center: L.LatLng): L.Bounds {
    const { min, max } = shownBy.call(this, center)
    return L.bounds(min!.subtract([EARLY, EARLY]), max!.add([EARLY, EARLY]))
  }
}

export function createDrawing(element: HTMLElement, events: Events) {
  const map = L.map(element, {
    attributionControl: false,
    zoomControl: false,
    minZoom: 4,
    maxZoom: 19,
    worldCopyJump: false,
  })
  const tiles = (url: string) => new Tiles(url, { maxZoom: 19, keepBuffer: 3 })
  // Neither layer loads tiles until `ground` puts it on the map.
  const grounds = { plain: tiles(settings.mapTileUrl), satellite: tiles(settings.mapSatelliteUrl) }
  const track = new Track()
  const vehicles = new Vehicles()
  const own = L.marker([0, 0], { icon: L.divIcon({ className: 'map-own', iconSize: [18, 18] }), interactive: false })
  // The order counts: `ends` puts the first marker at the start of a line and the second at its
  // end.
  const ends = ['起', '终'].map(html =>
    L.marker([0, 0], { icon: L.divIcon({ className: 'map-end', html, iconSize: [28, 28] }), interactive: false }),
  )
  const pin = L.marker([0, 0], {
    icon: L.divIcon({ className: 'map-pin van-icon van-icon-location', iconSize: [40, 40], iconAnchor: [20, 38] }),
    interactive: false,
  })
  const shape = L.polygon([], { color: '#FF615F', weight: 2, dashArray: '6 6', fillOpacity: 0.2, interactive: false })
  let corners: L.Marker[] = []
  // With all these ways of closing switched off, the popup stays until `callout` is called without
  // a place.
  const popup = L.popup({
    closeButton: false,
    autoClose: false,
    closeOnClick: false,
    closeOnEscapeKey: false,
    autoPan: false,
    maxWidth: 300,
    className: 'map-callout',
    offset: [0, -18],
  })

  let isOurs = false
  let isZooming = false
  /** Moves that the page asks for are none of the user's. */
  function ours(move: () => void) {
    // The flag is up just while `move` runs, so a zoomstart fired within it isn't reported as the
    // user's.
    isOurs = true
    move()
    isOurs = false
  }
  // Needs no look at the flag: Leaflet fires dragstart for dragging by hand, not for `setView` or
  // `panBy`.
  map.on('dragstart', () => events.moved())
  map.on('zoomstart', () => {
    isZooming = true
    if (!isOurs) events.moved()
  })
  map.on('zoomend', () => void (isZooming = false))
  // Vehicles are painted on a canvas and have no elements to click, so they are looked up by
  // pixel. A click reports either a vehicle or a place.
  map.on('click', ({ latlng, containerPoint }) => {
    const mark = vehicles.at(containerPoint.x, containerPoint.y)
    if (mark) events.markTap(mark.id)
    else events.tap(toPosition(latlng))
  })

  let isPlaced = false
  // In px. On a map 800 high with 200 covered, the middle of what shows is at y = 300, not 400, so
  // views are centred on a point 100 px below the wanted place.
  let covered = 0
  let followedAt = 0
  /** What has to be in the middle of the map for this place to be in the middle of what shows of it. */
  const below = (place: L.LatLngTuple, zoom: number) =>
    covered ? map.unproject(map.project(place, zoom).add([0, covered / 2]), zoom) : L.latLng(place)
  const middle = () => {
    const { x, y } = map.getSize()
    return toPosition(map.containerPointToLatLng([x / 2, (y - covered) / 2]))
  }
  // Comes after the page's own moves too, unlike `moved`.
  map.on('moveend', () => events.settled(middle()))
  return {
    map,
    ground: (name: keyof typeof grounds) => {
      for (const each of Object.values(grounds)) each.remove()
      grounds[name].addTo(map)
    },
    go(to: Position, zoom = map.getZoom()) {
      ours(() =>
        map.setView(below(toLatLng(to), zoom), zoom, { animate: isPlaced && Math.abs(map.getZoom() - zoom) < 4 }),
      )
      // The track goes in first, so its canvas lies under that of the vehicles.
      if (!isPlaced) map.addLayer(track).addLayer(vehicles)
      isPlaced = true
    },
    /** A camera that follows what moves, a little behind it; `exactly` without. */
    follow(place: Position, exactly: boolean) {
      // The clock runs on even when the call returns early, and the cap keeps the first step after
      // a pause from being a leap.
      const passed = Math.min(100, performance.now() - followedAt)
      followedAt = performance.now()
      if (!isPlaced || isZooming) return
      const goal = map.latLngToContainerPoint(below(toLatLng(place), map.getZoom()))
      // The share grows with the time passed: about 16 % of the way after 16 ms, 67 % at the cap
      // of 100 ms. So the camera closes in equally fast at different frame rates.
      const share = exactly ? 1 : 1 - Math.exp(-passed / 90)
      const way = goal.subtract(map.getSize().divideBy(2)).multiplyBy(share).round()
      // An empty `panBy` would still fire moveend, and with it `settled`, on each call.
      if (way.x || way.y) ours(() => map.panBy(way, { animate: false }))
    },
    fit(positions: readonly Position[]) {
      if (!positions.length) return
      const [first, ...others] = positions
      const bounds = L.latLngBounds(toLatLng(first!), toLatLng(first!))
      for (const position of others) bounds.extend(toLatLng(position))
      if (!isPlaced) this.go(first!, 15)
      ours(() =>
        map.fitBounds(bounds, {
          paddingTopLeft: [36, 36],
          paddingBottomRight: [36, 36 + covered],
          maxZoom: bounds.getNorthEast().equals(bounds.getSouthWest()) ? 15 : 17, // one place shows where it lies
          animate: false,
        }),
      )
    },
    // Moves the map just as far as it takes to bring the place inside these edges. `below` is a
    // number of px here and hides the function of that name.
    see(place: Position, below: number) {
      if (!isPlaced) return this.go(place)
      const edges = { paddingTopLeft: L.point(48, 90), paddingBottomRight: L.point(48, 48 + below) }
      ours(() => map.panInside(toLatLng(place), edges))
    },
    /** So many px at the lower end lie under something else; what was in the middle before stays there. */
    cover(px: number) {
      // The visible middle shifts by half of what is newly covered: going from 0 to 200 px pans by
      // 100.
      const more = px - covered
      covered = px
      if (isPlaced && more) ours(() => map.panBy([0, more / 2], { duration: 0.3 }))
    },
    get isPlaced() {
      return isPlaced
    },
    middle,
    track,
    vehicles,
    own(position?: Position) {
      // `own` is the marker here, not this method, since a method's name is no variable inside it.
      // The same goes for `pin` and `ends`.
      if (position) own.setLatLng(toLatLng(position)).addTo(map)
      else own.remove()
    },
    pin(position?: Position) {
      if (position) pin.setLatLng(toLatLng(position)).addTo(map)
      else pin.remove()
    },
    ends(line: readonly Position[]) {
      ends.forEach((end, index) => {
        // Index 0 gives the first point and -1 the last. An empty line gives neither, which
        // removes both markers.
        const place = line.at(-index)
        if (place) end.setLatLng(toLatLng(place)).addTo(map)
        else end.remove()
      })
    },
    polygon(positions: readonly Position[], fixed = false) {
      if (!positions.length) shape.remove()
      else shape.setLatLngs(positions.map(toLatLng)).addTo(map)
      const shown = fixed ? [] : positions
      // Markers are made anew only when their number changes. One being dragged thus survives when
      // the page answers `corner` with the changed positions; just its place is set below.
      if (corners.length !== shown.length) {
        for (const corner of corners) corner.remove()
        corners = shown.map((position, index) =>
          L.marker(toLatLng(position), {
            draggable: true,
            icon: L.divIcon({ className: 'map-corner', iconSize: [24, 24] }),
          })
            .on('drag', ({ target }) => events.corner(index, toPosition((target as L.Marker).getLatLng())))
            .addTo(map),
        )
      }
      corners.forEach((corner, index) => corner.setLatLng(toLatLng(shown[index]!)))
    },
    callout(content: HTMLElement, at?: Position) {
      if (at) popup.setLatLng(toLatLng(at)).setContent(content).openOn(map)
      else popup.remove()
    },
    destroy: () => void map.remove(),
  }
}
export type Drawing = ReturnType<typeof createDrawing>
