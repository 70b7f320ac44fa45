import type { ShallowRef } from 'vue'
import { Failure, onFrameMessage, scanCode, showModal } from '@/runtime'
import { settings } from '@/settings'
import { getLocation } from '@/store/location'

/** What can't be read is typed; who has refused the camera has been told. */
async function readCode(): Promise<string | undefined> {
  try {
    return await scanCode()
  } catch (error) {
    if (!(error instanceof Failure)) return undefined
    const { confirm, value } = await showModal({ title: '扫码', content: error.message, placeholder: '二维码内容' })
    return confirm ? value : undefined
  }
}

/** What a partner's page may ask of the app. */
const actions: Record<string, () => Promise<unknown>> = {
  getLocation: () => getLocation(),
  scanCode: readCode,
}

interface Message {
  action?: string
  data?: unknown
}

function read(data: unknown): Message {
  if (typeof data !== 'string') return (data ?? {}) as Message
  try {
    return (JSON.parse(data) ?? {}) as Message
  } catch {
    return {}
  }
}

/**
 * Answers the messages `{ action, data }` of the page in the frame. The answer has the same form; the page hands its
 * `data` to its function of the action's name. Only https pages of the hosts in the settings are heard.
 */
export function useBridge(frame: Readonly<ShallowRef<HTMLIFrameElement | null>>): void {
  onFrameMessage(frame, async ({ origin, data, answer }) => {
    if (!settings.bridgeHosts.some(host => origin === `https://${host}`)) return
    const { action = '' } = read(data)
    if (!Object.hasOwn(actions, action)) return
    answer({ action, data: await actions[action]!() })
  })
}
