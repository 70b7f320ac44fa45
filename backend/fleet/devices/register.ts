import type { TboxDeviceState } from '../../../src/qm/api/devices.ts'
import { cities } from '../../catalogue/cities.ts'
import { crossingNear, type Position } from '../../map/streets.ts'
import { random } from '../../random.ts'
import { daysAgo } from '../../time.ts'
import { collection, type World } from '../../world.ts'

type Told = Required<
  Pick<TboxDeviceState, 'id' | 'imei' | 'deviceName' | 'deviceModel' | 'simCardNumber' | 'deviceType' | 'carId'>
>
/** What is known of a device itself. Where it is and how it stands follow from the clock: see `state.ts`. */
export interface Device extends Told {
  channel: number
  /** whose it is while it is in no vehicle */
  ownerId: number
  looktake: number | null
  createTime: string
  /** how its vehicle spends the day, and the crossing where it spends the night */
  habit: 'road' | 'day' | 'early'
  home: Position
  /** since when it is in its vehicle, in ms; left out: for ever */
  fittedAt?: number
  /** since when the vehicle is locked, in ms */
  lockedAt?: number
  /** when it was last heard, in ms: 0 never; left out while it talks */
  heardUntil?: number
  /** It talks, but knows no position. */
  isBlind?: boolean
  /** how a wireless device reports: mode and its two values */
  mode: string
  cameras: string[]
  /** how often it must be asked for recordings before it has woken up */
  naps: number
}

type Kind = Partial<Device> & Pick<Device, 'deviceType' | 'habit'>
const HOUR = 3_600_000
const ago = (hours: number) => Date.now() - hours * HOUR
const views = ['前方', '驾驶室', '货厢']
const kinds = (): Record<string, Kind> => ({
  road: { deviceType: 1, habit: 'road' },
  day: { deviceType: 1, habit: 'day' },
  still: { deviceType: 1, habit: 'early' },
  locked: { deviceType: 1, habit: 'day', lockedAt: ago(52) },
  blind: { deviceType: 1, habit: 'day', isBlind: true },
  silent: { deviceType: 1, habit: 'day', heardUntil: ago(61) },
  quiet: { deviceType: 1, habit: 'road', heardUntil: ago(3) },
  never: { deviceType: 1, habit: 'day', heardUntil: 0 },
  air: { deviceType: 0, habit: 'day' },
  airSilent: { deviceType: 0, habit: 'day', heardUntil: ago(24 * 9) },
  adas: { deviceType: 2, channel: 2, habit: 'road', cameras: views },
  adasSleepy: { deviceType: 2, channel: 2, habit: 'early', cameras: views.slice(0, 2), naps: 3 },
  dms: { deviceType: 2, channel: 9, habit: 'road', cameras: ['通道1', '通道2'] },
})
/** the devices of vehicles 1 to 36, and four that are in none */
const fitted = `road road adas dms air still blind adasSleepy day airSilent silent never air dms road day air road
adas quiet road day locked road air day road still day road day air road day road day`.split(/\s+/)
const loose = ['day', 'still', 'air', 'adas']

const names = ['无线定位器', '有线定位器', '车载视频终端']
const models = ['ZV-A10', 'ZV-W20', 'ZV-V4']

export const devices = collection<Device>('id', ({ rows }) => {
  const chance = random('devices')
  const towns = ['粤B', '粤B', '粤A', '粤A', '粤S'].map(plate => rows(cities).find(city => city.plate === plate)!)
  const known = kinds()
  return [...fitted, ...loose].map((name, index) => {
    const id = index + 1
    const kind = known[name]!
    const isFitted = index < fitted.length
    const { longitude, latitude } = towns[index % towns.length]!
    const [east, north] = crossingNear([longitude, latitude])
    return {
      id,
      imei: kind.channel === 2 ? String(868120300000001 + id * 17) : String(6_481_200_000 + id * 137).padStart(11, '0'),
      deviceName: names[kind.deviceType]!,
      deviceModel: models[kind.deviceType]!,
      simCardNumber: `1064${chance.whole(100_000_000, 999_999_999)}`,
      channel: 0,
      carId: isFitted ? id : 0,
      ownerId: 1,
      looktake: kind.deviceType === 1 ? id % 2 : null,
      createTime: daysAgo(40 + chance.whole(0, 400)),
      home: [east + chance.whole(-16, 16), north + chance.whole(-16, 16)] as Position,
      mode: '2,08:00,1',
      cameras: [],
      naps: 0,
      ...kind,
      ...(isFitted ? {} : { heardUntil: 0 }),
    }
  })
})

/** The device in a vehicle. */
export const deviceOf = ({ rows }: World, carId: number): Device | undefined =>
  carId ? rows(devices).find(device => device.carId === carId) : undefined
