import { computed, onBeforeUnmount, reactive } from 'vue'
import { minutesOn } from '@/components/media/clips'
import type { VideoStream } from '@/components/media/streams'
import { Failure, onHide, onShow, textOf, usePage } from '@/runtime'
import { format, formatDate, parseDate } from '@/utils/dates'
import type { Camera } from '../../api/video'
import type { Playing, Recording, VideoPlatform } from './platforms'
import { turns } from './turns'

const BEAT = 25_000
const TRIES = 30
const NOTHING = '无可回放的数据'

/** What a device's cameras have recorded on a day, and one of these recordings, which plays while the page is in front. */
export function useReplay(imei: string, platform: VideoPlatform) {
  const { after, every } = usePage()
  const replay = reactive({
    date: formatDate(new Date()),
    /** the midnight with which it begins, in ms */
    day: computed((): number => parseDate(replay.date)!.getTime()),
    cameras: [] as Camera[],
    camera: undefined as Camera | undefined,
    recordings: [] as Recording[],
    /** the recording that plays, or did last */
    chosen: undefined as Recording | undefined,
    video: {} as VideoStream,
    look: (wish: { date?: string; camera?: Camera }) => {
      Object.assign(replay, wish)
      return search()
    },
    play,
    /** Does again what has failed or ended. */
    reload: () => last(),
    /** The recording is over, or was lost. */
    ended() {
      isActive = false
      void stop()
    },
  })

  const inTurn = turns(imei)
  let playing: (Playing & { heart?: () => void }) | undefined
  /** another one with each choice: what comes late belongs to an earlier one */
  let turn = 0
  let last: () => Promise<void> = begin
  let isActive = true

  /** Begins something in place of whatever was under way. */
  async function attempt(action: () => Promise<void>, run: (isStale: () => boolean) => Promise<unknown>) {
    const mine = ++turn
    const isStale = () => mine !== turn
    last = action
    isActive = true
    try {
      await run(isStale)
    } catch (error) {
      if (isStale()) return
      isActive = false
      replay.video = { problem: textOf(error) }
    }
  }

  function begin(): Promise<void> {
    replay.video = { waits: '' }
    return attempt(begin, async isStale => {
      const cameras = await platform.cameras(imei)
      if (isStale()) return
      if (!cameras.length) throw new Failure('该设备没有摄像头')
      Object.assign(replay, { cameras, camera: cameras[0] })
      void search()
    })
  }

  function search(): Promise<void> {
    void stop()
    Object.assign(replay, { recordings: [], chosen: undefined, video: { waits: platform.waits } })
    return attempt(search, async isStale => {
      for (let tries = 1; tries <= TRIES; tries++) {
        const found = await platform.recordings(imei, replay.camera!.channel, replay.date)
        if (isStale()) return
        if (found && !found.length) break
        // It may still answer for a day that was asked for before.
        replay.recordings = found?.filter(one => minutesOn(replay.day, one)) ?? []
        if (replay.recordings[0]) return void play(replay.recordings[0])
        await new Promise(resolve => after(found ? 1500 : 2000, () => resolve(0)))
        if (isStale()) return
      }
      throw new Failure(NOTHING)
    })
  }

  function play(recording: Recording): Promise<void> {
    void stop()
    const name = [recording.from, recording.until].map(time => format(time, 'hh:mm')).join(' - ')
    Object.assign(replay, { chosen: recording, video: { name, waits: '' } })
    return attempt(
      () => play(recording),
      isStale =>
        inTurn(async () => {
          if (isStale()) return
          const started = await platform.play(imei, replay.camera!.channel, recording)
          // If the user has chosen anew or left by now, its stop is the next in turn.
          const beat = () => void started.beat?.().catch(() => {}) // the next one may get through
          playing = { ...started, heart: started.beat && every(BEAT, beat) }
          const closeTime = Math.round((recording.until - recording.from) / 1000) || 180
          if (!isStale()) replay.video = { name, liveUrl: started.liveUrl, closeTime }
        }),
    )
  }

  /** It waits for a start that is under way, so that one is stopped as well. */
  const stop = () =>
    inTurn(async () => {
      const before = playing
      playing = undefined
      before?.heart?.()
      await before?.stop().catch(() => {}) // without a heartbeat it ends all the same
    })

  onShow(() => isActive && last())
  const leave = () => {
    turn++
    if (isActive) replay.video = {}
    void stop()
  }
  onHide(leave)
  onBeforeUnmount(leave)
  return replay
}
