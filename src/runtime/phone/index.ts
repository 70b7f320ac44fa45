import { CapacitorHttp } from '@capacitor/core'
import { device } from '../device/device'
import { setCarrier } from '../transport'
import { carrierBy } from './carrier'
import { phone } from './device'
import { openVault } from './vault'

/** Makes a package out of the web app, before it starts: all that it asks of the outside goes the phone's own ways. */
export async function boardPhone(): Promise<void> {
  setCarrier(carrierBy(CapacitorHttp))
  Object.assign(device, phone)
  void import('./wechat')
    .then(({ findWeChat }) => findWeChat())
    .then(wechat => wechat && Object.assign(device, { wechat }))
    .catch(() => {}) // without WeChat
  await openVault()
}
