import { isOnEarth } from '../../utils/geo'
import { calculateTimePassedDifference } from '../../utils/periods'
import type { TboxDeviceState } from './devices'

/* The words and rules of the devices in vehicles. The local backend reads them too. */

export const TboxNumDeviceType: Record<number, string> = { 0: '无线', 1: '有线', 2: 'Adas' }
export const WIRELESS = 0
export const WIRED = 1
export const ADAS = 2

/** Folder of a video device's pages, by `channel`. */
export const EnumAdasChannelPageUrl: Record<number, string> = { 2: 'Adas', 9: 'DMS' }

/** `looktake`: when a lock takes hold. */
export const lockScenes: Record<number, string> = { 0: '熄火锁车', 1: '车速为0锁车' }
/** `lookStatus` of a locked vehicle */
export const LOCKED = '已锁车'

/** `cmd` of a lock command */
export const fuelCommands = { lock: { name: '断油电', cmd: 100 }, unlock: { name: '通油电', cmd: 101 } } as const
/** `cmdstate` of a logged command */
export const commandResults: Record<number, string> = { 0: '成功', 1: '失败', [-2]: '不在线', [-3]: '超时' }
/** How a wireless device reports. */
export const modelObj: Record<number, string> = { 1: '追踪模式', 2: '定时模式' }

/** `deviceRunStatus` of the device list, each at its code */
export const runStatuses = ['全部', '在线', '离线', '未安装', '行驶中']

/** What a GPS device reports. */
export const TboxEnumAlarm: Record<number, string> = {
  2: '超速告警',
  8: '主电欠压告警',
  10: '开机告警',
  11: '关机告警',
  16: '震动告警',
  18: '拆除告警',
  19: '低电告警',
  33: '进入围栏告警',
  34: '离开围栏告警',
  35: '进入GPS盲区告警',
  36: '出GPS盲区告警',
  37: 'ACC关闭告警',
  38: 'ACC开启告警',
  39: '离线告警',
}

/** What a video terminal reports, from code 1. The first 32 are the alarm bits of JT/T 808 in their order. */
export const EnumAdasAlarmTypes: Record<number, string> = Object.fromEntries(
  `紧急报警 超速报警 疲劳驾驶 危险预警 GNSS模块故障 GNSS天线未接或被剪断 GNSS天线短路 终端主电源欠压
终端主电源掉电 终端LCD或显示器故障 TTS模块故障 摄像头故障 道路运输证IC卡模块故障 超速预警 疲劳驾驶预警 违规行驶
胎压预警 右转盲区异常报警 当天累计驾驶超时 超时停车 进出区域 进出路线 路段行驶时间不足/过长 路线偏离报警
车辆VSS故障 车辆油量异常 车辆被盗 车辆非法点火 车辆非法位移 碰撞预警 侧翻预警 非法开门报警
ACC关报警 震动报警 进围栏报警 出围栏报警 急加速 急减速 上线报警 ACC开报警 换卡提醒 关机报警 拆卸报警 低电关机报警
声控报警 伪基站报警 开盖报警 阈值低报警 阈值满报警 急转弯报警 内部电池低电报警 进入深度休眠 加油报警 漏油报警 反转
油杆掉电 光感报警 开始漏油 OBD错误码 离线报警 上班签到 下班签退 平台自定义`
    .split(/\s+/)
    .map((name, index) => [index + 1, name]),
)

/** A wired or video device that was heard more recently is online. */
export const TboxEnumofflinereferTime = 600_000
/** A wireless device that was heard more recently is asleep. */
export const TboxEnumwirelessMaxTime = 518_400_000

/** 0 never heard, 1 still or asleep, 2 offline, 3 moving */
export type DeviceState = 0 | 1 | 2 | 3
export const MOVING = 3

/** How a device stands at a moment: "静止", and with `long` for how long or how fast: "静止 3时5分". */
export function stateOf(
  { deviceType, systime, gpstime, speed }: Partial<TboxDeviceState>,
  now: number,
  long = false,
): { state: DeviceState; stateText: string } {
  if (!Number(systime)) return { state: 0, stateText: '未激活' }
  const silent = now - Number(systime)
  const tell = (state: DeviceState, name: string, more: string) => ({
    state,
    stateText: long ? `${name} ${more}` : name,
  })
  if ((deviceType === WIRED || deviceType === ADAS) && silent < TboxEnumofflinereferTime) {
    if (Number(speed) > 0) return tell(MOVING, '行驶中', `${speed}km/h`)
    if (long && !Number(gpstime)) return { state: 1, stateText: '未移动' }
    return tell(1, '静止', calculateTimePassedDifference(now - Number(gpstime) * 1000))
  }
  const since = calculateTimePassedDifference(silent)
  return deviceType === WIRELESS && silent < TboxEnumwirelessMaxTime ? tell(1, '休眠', since) : tell(2, '离线', since)
}

/** Writes a device's state into its record. */
export function computeState(device: TboxDeviceState, now: number, long = false): void {
  Object.assign(device, stateOf(device, now, long))
}

/** A device's position as numbers in WGS-84; undefined when it has none. */
export function spotOf({ x, y }: Pick<Partial<TboxDeviceState>, 'x' | 'y'>): { x: number; y: number } | undefined {
  const [longitude, latitude] = [Number(x), Number(y)]
  return longitude && latitude && isOnEarth(latitude, longitude) ? { x: longitude, y: latitude } : undefined
}
