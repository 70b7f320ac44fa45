/** A piece of picture or sound in an FLV file. */
interface Tag {
  type: number
  /** when it is due, in ms */
  time: number
  /** says how the others are to be read; stands at the beginning only */
  isHead: boolean
  bytes: Uint8Array
}
const AUDIO = 8
const VIDEO = 9

function tagsOf(file: Uint8Array): Tag[] {
  const view = new DataView(file.buffer, file.byteOffset, file.byteLength)
  const tags: Tag[] = []
  for (let at = 13; at + 11 <= file.length;) {
    const size = view.getUint32(at) & 0xffffff
    const type = file[at]!
    const time = (view.getUint32(at + 4) >>> 8) | (file[at + 7]! << 24)
    const isHead = (type !== AUDIO && type !== VIDEO) || file[at + 12] === 0
    const isEnd = type === VIDEO && file[at + 12] === 2
    if (!isEnd) tags.push({ type, time, isHead, bytes: file.subarray(at, at + 15 + size) })
    at += 15 + size
  }
  return tags
}

function at(time: number, { bytes }: Tag): Uint8Array {
  const moved = new Uint8Array(bytes)
  moved.set([(time >> 16) & 255, (time >> 8) & 255, time & 255, (time >> 24) & 255], 4)
  return moved
}

const LEAD = 1500
const STEP = 200

/**
 * Sends a short clip again and again as one long video, at the pace of a camera. `goes` is asked all the while; `left` is
 * told when it is over, whoever has ended it.
 */
export function repeat(
  file: Uint8Array,
  { only, lasts = Infinity, goes, left }: { only?: 'audio' | 'video'; lasts?: number; goes(): boolean; left(): void },
): ReadableStream<Uint8Array> {
  const all = tagsOf(file)
  const tags = all.filter(({ type }) => !only || type === (only === 'audio' ? AUDIO : VIDEO))
  const frames = all.filter(({ type, isHead }) => type === VIDEO && !isHead)
  const first = frames[0]!.time
  const length = frames.at(-1)!.time + frames[1]!.time - first - first
  const heads = tags.filter(({ isHead }) => isHead)
  const pieces = tags.filter(({ type, isHead, time }) => !isHead && (type === VIDEO || time < length))
  const began = performance.now() // somebody may set the clock meanwhile
  let next = 0
  let isOver = false
  const end = () => {
    if (!isOver) left()
    isOver = true
  }

  return new ReadableStream<Uint8Array>({
    start(controller) {
      const kinds = only === 'audio' ? 4 : only === 'video' ? 1 : 5
      controller.enqueue(new Uint8Array([0x46, 0x4c, 0x56, 1, kinds, 0, 0, 0, 9, 0, 0, 0, 0]))
      for (const head of heads) controller.enqueue(at(0, head))
    },
    async pull(controller) {
      const timeOf = (index: number) => pieces[index % pieces.length]!.time + Math.floor(index / pieces.length) * length
      const early = () => timeOf(next) - (performance.now() - began) - LEAD
      if (early() > 0) await new Promise(resolve => setTimeout(resolve, early() + STEP))
      if (isOver) return
      if (!goes() || timeOf(next) >= lasts) {
        end()
        return controller.close()
      }
      do {
        controller.enqueue(at(timeOf(next), pieces[next % pieces.length]!))
        next++
      } while (early() <= 0 && timeOf(next) < lasts)
    },
    cancel: end,
  })
}
