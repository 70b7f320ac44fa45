import { awaitAnswer } from '@/components/form/lostReply'
import { useAction } from '@/components/form/useSubmit'
import { ask, report, toast, usePage, withLoading } from '@/runtime'
import { fuelCommands } from '../../api/deviceCodes'
import { devices, type TboxDeviceState } from '../../api/devices'

type Target = Pick<TboxDeviceState, 'id' | 'imei' | 'carNumber'>

/**
 * Cuts a vehicle's power, or gives it back: after a question, once, and only for the vehicle that the question names. It
 * stays busy until `settled` has looked how the vehicle stands now.
 */
export function useLock(settled: () => unknown) {
  const { after } = usePage()
  const answers = { lost: false }
  let last: number | undefined
  const soon = (ms: number) => new Promise<void>(resolve => after(ms, resolve))

  return useAction(async ({ id, imei, carNumber = '' }: Target, command: keyof typeof fuelCommands) => {
    const { name, cmd } = fuelCommands[command]
    const again = answers.lost && last === cmd ? '上次下发时网络中断，指令可能已经送达。' : ''
    const which = carNumber ? `车辆 ${carNumber}` : `设备 ${imei}`
    if (!(await ask(again + which, { title: `确定进行${name}操作`, confirmText: name }))) return
    last = cmd
    try {
      const order = { id, msgId: 33029, seq: 10, timeout: 5, carNumber, deviceNum: imei, param: { cmd } } as const
      const sending = () => withLoading(devices.tboxDeviceSetCommand(order), { mask: true, text: '下发指令中...' })
      toast((await awaitAnswer(answers, sending)).message)
    } catch (error) {
      report(error)
      if (!answers.lost) return
      await soon(2000) // it says that the command may have arrived, and shall be read
    }
    await soon(1500)
    await settled()
  })
}
