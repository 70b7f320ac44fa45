import { onBeforeUnmount, reactive } from 'vue'
import type { VideoStream } from '@/components/media/streams'
import { onHide, onShow, textOf } from '@/runtime'
import type { Camera } from '../../api/video'
import type { VideoPlatform } from './platforms'
import { turns } from './turns'

/** in s; a live picture costs the vehicle's data plan */
const CLOSE_TIME = 180

/** The cameras of a device, live, while the page is in front. What nobody sees any more is stopped. */
export function useLive(imei: string, platform: VideoPlatform) {
  const live = reactive({
    videos: [] as VideoStream[],
    /** Opens a window again, or all when it was the list that failed. */
    reload: (index: number) => (cameras.length ? start([index]) : open()),
    /** A window has stopped by itself. */
    ended: (index: number) => stop([index]),
  })
  let cameras: Camera[] = []
  /** another one each time the page comes to the front or leaves it */
  let visit = 0
  /** what may be sending: the answer to a start can get lost */
  const sending = new Set<number>()
  const inTurn = turns(imei)

  async function open() {
    const mine = ++visit
    try {
      if (!cameras.length) {
        live.videos = [{ waits: '' }]
        cameras = await platform.cameras(imei)
        if (mine !== visit) return
        live.videos = cameras.length ? [] : [{ problem: '该设备没有摄像头' }]
      }
      void start(cameras.map((_, index) => index))
    } catch (error) {
      if (mine === visit) live.videos = [{ problem: textOf(error) }]
    }
  }

  function start(indexes: number[]) {
    const mine = visit
    const show = (index: number, video: VideoStream) => {
      if (mine === visit) live.videos[index] = { name: cameras[index]!.name, ...video }
    }
    for (const index of indexes) show(index, { waits: '' })
    return inTurn(async () => {
      if (mine !== visit) return
      const answers = platform.start(
        imei,
        indexes.map(index => cameras[index]!.channel),
      )
      await Promise.all(
        answers.map(async (answer, position) => {
          const index = indexes[position]!
          sending.add(index)
          try {
            show(index, { ...(await answer), isLive: true, closeTime: CLOSE_TIME })
          } catch (error) {
            show(index, { problem: textOf(error) })
          }
        }),
      )
    })
  }

  /** It waits for a start that is under way, so that one is stopped as well. */
  const stop = (indexes: number[]) =>
    inTurn(() =>
      Promise.all(
        indexes.map(async index => {
          if (sending.delete(index)) await platform.stop?.(imei, cameras[index]!.channel).catch(() => {})
        }),
      ),
    )

  onShow(open)
  const leave = () => {
    visit++
    live.videos = cameras.map(({ name }) => ({ name, waits: '' }))
    void stop(cameras.map((_, index) => index))
  }
  onHide(leave)
  onBeforeUnmount(leave)
  return live
}
