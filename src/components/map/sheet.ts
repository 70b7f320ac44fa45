import L from 'leaflet'

/** What a sheet shows of the world: its corner and its size in pixels, and how many pixels the world is wide. */
export interface View {
  world: number
  left: number
  top: number
  width: number
  height: number
}

/** A canvas over the map, larger than the screen, so that a small move needs no new drawing. */
export class Sheet extends L.Layer {
  view: View = { world: 0, left: 0, top: 0, width: 0, height: 0 }
  readonly canvas = L.DomUtil.create('canvas', 'leaflet-zoom-animated map-sheet')
  readonly context = this.canvas.getContext('2d')
  private corner = L.latLng(0, 0)
  private zoom = 0

  constructor(
    private readonly draw: (context: CanvasRenderingContext2D, view: View) => void,
    private readonly margin = 0.3,
  ) {
    super()
  }

  override onAdd(map: L.Map): this {
    map.getPane('overlayPane')!.append(this.canvas)
    this.redraw()
    return this
  }
  override onRemove(): this {
    this.canvas.remove()
    return this
  }
  override getEvents(): Record<string, L.LeafletEventHandlerFn> {
    return {
      viewreset: () => this.redraw(),
      zoomend: () => this.redraw(),
      resize: () => this.redraw(),
      move: () => this.follow(),
      zoom: () => this.stretch(this._map.getCenter(), this._map.getZoom()),
      zoomanim: event => this.stretch((event as L.ZoomAnimEvent).center, (event as L.ZoomAnimEvent).zoom),
    }
  }

  /** Draws anew once the screen shows what the sheet doesn't cover. */
  private follow() {
    if (this._map.getZoom() !== this.zoom) return
    const { min, max } = this._map.getPixelBounds()
    const { left, top, width, height } = this.view
    if (min!.x < left || min!.y < top || max!.x > left + width || max!.y > top + height) this.redraw()
  }

  /** While the zoom changes, what is drawn is stretched. */
  private stretch(center: L.LatLngExpression, zoom: number) {
    const map = this._map
    const origin = map
      .project(center, zoom)
      .subtract(map.getSize().divideBy(2))
      .add(L.DomUtil.getPosition(map.getPane('mapPane')!))
      .round()
    L.DomUtil.setTransform(
      this.canvas,
      map.project(this.corner, zoom).subtract(origin),
      map.getZoomScale(zoom, this.zoom),
    )
  }

  redraw(): void {
    const map = this._map as L.Map | undefined
    if (!map || !this.context) return
    const size = map.getSize()
    const edge = size.multiplyBy(this.margin).round()
    const { x: width, y: height } = size.add(edge.multiplyBy(2))
    const { x: left, y: top } = map.getPixelBounds().min!.subtract(edge)
    this.zoom = map.getZoom()
    this.corner = map.unproject([left, top], this.zoom)
    this.view = { world: 256 * 2 ** this.zoom, left, top, width, height }

    const density = Math.min(2, devicePixelRatio || 1)
    if (this.canvas.width !== width * density || this.canvas.height !== height * density) {
      Object.assign(this.canvas, { width: width * density, height: height * density })
      Object.assign(this.canvas.style, { width: `${width}px`, height: `${height}px` })
    }
    L.DomUtil.setTransform(this.canvas, map.containerPointToLayerPoint(edge.multiplyBy(-1)), 1)
    this.context.setTransform(density, 0, 0, density, 0, 0)
    this.context.clearRect(0, 0, width, height)
    this.draw(this.context, this.view)
  }
}
