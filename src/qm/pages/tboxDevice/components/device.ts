import { handedOver } from '@/components/record/useRecord'
import { copyText, report, share, toast } from '@/runtime'
import { settings } from '@/settings'
import { devices, type TboxDeviceState } from '../../../api/devices'
import { timeText, type FollowedDevice } from '../../../components/device/useDevice'

/** The device that a page was opened for. Of what a link says only the id counts: the backend tells the rest. */
export const openedDevice = (): TboxDeviceState =>
  handedOver<TboxDeviceState>() ?? { id: Number(handedOver<TboxDeviceState>('detail')?.id) || 0, imei: '' }

/** Sends a link to where the vehicle is now. The page behind it shows the record's times as they are. */
export async function sharePosition({ record, position, state, stateText, address }: FollowedDevice): Promise<void> {
  if (!position) return toast('暂无车辆位置，无法分享')
  const { createTime, systime, gpstime } = record
  const times = {
    createTime: timeText(createTime),
    systime: timeText(systime),
    gpstime: timeText((gpstime ?? 0) * 1000),
  }
  const shown = { ...record, ...times, state, stateText, address, ...position }
  const { data } = await devices.AppUsersharelocation(
    { sharedeviceidvalue: encodeURIComponent(JSON.stringify(shown)), url: '' },
    { loading: true },
  )
  const href = data?.url
  if (!href) return toast('分享链接错误')
  try {
    await share({
      kind: 'link',
      scene: 'session',
      title: '位置分享',
      summary: '我给你分享了一个车辆实时位置，有效时长2小时',
      href,
      imageUrl: settings.shareImageUrl,
    })
  } catch (error) {
    report(error)
    await copyText(href, '分享失败,已复制链接到您的剪切板').catch(() => toast('分享失败'))
  }
}
