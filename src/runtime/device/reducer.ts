import { shrink } from './shrink'

/* A worker: photos are made small here while the page goes on. Each comes with the port for its answer. */
const canDraw = !!new OffscreenCanvas(1, 1).getContext('2d')

addEventListener('message', async ({ data, ports }: MessageEvent<Blob>) =>
  ports[0]!.postMessage(canDraw ? await shrink(data).catch(() => null) : null),
)
