import { flattenAll, type Line, type Position } from './positions'
import { Sheet, type View } from './sheet'

const WIDTH = 8
const AHEAD = '#2288ff'
const PASSED = '#aaff55'
const ARROWS = 70
/** An arrow comes this far behind the end: the line's next piece would cover it. */
const BEHIND = 10

/** A line of many thousand points. While a vehicle travels along it, only what is new is drawn. */
export class Track extends Sheet {
  private flat = new Float64Array()
  /** how long the line is up to each point, on a world that is 1 wide */
  private lengths = new Float64Array()
  private end = -1
  private isWhole = false
  /** further lines, which nothing travels along */
  private beside: { flat: Float64Array; color: string; width: number }[] = []

  constructor() {
    super((context, view) => {
      this.paintBeside(context, view)
      if (this.isWhole) this.paint(context, view, 0, this.lengths.length - 1, AHEAD)
      this.paint(context, view, 0, this.end)
    }, 0.5)
  }

  /** Draws the line up to its point `end`; `isWhole`: all of it, and up to there in another colour. */
  show(line: readonly Position[], end = line.length - 1, isWhole = false): void {
    this.isWhole = isWhole
    this.flat = flattenAll(line)
    this.lengths = new Float64Array(line.length)
    for (let index = 1; index < line.length; index++)
      this.lengths[index] =
        this.lengths[index - 1]! +
        Math.hypot(
          this.flat[2 * index]! - this.flat[2 * index - 2]!,
          this.flat[2 * index + 1]! - this.flat[2 * index - 1]!,
        )
    this.end = end
    this.redraw()
  }

  showBeside(lines: readonly Line[]): void {
    this.beside = lines.map(({ points, color = '#1677ff', width = 5 }) => ({ flat: flattenAll(points), color, width }))
    this.redraw()
  }

  /** The vehicle has come to this point of the same line, or with a fraction to a place between two. */
  travel(end: number): void {
    const from = this.end
    this.end = Math.min(end, this.lengths.length - 1)
    if (from < 0 || this.end < from || !this.context) this.redraw()
    else if (this.end > from) this.paint(this.context, this.view, from, this.end)
  }

  private paintBeside(context: CanvasRenderingContext2D, { world, left, top }: View) {
    context.lineJoin = context.lineCap = 'round'
    for (const { flat, color, width } of this.beside) {
      context.strokeStyle = color
      context.lineWidth = width
      context.beginPath()
      let [x, y] = [Infinity, Infinity]
      for (let at = 0; at < flat.length; at += 2) {
        const [nextX, nextY] = [flat[at]! * world - left, flat[at + 1]! * world - top]
        // points of less than two pixels add nothing
        if (at < flat.length - 2 && Math.abs(nextX - x) < 2 && Math.abs(nextY - y) < 2) continue
        ;[x, y] = [nextX, nextY]
        context.lineTo(x, y)
      }
      context.stroke()
    }
  }

  private paint(
    context: CanvasRenderingContext2D,
    { world, left, top, width, height }: View,
    from: number,
    to: number,
    colour = this.isWhole ? PASSED : AHEAD,
  ) {
    if (to <= from) return
    const between = (values: Float64Array, stride: number, offset: number, at: number) => {
      const whole = Math.floor(at)
      const value = values[stride * whole + offset]!
      return at === whole ? value : value + (values[stride * (whole + 1) + offset]! - value) * (at - whole)
    }
    const point = (at: number): [number, number] => [
      between(this.flat, 2, 0, at) * world - left,
      between(this.flat, 2, 1, at) * world - top,
    ]
    const isAway = (a: number, b: number, most: number) =>
      (a < -WIDTH && b < -WIDTH) || (a > most + WIDTH && b > most + WIDTH)
    const arrows: [x: number, y: number, turn: number][] = []
    context.strokeStyle = colour
    context.lineWidth = WIDTH
    context.lineJoin = context.lineCap = 'round'
    context.beginPath()
    let [x, y] = point(from)
    let isDown = false
    let last = from
    for (let next = Math.floor(from) + 1; last < to; next++) {
      const index = Math.min(next, to)
      const [nextX, nextY] = point(index)
      // points of less than two pixels add nothing
      if (index < to && Math.abs(nextX - x) < 2 && Math.abs(nextY - y) < 2) continue
      if (isAway(x, nextX, width) || isAway(y, nextY, height)) isDown = false
      else {
        if (!isDown) context.moveTo(x, y)
        context.lineTo(nextX, nextY)
        isDown = true
        const passed = (at: number) => Math.floor((between(this.lengths, 1, 0, at) * world - BEHIND) / ARROWS)
        if (passed(index) > passed(last)) {
          const turn = Math.atan2(nextY - y, nextX - x)
          arrows.push([nextX - BEHIND * Math.cos(turn), nextY - BEHIND * Math.sin(turn), turn])
        }
      }
      ;[x, y, last] = [nextX, nextY, index]
    }
    context.stroke()
    context.strokeStyle = '#fff'
    context.lineWidth = 1.6
    context.beginPath()
    for (const [tipX, tipY, turn] of arrows)
      for (const side of [-1, 1]) {
        const wing = turn + Math.PI + side * 0.75
        context.moveTo(tipX, tipY)
        context.lineTo(tipX + 4 * Math.cos(wing), tipY + 4 * Math.sin(wing))
      }
    context.stroke()
  }
}
