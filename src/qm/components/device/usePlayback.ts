import { reactive, ref, watch } from 'vue'
import { toast, usePage } from '@/runtime'

const SLOWEST = 0.25
const FASTEST = 8

export interface Playback {
  /** of the point that it has come to */
  index: number
  isPlaying: boolean
  /** 0.25 to 8 */
  speed: number
  /** how long a step takes, in ms */
  readonly wait: number
  play(): void
  pause(): void
  faster(): void
  slower(): void
  /** Goes on from there if it plays. Past the last point it ends. */
  seek(index: number): void
}

/** Steps through a number of points, from the first to the last, five a second at speed 1. */
export function usePlayback(count: () => number, { period = 200, ended = () => {} } = {}): Playback {
  const { every, after } = usePage()
  const last = () => Math.max(0, count() - 1)
  let stop = () => {}
  let stopEnd = () => {}

  function run() {
    stop()
    stop = every(playback.wait, () => {
      if (playback.index >= last()) return end()
      playback.index++
      arrive()
    })
  }
  /** At the last point it ends once the vehicle has got there. */
  function arrive() {
    stopEnd()
    if (playback.index >= last()) stopEnd = after(Math.min(100, playback.wait), end)
  }
  function end() {
    stopEnd()
    playback.pause()
    playback.speed = 1
    ended()
  }
  function change(speed: number) {
    playback.speed = Math.min(FASTEST, Math.max(SLOWEST, speed))
    toast(`播放速度${playback.speed}x`)
    if (playback.isPlaying) run()
  }

  const playback: Playback = reactive({
    index: 0,
    isPlaying: false,
    speed: 1,
    get wait(): number {
      return period / this.speed
    },
    play() {
      if (playback.index >= last()) playback.index = 0
      playback.isPlaying = true
      run()
    },
    pause() {
      playback.isPlaying = false
      stop()
    },
    faster: () => change(playback.speed * 2),
    slower: () => change(playback.speed / 2),
    seek(index: number) {
      playback.index = Math.min(index, last())
      if (index > last()) end()
      else arrive()
    },
  })
  return playback
}

/** Further than this it doesn't travel but is there at once. */
const JUMP = 3

/** Where something is that travels from point to point: 2.5 is half way from the third to the fourth. */
export function useTravel(playback: Playback) {
  const at = ref(0)
  let frame = 0
  watch(
    () => playback.index,
    to => {
      cancelAnimationFrame(frame)
      const [from, start] = [at.value, performance.now()]
      if (to < from || to - from > JUMP) return void (at.value = to)
      const step = (now: number) => {
        const share = Math.min(1, Math.max(0, (now - start) / playback.wait))
        at.value = from + (to - from) * share
        if (share < 1) frame = requestAnimationFrame(step)
      }
      frame = requestAnimationFrame(step)
    },
    { flush: 'sync' },
  )
  return at
}
