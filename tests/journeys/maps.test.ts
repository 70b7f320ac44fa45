/*
 * Follows device 1 from the monitoring map to its details and its replayed track, and in a second
 * story locks it. The track relies on the fixed time and on the habit given to the device. The
 * lock is checked by comparing the locked devices and the command log before and after, so that a
 * lock on another device or a command to the offline one would show.
 */
import { expect } from 'vitest'
import { commandLog } from '../../backend/fleet/devices/commands.ts'
import { devices } from '../../backend/fleet/devices/register.ts'
import { journey } from '../journey.ts'

journey(
  'from all vehicles to one that drives, and through its day at eight times the speed',
  {
    as: 'fleet',
    at: 'qm/pages/tboxDevice/tboxDevice',
    time: '2026-05-08 12:00',
    prepare: backend => void (backend.find(devices, 1)!.habit = 'road'),
  },
  async phone => {
    const { page, backend } = phone
    await phone.tap('监控中心')
    await phone.isAt('qm/pages/map/device')
    const { imei } = backend.find(devices, 1)!
    await phone.type('输入车牌号/设备号以搜索', imei)
    await phone.tap(imei)
    // Covered pages stay in the document, so the map is looked for in the one that isn't covered.
    const { x, y, width, height } = (await page.locator('.page:not(.covered) .map-view').boundingBox())!
    const openCard = async () => {
      // The vehicle is expected in the middle of the map; the poll taps there again every 300 ms
      // until its card shows the address.
      await page.touchscreen.tap(x + width / 2, y + height / 2)
      return phone.text()
    }
    await expect.poll(openCard, { interval: 300 }).toMatch(/当前位置：广东/)
    await phone.tap('刷新')
    await phone.shot('monitoring')
    await phone.tap('详情')
    await phone.isAt('qm/pages/tboxDevice/detail')
    await phone.sees(/^广东/)
    await phone.shot('vehicle')

    await phone.tap('轨迹')
    await phone.isAt('qm/pages/map/trajectory')
    await phone.tap('开始回放')
    await phone.tap('播放')
    // Each tap doubles the speed: 1x, 2x, 4x, 8x.
    for (let times = 0; times < 3; times++) await phone.tap('加速')
    await phone.sees('8x')
    await phone.shot('track')
    const bar = (await page.locator('.van-slider').boundingBox())!
    // A touch at 98% leaves a little of the track, so the end is reached by playing.
    await page.touchscreen.tap(bar.x + bar.width * 0.98, bar.y + bar.height / 2)
    await phone.sees('播放结束')
    await phone.sees('1x')
  },
)

journey(
  'a vehicle is locked after a question, and only that one; an offline device refuses',
  { as: 'fleet', at: `qm/pages/tboxDevice/detail?detail=${encodeURIComponent('{"id":1,"imei":""}')}` },
  async phone => {
    const { backend } = phone
    const locked = () => backend.rows(devices).flatMap(({ id, lockedAt }) => (lockedAt ? [id] : []))
    const before = locked()
    await phone.tap('锁车')
    await phone.sees('确定进行断油电操作')
    await phone.shot('lock')
    await phone.tap('取消')
    await phone.tap('锁车')
    await phone.tap('断油电')
    await phone.sees('解锁')
    // Both sides are sorted, as the order says nothing: [7] before becomes [1, 7].
    expect(locked().sort()).toEqual([...before, 1].sort())
    expect(backend.rows(commandLog)[0]).toMatchObject({ deviceId: 1, content: '断油电', cmdstate: 0 })

    const sent = backend.rows(commandLog).length
    await phone.open(`qm/pages/tboxDevice/detail?detail=${encodeURIComponent('{"id":11,"imei":""}')}`)
    await phone.sees('离线')
    await phone.tap('锁车')
    await phone.sees('设备已离线，不可操作')
    expect(backend.rows(commandLog)).toHaveLength(sent)
  },
)
