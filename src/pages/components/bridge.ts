import type { ShallowRef } from 'vue'
import { Failure, onFrameMessage, scanCode, showModal, type Aside } from '@/runtime'
import { settings } from '@/settings'
import { getLocation } from '@/store/location'

/** What can't be read is typed; who has refused the camera has been told. */
async function readCode(): Promise<string | undefined> {
  try {
    return await scanCode({ instead: '手动输入' })
  } catch (error) {
    if (!(error instanceof Failure)) return undefined
    const { confirm, value } = await showModal({ title: '扫码', content: error.message, placeholder: '二维码内容' })
    return confirm ? value : undefined
  }
}

/** What a partner's page may ask of the app. */
const actions: Record<string, (aside: Aside) => Promise<unknown>> = {
  getLocation: () => getLocation(),
  scanCode: aside => aside(readCode),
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
 * Answers a partner's page that has sent `{ action, data }`. The answer has the same form; the page hands its `data` to its
 * function of the action's name. Only https pages of the hosts in the settings are heard.
 */
export async function hearPage(
  origin: string,
  message: unknown,
  aside: Aside = ask => ask(),
): Promise<Message | undefined> {
  if (!settings.bridgeHosts.some(host => origin === `https://${host}`)) return undefined
  const { action = '' } = read(message)
  return Object.hasOwn(actions, action) ? { action, data: await actions[action]!(aside) } : undefined
}

export function useBridge(frame: Readonly<ShallowRef<HTMLIFrameElement | null>>): void {
  onFrameMessage(frame, async ({ origin, data, answer }) => {
    const reply = await hearPage(origin, data)
    if (reply) answer(reply)
  })
}
