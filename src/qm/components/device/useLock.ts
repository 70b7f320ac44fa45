import { awaitAnswer, useLook } from '@/components/form/lostReply'
import { useAction } from '@/components/form/useSubmit'
import { ask, report, toast, usePage, withLoading } from '@/runtime'
import { fuelCommands, MOVING, stateOf } from '../../api/deviceCodes'
import { devices, type TboxDeviceState } from '../../api/devices'

/** Without an `id` the backend finds the device by its number. */
type Target = Pick<TboxDeviceState, 'imei' | 'carNumber'> & {
  id?: number
  /** how the question names it; by its plate when left out */
  name?: string
  /** km/h; looked up when left out */
  speed?: number
}

async function speedOf({ imei, carNumber = '' }: Target): Promise<number> {
  const asked = { pageIndex: 1, pageSize: 10, deviceRunStatus: 0, carNumber, offlineSort: 0 } as const
  const { data } = await devices.tboxDeviceList(asked, { quiet: true })
  const device = data.data?.find(one => one.imei === imei)
  return device && stateOf(device, Date.now()).state === MOVING ? Number(device.speed) : 0
}

/**
 * Cuts a vehicle's power, or gives it back: after a question, once, and only for the vehicle that the question names. It
 * stays busy until `settled` has looked how the vehicle stands now.
 */
export function useLock(settled: () => unknown) {
  const { after } = usePage()
  const inTime = useLook()
  /** what went out without an answer */
  const lost = new Map<string, number>()
  const soon = (ms: number) => new Promise<void>(resolve => after(ms, resolve))

  return useAction(async (target: Target, command: keyof typeof fuelCommands) => {
    const { id, imei, carNumber = '', name: named } = target
    const { name, cmd } = fuelCommands[command]
    const danger = command === 'lock'
    const again = lost.get(imei) === cmd ? '上次下发时网络中断，指令可能已经送达。' : ''
    const which = named ?? (carNumber ? `车辆 ${carNumber}` : `设备 ${imei}`)
    const speed = danger && (target.speed ?? (await withLoading(inTime(() => speedOf(target)))))
    const question = speed ? `${again}${which}\n正在行驶 ${speed}km/h` : again + which
    if (!(await ask(question, { title: `确定进行${name}操作`, confirmText: name, danger }))) return
    const answers = { lost: false }
    try {
      const device = id ? { id, deviceNum: imei } : { imei }
      const sent = { ...device, msgId: 33029, seq: 10, timeout: 5, carNumber, param: { cmd } } as const
      const sending = () => withLoading(devices.tboxDeviceSetCommand(sent), { mask: true, text: '下发指令中...' })
      toast((await awaitAnswer(answers, sending)).message)
      lost.delete(imei)
    } catch (error) {
      report(error)
      if (!answers.lost) return
      lost.set(imei, cmd)
      await soon(2000) // it says that the command may have arrived, and shall be read
    }
    await soon(1500)
    await settled()
  })
}
