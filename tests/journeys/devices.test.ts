/*
 * Fits a device to a car by a photo of its code, then edits the stored device to take it out
 * again. The code is drawn here, so the number expected in the form is known. At the end the whole
 * row is compared with a copy from before the edit, which would show any change that wasn't asked
 * for.
 */
import qrcode from 'qrcode-generator'
import { expect } from 'vitest'
import { devices } from '../../backend/fleet/devices/register.ts'
import { journey } from '../journey.ts'

/** A photo of the code on a device. */
function photoOf(code: string) {
  // 0 lets the library pick the smallest size that holds the data; M is the middling level of
  // error correction.
  const drawn = qrcode(0, 'M')
  drawn.addData(code)
  drawn.make()
  const [, bytes = ''] = drawn.createDataURL(8, 32).split(',')
  return { name: 'code.gif', mimeType: 'image/gif', buffer: Buffer.from(bytes, 'base64') }
}

journey(
  'a device is fitted by a photo of its code, and taken out again',
  { as: 'fleet', at: 'qm/pages/tboxDevice/tboxDevice' },
  async phone => {
    const { page } = phone
    await phone.sees('未安装')
    await phone.tap('新增设备')
    await phone.tap('车牌号')
    await phone.isAt('qm/pages/carinfo/searchCarinfo')
    await phone.tap(/粤/)
    await phone.isAt('qm/pages/tboxDevice/add')
    // The empty string stands for a file that claims to be a GIF but holds plain text. It must
    // give a message and leave the form usable for the real code.
    for (const code of ['', '00098765432']) {
      await phone.pick('扫码', code ? photoOf(code) : { ...photoOf('1'), buffer: Buffer.from('no picture') })
      if (!code) await phone.sees('没有识别到条码')
    }
    // Compared as text, since a number would lose the zeros in front.
    await expect.poll(() => page.getByLabel('设备编号').inputValue()).toBe('00098765432')
    await phone.tap('提交')
    await phone.isAt('qm/pages/tboxDevice/tboxDevice')

    const fitted = phone.backend.rows(devices)[0]!
    // A copy is needed because the edit changes the row in place; without it the row would be
    // compared with itself.
    const before = { ...fitted }
    await phone.type('输入车牌号/设备号', '00098765432')
    await phone.tap(/^粤/)
    await phone.isAt('qm/pages/tboxDevice/detail')
    await phone.tap('编辑')
    await phone.tap('锁车场景')
    await phone.tap('确认')
    await phone.tap('解除绑定')
    await phone.shot('device')
    await phone.tap('修改')
    await phone.isAt('qm/pages/tboxDevice/detail')
    // Just these two fields may differ from the copy.
    expect(fitted).toEqual({ ...before, carId: 0, looktake: 0 })
  },
)
