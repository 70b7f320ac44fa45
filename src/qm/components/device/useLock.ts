import { awaitAnswer } from '@/components/form/lostReply'
import { useAction } from '@/components/form/useSubmit'
import { ask, report, toast, usePage, withLoading } from '@/runtime'
import { fuelCommands } from '../../api/deviceCodes'
import { devices, type TboxDeviceState } from '../../api/devices'

/** Without an `id` the backend finds the device by its number. */
type Target = Pick<TboxDeviceState, 'imei' | 'carNumber'> & {
  id?: number
  /** how the question names it; by its plate when left out */
  name?: string
}

/**
 * Cuts a vehicle's power, or gives it back: after a question, once, and only for the vehicle that the question names. It
 * stays busy until `settled` has looked how the vehicle stands now.
 */
export function useLock(settled: () => unknown) {
  const { after } = usePage()
  /** what went out without an answer */
  const lost = new Set<string>()
  const soon = (ms: number) => new Promise<void>(resolve => after(ms, resolve))

  return useAction(async ({ id, imei, carNumber = '', name: named }: Target, command: keyof typeof fuelCommands) => {
    const { name, cmd } = fuelCommands[command]
    const order = `${imei} ${cmd}`
    const again = lost.has(order) ? '上次下发时网络中断，指令可能已经送达。' : ''
    const which = named ?? (carNumber ? `车辆 ${carNumber}` : `设备 ${imei}`)
    if (!(await ask(again + which, { title: `确定进行${name}操作`, confirmText: name }))) return
    const answers = { lost: false }
    try {
      const device = id ? { id, deviceNum: imei } : { imei }
      const sent = { ...device, msgId: 33029, seq: 10, timeout: 5, carNumber, param: { cmd } } as const
      const sending = () => withLoading(devices.tboxDeviceSetCommand(sent), { mask: true, text: '下发指令中...' })
      toast((await awaitAnswer(answers, sending)).message)
      lost.delete(order)
    } catch (error) {
      report(error)
      if (!answers.lost) return
      lost.add(order)
      await soon(2000) // it says that the command may have arrived, and shall be read
    }
    await soon(1500)
    await settled()
  })
}
