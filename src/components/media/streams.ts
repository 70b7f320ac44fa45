/** What a window of the `StreamPlayer` shows. */
export interface VideoStream {
  name?: string
  /** FLV; missing while it is being asked for */
  liveUrl?: string
  /** the sound, where it comes apart from the picture */
  audioUrl?: string
  isLive?: boolean
  /** after how many seconds it stops by itself */
  closeTime?: number
  /** what the user waits for */
  waits?: string
  /** why there is nothing to see */
  problem?: string
}

/** How a stream ended. `played` and `lost` can be opened again. */
export const endings = {
  played: '播放时间已到，自动停止',
  lost: '视频已中断',
  unsupported: '此手机不支持播放该视频',
} as const
export type Ending = keyof typeof endings

type Connect = (
  element: HTMLMediaElement,
  url: string,
  options: { isLive?: boolean; only?: 'audio' | 'video' },
  ended: (how: Ending) => void,
) => () => void

/** Fetches a stream into a media element until the answered function is called. Tests assign a way of their own. */
export const stream: { connect: Connect } = {
  connect(element, url, options, ended) {
    let isOver = false
    let stop = () => {}
    import('./flv').then(
      ({ play }) => {
        if (!isOver) stop = play(element, url, options, ended)
      },
      () => isOver || ended('lost'),
    )
    return () => {
      isOver = true
      stop()
    }
  },
}
