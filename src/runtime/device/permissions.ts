import { defineAsyncComponent } from 'vue'
import { hush } from '../errors'
import { openLayer } from '../feedback'
import { device } from './device'
import type { PermissionKind } from './types'

const PermissionNote = defineAsyncComponent(() => import('./PermissionNote.vue'))

const PICTURES = { title: '相机和照片权限说明', text: '用于拍摄或从相册中选择照片或视频进行上传' }
const reasons: Record<PermissionKind, { title: string; text: string }> = {
  location: { title: '位置权限说明', text: '我们需要获取您的定位权限，基于位置推荐和筛选服务' },
  camera: PICTURES,
  photoLibrary: PICTURES,
  call: { title: '电话权限', text: '快速拨打电话' },
}

/** The iPhone asks with texts of its own and lets its album and dialler be used without a right. */
const isIPhone = () => /iPhone|iPad/.test(navigator.userAgent)

/**
 * Asks for a right of the phone, and says what for while the system waits for the user's answer. Refused: false for
 * positions; for all others the user is told, and the caller's action ends here.
 */
export async function requestPermissions(kind: PermissionKind, text = ''): Promise<boolean> {
  if (kind === 'call' && isIPhone()) return true
  const reason = reasons[kind]
  let note: { close(): void } | undefined
  const explain = () => (note = openLayer(PermissionNote, { ...reason, text: text || reason.text }))
  const timer = isIPhone() ? undefined : setTimeout(explain, 150)
  let granted
  try {
    granted = await device.permission(kind)
  } catch {
    return false
  } finally {
    clearTimeout(timer)
    note?.close()
  }
  if (granted || kind === 'location') return granted
  if (!note) {
    const refusal = openLayer(PermissionNote, { title: reason.title, text: '需要手动开启权限' })
    setTimeout(refusal.close, 2000)
  }
  if (isIPhone()) return false
  throw hush(new Error(`no permission: ${kind}`))
}
