import type { Server } from '../../routes.ts'

/** Carries the voice to a vehicle, in a frame of the app. This one asks for the microphone, and nobody is at the other end. */
const page = `<!doctype html><meta charset="utf-8"><title>对讲</title>
<script type="module">
const tell = (status, loading, msg) => parent.postMessage({ status, loading, msg }, '*')
tell(1, true, '正在连接...')
try {
  await navigator.mediaDevices.getUserMedia({ audio: true })
  setTimeout(tell, 1200, 1, false, '正在通话中...')
} catch (error) {
  const isRefused = error.name === 'NotAllowedError'
  tell(0, false, isRefused ? '请在系统设置中允许使用麦克风，再开启对讲' : '没有可用的麦克风')
}
</script>`

export default (server: Server): void => {
  server.get('/fleet/intercom.html', context => context.html(page))
}
