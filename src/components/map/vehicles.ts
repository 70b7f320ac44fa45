/*
 * Paints vehicles onto a canvas sheet and tells which one lies at a touched place. `show` stores
 * the marks and flattens their positions, then has the base class redraw, which calls `paint` with
 * the current view. `paint` and `at` both read `flat`, where the mark at `index` has its x at `2 *
 * index` and its y right after, so the two lists must change together. Later marks lie above
 * earlier ones. The pictures of the vehicle are kept per module and shared by all instances.
 */
import L from 'leaflet'
import { flattenAll, type Mark } from './positions'
import { Sheet, type View } from './sheet'

/**
 * Headings are rounded to steps of 5 degrees, which limits how many pictures are made.
 */
const TURNS = 72
/** Vehicles closer than this to one above them don't show. */
const APART = 10
/**
 * How far from a vehicle's middle, in px, a touch still finds it.
 */
const REACH = 24

/**
 * The square the vehicle is designed in; also how far outside the sheet a vehicle's middle may lie
 * and still be painted.
 */
const SIDE = 44
/** Seen from further up, vehicles are smaller. */
const sideAt = (zoom: number) => SIDE * (zoom >= 12 ? 1 : zoom >= 10 ? 0.75 : 0.55)

/** The vehicle from above, once for each heading and size, in the screen's own pixels: to draw a picture as it is takes a
 *  fraction of the time that turning or shrinking it does. */
const pictures = new Map<number, HTMLCanvasElement>()
function pictureFor(dir: number, size: number): HTMLCanvasElement {
  // 358 degrees round to step 72, which wraps to 0. Adding a whole turn first lets negative
  // headings down to -360 work: -90 becomes 54.
  const turn = (Math.round((dir / 360) * TURNS) + TURNS) % TURNS
  // As `turn` stays below 72, no two pairs share a key: size 44 with turn 18 gives 3186.
  const key = size * TURNS + turn
  const known = pictures.get(key)
  if (known) return known
  const canvas = L.DomUtil.create('canvas')
  canvas.width = canvas.height = size
  const context = canvas.getContext('2d')!
  context.scale(size / SIDE, size / SIDE)
  // From here on the origin is the middle of the vehicle and its front points to negative y, so
  // turn 0 heads north.
  context.translate(SIDE / 2, SIDE / 2)
  context.rotate((turn / TURNS) * 2 * Math.PI)
  const box = (colour: string, x: number, y: number, width: number, height: number, radius: number) => {
    context.fillStyle = colour
    context.beginPath()
    context.roundRect(x, y, width, height, radius)
    context.fill()
  }
  context.shadowColor = 'rgba(0, 30, 80, 0.45)'
  context.shadowBlur = 5
  box('#fff', -8.5, -18, 17, 36, 4)
  // Only the white body casts a shadow; the parts on top of it must not.
  context.shadowBlur = 0
  box('#1677ff', -7, -16.5, 14, 10.5, 3.5)
  box('#bfe0ff', -5, -12, 10, 3.5, 1.2)
  box('#1677ff', -7, -5, 14, 21.5, 2)
  box('#4c98ff', -5, -3, 10, 17.5, 1)
  pictures.set(key, canvas)
  return canvas
}

/** Any number of vehicles on one canvas. */
export class Vehicles extends Sheet {
  private marks: readonly Mark[] = []
  private flat = new Float64Array()
  private from?: Float64Array
  private frame = 0
  /** whose label shows: all, or one's */
  private labelled?: Mark['id']

  constructor() {
    super((context, view) => this.paint(context, view), 0.15)
  }

  /** With `glide`, vehicles move to their new places within that time. */
  show(marks: readonly Mark[], labelled?: Mark['id'], glide = 0): void {
    // A glide still running would overwrite the new places with its next frame.
    cancelAnimationFrame(this.frame)
    // These are the places last shown, so a glide that is interrupted goes on from where the
    // vehicles stand.
    const before = this.flat
    // Old and new places are paired by index, which needs the same ids in the same order.
    // Otherwise the vehicles jump.
    const isSame = marks.length === this.marks.length && marks.every(({ id }, index) => id === this.marks[index]!.id)
    this.marks = marks
    this.labelled = labelled
    this.flat = flattenAll(marks)
    if (!glide || !isSame || !marks.length) return this.redraw()
    // The goal is kept aside because each step replaces `this.flat`.
    const [start, end] = [performance.now(), this.flat]
    this.from = before
    const step = (now: number) => {
      const share = Math.min(1, (now - start) / glide)
      this.flat = end.map((value, index) => this.from![index]! + (value - this.from![index]!) * share)
      this.redraw()
      if (share < 1) this.frame = requestAnimationFrame(step)
    }
    step(start)
  }

  private paint(context: CanvasRenderingContext2D, { world, left, top, width, height }: View) {
    const columns = Math.ceil((width + 2 * SIDE) / APART)
    // One byte for each cell of 10 px, with a border of `SIDE` around the sheet. With 47 columns,
    // a vehicle at x = 6, y = 16 falls into column 5 of row 6, cell 287.
    const taken = new Uint8Array(columns * Math.ceil((height + 2 * SIDE) / APART + 1))
    const seen: number[] = []
    const chosen = this.labelled === undefined ? -1 : this.marks.findIndex(({ id }) => id === this.labelled)
    // Starts one past the last mark to give the chosen one an extra turn. Of three marks with
    // number 1 chosen, the order is 1, 2, 0.
    for (let turn = this.marks.length; turn >= 0; turn--) {
      // The chosen one comes first: no other hides it.
      const index = turn === this.marks.length ? chosen : turn
      if (index < 0 || (index === chosen && index === turn)) continue
      const x = this.flat[2 * index]! * world - left
      const y = this.flat[2 * index + 1]! * world - top
      // Written as a negation so that a NaN coordinate is left out as well.
      if (!(x > -SIDE && x < width + SIDE && y > -SIDE && y < height + SIDE)) continue
      const cell = Math.floor((y + SIDE) / APART) * columns + Math.floor((x + SIDE) / APART)
      if (taken[cell]) continue
      taken[cell] = 1
      seen.push(index)
    }
    // `Sheet` has scaled the context to the screen's density. Pictures are drawn without that
    // scale, in the screen's own pixels: at zoom 10 and density 2 they are 66 wide.
    const before = context.getTransform()
    const density = before.a
    const size = Math.round(sideAt(Math.log2(world / 256)) * density)
    context.resetTransform()
    // Reverses the list in place: what was picked first is now painted last and lies on top, for
    // the labels below too.
    for (const index of seen.reverse()) {
      const x = (this.flat[2 * index]! * world - left) * density - size / 2
      const y = (this.flat[2 * index + 1]! * world - top) * density - size / 2
      context.drawImage(pictureFor(this.marks[index]!.dir ?? 0, size), Math.round(x), Math.round(y))
    }
    context.setTransform(before)
    // Labels get a pass of their own, after the pictures, so no vehicle covers one.
    for (const index of seen) {
      const mark = this.marks[index]!
      if (this.isNamed(mark))
        this.write(context, mark.label!, this.flat[2 * index]! * world - left, this.flat[2 * index + 1]! * world - top)
    }
  }

  private isNamed({ id, label }: Mark) {
    return !!label && (this.labelled === undefined || this.labelled === id)
  }

  private write(context: CanvasRenderingContext2D, text: string, x: number, y: number) {
    context.font = '500 13px sans-serif'
    context.textAlign = 'center'
    context.textBaseline = 'middle'
    const width = context.measureText(text).width + 18
    context.fillStyle = '#fff'
    context.strokeStyle = '#1677ff'
    context.beginPath()
    context.roundRect(x - width / 2, y - 51, width, 25, 6)
    context.fill()
    context.stroke()
    context.fillStyle = '#1677ff'
    context.fillText(text, x, y - 38)
  }

  /** The vehicle at a place of the screen, or the one whose label is there; the topmost first. */
  at(x: number, y: number): Mark | undefined {
    // Taken from the map as it is now, since it may have moved since the sheet was drawn.
    const origin = this._map.getPixelBounds().min!
    const { world } = this.view
    let [found, nearest]: [Mark | undefined, number] = [undefined, REACH]
    for (let index = this.marks.length - 1; index >= 0; index--) {
      const across = this.flat[2 * index]! * world - origin.x - x
      const down = this.flat[2 * index + 1]! * world - origin.y - y
      const mark = this.marks[index]!
      // `write` puts the label 26 to 51 px above the vehicle's middle, and this matches it. The
      // width isn't measured: 50 px to either side count.
      if (Math.abs(across) < 50 && down > 25 && down < 52 && this.isNamed(mark)) return mark
      const away = Math.hypot(across, down)
      if (away < nearest) [found, nearest] = [mark, away]
    }
    return found
  }
}
