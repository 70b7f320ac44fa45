import mpegts from 'mpegts.js'
import type { stream } from './streams'

mpegts.LoggingControl.enableAll = false

/** Plays an FLV stream, recorded or endless. */
export const play: typeof stream.connect = (element, url, { isLive, only }, ended) => {
  if (!mpegts.isSupported()) {
    ended('unsupported')
    return () => {}
  }
  const source = { type: 'flv', url, isLive: true, hasAudio: only !== 'video', hasVideo: only !== 'audio' }
  const player = mpegts.createPlayer(source, {
    // A recording comes at its own pace as well, but nobody minds being a little late.
    liveSync: isLive,
    liveSyncMaxLatency: 3,
    liveSyncTargetLatency: 1.5,
    autoCleanupSourceBuffer: true,
    autoCleanupMaxBackwardDuration: 30,
    autoCleanupMinBackwardDuration: 10,
  })
  player.on(mpegts.Events.ERROR, () => ended('lost'))
  player.attachMediaElement(element)
  player.load()
  return () => player.destroy()
}
